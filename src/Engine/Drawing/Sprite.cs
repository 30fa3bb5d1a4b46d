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

    /// <summary>Stands for a picture whose pixels don't matter, where content is only checked.</summary>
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
                XDivs = [(int)(Source.Left + Border.Left * Density), (int)(Source.Right - Border.Right * Density)],
                YDivs = [(int)(Source.Top + Border.Top * Density), (int)(Source.Bottom - Border.Bottom * Density)],
                Bounds = SKRectI.Truncate(Source),
            };
        }
    }
}
