using Engine;
using SkiaSharp;

namespace ContentBuilder.Heroines;

/// <summary>A still of a heroine for cards, icons and lists: the same figure that moves on the screen.</summary>
/// <param name="Motion">0 is none: she stands straight, and the changes say what her arms do.</param>
internal sealed record Portrait(CharacterModel Model, int Motion = 1, int Expression = 1, int Facing = 0)
{
    /// <summary>From this one on, hands hold a thing by its edge.</summary>
    private const int FirstGrip = 6;

    /// <summary>Parameters that differ from the motion and the expression.</summary>
    public IReadOnlyList<(CharacterParameter Parameter, float Value)> Changes { get; init; } = [];

    /// <summary>Her face and most of her hair in a square, whatever her height.</summary>
    public SKImage Icon(int size) => Take(size, size, 108, 0);

    /// <summary>From above the head to the waist.</summary>
    public SKImage Bust(int width, int height) => Take(width, height, 210, -90);

    /// <summary>
    /// Nothing but her hands, to be laid over what she holds; over what she hugs, her forearms too. A hand that holds an edge lies
    /// behind it, but for what comes round.
    /// </summary>
    public void DrawHands(SKCanvas canvas, bool hugs)
    {
        bool Grips(CharacterParameter hand) => Changes.Any(change => change.Parameter == hand && change.Value >= FirstGrip);
        var (left, right) = (Grips(CharacterParameter.LeftHand) ? "grip" : "hands", Grips(CharacterParameter.RightHand) ? "grip" : "hands");
        bool IsBefore(CharacterShape shape) => shape.Part == (shape.Layer == CharacterLayer.LeftArm ? left : right)
            || hugs && shape.Bone is CharacterBone.LeftFore or CharacterBone.RightFore;
        var arms = Array.FindAll(Model.Shapes, IsBefore);
        (this with { Model = new(arms, Model.Springs, Model.Build, [.. Model.Motions], [.. Model.Expressions], []) }).Draw(canvas);
    }

    /// <summary>Draws her on a canvas whose origin is her place, in design pixels.</summary>
    public void Draw(SKCanvas canvas)
    {
        using var figure = new CharacterFigure(Model);
        if (Model.Motions[Motion] is { } body)
            (Facing switch { 0 => body.CenterLoop, 1 => body.LeftLoop, _ => body.RightLoop })!.Sample(0, figure.Parameters);
        else
            figure[CharacterParameter.HeadYaw] = figure[CharacterParameter.BodyYaw] = Facing switch { 0 => 0, 1 => -0.8f, _ => 0.8f };
        Model.Expressions[Expression]!.Sample(1, figure.Parameters);
        foreach (var (parameter, value) in Changes)
            figure[parameter] = value;
        figure.Evaluate(0);
        figure.Draw(canvas);
    }

    /// <param name="reach">Design pixels from the middle to the upper edge.</param>
    /// <param name="rise">Design pixels from the eyes up to the middle.</param>
    private SKImage Take(int width, int height, float reach, float rise)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var canvas = surface.Canvas;
        canvas.Translate(width / 2f, height / 2f);
        canvas.Scale(height / 2f / reach);
        canvas.Translate(0, Model.EyeLevel + rise);
        Draw(canvas);
        return surface.Snapshot();
    }
}
