/*
 * Gathers glyphs with Add and packs those of one ink into a text blob with Build. Build leaves the
 * list as it is, so it can be called once for each ink; Clear must follow before the next text,
 * because the whole thread shares one list.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Collects placed glyphs and turns them into one native run for each colour. Each thread has its own.</summary>
internal sealed class GlyphWriter
{
    private record struct Placed(Face Face, ushort Id, int Ink, float Size, SKPoint Place);

    /// <summary>
    /// Filled in by Current and not by an initializer, which would run for one thread only.
    /// </summary>
    [ThreadStatic]
    private static GlyphWriter? current;

    private readonly SKTextBlobBuilder builder = new();
    private readonly SKFont font = new()
    {
        Subpixel = true,
        LinearMetrics = true,
        Hinting = SKFontHinting.None,
        Edging = SKFontEdging.Antialias,
    };
    private Placed[] glyphs = new Placed[64];
    private int count;

    public static GlyphWriter Current => current ??= new GlyphWriter();

    public void Add(Glyph glyph, float size, int ink, float x, float baseline)
    {
        if (count == glyphs.Length)
            Array.Resize(ref glyphs, count * 2);
        // Offsets are in ems and y runs up, so it is subtracted: 0.31 at size 20 lifts a baseline
        // of 100 to 93.8.
        glyphs[count++] = new Placed(glyph.Face, glyph.Id, ink, size, new SKPoint(x + glyph.X * size, baseline - glyph.Y * size));
    }

    /// <summary>The glyphs of one colour, or null when there are none.</summary>
    public SKTextBlob? Build(int ink)
    {
        var isEmpty = true;
        for (var i = 0; i < count;)
        {
            var first = glyphs[i];
            var start = i++;
            if (first.Ink != ink)
                continue;
            // A run has one font and size, so it ends where the ink, face or size changes.
            while (i < count && glyphs[i].Ink == ink && glyphs[i].Face == first.Face && glyphs[i].Size == first.Size)
                i++;
            font.Typeface = first.Face.Typeface;
            font.Size = first.Size;
            font.Embolden = first.Face.IsTooLight;
            var run = builder.AllocateRawPositionedRun(font, i - start);
            for (var j = start; j < i; j++)
            {
                run.Glyphs[j - start] = glyphs[j].Id;
                run.Positions[j - start] = glyphs[j].Place;
            }
            isEmpty = false;
        }
        return isEmpty ? null : builder.Build();
    }

    public void Clear() => count = 0;
}
