using System.Globalization;
using System.Text.RegularExpressions;
using ContentBuilder.Master;
using Engine;

namespace ContentBuilder.Pictures;

/// <summary>Values for the names in braces at one place of a recipe.</summary>
/// <param name="Values">By name; those of parts further out hold as well.</param>
/// <param name="Slot">The element whose content the part's slot takes, written in the scope around it.</param>
/// <param name="Told">Values that slots on the way have set for the parts further out.</param>
internal sealed partial record Scope(Dictionary<string, string> Values, Markup? Slot = null, Scope? Around = null, Dictionary<string, string>? Told = null)
{
    private static readonly Dictionary<string, Formula.Named> NoFormulas = [];

    [GeneratedRegex(@"\{([^{}:]+)(?::(0+))?\}")]
    private static partial Regex Brace { get; }

    public Scope With(IEnumerable<KeyValuePair<string, string>> own)
    {
        var values = new Dictionary<string, string>(Values);
        foreach (var (name, value) in own)
            values[name] = value;
        return this with { Values = values };
    }

    /// <summary>All attributes of an element, with their values put in.</summary>
    public List<KeyValuePair<string, string>> Attributes(Markup element) =>
        [.. element.Attributes.Select(pair => KeyValuePair.Create(pair.Name, Fill(pair.Value)))];

    public string Fill(string text) => !text.Contains('{') ? text : Brace.Replace(text, match =>
    {
        var (name, digits) = (match.Groups[1].Value, match.Groups[2].Value);
        if (Values.TryGetValue(name, out var value) && digits == "")
            return value;
        var number = Formula.Value(name, inner => Values.TryGetValue(inner, out var known)
            ? double.Parse(known, CultureInfo.InvariantCulture) : throw new FormatException($"no value '{inner}'"), NoFormulas);
        return digits == "" ? Math.Round(number, 3).ToString(CultureInfo.InvariantCulture) : number.ToString(digits, CultureInfo.InvariantCulture);
    });

    /// <summary>Whether a condition like <c>light=night|evening</c> or <c>n!=3</c> is true here.</summary>
    public bool Holds(string condition)
    {
        if (condition.Split('=') is not [var name, var allowed])
            throw new FormatException($"'{condition}' is no condition");
        var isThere = Fill(allowed).Split('|').Contains(Values.GetValueOrDefault(name.TrimEnd('!'), ""));
        return isThere != name.EndsWith('!');
    }
}
