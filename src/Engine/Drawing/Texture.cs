using SkiaSharp;

namespace Engine;

/// <summary>A picture in memory. Whoever made it releases it.</summary>
public partial class Texture : Asset, IChanging, IDisposable
{
    private readonly bool isShared;
    private int version;

    private protected Texture() { }

    /// <param name="image">The picture that the texture shows.</param>
    /// <param name="isShared">Others show the same picture, and it outlives this texture.</param>
    internal Texture(SKImage? image, bool isShared = false) => (Image, this.isShared) = (image, isShared);

    internal SKImage? Image { get; private set; }

    public virtual int Width => Image?.Width ?? 0;
    public virtual int Height => Image?.Height ?? 0;

    /// <summary>Outside of it nothing shows.</summary>
    internal virtual SKRect Ink => new(0, 0, Width, Height);

    /// <summary>The image for a graphic that is being drawn; the graphic is drawn again when the image changes.</summary>
    internal virtual SKImage? Use()
    {
        Run.Drawing.Note(this);
        return Image;
    }

    /// <summary>Shows another picture from now on, wherever this texture is shown.</summary>
    private protected void Replace(SKImage? image)
    {
        if (!isShared)
            Image?.Dispose();
        Image = image;
        version++;
    }

    internal virtual int Refresh() => version;

    int IChanging.Refresh() => Refresh();

    public virtual void Dispose()
    {
        IsGone = true;
        Replace(null);
    }
}
