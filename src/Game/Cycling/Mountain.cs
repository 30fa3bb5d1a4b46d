using System.Numerics;

namespace BRIO.AprilFool;

/// <summary>A hill: points along its surface, with straight pieces between them.</summary>
public sealed class Mountain
{
    private readonly Vector2[] points, tangents, normals;

    public Mountain(MountainSettings settings, GameGroundConfig config, float x)
    {
        (Settings, X) = (settings, x);
        var (curve, count) = (settings.ShapeCurve, config.ShapeDivs);
        var length = curve.Keys[^1].Time - curve.Keys[0].Time;
        LengthX = config.ShapeLength * length;
        PlayerStartLocalPosition = new(LengthX * settings.PlayerFirstT / length, curve.At(settings.PlayerFirstT) * config.ShapeHeight);
        (points, tangents, normals) = (new Vector2[count + 1], new Vector2[count + 1], new Vector2[count + 1]);
        for (var i = 0; i <= count; i++)
            points[i] = new(i / (float)count * LengthX, curve.At(length * (i / (float)count)) * config.ShapeHeight);
        for (var i = 0; i < count; i++)
            tangents[i] = MyMath.Normalize(points[i + 1] - points[i]);
        tangents[count] = Vector2.UnitX;
        normals[0] = MyMath.Upwards(tangents[0]);
        for (var i = 1; i <= count; i++)
            normals[i] = MyMath.Upwards(MyMath.Normalize(tangents[i] + tangents[i - 1]));
        MaxY = Math.Max(0, points.Max(static point => point.Y));
    }

    public MountainSettings Settings { get; }

    /// <summary>Where it begins in the world. All hills stand at height zero.</summary>
    public float X { get; set; }
    public float LengthX { get; }
    public float EndX => X + LengthX;
    public float MaxY { get; }
    public Vector2 PlayerStartLocalPosition { get; }

    /// <summary>The points of the hill's surface, from its left end.</summary>
    public ReadOnlySpan<Vector2> Points => points;
    public ReadOnlySpan<Vector2> Normals => normals;

    public Vector2 GetSlopePositionByWorldX(float x) => Between(points, x) + new Vector2(X, 0);
    public Vector2 GetSlopeTangentByWorldX(float x) => MyMath.Normalize(Between(tangents, x));
    public Vector2 GetSlopeNormalByWorldX(float x) => MyMath.Normalize(Between(normals, x));

    private Vector2 Between(Vector2[] values, float worldX)
    {
        var (x, last) = (worldX - X, points.Length - 1);
        if (x <= 0)
            return values[0];
        // The points stand at equal distances; only rounding can make the guess one too low.
        var right = Math.Clamp((int)(x / LengthX * last), 1, last);
        while (right < last && points[right].X < x)
            right++;
        var (from, to) = (points[right - 1].X, points[right].X);
        return Vector2.Lerp(values[right - 1], values[right], Math.Min(1, (x - from) / (to - from)));
    }
}

/// <summary>An endless chain of hills: what she has left behind comes again ahead of her.</summary>
public sealed class GroundBuilder
{
    private const float StartX = -12, LeftBehind = 50;

    private readonly Queue<Mountain> mountains = new();

    /// <param name="game">Has the shapes.</param>
    /// <param name="draw">A number below this one, for each hill after the first.</param>
    public GroundBuilder(GameConfig game, Func<int, int> draw)
    {
        var (config, shapes) = (game.GroundConfig, game.MountainSettingsTable);
        FirstMountain = NewestMoutain = new(config.FirstMountain, config, StartX);
        mountains.Enqueue(FirstMountain);
        for (var i = 0; i < config.MountainCount; i++)
        {
            NewestMoutain = new(shapes[draw(shapes.Length)], config, NewestMoutain.EndX);
            mountains.Enqueue(NewestMoutain);
            MountainMaxY = Math.Max(MountainMaxY, NewestMoutain.MaxY);
        }
    }

    public Mountain FirstMountain { get; }
    public Mountain OldestMoutain => mountains.Peek();
    public Mountain NewestMoutain { get; private set; }
    public IEnumerable<Mountain> Mountains => mountains;

    /// <summary>The top of the highest hill after the first.</summary>
    public float MountainMaxY { get; }

    public Mountain? FindMountainByWorldX(float x)
    {
        if (x < OldestMoutain.X)
            return OldestMoutain;
        if (x > NewestMoutain.EndX)
            return NewestMoutain;
        foreach (var mountain in mountains)
            if (mountain.EndX > x)
                return mountain;
        return null;
    }

    /// <summary>Moves the oldest hill ahead once the view has passed it. The first one does not come again.</summary>
    public void RecycleGround(float viewLeftX)
    {
        if (viewLeftX <= OldestMoutain.EndX + LeftBehind)
            return;
        var oldest = mountains.Dequeue();
        if (oldest == FirstMountain)
            return;
        oldest.X = NewestMoutain.EndX;
        mountains.Enqueue(NewestMoutain = oldest);
    }
}
