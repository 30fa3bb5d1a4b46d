using System.Text.RegularExpressions;

namespace ContentBuilder.Sound;

/// <summary>One beat of spoken Japanese.</summary>
/// <param name="Vowel">a, i, u, e or o; N for ん; Q for the silence of っ; H for a sigh.</param>
/// <param name="High">Whether it lies in the high part of its word's melody.</param>
/// <param name="End">The sign behind the beat: nothing, a blank, or the sign that ends its phrase.</param>
/// <param name="Delivery">The name of how it is said.</param>
internal readonly record struct Mora(string Consonant, char Vowel, bool High, char End = '\0', string Delivery = Delivery.Plain)
{
    /// <summary>Goes on from the beat before without a new attack.</summary>
    public bool IsLong => Consonant == "-";
}

/// <summary>
/// Reads what is said. A blank starts a new word, and <c>'</c> stands where the voice falls within one. Words in small Latin letters
/// tell how those behind them are said: see <see cref="Delivery"/>.
/// </summary>
internal static partial class Kana
{
    private const string Signs = """
        あa いi うu えe おo かka きki くku けke こko がga ぎgi ぐgu げge ごgo さsa しshi すsu せse そso ざza じji ずzu ぜze ぞzo
        たta ちchi つtsu てte とto だda ぢji づzu でde どdo なna にni ぬnu ねne のno はha ひhyi ふfu へhe ほho ばba びbi ぶbu べbe ぼbo
        ぱpa ぴpi ぷpu ぺpe ぽpo まma みmi むmu めme もmo やya ゆyu よyo らra りri るru れre ろro わwa をo んN っQ
        """;

    private static readonly Dictionary<char, string> Sounds =
        Signs.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).ToDictionary(static sign => sign[0], static sign => sign[1..]);

    private const string Ends = " 　、。！？…♪";
    private const string Small = "ゃゅょぁぃぅぇぉ";
    private const string SmallVowels = "auoaiueo";

    /// <summary>は and へ behind a word are spoken わ and え, but not in あはは and えへへ.</summary>
    [GeneratedRegex(@"(?<=\w'?)((?<!(?<![\w'])あ?は*)は|(?<!(?<![\w'])え?へ*)へ)(?![\w'])")]
    private static partial Regex Particle();

    /// <exception cref="FormatException">Names a sign that nobody can say.</exception>
    public static List<Mora> Read(string text)
    {
        var morae = new List<Mora>();
        var delivery = Delivery.Plain;
        int word = 0, fall = -1;
        var said = Particle().Replace(text, static written => written.Value == "は" ? "わ" : "え");
        for (var i = 0; i < said.Length; i++)
        {
            var sign = said[i];
            // Katakana lie 96 signs behind hiragana.
            var kana = sign is >= 'ァ' and <= 'ヶ' ? (char)(sign - 96) : sign;
            if (char.IsAsciiLetterLower(sign))
            {
                var name = string.Concat(said.Skip(i).TakeWhile(char.IsAsciiLetterLower));
                i += name.Length - 1;
                if (name == Delivery.Sigh)
                    morae.Add(new Mora("", 'H', false, '、'));
                else
                    delivery = Delivery.IsKnown(name) ? name : throw new FormatException($"nobody knows how to '{name}'");
                word = morae.Count;
            }
            else if (kana == '\'')
                fall = morae.Count - 1;
            else if (kana is 'ー' or '〜' && morae.Count > 0)
                morae.Add(new Mora("-", morae[^1].Vowel, false));
            else if (Small.IndexOf(kana) is >= 0 and var small && morae.Count > 0)
                Soften(morae, small);
            else if (Sounds.TryGetValue(kana, out var sound))
                Add(morae, sound, isFirst: morae.Count == word);
            else if (!Ends.Contains(sign))
                throw new FormatException($"'{sign}' cannot be said");
            else if (morae.Count > word)
            {
                EndWord(morae, word, fall, sign is ' ' or '　' ? ' ' : sign, delivery);
                (word, fall) = (morae.Count, -1);
            }
            else if (morae.Count > 0 && morae[^1].End == ' ')
                morae[^1] = morae[^1] with { End = sign };
        }
        if (morae.Count > word)
            EndWord(morae, word, fall, '。', delivery);
        return morae;
    }

    /// <summary>おう and えい are long vowels.</summary>
    private static void Add(List<Mora> morae, string sound, bool isFirst)
    {
        var before = isFirst ? '\0' : morae[^1].Vowel;
        var goesOn = (sound == "u" && before == 'o') || (sound == "i" && before == 'e');
        morae.Add(goesOn ? new Mora("-", before, false) : new Mora(sound[..^1], sound[^1], false));
    }

    /// <summary>きゃ, ファ: a small sign takes the place of the vowel.</summary>
    private static void Soften(List<Mora> morae, int small)
    {
        var mora = morae[^1];
        var hard = mora.Consonant is not ("sh" or "ch" or "j" or "hy" or "");
        morae[^1] = mora with { Consonant = small < 3 && hard ? mora.Consonant + "y" : mora.Consonant, Vowel = SmallVowels[small] };
    }

    /// <summary>A word rises after its first beat and stays up until its fall; one that falls at once starts high.</summary>
    private static void EndWord(List<Mora> morae, int word, int fall, char end, string delivery)
    {
        var last = fall < 0 ? morae.Count - 1 : fall;
        if (IsLaughter(morae[word..]))
            delivery = Delivery.Laugh;
        for (var i = word; i < morae.Count; i++)
            morae[i] = morae[i] with { High = i <= last && (i > word || last == word), Delivery = delivery };
        morae[^1] = morae[^1] with { End = end };
    }

    /// <summary>あはは, えへへ and ふふ, but not はは, who is a mother.</summary>
    private static bool IsLaughter(List<Mora> word)
    {
        var breaths = word is [{ Consonant: "" }, ..] ? word[1..] : word;
        return breaths is [{ Consonant: "h" or "f" } first, _, ..] && (word.Count > 2 || first.Vowel != 'a')
            && breaths.Skip(1).All(mora => mora.IsLong || mora.Vowel == 'Q' || (mora.Consonant, mora.Vowel) == (first.Consonant, first.Vowel))
            && breaths.Count(static mora => mora.Consonant is "h" or "f") > 1;
    }
}
