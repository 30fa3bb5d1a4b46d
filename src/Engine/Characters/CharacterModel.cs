using SkiaSharp;

namespace Engine;

/// <summary>Something that hangs and swings: hair, ribbons, a skirt's hem.</summary>
internal readonly record struct CharacterSpring(CharacterBone Bone, float Stiffness, float Damping, float Reach);

/// <summary>
/// A layered character as it was built: its shapes in drawing order, its springs and its proportions. It never changes,
/// so any number of figures can share it.
/// </summary>
public sealed class CharacterModel : Asset
{
    private float? headHeight;

    internal CharacterModel(
        CharacterShape[] shapes, CharacterSpring[] springs, SKSize build, CharacterMotion?[] motions, CharacterClip?[] expressions, CharacterMood[] moods) =>
        (Shapes, Springs, Build, Motions, Expressions, Moods) = (shapes, springs, build, motions, expressions, moods);

    /// <summary>The body motions by number; a number may be free.</summary>
    public IReadOnlyList<CharacterMotion?> Motions { get; }

    /// <summary>The expressions by number; a number may be free.</summary>
    public IReadOnlyList<CharacterClip?> Expressions { get; }

    /// <summary>A motion and an expression that go together, each known by what it says.</summary>
    public IReadOnlyList<CharacterMood> Moods { get; }

    internal CharacterShape[] Shapes { get; }
    internal CharacterSpring[] Springs { get; }

    /// <summary>Size of the body against the head.</summary>
    internal SKSize Build { get; }

    /// <summary>Design pixels from the origin up to her eyes when she stands straight.</summary>
    public float EyeLevel => ((Ground - HeadRest.Y - Neck.Y) * Build.Height + Neck.Y - Eye.Y - Thighs) * Scale;

    /// <summary>Design pixels from her eyes up to the top of her hair and hat.</summary>
    public float HeadHeight => headHeight ??= (Eye.Y - TopOfHead()) * Scale;

    private float TopOfHead()
    {
        var head = Shapes.Where(static shape => shape.Bone == CharacterBone.Head && shape.Fade is null);
        return head.SelectMany(static shape => shape.Points).Min(static point => point.Y);
    }

    /// <summary>Design pixels for one of the units in which models are drawn.</summary>
    internal const float Scale = 0.5f;

    /// <summary>From the pit of the neck down to the ground, and from there up to the origin.</summary>
    internal const float Ground = 1550, Thighs = 772;

    /// <summary>Where the joints rest in their parent's space. Arms hang down from the shoulder.</summary>
    internal static readonly SKPoint HeadRest = new(0, -182), Neck = new(0, 128), Waist = new(0, 330), Eye = new(64, 26);
    internal static readonly SKPoint Shoulder = new(103, 66);

    /// <summary>How far down cheeks and chin lie on the head.</summary>
    internal const float Cheek = 60, Chin = 157;
    internal const float UpperArm = 262, ForeArm = 225, EyeDepth = 92, ShoulderDepth = 50;
}
