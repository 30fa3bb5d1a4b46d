/*
 * Checks how TabManager lights its tab buttons and switches their pages, on markup with three tabs
 * of which the last has no page. Start hands the manager callbacks that note its reports in calls
 * and keep the continuation in goOn, so a test decides when a page may change. Shown turns the
 * state of the screen into a short text to compare.
 */
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework.Widgets;

public sealed class TabTests : WidgetTest
{
    private readonly TabManager tabs;
    private readonly List<string> calls = [];
    private Action? goOn;

    public TabTests()
    {
        static string Tab(int number) => $"""
            <button id="tab{number}" name="tab{number}" component="BRIO.OnOffTabButton" size="90 50" offset="{number * 100} 0">
              <object field="onObject"/><object field="offObject"/>
            </button>
            """;
        tabs = Open<TabManager>($"""
            <object component="BRIO.TabManager">
              <list of="tabDataList"><item tabButton="#tab0" page="#page0"/><item tabButton="#tab1" page="#page1"/><item tabButton="#tab2"/></list>
              {Tab(0)}{Tab(1)}{Tab(2)}<label id="page0" name="page0"/><label id="page1" name="page1"/>
            </object>
            """);
    }

    /// <summary>
    /// Tab lights stand before the slash, pages behind it: "010/01" means that tab1 is lit and
    /// page1 is active.
    /// </summary>
    private string Shown => string.Concat(
        Enumerable.Range(0, 3).Select(i => Find($"tab{i}").Child("onObject")!.Active ? '1' : '0')
            .Append('/').Concat(Enumerable.Range(0, 2).Select(i => Find($"page{i}").Active ? '1' : '0')));

    private void Start(int select, bool asksFirst) => tabs.OnStart<Label>(select, (id, page, next) =>
    {
        calls.Add($"{id} {(page.Exists() ? page.Object.Name : "")}");
        goOn = next;
    }, asksFirst, () => calls.Add("same"));

    [Fact]
    public void A_page_changes_when_the_screen_lets_it()
    {
        Start(1, asksFirst: false);
        Assert.Equal("010/01", Shown);
        Hand.Tap("tab1");
        Hand.Tap("tab0");
        Assert.Equal(["same", "0 page0"], calls);
        Assert.Equal("010/01", Shown);
        goOn!();
        Assert.Equal("100/10", Shown);
        // No page belongs to tab2, so both pages end up hidden.
        Hand.Tap("tab2");
        goOn!();
        Assert.Equal("001/00", Shown);
    }

    [Fact]
    public void Started_anew_a_tap_counts_once()
    {
        Find("page0").Active = false;
        // With asksFirst the first page, too, waits for goOn: the tab is lit at once, but page0
        // stays hidden until then.
        Start(0, asksFirst: true);
        Assert.Equal("100/00", Shown);
        goOn!();
        Assert.Equal("100/10", Shown);
        Start(0, asksFirst: false);
        // What the start itself reported is dropped, so a handler left over from the first start
        // would show as a second entry.
        calls.Clear();
        Hand.Tap("tab1");
        Assert.Equal(["1 page1"], calls);
    }
}
