namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Fills the screen for a moment, and is gone.</summary>
[Needs(typeof(Animator))]
public abstract class LessonActionCutinBase : Component
{
    private const string StateName = "In";

    /// <summary>Plays it; ends with the end of its animation, or at once if it can't be played.</summary>
    public Observable<AnimatorState> CutinAsObservable => Get<Animator>()!.PlayAsObservable(StateName);

    /// <summary>Called by the cut-in's animation.</summary>
    public void PlaySe(LessonSe sound) => LessonActionSceneSoundManager.Instance.PlaySe(sound);

    /// <summary>Called before the cut-in goes.</summary>
    public virtual void OnRelease() { }
}

/// <summary>
/// Plays cut-ins, each as fast as it was made, whatever the speed of the lesson is. All that changes the speed on the way goes
/// through here.
/// </summary>
public sealed class LessonActionCutinManager : SingletonComponent<LessonActionCutinManager>
{
    [Authored] private SceneObject cutinParent;

    private int playing;
    private float lessonSpeed = 1;
    private bool isHeld;

    /// <summary>Takes effect when no cut-in plays and nothing holds the lesson.</summary>
    public void SetLessonSpeed(float speed)
    {
        lessonSpeed = speed;
        SetTime();
    }

    /// <summary>Time stands still until <see cref="GoOn"/>.</summary>
    public void Hold()
    {
        isHeld = true;
        SetTime();
    }

    public void GoOn(float speed)
    {
        isHeld = false;
        SetLessonSpeed(speed);
    }

    /// <param name="cutin">The cut-in's template.</param>
    /// <param name="initEvent">Fills it.</param>
    /// <param name="completeEvent">Called when it is gone, also if it could not be played.</param>
    public void Play<T>(T cutin, Action<T>? initEvent, Action? completeEvent) where T : LessonActionCutinBase
    {
        // The end of one may still be seen when the next begins.
        playing++;
        SetTime();
        var created = cutin.Copy(cutinParent);
        try
        {
            initEvent?.Invoke(created);
        }
        catch (Exception e)
        {
            // The lesson waits for the end of the cut-in, whatever that lacks.
            Run.Log.Exception(e);
        }
        created.CutinAsObservable.Subscribe(static _ => { }, _ =>
        {
            playing--;
            SetTime();
            created.OnRelease();
            created.Object.Destroy();
            completeEvent?.Invoke();
        }).AddTo(this);
    }

    private void SetTime() => Run.Clock.Scale = isHeld ? 0 : playing > 0 ? 1 : lessonSpeed;
}
