/*
 * Adds the bone's place to the offset read once at creation, not to the last result, so nothing
 * accumulates between frames; without a figure it stays put.
 */
using System.Numerics;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Stays with a bone of the figure above it.</summary>
public sealed class LessonActionSpineBoneFollow : Component
{
    [Authored] private string boneName = "";
    private Figure? figure;
    private Vector2 defaultPosition;

    protected override void Created() => (figure, defaultPosition) = (Object.GetAbove<Figure>(), Place.Offset);

    protected override void LateUpdated()
    {
        if (figure.Exists())
            Place.Offset = defaultPosition + figure.PlaceOf(boneName);
    }
}
