/*
 * Supplies the glyphs of one weight and keeps each one it makes. The indexer reads the pages
 * without a lock and falls back to Find, which makes missing glyphs under the gate. Make tries the
 * main face, then a narrow glyph widened to full width, then the signs, then a typeface of the
 * system. Kerning and Cluster shape text under the same gate, because a Face admits one thread at
 * a time.
 */
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>One weight of the interface's typeface, with faces that fill its gaps. All threads share what it has measured.</summary>
internal sealed class Font
{
    private const int FirstEmoji = 0x1F000;
    private const char FirstKerned = '!', LastKerned = '~';
    /// <summary>
    /// From '!' (33) to '~' (126) there are 94 letters, so the kerning table holds 94 × 94 = 8836
    /// numbers.
    /// </summary>
    private const int Kerned = LastKerned - FirstKerned + 1;

    private static readonly string[] Japanese = ["ja"];
    /// <summary>
    /// Entry 0 is weight 100 and entry 8 is weight 900. Lazy opens each once, even when several
    /// threads ask together.
    /// </summary>
    private static readonly Lazy<Font>[] Weights =
        [.. Enumerable.Range(1, 9).Select(weight => new Lazy<Font>(() => new Font(weight * 100)))];

    private readonly Lock gate = new();
    private readonly SKFontStyle style;
    private readonly Face main;
    private readonly Lazy<Face> signs;
    /// <summary>
    /// Keyed by the native handle, so that characters matched to the same typeface share one Face.
    /// Touched only under the gate.
    /// </summary>
    private readonly Dictionary<nint, Face> others = [];
    /// <summary>
    /// 0x1100 pages of 256 cover code points up to 0x10FFFF; U+2026 is entry 0x26 of page 0x20. A
    /// page is created when its first glyph is needed.
    /// </summary>
    private readonly Glyph?[]?[] pages = new Glyph?[0x1100][];
    private readonly Dictionary<string, Glyph[]> clusters = [];
    private readonly float[] kerning = new float[Kerned * Kerned];

    private Font(int weight)
    {
        style = new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        main = Open(FontFiles.Open(weight));
        signs = new Lazy<Face>(() => Open(FontFiles.OpenSigns()));
        // NaN marks a pair not yet measured; 0 could not, being a valid distance.
        Array.Fill(kerning, float.NaN);
    }

    private Face Open(Stream file)
    {
        using (file)
            return new Face(SKTypeface.FromData(SKData.Create(file)), style.Weight);
    }

    /// <summary>
    /// Rounds down to a hundred and clamps: 450 gives entry 3, weight 400.
    /// </summary>
    public static Font Of(FontWeight weight) => Weights[Math.Clamp((int)weight / 100, 1, 9) - 1].Value;

    /// <summary>
    /// A stored glyph is never replaced, so a reader without the lock finds either null or the
    /// final one.
    /// </summary>
    public Glyph this[int codepoint] => pages[codepoint >> 8]?[codepoint & 0xFF] ?? Find(codepoint);

    /// <summary>The distance that two neighbouring letters move together, in ems.</summary>
    public float Kerning(Glyph left, Glyph right)
    {
        if (left.Letter == 0 || right.Letter == 0)
            return LineRules.Overlaps(left.Rule, right.Rule) ? -0.5f : 0;
        // The left letter picks the row: for "AV" the index is 32 × 94 + 53 = 3061.
        ref var known = ref kerning[(left.Letter - FirstKerned) * Kerned + right.Letter - FirstKerned];
        if (float.IsNaN(known))
        {
            lock (gate)
            {
                var pair = main.Shape([left.Letter, right.Letter], LineRule.None);
                // The shaped advance of the left glyph includes the kerning, so taking off its
                // plain advance leaves the distance: 0.62 - 0.65 = -0.03. If the two letters do
                // not come out as two glyphs, 0 is stored.
                known = pair.Length == 2 ? pair[0].Advance - left.Advance : 0;
            }
        }
        return known;
    }

    /// <summary>Glyphs of several characters that are read as one: accents, variants, joined emoji.</summary>
    public Glyph[] Cluster(ReadOnlySpan<char> text)
    {
        lock (gate)
        {
            // Looks up by the span itself, so a string is made only when a new cluster is stored.
            var known = clusters.GetAlternateLookup<ReadOnlySpan<char>>();
            if (known.TryGetValue(text, out var glyphs))
                return glyphs;
            Rune.DecodeFromUtf16(text, out var first, out _);
            // May enter the gate again through Find; Lock lets the thread that holds it do so.
            var start = this[first.Value];
            glyphs = start.Face.Shape(text, start.Rule);
            // Characters that the face cannot join to the first one are left out.
            return known[text] = [glyphs[0], .. glyphs[1..].Where(glyph => glyph.Id != 0)];
        }
    }

    private Glyph Find(int codepoint)
    {
        lock (gate)
        {
            var page = pages[codepoint >> 8] ??= new Glyph?[256];
            // Checks again inside the lock, so a thread that had to wait takes the glyph made
            // meanwhile.
            return page[codepoint & 0xFF] ??= Make(codepoint);
        }
    }

    private Glyph Make(int codepoint)
    {
        // Half of a surrogate pair is no valid Rune and becomes an invisible glyph without width.
        var rule = Rune.IsValid(codepoint) ? LineRules.Of(new Rune(codepoint)) : LineRule.Invisible;
        if ((rule & LineRule.Invisible) != 0)
            return new Glyph(main, 0, 0, rule);
        if (main.Find(codepoint) is > 0 and var id)
        {
            return new Glyph(main, id, main.Advance(id), rule)
            {
                Letter = codepoint is >= FirstKerned and <= LastKerned ? (char)codepoint : '\0',
                // Japanese dots stand at half height, the face's own on the baseline.
                Y = codepoint == '…' ? 0.31f : 0,
            };
        }
        return FullWidth(codepoint, rule) ?? FromOtherFace(codepoint, rule) ?? new Glyph(main, 0, main.Advance(0), rule);
    }

    /// <summary>Full-width letters and signs that the face lacks, made of its narrow ones.</summary>
    private Glyph? FullWidth(int codepoint, LineRule rule)
    {
        // The block runs parallel to ASCII: 'Ａ' is 0xFF21, and 0x21 + 0x20 gives 0x41, 'A'.
        var narrow = codepoint switch
        {
            '～' => '〜',
            '￥' => '¥',
            > 0xFF00 and < 0xFF5E => codepoint - 0xFF00 + ' ',
            _ => 0,
        };
        if (narrow == 0 || main.Find(narrow) is not (> 0 and var id))
            return null;
        var room = 1 - main.Advance(id);
        // With a narrow advance of 0.6 the room is 0.4: most glyphs start at 0.2, in the middle.
        // Half-empty ones go to the right edge (0.4) if they are NotLast, else to the left (0).
        var place = (rule & LineRule.HalfEmpty) == 0 ? room / 2 : (rule & LineRule.NotLast) != 0 ? room : 0;
        return new Glyph(main, id, 1, rule) { X = place };
    }

    private Glyph? FromOtherFace(int codepoint, LineRule rule)
    {
        if (signs.Value.Find(codepoint) is > 0 and var sign)
            return new Glyph(signs.Value, sign, signs.Value.Advance(sign), rule);
        // The language makes the system prefer Japanese forms for characters that several
        // languages share.
        var typeface = SKFontManager.Default.MatchCharacter(codepoint >= FirstEmoji ? "emoji" : null, style, Japanese, codepoint);
        if (typeface is null)
            return null;
        if (!others.TryGetValue(typeface.Handle, out var face))
            others[typeface.Handle] = face = new Face(typeface, style.Weight);
        var id = face.Find(codepoint);
        return id == 0 ? null : new Glyph(face, id, face.Advance(id), rule);
    }
}
