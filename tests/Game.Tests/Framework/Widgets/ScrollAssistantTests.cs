/*
 * Checks the list that fills a scroll view with copies of a template, over several frames and page
 * by page. The constructor opens the view and the template, which lies in an inactive object so
 * that it is not seen itself, and calls Init before any load. Load notes in filled the index of
 * each row it fills, and Shown gives the indexes of the active rows.
 */
using System.Numerics;
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework.Widgets;

/// <summary>Rows of 100 in a view of 300.</summary>
public sealed class ScrollAssistantTests : WidgetTest
{
    private readonly ScrollAssistant<Image> list = new();
    private readonly ScrollView scroll;
    private readonly Image template;
    private readonly List<int> filled = [];

    public ScrollAssistantTests()
    {
        scroll = Open<ScrollView>("<scrollview size='200 300'/><object active='false'><image name='row' size='200 100'/></object>");
        template = Find("row").Get<Image>()!;
        Init();
    }

    private void Init() => list.Init(scroll, template);

    private void Load(int total, int page) => list.Load(total, page, (_, index) => filled.Add(index));

    private string Shown => string.Join(' ', list.Items.Index().Where(static row => row.Item.IsActive).Select(static row => row.Index));

    [Fact]
    public void Three_rows_are_made_in_a_frame()
    {
        Load(10, 10);
        var counts = new List<int>();
        while (list.IsLoading && counts.Count < 20)
        {
            Run.Frames(1);
            counts.Add(list.Items.Count);
        }
        // The second 10 is there because IsLoading falls only in the frame after the last row.
        Assert.Equal([3, 6, 9, 10, 10], counts);
        Assert.Equal(Enumerable.Range(0, 10), filled);
    }

    [Fact]
    public void The_next_page_comes_when_the_player_nears_the_end()
    {
        Load(50, 20);
        Run.Frames(30);
        Assert.Equal((20, true), (list.Items.Count, list.IsLoading));
        // Twenty rows leave 2000 - 300 = 1700 to scroll, so 0.2 is still 340 from the end and too
        // far for the next page; 0 is the end itself.
        scroll.VerticalPosition = 0.2f;
        Run.Frames(10);
        Assert.Equal(20, list.Items.Count);
        scroll.VerticalPosition = 0;
        Run.Frames(30);
        Assert.Equal(40, list.Items.Count);
        scroll.VerticalPosition = 0;
        Run.Frames(30);
        Assert.Equal((50, false), (list.Items.Count, list.IsLoading));
    }

    [Fact]
    public void Only_rows_in_sight_and_their_neighbours_are_active()
    {
        Load(20, 20);
        Run.Frames(15);
        Assert.Equal("0 1 2 3", Shown);
        scroll.Content.Place.Position = new Vector3(0, 1000, 0);
        Run.Frames(1);
        Assert.Equal("9 10 11 12 13", Shown);
        // A removed row keeps its place in Items and is only inactive, so the other indexes stay
        // as they are. Row 12 moves up below row 10, and 14 becomes the neighbour.
        list.RemoveAt(11);
        Run.Frames(1);
        Assert.Equal("9 10 12 13 14", Shown);
        Assert.Equal(20, list.Items.Count);
        scroll.Place.Height = 500;
        Run.Frames(2);
        Assert.Contains("15 16", Shown);
    }

    [Fact]
    public void A_new_load_ends_all_that_run()
    {
        Load(30, 30);
        list.LoadList(60, 30, 30, (_, index) => filled.Add(index));
        Run.Frames(2);
        // The first two loads have filled rows by now; clearing them lets filled show whether any
        // still arrive after the third.
        filled.Clear();
        Load(4, 4);
        Run.Frames(20);
        Assert.Equal([0, 1, 2, 3], filled);
        Assert.Equal((4, 0, false), (scroll.Content.Children.Count, scroll.Content.Place.Position.Y, list.IsLoading));
    }

    [Fact]
    public void Rows_fade_in_while_the_game_is_paused_and_one_can_be_put_between_others()
    {
        Run.Clock.Scale = 0;
        list.Add(2);
        var between = list.Insert(1);
        Assert.Same(between, list.Items[1]);
        // A row sits in a parent of its own within the content, and that parent carries the Group
        // that fades.
        Assert.Same(between.Object.Parent, scroll.Content.Children[1]);
        var group = between.Object.Parent!.Get<Group>()!;
        Assert.Equal(0, group.Alpha);
        Run.Frames(3);
        Assert.InRange(group.Alpha, 0.3f, 0.7f);
        Run.Frames(5);
        Assert.Equal(1, group.Alpha);
    }

    [Fact]
    public void It_stands_still_in_the_tutorial()
    {
        GameModel.IsTutorialEnd = false;
        // The constructor ran Init before the flag was changed, so it runs again here.
        Init();
        Load(10, 10);
        Run.Frames(10);
        Hand.Drag(scroll, new Vector2(0, 100));
        Assert.Equal(0, scroll.Content.Place.Position.Y);
    }
}
