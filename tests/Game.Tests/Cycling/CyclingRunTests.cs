/*
 * Tests the cycling game's rules without a screen, by stepping CyclingRun directly with the real
 * configuration. One half replays recorded presses and expects the same flights, score and height;
 * the other lets simulated players ride hundreds of seeded runs and checks the spread of their
 * results. Both get their ride from Start, which passes the entry phase, and then call Step once
 * per time step until the phase leaves InGame.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using BRIO.AprilFool;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Cycling;

public sealed class CyclingRunTests : IDisposable
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "../../../../../tests/Game.Tests/Cycling");

    private readonly Run run = new();
    private readonly GameConfig config;

    public CyclingRunTests()
    {
        var text = File.ReadAllText(Path.Combine(Folder, "../../../content/Cycling/GameConfig.xml"));
        // Nobody looks at the pictures here.
        foreach (Match picture in Regex.Matches(text, "Picture=\"(.*?)\""))
            Run.Assets.Add(picture.Groups[1].Value, Sprite.Unseen(picture.Groups[1].Value));
        // The pictures are registered above, before the markup that names them is read.
        Run.Assets.Add("Config", Markup.Read(text, "GameConfig"));
        config = Run.Assets.Find<GameConfig>("Config")!;
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// The first arm that matches wins, from the longest combo down: 12 gives 150, and 2 falls
    /// through to 100.
    /// </summary>
    private static int Rate(int combo) => combo switch { >= 25 => 300, >= 15 => 200, >= 10 => 150, >= 6 => 125, >= 3 => 110, _ => 100 };

    private CyclingRun Start(Func<int, int> draw)
    {
        // The draw function is handed a count and answers with the index of the next hill, so a
        // test decides the course.
        var ride = new CyclingRun(config, Rate, draw, 1334 / 750f);
        // The entry is ridden without a press, so the steps counted by the tests begin with the
        // game itself.
        while (ride.Phase == EGamePhase.Entry)
            ride.Step(false);
        return ride;
    }

    // The same presses make the same run

    public static IEnumerable<TheoryDataRow<string, string>> Recorded() =>
        File.ReadAllText(Path.Combine(Folder, "runs.txt")).Split("\n[").Skip(1).Select(static text => text.Split(']', 2))
            .Select(static part => new TheoryDataRow<string, string>(part[0], part[1]));

    /// <summary>
    /// Each recording in runs.txt starts with its name in brackets on a new line, and what stands
    /// before the first such line is skipped. The name also serves as the test's argument.
    /// </summary>
    [Theory, MemberData(nameof(Recorded))]
    public void RecordedPressesMakeTheRecordedRun(string name, string recorded)
    {
        // The first word of a row is its key and the rest are its values. Two rows with the same
        // key would throw here.
        var rows = recorded.Split('\n').Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(static words => words.Length > 0).ToDictionary(static words => words[0], static words => words[1..]);
        // Hills come in recorded order, without the dots; once they run out, the draw answers 0.
        var hills = new Queue<int>(rows["hills"].Where(static word => word != "...").Select(int.Parse));
        var (held, end) = (rows["held"].Select(Steps).ToArray(), rows["end"]);
        var ride = Start(_ => hills.TryDequeue(out var hill) ? hill : 0);
        var (step, lines, flights) = (0, 0, new StringBuilder());
        // Together the two handlers write a flight as " 40-55": the jump's step, then the
        // landing's. The step is raised before Step is called, so the events carry the number of
        // the step that caused them.
        ride.Jumped += () => flights.Append(CultureInfo.InvariantCulture, $" {step}-");
        ride.Landed += _ => flights.Append(step);
        ride.Scored += _ => lines++;
        while (ride.Phase == EGamePhase.InGame && step < 5000)
        {
            step++;
            ride.Step(Array.Exists(held, part => part.First <= step && step <= part.Last));
        }
        // The last flight ends in the fall and not in a landing, so its end is cut from the
        // expected text: "100-140" becomes "100-".
        Assert.Equal(string.Join(' ', rows["flights"][..^1].Append(rows["flights"][^1].Split('-')[0] + "-")), flights.ToString().Trim());
        // The length may differ by one step, while score, height and scored lines must match
        // exactly. The name stands on both sides only to show in the message which recording
        // failed.
        Assert.InRange(step, int.Parse(end[1]) - 1, int.Parse(end[1]) + 1);
        Assert.Equal((name, int.Parse(end[3]), int.Parse(end[5]), int.Parse(end[7])), (name, ride.Model.TotalScore, ride.Model.MaxHeight, lines));

        static (int First, int Last) Steps(string text)
        {
            // "12-30" means held from step 12 to 30, both included; "45-" means held from 45 on.
            var ends = text.Split('-');
            return (int.Parse(ends[0]), ends[1].Length > 0 ? int.Parse(ends[1]) : int.MaxValue);
        }
    }

    // Players of all kinds

    private sealed record Player(string Name, Func<CyclingRun, SeededRandom, Func<bool>> Play, int Runs = 300);

    /// <summary>
    /// Play returns a function that is asked once per step whether the button is held. The random
    /// player holds it in about half of the steps.
    /// </summary>
    private static readonly Player[] Players =
    [
        new("never presses", static (_, _) => static () => false),
        new("always holds", static (_, _) => static () => true),
        new("at random", static (_, chance) => () => chance.Range(0, 40) < 20),
        new("beginner", static (ride, chance) => new CyclingPilot(ride, chance, late: 0.2f, off: 0.3f, blind: 0.2f).Step),
        new("good", static (ride, chance) => new CyclingPilot(ride, chance, late: 0.05f, off: 0.13f).Step),
    ];

    [Fact]
    public void BeginnersStayUpAndGoodPlayersReachTheTop()
    {
        var spread = Players.ToDictionary(static player => player.Name, player =>
        {
            var results = new (float Seconds, int Score, int Height)[player.Runs];
            for (var i = 0; i < results.Length; i++)
            {
                // The seed depends only on the run's number, so results repeat from one test run
                // to the next. Hills and the player's own chance draw from this one sequence.
                var chance = new SeededRandom(i + 1);
                var ride = Start(count => chance.Range(0, count));
                var (isHeld, steps) = (player.Play(ride, chance), 0);
                // The limit ends a ride that would otherwise go on for ever.
                for (; ride.Phase == EGamePhase.InGame && steps < 15000; steps++)
                {
                    ride.Step(isHeld());
                    Assert.True(ride.Character.PathMoveSpeed >= 0 && ride.Character.Velocity.X >= 0, $"{player.Name} rolls back in run {i}");
                }
                results[i] = (steps * CyclingRun.StepTime, ride.Model.TotalScore, ride.Model.MaxHeight);
            }
            return results;
        });
        foreach (var (name, results) in spread)
        {
            var (seconds, points) = (Row(results, static run => (int)run.Seconds), Row(results, static run => run.Score));
            var metres = Row(results, static run => run.Height);
            TestContext.Current.TestOutputHelper!.WriteLine($"{name,-14} {seconds} s  {points} points  {metres} m");
        }
        var (beginner, good) = (spread["beginner"], spread["good"]);
        Assert.InRange(At(beginner, static run => (int)run.Seconds, 0.5f), 14, 40);
        Assert.True(At(good, static run => run.Score, 0.5f) > 2 * At(beginner, static run => run.Score, 0.5f));
        // One good run in ten must get this high; the median is not asked to.
        Assert.True(At(good, static run => run.Height, 0.9f) >= 50000, "The highest line is out of reach");
        Assert.Equal(0, At(spread["always holds"], static run => run.Score, 0.9f));
        var idle = spread["never presses"];
        Assert.All<float>([0.5f, 0.75f, 0.9f], share =>
            Assert.True(At(beginner, static run => run.Score, share) > At(idle, static run => run.Score, share), "Doing nothing pays more than trying"));
        Assert.All(spread.Values, static results => Assert.True(At(results, static run => (int)run.Seconds, 0.9f) < 300));

        static string Row<T>(T[] results, Func<T, int> of) => $"{At(results, of, 0.1f),7:#,0} {At(results, of, 0.5f),7:#,0} {At(results, of, 0.9f),7:#,0}";
        // Takes the value at a share of the sorted results: of 300 runs, 0.5 gives index 150. The
        // share must stay below 1, as 1 would point past the end.
        static int At<T>(T[] results, Func<T, int> of, float share) => results.Select(of).Order().ElementAt((int)(results.Length * share));
    }
}
