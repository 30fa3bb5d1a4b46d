using System.Numerics;
using BRIO;
using Quill;

/// <summary>Taps and presses of buttons, guarded against double taps and drags. Times in seconds are counted in frames, thirty to a second.</summary>
public static class UiStreamExtensions
{
    /// <summary>How far a finger may drift during a long press, in screen pixels.</summary>
    private const float Drift = 30;

    private const float DoubleTapTime = 0.5f;

    /// <summary>Acts on each tap, but not on the second of a double tap.</summary>
    public static void OnTap(this Component owner, Button button, Action action) =>
        button.OnClickAsObservableWithTime(DoubleTapTime).Subscribe(_ => action()).AddTo(owner);

    /// <summary>Does what waits for the server or for a screen, as <see cref="Perform"/> does it.</summary>
    public static void OnTap(this Component owner, Button button, Func<Task> action, Action<Quill.Network.NetworkException>? tell = null) =>
        owner.OnTap(button, () => owner.Perform(action, tell: tell));

    /// <summary>
    /// Keeps touches away while the action works. What goes wrong is told; if the game starts again meanwhile, the action ends
    /// without a word.
    /// </summary>
    /// <param name="owner">The component with which the block ends, at the latest.</param>
    /// <param name="action">What to do.</param>
    /// <param name="isWithPlayer">The action shows things that the player has to tap, and blocks nothing.</param>
    /// <param name="tell">Tells in its own way what the server refuses.</param>
    public static void Perform(this Component owner, Func<Task> action, bool isWithPlayer = false, Action<Quill.Network.NetworkException>? tell = null)
    {
        var touches = isWithPlayer ? null : UIManager.Instance.Block(owner);
        ScreenStep.Follow(action, () => touches?.Dispose(), error =>
        {
            touches?.Dispose();
            if (error is Quill.Network.NetworkException refusal && tell is not null)
                tell(refusal);
            else
                PopupManager.Instance.Tell(error);
        });
    }

    /// <summary>The first click, and none for some time after it.</summary>
    public static Observable<Unit> OnClickAsObservableWithTime(this Button button, float time) =>
        button.OnClickAsObservableWithFrame(Clock.Frames(time));

    public static Observable<Unit> OnClickAsObservableWithFrame(this Button button, int frame) =>
        button.Clicks.AsUnitObservable().ThrottleFirstFrame(frame);

    /// <summary>One value for each press, in the frame after the finger came down.</summary>
    public static Observable<Unit> OnPressAsObservable(this Button button) => button.Presses.AsUnitObservable();

    /// <summary>In real time, whatever the game's speed is.</summary>
    public static Observable<Unit> OnPressAsObservableWithTime(this Button button, float time) =>
        button.OnPressAsObservable().ThrottleFirst(TimeSpan.FromSeconds(time), Run.Current.RealTime);

    public static Observable<Unit> OnPressAsObservableWithFrame(this Button button, int frame) =>
        button.OnPressAsObservable().ThrottleFirstFrame(frame);

    /// <summary>One value for each press that is held so long in one place: how far the finger drifted meanwhile.</summary>
    public static Observable<float> OnLongPressAsObservable(this Button button, float longPressTime)
    {
        var frames = Clock.Frames(longPressTime) + 1;
        return button.Downs
            .Select(_ => button.EachUpdate()
                .Where(static _ => InputManager.IsSingleTap)
                .Select(static _ => InputManager.SinglePosition)
                .TakeUntil(button.Ups)
                .Chunk(frames)
                .Take(1))
            .Switch()
            .Where(places => places.Length == frames)
            .Select(static places => Vector2.Distance(places[0], places[^1]))
            .Where(static distance => distance < Drift);
    }

    /// <summary>Clicks with a finger that stayed where it was.</summary>
    /// <param name="button">What is clicked.</param>
    /// <param name="threshold">How far the finger may move, in screen pixels.</param>
    /// <param name="frame">Presses and releases within so many frames of the last one do not count.</param>
    /// <param name="ignoreLongPress">Whether a click may not take longer than the next value.</param>
    /// <param name="longPressDuration">In seconds of game time.</param>
    public static Observable<Unit> OnNoDragClickAsObservable(this Button button, float threshold, int frame, bool ignoreLongPress, float longPressDuration) =>
        Observable.Defer(() =>
        {
            float? pressed = null;
            var downs = button.Downs.ThrottleFirstFrame(frame).Where(_ => button.CanClick).Do(_ => pressed = Run.Clock.Time);
            var ups = button.Ups.ThrottleFirstFrame(frame).Where(up =>
            {
                var since = pressed;
                pressed = null;
                return since is not null && !up.Cancelled && Vector2.Distance(up.Start, up.Position) < threshold
                    && (!ignoreLongPress || Run.Clock.Time - since < longPressDuration);
            });
            return downs.IgnoreElements().Merge(ups).AsUnitObservable();
        });

    /// <summary>Calls the action for a press and, while it is held, again and again.</summary>
    /// <param name="button">What is held.</param>
    /// <param name="onRepeat">What to do.</param>
    /// <param name="interval">Frames between two calls.</param>
    /// <param name="firstInterval">Frames that pass besides before the second call.</param>
    public static void SetRepeat(this Button button, Action onRepeat, int interval, int firstInterval)
    {
        button.Downs
            .Where(_ => button.CanClick)
            .Do(_ => onRepeat())
            .Select(_ => button.EachUpdate()
                .TakeUntil(button.Ups.Merge(button.Leaves))
                .TakeWhile(_ => button.CanClick)
                .Select((_, passed) => passed + 1 - firstInterval)
                .Where(passed => passed > 0 && passed % interval == 0))
            .Switch()
            .Subscribe(_ => onRepeat())
            .AddTo(button);
    }

    /// <summary>Fills the numbered places of the text that the label had at first.</summary>
    public static void SetTextFormat(this Label text, params object?[] args)
    {
        var controller = text.Get<TextFormatController>();
        if (!controller.Exists())
        {
            controller = text.Object.Add<TextFormatController>();
            controller.SetFormat(text.Text);
        }
        text.Text = controller.GetString(args);
    }
}
