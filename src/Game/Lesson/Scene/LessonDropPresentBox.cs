namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>A present that dropped in a turn. The rarer it is, the finer its box.</summary>
public sealed class LessonDropPresentBox : Component
{
    private const string State = "LessonItemDropAnim";

    [Authored] private Image boxImage;

    /// <summary>The pictures by the rank of the drop.</summary>
    [Authored] private SpriteList itemSprites;
    [Authored] private Animator animator;

    private Action countUpEvent = null!;

    /// <param name="dropRank">From 1 to 4.</param>
    /// <param name="countUpEvent">Called in the midst of its flight.</param>
    public void Init(int dropRank, Action countUpEvent) => (boxImage.Sprite, this.countUpEvent) = (itemSprites.Get(dropRank), countUpEvent);

    /// <param name="delay">Seconds before it flies.</param>
    /// <param name="endAnimationEvent">Called when it has arrived. Whoever made the box removes it.</param>
    public void PresentBoxPlay(float delay, Action endAnimationEvent) =>
        this.After(delay, () => animator.PlayAsObservable(State).Subscribe(static _ => { }, _ => endAnimationEvent()).AddTo(this));

    /// <summary>The box's animation calls it.</summary>
    private void CountUp() => countUpEvent();
}
