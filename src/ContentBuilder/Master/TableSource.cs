/*
 * Parses table texts into rows of still unevaluated cells, along with named formulas, the places
 * of columns and the mistakes found. ReadAll passes files to Read in a fixed order; Read goes line
 * by line, remembering the current section, its shared cells and its header, and hands each data
 * line to ReadRow. All results pile up in the same collections over several calls, so a later text
 * can extend or change what an earlier one brought. TablePacker evaluates the cells afterwards and
 * adds to the same Mistakes.
 */
using System.Text.RegularExpressions;
using Engine;

namespace ContentBuilder.Master;

/// <summary>A row as it is written: its cells by their columns. It can stand for many.</summary>
internal sealed record SourceRow(string File, int Line, Dictionary<string, string> Cells)
{
    public Mistake Wrong(string text) => new(File, Line, text);
}

/// <summary>Tables as they are written; <c>content/Master/About.txt</c> says how.</summary>
internal sealed partial class TableSource
{
    /// <summary>
    /// Matches a name, parameters in brackets and a formula, as in "twice(x) = x + x"; the brackets
    /// may be empty.
    /// </summary>
    [GeneratedRegex(@"^(\w+)\(([\w, ]*)\)\s*=\s*(.*)$")]
    private static partial Regex NamedFormula { get; }

    /// <summary>
    /// One cell for all rows of a section, as in "type: 3"; the space after the colon is required.
    /// </summary>
    [GeneratedRegex(@"^(\$?\w+): +(\S.*)$")]
    private static partial Regex SameCell { get; }

    public Dictionary<string, List<SourceRow>> Tables { get; } = [];
    /// <summary>
    /// Shared by all tables. A later formula of the same name replaces the earlier one.
    /// </summary>
    public Dictionary<string, Formula.Named> Formulas { get; } = [];

    /// <summary>The place where each column of a table is named first.</summary>
    public Dictionary<(string Table, string Name), Mistake> Columns { get; } = [];
    public List<Mistake> Mistakes { get; } = [];

    /// <summary>All that is written as tables below a content folder: the common ones, and those that each event brings along.</summary>
    public TableSource ReadAll(string root)
    {
        // Master comes before Event, so an event can add to common rows. A folder that does not
        // exist is skipped.
        string[] folders = [Path.Combine(root, "Master"), Path.Combine(root, "Event")];
        var files = folders.Where(Directory.Exists)
            .SelectMany(static folder => Directory.GetFiles(folder, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal));
        foreach (var file in files)
            Read($"content/{Path.GetRelativePath(root, file).Replace('\\', '/')}", File.ReadAllText(file));
        return this;
    }

    /// <summary>
    /// A section runs in order: "[Item]", shared cells such as "type: 3", a header "id  name", then
    /// rows such as "1  Lamp". Blank lines and comments are skipped but still counted, so that
    /// mistakes name the right line.
    /// </summary>
    public void Read(string name, string text)
    {
        List<SourceRow>? rows = null;
        string[]? columns = null;
        var table = "";
        var same = new Dictionary<string, string>();
        var adds = false;
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            number++;
            var line = raw.Trim();
            if (line == "" || line[0] == '#')
                continue;
            // Tested before the section state, so a formula may stand anywhere, even between rows.
            if (NamedFormula.Match(line) is { Success: true } formula)
            {
                var parameters = formula.Groups[2].Value.Split(", ", StringSplitOptions.RemoveEmptyEntries);
                Formulas[formula.Groups[1].Value] = new Formula.Named(parameters, formula.Groups[3].Value);
            }
            else if (line[0] == '[')
            {
                adds = line.StartsWith("[+", StringComparison.Ordinal);
                table = line.Trim('[', '+', ']');
                // Sections with the same name feed one list, in whichever file they stand.
                if (!Tables.TryGetValue(table, out rows))
                    Tables[table] = rows = [];
                columns = null;
                same.Clear();
            }
            else if (rows is null)
                Mistakes.Add(new Mistake(name, number, "neither a table nor a formula"));
            else if (columns is null && SameCell.Match(line) is { Success: true } cell)
            {
                same[cell.Groups[1].Value] = cell.Groups[2].Value;
                NameColumns(cell.Groups[1].Value);
            }
            else if (columns is null)
                NameColumns(columns = Cells(line));
            else
                ReadRow(new SourceRow(name, number, new(same)), Cells(line), columns, adds, rows);
        }

        // TryAdd keeps the first place; the text stays blank until TablePacker finds the column
        // unknown.
        void NameColumns(params string[] names)
        {
            foreach (var column in names)
                Columns.TryAdd((table, column), new Mistake(name, number, ""));
        }
    }

    private void ReadRow(SourceRow row, string[] cells, string[] columns, bool adds, List<SourceRow> rows)
    {
        if (cells.Length != columns.Length)
        {
            Mistakes.Add(row.Wrong($"{cells.Length} cells for {columns.Length} columns"));
            return;
        }
        // The row already holds the shared cells, so a cell written in the line wins over them.
        foreach (var (name, cell) in columns.Zip(cells))
            row.Cells[name] = cell;
        // In a "[+" section the first column is the key: under "id  price", "7  20" sets the price
        // of the first row whose id is written "7" and leaves its other cells, unless shared ones
        // replace them. Keys are compared as text before expansion, so "1..3" matches only "1..3".
        if (!adds)
            rows.Add(row);
        else if (rows.Find(known => known.Cells.GetValueOrDefault(columns[0]) == cells[0]) is not { } known)
            Mistakes.Add(row.Wrong($"no row '{cells[0]}' to add to"));
        else
            foreach (var (name, cell) in row.Cells)
                known.Cells[name] = cell;
    }

    /// <summary>
    /// A tab or two spaces part cells, so one space can stand inside a cell. Empty cells cannot
    /// arise, which is why "-" has to be written for nothing.
    /// </summary>
    private static string[] Cells(string line) =>
        [.. line.Replace("\t", "  ").Split("  ", StringSplitOptions.RemoveEmptyEntries).Select(static cell => cell.Trim())];
}
