using SkiaSharp;

namespace Engine;

/// <summary>One piece of a frame: what a canvas has recorded, or a veil over all that comes before it.</summary>
internal readonly record struct Step(Canvas Canvas, SKPicture? Picture, Veil? Veil, SKMatrix View)
{
    /// <summary>Whether nothing but its blur is left of all that was drawn in this area before.</summary>
    public bool Blurs(SKRect area)
    {
        if (Veil is not { Alpha: >= 1 } veil || !View.TryInvert(out var back))
            return false;
        // Sizes that have come through several scales add up only almost.
        var covered = SKRect.Inflate(new SKRect(0, 0, veil.Size.X, veil.Size.Y), 0.1f, 0.1f);
        return covered.Contains(back.MapRect(area));
    }
}

/// <summary>What a target shows, as steps from back to front. It is drawn again only when one of them is another than before.</summary>
/// <param name="scale">Pixels of the surface in one of the target.</param>
internal sealed class Frame(Surface surface, SKColor ground, float scale = 1) : IDisposable
{
    private readonly SKSizeI size = new((int)MathF.Round(surface.Width / scale), (int)MathF.Round(surface.Height / scale));
    private readonly List<Step> drawn = [];
    private readonly List<Step> steps = [];
    private readonly List<Play> plays = [];
    private readonly List<Backdrop> backdrops = [];
    private bool isNew = true;

    public Surface Surface => surface;

    /// <summary>Outside of it, in the target's pixels, only the ground shows.</summary>
    public SKRect Ink { get; private set; }

    /// <summary>Draws what one camera sees, or else all cameras of a target. Answers whether anything had to be drawn.</summary>
    public bool Draw(RenderTexture? target, Camera? only = null)
    {
        steps.Clear();
        var still = Run.Drawing.Plan(steps, target, only);
        var firstSeen = FindFirstSeen();
        for (var i = 0; i < steps.Count; i++)
            steps[i].Canvas.Rests = i < firstSeen || i < still || Run.Drawing.Rests;
        if (!isNew && steps.Count == drawn.Count && IsSame(steps, drawn, steps.Count))
            return false;
        isNew = false;
        plays.Clear();
        var veils = 0;
        Ink = SKRect.Empty;
        foreach (var step in steps)
        {
            var play = step.Veil is null ? new Play(step.Picture!, step.View) : Cover(step, veils++);
            plays.Add(play);
            var reach = play.View.MapRect(play.Picture.CullRect);
            Ink = Ink.IsEmpty ? reach : SKRect.Union(Ink, reach);
        }
        plays.RemoveRange(0, firstSeen);
        surface.Draw(plays, plays.Count, ground, new SKPoint(scale, scale));
        drawn.Clear();
        drawn.AddRange(steps);
        return true;
    }

    /// <summary>The last veil that fills the frame, or else the first step. Through the veils of a transparent frame one sees what lies behind.</summary>
    private int FindFirstSeen()
    {
        var area = new SKRect(0, 0, size.Width, size.Height);
        for (var i = steps.Count - 1; i > 0 && ground.Alpha == byte.MaxValue; i--)
            if (steps[i].Blurs(area))
                return i;
        return 0;
    }

    /// <summary>The pixels have been lost: the next frame is drawn whatever it shows.</summary>
    public void Forget() => isNew = true;

    private Play Cover(Step veil, int number)
    {
        if (number == backdrops.Count)
            backdrops.Add(new Backdrop(size, ground));
        return new Play(backdrops[number].Cover(veil, steps, plays), SKMatrix.Identity);
    }

    internal static bool IsSame(List<Step> some, List<Step> others, int count)
    {
        if (some.Count < count || others.Count < count)
            return false;
        for (var i = 0; i < count; i++)
            if (some[i] != others[i])
                return false;
        return true;
    }

    public void Dispose()
    {
        foreach (var backdrop in backdrops)
            backdrop.Dispose();
        surface.Dispose();
    }
}
