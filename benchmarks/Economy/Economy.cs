using BRIO;
using ContentBuilder.Master;
using Engine;
using LocalServer;

namespace Benchmarks;

/// <summary>
/// What comes of ninety days for somebody who comes twice a day, and for somebody who comes once, by the real server: whether the
/// third month is still worth it, and what piles up.
/// </summary>
internal static class Economy
{
    public const string Name = "economy";

    private static readonly int[] Days = [10, 30, 60, 90];
    private static readonly DateTime Start = new(2026, 3, 31, 22, 0, 0, DateTimeKind.Utc); // the morning of the first of April in Japan

    public static int Play()
    {
        using var run = new Run();
        Run.Log.Printer = static _ => { };
        var tables = MasterTables.Build("content");
        if (tables.Mistakes.Count > 0)
        {
            Console.WriteLine(string.Join('\n', tables.Mistakes));
            return 1;
        }
        using var server = new GameServer();
        Console.WriteLine($"{"",-7}{"day",4}{"strength",10}{"S",4}{"rank",6}{"coins",13}{"notes (exp)",13}{"pieces",24}{"buttons",18}{"brooches",18}{"medals",8}{"gems",7}");
        var isFine = true;
        foreach (var visits in (int[])[2, 1])
            isFine &= Live(server, tables.Assets, visits);
        return isFine ? 0 : 1;
    }

    private static bool Live(GameServer server, MasterAssets master, int visits)
    {
        var now = Start;
        var world = server.Open(new WorldOptions { Name = $"economy{visits}", Master = master, Situations = [], Clock = () => now, Seed = 1, Welcome = Welcome.LoginBonus });
        using var player = new Regular(world);
        var strengths = new Dictionary<int, int>();
        for (var day = 1; day <= Days[^1]; day++, now = Start.AddDays(day - 1))
        {
            for (var visit = 0; visit < visits; visit++, now = now.AddHours(12))
                player.Visit(isFirst: visit == 0);
            if (!Days.Contains(day))
                continue;
            strengths[day] = player.Strength;
            Console.WriteLine($"{(visits == 2 ? "twice" : "once"),-7}{day,4}{player.Strength,10:#,0}{player.BestRecordings,4}{player.Rank,6}{player.Coins,13:#,0}{player.Notes,13:#,0}"
                + $"{All(player, ItemType.ActPiece, 1, 2, 3, 4),24}{All(player, ItemType.Stepup, 11, 21, 31, 41),18}{All(player, ItemType.Stepup, 12, 22, 32, 42),18}{player.Own(ItemType.GradeFesPoint, 1),8}{player.Gems,7}");
        }
        var gain = 100.0 * (strengths[90] - strengths[60]) / strengths[60];
        Console.WriteLine($"       the third month brings {gain:0} %\n       {string.Join(", ", player.Events)}\n       festival, grade and place: {string.Join(", ", player.Seasons)}");
        server.Close(world);
        return gain >= 10;
    }

    private static string All(Regular player, ItemType type, params int[] ids) => string.Join(' ', ids.Select(id => player.Own(type, id)));
}
