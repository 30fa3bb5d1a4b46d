using System.Numerics;

namespace Quill;

/// <summary>The fingers on the screen in this frame. Places and distances are in screen pixels.</summary>
public static class InputManager
{
    private static IReadOnlyList<Touch> Touches => Run.Input.Touches;

    public static bool IsBeganSingleTap => Touches is [{ Phase: TouchPhase.Began }, ..];
    public static bool IsEndSingleTap => Touches is [{ Phase: TouchPhase.Ended }, ..];

    public static bool IsSingleTap => Touches.Count == 1;
    public static bool IsDoubleTap => Touches.Count == 2;
    public static bool IsMultiTap => Touches.Count > 1;

    /// <summary>Zero unless there is exactly one.</summary>
    public static Vector2 SinglePosition => Touches is [var touch] ? touch.Position : Vector2.Zero;

    /// <summary>Where fingers came down in this frame.</summary>
    public static Vector2[] TapPositions => [.. Touches.Where(static touch => touch.Phase == TouchPhase.Began).Select(static touch => touch.Position)];

    /// <summary>Between two fingers; 0 unless there are exactly two.</summary>
    public static float DoubleDistance => Touches is [var first, var second] ? Vector2.Distance(first.Position, second.Position) : 0;
}
