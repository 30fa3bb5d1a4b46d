/*
 * Turns styled outlines into the shapes and springs of a CharacterModel. The public Add splits an
 * outline into a fill and a line, or into a lone edge, and hands each to the private Add, which
 * works out bone, layer, spring, clip and points and puts the shape into the list. Shapes refer to
 * springs by index and to clips by name, and later steps search the list by name, layer and bone,
 * so the order of calls matters. Finish copies both lists into the model when drawing is done.
 */
using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>Collects the shapes and springs of a figure while it is being drawn.</summary>
internal sealed class Sketch(Palette palette)
{
    /// <summary>
    /// The keys are the first word of a "sway" attribute. They must not contain a dot, because
    /// Finish cuts the name there. A word that is missing here is noticed only in Finish, which
    /// then throws.
    /// </summary>
    private static readonly Dictionary<string, CharacterSpring> Springs = new()
    {
        ["bangs"] = new(CharacterBone.Head, 150, 13, 0.10f),
        ["side"] = new(CharacterBone.Head, 80, 8, 0.22f),
        ["back"] = new(CharacterBone.Head, 42, 6, 0.34f),
        ["tail"] = new(CharacterBone.Head, 30, 4.2f, 0.5f),
        ["ribbon"] = new(CharacterBone.Head, 90, 6, 0.2f),
        ["cloth"] = new(CharacterBone.Chest, 60, 7, 0.25f),
    };

    /// <summary>The edge around a whole group, on both sides together.</summary>
    private const float EdgeWidth = 5;

    /// <summary>Hair that hangs down as one, however many locks it has.</summary>
    public static CharacterSpring BackHair => Springs["back"];

    /// <summary>
    /// The order is part of the result: fills go in before their lines, and AddUnderEyes and "cap"
    /// pick a place by what is there already.
    /// </summary>
    private readonly List<CharacterShape> shapes = [];
    /// <summary>
    /// Names with a side, like "bangs.left". Shapes hold positions in this list, so it may grow at
    /// its end but must not be sorted or thinned out.
    /// </summary>
    private readonly List<string> springs = [];

    /// <summary>
    /// Looks up "bangs.left" and "bangs.right" both under "bangs": each side has its own spring
    /// with the same settings.
    /// </summary>
    public CharacterModel Finish(SKSize build, CharacterMotion?[] motions, CharacterClip?[] expressions, CharacterMood[] moods) =>
        new([.. shapes], [.. springs.Select(name => Springs[name.Split('.')[0]])], build, motions, expressions, moods);

    /// <summary>Fills an outline and, if the style has a line, draws it around.</summary>
    public void Add(Outline outline, Style style, SKPoint? from = null, SKPoint? to = null, IReadOnlyList<(CharacterChannel, Outline)>? forms = null)
    {
        if (style.Has("under"))
        {
            // A line of width 3 gives an edge of 8, and no line gives one of 5, so the same amount
            // shows beyond the drawn group either way.
            var own = style["line"] is "" or "none" ? 0 : style.Number("width", 3);
            Add(outline, style, "", new CharacterPaint(palette.Read(style["under"]), own + EdgeWidth), forms);
            return;
        }
        // The fill goes first so that the line comes after it. Only the fill carries a name, which
        // is what clips and the search for "skin" go by. Own keeps children from taking over the
        // name of their group.
        if (style.Has("fill") && style["fill"] != "none")
            Add(outline, style, style.Element.Name.LocalName == "fringe" ? "fringe" : style.Own("name"), Fill(outline, style, from, to), forms);
        if (style.Has("line") && style["line"] != "none")
            Add(outline, style, "", new CharacterPaint(palette.Read(style["line"]), style.Number("width", 3)), forms);
    }

    /// <summary>The shadow of the hair falls on the skin and not on the eyes, which are already drawn by then.</summary>
    public void AddUnderEyes(Outline outline, Style style)
    {
        // Moves just the last shape of the list, so the style must yield a single shape, and one
        // without "cap", which could land elsewhere.
        Add(outline, style);
        var shadow = shapes[^1];
        shapes.RemoveAt(shapes.Count - 1);
        // With the skin at 4 the shadow goes to 5. Without a skin FindIndex gives -1, and the
        // shadow goes to the very front.
        shapes.Insert(shapes.FindIndex(shape => shape.Name == "skin") + 1, shadow);
    }

    private void Add(Outline outline, Style style, string name, CharacterPaint paint, IReadOnlyList<(CharacterChannel, Outline)>? forms = null)
    {
        // The side of the spring comes from the mean x of the points, not from the "side"
        // attribute; a mean of exactly 0 counts as right. An outline without points throws here.
        var (isLeft, isHanging) = (outline.Points.Average(point => point.X) < 0, style["z"] == "hang");
        // Forms are kept as offsets from the base outline, point by point, so a form needs its
        // points in the same order and no more of them. A clip prefers the name with this side,
        // but only if that shape was added before. For Spring and Hand, -1 means none.
        var shape = new CharacterShape
        {
            Name = name == "" || style["side"] == "" ? name : $"{name}.{style["side"]}",
            Part = style["part"],
            Bone = Bone(style["on"], style["side"]),
            Layer = Layer(style["in"], style["side"]),
            Paint = paint,
            Verbs = outline.Verbs,
            Points = [.. outline.Points.Select(Place)],
            Forms = [.. (forms ?? []).Select(form => new CharacterForm(form.Item1,
                [.. form.Item2.Points.Select((point, i) => point - outline.Points[i])]))],
            Spring = style.Has("sway") ? Spring(style["sway"].Split(' ')[0] + (isLeft ? ".left" : ".right")) : -1,
            Clip = shapes.Exists(shape => shape.Name == $"{style["clip"]}.{style["side"]}") ? $"{style["clip"]}.{style["side"]}" : style["clip"],
            Fade = style.Has("fade") ? Enum.Parse<CharacterChannel>(style["fade"]) : null,
            Hand = style.Has("hand") ? (int)style.Number("hand") : -1,
        };
        // A cap goes right behind the last shape of its layer and bone, or to the front if there
        // is none. Its line then finds its fill as that last shape and still follows it.
        var last = style.Has("cap") ? shapes.FindLastIndex(other => (other.Layer, other.Bone) == (shape.Layer, shape.Bone)) + 1 : shapes.Count;
        shapes.Insert(last, shape);

        // Hanging hair is turned edgewise: a point at x = -40 gets x 0 and, through Depth, a depth
        // of 40.
        CharacterPoint Place(SKPoint point, int i) => new(isHanging ? 0 : point.X, point.Y, style.Depth(point), Sway(outline, style, i));
    }

    private CharacterPaint Fill(Outline outline, Style style, SKPoint? from, SKPoint? to)
    {
        var colors = style["fill"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(palette.Read).ToArray();
        if (colors.Length == 1)
            return new CharacterPaint(colors[0]);
        float top = outline.Points.Min(point => point.Y), bottom = outline.Points.Max(point => point.Y);
        if (style.Has("glow"))
        {
            // The second point lies straight below the middle on the lower edge: from 100 to 300
            // the middle is at 200 and the distance 100, however wide the outline is.
            var middle = new SKPoint((outline.Points.Min(p => p.X) + outline.Points.Max(p => p.X)) / 2, (top + bottom) / 2);
            return new CharacterPaint(colors, middle, new SKPoint(middle.X, bottom), true);
        }
        if (style.Numbers("span") is [var start, var end])
            return new CharacterPaint(colors, new SKPoint(0, start), new SKPoint(0, end));
        return new CharacterPaint(colors, from ?? new SKPoint(0, top), to ?? new SKPoint(0, bottom));
    }

    /// <summary>
    /// Shapes with the same name share one spring: "back.left" gets 0, "back.right" 1, and the next
    /// "back.left" 0 again.
    /// </summary>
    private int Spring(string name)
    {
        if (!springs.Contains(name))
            springs.Add(name);
        return springs.IndexOf(name);
    }

    /// <summary>How much a point swings: by its place along a lock, or by its height between two given ones.</summary>
    private static float Sway(Outline outline, Style style, int index)
    {
        if (!style.Has("sway"))
            return 0;
        // With "cloth 100 500" a point at y = 300 is halfway down and swings by 0.5 to the power
        // 1.5, about 0.35; above 100 it rests, below 500 it swings in full.
        if (style["sway"].Split(' ') is [_, var start, var end])
        {
            var down = (outline.Points[index].Y - float.Parse(start)) / (float.Parse(end) - float.Parse(start));
            return MathF.Pow(Math.Clamp(down, 0, 1), 1.5f);
        }
        // An outline that knows no places along it swings as a whole.
        return outline.Along.Count == 0 ? 1 : MathF.Pow(outline.Along[index], 1.6f);
    }

    /// <summary>
    /// Any side but "left", even an empty one, means right for paired bones.
    /// </summary>
    private static CharacterBone Bone(string on, string side) => on switch
    {
        "" or "head" => CharacterBone.Head,
        "chest" => CharacterBone.Chest,
        "root" => CharacterBone.Root,
        "eye" => side == "left" ? CharacterBone.LeftEye : CharacterBone.RightEye,
        "upper" => side == "left" ? CharacterBone.LeftUpper : CharacterBone.RightUpper,
        "fore" => side == "left" ? CharacterBone.LeftFore : CharacterBone.RightFore,
        "hand" => side == "left" ? CharacterBone.LeftHand : CharacterBone.RightHand,
        _ => throw new FormatException($"no bone '{on}'"),
    };

    /// <summary>
    /// Other names must be those of a CharacterLayer, in upper or lower case; an unknown one
    /// throws.
    /// </summary>
    private static CharacterLayer Layer(string name, string side) => name switch
    {
        "arm" => side == "left" ? CharacterLayer.LeftArm : CharacterLayer.RightArm,
        "" => CharacterLayer.Head,
        _ => Enum.Parse<CharacterLayer>(name, true),
    };
}
