namespace Engine;

/// <summary>A stretch of a track. The program's own kinds derive from it; markup fills their public properties.</summary>
public abstract class TimelineClip
{
    /// <summary>In seconds from the timeline's start.</summary>
    public float At { get; set; }

    public float Length { get; set; }

    /// <summary>The clip in the hands of one player; made whenever that starts.</summary>
    /// <param name="target">What the player has bound to the clip's track.</param>
    public abstract PlayedClip CreatePlayable(TimelinePlayer player, Component? target);
}

/// <summary>A clip in the hands of one player.</summary>
public class PlayedClip
{
    /// <summary>The playhead has come into the clip, or has passed over the whole of it in one long frame.</summary>
    /// <param name="time">0, unless the playhead has jumped into the midst of the clip.</param>
    public virtual void Entered(float time) { }

    /// <summary>In every frame while the playhead is inside, and once more for the clip's end.</summary>
    /// <param name="time">In seconds from the clip's start.</param>
    public virtual void Shown(float time) { }

    /// <summary>The playhead is no longer inside, or the player was stopped.</summary>
    public virtual void Left() { }
}
