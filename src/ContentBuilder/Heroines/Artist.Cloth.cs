using SkiaSharp;

namespace ContentBuilder.Heroines;

internal sealed partial class Artist
{
    // Within a square of one.
    private static readonly Dictionary<string, string> Motifs = new()
    {
        ["dots"] = "M-0.2,0 C-0.2,-0.26 0.2,-0.26 0.2,0 C0.2,0.26 -0.2,0.26 -0.2,0 Z",
        ["stars"] = "M0,-0.36 L0.09,-0.13 L0.34,-0.11 L0.15,0.05 L0.21,0.29 L0,0.16 L-0.21,0.29 L-0.15,0.05 L-0.34,-0.11 L-0.09,-0.13 Z",
        ["comets"] = "M0,-0.3 L0.08,-0.1 L0.3,-0.08 L0.13,0.05 L0.18,0.26 L0,0.14 L-0.18,0.26 L-0.13,0.05 L-0.3,-0.08 L-0.08,-0.1 Z M0.16,-0.14 L0.62,-0.52 L0.28,-0.06 Z",
        ["drops"] = "M0,-0.34 C0.1,-0.12 0.22,-0.02 0.2,0.12 C0.16,0.3 -0.16,0.3 -0.2,0.12 C-0.22,-0.02 -0.1,-0.12 0,-0.34 Z",
        ["hearts"] = "M0,0.3 C-0.5,0 -0.34,-0.34 -0.14,-0.3 C-0.04,-0.28 0,-0.2 0,-0.14 C0,-0.2 0.04,-0.28 0.14,-0.3 C0.34,-0.34 0.5,0 0,0.3 Z",
        ["leaves"] = "M-0.3,0.2 C-0.3,-0.2 0.06,-0.34 0.34,-0.3 C0.34,0.06 0.1,0.32 -0.3,0.2 Z",
        ["paws"] = "M-0.16,0.12 C-0.16,-0.08 0.16,-0.08 0.16,0.12 C0.18,0.3 -0.18,0.3 -0.16,0.12 Z M-0.3,-0.02 C-0.3,-0.14 -0.16,-0.14 -0.16,-0.02 C-0.16,0.08 -0.3,0.08 -0.3,-0.02 Z M-0.1,-0.16 C-0.1,-0.28 0.04,-0.28 0.04,-0.16 C0.04,-0.06 -0.1,-0.06 -0.1,-0.16 Z M0.16,-0.06 C0.16,-0.18 0.3,-0.18 0.3,-0.06 C0.3,0.04 0.16,0.04 0.16,-0.06 Z",
        ["flowers"] = "M0,-0.04 C-0.22,-0.14 -0.2,-0.42 0,-0.34 C0.2,-0.42 0.22,-0.14 0,-0.04 Z M0.04,-0.01 C0.07,-0.25 0.34,-0.32 0.32,-0.11 C0.46,0.06 0.2,0.17 0.04,-0.01 Z M0.02,0.03 C0.26,-0.02 0.41,0.22 0.2,0.28 C0.09,0.46 -0.1,0.24 0.02,0.03 Z M-0.02,0.03 C0.1,0.24 -0.09,0.46 -0.2,0.28 C-0.41,0.22 -0.26,-0.02 -0.02,0.03 Z M-0.04,-0.01 C-0.2,0.17 -0.46,0.06 -0.32,-0.11 C-0.34,-0.32 -0.07,-0.25 -0.04,-0.01 Z",
    };

    /// <summary>The print on cloth that names none itself: one of the motifs, stripes or checks.</summary>
    public string Pattern { get; set; } = "dots";

    /// <summary>
    /// A print that grows wider with the cloth, <c>from</c> half its width at the top <c>to</c> half its width at the bottom.
    /// However many flowers there are, they are one outline.
    /// </summary>
    private void Print(Style style, Func<Outline, Outline> place)
    {
        var kind = style.Has("kind") ? style["kind"] : Pattern;
        SKPoint from = style.Point("from"), to = style.Point("to");
        var step = style.Number("step", 50);
        float Width(float y) => from.X + (to.X - from.X) * (y - from.Y) / (to.Y - from.Y);
        var columns = (int)MathF.Round((from.X + to.X) / step);
        if (Motifs.TryGetValue(kind, out var motif))
            sketch.Add(place(Scattered(Outline.Parse(motif))), style);
        else
        {
            sketch.Add(place(Stripes()), style);
            if (kind == "checks")
                sketch.Add(place(Bands()), style);
        }

        Outline Scattered(Outline one)
        {
            var all = new Outline();
            var row = 0;
            for (var y = from.Y + step / 2; y < to.Y; y += step, row++)
                for (var column = 0; column <= columns - row % 2; column++)
                {
                    var size = step * Width(y) / Width((from.Y + to.Y) / 2) * 0.9f;
                    var (sin, cos) = MathF.SinCos(kind == "comets" ? 0 : (row * 5 + column * 3) % 7 * 0.24f - 0.7f);
                    var x = Width(y) * ((column + row % 2 * 0.5f) * 2 / columns - 1);
                    all.Join(one.Map(p => new SKPoint(x + (p.X * cos - p.Y * sin) * size, y + (p.X * sin + p.Y * cos) * size)));
                }
            return all;
        }

        Outline Stripes()
        {
            var all = new Outline();
            var middle = (from.Y + to.Y) / 2;
            for (var column = 0; column < columns; column++)
            {
                float left = (column * 2 + 0.55f) / columns - 1, right = left + 0.9f / columns;
                SKPoint At(float across, float y) => new(across * Width(y), y);
                all.Move(At(left, from.Y));
                foreach (var corner in (SKPoint[])[At(left, middle), At(left, to.Y), At(right, to.Y), At(right, middle), At(right, from.Y)])
                    all.Line(corner);
                all.Close();
            }
            return all;
        }

        Outline Bands()
        {
            var all = new Outline();
            for (var y = from.Y + step / 2; y < to.Y; y += step)
                all.Join(Outline.Parse(FormattableString.Invariant(
                    $"M{-Width(y)},{y} C{-Width(y) / 2},{y + 16} {Width(y) / 2},{y + 16} {Width(y)},{y} L{Width(y)},{y + step * 0.45f} C{Width(y) / 2},{y + 16 + step * 0.45f} {-Width(y) / 2},{y + 16 + step * 0.45f} {-Width(y)},{y + step * 0.45f} Z")));
            return all;
        }
    }
}
