/*
 * Checks what lies on top of what, and how canvases and cameras turn places into pixels and back.
 * The order tests stack plain colours over the middle of the window and read the single letter
 * there, changing one rule at a time. The others compute with cameras directly, some in a run of
 * their own because they need a window of another size.
 */
using System.Numerics;
using Xunit;
using static Engine.Tests.Drawing.Studio;

namespace Engine.Tests.Drawing;

public sealed class OrderTests : IDisposable
{
    private readonly Studio studio = new();

    public void Dispose() => studio.Dispose();

    [Fact]
    public void Sorting_layer_then_order_then_distance_then_the_tree_decide()
    {
        // Each step below brings in a stronger rule that turns the result round while the weaker
        // one before it still favours the other piece.
        var (first, second) = (Piece(Red), Piece(Green));
        Assert.Equal("g", studio.At((0, 0)));
        first.Object.MoveLast();
        Assert.Equal("r", studio.At((0, 0)));
        second.Place.Z = -1;
        Assert.Equal("g", studio.At((0, 0)));
        first.Order = -1;
        second.Order = -2;
        Assert.Equal("r", studio.At((0, 0)));
        second.SortingLayer = SortingLayers.Front;
        Assert.Equal("g", studio.At((0, 0)));
    }

    [Fact]
    public void Cameras_draw_by_their_depth_and_only_what_they_see()
    {
        // ToArray makes the cameras once; the bare query would make new ones each time it is read.
        var cameras = new[] { "UI", "Overlay" }.Select(static name => new SceneObject(name).Add<Camera>()).ToArray();
        cameras[0].Depth = 2;
        foreach (var camera in cameras)
        {
            // The second canvas has the higher order but loses at first, since the depth of the
            // cameras comes before the order of their canvases.
            var canvas = Canvas(order: camera == cameras[0] ? 0 : 9);
            canvas.Camera = camera;
            Cover(canvas.Object, camera == cameras[0] ? Red : Green);
        }
        Assert.Equal("r", studio.At((0, 0)));
        cameras[0].Depth = -1;
        Assert.Equal("g", studio.At((0, 0)));
        // Its canvas is not on that layer, so this camera has nothing left to draw.
        cameras[1].Sees = LayerMask.Of("Overlay");
        Assert.Equal("r", studio.At((0, 0)));
        cameras[0].Enabled = false;
        Assert.Equal("w", studio.At((0, 0)));
    }

    [Fact]
    public void A_canvas_within_another_leaves_its_place_for_a_while()
    {
        var page = Canvas();
        var button = Cover(page.Object, Red).Object;
        var shade = Canvas(order: 200);
        Cover(shade.Object, new Color(0, 0, 0));
        var own = button.Add<Canvas>();
        (own.OwnOrder, own.SortingLayer, own.Order) = (true, SortingLayers.Front, 201);
        Assert.Equal("r", studio.At((0, 0)));
        // The canvas of the button still fades with the page.
        page.Object.Add<Group>().Alpha = 0;
        Assert.Equal("k", studio.At((0, 0)));
        page.Object.Get<Group>()!.Alpha = 1;
        own.OwnOrder = false;
        // Order is still 201, but without OwnOrder the button goes back to its page, below the
        // shade.
        Assert.Equal("k", studio.At((0, 0)));
        shade.Object.Active = false;
        Assert.Equal("r", studio.At((0, 0)));
    }

    [Theory]
    [InlineData(1000, 750, CanvasFit.Match, 0, 1334, 1000.5f)]
    [InlineData(1500, 750, CanvasFit.Match, 1, 1500, 750)]
    [InlineData(3000, 1500, CanvasFit.Expand, 0, 1500, 750)]
    [InlineData(3000, 1500, CanvasFit.Shrink, 0, 1334, 667)]
    public void A_canvas_fills_the_window_whatever_its_shape(int width, int height, CanvasFit fit, float match, float expectedWidth, float expectedHeight)
    {
        using var run = new Run(new RunOptions { Width = width, Height = height });
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        (canvas.Fit, canvas.Match) = (fit, match);
        run.Frames(1);
        // A width of 1000 shown as 1334 units makes the height 750 * 1.334 = 1000.5. For 3000 by
        // 1500 the two scales are 2.249 and 2: Expand takes the smaller, which gives 1500 by 750,
        // and Shrink the larger, which gives 1334 by 667.
        Assert.Equal(new Vector2(expectedWidth, expectedHeight), canvas.Place.Size, Near);
        Assert.Equal(new Vector2(width, height), canvas.Camera!.ToPixels(canvas.Place.ToWorld(canvas.Place.Rectangle.Max)), Near);
    }

    [Fact]
    public void Points_go_through_a_camera_and_back()
    {
        var item = Cover(Canvas().Object, Red).Object;
        (item.Place.AnchorMin, item.Place.AnchorMax, item.Place.Offset) = (new(0.5f), new(0.5f), new(10, 20));
        foreach (var view in new[] { 0f, 30 })
        {
            var camera = new SceneObject("Eye").Add<Camera>();
            (camera.FieldOfView, camera.Place.Z) = (view, -500);
            var pixel = camera.ToPixels(item.Place.ToWorld(new Vector2(3, 4)));
            Assert.Equal(new Vector2(3, 4), camera.ToLocal(pixel, item.Place), Near);
            // A pixel alone does not tell how far away a point is, so the depth of 40 is handed in
            // again.
            Assert.Equal(new Vector2(5, 6), camera.ToWorld(camera.ToPixels(new Vector3(5, 6, 40)), 40), Near);
            // A width of nought cannot be undone, and the answer is then zero. The scale set
            // afterwards is flat in depth alone, and the second round must still find its point
            // with it.
            item.Place.Scale = new Vector3(0, 1, 0);
            Assert.Equal(Vector2.Zero, camera.ToLocal(pixel, item.Place));
            item.Place.Scale = new Vector3(1, 1, 0);
        }
        var turned = new SceneObject("Eye").Add<Camera>();
        turned.FieldOfView = 30;
        // The point lies behind the camera and has no pixel.
        Assert.Equal(Vector2.Zero, turned.ToPixels(new Vector3(0, 0, -1)));
    }

    /// <summary>Where the middle of a bubble is, from the middle of the window, and how large it is.</summary>
    [Theory]
    [InlineData(100, 200, 1, 0)]
    [InlineData(600, 200, 1, -33)]
    [InlineData(-640, 200, 0.5f, 46)]
    [InlineData(600, 3000, 1, 0)]
    public void What_would_lie_beyond_the_edge_moves_aside_as_far_as_it_takes(float x, float width, float scale, float aside)
    {
        using var run = new Run(new RunOptions { Width = 1334, Height = 750 });
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var bubble = new SceneObject("Bubble") { Parent = canvas.Object }.Place;
        (bubble.Offset, bubble.Scale) = (new(x, 0), new(scale));
        run.Frames(1);
        // Half the window is 667. A bubble at 600 reaches to 700, 33 too far. At -640 and half
        // size it reaches to -690, 23 too far, which is 46 in its own units. One of 3000 fits
        // nowhere and stays.
        Assert.Equal(aside, canvas.Camera!.AsideIntoView(bubble, width), 0.1f);
    }

    /// <summary>
    /// Allows for the rounding of float arithmetic.
    /// </summary>
    private static bool Near(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;
}
