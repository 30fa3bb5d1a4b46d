namespace BRIO;

/// <summary>Beside a timeline's player: says where its jump track goes on.</summary>
public sealed class TimelineJumpController : Component
{
    /// <summary>
    /// From the label of the clip that was just played to the one to go on with; asked in every frame until it names one. An
    /// empty answer lets the timeline run on.
    /// </summary>
    public Func<string, string> onProcessJump = static _ => "";
}
