/*
 * Checks where a scroll view puts its content when code, a finger, the wheel or the scroll bar
 * moves it. Most tests build a view with List, act through Run.Input or Hand, let frames pass so
 * that layout and movement can happen, and then read the content's height through Top. With rows
 * of 100 in a view 300 high, ten rows can move by 700, and the expected numbers follow from that.
 * PagedList tries out the drag methods that a derived view may override.
 */
using System.Numerics;
using R3;
using Xunit;

namespace Engine.Tests.Widgets;

public sealed class ScrollViewTests : WidgetTest
{
    private const string Row = "<image size='200 100'/>";

    /// <summary>A view of 200 × 300 on rows of 100.</summary>
    private ScrollView List(int rows, string attributes = "")
    {
        // The row markup is repeated, so zero rows give an empty view that a test can fill itself.
        // Anything logged while the view is made fails the test here, before its own checks.
        Show($"<scrollview name='list' style='list' size='200 300' {attributes}>{string.Concat(Enumerable.Repeat(Row, rows))}</scrollview>");
        Assert.Empty(Log);
        return Find<ScrollView>("list");
    }

    /// <summary>
    /// Grows as the list is scrolled towards its end: 0 shows the first row at the top.
    /// </summary>
    private static float Top(ScrollView list) => list.Content.Place.Position.Y;

    /// <summary>
    /// Ten rows leave 1000 - 300 = 700 to move, so position 0 is 700 and 0.5 is 350. A value of 7
    /// is taken as 1, and two rows, which fit into the view, report 0.
    /// </summary>
    [Fact]
    public void Positions_run_from_one_at_the_top_to_zero_and_can_be_set()
    {
        var list = List(10);
        Assert.Equal((0, 1), (Top(list), list.VerticalPosition));
        list.VerticalPosition = 0;
        Assert.Equal(700, Top(list));
        list.VerticalPosition = 0.5f;
        Assert.Equal(350, Top(list));
        list.VerticalPosition = 7;
        Assert.Equal(0, Top(list));
        Assert.Equal(0, List(2).VerticalPosition);
    }

    /// <summary>
    /// The rows are added while the list is inactive, yet setting the position already counts their
    /// sizes. A place within the range, 123, outlives the first layout, while 5000 is brought back
    /// to 700.
    /// </summary>
    [Fact]
    public void A_place_set_before_the_rows_are_laid_out_holds_and_is_clamped_only_where_it_must_be()
    {
        var list = List(0, "active='false'");
        for (var i = 0; i < 10; i++)
            new SceneObject { Parent = list.Content }.Place.Size = new Vector2(200, 100);
        list.VerticalPosition = 0;
        Assert.Equal(700, Top(list));
        list.Content.Place.Position = new Vector3(0, 123, 0);
        Frames(2);
        list.Object.Active = true;
        Frames(5);
        Assert.Equal(123, Top(list));

        list.Object.Active = false;
        list.Content.Place.Position = new Vector3(0, 5000, 0);
        list.Object.Active = true;
        Frames(1);
        Assert.Equal(700, Top(list));
        // Nine rows leave 900 - 300 = 600, so a content that stood at 700 has to come back by one
        // row.
        list.Content.Children[0].Destroy();
        Frames(2);
        Assert.Equal(600, Top(list));
    }

    /// <summary>
    /// Code moves the content to 400 in the middle of a drag. The moves 4, 5 and 6 of 20 each are
    /// then added to that place and not to the one where the drag began, which gives 460.
    /// </summary>
    [Fact]
    public void What_is_moved_under_the_finger_stays_there()
    {
        var list = List(10);
        Run.Input.Down(new Vector2(667, 375));
        Frames(1);
        for (var i = 1; i <= 6; i++)
        {
            if (i == 4)
                list.Content.Place.Position = new Vector3(0, 400, 0);
            Run.Input.Move(new Vector2(667, 375 + i * 20));
            Frames(1);
        }
        Assert.Equal(460, Top(list), 1f);
    }

    [Fact]
    public void A_frame_and_a_grid_from_markup_need_nothing_but_their_names()
    {
        Show("""
            <scrollview name="list" size="200 300">
              <object field="viewport" fill="parent" margin="10 30 20 40"/>
              <grid field="content" cell="50" insets="5"><image/><image/><image/><image/></grid>
            </scrollview>
            """);
        var list = Find<ScrollView>("list");
        // The margins count from the left, top, right and bottom: 200 - 10 - 20 = 170 wide and 300
        // - 30 - 40 = 230 high. The corner lies at -100 + 10 and 150 - 30 from the middle of the
        // view.
        Assert.Equal(new Vector2(170, 230), list.Viewport.Place.Size);
        Assert.Equal(new Vector3(-90, 120, 0), list.Viewport.Place.Position);
        // Insets of 5 leave 160 of the width, enough for three cells of 50. Four images therefore
        // need two rows, 2 * 50 + 2 * 5 = 110 high, and the first cell has its middle at 5 + 25 =
        // 30.
        Assert.Equal((new Vector2(170, 110), Vector3.Zero), (list.Content.Place.Size, list.Content.Place.Position));
        Assert.Equal(new Vector3(30, -30, 0), list.Content.Children[0].Place.Position);
    }

    [Fact]
    public void Content_follows_the_finger_swings_on_and_comes_to_rest()
    {
        var list = List(30);
        Hand.Drag(list, new Vector2(0, 200));
        // A little of the 200 may be lost before the press counts as a drag, hence the range.
        Assert.InRange(Top(list), 170, 200);
        var before = Top(list);
        Hand.Flick(list, new Vector2(0, 120));
        Assert.InRange(list.Velocity.Y, 300, 2000);
        Frames(90);
        Assert.Equal(0, list.Velocity.Y);
        // The finger itself moved 120 at most, so 250 or more proves that the content went on by
        // itself.
        Assert.InRange(Top(list), before + 250, before + 1000);
        // At rest the list leaves no work behind that would run each frame.
        Assert.Equal(0, Run.Current.Animate.Count + Run.Current.EndOfFrame.Count);

        Hand.Flick(list, new Vector2(0, 120));
        // Code that moves the content has it.
        list.Content.Place.Position = new Vector3(0, 50, 0);
        Frames(10);
        Assert.Equal(50, Top(list));

        list.Inertia = false;
        before = Top(list);
        Hand.Flick(list, new Vector2(0, 120));
        Frames(10);
        Assert.InRange(Top(list), before + 100, before + 120);
    }

    /// <summary>
    /// The finger pulls the first row down by 200, away from the top end. By default the content
    /// follows part of the way, clamped it stays, and free it follows nearly all of it. Top is
    /// negative there, so the sign is turned for the ranges.
    /// </summary>
    [Theory]
    [InlineData("", 30, 100)]
    [InlineData("bounds='Clamped'", 0, 0)]
    [InlineData("bounds='Free'", 170, 200)]
    public void Beyond_its_ends_it_does_as_its_bounds_say(string bounds, float least, float most)
    {
        var list = List(10, bounds);
        var centre = new Vector2(667, 375);
        Run.Input.Down(centre);
        Frames(1);
        for (var i = 1; i <= 10; i++)
        {
            Run.Input.Move(centre - new Vector2(0, 20 * i));
            Frames(1);
        }
        Assert.InRange(-Top(list), least, most);
        Frames(5);
        Run.Input.Up(centre - new Vector2(0, 200));
        Frames(60);
        Assert.Equal(bounds.Contains("Free") ? -Top(list) : 0, -Top(list));
    }

    [Fact]
    public void A_touch_stops_a_gliding_list_and_a_drag_does_not_tap_its_rows()
    {
        var list = List(30);
        var row = list.Content.Children[2].GetOrAdd<PointerTarget>();
        var clicks = 0;
        // The flick starts on this row, so a click would be counted if the drag still passed for a
        // tap.
        row.Clicks.Subscribe(_ => clicks++);
        Hand.Flick(row, new Vector2(0, 100));
        Assert.Equal(0, clicks);
        Run.Input.Down(new Vector2(667, 375));
        Frames(1);
        var stopped = Top(list);
        Frames(5);
        Assert.Equal(stopped, Top(list));
    }

    [Fact]
    public void The_wheel_turns_the_innermost_view_that_has_something_to_scroll()
    {
        Show($"""
            <scrollview name="outer" size="400 300">
              <scrollview name="short" size="200 300">{Row}</scrollview>
              <scrollview name="long" size="200 300">{string.Concat(Enumerable.Repeat(Row, 9))}</scrollview>
            </scrollview>
            """);
        var (outer, inner) = (Find<ScrollView>("outer"), Find<ScrollView>("long"));
        // The short view holds 100 in a height of 300 and has nothing to scroll, so the turn goes
        // to the outer one. One step moves 90, and two steps on the long view move 180 without
        // touching the outer.
        Hand.Wheel("short", -1);
        Frames(30);
        Assert.Equal((90, 0), (Top(outer), Top(inner)));
        Hand.Wheel("long", -2);
        Frames(30);
        Assert.Equal((90, 180), (Top(outer), Top(inner)));
    }

    [Fact]
    public void The_bar_shows_and_chooses_the_place_and_leaves_when_all_is_seen()
    {
        var list = List(10);
        var bar = list.VerticalBar!;
        Assert.Equal((1, 0.3f), (bar.Value, bar.Share));
        // The share of 0.3 makes the handle 90 long on a bar of 300. That leaves 210 to travel,
        // and 105 is half of it.
        Hand.Drag(bar.Handle!, new Vector2(0, -105));
        Assert.Equal(0.5f, bar.Value, 2);
        Assert.Equal(0.5f, list.VerticalPosition, 2);
        foreach (var row in list.Content.Children)
            row.Active = false;
        Frames(2);
        Assert.False(bar.Object.Active);
    }

    /// <summary>Hands mostly horizontal drags to the page around it.</summary>
    private sealed class PagedList : ScrollView
    {
        private Vector2 start;
        private bool isHorizontal;
        public float Handed { get; private set; }

        protected override void DragBegan(PointerEvent e)
        {
            base.DragBegan(e);
            start = e.Position;
        }

        protected override void Dragged(PointerEvent e)
        {
            var way = Vector2.Abs(e.Position - start);
            // Once the way is more than 2 and mostly sideways, the flag stays set, so later upward
            // movement does not give the drag back to the list.
            isHorizontal |= way.X > 2 && way.X > way.Y;
            if (isHorizontal)
                Handed += e.Movement.X;
            else
                base.Dragged(e);
        }
    }

    [Fact]
    public void A_derived_view_takes_the_widgets_place_and_can_keep_drags_for_itself()
    {
        var list = List(10, $"component='{typeof(PagedList).FullName}'");
        Hand.Flick(list, new Vector2(100, 30));
        Frames(10);
        // The component named in the markup takes the place of the usual scroll view and does not
        // come in addition to it.
        Assert.Single(list.Object.GetAllBelow<ScrollView>());
        Assert.Equal((100, 0), (MathF.Round(((PagedList)list).Handed), Top(list)));
    }
}
