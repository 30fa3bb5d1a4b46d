/*
 * Turns the shape elements of a movie into the objects of a Lottie group: paths first, then what
 * trims and paints them. Contours makes the paths and Paint adds the line and the filling, for
 * which Box measures the paths. Whatever may change over time goes through Property, which samples
 * it frame by frame within the Setting's frames and writes as few keys as the tolerance allows.
 * Attributes are read by the helpers at the end, which report a mistake with the file and line of
 * its element.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Shapes with their colours, and what the source says about them.</summary>
internal sealed partial class Storyboard
{
    /// <summary>A difference that nobody sees, in pixels and percent.</summary>
    private const float Tolerance = 0.02f;

    /// <summary>
    /// In square pixels. A ground of 1334 by 750 has about a million and is cut into strips, while
    /// a rectangle of 400 by 400 has 160,000 and gets a true gradient.
    /// </summary>
    private const float LargeGround = 200_000;
    private const float StripOverlap = 2;

    private List<JsonObject> Contours(Markup element, Setting setting)
    {
        switch (element.Tag)
        {
            case "oval" when element["speaks"] is not null:
                return [Line(Property([Mouth(element, setting)], setting, static s => Numbers(Outline.Oval(s[0], s[1])), WriteLine))];
            case "oval":
                return [Bending(element, setting, static s => Outline.Oval(s[0], s[1]), ("size", 2, ""))];
            case "rect":
                return [Bending(element, setting, static s => Outline.Rectangle(s[0], s[1], s[2]), ("size", 2, ""), ("corner", 1, "0"))];
            case "wave":
                return [Bending(element, setting, static s => Outline.Wave(s[0], s[1], s[2], s[3], s[4]),
                    ("width", 1, ""), ("height", 1, ""), ("waves", 1, "1"), ("phase", 1, "0"), ("thick", 1, "0"))];
            // An empty or unreadable path does not match here and falls to the next case, which
            // reports it. Each contour becomes a path of its own.
            case "path" when Outline.Path(element["d"] ?? "") is { Count: > 0 } contours:
                return contours.ConvertAll(Drawn);
            case "path":
                throw Wrong(element, "d should be the data of a path");
            default:
                throw Wrong(element, $"no shape '{element.Tag}'");
        }
    }

    /// <summary>A mouth opens for each beat that its role says: <c>size</c> is closed, <c>open</c> wide open.</summary>
    private Keyed Mouth(Markup element, Setting setting)
    {
        const float Beat = 0.15f;
        var (role, closed, open) = ((int)Number(element, "speaks"), Pair(element, "size"), Pair(element, "open"));
        var keys = new List<string>();
        var last = float.NegativeInfinity;
        foreach (var line in Lines)
        {
            // Lines count from the start of the film, but keys from the start of the element's own
            // time, hence the subtraction. The last 0.4 seconds of a line get no beats.
            var (start, end) = (line.At - setting.Later, line.At - setting.Later + line.Length - 0.4f);
            // Besides other roles and lines outside the frames shown, this leaves out a line that
            // begins before the mouth has closed after the one before, because the times of the
            // keys have to rise.
            if (line.Role != role || start <= last || line.At * FrameRate > setting.End || (line.At + line.Length) * FrameRate < setting.First)
                continue;
            Add(start, 0);
            // Each step is half a beat, so the mouth opens and nearly closes in turn. The shares
            // run 1, 0.25, 0.65, 0.25, 1, 0.25 and then repeat, which makes every third opening
            // smaller.
            for (var (time, beat) = (start + 0.06f, 0); time < end; time += Beat / 2, beat++)
                Add(time, beat % 2 == 1 ? 0.25f : beat % 6 == 2 ? 0.65f : 1);
            // The closing key has to come after the last beat, even in a very short line. One
            // letter takes 1/6 + 0.3 = 0.467 seconds, so the end is at 0.067: the mouth opens once
            // at 0.06 and is closed at 0.27.
            Add(Math.Max(end, start + 0.12f) + Beat, 0);
        }
        return Keyed.Read(keys.Count == 0 ? FormattableString.Invariant($"{closed.X} {closed.Y}") : string.Join(", ", keys), 2)!;

        void Add(float time, float share)
        {
            var size = Vector2.Lerp(closed, open, share);
            keys.Add(FormattableString.Invariant($"{time:0.###} {size.X:0.#} {size.Y:0.#} linear"));
            last = time;
        }
    }

    /// <summary>
    /// The numbers of all sizes reach draw as one flat array in the order of the parameters: for a
    /// rectangle 0 and 1 are the size and 2 is the corner. Whoever adds or moves a size must change
    /// the indices in draw as well.
    /// </summary>
    private JsonObject Bending(Markup element, Setting setting, Func<float[], Contour> draw, params (string Name, int Count, string Default)[] sizes)
    {
        var parts = Array.ConvertAll(sizes, size => Read(element, size.Name, element[size.Name] ?? size.Default, size.Count));
        return Line(Property(parts, setting, values => Numbers(draw(values)), WriteLine));
    }

    private static JsonObject Drawn(Contour contour) => Line(new JsonObject { ["a"] = 0, ["k"] = WriteLine(Numbers(contour)) });

    private static JsonObject Line(JsonObject course) => new() { ["ty"] = "sh", ["ks"] = course };

    /// <summary>Six for each point and a last one for whether the line is closed.</summary>
    private static float[] Numbers(Contour contour) =>
        [.. Enumerable.Range(0, contour.Points.Count).SelectMany(i => (float[])
            [contour.Points[i].X, contour.Points[i].Y, contour.In[i].X, contour.In[i].Y, contour.Out[i].X, contour.Out[i].Y]), contour.Closed ? 1 : 0];

    /// <summary>
    /// The inverse of Numbers. The loop takes whole groups of six and so stops before the closing
    /// flag: two points make 13 numbers, read at 0 and 6.
    /// </summary>
    private static JsonObject WriteLine(float[] line)
    {
        var (points, before, after) = (new JsonArray(), new JsonArray(), new JsonArray());
        for (var i = 0; i + 6 <= line.Length; i += 6)
        {
            points.Add(Write(line[i], line[i + 1]));
            before.Add(Write(line[i + 2], line[i + 3]));
            after.Add(Write(line[i + 4], line[i + 5]));
        }
        return new JsonObject { ["c"] = line[^1] > 0, ["v"] = points, ["i"] = before, ["o"] = after };
    }

    // Colours

    /// <summary>A line lies over the filling, but behind letters, which it would eat into.</summary>
    private List<JsonObject> Paint(Markup element, List<JsonObject> lines, Setting setting)
    {
        // Strips are still rectangles, so they can't stand in for round corners, an outline or a
        // size that changes; a comma in the size separates keys.
        var isPlain = element.Tag == "rect" && element["corner"] is null && !element["size"]!.Contains(',') && setting.Line is null or "none";
        if (isPlain && setting.Fill is { } ground && Strips(element, ground, Pair(element, "size")) is { } strips)
            return strips;
        // A copy, because Box below needs the bare paths: the trim and the line have no "ks" to
        // measure.
        var painted = new List<JsonObject>(lines);
        // Two shares of the way, where the visible piece starts and where it ends. "0 0 0, 0.5 0
        // 1" draws the whole line within half a second.
        if (element["draw"] is { } draw)
            painted.Add(new JsonObject
            {
                ["ty"] = "tm", ["m"] = 1, ["o"] = Constant(0),
                ["s"] = Property([Read(element, "draw", draw, 2)], setting, static share => [share[0] * 100], Write),
                ["e"] = Property([Read(element, "draw", draw, 2)], setting, static share => [share[1] * 100], Write),
            });
        // What comes earlier in a group lies on top. For letters the filling goes in at this
        // index, before the line; for other shapes it is added after it.
        var first = painted.Count;
        if (setting.Line is { } line and not "none")
            painted.Add(Stroke(element, line));
        if (setting.Fill is { } fill and not "none")
            painted.Insert(element.Tag == "text" ? first : painted.Count, Fill(element, fill, Box(lines)));
        return painted;
    }

    /// <summary>
    /// A large ground from one colour to others, top to bottom, in strips that the eye does not tell apart: a true gradient
    /// over the whole picture costs the processor ten times as much as all else. Null where that is not asked for.
    /// </summary>
    private static List<JsonObject>? Strips(Markup element, string fill, Vector2 size)
    {
        var words = fill.Split(' ');
        if (words.Length < 2 || words[0] is "across" or "round" || size.X * size.Y < LargeGround)
            return null;
        var colors = words.Select(word => Colour(element, word)).ToArray();
        // The strips overlap, and colours that let something through would show darker or denser
        // bands there.
        if (colors.Any(static color => color.A < 1))
            return null;
        var strips = new List<JsonObject>();
        var part = size.Y / (colors.Length - 1);
        for (var i = 0; i + 1 < colors.Length; i++)
        {
            var (from, to) = (colors[i], colors[i + 1]);
            // One strip for each 255th by which the most different channel changes, so neighbours
            // differ by about one step of colour. Black to white takes 255 strips, and two equal
            // colours take one.
            var steps = Math.Max(1, (int)(255 * Math.Max(Math.Abs(to.R - from.R), Math.Max(Math.Abs(to.G - from.G), Math.Abs(to.B - from.B)))));
            for (var step = 0; step < steps; step++)
            {
                // Each reaches a little below the next one, so that nothing shows between them.
                var (top, height) = ((i + step / (float)steps) * part - size.Y / 2, part / steps + StripOverlap);
                var color = Fill(element, Engine.Color.Lerp(from, to, (step + 0.5f) / steps).ToHtml(), default);
                strips.Add(Group([Drawn(Outline.Rectangle(size.X, height, 0)), color], Still(new Vector2(0, top + height / 2))));
            }
        }
        // Built from top to bottom, but the format puts the upper layer first. Reversed, each
        // strip covers the overhang of the one above it.
        strips.Reverse();
        return strips;
    }

    /// <summary>A colour and the width of the line.</summary>
    private static JsonObject Stroke(Markup element, string text)
    {
        // The width is a plain number and can't have keys. The alpha of the colour goes into the
        // opacity, in percent; 2 stands for round ends and corners.
        var words = text.Split(' ');
        if (words.Length != 2 || !float.TryParse(words[1], CultureInfo.InvariantCulture, out var width))
            throw Wrong(element, $"line=\"{text}\" should be a colour and a width");
        var color = Colour(element, words[0]);
        return new JsonObject
        {
            ["ty"] = "st", ["c"] = Constant(color.R, color.G, color.B, 1), ["o"] = Constant(color.A * 100), ["w"] = Constant(width), ["lc"] = 2, ["lj"] = 2,
        };
    }

    /// <summary>A fill: one colour, or several from top to bottom; after <c>across</c> from left to right, after <c>round</c> from the middle.</summary>
    private static JsonObject Fill(Markup element, string text, (Vector2 Low, Vector2 High) box)
    {
        var words = text.Split(' ');
        var kind = words[0] is "across" or "round" ? words[0] : "";
        var colors = words[(kind == "" ? 0 : 1)..].Select(word => Colour(element, word)).ToArray();
        if (colors.Length == 1)
            return new JsonObject { ["ty"] = "fl", ["c"] = Constant(colors[0].R, colors[0].G, colors[0].B, 1), ["o"] = Constant(colors[0].A * 100) };
        var middle = (box.Low + box.High) / 2;
        // A round gradient reaches from the middle to the right edge, so its radius is half the
        // width, whatever the height.
        var (start, end) = kind switch
        {
            "round" => (middle, middle with { X = box.High.X }),
            "across" => (box.Low with { Y = middle.Y }, box.High with { Y = middle.Y }),
            _ => (middle with { Y = box.Low.Y }, middle with { Y = box.High.Y }),
        };
        float Place(int i) => i / (colors.Length - 1f);
        // The format wants all colour stops first, four numbers each, and then the alpha stops,
        // two numbers each. Three colours stand at 0, 0.5 and 1 and give 12 and then 6 numbers;
        // "p" says where the first kind ends.
        var shades = colors.SelectMany((color, i) => (float[])[Place(i), color.R, color.G, color.B]);
        var alphas = colors.SelectMany((color, i) => (float[])[Place(i), color.A]);
        return new JsonObject
        {
            ["ty"] = "gf", ["o"] = Constant(100), ["t"] = kind == "round" ? 2 : 1, ["s"] = Constant(start.X, start.Y), ["e"] = Constant(end.X, end.Y),
            ["g"] = new JsonObject { ["p"] = colors.Length, ["k"] = Constant([.. shades, .. alphas]) },
        };
    }

    private static Engine.Color Colour(Markup element, string text) =>
        Engine.Color.TryParse(text, out var color) ? color : throw Wrong(element, $"\"{text}\" should be a colour like #13A0A1");

    /// <summary>The bounds of the lines at first.</summary>
    private static (Vector2 Low, Vector2 High) Box(List<JsonObject> lines)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var line in lines)
        {
            // A still path is an object, a changing one an array of keys, of which the last is
            // measured. A gradient thus fits the shape as it ends up. Only points count, not the
            // handles of the curves.
            var shape = line["ks"]!["k"]!;
            foreach (var point in (shape is JsonArray keys ? keys[^1]!["s"]![0]! : shape)["v"]!.AsArray())
            {
                var at = new Vector2((float)point![0]!, (float)point[1]!);
                (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
            }
        }
        return (low, high);
    }

    // Changes over time

    private JsonObject Value(Markup element, string name, string usual, int count, Setting setting, Func<float[], float[]>? turned = null) =>
        Property([Read(element, name, element[name] ?? usual, count)], setting, turned ?? (static value => value), Write);

    /// <summary>Looked at in every frame; what lies on the way between two of them is left out.</summary>
    private JsonObject Property(Keyed[] parts, Setting setting, Func<float[], float[]> see, Func<float[], JsonNode> write)
    {
        float[] At(int frame) => see([.. parts.SelectMany(part => part.At(frame / (float)FrameRate - setting.Later))]);
        var first = Frame(parts.Min(static part => part.Start), MathF.Floor);
        // A step is taken in the frame after its time.
        var last = Frame(parts.Max(static part => part.End) + 1f / FrameRate, MathF.Ceiling);
        // Easing, delays and the function see are all worked out here, so the keys need nothing
        // but straight ways between them.
        var values = Enumerable.Range(first, last - first + 1).Select(At).ToArray();
        var keys = new JsonArray();
        for (var i = 0; i < values.Length;)
        {
            var next = i + 1;
            // Stretches the way from this key as long as the frames skipped stay on it. An even
            // move over 30 frames ends up as two keys.
            while (next + 1 < values.Length && IsStraight(values, i, next + 1))
                next++;
            // A key holds its value in an array. Numbers are one already, but a path is an object
            // and has to be wrapped; Box relies on this.
            var key = new JsonObject { ["t"] = first + i, ["s"] = write(values[i]) is JsonArray numbers ? numbers : new JsonArray(write(values[i])) };
            // Handles at 0 0 and 1 1 make the way linear. The last key leads nowhere and gets
            // none.
            if (next < values.Length)
                (key["o"], key["i"]) = (Handle(0), Handle(1));
            keys.Add(key);
            i = next;
        }
        var stays = values.All(value => IsNear(value, values[0]));
        return new JsonObject { ["a"] = stays ? 0 : 1, ["k"] = stays ? write(values[0]) : keys };

        // Frames outside the Setting are never sampled. Clamp throws if First is greater than End.
        int Frame(float time, Func<float, float> round) => (int)Math.Clamp(round((time + setting.Later) * FrameRate), setting.First, setting.End);
        static JsonObject Handle(int at) => new() { ["x"] = new JsonArray(at), ["y"] = new JsonArray(at) };
    }

    /// <summary>
    /// Checks every frame between again for each new end, since the line to it has another slope.
    /// For 0, 5, 10 the middle lies on the way and can go; for 0, 9, 10 it is 4 off and stays. All
    /// arrays must be equally long.
    /// </summary>
    private static bool IsStraight(float[][] values, int from, int to)
    {
        for (var i = from + 1; i < to; i++)
            for (var part = 0; part < values[i].Length; part++)
            {
                var way = values[from][part] + (values[to][part] - values[from][part]) * (i - from) / (to - from);
                if (MathF.Abs(values[i][part] - way) > Tolerance)
                    return false;
            }
        return true;
    }

    /// <summary>
    /// Exact, without the tolerance: a value that moves only a little still gets keys.
    /// </summary>
    private static bool IsNear(float[] a, float[] b) => a.AsSpan().SequenceEqual(b);

    private static JsonObject Constant(params float[] values) => new() { ["a"] = 0, ["k"] = values.Length == 1 ? values[0] : Write(values) };

    private static JsonArray Write(params float[] values) => [.. values.Select(static value => JsonValue.Create(MathF.Round(value, 3)))];

    // The source

    private static Keyed Read(Markup element, string name, string text, int count) => Keyed.Read(text, count)
        ?? throw Wrong(element, $"{name}=\"{text}\" should be {(count == 1 ? "a number" : $"{count} numbers")}, or times and values like \"0 0, 0.3 1\"");

    /// <summary>
    /// Takes the value at second 0, even if the attribute has keys.
    /// </summary>
    public static float Number(Markup element, string name) => Read(element, name, element[name] ?? "", 1).At(0)[0];

    private static float Optional(Markup element, string name) => element[name] is null ? 0 : Number(element, name);

    /// <summary>
    /// A missing attribute gives 0 0. The pattern with var matches whatever it gets and only names
    /// the two numbers.
    /// </summary>
    private static Vector2 Pair(Markup element, string name) =>
        element[name] is null ? default : Read(element, name, element[name]!, 2).At(0) is var pair ? new Vector2(pair[0], pair[1]) : default;

    private static MarkupException Wrong(Markup element, string text) => new([new Mistake(element.File, element.Line, text)]);
}
