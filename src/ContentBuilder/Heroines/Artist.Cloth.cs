/*
 * Covers cloth with a repeated print. Print chooses the kind, has its local functions build one or
 * two outlines around x = 0, then sends each through the caller's place and into the shared
 * sketch. The builders share the corners, the step, the column count and Width, so a change to one
 * of those shifts them all.
 */
using SkiaSharp;

namespace ContentBuilder.Heroines;

internal sealed partial class Artist
{
    /// <summary>The print on cloth that names none itself: one of the motifs, stripes or checks.</summary>
    public string Pattern { get; set; } = "dots";

    /// <summary>
    /// A print that grows wider with the cloth, <c>from</c> half its width at the top <c>to</c> half its width at the bottom.
    /// However many flowers there are, they are one outline.
    /// </summary>
    private void Print(Style style, Func<Outline, Outline> place)
    {
        // A kind on the element wins over Pattern. Anything but stripes and checks must have a
        // part called print- and that kind, with path data in d.
        var kind = style.Has("kind") ? style["kind"] : Pattern;
        SKPoint from = style.Point("from"), to = style.Point("to");
        var step = style.Number("step", 50);
        // Half the width at a height, in a straight line between the two ends: 40 at y 0 and 80 at
        // y 100 give 60 at y 50. The two heights have to differ.
        float Width(float y) => from.X + (to.X - from.X) * (y - from.Y) / (to.Y - from.Y);
        // The sum of both half widths is the mean full width: 40 and 80 with a step of 50 give
        // 2.4, so 2 columns.
        var columns = (int)MathF.Round((from.X + to.X) / step);
        Outline[] prints = kind switch
        {
            "stripes" => [Stripes()],
            "checks" => [Stripes(), Bands()],
            _ => [Scattered(Outline.Parse(partByName($"print-{kind}").Attribute("d")!.Value))],
        };
        foreach (var print in prints)
            sketch.Add(place(print), style);

        Outline Scattered(Outline one)
        {
            var all = new Outline();
            var row = 0;
            // Even rows run from edge to edge, odd rows have one print fewer and sit half a column
            // in. With 2 columns that is -1, 0 and 1 half widths, then -0.5 and 0.5.
            for (var y = from.Y + step / 2; y < to.Y; y += step, row++)
                for (var column = 0; column <= columns - row % 2; column++)
                {
                    var size = step * Width(y) / Width((from.Y + to.Y) / 2) * 0.9f;
                    // The turn, from -0.7 to 0.74 radians, comes from row and column and not from
                    // chance, so each build draws the same cloth.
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
                // A stripe fills 45% of its column with equal gaps on both sides: of 2 columns,
                // the first runs from -0.725 to -0.275.
                float left = (column * 2 + 0.55f) / columns - 1, right = left + 0.9f / columns;
                SKPoint At(float across, float y) => new(across * Width(y), y);
                all.Move(At(left, from.Y));
                // The middle corners lie on the straight edges, so they only add points halfway
                // down.
                foreach (var corner in (SKPoint[])[At(left, middle), At(left, to.Y), At(right, to.Y), At(right, middle), At(right, from.Y)])
                    all.Line(corner);
                all.Close();
            }
            return all;
        }

        Outline Bands()
        {
            const float Sag = 16;
            var all = new Outline();
            for (var y = from.Y + step / 2; y < to.Y; y += step)
            {
                float wide = Width(y), end = y + step * 0.45f;
                all.Move(new(-wide, y));
                all.Curve(new(-wide / 2, y + Sag), new(wide / 2, y + Sag), new(wide, y));
                all.Line(new(wide, end));
                all.Curve(new(wide / 2, end + Sag), new(-wide / 2, end + Sag), new(-wide, end));
                all.Close();
            }
            return all;
        }
    }
}
