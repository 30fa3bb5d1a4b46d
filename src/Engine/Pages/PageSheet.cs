using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A page as a long sheet below a window: set in the width that it has, and as high as that makes it.</summary>
public sealed class PageSheet : Graphic, ISized
{
    private static readonly Insets Margin = new(32, 24, 32, 32);

    private readonly Dictionary<string, Texture> pictures = [];
    private PageBlock page = new("body", []);
    private PageLayout? layout;
    private float width;
    private SKRect pressed;

    public Vector2 PreferredSize => new(Place.Width, Layout.Height + Margin.Top + Margin.Bottom);

    private PageLayout Layout
    {
        get
        {
            if (layout is null || width != Place.Width)
            {
                width = Place.Width;
                layout?.Dispose();
                layout = new PageLayout(page, Math.Max(1, width - Margin.Left - Margin.Right), pictures);
            }
            return layout;
        }
    }

    internal void Show(PageBlock newPage)
    {
        page = newPage;
        foreach (var picture in pictures.Values)
            picture.Dispose();
        pictures.Clear();
        Change();
    }

    /// <summary>A picture has arrived. The page says how it is called.</summary>
    internal void Add(string address, Texture picture)
    {
        pictures[address] = picture;
        Change();
    }

    private void Change()
    {
        layout?.Dispose();
        layout = null;
        pressed = default;
        Object.Touch();
        LayoutQueue.Changed(Object);
    }

    /// <summary>The link under a point of the world.</summary>
    internal string? LinkAt(Vector2 world) => Find(world).Address;

    /// <summary>Shows that the link under a finger has felt it; without one, that it has let go.</summary>
    internal void Press(Vector2? world)
    {
        var area = world is { } point ? Find(point).Area : default;
        if (area == pressed)
            return;
        pressed = area;
        Object.Touch();
    }

    /// <summary>How far down a part with this name stands.</summary>
    internal float? HeightOf(string name) => Layout.Names.TryGetValue(name, out var y) ? y + Margin.Top : null;

    private (SKRect Area, string? Address) Find(Vector2 world)
    {
        var at = Place.FromWorld(world) - new Vector2(Place.Rectangle.X, Place.Rectangle.Top);
        // Links in a text lie over the box around them.
        foreach (var (area, address) in Layout.Links)
            if (area.Contains(at.X - Margin.Left, -at.Y - Margin.Top))
                return (area, address);
        return default;
    }

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        canvas.Translate(Margin.Left, Margin.Top);
        Layout.Draw(canvas, alpha * Color.A);
        if (pressed.IsEmpty)
            return;
        using var paint = new SKPaint { IsAntialias = true, Color = PageStyle.Link.WithAlpha(0.18f * alpha).ToSkia() };
        canvas.DrawRoundRect(pressed, 16, 16, paint);
    }

    protected override void Destroyed()
    {
        layout?.Dispose();
        foreach (var picture in pictures.Values)
            picture.Dispose();
    }
}
