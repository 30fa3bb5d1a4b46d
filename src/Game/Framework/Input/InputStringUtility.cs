using System.Text;
using System.Text.RegularExpressions;

namespace Quill;

/// <summary>Cleans what players type of pictographs, which the game's fonts and the server do not know.</summary>
public static partial class InputStringUtility
{
    /// <summary>Whether there is a sign or dingbat, or what a pictograph leaves that was decoded wrongly.</summary>
    public static bool CheckPattern(string str) => Pictographs().IsMatch(str);

    /// <summary>Whether there is anything beyond the basic plane, where most pictographs are.</summary>
    public static bool CheckSurrogate(string str) => str.Any(char.IsSurrogate);

    public static string RemovePattern(string str) =>
        string.Concat(str.Where(static letter => !char.IsSurrogate(letter) && !CheckPattern(letter.ToString())));

    public static string EncodeString(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    [GeneratedRegex(@"[\uFFFD\uD7C9]\uFFFD|[\u2600-\u27BF]")]
    private static partial Regex Pictographs();
}
