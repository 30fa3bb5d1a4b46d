namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Fills the screen for a moment, and is gone.</summary>
public abstract class LessonActionCutinBase : Component
{
    [Authored] private Animator animator;
    [Authored] private string stateName = "In";

    /// <summary>Plays it; ends with the end of its animation, or at once if it can't be played.</summary>
    public Observable<AnimatorState> CutinAsObservable => animator.PlayAsObservable(stateName);

    /// <summary>It is about to go.</summary>
    public virtual void OnRelease() { }
}

/// <summary>Plays cut-ins, each as fast as it was made, whatever the speed of the lesson is.</summary>
public sealed class LessonActionCutinManager : SingletonComponent<LessonActionCutinManager>
{
    [Authored] private SceneObject cutinParent;

    /// <param name="cutin">Its template.</param>
    /// <param name="initEvent">Fills it.</param>
    /// <param name="completeEvent">Called when it is gone, also if it could not be played.</param>
    public void Play<T>(T cutin, Action<T>? initEvent, Action? completeEvent) where T : LessonActionCutinBase
    {
        var speed = Run.Clock.Scale;
        Run.Clock.Scale = 1;
        var playing = cutin.Copy(cutinParent);
        initEvent?.Invoke(playing);
        playing.CutinAsObservable.Subscribe(static _ => { }, _ =>
        {
            Run.Clock.Scale = speed;
            playing.OnRelease();
            playing.Object.Destroy();
            completeEvent?.Invoke();
        }).AddTo(this);
    }
}
