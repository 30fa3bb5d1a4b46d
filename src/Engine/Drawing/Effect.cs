/*
 * Keeps the table of effects that a material can name, and builds the colour matrices and shaders
 * behind them. A Material looks up its entry with Find, takes the declared numbers, colours and
 * textures as its parameters, and later passes itself to Filter, Shade or Motion, which read the
 * current values back from it. Entries hold no running state, so many materials share one;
 * movement is worked out from the material's Phase. Shaders are laid out in the Paper's rectangle,
 * with (0, 0) at its upper left.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A way to colour pixels that materials can choose, and the parameters that steer it.</summary>
internal sealed record Effect(string Name)
{
    /// <summary>
    /// Materials hold this very array until they are given other rows, so it must not be written
    /// into.
    /// </summary>
    private static readonly float[] Identity = [1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0];
    private static readonly float[] Grey = [0.299f, 0.587f, 0.114f, 0, 0, 0.299f, 0.587f, 0.114f, 0, 0, 0.299f, 0.587f, 0.114f, 0, 0, 0, 0, 0, 1, 0];
    /// <summary>
    /// The rows add up to 1.07, 0.94 and 0.73, which is what white turns into, with red cut off at
    /// 1.
    /// </summary>
    private static readonly float[] Brown = [0.32f, 0.63f, 0.12f, 0, 0, 0.28f, 0.55f, 0.11f, 0, 0, 0.22f, 0.43f, 0.08f, 0, 0, 0, 0, 0, 1, 0];

    /// <summary>
    /// The length of a default is also the count of numbers that markup must give for that name.
    /// </summary>
    public (string Name, float[] Value)[] Numbers { get; init; } = [];
    public (string Name, Color Value)[] Colors { get; init; } = [];
    public string[] Textures { get; init; } = [];

    /// <summary>
    /// The material keeps the answer until a parameter is set, so it may depend on parameters but
    /// not on Phase.
    /// </summary>
    public Func<Material, SKColorFilter>? Filter { get; init; }
    public Func<Material, Paper, SKShader?>? Shade { get; init; }

    /// <summary>Where a moving effect stands; it is drawn again when this changes.</summary>
    public Func<Material, float>? Motion { get; init; }

    /// <summary>How a graphic without a picture of its own changes what lies below it.</summary>
    public (SKBlendMode Mode, Color Tone)? Below { get; init; }
    public bool IsVeil { get; init; }

    /// <summary>
    /// Not in the table, so Find does not answer it; Material.Read falls back on it when a name is
    /// unknown.
    /// </summary>
    public static readonly Effect None = new("none");

    /// <summary>
    /// Static fields are filled in the order of the text, so the matrices must stand above this
    /// table. In the motion of "scroll" the second way counts double: at opposite speeds the two
    /// fractions, such as 0.25 and 0.75, would otherwise add up to a steady 1 and hide the
    /// movement.
    /// </summary>
    private static readonly Dictionary<string, Effect> All = new Effect[]
    {
        new("matrix")
        {
            // Four rows for red, green, blue and alpha, each with the shares of the four and a constant.
            Numbers = [("rows", Identity)],
            Filter = static m => SKColorFilter.CreateColorMatrix(m.GetNumbers("rows")),
        },
        new("hsv")
        {
            Numbers = [("hue", [0]), ("sat", [1]), ("val", [1])],
            Filter = static m => SKColorFilter.CreateColorMatrix(TurnHue(m.GetNumber("hue"), m.GetNumber("sat"), m.GetNumber("val"))),
        },
        new("sepia")
        {
            Numbers = [("strength", [1])],
            Filter = static m => SKColorFilter.CreateColorMatrix(Mix(Identity, Brown, m.GetNumber("strength"))),
            Below = (SKBlendMode.Color, new Color(0.68f, 0.58f, 0.44f)),
        },
        new("monochrome")
        {
            Numbers = [("strength", [1])],
            Filter = static m => SKColorFilter.CreateColorMatrix(Mix(Identity, Grey, m.GetNumber("strength"))),
            Below = (SKBlendMode.Saturation, Color.White),
        },
        new("silhouette")
        {
            Colors = [("color", Color.Black)],
            Textures = ["shape", "pattern"],
            Filter = static m => SKColorFilter.CreateBlendMode(m.GetColor("color").ToSkia(), SKBlendMode.SrcIn),
            Shade = static (m, paper) => m.GetTexture("pattern") is { } pattern
                ? Inside(paper.With(m.GetTexture("shape")), paper.With(pattern).ToShader())
                : m.GetTexture("shape") is { } shape ? Inside(paper.With(shape), SKShader.CreateColor(m.GetColor("color").ToSkia())) : null,
        },
        new("rainbow")
        {
            Numbers = [("speed", [0.3f]), ("timeScale", [1])],
            Textures = ["shape"],
            Shade = static (m, paper) => Inside(paper.With(m.GetTexture("shape")), Rainbow(paper, Travel(m, "speed"))),
            Motion = static m => Travel(m, "speed"),
        },
        new("shine")
        {
            Numbers = [("width", [0.25f]), ("speed", [0.4f]), ("timeScale", [1])],
            Colors = [("color", new Color(1, 1, 1, 0.7f))],
            Shade = static (m, paper) => Shine(paper, m.GetColor("color").ToSkia(), m.GetNumber("width"), Sweep(m)),
            Motion = Sweep,
        },
        new("scroll")
        {
            // In pictures a second.
            Numbers = [("scrollSpeed", [0.1f]), ("scrollSpeedY", [0]), ("timeScale", [1])],
            Shade = static (m, paper) => paper.ToShader(SKShaderTileMode.Repeat, -Travel(m, "scrollSpeed"), Travel(m, "scrollSpeedY")),
            Motion = static m => Travel(m, "scrollSpeed") + 2 * Travel(m, "scrollSpeedY"),
        },
        new("picture")
        {
            Textures = ["picture"],
            Shade = static (m, paper) => paper.With(m.GetTexture("picture")).ToShader(),
        },
        new("cutout")
        {
            // The mask's dark parts are uncovered first.
            Numbers = [("range", [1]), ("softness", [0.1f])],
            Textures = ["mask"],
            Shade = static (m, paper) => paper.With(m.GetTexture("mask")).ToShader()
                ?.WithColorFilter(SKColorFilter.CreateColorMatrix(Uncover(m.GetNumber("range"), Math.Max(0.001f, m.GetNumber("softness"))))),
        },
        new("blur")
        {
            Numbers = [("blur", [10])],
            IsVeil = true,
        },
    }.ToDictionary(static effect => effect.Name);

    public static IEnumerable<string> Names => All.Keys;

    public static Effect? Find(string name) => All.GetValueOrDefault(name);

    /// <summary>
    /// Keeps the fraction of the way, so each round starts over: phase 7 at speed 0.3 gives 2.1,
    /// thus 0.1. Floor rounds downwards, so -0.25 becomes 0.75 and a negative speed runs backwards
    /// without a break.
    /// </summary>
    private static float Travel(Material material, string speed)
    {
        var way = material.Phase * material.GetNumber(speed);
        return (float)(way - Math.Floor(way));
    }

    /// <summary>The way of the shine from 0 to 1; it rests for the longer part of its round.</summary>
    private static float Sweep(Material material) => Math.Min(1, Travel(material, "speed") * 3);

    /// <summary>
    /// SrcIn takes the filling's colours and the shape's alpha. Without a picture for the shape,
    /// the filling comes back uncut.
    /// </summary>
    private static SKShader? Inside(Paper shape, SKShader? filling) =>
        shape.ToShader() is { } below && filling is not null ? SKShader.CreateCompose(below, filling, SKBlendMode.SrcIn) : filling;

    private static SKShader Rainbow(Paper paper, float shift)
    {
        var colors = new SKColor[7];
        // The hues go 0, 60 and so on to 300, then 0 again; equal ends leave no seam where the
        // gradient repeats.
        for (var i = 0; i < colors.Length; i++)
            colors[i] = SKColor.FromHsl(i * 60 % 360, 85, 68);
        // A point stands at (x + y) / length - shift in the gradient, so one round reaches from
        // the upper left corner to the lower right, and a shift of 1 looks like 0.
        var length = paper.Size.X + paper.Size.Y;
        var start = new SKPoint(shift * length / 2, shift * length / 2);
        return SKShader.CreateLinearGradient(start, start + new SKPoint(length / 2, length / 2), colors, SKShaderTileMode.Repeat);
    }

    private static SKShader? Shine(Paper paper, SKColor color, float width, float way)
    {
        if (paper.ToShader() is not { } picture || way >= 1)
            return paper.ToShader();
        var (w, h) = (paper.Size.X, paper.Size.Y);
        var slant = h * 0.35f;
        // Starts and ends with the band just outside. With w 200, h 100 and width 0.25, slant is
        // 35 and reach 58.75; middle runs from -58.75 to 293.75, so the band's right end begins at
        // 0 and its left end stops at 235, which is w + slant.
        var middle = (w + slant) * (way * (1 + 2 * width) - width);
        var reach = (w + slant) * width;
        // Across the band, which leans over to the right.
        var across = new SKPoint(h, slant);
        // Projects the level distance reach onto the leaning direction, so that along the top edge
        // the band fades out exactly reach away from middle.
        var share = reach * h / (h * h + slant * slant);
        var at = new SKPoint(middle, 0);
        var edge = new SKPoint(across.X * share, across.Y * share);
        var band = SKShader.CreateLinearGradient(at - edge, at + edge, [color.WithAlpha(0), color, color.WithAlpha(0)], SKShaderTileMode.Clamp);
        return SKShader.CreateCompose(picture, band, SKBlendMode.SrcATop);
    }

    private static float[] Uncover(float range, float softness)
    {
        // Colour becomes white and alpha (range * (1 + softness) - brightness) / softness,
        // brightness being the mean of red, green and blue. With range 0.5 and softness 0.1, 0.45
        // is fully shown, 0.5 half and 0.55 hidden. Range 0 hides everything, and 1 shows
        // everything. Softness must not be 0.
        var slope = -1 / (3 * softness);
        return [0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, slope, slope, slope, 0, range * (1 + softness) / softness];
    }

    /// <summary>
    /// The share is not limited: above 1 it goes beyond the second matrix, as a saturation of 2
    /// does. The result is a new array, which TurnHue relies on when it writes into it.
    /// </summary>
    private static float[] Mix(float[] from, float[] to, float share)
    {
        var mixed = new float[20];
        for (var i = 0; i < mixed.Length; i++)
            mixed[i] = from[i] + (to[i] - from[i]) * share;
        return mixed;
    }

    /// <summary>Turns colours about the grey axis, which keeps their brightness.</summary>
    private static float[] TurnHue(float degrees, float saturation, float value)
    {
        var (s, c) = MathF.SinCos(degrees * (MathF.PI / 180));
        float[] turned =
        [
            0.299f + 0.701f * c + 0.168f * s, 0.587f - 0.587f * c + 0.330f * s, 0.114f - 0.114f * c - 0.497f * s, 0, 0,
            0.299f - 0.299f * c - 0.328f * s, 0.587f + 0.413f * c + 0.035f * s, 0.114f - 0.114f * c + 0.292f * s, 0, 0,
            0.299f - 0.300f * c + 1.250f * s, 0.587f - 0.588f * c - 1.050f * s, 0.114f + 0.886f * c - 0.203f * s, 0, 0,
            0, 0, 0, 1, 0,
        ];
        var mixed = Mix(Grey, turned, saturation);
        // The first 15 numbers are the rows of red, green and blue; alpha stays as it is.
        for (var i = 0; i < 15; i++)
            mixed[i] *= value;
        return mixed;
    }
}
