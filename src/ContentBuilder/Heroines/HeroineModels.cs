using System.Xml;
using Engine;

namespace ContentBuilder.Heroines;

/// <summary>Builds every heroine's model files out of their descriptions.</summary>
internal static class HeroineModels
{
    /// <summary>
    /// Writes one file for each heroine and costume, under the names by which the game asks for them. It takes a second, and
    /// nothing when neither a description nor this program has changed. Answers what is wrong with the descriptions.
    /// </summary>
    public static List<Mistake> Build(string source, string target)
    {
        var folder = Path.Combine(target, "Live2D");
        var stamp = Path.Combine(folder, "built");
        var newest = Directory.GetFiles(source, "*", SearchOption.AllDirectories).Append(typeof(HeroineModels).Assembly.Location).Max(File.GetLastWriteTimeUtc);
        if (File.Exists(stamp) && File.GetLastWriteTimeUtc(stamp) > newest)
            return [];
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        var mistakes = new List<Mistake>();
        try
        {
            var pairs = new Studio(source).Heroines().SelectMany(static heroine => heroine.Costumes.Select(costume => (heroine, costume)));
            Parallel.ForEach(pairs, pair =>
            {
                try
                {
                    Write(pair.heroine, pair.costume, folder);
                }
                catch (Exception e)
                {
                    lock (mistakes)
                        mistakes.Add(new Mistake($"content/Heroines/{pair.heroine.Id:D3}.xml", 1, $"costume {pair.costume} can't be drawn: {e.Message}"));
                }
            });
        }
        catch (XmlException e)
        {
            mistakes.Add(new Mistake($"content/Heroines/{Path.GetRelativePath(source, new Uri(e.SourceUri!).LocalPath)}", e.LineNumber, e.Message));
        }
        if (mistakes.Count == 0)
            File.WriteAllText(stamp, "");
        return mistakes;
    }

    private static void Write(Heroine heroine, int costume, string folder)
    {
        var own = Directory.CreateDirectory(Path.Combine(folder, $"{heroine.Id:D3}"));
        using var file = File.Create(Path.Combine(own.FullName, $"{heroine.Id:D3}_{costume:D3}.character"));
        CharacterFile.Write(heroine.Build(costume), file);
    }
}
