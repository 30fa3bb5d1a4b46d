using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>The part that a character can play at the edges of a line, and how it takes its room.</summary>
[Flags]
internal enum LineRule : ushort
{
    None = 0,
    NotFirst = 1,
    NotLast = 2,
    /// <summary>Keeps together with neighbours of the same kind: Latin words, numbers.</summary>
    Word = 4,
    Space = 8,
    BreakAfter = 16,
    NewLine = 32,
    /// <summary>Takes no room and is not drawn.</summary>
    Invisible = 64,
    /// <summary>May belong to the character before it: accents, variants, joined emoji.</summary>
    Joins = 128,
    /// <summary>Full-width punctuation of which one half is empty.</summary>
    HalfEmpty = 256,
    Hiragana = 512,
    /// <summary>A phrase may end with it.</summary>
    Ending = 1024,
    /// <summary>Ends what was said before it, and begins what is said after a pause.</summary>
    Silence = 2048,
}

internal static class LineRules
{
    // Japanese rules (kinsoku): what may not begin a line, and what may not end one.
    private const string NotFirst =
        "ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶーゝゞヽヾ々〻゛゜〜～・：；！？‼⁇⁈⁉…‥—―％‰°℃′″♪♫♡♥"
        + "｡､･｣ｰﾞﾟｧｨｩｪｫｬｭｮｯ!?,.:;%)]}’”»";
    private const string NotLast = "￥＄￡＃№×([{$¥£#‘“«｢";
    private const string Closing = "、。，．」』）］｝〕〉》】〟｠";
    private const string Opening = "「『（［｛〔〈《【〝｟";
    private const string Pauses = "、。，．！？…♪";
    // These characters begin a word, or stand within one.
    private const string NeverEnding = "おごぁぃぅぇぉっゃゅょゎゕゖ";

    public static LineRule Of(Rune rune)
    {
        if (rune.Value == '\n')
            return LineRule.NewLine | LineRule.Invisible;
        if (rune.Value == 0x200B)
            return LineRule.BreakAfter | LineRule.Invisible;
        if (rune.Value == 0xA0)
            return LineRule.Word | LineRule.NotFirst | LineRule.NotLast;
        var category = Rune.GetUnicodeCategory(rune);
        if (category == UnicodeCategory.SpaceSeparator || rune.Value == '\t')
            return LineRule.Space | LineRule.NotFirst | (rune.Value == '　' ? LineRule.Ending : 0);
        if (category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.SpacingCombiningMark
            || rune.Value is 0x200D or (>= 0x1F3FB and <= 0x1F3FF) or (>= 0x1F1E6 and <= 0x1F1FF))
            return LineRule.Joins | (rune.Value is 0x200D or (>= 0xFE00 and <= 0xFE0F) ? LineRule.Invisible : 0);
        if (category is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate)
            return LineRule.Invisible | LineRule.NotFirst;

        var rule = rune.Value is < 0x2014 and not ('×' or '°') or (>= 0x2018 and <= 0x201F) ? LineRule.Word : 0;
        if (!rune.IsBmp)
            return rule;
        var letter = (char)rune.Value;
        if (letter is >= 'ぁ' and <= 'ゖ')
            rule |= NeverEnding.Contains(letter) ? LineRule.Hiragana : LineRule.Hiragana | LineRule.Ending;
        if (Pauses.Contains(letter))
            rule |= LineRule.Ending;
        if (letter == '…')
            rule |= LineRule.Silence;
        if (Closing.Contains(letter))
            return rule | LineRule.NotFirst | LineRule.HalfEmpty;
        if (Opening.Contains(letter))
            return LineRule.NotLast | LineRule.HalfEmpty;
        if (NotFirst.Contains(letter))
            rule |= LineRule.NotFirst;
        if (NotLast.Contains(letter))
            rule |= LineRule.NotLast;
        return rule;
    }

    public static bool CanBreak(LineRule before, LineRule after) =>
        (before & LineRule.BreakAfter) != 0
        || (after & LineRule.Silence) != 0 && (before & LineRule.Silence) == 0 && IsPause(before)
        || (after & LineRule.NotFirst) == 0 && (before & LineRule.NotLast) == 0 && (before & after & LineRule.Word) == 0;

    /// <summary>After a pause, and where small words end and the next large one begins: これ|持って.</summary>
    public static bool EndsPhrase(LineRule before, LineRule after) =>
        (before & LineRule.Ending) != 0 && (before & after & LineRule.Hiragana) == 0;

    /// <summary>Whether a line that ended here would keep the first letter of a word: お|やつ.</summary>
    public static bool TearsWord(LineRule before, LineRule after) =>
        (before & (LineRule.Hiragana | LineRule.Ending)) == LineRule.Hiragana && (after & LineRule.Hiragana) != 0;

    /// <summary>A pause ends what is said before it: 、 and 。, not the small words.</summary>
    public static bool IsPause(LineRule rule) => (rule & (LineRule.Ending | LineRule.Hiragana)) == LineRule.Ending;

    /// <summary>The empty halves of neighbouring punctuation, as in 」「 or 。」, count once.</summary>
    public static bool Overlaps(LineRule before, LineRule after) =>
        (before & after & LineRule.HalfEmpty) != 0
        && ((before & LineRule.NotFirst) != 0 || (after & LineRule.NotLast) != 0);
}
