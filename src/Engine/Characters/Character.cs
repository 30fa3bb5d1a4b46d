using System.Numerics;
using R3;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A layered character on a canvas, standing with her thighs at the object's pivot. Each frame her motions come first, then
/// her reflexes, then what follows through. A hidden one costs nothing.
/// </summary>
public sealed class Character : Graphic
{
    private static readonly RunLocal<int> Seeds = new(static () => 0);

    private CharacterFigure? figure;

    public Character() => Own(Disposable.Create(this, static character => character.figure?.Dispose()));

    /// <summary>Her figure is made when she is first shown.</summary>
    [Authored] public CharacterModel? Model
    {
        get;
        set
        {
            figure?.Dispose();
            (field, figure) = (value, null);
            if (value is { Motions: [_, { } first, ..], Expressions: [_, { } calm, ..] })
                Player.Pose(first.CenterLoop, calm);
            if (IsActive)
                Step(0);
        }
    }

    private CharacterFigure? Figure => figure ??= Model is null ? null : new CharacterFigure(Model);

    public CharacterPlayer Player { get; } = new();
    public CharacterReflexes Reflexes { get; } = new(++Seeds.Value);

    /// <summary>Shows what was set in this frame, without letting time pass.</summary>
    public void Evaluate() => Step(0);

    protected override void Activated() => Step(0);

    protected override void LateUpdated()
    {
        if (!Object.Rests)
            Step(Run.Clock.Delta);
    }

    private void Step(float time)
    {
        if (Figure is not { } figure)
            return;
        Player.Advance(time, figure.Parameters);
        Reflexes.Apply(time, figure);
        figure.Evaluate(time);
        Object?.Touch();
    }

    internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (figure is null)
            return;
        var before = canvas.Save();
        canvas.Translate(size.X * Place.Pivot.X, size.Y * (1 - Place.Pivot.Y));
        // Faded as a whole: her parts must not show through each other.
        if (Color.A * alpha < 1)
        {
            using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)MathF.Round(255 * Color.A * alpha)) };
            canvas.SaveLayer(fade);
        }
        figure.Draw(canvas);
        canvas.RestoreToCount(before);
    }
}
