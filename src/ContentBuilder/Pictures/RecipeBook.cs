using System.Globalization;
using System.Text.RegularExpressions;
using ContentBuilder.Master;
using Engine;

namespace ContentBuilder.Pictures;

/// <summary>Finds all pictures that the <c>.art</c> files describe, and puts their parts together.</summary>
/// <remarks>
/// <code>
/// &lt;part name="Mug" colour="#F2665E"> &lt;box size="40 44" round="6" fill="{colour}"/> &lt;slot/> &lt;/part>
/// &lt;each id="1..3" light="day|evening|night">
///   &lt;picture path="Rooms/Room_{id:000}" size="1750 750"> &lt;Mug at="300 400" colour="#13A0A1"/> &lt;/picture>
/// &lt;/each>
/// </code>
/// An element with a capital is a part; what stands inside it goes to the part's slot, and is told the slot's attributes.
/// Values in braces are names or sums with them; what is not given to a part comes from around it.
/// <c>when="light=night|evening"</c> keeps an element only then, <c>!=</c> only otherwise. <c>&lt;each of="Card"></c> takes
/// the rows of a table, and their cells as values.
/// </remarks>
internal sealed partial class RecipeBook
{
    private static readonly Dictionary<string, Formula.Named> NoFormulas = [];

    /// <summary>Where a part stands, and how it is shown as a whole, is its group's business.</summary>
    private static readonly HashSet<string> OfGroup = ["at", "scale", "turn", "alpha", "blur", "blend", "shadow", "clip", "tint", "haze", "fade", "when"];

    private readonly Dictionary<string, Markup> parts = [];
    private readonly Func<string, IEnumerable<Dictionary<string, string>>> rows;

    /// <param name="Told">What slots on the way have said, for those further out.</param>
    private sealed record Scope(Dictionary<string, string> Values, Markup? Slot = null, Scope? Around = null, Dictionary<string, string>? Told = null);

    [GeneratedRegex(@"\{([^{}:]+)(?::(0+))?\}")]
    private static partial Regex Value { get; }

    public RecipeBook(IEnumerable<Markup> files, Func<string, IEnumerable<Dictionary<string, string>>> rows)
    {
        this.rows = rows;
        var all = files.ToList();
        foreach (var part in all.SelectMany(static file => file.Children).Where(static child => child.Tag == "part"))
            if (!parts.TryAdd(part["name"]!, part))
                Mistakes.Add(new Mistake(part.File, part.Line, $"there is a part '{part["name"]}' already"));
        var top = new Scope([]);
        foreach (var file in all)
            foreach (var picture in file.Children.Where(static child => child.Tag is not ("part" or "colours")).SelectMany(child => Expand(child, top)))
                Recipes.Add(new Recipe(picture["path"]!, picture));
    }

    public List<Recipe> Recipes { get; } = [];
    public List<Mistake> Mistakes { get; } = [];

    private IReadOnlyList<Markup> Expand(Markup element, Scope scope)
    {
        try
        {
            if (element["when"] is { } condition && !Holds(condition, scope))
                return [];
            if (element.Tag == "slot")
            {
                var told = new Dictionary<string, string>(scope.Told ?? []);
                foreach (var (name, value) in element.Attributes)
                    told[name] = Fill(value, scope);
                return scope.Slot is null ? [] : Inside(scope.Slot, With(scope.Around!, told) with { Told = told });
            }
            if (element.Tag == "each")
                return [.. Each(element, scope).SelectMany(inner => Inside(element, inner))];
            if (element.Tag == "picture")
                scope = With(scope, element.Attributes.Select(pair => KeyValuePair.Create(pair.Name, Fill(pair.Value, scope))));
            if (!char.IsUpper(element.Tag[0]))
                return [Copy(element, element.Tag, [.. element.Attributes.Select(pair => (pair.Name, Fill(pair.Value, scope)))],
                    Inside(element, scope), Fill(element.Text, scope))];

            var part = parts.GetValueOrDefault(element.Tag) ?? throw new FormatException($"no part '{element.Tag}'");
            var values = new Dictionary<string, string>(scope.Values);
            var own = element.Attributes.Select(pair => (pair.Name, Value: Fill(pair.Value, scope))).ToList();
            foreach (var (name, value) in own)
                values[name] = value;
            var inner = new Scope(values, element, scope);
            foreach (var (name, value) in part.Attributes)
                if (name != "name" && element[name] is null)
                    values[name] = Fill(value, inner);
            var body = Inside(part, inner);
            var place = own.Where(static pair => OfGroup.Contains(pair.Name)).ToList();
            return place.Count == 0 || body.Exists(static child => child.Tag == "picture") ? body : [Copy(element, "g", place, body, "")];
        }
        catch (FormatException e)
        {
            Mistakes.Add(new Mistake(element.File, element.Line, e.Message));
            return [];
        }
    }

    private List<Markup> Inside(Markup element, Scope scope) =>
        [.. element.Children.SelectMany(child => Expand(child, scope))];

    private static Markup Copy(Markup element, string tag, IReadOnlyList<(string, string)> attributes, IReadOnlyList<Markup> children, string text) =>
        new() { File = element.File, Line = element.Line, Tag = tag, Attributes = attributes, Children = children, Text = text };

    private IEnumerable<Scope> Each(Markup element, Scope scope)
    {
        if (element["of"] is { } table)
            return rows(table).Select(row => With(scope, row));
        var lists = element.Attributes.Where(static pair => pair.Name != "when").Select(pair => (pair.Name, Values: List(Fill(pair.Value, scope)))).ToList();
        return Enumerable.Range(0, lists.Max(static list => list.Values.Length))
            .Select(i => With(scope, lists.Select(list => KeyValuePair.Create(list.Name, list.Values[i % list.Values.Length]))));
    }

    private static Scope With(Scope scope, IEnumerable<KeyValuePair<string, string>> own)
    {
        var values = new Dictionary<string, string>(scope.Values);
        foreach (var (name, value) in own)
            values[name] = value;
        return scope with { Values = values };
    }

    private static string[] List(string text) => text.Split("..") is [var first, var last]
        ? [.. Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1).Select(static i => $"{i}")]
        : text.Split('|');

    private static bool Holds(string condition, Scope scope)
    {
        if (condition.Split('=') is not [var name, var allowed])
            throw new FormatException($"'{condition}' is no condition");
        var isThere = allowed.Split('|').Contains(scope.Values.GetValueOrDefault(name.TrimEnd('!'), ""));
        return isThere != name.EndsWith('!');
    }

    private static string Fill(string text, Scope scope) => !text.Contains('{') ? text : Value.Replace(text, match =>
    {
        var (name, digits) = (match.Groups[1].Value, match.Groups[2].Value);
        if (scope.Values.TryGetValue(name, out var value) && digits == "")
            return value;
        var number = Formula.Value(name, inner => scope.Values.TryGetValue(inner, out var known)
            ? double.Parse(known, CultureInfo.InvariantCulture) : throw new FormatException($"no value '{inner}'"), NoFormulas);
        return digits == "" ? Math.Round(number, 3).ToString(CultureInfo.InvariantCulture) : number.ToString(digits, CultureInfo.InvariantCulture);
    });
}
