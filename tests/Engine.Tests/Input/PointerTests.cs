/*
 * Checks the way from a finger to the object that hears of it: Hit.At decides what lies under a
 * point, and the dispatcher turns fingers into downs, clicks, drags and their ends. Listen writes
 * the events of an object into one shared list, the small Move, Down and Up helpers queue an input
 * and run a frame, and Heard returns the list as text. The order of the words is therefore the
 * order in which the objects were told.
 */
using System.Numerics;
using Engine.Tests.Widgets;
using R3;
using Xunit;

namespace Engine.Tests.Input;

public sealed class PointerTests : WidgetTest
{
    /// <summary>
    /// The middle of a screen of 1334 by 750.
    /// </summary>
    private static readonly Vector2 Centre = new(667, 375);

    private readonly List<string> heard = [];

    /// <summary>Writes down what the object hears of these.</summary>
    private PointerTarget Listen(string name, string events = "down up click enter leave begin drag end")
    {
        var target = Run.Scenes.FindObject(name)!.GetOrAdd<PointerTarget>();
        foreach (var what in events.Split(' '))
        {
            // Any word that isn't named here ends up with the stream of drag ends, also a mistyped
            // one.
            var stream = what switch
            {
                "down" => target.Downs, "up" => target.Ups, "click" => target.Clicks, "enter" => target.Enters, "leave" => target.Leaves,
                "begin" => target.DragBegins, "drag" => target.Drags, _ => target.DragEnds,
            };
            // The movement is left out when it is 0 across, and rounded to whole pixels otherwise,
            // which keeps the expected texts short.
            stream.Subscribe(e => heard.Add($"{name} {what}{(e.Movement.X != 0 ? $" {e.Movement.X:0}" : "")}{(e.Cancelled ? " cancelled" : "")}"));
        }
        return target;
    }

    /// <summary>
    /// Empties the list as well, so the next call tells just what came in between.
    /// </summary>
    private string Heard()
    {
        var text = string.Join(", ", heard);
        heard.Clear();
        return text;
    }

    /// <summary>
    /// x counts from the middle of the screen, in pixels of the window. The frame that follows is
    /// what hands the event on.
    /// </summary>
    private void Move(float x, int finger = 0)
    {
        Run.Input.Move(Centre + new Vector2(x, 0), finger);
        Frames(1);
    }

    private void Down(float x = 0, int finger = 0)
    {
        Run.Input.Down(Centre + new Vector2(x, 0), finger);
        Frames(1);
    }

    private void Up(float x = 0, int finger = 0)
    {
        Run.Input.Up(Centre + new Vector2(x, 0), finger);
        Frames(1);
    }

    /// <summary>
    /// In each row both images would cover the middle, and the later one is on top unless something
    /// speaks against it. The crop spans 30 to 50 across, so the middle lies outside it and b is
    /// cut away there. A canvas with an order of its own beats a later sibling, but still obeys a
    /// group that catches no touches. A scale of 0 across leaves nothing to hit, while one of 0 in
    /// depth changes nothing.
    /// </summary>
    [Theory]
    [InlineData("<image name='a' size='100'/><image name='b' size='100' color='clear'/>", "b")]
    [InlineData("<image name='a' size='100'/><toucharea name='b' size='100'/>", "b")]
    [InlineData("<image name='a' size='100'/><image name='b' size='100' touchable='false'/>", "a")]
    [InlineData("<image name='a' size='100'/><group catchesTouches='false'><image name='b' size='100'/></group>", "a")]
    [InlineData("<image name='a' size='100'/><group alpha='0' interactable='false'><image name='b' size='100'/></group>", "b")]
    [InlineData("<image name='a' size='100'/><object component='Crop' size='20' offset='40 0'><image name='b' size='200'/></object>", "a")]
    [InlineData("<image name='a' size='100'><image name='b' size='30'/></image>", "b")]
    [InlineData("<image name='a' size='100' component='Canvas' ownOrder='true' order='1'/><image name='b' size='100'/>", "a")]
    [InlineData("<group catchesTouches='false'><image name='a' size='100' component='Canvas' ownOrder='true'/></group><image name='b' size='100'/>", "b")]
    [InlineData("<image name='a' size='100'/><image name='b' size='100' scale='0 1 1'/>", "a")]
    [InlineData("<image name='a' size='100'/><image name='b' size='100' scale='1 1 0'/>", "b")]
    [InlineData("<image name='a' size='100'/><image name='b' size='100' active='false'/>", "a")]
    public void Touch_flags_and_the_order_of_drawing_decide_what_is_hit(string elements, string expected)
    {
        Show(elements);
        // An attribute that the markup didn't understand would be logged, and the hit would then
        // prove nothing.
        Assert.Empty(Log);
        Assert.Equal(expected, Hit.At(Centre).Object!.Name);
    }

    [Fact]
    public void The_camera_of_greater_depth_comes_first_whatever_the_canvases_orders_are()
    {
        Open("""
            <object>
              <camera name="UI"/><camera name="Overlay" depth="2" sees="Overlay"/>
              <canvas cameraName="Overlay" layer="Overlay"><image name="a" size="100"/></canvas>
              <canvas order="10"><image name="b" size="100"/></canvas>
            </object>
            """);
        // The depth of 2 wins over the canvas order of 10. Once the depth is -1, the other camera
        // comes first, without a frame in between.
        Assert.Equal("a", Hit.At(Centre).Object!.Name);
        Run.Scenes.FindObject("Overlay")!.Get<Camera>()!.Depth = -1;
        Assert.Equal("b", Hit.At(Centre).Object!.Name);
    }

    [Fact]
    public void A_tap_within_one_frame_clicks_and_one_that_slips_off_does_not()
    {
        Show("<image name='a' size='100'/>");
        Listen("a", "down up click enter leave");
        Run.Input.Down(Centre);
        Run.Input.Up(Centre);
        // Two frames, because a finger's down and up are spread over one each.
        Frames(2);
        Assert.Equal("a enter, a down, a up, a click, a leave", Heard());
        Down();
        // The image ends at 50, so 60 lies beside it. The pressed object still hears the release,
        // but no click.
        Up(60);
        Assert.Equal("a enter, a down, a leave, a up 60", Heard());
    }

    [Fact]
    public void A_drag_goes_to_whoever_takes_drags_and_the_pressed_object_still_hears_of_the_end()
    {
        // The row listens to no drags, so they go to the list around it.
        Show("<image name='list' size='400'><image name='row' size='100'/></image>");
        Listen("list", "begin drag end click");
        Listen("row", "down up click");
        Down();
        Move(9);
        Assert.Equal("row down", Heard());
        Move(12);
        Move(42);
        Move(42);
        Up(42);
        // 9 pixels are still a press and 12 are a drag. The first drag tells 12 - 9 = 3, the
        // movement since the frame before, then 42 - 12 = 30; the second move to 42 tells nothing.
        // Having become a drag, the press gives no click.
        Assert.Equal("list begin, list drag 3, list drag 30, row up, list end", Heard());
        // A flick: everything after the first contact comes in one frame.
        Down();
        Run.Input.Move(Centre + new Vector2(50, 0));
        Up(80);
        // Move and release came in one frame, so the whole way of 80 is told in a single drag
        // before the ends.
        Assert.Equal("row down, list begin, list drag 80, row up 80, list end 80", Heard());
    }

    [Fact]
    public void Movement_is_told_in_design_pixels_at_every_window_size()
    {
        Run.Screen.Resize(2668, 1500);
        Show("<image name='a' size='400'/>");
        Listen("a", "drag");
        // The window has twice the design size, so the middle is doubled too, and 100 of its
        // pixels make 50.
        Run.Input.Down(Centre * 2);
        Frames(1);
        Run.Input.Move(Centre * 2 + new Vector2(100, 0));
        Frames(1);
        Assert.Equal("a drag 50", Heard());
    }

    [Fact]
    public void Switched_off_the_dispatcher_ends_what_is_under_way_and_ignores_the_finger_until_it_is_lifted()
    {
        Show("<image name='a' size='100'/>");
        Listen("a");
        Down();
        // 20 pixels are enough to start a drag, so a press and a drag are both under way when the
        // dispatcher is switched off.
        Move(20);
        Heard();
        Run.Pointers.Enabled = false;
        Frames(1);
        // The movement is taken out of the text, so the test doesn't depend on whether these
        // events still carry it.
        Assert.Equal("a up cancelled, a end cancelled, a leave", Heard().Replace(" 20", ""));
        Run.Pointers.Enabled = true;
        // The dispatcher is on again, but this is still the old finger, and it stays unheard up to
        // its release. The next press counts as new.
        Move(40);
        Up(40);
        Assert.Equal("", Heard());
        Assert.False(Run.Input.Pointer.IsDown);
        Down();
        Assert.Equal("a enter, a down", Heard());
    }

    /// <summary>
    /// In none of the three cases does a click follow when the finger is lifted. A hidden object is
    /// told that its press was cancelled; a destroyed one hears nothing more.
    /// </summary>
    [Theory]
    [InlineData("hidden", "a up cancelled, a leave")]
    [InlineData("destroyed", "")]
    [InlineData("taken by the system", "a up cancelled, a leave")]
    public void A_press_ends_with_its_object(string how, string expected)
    {
        Show("<image name='a' size='100'/><image name='below' size='100' active='false'/>");
        var target = Listen("a", "up click leave");
        Down();
        if (how == "hidden")
            target.Object.Active = false;
        else if (how == "destroyed")
            target.Object.Destroy();
        else
            Run.Input.Cancel();
        Frames(1);
        Up();
        Assert.Equal(expected, Heard());
    }

    [Fact]
    public void A_handler_that_throws_is_logged_and_leaves_nothing_pressed()
    {
        Show("<image name='a' size='100'/>");
        var target = Listen("a", "up click");
        target.Downs.Subscribe(static _ => throw new InvalidOperationException("broken"));
        Down();
        Up();
        Assert.Equal("a up, a click", Heard());
        Assert.Contains(Log, static line => line.Contains("broken"));
        // A second round shows that the first left no finger or press behind that would block it.
        Down();
        Up();
        Assert.Equal("a up, a click", Heard());
    }

    [Fact]
    public void Fingers_press_side_by_side()
    {
        Show("<image name='a' size='100' offset='-100 0'/><image name='b' size='100' offset='100 0'/>");
        Listen("a", "down click");
        Listen("b", "down click");
        // Waits in the queue until Down runs the frame, so both fingers begin in the same one.
        Run.Input.Down(Centre - new Vector2(100, 0), 4);
        Down(100, 7);
        Up(100, 7);
        Up(-100, 4);
        // Finger 7 is lifted first, so b clicks before a: each release is matched with its own
        // finger's press.
        Assert.Equal("a down, b down, b click, a click", Heard());
    }
}
