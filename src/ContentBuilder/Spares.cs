using BRIO;
using Engine;

namespace ContentBuilder;

/// <summary>Which bundles a screen can do without, should their files be damaged on a player's machine.</summary>
internal static class Spares
{
    private static readonly HashSet<string> Ornaments = ["animation", "clip", "timeline", "particles", "motions", "material"];

    /// <summary>Bundles that adorn, popups, which somebody may ask for later, and what serves nothing else.</summary>
    /// <param name="bundles">With the paths in them.</param>
    /// <param name="files">All markup by its path.</param>
    /// <param name="needs">All that each bundle needs.</param>
    public static IEnumerable<string> Among(Dictionary<string, List<string>> bundles, Dictionary<string, Markup> files, Dictionary<string, List<string>> needs)
    {
        var bases = files.Values.SelectMany(BasesIn).ToHashSet(StringComparer.OrdinalIgnoreCase);
        var own = bundles.Keys.Where(name => ResourcePaths.IsOne(name) || bundles[name].TrueForAll(IsSpare)).ToHashSet();
        var users = needs.SelectMany(static user => user.Value.Select(need => (need, user.Key))).ToLookup(static use => use.need, static use => use.Key);
        var spares = own.Union(users.Select(static need => need.Key)).ToHashSet();
        while (spares.RemoveWhere(name => !own.Contains(name) && !users[name].All(spares.Contains)) > 0) { }
        return spares.Order(StringComparer.Ordinal);

        bool IsSpare(string path) => path.StartsWith("Backgrounds/", StringComparison.Ordinal) || !files.TryGetValue(path, out var file)
            || Ornaments.Contains(file.Tag) || file.Tag == "popup" && !bases.Contains(path);
    }

    private static IEnumerable<string> BasesIn(Markup element) => element.Children.SelectMany(BasesIn).Concat(element["base"] is { } name ? [name] : []);
}
