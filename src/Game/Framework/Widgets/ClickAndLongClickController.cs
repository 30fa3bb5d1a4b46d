/*
 * Times a press from PointerDown in Updated, and leaves the tap to PointerUp. All three share
 * isPress, which a move, a long press or the release clears, so one press calls at most one
 * action.
 */
using System.Numerics;

namespace BRIO.Menu;

/// <summary>Tells a tap from a long press. A finger that moves away does neither.</summary>
public sealed class ClickAndLongClickController : PointerTarget
{
    private Vector2 startPosition;
    private bool isPress;
    private float pressTime;
    private float longClickTime;
    private Action? onClick;
    private Action? onLongClick;

    private bool HasMoved => Vector2.Distance(Run.Input.Pointer.Position, startPosition) >= Run.Pointers.DragThreshold;

    public void Init(float longClickTime, Action? onClick, Action? onLongClick) =>
        (this.longClickTime, this.onClick, this.onLongClick) = (longClickTime, onClick, onLongClick);

    protected override void PointerDown(PointerEvent e) => (startPosition, isPress, pressTime) = (Run.Input.Pointer.Position, true, 0);

    protected override void Updated()
    {
        if (!isPress)
            return;
        if (HasMoved)
        {
            isPress = false;
            return;
        }
        pressTime += Run.Clock.Delta;
        if (pressTime <= longClickTime)
            return;
        // Cleared before the call, so that neither the next frame nor the release acts on this
        // press again.
        isPress = false;
        onLongClick?.Invoke();
    }

    protected override void PointerUp(PointerEvent e)
    {
        // Read before isPress is cleared; the distance is checked again for a move since the last
        // update.
        var isClick = isPress && !e.Cancelled && !HasMoved;
        isPress = false;
        if (isClick)
            onClick?.Invoke();
    }
}
