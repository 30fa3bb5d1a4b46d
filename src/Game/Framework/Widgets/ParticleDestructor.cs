namespace Quill;

/// <summary>Destroys an effect when its last particle is gone.</summary>
public sealed class ParticleDestructor : Component
{
    /// <summary>The effect's own object, unless given.</summary>
    [Authored] private SceneObject? destructorTarget;

    private Particles? particles;

    protected override void Started() => particles = Get<Particles>();

    protected override void Updated()
    {
        if (particles.Exists() && particles.IsPlaying)
            return;
        (destructorTarget.Exists() ? destructorTarget : Object).Destroy();
        Enabled = false;
    }
}
