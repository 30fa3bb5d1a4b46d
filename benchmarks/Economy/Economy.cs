/*
 * Simulates six players through ninety days against one GameServer and prints what they own as a
 * table. Play builds the master tables, runs the lives in parallel, averages those of each rhythm
 * and checks the growth of the third month. Each call of Live has its own Run, world and player
 * and sets the world's clock itself, so the days pass as fast as the commands are carried out.
 */
using BRIO;
using ContentBuilder.Master;
using Engine;
using LocalServer;

namespace Benchmarks;

/// <summary>
/// The economy of ninety days for somebody who comes twice a day, and for somebody who comes once, by the real server: whether the
/// third month is still worth it, and what piles up.
/// </summary>
internal static class Economy
{
    public const string Name = "economy";
    private const int Lives = 3; // chance would hide what a number does

    /// <summary>
    /// In ascending order: the last one sets the length of a life, and the last two are compared
    /// for the third month.
    /// </summary>
    private static readonly int[] Days = [10, 30, 60, 90];
    private static readonly DateTime Start = new(2026, 3, 31, 22, 0, 0, DateTimeKind.Utc); // the morning of the first of April in Japan

    /// <summary>
    /// Both the heading and the figures follow this order. Strength must stay first, as the check
    /// of the third month reads column 0.
    /// </summary>
    private static readonly (string Name, int Width, Func<Regular, double> Value)[] Columns =
    [
        ("strength", 9, static player => player.Strength), ("S", 4, static player => player.BestRecordings), ("rank", 5, static player => player.Rank),
        ("coins", 11, static player => player.Coins), ("notes (exp)", 12, static player => player.Notes),
        ("pieces", 8, static player => Own(player, ItemType.ActPiece, 1, 2, 3, 4)),
        ("buttons", 8, static player => Own(player, ItemType.Stepup, 11, 21, 31, 41)),
        ("brooches", 9, static player => Own(player, ItemType.Stepup, 12, 22, 32, 42)),
        ("skill books", 12, static player => player.Own(ItemType.Skill, 1)),
        ("medals", 7, static player => player.Own(ItemType.GradeFesPoint, 1)), ("gems", 6, static player => player.Gems),
    ];

    /// <summary>
    /// Returns 0 if both rhythms pass, 1 if the tables have mistakes or a third month brings too
    /// little.
    /// </summary>
    public static int Play()
    {
        var tables = MasterTables.Build("content");
        if (tables.Mistakes.Count > 0)
        {
            Console.WriteLine(string.Join('\n', tables.Mistakes));
            return 1;
        }
        using var server = new GameServer();
        Console.WriteLine($"{"day",9}{string.Concat(Columns.Select(static column => column.Name.PadLeft(column.Width)))}");
        var all = new Life[2 * Lives];
        // Lives 0 to 2 visit twice a day, since 2 - 2 / 3 = 2, and 3 to 5 once. Each writes only
        // its own slot, so no lock is needed.
        Parallel.For(0, all.Length, i => all[i] = Live(server, tables.Assets, visits: 2 - i / Lives, seed: i));
        var isFine = true;
        foreach (var visits in (int[])[2, 1])
        {
            var lives = all[((2 - visits) * Lives)..((3 - visits) * Lives)];
            for (var i = 0; i < Days.Length; i++)
            {
                var cells = Columns.Select((column, place) => lives.Average(life => life.Figures[i][place]).ToString("#,0").PadLeft(column.Width));
                Console.WriteLine($"{(visits == 2 ? "twice" : "once"),-5}{Days[i],4}{string.Concat(cells)}");
            }
            // Strength on day 90 against day 60: 5,600 after 5,000 is a gain of 12 %, and 10 % is
            // asked for. One rhythm below that is enough to fail.
            var gain = 100 * (lives.Average(static life => life.Figures[^1][0]) / lives.Average(static life => life.Figures[^2][0]) - 1);
            isFine &= gain >= 10;
            Console.WriteLine($"         the third month brings {gain:0.0} %");
            foreach (var line in lives[0].Diary)
                Console.WriteLine($"         {line}");
        }
        return isFine ? 0 : 1;
    }

    /// <param name="Figures">The figures by day and column.</param>
    /// <param name="Diary">Notes beside the figures.</param>
    private sealed record Life(double[][] Figures, string[] Diary);

    private static Life Live(GameServer server, MasterAssets master, int visits, int seed)
    {
        using var run = new Run();
        Run.Log.Printer = static _ => { };
        var now = Start;
        // The clock reads the local variable, so setting now moves the server's time. Visits and
        // seed in the name tell the six worlds apart.
        var world = server.Open(new WorldOptions
        {
            Name = $"economy{visits}{seed}", Master = master, Situations = [], Clock = () => now, Seed = seed, Welcome = Welcome.LoginBonus,
        });
        using var player = new Regular(world);
        List<double[]> figures = [];
        List<string> diary = [];
        for (var day = 1; day <= Days[^1]; day++)
        {
            for (var visit = 0; visit < visits; visit++)
            {
                // Day 1 begins at Start itself; a second visit comes twelve hours later, at seven
                // in the evening in Japan.
                now = Start.AddDays(day - 1).AddHours(12 * visit);
                player.Visit(isFirst: visit == 0);
            }
            if (!Days.Contains(day))
                continue;
            figures.Add(Array.ConvertAll(Columns, column => column.Value(player)));
            diary.Add($"day {day}: {player.Team}");
        }
        server.Close(world);
        var sources = player.Sources.Select(static source => $"{source.Key} {source.Value.Coins / 1000:#,0} and {source.Value.Notes / 1000:#,0}");
        diary.Add($"thousands of coins, and of experience in notes, by {string.Join(", ", sources)}");
        diary.Add($"events: {string.Join("; ", player.Events.Values)}");
        diary.Add($"festival, grade and place: {string.Join(", ", player.Seasons)}");
        return new([.. figures], [.. diary]);
    }

    /// <summary>The player's stock of the items of each kind.</summary>
    private static double Own(Regular player, ItemType type, params int[] ids) => ids.Average(id => player.Own(type, id));
}
