using System.Numerics;

namespace BRIO.AprilFool;

public enum EPlayerPhase { Entry, Path, Air, Dead }

/// <summary>The heroine on her bicycle: where she is, how fast, and how she got there.</summary>
public sealed class PlayerCharacter
{
    public const float Radius = 1.1f;
    private const int Remembered = 8;

    public Vector2 Position { get; set; }
    public EPlayerPhase Phase { get; set; }

    /// <summary>In the air, in units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Along the ground, in units a second; backwards below zero.</summary>
    public float PathMoveSpeed { get; set; }

    /// <summary>The way of the last step on the ground.</summary>
    public Vector2 PathVelocity { get; private set; }

    public RingBuffer<Vector2> PositionHistory { get; } = new(Remembered);
    public RingBuffer<Vector2> PathPositionHistory { get; } = new(Remembered);
    public RingBuffer<Vector2> PathVelocityHistory { get; } = new(Remembered);

    public void OnPathMovement()
    {
        PathVelocity = PathPositionHistory.Count > 0 ? Position - PathPositionHistory.TakeAt(0) : Vector2.Zero;
        PathVelocityHistory.Add(PathVelocity);
        PathPositionHistory.Add(Position);
    }

    public void OnEndPathMovement()
    {
        PathVelocityHistory.Clear();
        PathPositionHistory.Clear();
    }
}

/// <summary>The counts by which a run is scored.</summary>
public sealed class PlayerModel(GameScoreConfig config, float mountainMaxY)
{
    private float maxPositionY;

    /// <summary>Lines crossed in this flight.</summary>
    public int Combo { get; private set; }

    /// <summary>Lines crossed since a flight crossed none.</summary>
    public int TotalCombo { get; private set; }
    public int TotalScore { get; private set; }

    /// <summary>In metres, as they are told.</summary>
    public int MaxHeight { get; private set; }

    public ScoreGetInfo Cross(ScoreLineData line, Func<int, int> ratePercent)
    {
        Combo++;
        TotalCombo++;
        var info = new ScoreGetInfo(line, TotalCombo, ratePercent(TotalCombo));
        TotalScore = (int)Math.Min(config.GettableScoreUpperLimit, (long)TotalScore + info.Score);
        return info;
    }

    public void Land()
    {
        if (Combo == 0)
            TotalCombo = 0;
        Combo = 0;
    }

    /// <summary>A height is measured from one touch of the ground to the next.</summary>
    public void Touch(float y) => Measure(maxPositionY = y);

    public void Rise(float y)
    {
        if (y > maxPositionY)
            Measure(maxPositionY = y);
    }

    private void Measure(float y) => MaxHeight = Math.Max(MaxHeight, HeightAt(y));

    /// <summary>The metres for a place in the sky.</summary>
    public int HeightAt(float y)
    {
        var height = Math.Max(0, y - mountainMaxY);
        if (config.IsConvertHeight)
        {
            var (curve, keys) = (config.HeightConvertCurve, config.HeightConvertCurve.Keys);
            height = MathF.Floor(curve.At(MathF.Floor(Math.Clamp(height, keys[0].Time, keys[^1].Time))));
        }
        // The curve counts from the foot of the hills.
        return (int)Math.Max(0, height - mountainMaxY);
    }
}

/// <summary>Points for a line.</summary>
/// <param name="line">The line that she crossed.</param>
/// <param name="totalCombo">The number of lines in a row.</param>
/// <param name="scorePercent">What that makes of its points.</param>
public sealed class ScoreGetInfo(ScoreLineData line, int totalCombo, int scorePercent)
{
    public int ScorePercent => scorePercent;
    public ScoreLineData Line => line;
    public int TotalCombo => totalCombo;
    public int Score { get; } = (int)MathF.Floor((float)scorePercent / 100 * line.Score);
}
