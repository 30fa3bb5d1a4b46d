using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A skeletal figure that stands with its feet at the object's pivot. Its canvas gives it a place in the order of all canvases:
/// <c>figure.Canvas.Order = 12</c>.
/// </summary>
/// <remarks>
/// <code>
/// &lt;figure skeleton="Spine/Common/001/Common_001_001" motions="Spine/Motions" motion="02_001_wait" space="World" order="3"/>
/// </code>
/// </remarks>
[Needs(typeof(Canvas))]
public sealed class Figure : Graphic
{
    /// <summary>Exchanging it starts anew with <see cref="Motion"/>.</summary>
    [Authored] public Skeleton? Skeleton { get; set; }

    [Authored] public SkeletonMotions? Motions { get; set; }

    /// <summary>What it does from its start, over and over.</summary>
    [Authored] public string Motion { get; set; } = "";

    [Authored] public float Speed { get; set; } = 1;

    /// <summary>Shown as in a mirror.</summary>
    [Authored] public bool Mirrored { get; set; }

    public Canvas Canvas => Object.Get<Canvas>()!;

    /// <summary>Starts a motion at once, in place of what the track plays. Higher tracks lie over lower ones.</summary>
    public FigurePlay Play(string motion, bool loop = false, int track = 0, float mix = 0.15f) => throw new NotImplementedException();

    public FigurePlay Play(SkeletonMotion motion, bool loop = false, int track = 0, float mix = 0.15f) => throw new NotImplementedException();

    /// <summary>Follows when all that the track was given before has been played.</summary>
    /// <param name="delay">Seconds after the start of the motion before it; 0 waits for its end.</param>
    public FigurePlay Queue(string motion, bool loop = false, int track = 0, float delay = 0, float mix = 0.15f) => throw new NotImplementedException();

    /// <summary>Takes all from a track, which shows through to the lower ones.</summary>
    public void Clear(int track = 0) => throw new NotImplementedException();

    /// <summary>What the track plays now.</summary>
    public FigurePlay? Playing(int track = 0) => throw new NotImplementedException();

    /// <summary>Where a bone is, seen from the figure's feet, y up: after the frame's animation, so read it in the late pass.</summary>
    public Vector2 PlaceOf(string bone) => throw new NotImplementedException();

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha) => throw new NotImplementedException();
}
