namespace BRIO;

/// <summary>A scene that is told what to show. What it waits for, it awaits.</summary>
/// <typeparam name="T">What it can be told.</typeparam>
public abstract class Screen<T> : SceneBase where T : Destination
{
    /// <summary>
    /// Makes everything ready while the scene is still hidden. If it fails, the player is told why, and the scene before stays.
    /// </summary>
    protected abstract Task Prepare(T to);

    protected sealed override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent) =>
        ScreenStep.Follow(() => Prepare((T)Arrival), completedEvent, error => errorEvent(SequenceException.Of(error)));
}
