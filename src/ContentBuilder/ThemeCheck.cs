/*
 * Looks in all markup for attributes that repeat a theme's named value; the names are gathered at
 * once, the mistakes only as the result is enumerated.
 */
using Engine;

namespace ContentBuilder;

/// <summary>Points at colours and sizes that are written out although the theme has a name for them.</summary>
internal static class ThemeCheck
{
    public static IEnumerable<Mistake> Run(IReadOnlyCollection<Markup> files)
    {
        var named = files.Where(static file => file.Tag == "theme").SelectMany(static theme => theme.Children).Where(Assets.IsNamedValue).ToList();
        // An entry tagged color with #13A0A1 matches backgroundColor="#13A0A1", but no attribute
        // ending otherwise. Values must agree to the letter, and two names for one value give two
        // mistakes.
        return from element in files.SelectMany(Below)
               where !named.Contains(element)
               from attribute in element.Attributes
               from entry in named
               where attribute.Value == entry["value"] && attribute.Name.EndsWith(entry.Tag, StringComparison.OrdinalIgnoreCase)
               let text = $"{attribute.Name}=\"{attribute.Value}\" has a name in the theme: {entry["name"]}"
               select new Mistake(element.File, element.Line, text);
    }

    private static IEnumerable<Markup> Below(Markup element) => element.Children.SelectMany(Below).Prepend(element);
}
