namespace Engine;

/// <summary>Has the figure that is bound to its track do something. It goes on with it until another clip or line says otherwise.</summary>
public sealed class FigureClip : TimelineClip
{
    public string Motion { get; set; } = "";
    public bool Loop { get; set; }
    public float Speed { get; set; } = 1;

    /// <summary>Seconds in which it takes over from what the figure did before.</summary>
    public float Mix { get; set; } = Figure.DefaultMix;

    public override PlayedClip CreatePlayable(TimelinePlayer player, Component? target) =>
        target is Figure figure ? new Played(this, figure) : new PlayedClip();

    private sealed class Played(FigureClip clip, Figure figure) : PlayedClip
    {
        public override void Entered(float time)
        {
            if (!figure.Exists())
                return;
            var play = figure.Play(clip.Motion, clip.Loop, mix: clip.Mix);
            (play.Speed, play.Time) = (clip.Speed, time * clip.Speed);
        }
    }
}
