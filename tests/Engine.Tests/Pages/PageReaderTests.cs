/*
 * Checks how PageReader turns HTML into a tree of blocks. The theory prints each tree as one line
 * through Tell and compares it with the expected string, so a change in nesting, whitespace, link
 * or escaping shows up as a difference in text. The fact feeds the reader input that is too deep,
 * too wide or too slow to finish.
 */
using Xunit;

namespace Engine.Tests.Pages;

public sealed class PageReaderTests
{
    [Theory]
    [InlineData("<p>ひとつの\n  文です。<p>Two\n words <b>bold</b> end", "p(ひとつの文です。) p(Two words <weight=700>bold</weight> end)")]
    [InlineData("<h1> 見出し </h1>a<br>\nb<br><hr>", "h1(見出し) a|b hr()")]
    [InlineData("<ul><li>一<li>二<ol><li>三</ol></ul>", "ul(li(一) li(二 ol(li(三))))")]
    [InlineData("<p><ruby>漢<rp>(</rp><rt>かん</rt>字<rt>じ</rt></ruby>です", "p(漢<style=S1P2>かん</style>字<style=S1P1>じ</style>です)")]
    [InlineData("<p>前<a href='x?a=1&amp;b=2'>ここ</a>後", "p(前<color=#0B7C7E>ここ</color>後 [ここ→x?a=1&b=2])")]
    [InlineData("<a class='button quiet' href='y'>押す</a>", "a.button.quiet→y(押す)")]
    [InlineData("<span><div>中</div>外</span>", "span(div(中) 外)")]
    [InlineData("<script>alert(1)</script><style>p{}</style><p onclick='x'>&lt;size=99&gt;\\n<iframe src='z'></iframe>", "p(<~size=99>\\~n)")]
    [InlineData("", "")]
    [InlineData("<table><tr><th>A<td>B</table>", "table(tbody(tr(th(A) td(B))))")]
    public async Task Documents_become_blocks_of_text(string html, string expected) =>
        Assert.Equal(expected, Tell(await PageReader.Read(html, CancellationToken.None)));

    [Fact]
    public async Task A_page_without_measure_is_cut_and_one_without_end_given_up()
    {
        // Printed in full, 2000 nested divs would take at least 10,000 characters, five for each
        // "div()". Staying under 1000 means fewer than 200 levels were kept.
        var deep = await PageReader.Read(string.Concat(Enumerable.Repeat("<div>", 2000)) + "深い", CancellationToken.None);
        Assert.True(Tell(deep).Length < 1000);
        var wide = await PageReader.Read(string.Concat(Enumerable.Repeat("<p>x", 20_000)), CancellationToken.None);
        Assert.InRange(wide.Children.Count, 1000, 10_000);
        // The token runs out during the work, so the reader has to look at it while parsing, not
        // just before.
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(0.2));
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() =>
            PageReader.Read(string.Concat(Enumerable.Repeat("<b><i><a href=x><div>", 40_000)), patience.Token));
    }

    /// <summary>
    /// Recurses through the children. Line breaks print as | and the invisible U+2060 as ~, so that
    /// expected strings can show both.
    /// </summary>
    private static string Tell(PageBlock block) => string.Join(' ', block.Children.Select(child =>
    {
        if (child.Text is { } text)
            return text.Markup.Replace('\n', '|').Replace('\u2060', '~')
                + string.Concat(text.Links.Select(link => $" [{text.Markup[link.Start..link.End]}→{link.Address}]"));
        return $"{string.Join('.', child.Classes.Prepend(child.Kind))}{(child.Address.Length > 0 ? "→" + child.Address : "")}({Tell(child)})";
    }));
}
