using System.Numerics;

namespace Engine;

/// <summary>The window's inside, in screen pixels.</summary>
public sealed class Screen(int width, int height)
{
    /// <summary>The size that all screens are designed for.</summary>
    public static readonly Vector2 Design = new(1334, 750);

    public int Width { get; private set; } = width;
    public int Height { get; private set; } = height;
    public float Aspect => (float)Width / Height;

    /// <summary>The native size of the display.</summary>
    public Vector2 Display { get; internal set; } = new(width, height);

    /// <summary>The part of the screen that no notch covers, from the bottom left.</summary>
    public Rectangle SafeArea { get; set; } = new(0, 0, width, height);

    internal void Resize(int newWidth, int newHeight)
    {
        if (newWidth <= 0 || newHeight <= 0 || (newWidth == Width && newHeight == Height))
            return;
        (Width, Height) = (newWidth, newHeight);
        SafeArea = new Rectangle(0, 0, newWidth, newHeight);
        Run.Drawing.Refit();
    }
}
