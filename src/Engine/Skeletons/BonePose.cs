using System.Numerics;

namespace Engine;

/// <summary>How a bone stands apart from its place at rest.</summary>
internal struct BonePose()
{
    /// <summary>Design pixels, y up.</summary>
    public float X, Y;

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Turn;

    public float Wide = 1, Tall = 1;

    /// <summary>By how many steps its drawings lie over those of other bones.</summary>
    public float Front;

    public float this[int channel]
    {
        readonly get => channel switch { 0 => X, 1 => Y, 2 => Turn, 3 => Wide, 4 => Tall, _ => Front };
        set
        {
            switch (channel)
            {
                case 0: X = value; break;
                case 1: Y = value; break;
                case 2: Turn = value; break;
                case 3: Wide = value; break;
                case 4: Tall = value; break;
                default: Front = value; break;
            }
        }
    }

    public static BonePose Between(in BonePose from, in BonePose to, float share) => new()
    {
        X = from.X + (to.X - from.X) * share,
        Y = from.Y + (to.Y - from.Y) * share,
        Turn = from.Turn + (to.Turn - from.Turn) * share,
        Wide = from.Wide + (to.Wide - from.Wide) * share,
        Tall = from.Tall + (to.Tall - from.Tall) * share,
        Front = to.Front,
    };

    public readonly Matrix3x2 Around(Vector2 at) =>
        Matrix3x2.CreateScale(Wide, Tall) * Matrix3x2.CreateRotation(-Turn * MathF.PI / 180) * Matrix3x2.CreateTranslation(at.X + X, at.Y - Y);
}
