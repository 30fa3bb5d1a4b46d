namespace Engine;

/// <summary>How content moves along one axis: under the finger, by its own swing, and back to where it belongs.</summary>
internal struct ScrollAxis
{
    private const float Friction = 2.2f;
    private const float Spring = 12;
    private const float Resting = 6;

    private float last;
    private float grip;
    private float aim;
    private bool isAiming;

    /// <summary>Units a second.</summary>
    public float Velocity { get; private set; }

    public void Stop() => (Velocity, isAiming) = (0, false);

    public void Take(float position, float low, float high, float view)
    {
        Stop();
        last = position;
        grip = position < low ? low - Pulled(low - position, view) : position > high ? high + Pulled(position - high, view) : position;
    }

    /// <summary>Moves with the finger; beyond an elastic end it follows less and less.</summary>
    public float Drag(float movement, float low, float high, float view, ScrollBounds bounds)
    {
        grip += movement;
        if (bounds == ScrollBounds.Free || (grip >= low && grip <= high))
            return grip;
        if (bounds == ScrollBounds.Clamped)
            return grip = Math.Clamp(grip, low, high);
        return grip < low ? low - Shown(low - grip, view) : high + Shown(grip - high, view);
    }

    /// <summary>Keeps the speed of the finger, smoothed, for when it lets go.</summary>
    public void Measure(float position, float seconds)
    {
        if (seconds > 0)
            Velocity += ((position - last) / seconds - Velocity) * Math.Min(1, seconds * 24);
        last = position;
    }

    /// <summary>Glides to a place that lies some way from where it is, or from where it is already going.</summary>
    public void Send(float position, float way, float low, float high)
    {
        Velocity = 0;
        aim = Math.Clamp((isAiming ? aim : position) + way, low, high);
        isAiming = true;
    }

    /// <summary>The next position; answers false when it has come to rest.</summary>
    public bool Move(ref float position, float low, float high, float seconds, ScrollBounds bounds)
    {
        if (isAiming)
        {
            position += (aim - position) * (1 - MathF.Exp(-Spring * 1.5f * seconds));
            isAiming = MathF.Abs(aim - position) > 0.5f;
            if (!isAiming)
                position = aim;
            return isAiming;
        }
        if (MathF.Abs(Velocity) < Resting)
            Velocity = 0;
        position += Velocity * seconds;
        Velocity *= MathF.Exp(-Friction * seconds);
        var place = bounds == ScrollBounds.Free ? position : Math.Clamp(position, low, high);
        if (place == position)
            return Velocity != 0;
        if (bounds == ScrollBounds.Clamped)
        {
            (position, Velocity) = (place, 0);
            return false;
        }
        Velocity *= MathF.Exp(-Spring * 2 * seconds);
        position += (place - position) * (1 - MathF.Exp(-Spring * seconds));
        if (MathF.Abs(place - position) > 0.5f)
            return true;
        (position, Velocity) = (place, 0);
        return false;
    }

    // Half as far as the finger at first, and never more than a third of the view.
    private static float Shown(float pulled, float view) => pulled / (2 + 3 * pulled / view);
    private static float Pulled(float shown, float view) => 2 * shown / Math.Max(0.05f, 1 - 3 * shown / view);
}
