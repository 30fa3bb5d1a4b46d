namespace Engine;

/// <summary>The state of one spring: how far its loose end hangs from its place at rest.</summary>
internal struct CharacterSwing
{
    public float Offset, Speed;
    private float anchor, anchorSpeed;
    private bool settled;

    /// <summary>Moves on by a frame, after the anchor went to a new place.</summary>
    public void Step(in CharacterSpring spring, float place, float hang, float time)
    {
        if (!settled || time <= 0)
        {
            (anchor, anchorSpeed, settled) = (place, 0, true);
            if (time <= 0)
                (Offset, Speed) = (hang, 0);
            return;
        }
        var speed = (place - anchor) / time;
        var pull = Math.Clamp((speed - anchorSpeed) * spring.Reach, -400, 400);
        (anchor, anchorSpeed) = (place, speed);
        Speed -= pull;
        // Short steps keep a stiff spring stable when a frame is long.
        for (var left = Math.Min(time, 0.25f); left > 0; left -= 1 / 60f)
        {
            var step = Math.Min(left, 1 / 60f);
            Speed += ((hang - Offset) * spring.Stiffness - Speed * spring.Damping) * step;
            Offset += Speed * step;
        }
    }
}
