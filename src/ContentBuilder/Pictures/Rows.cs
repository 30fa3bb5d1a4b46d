using ContentBuilder.Master;
using Engine;

namespace ContentBuilder.Pictures;

/// <summary>The rows for each of which a picture can be drawn: the heroines, and the rows of the master tables as they are written.</summary>
internal sealed class Rows(string root)
{
    private readonly Lazy<TableSource> tables = new(() => new TableSource().ReadAll(root));

    public IEnumerable<Dictionary<string, string>> Of(string table) => table == "Heroine"
        ? Directory.GetFiles(Path.Combine(root, "Heroines"), "0??.xml").Order(StringComparer.Ordinal)
            .Select(static file => Markup.Read(File.ReadAllText(file), file).Attributes.ToDictionary(static pair => pair.Name, static pair => pair.Value))
        : tables.Value.Tables.TryGetValue(table, out var rows) ? rows.Select(static row => row.Cells) : throw new FormatException($"no table '{table}'");
}
