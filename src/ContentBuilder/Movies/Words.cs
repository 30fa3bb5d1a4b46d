using System.Text.RegularExpressions;
using Engine;

namespace ContentBuilder.Movies;

/// <summary>Fills the places of words in what is defined once and used often.</summary>
internal static partial class Words
{
    [GeneratedRegex(@"\$(\w+)")]
    private static partial Regex Place();

    /// <summary>Puts a word in each place like <c>$colour</c>; places for which there is none wait for whoever is around.</summary>
    public static Markup Fill(this Markup element, Func<string, string?> word)
    {
        string Fill(string text) => text.Contains('$') ? Place().Replace(text, place => word(place.Groups[1].Value) ?? place.Value) : text;
        return new Markup
        {
            File = element.File, Line = element.Line, Tag = element.Tag, Text = Fill(element.Text),
            Attributes = [.. element.Attributes.Select(attribute => (attribute.Name, Fill(attribute.Value)))],
            Children = [.. element.Children.Select(child => child.Fill(word))],
        };
    }
}
