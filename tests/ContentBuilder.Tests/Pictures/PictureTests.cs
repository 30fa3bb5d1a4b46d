/*
 * Writes a small art file into a temporary folder, has the pictures made from it and looks at
 * single pixels, at the mistakes or at the files in the cache. Everything goes through Make, which
 * puts the shared parts on the first line and the content of the test from the second line on. A
 * test that calls it twice keeps the same cache, which is how repeated work is noticed.
 */
using ContentBuilder.Pictures;
using Engine;
using SkiaSharp;
using Xunit;

namespace ContentBuilder.Tests.Pictures;

public sealed class PictureTests : IDisposable
{
    /// <summary>
    /// Dot has a colour that can be set and a slot that tells its content side=right. Hut names a
    /// light of its own, which one of the cases below contradicts from outside.
    /// </summary>
    private const string Parts = """
        <part name="Dot" colour="#FF0000"><box size="10 10" fill="{colour}"/><slot side="right"/></part>
        <part name="Hut" light="day"><box when="light=night" size="9 9" fill="#FFE08A"/></part>
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("pictures").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>What is drawn at a place of a picture of 40 by 40, whose only content is given.</summary>
    [Theory]
    [InlineData("<Dot at='20 20'/>", 25, 25, 0xFFFF0000)]
    [InlineData("<Dot colour='#00FF00'/>", 5, 5, 0xFF00FF00)]
    [InlineData("<each x='0|20' colour='#0000FF|#00FF00'><box at='{x} {x/2}' size='10 10' fill='{colour}'/></each>", 25, 15, 0xFF00FF00)]
    [InlineData("<Dot><box size='9 9' fill='#0000FF' when='side=left'/><box size='9 9' fill='#00FF00' when='side=right'/></Dot>", 5, 5, 0xFF00FF00)]
    [InlineData("<g tint='#808080'><box size='40 40' fill='#FFFFFF'/><box size='10 10' fill='#FFFFFF' tint='none'/></g>", 5, 5, 0xFFFFFFFF)]
    [InlineData("<g whole='yes'><box size='40 40' fill='#FF0000'/><box size='10 10' fill='#000000' blend='outside'/></g>", 5, 5, 0x00000000)]
    [InlineData("<row count='3' step='12 0' pick='#FF0000 #00FF00'><box size='10 10' fill='pick'/></row>", 15, 5, 0xFF00FF00)]
    // Twice as far away as the reach is a third of the size: the wall's upper edge comes down towards the eye.
    [InlineData("<room at='20 20' eye='0' reach='100'><wall z='200'><box at='-30 -30' size='60 60' fill='#FF0000'/></wall></room>", 20, 12, 0xFFFF0000)]
    [InlineData("<room at='20 20' eye='0' reach='100'><wall z='200'><box at='-30 -30' size='60 60' fill='#FF0000'/></wall></room>", 20, 8, 0x00000000)]
    public void Draws(string content, int x, int y, uint colour)
    {
        // With a density of 1, a place in the picture is a pixel of the file. In the case with
        // x='0|20' the second box starts at 20, 10 and so covers 25, 15. In the room the scale is
        // 100 / (100 + 200), a third, so the wall's upper edge lies at 20 - 30 / 3 = 10: row 12 is
        // red and row 8 empty.
        var picture = Make($"<picture path='A' size='40 40' density='1'>{content}</picture>", out var mistakes)["A"];

        Assert.Empty(mistakes);
        using var pixels = SKBitmap.Decode(picture.File);
        // The number holds alpha, red, green and blue in this order, so 0x00000000 is a place
        // where nothing is drawn.
        Assert.Equal((SKColor)colour, pixels.GetPixel(x, y));
    }

    [Fact]
    public void A_piece_of_a_picture_shows_what_lies_there()
    {
        // The piece stands before the picture it is taken from, so the order in the file must not
        // matter. Green starts at 20 from the left; a piece cut from the corner would be empty at
        // 5, 5.
        var pictures = Make("""
            <picture path='Piece' of='Whole' size='10 10' at='20 0' scale='0.5' density='1'/>
            <picture path='Whole' size='40 40' density='2'><box at='20 0' size='20 20' fill='#00FF00'/></picture>
            """, out var mistakes);

        Assert.Empty(mistakes);
        using var pixels = SKBitmap.Decode(pictures["Piece"].File);
        Assert.Equal(new SKColor(0, 255, 0), pixels.GetPixel(5, 5));
    }

    [Theory]
    [InlineData("<picture path='A' size='9 9'><Dott/></picture>", "no part 'Dott'")]
    [InlineData("<picture path='A' size='9 9'><box size='{w}' fill='#FF0000'/></picture>", "no value 'w'")]
    [InlineData("<picture path='A' size='9 9'><box size='9 9' fill='blau'/></picture>", "no colour 'blau'")]
    [InlineData("<each light='night'><picture path='A' size='9 9'><Hut/></picture></each>",
        "light is 'night' around Hut, whose own default is 'day': say here which of them holds")]
    [InlineData("<picture path='A'/>", "needs a size")]
    [InlineData("<picture path='A' of='B' size='9 9'/>", "there is no picture 'B'")]
    [InlineData("<each n='1|2'><picture path='A' size='9 9'/></each>", "there is a picture 'A' already")]
    public void Says_what_is_wrong_and_where(string content, string text)
    {
        Make(content, out var mistakes);

        Assert.Equal(new Mistake("content/Test.art", 2, text), Assert.Single(mistakes));
    }

    [Fact]
    public void Only_pictures_that_change_are_drawn_again()
    {
        // A takes its red from the part Dot, while B writes the same red itself.
        const string Two = "<picture path='A' size='9 9'><Dot/></picture><picture path='B' size='9 9'><box size='9 9' fill='#FF0000'/></picture>";
        Make(Two, out _);
        var before = Directory.GetFiles(Path.Combine(folder, "cache"));

        // Only the colour in the parts is replaced, so A changes and B does not.
        Make(Two, out _, Parts.Replace("#FF0000", "#00FF00"));

        // Compares file names: the changed picture must get a new file, and nothing else may add
        // one.
        Assert.Single(Directory.GetFiles(Path.Combine(folder, "cache")).Except(before));
    }

    private Dictionary<string, Picture> Make(string content, out List<Mistake> mistakes, string parts = Parts)
    {
        // The parts lose their line breaks so that they fill one line, whatever their number; the
        // line numbers in the mistakes rest on this.
        File.WriteAllText(Path.Combine(folder, "Test.art"), $"<art>{parts.ReplaceLineEndings("")}\n{content}</art>");
        mistakes = [];
        // Both steps add to the same list, so a mistake found while reading and one found while
        // drawing reach the test alike.
        return new Atelier(folder, Source.All(folder), mistakes).Make(new Cache(Path.Combine(folder, "cache")), mistakes);
    }
}
