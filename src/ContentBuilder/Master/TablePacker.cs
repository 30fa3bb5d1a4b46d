/*
 * Writes the rows of one table after another to a shared binary output, led by their count. Pack
 * sets the columns from the row type, lets Expand multiply the written rows, then sends each cell
 * through WriteOrBlame to Write, which chooses the form by type. Formulas come back through Number
 * to other cells of the same row, so columns, row, number and depth hold the current place and
 * must be set before a cell is written. A bad cell becomes a mistake in the source, and packing
 * goes on.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using BRIO;
using Engine;

namespace ContentBuilder.Master;

/// <summary>Turns written rows into packed ones: computes what is written as a formula, and makes many rows of one.</summary>
internal sealed partial class TablePacker(TableSource source, BinaryWriter output)
{
    [GeneratedRegex(@"\{([a-z]\w*)\}", RegexOptions.IgnoreCase)]
    private static partial Regex Insertion { get; }

    private Dictionary<string, Type> columns = [];
    private SourceRow row = new("", 0, []);
    private int number;
    private int depth;

    /// <summary>Packs a table and gives the written row behind each of its rows.</summary>
    public SourceRow[] Pack(string table, Type rowType)
    {
        // The longest constructor of the row type sets which fields are written and in what order;
        // names match whatever their case.
        columns = Fields(rowType).ToDictionary(static field => field.Name!, static field => field.ParameterType, StringComparer.OrdinalIgnoreCase);
        // ToArray is needed: the count goes out before the rows, and Expand must run while columns
        // belongs to this table.
        var rows = source.Tables.GetValueOrDefault(table, []).SelectMany(Expand).ToArray();
        output.Write7BitEncodedInt(rows.Length);
        // A column with '$' may be unknown to the row type, since it can exist just for formulas
        // and insertions to read.
        source.Mistakes.AddRange(source.Columns.Where(column => column.Key.Table == table && column.Key.Name[0] != '$' && !columns.ContainsKey(column.Key.Name))
            .Select(column => column.Value with { Text = $"no column '{column.Key.Name}' in {table}" }));
        number = 0;
        foreach (var next in rows)
        {
            number++;
            row = next;
            foreach (var (name, type) in columns)
                WriteOrBlame(name, type);
        }
        return rows;
    }

    private static System.Reflection.ParameterInfo[] Fields(Type row) =>
        row.GetConstructors().Select(static made => made.GetParameters()).MaxBy(static p => p.Length)!;

    /// <summary>
    /// The '$' is dropped before comparing, so "$times" answers to "times". Null means that the row
    /// has no such column.
    /// </summary>
    private string? Cell(string name) =>
        row.Cells.FirstOrDefault(cell => cell.Key.TrimStart('$').Equals(name, StringComparison.OrdinalIgnoreCase)).Value;

    /// <summary>
    /// Each column with several values multiplies the rows so far, the first column changing
    /// slowest: "1..2" and "5|6" give 1 5, 1 6, 2 5, 2 6. Formulas are left whole.
    /// </summary>
    private IEnumerable<SourceRow> Expand(SourceRow written)
    {
        IEnumerable<SourceRow> rows = [written];
        foreach (var (name, cell) in written.Cells)
            if (MayBeSeveral(name) && cell[0] != '=' && Each(cell) is { Length: > 1 } each)
                rows = rows.SelectMany(row => each.Select(one => row with { Cells = new(row.Cells) { [name] = one } }));
        return rows;
    }

    /// <summary>Whether a row stands for one with each of the values in this column: numbers, and words of which the game knows a choice.</summary>
    private bool MayBeSeveral(string column) =>
        column[0] == '$' || columns.GetValueOrDefault(column) is { } type && (type.IsEnum || type == typeof(int));

    /// <summary>
    /// "1..3|7" gives 1, 2, 3, 7. A part that is no range of whole numbers stays as it is, and a
    /// range that runs backwards gives nothing.
    /// </summary>
    private static string[] Each(string cell) => [.. cell.Split('|').SelectMany(static part =>
        part.Split("..") is [var from, var to] && int.TryParse(from, out var first) && int.TryParse(to, out var last)
            ? Enumerable.Range(first, Math.Max(0, last - first + 1)).Select(static n => $"{n}")
            : [part])];

    private void Write(Type type, string cell)
    {
        // Text is tested first because it keeps its spaces; the other forms split at them.
        // Insertions are filled in before "\n" becomes a line break.
        if (type == typeof(string))
            output.Write(cell == "-" ? "" : Insertion.Replace(cell, match => Written(match.Groups[1].Value)).Replace("\\n", "\n"));
        else if (type.IsArray)
            WriteList(type.GetElementType()!, cell);
        else if (!IsRow(type))
            WriteWord(type, cell);
        else
            WriteWords(type, new Queue<string>(cell.Split(' ', StringSplitOptions.RemoveEmptyEntries)));
    }

    private void WriteList(Type element, string cell)
    {
        // A range and a formula make a computed list: "=1..3:i" writes the count 3, then 1, 2, 3.
        // Without a colon the cell is an ordinary list whose words may be formulas.
        if (cell[0] == '=' && cell.Split(':', 2) is [var range, var formula])
        {
            var each = Each(range[1..]);
            output.Write7BitEncodedInt(each.Length);
            foreach (var i in each)
                WriteScalar(element, Whole(Formula.Value(formula, name => name == "i" ? int.Parse(i) : Number(name), source.Formulas)));
            return;
        }
        // Records are parted by a comma and a space, because single spaces already part their
        // fields.
        var items = cell == "-" ? [] : cell.Split(IsRow(element) ? ", " : " ", StringSplitOptions.RemoveEmptyEntries);
        output.Write7BitEncodedInt(items.Length);
        foreach (var item in items)
            Write(element, item);
    }

    /// <summary>A value takes one word, a record one for each of its fields.</summary>
    private void WriteWords(Type type, Queue<string> words)
    {
        // Nested records are flattened into the same queue of words. Words that run out count as
        // "-", so "4 5" for three fields leaves the last empty; words left over are an error.
        WriteNext(type);
        if (words.Count > 0)
            throw new FormatException($"'{string.Join(' ', words)}' is too much");

        void WriteNext(Type next)
        {
            if (IsRow(next))
                foreach (var field in Fields(next))
                    WriteNext(field.ParameterType);
            else
                WriteWord(next, words.TryDequeue(out var word) ? word : "-");
        }
    }

    /// <summary>
    /// Only whole numbers and enum values can be formulas here; a float or a bool has to be written
    /// out.
    /// </summary>
    private void WriteWord(Type type, string word)
    {
        if (type == typeof(string))
            output.Write(word == "-" ? "" : word);
        else if (type == typeof(bool))
            output.Write(word switch { "yes" => true, "-" => false, _ => throw new FormatException($"'{word}' is neither yes nor -") });
        else if (type == typeof(float))
            output.Write(word == "-" ? 0 : float.Parse(word, CultureInfo.InvariantCulture));
        else if (type == typeof(Color))
        {
            var color = Color.TryParse(word, out var known) ? known : throw new FormatException($"'{word}' is no colour");
            foreach (var part in (float[])[color.R, color.G, color.B, color.A])
                output.Write(part);
        }
        else
            WriteScalar(type, word == "-" ? 0 : word[0] == '=' ? Whole(Formula.Value(word[1..], Number, source.Formulas)) : Plain(type, word));
    }

    /// <summary>
    /// A value too large for an int throws here, and WriteOrBlame reports it instead of a cut-off
    /// number being packed.
    /// </summary>
    private void WriteScalar(Type type, long value)
    {
        if (type == typeof(long))
            output.Write7BitEncodedInt64(value);
        else
            output.Write7BitEncodedInt(checked((int)value));
    }

    /// <summary>
    /// Enum.TryParse also accepts bare numbers, so IsDefined is needed to turn away those that no
    /// member has.
    /// </summary>
    private static long Plain(Type type, string word) =>
        type.IsEnum && Enum.TryParse(type, word, ignoreCase: true, out var named) && Enum.IsDefined(type, named) ? Convert.ToInt64(named)
        : !type.IsEnum && long.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number
        : throw new FormatException($"'{word}' is no {(type.IsEnum ? type.Name : "whole number")}");

    /// <summary>
    /// 1234.5 is shown as "1,234.5", with three decimals at most.
    /// </summary>
    private string Written(string name) => Number(name).ToString("#,0.###", CultureInfo.InvariantCulture);

    /// <summary>The value of a column of this row.</summary>
    private double Number(string name)
    {
        // "row" is the place in the expanded table, counted from 1, and goes before a column of
        // that name.
        if (name == "row")
            return number;
        var cell = Cell(name) ?? throw new FormatException($"no column '{name}'");
        if (cell[0] != '=')
            return cell == "-" ? 0 : columns.TryGetValue(name, out var type) && type.IsEnum ? Plain(type, cell)
                : double.TryParse(cell, CultureInfo.InvariantCulture, out var value) ? value : throw new FormatException($"'{name}' is no number");
        // Two columns that need each other would recurse without end; this limit turns that into a
        // mistake. After a throw depth stays raised, which is why WriteOrBlame resets it for each
        // cell.
        if (++depth > Formula.Deepest)
            throw new FormatException($"'{name}' needs itself");
        var result = Formula.Value(cell[1..], Number, source.Formulas);
        depth--;
        return result;
    }

    /// <summary>
    /// Halves go outward, 2.5 to 3 and -2.5 to -3, where the default rounding would give 2 and -2.
    /// </summary>
    private static long Whole(double value) => (long)Math.Round(value, MidpointRounding.AwayFromZero);

    private static bool IsRow(Type type) => type.Name.EndsWith("Model", StringComparison.Ordinal);

    /// <summary>A cell that is wrong counts as empty, so that whatever else is wrong can be told too.</summary>
    private void WriteOrBlame(string column, Type type)
    {
        // A cell can fail halfway, for instance after the count of a list. Cutting back to this
        // position removes the part already written, which would otherwise shift all that follows.
        var start = output.BaseStream.Position;
        try
        {
            depth = 0;
            Write(type, Cell(column) ?? "-");
        }
        catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException)
        {
            source.Mistakes.Add(row.Wrong($"{Blame.Column(column)}: {e.Message}"));
            output.BaseStream.SetLength(start);
            // This runs outside the try, so "-" has to be writable for the type of the column.
            Write(type, "-");
        }
    }
}
