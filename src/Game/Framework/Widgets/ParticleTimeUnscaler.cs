namespace Quill;

/// <summary>Lets an effect run on while the game is paused, and no faster when it is hurried.</summary>
public sealed class ParticleTimeUnscaler : Component
{
    private Particles particles = null!;

    protected override void Created() => particles = Get<Particles>()!;
    protected override void Updated() => particles.Advance(Run.Clock.RealDelta);
}
