namespace BRIO;

/// <summary>Seconds in which nobody has been at work: no request or file is awaited, and the player reads no popup.</summary>
internal sealed class Silence
{
    /// <summary>After so long nothing will come any more.</summary>
    public const float Limit = 20;

    /// <summary>The most seconds that a frame counts: while the whole program slept, nobody could be at work.</summary>
    private const float LongestFrame = 1;

    private float seconds;

    public bool IsTooLong => seconds > Limit;

    private static bool IsBroken => Run.Errands.Count > 0 || (PopupManager.IsValid && PopupManager.Instance.IsOpenPopup);

    /// <summary>To be called once a frame.</summary>
    public void Listen() => seconds = IsBroken ? 0 : seconds + MathF.Min(Run.Clock.RealDelta, LongestFrame);
}
