using SkiaSharp;

namespace Engine;

/// <summary>A picture in memory.</summary>
public class Texture : Asset, IDisposable
{
    private protected Texture() { }

    internal Texture(SKImage? image) => Image = image;

    internal SKImage? Image { get; private protected set; }

    public virtual int Width => Image?.Width ?? 0;
    public virtual int Height => Image?.Height ?? 0;

    public virtual void Dispose()
    {
        Image?.Dispose();
        Image = null;
    }
}
