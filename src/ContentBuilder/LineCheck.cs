using Engine;

namespace ContentBuilder;

/// <summary>Points at lines of markup that nobody can read in a window: whoever compares two versions sees only that something in them differs.</summary>
internal static class LineCheck
{
    private const int Most = 240;

    public static IEnumerable<Mistake> Run(IEnumerable<Source> sources) =>
        from source in sources
        where source.Kind is ".xml" or ".art"
        from line in File.ReadLines(source.File).Index()
        where line.Item.Length > Most
        select new Mistake($"content/{source.Path}{source.Kind}", line.Index + 1, $"{line.Item.Length} characters; {Most} fit a line, one element on each");
}
