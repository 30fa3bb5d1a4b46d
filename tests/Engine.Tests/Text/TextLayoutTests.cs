/*
 * Checks how text is broken into lines, measured, aligned, shrunk and mapped to cursor positions.
 * A test hands text and style to `Set`, then a box to `Fit`, and reads lines, sizes or carets
 * afterwards; `PreferredWidth` can be read after `Set` alone. The helpers at the end do this on
 * the shared `layout`, so each call replaces the text of the call before, and its result stays
 * there for further checks. xUnit builds a new instance for each test, so nothing carries over
 * from one test to the next.
 */
using Xunit;

namespace Engine.Tests.Text;

public sealed class TextLayoutTests : IDisposable
{
    private static readonly TextStyle Ten = new() { Size = 10, LineHeight = 1.5f };

    private readonly TextLayout layout = new();

    public void Dispose() => layout.Dispose();

    /// <summary>
    /// The number counts full-width letters, and a bar marks a break. In `あいう、えお` at 3 the comma
    /// may not begin a line, so `う` goes down with it. At 2.5 `あい、` still fits, since a comma at
    /// the end needs just half its width. Wide spaces hang over the edge, and a last newline opens
    /// one more, empty line. The empty text cannot tell no line from one empty line, as both join
    /// to an empty string.
    /// </summary>
    [Theory]
    [InlineData("あいうえお", 3, "あいう|えお")]
    [InlineData("あいう、えお", 3, "あい|う、え|お")]
    [InlineData("あい、うえお", 2.5f, "あい、|うえ|お")]
    [InlineData("あいカップ", 3, "あい|カップ")]
    [InlineData("ああ「いい」", 3.5f, "ああ|「いい」")]
    [InlineData("です……ね", 3, "で|す……|ね")]
    [InlineData("楽しみです♪", 5, "楽しみで|す♪")]
    [InlineData("ああwordああ", 4, "ああ|wordあ|あ")]
    [InlineData("a word or two", 3, "a |word |or |two")]
    [InlineData("価格￥12", 3, "価格|￥12")]
    [InlineData("なが\u200Bい\u200B名前", 3, "なが\u200Bい\u200B|名前")]
    [InlineData("ww\u200Bww", 2, "ww\u200B|ww")]
    [InlineData("ーーーー", 3, "ーーー|ー")]
    [InlineData("あ\n\nい\n", 3, "あ\n|\n|い\n|")]
    [InlineData("字　　字", 2, "字　　|字")]
    [InlineData("", 3, "")]
    public void Lines_break_where_Japanese_and_Latin_allow_it(string text, float letters, string expected) =>
        Assert.Equal(expected, Lines(text, Ten with { Literal = true }, letters * 10));

    /// <summary>
    /// Without `Literal`, a line may end early so that a phrase stays whole, provided the number of
    /// lines stays the same. Sixteen letters at 11 need two lines anyway, so the first may stop
    /// after eight, before `練習`. Nine letters at 3 fill three lines completely, so there the words
    /// are split.
    /// </summary>
    [Theory]
    [InlineData("毎日えらいじゃん。ほら、これ持ってって。", 16, "毎日えらいじゃん。ほら、これ|持ってって。")]
    [InlineData("わたしも、開ける練習してました！", 11, "わたしも、開ける|練習してました！")]
    [InlineData("プレゼントボックスに送られました", 14, "プレゼントボックスに|送られました")]
    [InlineData("みんなで、お茶にしましょう", 6, "みんなで、|お茶にし|ましょう")]
    [InlineData("とてもとてもとてもとても大きなカタカナノコトバ", 22, "とてもとてもとてもとても大きなカタカナノ|コトバ")]
    [InlineData("いちばん後ろの席って、どう聞こえるんでしょう。", 21, "いちばん後ろの席って、どう聞こえるん|でしょう。")]
    [InlineData("置いてへんで。…うちのおやつ", 9, "置いてへんで。|…うちのおやつ")]
    [InlineData("くるみ、選ばれちゃったー！", 10, "くるみ、選ばれ|ちゃったー！")]
    [InlineData("冷蔵庫にのこっていたきのうのおやつ", 15, "冷蔵庫にのこっていたきのうの|おやつ")]
    [InlineData("食べたら、きのうのおやつになるよね？", 10, "食べたら、きのうの|おやつになるよね？")]
    [InlineData("終わるもんから先に見る。　ダンスも棚もいっしょや！", 14, "終わるもんから先に見る。　|ダンスも棚もいっしょや！")]
    [InlineData("まだ発声練習中です", 3, "まだ発|声練習|中です")]
    public void Lines_end_with_a_phrase_where_that_costs_no_line_more(string text, float letters, string expected) =>
        Assert.Equal(expected, Lines(text, Ten, letters * 10));

    [Fact]
    public void A_text_stays_in_one_line_at_its_preferred_width()
    {
        foreach (var text in new[] { "LV.45", "AVATAR、「はい」。", "小鳥遊<style=S3P4>たかなし</style>", "字間", "end " })
        {
            // Uneven size and spacing give widths that are not whole numbers. A rounding
            // difference between measuring and breaking would then push the last letter into a
            // second line.
            var style = Ten with { LetterSpacing = 1.7f, Size = 23.3f };
            layout.Set(text, style);
            layout.Fit(layout.PreferredWidth);
            Assert.Equal(1, layout.Lines.Length);
            Assert.Equal(layout.PreferredWidth, layout.Width, 0.02f);
        }
    }

    /// <summary>
    /// With size 10, `&lt;size=20&gt;` makes one letter count as two, so `あい` becomes 30 wide.
    /// Neighbouring brackets and stops close up: seven characters take the room of six. In the
    /// `style` tags S counts the letters before the tag that the reading belongs to, and P the
    /// letters of the reading. Four of them widen a single letter from 10 to 20, while one over two
    /// letters adds nothing.
    /// </summary>
    [Theory]
    [InlineData("か\u3099", "が")]
    [InlineData("e\u0301", "é")]
    [InlineData("あ\u200Bい\uFEFF", "あい")]
    [InlineData("１００％", "漢漢漢漢")]
    [InlineData("「あ」「い。」", "漢漢漢漢漢漢")]
    [InlineData("あ<size=20>い</size>", "あいう")]
    [InlineData("字<style=S1P4>じじじじ</style>", "漢字")]
    [InlineData("漢字<style=S2P1>じ</style>", "漢字")]
    public void Texts_of_the_same_width(string text, string other) => Assert.Equal(Width(other), Width(text), 0.01f);

    [Fact]
    public void Latin_letters_are_kerned() => Assert.True(Width("LV.") < Width("L") + Width("V") + Width("."));

    [Fact]
    public void Line_heights_follow_the_letters_and_readings_in_them()
    {
        // Size 20 gives 30, an empty line keeps the 15 of the base style, and a reading adds 5 to
        // its line.
        layout.Set("あ<size=20>い\nう</size>\n\n漢字<style=S2P2>かじ</style>", Ten);
        layout.Fit(30);
        Assert.Equal([30, 30, 15, 20], layout.Lines.ToArray().Select(line => line.Height));
        // At 15 the size 20 letter is wider than the box and still gets a line to itself. The two
        // letters under the reading part, and both lines keep the extra 5, which makes 15 + 30 +
        // 30 + 15 + 20 + 20 = 130.
        layout.Fit(15);
        Assert.Equal([15, 30, 30, 15, 20, 20], layout.Lines.ToArray().Select(line => line.Height));
        Assert.Equal(130, layout.Height);
    }

    [Fact]
    public void A_text_that_is_too_large_is_cut_or_set_smaller()
    {
        const string text = "あいうえおかきくけこ";
        // A height of 30 holds two lines. The second has room for four letters and gives one place
        // to the dots, which are not part of the line's range in the text; `IsCut` tells of them.
        Assert.Equal("あいうえ|おかき", Lines(text, Ten with { Overflow = TextOverflow.Ellipsis }, 40, 30));
        Assert.True(layout.Lines[1].IsCut);
        Assert.Equal("あいう", Lines(text, Ten with { Overflow = TextOverflow.Ellipsis, Wrap = false }, 40));

        // Ten letters would fit 72 at size 7.2, but the width of 70 shows that the size went down
        // to 7.
        Assert.Equal(text, Lines(text, Ten with { Overflow = TextOverflow.Shrink, Wrap = false, MinSize = 2 }, 72));
        Assert.Equal(70, layout.Width, 0.01f);
        // At the smallest size, 9, there are 72 / 9 = 8 places: seven letters and the dots. So a
        // text that may shrink no further is cut.
        Assert.Equal("あいうえおかき", Lines(text, Ten with { Overflow = TextOverflow.Shrink, Wrap = false, MinSize = 9 }, 72));
    }

    /// <summary>Here the first line ends before the last place where it could.</summary>
    [Theory]
    [InlineData("カップつ。おlongerwords優", 70)]
    [InlineData("でおでつや…おlongerwordsおつ！", 90)]
    public void Each_line_is_as_wide_as_its_letters(string text, float width)
    {
        layout.Set(text, Ten);
        layout.Fit(width);
        // The slices are measured in a second layout, because `Set` on the shared one would
        // replace the lines that the loop is reading.
        using var alone = new TextLayout();
        foreach (var line in layout.Lines)
        {
            alone.Set(text[line.Start..line.End], Ten with { Wrap = false });
            alone.Fit();
            Assert.Equal(alone.Width, line.Width, 0.01f);
        }
    }

    [Fact]
    public void Alignment_places_lines_in_the_box()
    {
        layout.Set("あああ\nあ", Ten with { Align = HorizontalAlign.Center, VerticalAlign = VerticalAlign.Bottom });
        // Margins may leave no room at all.
        layout.Fit(-5, 100);
        // A line wider than its box starts at 0 instead of being centred to a negative place.
        Assert.Equal(0, layout.Lines[0].X, 0.1);
        layout.Fit(50, 100);
        // Centred: (50 - 30) / 2 = 10 and (50 - 10) / 2 = 20. At the bottom, two lines of 15 begin
        // at 100 - 30 = 70.
        Assert.Equal([(10, 70), (20, 85)], layout.Lines.ToArray().Select(line => (line.X, line.Top)));
    }

    [Fact]
    public void A_cursor_stands_at_every_character_and_is_found_there_again()
    {
        const string text = "あいうか\u3099𠮷え\n\nxyz";
        layout.Set(text, Ten with { Literal = true });
        layout.Fit(30);
        // The second half of a pair, and a mark on a letter, are no places of their own.
        foreach (var index in Enumerable.Range(0, text.Length + 1).Except([4, 6]))
        {
            var caret = layout.CaretAt(index);
            // The point lies a little right of the caret and halfway down its line, so that it
            // falls clearly on the character that follows.
            Assert.Equal(index, layout.IndexAt(caret.X + 0.1f, caret.Top + caret.Height / 2));
        }
        // Index 3 is both the end of the first line and the start of the second; the caret takes
        // the start of the second.
        Assert.Equal((0, 15), (layout.CaretAt(3).X, layout.CaretAt(3).Top));
        Assert.Equal(layout.CaretAt(3), layout.CaretAt(4));
        Assert.Equal(text.Length, layout.IndexAt(1000, 1000));
        // For the same reason a point far right of the first line gives 2, the last index whose
        // caret stands in that line.
        Assert.Equal(2, layout.IndexAt(1000, 1));
    }

    [Fact]
    public void Words_in_a_weight_of_their_own_are_as_wide_as_a_text_in_it()
    {
        float Width(string text, FontWeight weight)
        {
            layout.Set(text, Ten with { Size = 100, Weight = weight });
            return layout.PreferredWidth;
        }
        var (light, heavy) = (Width("Wide", FontWeight.Medium), Width("Wide", FontWeight.Black));
        // If the weight had no effect, the sum below would hold as well and prove nothing.
        Assert.NotEqual(light, heavy);
        Assert.Equal(heavy + light, Width("<weight=900>Wide</weight>\u2060Wide", FontWeight.Medium), 0.5f);
    }

    [Fact]
    public void Every_beginning_of_a_text_can_be_shown()
    {
        const string text = "<color=#3F8FD9>桜<style=S1P3>さくら</style>と<size=30>大</color>きな</size>👩‍🎤「<b>声</b>」<style=S99P2>こえ</style></color>。";
        var shown = new List<float>();
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(100, 100));
        for (var length = 0; length <= text.Length; length++)
        {
            // Going through the overflow values 0 to 2 by length lets cutting and shrinking meet
            // unfinished tags too.
            layout.Set(text[..length], Ten with { Overflow = (TextOverflow)(length % 3) });
            layout.Fit(25, 40);
            layout.Draw(surface.Canvas);
            shown.Add(layout.PreferredWidth);
        }
        // Neither a tag that is still being typed flashes up, nor half a character.
        Assert.All(shown[2..15], width => Assert.Equal(0, width));
        // This finds the first half of the emoji's surrogate pair. The beginning that ends right
        // after it must be as wide as the one before it.
        var half = text.IndexOf('\uD83D');
        Assert.Equal(shown[half], shown[half + 1]);
    }

    /// <summary>The picture stands beside the test program, to be looked at.</summary>
    [Fact]
    public void The_same_text_gives_the_same_pixels_on_every_thread()
    {
        var sheets = new byte[4][];
        // Four threads draw at once, each with its own surface and layouts, so a difference would
        // come from state that the engine shares between them.
        Parallel.For(0, sheets.Length, i => sheets[i] = TextSheet.Draw());
        File.WriteAllBytes(Path.Combine(AppContext.BaseDirectory, "text.png"), sheets[0]);
        Assert.All(sheets, sheet => Assert.Equal(sheets[0], sheet));
    }

    private float Width(string text)
    {
        layout.Set(text, Ten);
        return layout.PreferredWidth;
    }

    /// <summary>The shown text with a bar at each break.</summary>
    private string Lines(string text, TextStyle style, float width, float height = float.PositiveInfinity)
    {
        // The ranges of the lines point into the text as given, so tags and newlines appear in the
        // result. Without a height there is no limit on the number of lines.
        layout.Set(text, style);
        layout.Fit(width, height);
        var lines = new List<string>();
        foreach (var line in layout.Lines)
            lines.Add(text[line.Start..line.End]);
        return string.Join('|', lines);
    }
}
