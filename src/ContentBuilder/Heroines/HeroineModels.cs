using System.Security.Cryptography;
using System.Xml;
using Engine;

namespace ContentBuilder.Heroines;

/// <summary>A heroine drawn by recipe for one path: a template and, unless it shows another one's, a file that the template shows.</summary>
/// <param name="Kind">The kind of the file in the manifest, which is also its ending: character, skeleton.</param>
internal sealed record DrawnHeroine(string Template, string Kind = "", byte[]? File = null);

/// <summary>Builds every heroine's models out of their descriptions, the big ones and the little figures.</summary>
internal static class HeroineModels
{
    /// <summary>
    /// A model and a figure for each heroine and costume, by the paths under which the game asks for them. What is wrong with
    /// the descriptions joins the mistakes.
    /// </summary>
    public static Dictionary<string, DrawnHeroine> Make(string source, Cache cache, List<Mistake> mistakes)
    {
        var models = new Dictionary<string, DrawnHeroine>();
        if (!Directory.Exists(source))
            return models;
        var stamp = Stamp(source);
        try
        {
            var heroines = new Studio(source).Heroines();
            mistakes.AddRange(heroines.SelectMany(static heroine => heroine.UnknownLooks()));
            var pairs = heroines.SelectMany(static heroine => heroine.Costumes.Select(costume => (heroine, costume))).ToList();
            Progress.Expect("character", pairs.Count);
            Parallel.ForEach(pairs, pair =>
            {
                try
                {
                    Add(pair.heroine, pair.costume);
                }
                catch (Exception e) when (e is not OutOfMemoryException)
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
        return models;

        void Add(Heroine heroine, int costume)
        {
            var name = $"{heroine.Id:D3}_{costume:D3}";
            var model = cache.Get($"{stamp}.{name}", "character", () => Write(stream => CharacterFile.Write(heroine.Build(costume), stream)));
            var figure = cache.Get($"{stamp}.{name}", "skeleton", () => Write(stream => SkeletonFile.Write(new Figurine(heroine, costume).Build(), stream)));
            var (stage, small) = ($"Live2D/{heroine.Id:D3}/{name}", $"Spine/Common/{heroine.Id:D3}/Common_{name}");
            lock (models)
            {
                // On the stage all are built on one template, and differ in their model.
                models.Add(stage, new($"<object base=\"Live2D/Heroine\"><set id=\"character\" model=\"{stage}\"/></object>", "character", model));
                models.Add(small, new(Figure(small), "skeleton", figure));
                models.Add($"Spine/LessonAction/{heroine.Id:D3}/LessonAction_{name}", new(Figure(small)));
            }
        }
    }

    /// <summary>Changes with any of their files: each may wear what another one's defines.</summary>
    private static string Stamp(string source) =>
        Convert.ToHexString(SHA256.HashData([.. Source.All(source).SelectMany(static file => Convert.FromHexString(file.Stamp))]))[..32];

    private static string Figure(string skeleton) => $"<figure base=\"Spine/Figure\" skeleton=\"{skeleton}\"/>";

    private static byte[] Write(Action<Stream> write)
    {
        var file = new MemoryStream();
        write(file);
        return file.ToArray();
    }
}
