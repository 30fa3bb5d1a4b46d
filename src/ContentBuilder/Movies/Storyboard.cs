using System.Numerics;
using System.Text.Json.Nodes;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Draws the source of a movie as a Lottie animation.</summary>
/// <remarks>
/// <code>
/// &lt;movie size="1334 750" length="4" ground="#EEF5F6">
///   &lt;define name="note"> … &lt;/define>
///   &lt;shot from="1" to="3" alpha="0 0, 0.3 1">
///     &lt;group at="667 375" turn="0 0, 0.4 20 quartOut">
///       &lt;oval size="80 80" fill="#FF8F6B #F2665E" line="#FFFFFF 4"/>
///       &lt;use of="note" at="0 40" later="0.5"/>
///     &lt;/group>
///   &lt;/shot>
/// &lt;/movie>
/// </code>
/// Places count from the upper left corner, in a group from where that stands. Later elements lie on top. Times are seconds
/// from the start of the shot. <c>at</c>, <c>turn</c>, <c>scale</c>, <c>alpha</c> and the sizes of shapes may be
/// <see cref="Keyed"/>.
/// </remarks>
internal sealed partial class Storyboard(Markup movie)
{
    private const int FrameRate = 30;

    private readonly Dictionary<string, Markup> symbols = movie.Children.Where(static child => child.Tag == "define").ToDictionary(static child => child["name"] ?? "");
    private readonly JsonArray assets = [];
    private readonly int frames = (int)MathF.Round(Number(movie, "length") * FrameRate);

    /// <summary>What an element takes over from those around it.</summary>
    /// <param name="Later">When its own time begins.</param>
    /// <param name="Each">The colour that stands for <c>each</c> in a repetition.</param>
    private readonly record struct Setting(float Later, string? Fill, string? Line, string Each);

    public float Length => frames / (float)FrameRate;

    public JsonObject Draw()
    {
        var size = Pair(movie, "size");
        var layers = Layers(movie.Children, default);
        if (movie["ground"] is { } ground)
            layers.Add(Layer(4, new JsonObject { ["shapes"] = new JsonArray(Group([Drawn(Outline.Rectangle(size.X, size.Y, 0)), Fill(movie, ground, (-size / 2, size / 2))], Still(size / 2))) }, Still(default)));
        return new JsonObject
        {
            ["v"] = "5.5.0", ["fr"] = FrameRate, ["ip"] = 0, ["op"] = frames, ["w"] = size.X, ["h"] = size.Y, ["assets"] = assets, ["layers"] = layers,
        };
    }

    // Layers: shots, and groups that hold one

    /// <summary>The upper one first, as the format has it.</summary>
    private JsonArray Layers(IEnumerable<Markup> elements, Setting setting)
    {
        var layers = new JsonArray();
        var shapes = new JsonArray();
        foreach (var element in elements.Where(static element => element.Tag is not ("define" or "cue")).Reverse())
        {
            if (element.Tag != "shot")
            {
                shapes.Add(Shape(element, setting));
                continue;
            }
            Flush();
            layers.Add(Shot(element, setting));
        }
        Flush();
        return layers;

        void Flush()
        {
            if (shapes.Count > 0)
                layers.Add(Layer(4, new JsonObject { ["shapes"] = shapes }, Still(default)));
            shapes = [];
        }
    }

    private JsonObject Shot(Markup element, Setting setting)
    {
        var (from, to) = (Number(element, "from"), element["to"] is null ? Length : Number(element, "to"));
        setting = setting with { Later = setting.Later + from };
        var name = $"shot{assets.Count}";
        var shot = new JsonObject { ["id"] = name };
        assets.Add(shot);
        shot["layers"] = Layers(element.Children, setting);
        var size = Pair(movie, "size");
        var layer = Layer(0, new JsonObject { ["refId"] = name, ["w"] = size.X, ["h"] = size.Y }, Stand(element, setting));
        (layer["ip"], layer["op"]) = (MathF.Round(from * FrameRate), MathF.Round(to * FrameRate));
        return layer;
    }

    private JsonObject Layer(int kind, JsonObject layer, JsonObject place)
    {
        (layer["ty"], layer["ip"], layer["op"], layer["st"], layer["ks"]) = (kind, 0, frames, 0, place);
        return layer;
    }

    // Shapes

    private JsonObject Shape(Markup element, Setting setting)
    {
        setting = setting with
        {
            Later = setting.Later + (element["later"] is null ? 0 : Number(element, "later")),
            Fill = Coloured(element["fill"]) ?? setting.Fill, Line = Coloured(element["line"]) ?? setting.Line,
        };
        return element.Tag switch
        {
            "group" => Group(Shapes(element.Children, setting), Stand(element, setting)),
            "use" => Group(Shapes(Symbol(element).Children, setting), Stand(element, setting)),
            "repeat" => Group(Repeat(element, setting), Stand(element, setting)),
            "text" when element["stepLater"] is not null => Group(Text(element, setting), Still(Pair(element, "at"))),
            "text" => Group(Text(element, setting), Stand(element, setting)),
            _ => Group(Paint(element, Contours(element, setting), setting), Stand(element, setting)),
        };

        string? Coloured(string? colours) => colours?.Replace("each", setting.Each);
    }

    private List<JsonObject> Shapes(IEnumerable<Markup> elements, Setting setting) =>
        [.. elements.Reverse().Select(element => Shape(element, setting))];

    private Markup Symbol(Markup element) =>
        symbols.GetValueOrDefault(element["of"] ?? "") ?? throw Wrong(element, $"nothing is defined as '{element["of"]}'");

    /// <summary>The same again and again: each a step further, a little later, and in the next colour.</summary>
    private List<JsonObject> Repeat(Markup element, Setting setting)
    {
        var (step, turn, grow) = (element["step"] is null ? default : Pair(element, "step"), Optional(element, "stepTurn"), Optional(element, "stepScale"));
        var later = Optional(element, "stepLater");
        var colors = element["colors"]?.Split(' ') ?? [""];
        var scatter = element["scatter"] is null ? default : Pair(element, "scatter");
        var random = new SeededRandom(element.Line);
        var items = new List<JsonObject>();
        for (var i = 0; i < (int)Number(element, "count"); i++)
        {
            var own = setting with { Later = setting.Later + i * later, Each = colors[i % colors.Length] };
            var at = step * i + scatter * new Vector2(random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f));
            items.Add(Group(Shapes(element.Children, own), Still(at, turn * i, 1 + grow * i)));
        }
        items.Reverse();
        return items;
    }

    /// <summary>Letters that come one after another turn, grow and fade each by itself, and hop from where they stand.</summary>
    private List<JsonObject> Text(Markup element, Setting setting)
    {
        var later = Optional(element, "stepLater");
        var weight = element["weight"] is { } name ? (int)Enum.Parse<FontWeight>(name) : (int)FontWeight.Bold;
        var letters = new List<JsonObject>();
        foreach (var (x, lines) in Lettering.Write(element.Text, Number(element, "size"), weight, Optional(element, "spacing")))
        {
            var own = setting with { Later = setting.Later + letters.Count * later };
            var letter = Group(Paint(element, lines.ConvertAll(Drawn), own), Still(default));
            letters.Add(Group([letter], later == 0 ? Still(new Vector2(x, 0)) : Stand(element, own, "hop", x)));
        }
        letters.Reverse();
        return letters;
    }

    /// <summary>A group of shapes; the last entry is where it stands.</summary>
    private static JsonObject Group(IEnumerable<JsonObject> items, JsonObject place)
    {
        place["ty"] = "tr";
        return new JsonObject { ["ty"] = "gr", ["it"] = new JsonArray([.. items, place]) };
    }

    // Places

    private JsonObject Stand(Markup element, Setting setting) => Stand(element, setting, "at");

    private JsonObject Stand(Markup element, Setting setting, string at, float x = 0) => new()
    {
        ["a"] = Constant(0, 0),
        ["p"] = Value(element, at, "0 0", 2, setting, value => [value[0] + x, value[1]]),
        ["s"] = Value(element, "scale", "1", 2, setting, Percent),
        ["r"] = Value(element, "turn", "0", 1, setting),
        ["o"] = Value(element, "alpha", "1", 1, setting, Percent),
    };

    private static JsonObject Still(Vector2 at, float turn = 0, float scale = 1) => new()
    {
        ["a"] = Constant(0, 0), ["p"] = Constant(at.X, at.Y), ["s"] = Constant(scale * 100, scale * 100), ["r"] = Constant(turn), ["o"] = Constant(100),
    };

    private static float[] Percent(float[] value) => Array.ConvertAll(value, static part => part * 100);
}
