using System.Security.Cryptography;
using System.Xml;
using Engine;

namespace ContentBuilder.Heroines;

/// <summary>Builds every heroine's models out of their descriptions.</summary>
internal static class HeroineModels
{
    /// <summary>
    /// A model for each heroine and costume, by the path under which the game asks for it. What is wrong with the
    /// descriptions joins the mistakes.
    /// </summary>
    public static Dictionary<string, byte[]> Make(string source, Cache cache, List<Mistake> mistakes)
    {
        var models = new Dictionary<string, byte[]>();
        if (!Directory.Exists(source))
            return models;
        var files = Source.All(source);
        // Any of them may wear what another one's file defines.
        var stamp = Convert.ToHexString(SHA256.HashData([.. files.SelectMany(static file => Convert.FromHexString(file.Stamp)), CharacterFile.Version]))[..32];
        try
        {
            var pairs = new Studio(source).Heroines().SelectMany(static heroine => heroine.Costumes.Select(costume => (heroine, costume)));
            Parallel.ForEach(pairs, pair =>
            {
                var (heroine, costume) = pair;
                var name = $"{heroine.Id:D3}_{costume:D3}";
                try
                {
                    var model = cache.Get($"{stamp}.{name}", "character", () => Write(heroine.Build(costume)));
                    lock (models)
                        models.Add($"Live2D/{heroine.Id:D3}/{name}", model);
                }
                catch (Exception e)
                {
                    lock (mistakes)
                        mistakes.Add(new Mistake($"content/Heroines/{heroine.Id:D3}.xml", 1, $"costume {costume} can't be drawn: {e.Message}"));
                }
            });
        }
        catch (XmlException e)
        {
            mistakes.Add(new Mistake($"content/Heroines/{Path.GetRelativePath(source, new Uri(e.SourceUri!).LocalPath)}", e.LineNumber, e.Message));
        }
        return models;
    }

    /// <summary>What the game puts on its stage: all heroines are built on one template, and differ in their model.</summary>
    public static string Template(string path) => $"<object base=\"Live2D/Heroine\"><set id=\"character\" model=\"{path}\"/></object>";

    private static byte[] Write(CharacterModel model)
    {
        var file = new MemoryStream();
        CharacterFile.Write(model, file);
        return file.ToArray();
    }
}
