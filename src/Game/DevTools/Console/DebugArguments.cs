/*
 * Turns the words of a console command into the objects that DebugApi fits to a command's
 * parameters. CreateArgs judges each word by its form: numbers are parsed, braces lead to
 * CreateList, and the rest goes through ReplaceArg, which looks up the player's state in
 * UserModelManager. ReplaceScriptArgs comes earlier, on a script's whole line, before that is
 * split into words.
 */
namespace BRIO;

/// <summary>Turns the words of a command line into values.</summary>
public static class DebugArguments
{
    private enum ArgType { Int, Long, Text }

    /// <summary>
    /// One value a word: 12 and 12L are numbers, {1,2} and {"a","b"} lists, "a" and a texts. Some texts stand for what the
    /// player has.
    /// </summary>
    public static object[] CreateArgs(IEnumerable<string> list) => [.. list.Select(CreateArg)];

    /// <summary>Puts the arguments of a script in the place of %1, %2 and so on.</summary>
    public static string ReplaceScriptArgs(string cmd, string[] args)
    {
        for (var i = 0; i < args.Length; i++)
            cmd = cmd.Replace($"%{i + 1}", args[i]);
        return cmd;
    }

    /// <summary>
    /// Beyond the range of int a number needs its L: 3000000000 counts as a text, 3000000000L as a
    /// long.
    /// </summary>
    private static ArgType GetArgType(string data) =>
        data is [.., 'l' or 'L'] && long.TryParse(data.AsSpan(..^1), out _) ? ArgType.Long : int.TryParse(data, out _) ? ArgType.Int : ArgType.Text;

    private static object CreateArg(string word)
    {
        // Lines are split at each single blank, so two in a row leave an empty word.
        if (word.Length == 0)
            throw new FormatException("空白がつづいています。");
        return GetArgType(word) switch
        {
            ArgType.Long => ParseLong(word),
            ArgType.Int => int.Parse(word),
            _ when word.Contains('{') || word.Contains('}') => CreateList(word[1..^1]),
            _ when word.Contains('"') => ReplaceArg(word[1..^1]),
            _ => ReplaceArg(word),
        };
    }

    private static object CreateList(string inside)
    {
        // DebugApi makes of this an empty array of whatever type the parameter has.
        if (inside.Length == 0)
            return Array.Empty<int>();
        var elements = inside.Split(',');
        // The first element decides for all, so {1,2L} fails in int.Parse. Of texts, "a","b"
        // becomes "a*b" and is then split into a and b. CardIdList is refused here, as it gives an
        // array and not a text.
        return GetArgType(elements[0]) switch
        {
            ArgType.Int => Array.ConvertAll(elements, int.Parse),
            ArgType.Long => Array.ConvertAll(elements, ParseLong),
            _ => Array.ConvertAll(inside.Replace("\",\"", "*").Split(['*', '"'], StringSplitOptions.RemoveEmptyEntries), static text =>
                ReplaceArg(text) as string ?? throw new FormatException($"{text} はリストの中では使えません。")),
        };
    }

    private static long ParseLong(string word) => long.Parse(word.AsSpan(..^1));

    private static object ReplaceArg(string arg)
    {
        var player = UserModelManager.Instance;
        switch (arg)
        {
            case "UserCode":
                return player.UserCode;
            case "CardIdList":
                return Array.ConvertAll(player.CardList, static card => card.Id);
        }
        // Without a deck, or with no card in a place, the id written is 0.
        var deck = player.LessonDeckList is [var first, ..] ? first.CardList : [];
        for (var i = 0; i < 4; i++)
            arg = arg.Replace($"LessonDeck1_{i + 1:00}", $"{deck.ElementAtOrDefault(i)?.Id ?? 0}");
        return arg;
    }
}
