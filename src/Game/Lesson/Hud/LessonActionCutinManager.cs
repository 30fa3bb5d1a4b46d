namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Fills the screen for a moment, and is gone.</summary>
[Needs(typeof(Animator))]
public abstract class LessonActionCutinBase : Component
{
    private const string StateName = "In";

    /// <summary>Plays it; ends with the end of its animation, or at once if it can't be played.</summary>
    public Observable<AnimatorState> CutinAsObservable => Get<Animator>()!.PlayAsObservable(StateName);

    /// <summary>For its animation.</summary>
    public void PlaySe(LessonSe sound) => LessonActionSceneSoundManager.Instance.PlaySe(sound);

    /// <summary>It is about to go.</summary>
    public virtual void OnRelease() { }
}

/// <summary>Plays cut-ins, each as fast as it was made, whatever the speed of the lesson is.</summary>
public sealed class LessonActionCutinManager : SingletonComponent<LessonActionCutinManager>
{
    [Authored] private SceneObject cutinParent;

    private int playing;
    private float lessonSpeed;

    /// <summary>Takes effect when no cut-in plays.</summary>
    public void SetLessonSpeed(float speed)
    {
        lessonSpeed = speed;
        if (playing == 0)
            Run.Clock.Scale = speed;
    }

    /// <param name="cutin">Its template.</param>
    /// <param name="initEvent">Fills it.</param>
    /// <param name="completeEvent">Called when it is gone, also if it could not be played.</param>
    public void Play<T>(T cutin, Action<T>? initEvent, Action? completeEvent) where T : LessonActionCutinBase
    {
        // The end of one may still be seen when the next begins.
        if (playing++ == 0)
            (lessonSpeed, Run.Clock.Scale) = (Run.Clock.Scale, 1);
        var created = cutin.Copy(cutinParent);
        try
        {
            initEvent?.Invoke(created);
        }
        catch (Exception e)
        {
            // Whatever it lacks, the lesson waits for its end.
            Run.Log.Exception(e);
        }
        created.CutinAsObservable.Subscribe(static _ => { }, _ =>
        {
            if (--playing == 0)
                Run.Clock.Scale = lessonSpeed;
            created.OnRelease();
            created.Object.Destroy();
            completeEvent?.Invoke();
        }).AddTo(this);
    }
}
