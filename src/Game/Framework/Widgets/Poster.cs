using System.Numerics;

namespace BRIO;

/// <summary>
/// The picture behind a whole screen, with figures in it. It grows until it fills the window, but only as far as the figures have room:
/// in a taller window it ends softly, and a blur of it goes on above and below.
/// </summary>
public sealed class Poster : Component
{
    private const float SoftEnd = 140;

    [Authored] private Crop frame;
    [Authored] private Image ground;
    [Authored] private Image haze;

    /// <summary>How many times larger than drawn the picture may get for a window's height.</summary>
    [Authored] private float growth = 1;

    /// <summary>Where the window is narrower than the picture: how much of the rest is cut off on the left.</summary>
    [Authored] private float cutLeft = 0.5f;

    protected override void Created()
    {
        var picture = frame.Object.GetBelow<Image>()!;
        this.Watch(() => (Place.Size, picture.Sprite, picture.Color, picture.Enabled), _ => Show(picture));
    }

    private void Show(Image picture)
    {
        var (room, size) = (Place.Size, picture.Place.Size);
        var missing = room / size;
        var scale = MathF.Max(1, MathF.Max(missing.X, MathF.Min(missing.Y, growth)));
        var isTaller = missing.Y > scale;
        picture.Place.Zoom = scale;
        picture.Place.OffsetX = (0.5f - cutLeft) * MathF.Max(0, size.X * scale - room.X);
        frame.Place.Size = room with { Y = isTaller ? size.Y * scale : room.Y };
        frame.FadeEnds = isTaller ? SoftEnd : 0;

        ground.Object.Active = haze.Object.Active = isTaller && picture.Enabled;
        (ground.Sprite, ground.Color, haze.Alpha) = (picture.Sprite, picture.Color, picture.Alpha);
        (ground.Place.Size, ground.Place.Zoom) = (size, missing.Y);
    }
}
