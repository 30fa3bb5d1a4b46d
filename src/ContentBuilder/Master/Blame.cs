using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;

namespace ContentBuilder.Master;

/// <summary>Finds rows that break a rule and says where they are written.</summary>
/// <param name="origins">By the name of each table, the written row behind each of its rows.</param>
internal sealed partial class Blame(IReadOnlyDictionary<string, SourceRow[]> origins)
{
    [GeneratedRegex(@"\{(\d+)")]
    private static partial Regex Placeholder { get; }

    public List<Mistake> Mistakes { get; } = [];

    /// <param name="table">Filled in by the compiler, like <c>master.CardMasterAsset.ModelList</c>.</param>
    public void Each<TRow>(TRow[] rows, Func<TRow, string?> wrong, [CallerArgumentExpression(nameof(rows))] string table = "")
    {
        for (var i = 0; i < rows.Length; i++)
            if (wrong(rows[i]) is { } text)
                Mistakes.Add(At(table, i).Wrong(text));
    }

    public void Unique<TRow, TKey>(TRow[] rows, Func<TRow, TKey> key, [CallerArgumentExpression(nameof(rows))] string table = "") where TKey : notnull
    {
        var first = new Dictionary<TKey, int>();
        for (var i = 0; i < rows.Length; i++)
            if (!first.TryAdd(key(rows[i]), i))
                Mistakes.Add(At(table, i).Wrong($"{key(rows[i])} is there already, in line {At(table, first[key(rows[i])]).Line}"));
    }

    /// <summary>The game packs some keys into one number: no part may run into the next, and the first one not out of the number.</summary>
    /// <param name="widths">How many values each part but the first has room for.</param>
    /// <param name="parts">An array, whose columns are named in the order of the key.</param>
    public void Packed<TRow>(TRow[] rows, int[] widths, Func<TRow, int[]> parts,
        [CallerArgumentExpression(nameof(parts))] string names = "", [CallerArgumentExpression(nameof(rows))] string table = "")
    {
        int[] rooms = [(int)(int.MaxValue / widths.Aggregate(1L, static (all, width) => all * width)), .. widths];
        var columns = names[(names.IndexOf('[') + 1)..names.LastIndexOf(']')].Split(',');
        Unique(rows, row => string.Join(", ", parts(row)), table);
        Each(rows, row =>
        {
            var values = parts(row);
            var wrong = Enumerable.Range(0, values.Length).FirstOrDefault(i => values[i] < 0 || values[i] >= rooms[i], -1);
            return wrong < 0 ? null : $"{Short(columns[wrong])} is {values[wrong]}, and must be below {rooms[wrong]}";
        }, table);
    }

    /// <summary>Blames rows that refer to something that is not there; 0 refers to nothing.</summary>
    public void Refer<TRow>(TRow[] rows, Func<TRow, int> id, IReadOnlySet<int> there,
        [CallerArgumentExpression(nameof(id))] string name = "", [CallerArgumentExpression(nameof(rows))] string table = "") =>
        Each(rows, row => id(row) == 0 || there.Contains(id(row)) ? null : $"there is no {Short(name)} {id(row)}", table);

    public void ReferAll<TRow>(TRow[] rows, Func<TRow, IEnumerable<int>> ids, IReadOnlySet<int> there,
        [CallerArgumentExpression(nameof(ids))] string name = "", [CallerArgumentExpression(nameof(rows))] string table = "") =>
        Each(rows, row =>
        {
            var missing = ids(row).FirstOrDefault(id => id != 0 && !there.Contains(id));
            return missing == 0 ? null : $"there is no {Short(name)} {missing}";
        }, table);

    /// <summary>Every combination that the game asks for must be there.</summary>
    public void Have<TRow, TKey>(TRow[] rows, Func<TRow, TKey> key, IEnumerable<TKey> needed, [CallerArgumentExpression(nameof(rows))] string table = "")
        where TKey : notnull
    {
        foreach (var missing in needed.Except(rows.Select(key)))
            Mistakes.Add(Table(table).Wrong($"{NameOf(table)} has no row for {missing}"));
    }

    /// <summary>A table whose one row holds the rules for something must have that row.</summary>
    public void HaveRules<TRow>(TRow[] rows, string what, [CallerArgumentExpression(nameof(rows))] string table = "") =>
        Have(rows, _ => what, [what], table);

    /// <summary>A text must not have more placeholders than it is given values.</summary>
    public void Filled<TRow>(TRow[] rows, Func<TRow, string> text, Func<TRow, int> values,
        [CallerArgumentExpression(nameof(text))] string name = "", [CallerArgumentExpression(nameof(rows))] string table = "") =>
        Each(rows, row =>
        {
            var numbers = Placeholder.Matches(text(row)).Select(static match => int.Parse(match.Groups[1].Value));
            var highest = numbers.DefaultIfEmpty(-1).Max();
            return highest < values(row) ? null : $"{Short(name)} uses {{{highest}}}, but gets {values(row)} values";
        }, table);

    public void Missing(string table, string text) => Mistakes.Add(Table(table).Wrong(text));

    private SourceRow At(string table, int row) => origins[NameOf(table)][row];

    private SourceRow Table(string table) => origins[NameOf(table)].FirstOrDefault() ?? new SourceRow("content/Master", 1, []);

    private static string NameOf(string table) => table.Split('.')[^2].Replace("MasterAsset", "").Replace("RecordingVoie", "RecordingVoice");

    /// <summary>The last property in a lambda, as its column is written.</summary>
    private static string Short(string lambda) => Column(lambda[(lambda.LastIndexOf('.') + 1)..]);

    public static string Column(string property) => char.ToLowerInvariant(property[0]) + property[1..];
}
