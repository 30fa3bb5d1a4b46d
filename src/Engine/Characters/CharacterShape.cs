using SkiaSharp;

namespace Engine;

/// <summary>How a shape is coloured: one colour, or a soft gradient in the space of the shape's bone.</summary>
internal sealed record CharacterPaint(uint[] Colors, SKPoint From, SKPoint To, bool Radial = false, float Stroke = 0)
{
    public CharacterPaint(uint color, float stroke = 0) : this([color], default, default, false, stroke) { }

    public SKPaint Create()
    {
        var paint = new SKPaint { IsAntialias = true, Color = new SKColor(Colors[0]) };
        if (Stroke > 0)
        {
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = Stroke;
            paint.StrokeCap = SKStrokeCap.Round;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        if (Colors.Length > 1)
        {
            var colors = Array.ConvertAll(Colors, color => new SKColor(color));
            paint.Color = SKColors.White;
            paint.Shader = Radial
                ? SKShader.CreateRadialGradient(From, SKPoint.Distance(From, To), colors, SKShaderTileMode.Clamp)
                : SKShader.CreateLinearGradient(From, To, colors, SKShaderTileMode.Clamp);
        }
        return paint;
    }
}

/// <summary>A second outline of a shape, blended in as far as its channel says.</summary>
internal sealed record CharacterForm(CharacterChannel Channel, SKPoint[] Offsets);

/// <summary>A point of an outline: its place in the bone's space, with the depth that a turn shifts it by.</summary>
internal readonly record struct CharacterPoint(float X, float Y, float Z, float Sway = 0);

/// <summary>One outline of a layered character: cubic curves whose points turn, blend and swing.</summary>
internal sealed class CharacterShape
{
    private readonly float bottom;

    public required string Name { get; init; }

    /// <summary>The part that can be switched off as a whole.</summary>
    public string Part { get; init; } = "";
    public required CharacterBone Bone { get; init; }
    public required CharacterLayer Layer { get; init; }
    public required CharacterPaint Paint { get; init; }

    /// <summary>M, L, C and Z, as in path data.</summary>
    public required string Verbs { get; init; }
    public required CharacterPoint[] Points
    {
        get;
        init
        {
            field = value;
            var middle = value.Average(static point => point.X);
            Side = MathF.Abs(middle) < 15 ? 0 : MathF.Sign(middle);
            bottom = value.Max(static point => point.Y);
        }
    }

    /// <summary>On which side it lies as a whole: the viewer's left is -1, the right 1, and 0 is around the middle.</summary>
    public int Side { get; private init; }

    /// <summary>A lock before an ear, down to the cheek at least.</summary>
    public bool IsBesideFace => (Bone, Layer) == (CharacterBone.Head, CharacterLayer.Head) && Spring >= 0 && Side != 0 && bottom > CharacterModel.Cheek;

    public CharacterForm[] Forms { get; init; } = [];

    /// <summary>Index of the spring that the points' sway follows.</summary>
    public int Spring { get; init; } = -1;

    /// <summary>Name of the shape inside which this one shows.</summary>
    public string Clip { get; init; } = "";

    /// <summary>Channel that fades the shape in; always there without one.</summary>
    public CharacterChannel? Fade { get; init; }

    /// <summary>The hand that this shape draws, among the hands that a pose chooses from.</summary>
    public int Hand { get; init; } = -1;
}
