/*
 * Expands the elements of all files into Recipes, starting in the constructor: parts are gathered
 * by name, then Expand walks through the rest and turns to Slot, Each or Part for elements with a
 * meaning of their own. A Scope with the values for names in braces goes down with each call. A
 * picture's attributes are settled at once, but its content only when the recipe is asked for its
 * drawing, so parts and rows are still needed after the constructor has ended.
 */
using Engine;

namespace ContentBuilder.Pictures;

/// <summary>
/// Finds all pictures that the <c>.art</c> files describe, and puts their parts together; <c>content/Art/About.txt</c> says how
/// they are written.
/// </summary>
internal sealed class RecipeBook
{
    /// <summary>Where a part stands, and how it is shown as a whole, is its group's business.</summary>
    private static readonly HashSet<string> OfGroup = ["at", "scale", "turn", "alpha", "blur", "blend", "shadow", "clip", "tint", "haze", "fade"];

    /// <summary>Attributes that hold for all that stands in a scene. A part's own default would quietly undo it.</summary>
    private static readonly HashSet<string> OfScene = ["light", "season", "veil", "costume"];

    private readonly Dictionary<string, Markup> parts = [];
    private readonly Func<string, IEnumerable<Dictionary<string, string>>> rows;

    public RecipeBook(IReadOnlyList<Markup> files, Func<string, IEnumerable<Dictionary<string, string>>> rows, List<Mistake> mistakes)
    {
        this.rows = rows;
        // All parts must be known before anything is expanded, so that a picture can use one from
        // a later file. Of two with the same name the first stays.
        foreach (var part in files.SelectMany(static file => file.Children).Where(static child => child.Tag == "part"))
            if (!parts.TryAdd(part["name"]!, part))
                mistakes.Add(new Mistake(part.File, part.Line, $"there is a part '{part["name"]}' already"));
        foreach (var child in files.SelectMany(static file => file.Children).Where(static child => child.Tag is not ("part" or "colours")))
            try
            {
                // The returned elements are dropped; what counts is that Expand adds to Recipes. A
                // mistake ends only this child, and pictures it had already added stay. Mistakes
                // inside a picture's content come up later, when it is drawn, and not here.
                Expand(child, new Scope([]));
            }
            catch (MarkupException e)
            {
                mistakes.AddRange(e.Mistakes);
            }
    }

    public List<Recipe> Recipes { get; } = [];

    private List<Markup> Expand(Markup element, Scope scope)
    {
        try
        {
            // Comes before the attributes are filled, so an element that is left out may name
            // values that don't exist here.
            if (element["when"] is { } condition && !scope.Holds(condition))
                return [];
            switch (element.Tag)
            {
                case "slot":
                    return Slot(element, scope);
                case "each":
                    // Each is lazy; spreading it here runs it within the try, so that a bad number
                    // in a list still gets its file and line.
                    return [.. Each(element, scope).SelectMany(one => Inside(element, one))];
                case "picture":
                    var own = scope.With(scope.Attributes(element));
                    // The content of the recipe is only put together when it is its turn, beside the others.
                    Recipes.Add(new Recipe(Copy(element, element.Tag, scope.Attributes(element), []), () => Inside(element, own)));
                    return [];
                case var tag when char.IsUpper(tag[0]):
                    return Part(element, scope);
                default:
                    // Unlike those of a picture or a part, the attributes of a plain element don't
                    // become values for its children.
                    return [Copy(element, element.Tag, scope.Attributes(element), Inside(element, scope), scope.Fill(element.Text))];
            }
        }
        catch (FormatException e)
        {
            throw new MarkupException([new Mistake(element.File, element.Line, e.Message)]);
        }
    }

    private List<Markup> Inside(Markup element, Scope scope) => [.. element.Children.SelectMany(child => Expand(child, scope))];

    private List<Markup> Slot(Markup slot, Scope scope)
    {
        if (scope.Slot is null)
            return [];
        // The content was written where the part is used, so it is filled from the scope around
        // the part, plus what slots tell it. Told goes along for slots inside that content: if A's
        // slot sets n=3 and B wraps its own slot in A, what stands inside B sees n as 3 too.
        var told = new Dictionary<string, string>(scope.Told ?? []);
        foreach (var (name, value) in scope.Attributes(slot))
            told[name] = value;
        return Inside(scope.Slot, scope.Around!.With(told) with { Told = told });
    }

    private List<Markup> Part(Markup element, Scope scope)
    {
        var part = parts.GetValueOrDefault(element.Tag) ?? throw new FormatException($"no part '{element.Tag}'");
        var own = scope.Attributes(element);
        // With makes a new dictionary, so the defaults written into it below don't reach the scope
        // around the part.
        var inner = new Scope(scope.With(own).Values, element, scope);
        foreach (var (name, value) in part.Attributes)
            if (name != "name" && element[name] is null)
            {
                // Defaults are filled in their written order, so a later one can use an earlier
                // one. They replace a value of the same name from further out, which is why those
                // of the scene are compared first.
                var otherwise = inner.Fill(value);
                if (OfScene.Contains(name) && scope.Values.TryGetValue(name, out var around) && around != otherwise)
                    throw new FormatException($"{name} is '{around}' around {element.Tag}, whose own default is '{otherwise}': say here which of them holds");
                inner.Values[name] = otherwise;
            }
        var body = Inside(part, inner);
        // The part has its values by now; only placing and effects go on to the group. at="10,20"
        // n="3" leaves a g with at alone. A part's own default for at is just a value inside it
        // and moves nothing.
        own.RemoveAll(static pair => !OfGroup.Contains(pair.Key));
        return own.Count == 0 ? body : [Copy(element, "g", own, body)];
    }

    /// <summary>The same content for each row of a table, or for each value of some lists that are read side by side.</summary>
    private IEnumerable<Scope> Each(Markup element, Scope scope)
    {
        if (element["of"] is { } table)
            return rows(table).Select(scope.With);
        // Values are filled before they are split, so a range may end in a name in braces. The
        // condition is no list and is left out.
        var lists = scope.Attributes(element).Where(static pair => pair.Key != "when").Select(static pair => (pair.Key, Values: List(pair.Value))).ToList();
        // The longest list sets the number of rounds and shorter ones start again: n="1..4" with
        // side="left|right" gives left, right, left, right.
        return Enumerable.Range(0, lists.Max(static list => list.Values.Length))
            .Select(i => scope.With(lists.Select(list => KeyValuePair.Create(list.Key, list.Values[i % list.Values.Length]))));
    }

    /// <summary>
    /// Both ends count: "3..6" gives 3, 4, 5, 6. Numbers lose leading zeros, so "08..10" starts
    /// with 8. Text without a bar is a list of one.
    /// </summary>
    private static string[] List(string text) => text.Split("..") is [var first, var last]
        ? [.. Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1).Select(static i => $"{i}")]
        : text.Split('|');

    /// <summary>
    /// Makes a new element instead of changing the source, since a part's content is expanded anew
    /// for each use. File and line stay those of the source, for later messages.
    /// </summary>
    private static Markup Copy(
        Markup element, string tag, List<KeyValuePair<string, string>> attributes, IReadOnlyList<Markup> children, string text = "") => new()
    {
        File = element.File, Line = element.Line, Tag = tag, Text = text,
        Attributes = [.. attributes.Select(static pair => (pair.Key, pair.Value))], Children = children,
    };
}
