namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The mark of a student who did well. It goes by itself.</summary>
public sealed class LessonActionSuccessResult : Component
{
    public void Init(bool isGreatSuccess, bool isTraining) => this.After(4, Object.Destroy);
}
