using System.Numerics;
using System.Text.Json.Nodes;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Movies;

/// <summary>Draws the source of a movie as a Lottie animation.</summary>
/// <remarks>
/// <code>
/// &lt;movie size="1334 750" length="4" ground="#EEF5F6">
///   &lt;define name="note"> &lt;oval size="30 24" fill="$colour"/> &lt;/define>
///   &lt;shot from="1" to="3" alpha="0 0, 0.3 1">
///     &lt;group at="667 375" turn="0 0, 0.4 20 quartOut">
///       &lt;oval size="80 80" fill="#FF8F6B #F2665E" line="#FFFFFF 4"/>
///       &lt;use of="note" colour="#13A0A1" at="0 40" later="0.5"/>
///     &lt;/group>
///     &lt;heroine id="3" motion="25" expression="2" at="300 700"/>
///   &lt;/shot>
/// &lt;/movie>
/// </code>
/// Places count from the upper left corner, in a group from where that stands. Later elements lie on top. Times are seconds
/// from the start of the shot. <c>at</c>, <c>turn</c>, <c>scale</c>, <c>alpha</c> and the sizes of shapes may be
/// <see cref="Keyed"/>. What is defined once can be used with other words in it: <c>$colour</c> is the colour that the use
/// names, or that of its heroine.
/// </remarks>
internal sealed partial class Storyboard(Markup movie, IEnumerable<Markup> shared, Cast cast, Gallery gallery)
{
    private const int FrameRate = 30;

    /// <summary>Half the size of a sheet that holds whatever a group may reach.</summary>
    private static readonly Vector2 Reach = new(2048);

    private readonly Dictionary<string, Markup> symbols = Symbols(shared.Concat(movie.Children));
    private readonly JsonArray assets = [];
    private readonly Dictionary<object, (string Name, JsonObject Asset, Task<byte[]> Drawing)> pictures = [];
    private readonly int frames = (int)MathF.Round(Number(movie, "length") * FrameRate);

    /// <summary>The spoken lines, for the mouths.</summary>
    public IReadOnlyList<Screenplay.Line> Lines { get; init; } = [];

    private static Dictionary<string, Markup> Symbols(IEnumerable<Markup> elements)
    {
        var symbols = new Dictionary<string, Markup>();
        foreach (var element in elements.Where(static element => element.Tag == "define"))
            if (!symbols.TryAdd(element["name"] ?? "", element))
                throw Wrong(element, $"'{element["name"]}' is defined twice");
        return symbols;
    }

    /// <summary>Attributes that an element takes over from those around it.</summary>
    /// <param name="First">The first frame that shows it, and the one after the last.</param>
    /// <param name="Later">When its own time begins.</param>
    private readonly record struct Setting(int First, int End, float Later, string? Fill, string? Line)
    {
        public Setting For(Markup element) => this with
        {
            Later = Later + Optional(element, "later"), Fill = element["fill"] ?? Fill, Line = element["line"] ?? Line,
        };
    }

    public JsonObject Draw()
    {
        var size = Pair(movie, "size");
        var layers = Layers(movie.Children, new Setting(0, frames, 0, null, null), default);
        if (movie["ground"] is { } ground)
        {
            var painted = Strips(movie, ground, size) ?? [Drawn(Outline.Rectangle(size.X, size.Y, 0)), Fill(movie, ground, (-size / 2, size / 2))];
            layers.Add(Layer(4, Still(default), ("shapes", new JsonArray(Group(painted, Still(size / 2))))));
        }
        foreach (var (_, asset, drawing) in pictures.Values)
            asset["p"] = $"data:image/webp;base64,{Convert.ToBase64String(drawing.Result)}";
        return new JsonObject
        {
            ["v"] = "5.5.0", ["fr"] = FrameRate, ["ip"] = 0, ["op"] = frames, ["w"] = size.X, ["h"] = size.Y, ["assets"] = assets, ["layers"] = layers,
        };
    }

    // Layers: shots, pictures, and what holds one. Everything else is made of shapes, which cost less.

    private bool IsLayered(Markup element) => element.Tag is "shot" or "heroine" or "picture"
        || (element.Tag == "use" ? Symbol(element) : element).Children.Any(IsLayered);

    /// <summary>The upper one first, as the format has it.</summary>
    private JsonArray Layers(IEnumerable<Markup> elements, Setting setting, Vector2 origin)
    {
        var layers = new JsonArray();
        var shapes = new JsonArray();
        foreach (var element in elements.Where(static element => element.Tag is not ("define" or "cue" or "say" or "sound")).Reverse())
        {
            if (!IsLayered(element))
            {
                shapes.Add(Shape(element, setting));
                continue;
            }
            Flush();
            var own = setting.For(element);
            layers.Add(element.Tag switch
            {
                "shot" => Shot(element, own),
                "heroine" => Heroine(element, own, origin),
                "picture" => Picture(element, own, origin),
                "repeat" => Sheet(Repeated(element, own), Stand(element, own, origin)),
                _ => Sheet(Layers(Content(element), own, Reach), Stand(element, own, origin)),
            });
        }
        Flush();
        return layers;

        void Flush()
        {
            if (shapes.Count > 0)
                layers.Add(Layer(4, Still(origin), ("shapes", shapes)));
            shapes = [];
        }
    }

    private JsonArray Repeated(Markup element, Setting setting) =>
        [.. Steps(element, setting).Select(step => Sheet(Layers(step.Elements, step.Setting, Reach), step.Place(Reach)))];

    private JsonObject Layer(int kind, JsonObject place, params ReadOnlySpan<(string Name, JsonNode Value)> more)
    {
        var layer = new JsonObject { ["ty"] = kind, ["ip"] = 0, ["op"] = frames, ["st"] = 0, ["ks"] = place };
        foreach (var (name, value) in more)
            layer[name] = value;
        return layer;
    }

    /// <summary>Layers that move and fade as one.</summary>
    private JsonObject Sheet(JsonArray layers, JsonObject place)
    {
        place["a"] = Constant(Reach.X, Reach.Y);
        return Layer(0, place, ("refId", Asset(layers)), ("w", Reach.X * 2), ("h", Reach.Y * 2));
    }

    private JsonObject Shot(Markup element, Setting setting)
    {
        var (from, to) = (setting.Later + Number(element, "from"), setting.Later + Number(element, "to"));
        setting = setting with { First = (int)MathF.Round(from * FrameRate), End = (int)MathF.Round(to * FrameRate), Later = from };
        var size = Pair(movie, "size");
        var name = Asset(Layers(element.Children, setting, default));
        return Layer(0, Stand(element, setting), ("refId", name), ("w", size.X), ("h", size.Y), ("ip", setting.First), ("op", setting.End));
    }

    private JsonObject Heroine(Markup element, Setting setting, Vector2 origin)
    {
        int Choice(string name, int usual) => element[name] is null ? usual : (int)Number(element, name);
        var (view, sharpness) = Seen(element, [-215, -700, 430, 1110]);
        var still = new Cast.Still(Choice("id", 1), Choice("costume", 1), Choice("motion", 1), Choice("expression", 1), Choice("facing", 0),
            element["mouth"] is null ? null : Number(element, "mouth"), view, sharpness);
        return Image(element, setting, origin, still, view, sharpness, () => cast.Draw(still));
    }

    private JsonObject Picture(Markup element, Setting setting, Vector2 origin)
    {
        var size = Pair(movie, "size");
        var (view, sharpness) = Seen(element, [0, 0, size.X, size.Y]);
        var piece = new Gallery.Piece(element["path"] ?? "", view, sharpness);
        return gallery.Has(piece.Path) ? Image(element, setting, origin, piece, view, sharpness, () => gallery.Draw(piece))
            : throw Wrong(element, $"there is no picture '{piece.Path}' for movies");
    }

    private static (SKRect View, float Sharpness) Seen(Markup element, float[] usual)
    {
        var view = element["view"] is { } own ? Read(element, "view", own, 4).At(0) : usual;
        return (SKRect.Create(view[0], view[1], view[2], view[3]), element["sharpness"] is null ? 1 : Number(element, "sharpness"));
    }

    /// <summary>Adds a picture. One that is shown several times is drawn once.</summary>
    private JsonObject Image(Markup element, Setting setting, Vector2 origin, object what, SKRect view, float sharpness, Func<byte[]> draw)
    {
        if (!pictures.TryGetValue(what, out var picture))
        {
            var asset = new JsonObject { ["w"] = view.Width * sharpness, ["h"] = view.Height * sharpness, ["u"] = "", ["e"] = 1 };
            pictures[what] = picture = (Asset(asset), asset, Task.Run(draw));
        }
        var place = Stand(element, setting, origin, 1 / sharpness);
        place["a"] = Constant(-view.Left * sharpness, -view.Top * sharpness);
        return Layer(2, place, ("refId", picture.Name));
    }

    /// <summary>Layers that are done go on as text: the tree of a long film would fill hundreds of megabytes.</summary>
    private string Asset(JsonArray layers) => Asset(JsonNode.Parse(new JsonObject { ["layers"] = layers }.ToJsonString())!.AsObject());

    private string Asset(JsonObject asset)
    {
        var name = $"{assets.Count}";
        asset["id"] = name;
        assets.Add(asset);
        return name;
    }

    // Shapes

    private JsonObject Shape(Markup element, Setting setting)
    {
        setting = setting.For(element);
        return element.Tag switch
        {
            "group" or "use" => Group(Shapes(Content(element), setting), Stand(element, setting)),
            "repeat" => Group(Steps(element, setting).Select(step => Group(Shapes(step.Elements, step.Setting), step.Place(default))), Stand(element, setting)),
            "text" when element["stepLater"] is not null => Group(Text(element, setting), Still(Pair(element, "at"))),
            "text" => Group(Text(element, setting), Stand(element, setting)),
            _ => Group(Paint(element, Contours(element, setting), setting), Stand(element, setting)),
        };
    }

    private IEnumerable<JsonObject> Shapes(IEnumerable<Markup> elements, Setting setting) => elements.Reverse().Select(element => Shape(element, setting));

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
            var place = new Vector2(x, 0);
            letters.Add(Group([letter], later == 0 ? Still(place) : Stand(element, own, place, at: "hop")));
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

    // Symbols and their uses

    private Markup Symbol(Markup element) =>
        symbols.GetValueOrDefault(element["of"] ?? "") ?? throw Wrong(element, $"nothing is defined as '{element["of"]}'");

    private IEnumerable<Markup> Content(Markup element) => element.Tag == "use"
        ? Symbol(element).Children.Select(child => child.Fill(name => element[name] ?? cast.Tell(element["heroine"] ?? "", name)))
        : element.Children;

    private readonly record struct Step(IEnumerable<Markup> Elements, Setting Setting, Vector2 At, float Turn, float Scale)
    {
        public JsonObject Place(Vector2 origin) => Still(origin + At, Turn, Scale);
    }

    /// <summary>
    /// The same again and again, the last one first: each a step further, a little later, and in the next colour. A <c>seed</c> says how a
    /// <c>scatter</c> falls.
    /// </summary>
    private static IEnumerable<Step> Steps(Markup element, Setting setting)
    {
        var (step, turn, grow, later) = (Pair(element, "step"), Optional(element, "stepTurn"), Optional(element, "stepScale"), Optional(element, "stepLater"));
        var (colors, scatter) = (element["colors"]?.Split(' ') ?? [""], Pair(element, "scatter"));
        var random = new SeededRandom((int)Optional(element, "seed"));
        var steps = new List<Step>();
        for (var i = 0; i < (int)Number(element, "count"); i++)
        {
            var color = colors[i % colors.Length];
            var shift = new Vector2(random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f)) * scatter;
            steps.Add(new Step(element.Children.Select(child => child.Fill(name => name == "each" ? color : null)),
                setting with { Later = setting.Later + i * later }, step * i + shift, turn * i, 1 + grow * i));
        }
        steps.Reverse();
        return steps;
    }

    // Places

    private JsonObject Stand(Markup element, Setting setting, Vector2 origin = default, float size = 1, string at = "at") => new()
    {
        ["a"] = Constant(0, 0),
        ["p"] = Value(element, at, "0 0", 2, setting, value => [value[0] + origin.X, value[1] + origin.Y]),
        ["s"] = Value(element, "scale", "1", 2, setting, value => [value[0] * size * 100, value[1] * size * 100]),
        ["r"] = Value(element, "turn", "0", 1, setting),
        ["o"] = Value(element, "alpha", "1", 1, setting, static value => [value[0] * 100]),
    };

    private static JsonObject Still(Vector2 at, float turn = 0, float scale = 1) => new()
    {
        ["a"] = Constant(0, 0), ["p"] = Constant(at.X, at.Y), ["s"] = Constant(scale * 100, scale * 100), ["r"] = Constant(turn), ["o"] = Constant(100),
    };
}
