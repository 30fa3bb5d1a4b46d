using Engine;

namespace ContentBuilder.Heroines;

/// <summary>Builds every heroine's model files out of their descriptions.</summary>
internal static class HeroineModels
{
    /// <summary>Writes one file for each heroine and costume, under the names by which the game asks for them.</summary>
    public static void Build(string source, string target)
    {
        var pairs = new Studio(source).Heroines().SelectMany(heroine => heroine.Costumes.Select(costume => (heroine, costume)));
        Parallel.ForEach(pairs, pair =>
        {
            var folder = Path.Combine(target, "Live2D", $"{pair.heroine.Id:D3}");
            Directory.CreateDirectory(folder);
            using var file = File.Create(Path.Combine(folder, $"{pair.heroine.Id:D3}_{pair.costume:D3}.character"));
            CharacterFile.Write(pair.heroine.Build(pair.costume), file);
        });
    }
}
