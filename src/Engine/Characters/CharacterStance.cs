using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// How hips and legs carry the body: the hips lean below the waist, and each leg goes from there over its knee to its foot,
/// which stays on its place while she sways and bounces.
/// </summary>
internal readonly struct CharacterStance(CharacterModel model, float[] parameters)
{
    private const float Hip = 560, Knee = 950, Ankle = 1430, Degree = MathF.PI / 180;

    /// <summary>How much of what the hips lean the shoulders lean the other way.</summary>
    private const float Answer = 0.5f;

    /// <summary>How far toes turn aside for each unit that the knee does. They stay as they are while the hips move.</summary>
    private const float Toes = 0.008f;

    private readonly SKSize build = model.Build;
    private readonly float hips = MathF.Sin(parameters[(int)CharacterParameter.Hips] * Degree);

    /// <summary>How far the chest leans to the side, in degrees.</summary>
    public float Lean { get; } = parameters[(int)CharacterParameter.BodyRoll] - Answer * parameters[(int)CharacterParameter.Hips];

    /// <summary>How far the waist has moved: her head stays over the same place, however the hips lean.</summary>
    public Vector2 Shift { get; } = new Vector2(parameters[(int)CharacterParameter.BodyX], parameters[(int)CharacterParameter.BodyY])
        + new Vector2(MathF.Sin(Answer * parameters[(int)CharacterParameter.Hips] * Degree), 0)
        * (CharacterModel.Waist - CharacterModel.HeadRest - CharacterModel.Neck).Y * model.Build.Height;

    /// <summary>Where a point of the lower body lies that is drawn for one who stands straight.</summary>
    /// <param name="leg">The viewer's left with -1, the right with 1, and what is around both with 0.</param>
    public SKPoint Place(SKPoint point, int leg)
    {
        var right = leg == 0 ? Math.Clamp(0.5f + point.X / 60, 0, 1) : (leg + 1) / 2;
        var aside = (1 - right) * Aside(point.Y, CharacterParameter.LeftKnee) + right * Aside(point.Y, CharacterParameter.RightKnee);
        var down = Math.Clamp((point.Y - Hip) / (Ankle - Hip), 0, 1);
        return point + new SKPoint(aside - Shift.X / build.Width * down, point.X * hips * (1 - down) - Shift.Y / build.Height * down);
    }

    private float Aside(float y, CharacterParameter leg)
    {
        var waist = CharacterModel.Waist.Y;
        float hip = (waist - Hip) * hips, knee = parameters[(int)leg], foot = parameters[(int)leg + 1];
        var shin = (foot - knee) / (Ankle - Knee);
        return y < waist ? (waist - y) * hips
            : y < Hip ? Curve(waist, 0, -hips, Hip, hip, 0)
            : y < Knee ? Curve(Hip, hip, 0, Knee, knee, shin)
            : y < Ankle ? knee + (y - Knee) * shin
            : foot + (y - Ankle) * (knee - foot / 2) * Toes;

        // A smooth way from one joint to the next, with its slope at both.
        float Curve(float top, float from, float leave, float bottom, float to, float arrive)
        {
            var high = bottom - top;
            var t = (y - top) / high;
            return from + (to - from) * t * t * (3 - 2 * t) + high * t * (1 - t) * (leave * (1 - t) - arrive * t);
        }
    }
}
