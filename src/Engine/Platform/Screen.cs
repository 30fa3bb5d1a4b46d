using System.Numerics;

namespace Engine;

/// <summary>The window's inside, in screen pixels.</summary>
public sealed class Screen(int width, int height)
{
    private int limit = int.MaxValue;

    /// <summary>The size that all screens are designed for.</summary>
    public static readonly Vector2 Design = new(1334, 750);

    public int Width { get; private set; } = width;
    public int Height { get; private set; } = height;
    public float Aspect => (float)Width / Height;

    /// <summary>
    /// The most screen pixels that the longer side is counted in, however large the window is. A graphics card draws as
    /// sharply as the display all the same; the processor draws no more than these.
    /// </summary>
    public int Limit
    {
        get => limit;
        set
        {
            limit = value;
            Resize(Inside.Width, Inside.Height);
        }
    }

    public bool FullScreen { get; set; }

    /// <summary>Keeps the display from going dark.</summary>
    public bool KeepAwake { get; set; }

    /// <summary>The native size of the display.</summary>
    public Vector2 Display { get; internal set; } = new(width, height);

    /// <summary>The part of the screen that no notch covers, from the bottom left.</summary>
    public Rectangle SafeArea { get; set; } = new(0, 0, width, height);

    /// <summary>The window's inside in the display's own pixels.</summary>
    internal (int Width, int Height) Inside { get; private set; } = (width, height);

    internal void Resize(int newWidth, int newHeight)
    {
        if (newWidth <= 0 || newHeight <= 0)
            return;
        Inside = (newWidth, newHeight);
        var longer = Math.Max(newWidth, newHeight);
        if (longer > limit)
            (newWidth, newHeight) = ((int)((long)newWidth * limit / longer), (int)((long)newHeight * limit / longer));
        if (newWidth == Width && newHeight == Height)
            return;
        (Width, Height) = (newWidth, newHeight);
        SafeArea = new Rectangle(0, 0, newWidth, newHeight);
        Run.Drawing.Refit();
    }
}
