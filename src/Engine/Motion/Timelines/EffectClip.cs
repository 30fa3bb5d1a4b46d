namespace Engine;

/// <summary>Shows a copy of a template on an object that the player supplies, for as long as the clip lasts.</summary>
public sealed class EffectClip : TimelineClip
{
    public Template? Effect { get; set; }

    /// <summary>The name under which the player supplies the object; a clip whose markup gives none has one of its own.</summary>
    public string On { get; set; } = "";

    public override PlayedClip CreatePlayable(TimelinePlayer player, Component? target) => new Played(this, player);

    private sealed class Played(EffectClip clip, TimelinePlayer player) : PlayedClip
    {
        private SceneObject? shown;

        public override void Entered(float time)
        {
            if (clip.Effect is { } effect && player.Supplied(clip.On) is { } place && place.Exists())
                shown = effect.Make(place);
        }

        public override void Left()
        {
            if (shown.Exists())
                shown.Destroy();
            shown = null;
        }
    }
}
