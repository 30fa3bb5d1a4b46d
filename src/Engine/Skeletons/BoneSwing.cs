using System.Numerics;

namespace Engine;

/// <summary>The state of something that hangs from a bone and swings when that is moved.</summary>
internal struct BoneSwing
{
    private const float Widest = 40;

    private float turn, speed;
    private Vector2 anchor, pace;
    private bool isSettled;

    /// <summary>Moves on by a frame and answers the degrees that it hangs aside, counter-clockwise.</summary>
    /// <param name="at">The place of the bone's upper end now.</param>
    /// <param name="around">How the bone above it is turned: what hangs stays upright.</param>
    public float Step(SkeletonSpring spring, Vector2 at, in Matrix3x2 around, float seconds)
    {
        // Read off the vertical, which a figure that turns about keeps.
        var side = around.M11 * around.M22 < around.M12 * around.M21 ? -1 : 1;
        var upright = MathF.Atan2(-around.M21, around.M22) * side * 180 / MathF.PI * 0.7f;
        if (!isSettled || seconds <= 0)
        {
            if (!isSettled)
                (turn, speed, pace) = (upright, 0, default);
            (anchor, isSettled) = (at, true);
            return turn;
        }
        var now = (at - anchor) / seconds;
        // The bone stays behind when it is pulled aside, and is thrown about a little when it is lifted.
        var pull = now - pace;
        speed += Math.Clamp((pull.X * side + pull.Y * 0.35f) * spring.Reach, -600, 600);
        (anchor, pace) = (at, now);
        // Short steps keep a stiff spring stable when a frame is long.
        for (var left = MathF.Min(seconds, 0.25f); left > 0; left -= 1 / 60f)
        {
            var step = MathF.Min(left, 1 / 60f);
            speed += ((upright - turn) * spring.Stiffness - speed * spring.Damping) * step;
            turn += speed * step;
        }
        return turn = Math.Clamp(turn, -Widest, Widest);
    }
}
