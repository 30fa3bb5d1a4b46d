/*
 * Draws a debug view of one ride: a table of values, a log of events and arrows in the ride's
 * world. Follow picks the ride and subscribes to its events, which write the log as they happen,
 * while Updated reads the ride's state anew and rewrites the table. Values and arrows are kept by
 * key, so setting a key again replaces what it showed.
 */
using System.Numerics;
using BRIO.Menu.Cycling;

namespace BRIO.AprilFool;

/// <summary>Shows developers the numbers of a ride, what happens in it, and where things point.</summary>
public sealed class GameLogger : Component
{
    /// <summary>
    /// Limits only what is shown; older lines stay in the log until ClearLog.
    /// </summary>
    private const int ShownLines = 12;
    private const float ArrowWidth = 0.5f;

    private static readonly Color ArrowColor = new(0.95f, 0.27f, 0.36f, 1);

    [Authored] private Label valueText;
    [Authored] private Label logText;

    /// <summary>Of the ride's world.</summary>
    [Authored] private Image arrow;

    /// <summary>
    /// A list rather than a dictionary, because the order of the keys is the order on screen.
    /// </summary>
    private readonly List<(string Key, object? Value)> values = [];
    private readonly List<string> log = [];
    private readonly Dictionary<string, Image> arrows = [];
    private CyclingRun? ride;

    /// <summary>Tells of this ride from now on.</summary>
    public void Follow(CyclingRun next)
    {
        ride = next;
        ClearLog();
        SetValue("BestScore", CyclingModel.Instance.BestScore);
        // Summed once, over the hills that stand when the ride is taken up.
        SetValue("Ground Total Length X", next.Ground.Mountains.Sum(static hill => hill.LengthX));
        next.Jumped += () => AppendLog($"jump {next.Character.Velocity:0.0}");
        next.Landed += velocity => AppendLog($"land {velocity:0.0}");
        next.Scored += info => AppendLog($"score {info.Score} ({info.TotalCombo}, {info.ScorePercent} %)");
        next.Crashed += () => AppendLog($"crash {next.Character.Velocity:0.0}");
    }

    protected override void Updated()
    {
        if (ride is null)
            return;
        var (her, controller) = (ride.Character, ride.Controller);
        SetValue("PlayerCollision", controller.IsTouching);
        // Between hills there may be no match; the null then prints as nothing after the colon.
        SetValue("Collision Mountain", ride.Ground.FindMountainByWorldX(her.Position.X)?.X);
        SetValue("gravityOnSlope", controller.GravityOnSlope);
        SetValue("Path Velocity.magnitude", her.PathVelocity.Length());
        SetValue("Path Velocity", her.PathVelocity);
        SetValue("Total Up Power", controller.TotalUpPower);
        // A fifth of the speed keeps the arrow short: 50 units a second draw 10 units.
        SetVectorByPositionDirection("Velocity", her.Position, her.Velocity / 5, ArrowColor);
        valueText.Text = string.Join('\n', values.Select(static entry => $"{entry.Key} : {entry.Value:0.###}"));
    }

    /// <summary>Keys stand in the order in which they came.</summary>
    public void SetValue(string key, object? value)
    {
        var at = values.FindIndex(entry => entry.Key == key);
        if (at < 0)
            values.Add((key, value));
        else
            values[at] = (key, value);
    }

    public void AppendLog(string line)
    {
        log.Add(line);
        logText.Text = string.Join('\n', log.TakeLast(ShownLines));
    }

    public void ClearLog()
    {
        log.Clear();
        logText.Text = "";
    }

    /// <summary>
    /// From (1, 2) to (4, 6) the direction is (3, 4), which makes an arrow 5 long.
    /// </summary>
    public void SetVectorByTwoPosition(string key, Vector2 from, Vector2 to, Color color) => SetVectorByPositionDirection(key, from, to - from, color);

    public void SetVectorByPositionDirection(string key, Vector2 position, Vector2 direction, Color color)
    {
        // The first use of a key copies the template beside it; later calls move that same copy.
        if (!arrows.TryGetValue(key, out var shown))
            arrows.Add(key, shown = arrow.Copy(arrow.Object.Parent));
        shown.Object.Active = true;
        (shown.Color, shown.Place.Offset, shown.Place.Size) = (color, position, new(direction.Length(), ArrowWidth));
        // Atan2 gives radians, turned into degrees here: straight up, (0, 3), becomes 90.
        shown.Place.Angle = MathF.Atan2(direction.Y, direction.X) * (180 / MathF.PI);
    }
}
