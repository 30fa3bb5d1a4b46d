/*
 * Tells both the base view and the controller from Init when a drag begins and ends, but passes
 * its moves to one alone, once the first clear direction is known.
 */
using System.Numerics;

namespace BRIO;

/// <summary>A list within a swiped page: it keeps the drags that go up or down and hands the others to the pages.</summary>
public sealed class PageSwipeScrollRect : ScrollView
{
    /// <summary>In screen pixels.</summary>
    private const float Decided = 2;

    private PageSwipeController? swipeController;
    private Vector2 scrollStartPos;
    private bool isDragHorizontal;
    private bool isDragVertical;

    public void Init(PageSwipeController controller) => swipeController = controller;

    protected override void DragBegan(PointerEvent e)
    {
        base.DragBegan(e);
        if (swipeController.Exists())
            swipeController.OnBeginDragEvent?.Invoke(e);
        scrollStartPos = e.Position;
    }

    protected override void Dragged(PointerEvent e)
    {
        if (!isDragHorizontal && !isDragVertical)
        {
            // Measured from where the drag began, so slow moves add up. (3, 1) is horizontal; (3,
            // 3) and (2, 0) decide nothing, and neither side gets that move.
            var way = Vector2.Abs(e.Position - scrollStartPos);
            isDragHorizontal = way.X > Decided && way.X > way.Y;
            isDragVertical = way.Y > Decided && way.Y > way.X;
        }
        if (isDragVertical)
            base.Dragged(e);
        else if (isDragHorizontal && swipeController.Exists())
            swipeController.OnDragEvent?.Invoke(e);
    }

    protected override void DragEnded(PointerEvent e)
    {
        base.DragEnded(e);
        if (swipeController.Exists())
            swipeController.OnEndDragEvent?.Invoke(e);
        // The direction holds until here; left set, it would also rule the next drag, since
        // Dragged decides only while both are false.
        isDragHorizontal = isDragVertical = false;
    }
}
