using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>One font file: finds, measures and shapes glyphs. Its owner lets in one thread at a time.</summary>
internal sealed class Face
{
    private static readonly Feature[] PlainLetters = [Feature.Parse("-liga"), Feature.Parse("-clig")];

    private const uint StyleTable = 'O' << 24 | 'S' << 16 | '/' << 8 | '2';
    private const int BoldEnough = 600;

    private readonly SKFont measuring;
    private readonly Lazy<HarfBuzzSharp.Font> shaping;

    public Face(SKTypeface typeface, int weight)
    {
        Typeface = typeface;
        // The system gives a regular face the name of the weight that was asked for; the file knows better.
        IsTooLight = weight >= BoldEnough && typeface.TryGetTableData(StyleTable, out var table) && (table[4] << 8 | table[5]) < BoldEnough;
        measuring = new SKFont(typeface, typeface.UnitsPerEm) { Hinting = SKFontHinting.None, LinearMetrics = true };
        shaping = new Lazy<HarfBuzzSharp.Font>(OpenForShaping);
    }

    public SKTypeface Typeface { get; }
    /// <summary>Has to be thickened to stand among bold letters.</summary>
    public bool IsTooLight { get; }

    /// <summary>The glyph of a character, 0 when the face has none.</summary>
    public ushort Find(int codepoint) => measuring.GetGlyph(codepoint);

    /// <summary>The width of a glyph in ems.</summary>
    public float Advance(ushort glyph)
    {
        Span<float> width = stackalloc float[1];
        measuring.GetGlyphWidths([glyph], width, default);
        return MathF.Round(width[0]) / Typeface.UnitsPerEm;
    }

    /// <summary>The glyphs that the font's own tables make of a few characters, kerned and with accents in place.</summary>
    public Glyph[] Shape(ReadOnlySpan<char> text, LineRule rule)
    {
        using var buffer = new Buffer();
        buffer.AddUtf16(text);
        buffer.GuessSegmentProperties();
        shaping.Value.Shape(buffer, PlainLetters);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var glyphs = new Glyph[infos.Length];
        float em = Typeface.UnitsPerEm;
        for (var i = 0; i < glyphs.Length; i++)
        {
            glyphs[i] = new Glyph(this, (ushort)infos[i].Codepoint, places[i].XAdvance / em, rule)
            {
                X = places[i].XOffset / em,
                Y = places[i].YOffset / em,
            };
        }
        return glyphs;
    }

    private HarfBuzzSharp.Font OpenForShaping()
    {
        using var data = Typeface.OpenStream(out var index).ToHarfBuzzBlob();
        using var face = new HarfBuzzSharp.Face(data, index) { UnitsPerEm = Typeface.UnitsPerEm };
        var font = new HarfBuzzSharp.Font(face);
        font.SetScale(Typeface.UnitsPerEm, Typeface.UnitsPerEm);
        font.SetFunctionsOpenType();
        return font;
    }
}

/// <summary>One glyph of a face, measured in ems.</summary>
internal sealed record Glyph(Face Face, ushort Id, float Advance, LineRule Rule)
{
    /// <summary>Where it is drawn, seen from the pen; y runs up.</summary>
    public float X { get; init; }
    public float Y { get; init; }
    /// <summary>The glyph's letter if it is one that is kerned, else 0.</summary>
    public char Letter { get; init; }
}
