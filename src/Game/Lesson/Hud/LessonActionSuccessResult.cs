namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The mark of a student who did well. It goes by itself.</summary>
public sealed class LessonActionSuccessResult : Component
{
    private const float Time = 4;

    [Authored] private SceneObject success;

    // The effects of a great success, in a training and otherwise
    [Authored] private SceneObject trainingGreatSuccessEffect;
    [Authored] private SceneObject greatSuccessEffect;

    public void Init(bool isGreatSuccess, bool isTraining)
    {
        success.Active = !isGreatSuccess;
        trainingGreatSuccessEffect.Active = isGreatSuccess && isTraining;
        greatSuccessEffect.Active = isGreatSuccess && !isTraining;
        this.After(Time, Object.Destroy);
    }
}
