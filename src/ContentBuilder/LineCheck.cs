using Engine;

namespace ContentBuilder;

/// <summary>Points at lines of markup that nobody can read in a window: whoever compares two versions sees only that something in them differs.</summary>
internal static class LineCheck
{
    private static readonly Dictionary<string, int> Most = new() { [".movie"] = 160, [".xml"] = 240, [".art"] = 240 };

    public static IEnumerable<Mistake> Run(IEnumerable<Source> sources) =>
        from source in sources
        let most = Most.GetValueOrDefault(source.Kind, int.MaxValue)
        from line in File.ReadLines(source.File).Index()
        where line.Item.Length > most
        select new Mistake($"content/{source.Path}{source.Kind}", line.Index + 1, $"{line.Item.Length} characters; {most} fit a line, one element on each");
}
