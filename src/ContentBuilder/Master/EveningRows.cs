using System.Globalization;
using ContentBuilder.Scenario;
using Engine;

namespace ContentBuilder.Master;

/// <summary>Fills the rows of broadcast evenings out of their scripts, which say who is on air and how long it lasts.</summary>
internal static class EveningRows
{
    public static void Fill(TableSource source, string root)
    {
        // A script that can't be read is told of where it is packed.
        foreach (var evening in Broadcast.All(root, []).GroupBy(static part => (part.Address.ChapterId, part.Address.StoryId)))
        {
            var parts = evening.OrderBy(static part => part.Address.PartId).ToArray();
            if (!parts.Select(static part => part.Address.PartId).SequenceEqual(Enumerable.Range(1, parts.Length)))
                source.Mistakes.Add(new Mistake(parts[0].File, 1, "a part of this evening is missing"));
            var (held, number) = ($"{evening.Key.ChapterId}", $"{evening.Key.StoryId}");
            if (source.Tables.GetValueOrDefault("BroadcastSchedule")?.Find(row => row.Cells["id"] == held && row.Cells["storyId"] == number) is not { } row)
            {
                source.Mistakes.Add(new Mistake(parts[0].File, 1, $"no evening {number} of event {held} in [BroadcastSchedule]"));
                continue;
            }
            row.Cells["partCount"] = $"{parts.Length}";
            var heroines = parts.SelectMany(static part => part.Script.heroines).Select(static heroine => heroine.heroineId).Distinct();
            row.Cells["heroineIds"] = string.Join(' ', heroines);
            row.Cells["duration"] = parts.Sum(static part => part.Script.length).ToString("F0", CultureInfo.InvariantCulture);
        }
    }
}
