/*
 * Checks pages that change by swiping, and a row of pages that comes to rest on one. Show opens
 * the controller, and Init hands it the label to copy, the filling of a page and a handler for
 * swipes. Shown reads the left, main and right page as one text. Tests drag or call DoMove, step
 * frames until the glide is over, and compare.
 */
using System.Numerics;
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework.Widgets;

public sealed class PageSwipeTests : WidgetTest
{
    private PageSwipeController swipe = null!;
    private Label template = null!;
    private int done;

    private void Show(int page, int count, string attributes = "", bool answers = true)
    {
        swipe = Open<PageSwipeController>($"""
            <object name="pages" component="BRIO.PageSwipeController" {attributes} size="800 400">
              <label name="page" size="300 400" touchable="true"/>
            </object>
            """);
        template = Find("page").Get<Label>()!;
        Init(page, count, answers);
    }

    private void Init(int page, int count, bool answers = true)
    {
        // The controller only reports which page is wanted. The page changes when the handler
        // answers with DoMove, and without that answer it glides back.
        swipe.Init(template, page, count, static (label, index, _) => label.Text = $"{index}", index =>
        {
            if (answers)
                swipe.DoMove(index, () => done++);
        }, isInstantiateMain: true);
        Run.Frames(1);
    }

    private string Shown => $"{swipe.GetLeftPage<Label>()!.Text} {swipe.GetMainPage<Label>()!.Text} {swipe.GetRightPage<Label>()!.Text}";

    private float X => swipe.GetMainPage<Label>()!.Place.Position.X;

    /// <summary>
    /// The threshold lies between 40 and 80. Without loop the missing neighbour at an end repeats
    /// the end page, so page 4 of 5 shows 3 4 4. With loop the index wraps: from page 2 of 3 the
    /// next is 0, with 2 on its left.
    /// </summary>
    [Theory]
    [InlineData(2, 5, "", -80, "2 3 4")]
    [InlineData(2, 5, "", 80, "0 1 2")]
    [InlineData(2, 5, "", -40, "1 2 3")]
    [InlineData(2, 5, "isPageSwap='false'", -80, "2 3 4")]
    [InlineData(0, 5, "", 80, "0 0 1")]
    [InlineData(4, 5, "", -80, "3 4 4")]
    [InlineData(2, 3, "loop='true'", -80, "2 0 1")]
    [InlineData(0, 3, "loop='true'", 80, "1 2 0")]
    public void A_drag_past_the_threshold_brings_the_next_page(int page, int count, string attributes, int way, string expected)
    {
        Show(page, count, attributes);
        Hand.Drag(swipe.GetMainPage<Label>()!, new Vector2(way, 0));
        Run.Frames(20);
        Assert.Equal((expected, 0f, false, false), (Shown, X, swipe.IsChanging, swipe.IsDragging));
    }

    [Fact]
    public void A_drag_goes_on_over_an_arrow()
    {
        // The button covers -170 to -30 from the middle, so a drag of -80 ends over it and must
        // still move the page.
        swipe = Open<PageSwipeController>("""
            <object size="800 400">
              <object name="pages" component="BRIO.PageSwipeController" size="800 400"><label name="page" size="300 400" touchable="true"/></object>
              <button offset="-100 0" size="140 400"/>
            </object>
            """);
        template = Find("page").Get<Label>()!;
        Init(2, 5);
        Hand.Drag(swipe.GetMainPage<Label>()!, new Vector2(-80, 0));
        Run.Frames(20);
        Assert.Equal("2 3 4", Shown);
    }

    [Fact]
    public void While_a_page_comes_others_must_wait()
    {
        Show(0, 5);
        swipe.DoMove(1, () => done++);
        Run.Frames(3);
        // This call and the next come while page 1 is still gliding in. Both are dropped, callback
        // included, so done stays at 1.
        swipe.DoMoveOffset(1, () => done++);
        swipe.DoMove(3);
        Run.Frames(20);
        Assert.Equal(("0 1 2", 1, 1), (Shown, done, swipe.CurrentPage));
        // Page 1 is already shown, so asking for it does not call back.
        swipe.DoMove(1, () => done++);
        Assert.Equal(1, done);
    }

    [Fact]
    public void New_pages_are_not_locked_by_a_change_that_was_cut_off()
    {
        Show(0, 5);
        swipe.DoMoveOffset(1);
        Run.Frames(3);
        Init(3, 5);
        // The template and three pages: Init has cleared away the pages of the change it cut off.
        Assert.Equal(4, swipe.Object.Children.Count);
        swipe.DoMoveOffset(1);
        Run.Frames(20);
        Assert.Equal("3 4 4", Shown);
    }

    [Fact]
    public void A_page_that_nobody_changes_comes_back_to_its_place()
    {
        Show(1, 5, answers: false);
        Hand.Drag(swipe.GetMainPage<Label>()!, new Vector2(-80, 0));
        Run.Frames(20);
        Assert.Equal(("0 1 2", 0f), (Shown, X));
    }

    [Fact]
    public void In_the_tutorial_pages_do_not_follow_the_finger()
    {
        GameModel.IsTutorialEnd = false;
        Show(1, 5);
        Hand.Drag(swipe.GetMainPage<Label>()!, new Vector2(-80, 0));
        Run.Frames(20);
        Assert.Equal("0 1 2", Shown);
    }

    [Theory]
    [InlineData(-90, 10, "2", 0)]
    [InlineData(-10, 90, "1", 90)]
    public void A_list_on_a_page_keeps_the_drags_along_it(int x, int y, string page, float scrolled)
    {
        var rows = string.Concat(Enumerable.Repeat("<image size='200 100'/>", 10));
        swipe = Open<PageSwipeController>($"""
            <object component="BRIO.PageSwipeController" size="800 400">
              <label name="page" size="300 400"><scrollview name="list" component="BRIO.PageSwipeScrollRect" size="200 300">{rows}</scrollview></label>
            </object>
            """);
        template = Find("page").Get<Label>()!;
        Init(1, 5);
        // The list belongs to the copied main page, not to the template, so it can be fetched only
        // after Init. It is then told which controller gets the drags that run across it.
        var list = swipe.GetMainPage<Label>()!.Object.GetBelow<PageSwipeScrollRect>()!;
        list.Init(swipe);
        Hand.Drag(list, new Vector2(x, y));
        Assert.Equal(scrolled, list.Content.Place.Position.Y, 2f);
        Run.Frames(20);
        Assert.Equal(page, swipe.GetMainPage<Label>()!.Text);
    }

    /// <summary>
    /// A page and its gap measure 190 + 10 = 200. From page 2, at -400, a drag of -150 ends at
    /// -550, nearest to page 3 at -600, while one of -60 falls back to 2. A flick of 60 is enough
    /// for one page, but never leads past the last.
    /// </summary>
    [Theory]
    [InlineData(2, -150, false, 3)]
    [InlineData(2, -60, false, 2)]
    [InlineData(2, -60, true, 3)]
    [InlineData(2, 60, true, 1)]
    [InlineData(4, -60, true, 4)]
    public void A_row_of_pages_comes_to_rest_on_one(int page, int way, bool isFlick, int expected)
    {
        var pages = string.Concat(Enumerable.Repeat("<image size='190 100'/>", 5));
        var row = Open<PageScrollRect>($"""
            <scrollview component="BRIO.PageScrollRect" horizontal="true" vertical="false" size="190 100">
              <row field="content" spacing="10">{pages}</row>
            </scrollview>
            """);
        var told = -1;
        row.Init(page, 190, 0.2f, index => told = index);
        Run.Frames(1);
        if (isFlick)
            Hand.Flick(row, new Vector2(way, 0));
        else
            Hand.Drag(row, new Vector2(way, 0));
        // The callback comes on release, before the glide of 0.2 seconds is over, and also when
        // the page stays the same.
        Assert.Equal(expected, told);
        Run.Frames(15);
        Assert.Equal(-200f * expected, row.Content.Place.Position.X, 1f);
    }
}
