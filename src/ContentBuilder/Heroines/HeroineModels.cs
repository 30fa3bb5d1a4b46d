using Engine;

namespace ContentBuilder.Heroines;

/// <summary>Builds every heroine's model files out of their descriptions.</summary>
internal static class HeroineModels
{
    /// <summary>
    /// Writes one file for each heroine and costume, under the names by which the game asks for them. It takes a second, and
    /// nothing when neither a description nor this program has changed.
    /// </summary>
    public static void Build(string source, string target)
    {
        var folder = Path.Combine(target, "Live2D");
        var stamp = Path.Combine(folder, "built");
        var newest = Directory.GetFiles(source, "*", SearchOption.AllDirectories).Append(typeof(HeroineModels).Assembly.Location).Max(File.GetLastWriteTimeUtc);
        if (File.Exists(stamp) && File.GetLastWriteTimeUtc(stamp) > newest)
            return;
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        var pairs = new Studio(source).Heroines().SelectMany(static heroine => heroine.Costumes.Select(costume => (heroine, costume)));
        Parallel.ForEach(pairs, pair =>
        {
            var (id, costume) = (pair.heroine.Id, pair.costume);
            var own = Directory.CreateDirectory(Path.Combine(folder, $"{id:D3}"));
            using var file = File.Create(Path.Combine(own.FullName, $"{id:D3}_{costume:D3}.character"));
            CharacterFile.Write(pair.heroine.Build(costume), file);
        });
        File.WriteAllText(stamp, "");
    }
}
