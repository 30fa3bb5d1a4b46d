namespace Engine;

/// <summary>Shows a copy of a template on an object that the player supplies, for as long as the clip lasts.</summary>
public sealed class EffectClip : TimelineClip
{
    public Template? Effect { get; set; }

    /// <summary>The name under which the player supplies the object; each clip has one of its own unless markup gives it.</summary>
    public string On { get; set; } = "";

    protected internal override PlayedClip CreatePlayable(TimelinePlayer player, Component? target) => throw new NotImplementedException();
}
