using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A part of a texture that is shown as one picture, with borders that keep their size when it is stretched.</summary>
public sealed class Sprite : Asset
{
    private SKLattice? lattice;

    public Sprite(Texture texture) : this(texture, 1) { }

    internal Sprite(Texture texture, float density)
    {
        Texture = texture;
        Density = density;
        Source = new SKRect(0, 0, texture.Width, texture.Height);
    }

    /// <summary>Stands for a picture that is missing or, where content is only checked, whose pixels don't matter.</summary>
    internal static Sprite Unseen(string name) => new(new Texture(null)) { Name = name };

    public Texture Texture { get; }

    /// <summary>In design pixels.</summary>
    public Vector2 Size => new(Source.Width / Density, Source.Height / Density);

    /// <summary>In design pixels: left, top, right, bottom.</summary>
    public Insets Border { get; init; }

    /// <summary>Texture pixels in one design pixel.</summary>
    internal float Density { get; }

    internal SKRect Source { get; init; }

    /// <summary>Where the borders cut the texture; null without borders.</summary>
    internal SKLattice? Lattice
    {
        get
        {
            if (Border == default)
                return null;
            return lattice ??= new SKLattice
            {
                XDivs = Cuts(Source.Left, Source.Right, Border.Left, Border.Right),
                YDivs = Cuts(Source.Top, Source.Bottom, Border.Top, Border.Bottom),
                Bounds = SKRectI.Truncate(Source),
            };
        }
    }

    /// <summary>Where the middle starts and ends. It has a pixel at least, and no end where there is no border after it.</summary>
    private int[] Cuts(float start, float end, float before, float after)
    {
        var first = (int)Math.Min(start + before * Density, end - 1);
        var second = Math.Max(first + 1, (int)(end - after * Density));
        return second < (int)end ? [first, second] : [first];
    }
}
