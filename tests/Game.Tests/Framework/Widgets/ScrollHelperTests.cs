/*
 * Checks scrolling helpers: a strip that brings an item under a marker, a drum that marks its
 * middle entry, and a picture enlarged by two fingers or the wheel. Strip and drum report their
 * choice to chosen, and positions are compared once enough frames have passed for the glide. The
 * pinch test sends finger positions frame by frame, as one gesture whose steps build on each
 * other.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using BRIO;
using BRIO.Menu;
using Engine;
using R3;
using Xunit;

namespace Game.Tests.Framework.Widgets;

public sealed class ScrollHelperTests : WidgetTest
{
    private readonly List<int> chosen = [];

    [Fact]
    public void The_item_next_to_the_marker_glides_under_it()
    {
        var items = string.Concat(Enumerable.Range(0, 9).Select(static i => $"<image name='item{i}' size='100 100'/>"));
        var snap = Open<HighlightScroll>($"""
            <object><object id="marker" name="marker"/>
              <scrollview component="BRIO.HighlightScroll" highlightTr="#marker" horizontal="true" vertical="false" bounds="Free" size="500 100">
                <row field="content">{items}</row>
              </scrollview>
            </object>
            """);
        snap.Init(null);
        // A second Init replaces the first, which may have had no callback at all.
        snap.Init(chosen.Add);
        for (var i = 0; i < 9; i++)
            snap.Add(Find($"item{i}").Get<Image>()!);
        float Way(int item) => Find($"item{item}").Place.WorldPosition.X - Find("marker").Place.WorldPosition.X;

        // The marker stands at 250 in the view, over item 2. A pull of 130 brings 380 under it,
        // and the nearest item is 3, whose middle is at 350.
        Hand.Drag(snap, new Vector2(-130, 0));
        Run.Frames(20);
        Assert.Equal([3], chosen);
        Assert.Equal(0, Way(3), 0.1f);
        // Item 7 has its middle at 750, beyond the 900 - 250 = 650 at which the row's end meets
        // the edge of the view. Free bounds let it come under the marker all the same.
        snap.SelectIndexImmediate(7);
        Run.Frames(2);
        Assert.Equal(0, Way(7), 0.1f);
    }

    [Fact]
    public void Every_item_of_a_long_strip_can_be_pulled_to_the_marker_and_a_short_strip_stands_still()
    {
        var strip = MakeStrip(8);
        // Each pull starts where the last one came to rest. Those of -900 and 2000 lead past an
        // end and must stop at the end item.
        foreach (var (pull, item) in new[] { (-300, 3), (-900, 7), (2000, 0), (-100, 1) })
        {
            Hand.Drag(strip, new Vector2(pull, 0));
            Run.Frames(40);
            Assert.Equal(item, chosen[^1]);
            Assert.Equal(Find("marker").Place.WorldPosition.X, Find($"item{item}").Place.WorldPosition.X, 0.1f);
        }

        chosen.Clear();
        // Four items fill 400 of 500, so the strip must not move or choose anything. The small
        // drag on item3 is then left to the button and counts as a tap.
        strip = MakeStrip(4);
        var taps = 0;
        Find("item3").Get<Button>()!.Clicks.Subscribe(_ => taps++);
        Hand.Drag(strip, new Vector2(-200, 0));
        Hand.Drag("item3", new Vector2(12, 0));
        Run.Frames(40);
        Assert.Equal((0, 1), (chosen.Count, taps));
    }

    private HighlightScroll MakeStrip(int count)
    {
        var items = string.Concat(Enumerable.Range(0, count).Select(static i => $"<button name='item{i}' size='100 100'/>"));
        var strip = Open<HighlightScroll>($"""
            <object><object id="marker" name="marker"/>
              <scrollview component="BRIO.HighlightScroll" highlightTr="#marker" horizontal="true" vertical="false" bounds="Clamped" size="500 100">
                <row field="content" at="center" align="0 0.5"><with class="Fit" height="false"/>{items}</row>
              </scrollview>
            </object>
            """);
        strip.Init(chosen.Add);
        for (var i = 0; i < count; i++)
            strip.Add(Find($"item{i}").Get<Button>()!);
        strip.SelectIndexImmediate(0);
        Run.Frames(2);
        return strip;
    }

    [Fact]
    public void A_drum_marks_the_entry_in_the_middle()
    {
        Run.Assets.Add("Turn", Markup.Read("<animation><state name='Scroll' length='1'><animate scale='0 0, 1 1 linear'/></state></animation>", "Turn"));
        var drum = Open<DrumScrollView>("""
            <object component="BRIO.DrumScrollView" visible="3" size="200 300" active="false">
              <object id="cell" field="cell" component="BRIO.DrumScrollItem" animator="#cell" selectedTextColor="#FF0000" offSelectedTextColor="#0000FF">
                <with class="Animator" animation="Turn"/><label field="viewParam"/>
              </object>
            </object>
            """);
        static DrumScrollModel[] Entries(int count) =>
            [.. Enumerable.Range(0, count).Select(static i => new DrumScrollModel { param = i, viewParam = $"{i}" })];
        string Marked() =>
            string.Join(' ', drum.Object.GetAllBelow<Label>().FindAll(static label => label.Color == new Color(1, 0, 0)).Select(static label => label.Text));

        drum.Initialize(Entries(10), chosen.Add, 6);
        Run.Frames(2);
        Assert.Equal("6", Marked());
        var middle = drum.Object.GetAllBelow<DrumScrollItem>().Find(static cell => cell.Object.GetBelow<Label>()!.Text == "6")!;
        // The Scroll state grows evenly from 0 to 1, so a zoom of 0.5 shows that the middle cell
        // stands halfway through it.
        Assert.Equal(0.5f, middle.Place.Zoom, 0.01f);
        // Three visible cells share a height of 300, so 100 is just one entry.
        Hand.Drag(drum, new Vector2(0, 100));
        Run.Frames(40);
        Assert.Equal("7", Marked());
        Assert.Equal(7, chosen[^1]);
        // Entry 7 is gone, so the mark falls back to the last one left; an empty list marks none.
        drum.UpdateData(Entries(4));
        Assert.Equal("3", Marked());
        drum.UpdateData([]);
        Assert.Equal("", Marked());
    }

    /// <summary>
    /// Reaches the manager's private list by its exact name, so renaming that field breaks this at
    /// run time. The test uses it to feign an open popup without opening one.
    /// </summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "popupList")]
    private static extern ref List<BasePopup> OpenPopups(PopupManager manager);

    [Fact]
    public void Two_fingers_enlarge_a_picture_between_its_limits_and_keep_what_lies_under_them()
    {
        PopupManager.CreateInstance();
        var scaler = Open<ScrollRectScaler>("""
            <object>
              <scrollview id="view" horizontal="true" size="400 400">
                <image id="picture" name="picture" field="content" size="1000 1000" at="top left" scale="0.6"/>
              </scrollview>
              <object component="BRIO.Menu.ScrollRectScaler" scroll="#view" target="#picture"/>
            </object>
            """);
        var picture = Find("picture").Place;
        picture.Position = new Vector3(-100, 100, 0);
        Run.Frames(1);
        var middle = new Vector2(667, 375);
        var camera = Cameras.Named(Cameras.UI);
        // The point of the picture beneath the middle of the fingers, kept in the picture's own
        // measure to compare after the zoom.
        var under = picture.FromWorld(camera.ToWorld(middle));

        void Pinch(float apart)
        {
            Run.Input.Move(middle - new Vector2(apart / 2, 0), 0);
            Run.Input.Move(middle + new Vector2(apart / 2, 0), 1);
            Run.Frames(1);
        }

        Run.Input.Down(middle - new Vector2(50, 0), 0);
        Run.Frames(1);
        Run.Input.Down(middle + new Vector2(50, 0), 1);
        Run.Frames(1);
        for (var apart = 100; apart <= 150; apart += 10)
            Pinch(apart);
        // Fingers going from 100 to 150 apart enlarge 0.6 by 1.5 to 0.9. Between the limits 0.5
        // and 1 that is (0.9 - 0.5) / 0.5 = 0.8 of the way.
        Assert.Equal(0.9f, scaler.Scale, 0.01f);
        Assert.Equal(0.8f, scaler.ScaleRate, 0.02f);
        Assert.True(Vector2.Distance(under, picture.FromWorld(camera.ToWorld(middle))) < 2);
        // Three times the first distance would give 1.8, so the upper limit holds it at 1.
        Pinch(300);
        Assert.Equal(1, scaler.Scale);

        OpenPopups(PopupManager.Instance).Add(new SceneObject().Add<BasePopup>());
        Pinch(200);
        Assert.Equal(1, scaler.Scale);
        OpenPopups(PopupManager.Instance).Clear();
        Run.Input.Up(middle, 1);
        Run.Frames(1);

        // The finger that stays goes on scrolling, without a leap.
        var before = picture.Position;
        // This finger was last at -100 from the middle, so it moves by 5 only. A larger shift
        // would mean that the scroll still counted from where the two fingers had been.
        Run.Input.Move(middle + new Vector2(-95, 0), 0);
        Run.Frames(1);
        Assert.InRange(picture.Position.X - before.X, 0, 10);
        Run.Input.Up(middle, 0);
        Run.Frames(1);
        Hand.Wheel("picture", -30);
        Assert.Equal(0.5f, scaler.Scale);
    }
}
