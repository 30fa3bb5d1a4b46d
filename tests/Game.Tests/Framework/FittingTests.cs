/*
 * Checks the sizes that CanvasAspectRevision and SafeAreaRevision give to a canvas and to a frame
 * inside it. A stepped run is opened with a window of the given size, the components are added,
 * and the resulting size is read from Place in canvas units. The run has to exist before the scene
 * objects, since they are fitted to its window. The last test keeps one run and reshapes its
 * window instead.
 */
using System.Numerics;
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework;

public sealed class FittingTests
{
    /// <summary>The window, and the size of a screen's and a background's canvas in it.</summary>
    [Theory]
    [InlineData(1024, 768, 1334, 1000.5f, 1334, 1000.5f)]
    [InlineData(1334, 750, 1334, 750, 1334, 750)]
    [InlineData(1500, 750, 1500, 750, 1334, 667)]
    public void Screens_gain_room_on_their_longer_side(int width, int height, float x, float y, float backgroundX, float backgroundY)
    {
        // The sizes follow from 1334 by 750. A 1024 by 768 window is scaled by 1334 / 1024, so its
        // height becomes 768 × 1.3027 = 1000.5.
        using var run = new Run(new RunOptions { Width = width, Height = height });
        var canvas = new SceneObject().Add<CanvasAspectRevision>();
        Assert.True(Vector2.Distance(new(x, y), canvas.Place.Size) < 0.1f, $"{canvas.Place.Size}");
        // The new type takes effect through Revision(). At 1500 by 750 a background is fitted by
        // its width, 750 × 1334 / 1500 = 667, while the screen before it kept the height of 750.
        canvas.SetRevistionType(CanvasAspectRevision.RevisionType.Background);
        canvas.Revision();
        Assert.True(Vector2.Distance(new(backgroundX, backgroundY), canvas.Place.Size) < 0.1f, $"{canvas.Place.Size}");
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(900, 1600)]
    public void Five_on_a_stage_grow_with_a_tall_window_and_show_their_whole_faces(int width, int height)
    {
        // The outermost face reaches 470 + 120 = 590 from the middle, so the stage must be at
        // least 1180 wide.
        const float OutermostPlace = 470, HalfAFace = 120;
        using var run = new Run(new RunOptions { Width = width, Height = height });
        var canvas = new SceneObject().Add<CanvasAspectRevision>();
        canvas.SetRevistionType(CanvasAspectRevision.RevisionType.Stage);
        canvas.Revision();
        Assert.InRange(canvas.Place.Size.X, 2 * (OutermostPlace + HalfAFace), 1300);
    }

    /// <summary>The window, the share of its width between the notches, and the rectangle's size.</summary>
    [Theory]
    [InlineData(1024, 768, 1, 1334, 750)]
    [InlineData(1500, 750, 1, 1500, 750)]
    [InlineData(1500, 750, 0.9f, 1350, 750)]
    [InlineData(1700, 750, 1, 1624, 750)]
    public void Screens_keep_clear_of_notches_and_together_on_wide_displays(int width, int height, float safe, float x, float y)
    {
        using var run = new Run(new RunOptions { Width = width, Height = height });
        // The cut is shared by both sides: 0.9 of 1500 leaves 1350, starting at x = 75.
        Run.Screen.SafeArea = new Rectangle(width * (1 - safe) / 2, 0, width * safe, height);
        var canvas = new SceneObject().Add<CanvasAspectRevision>();
        var frame = new SceneObject { Parent = canvas.Object };
        (frame.Place.AnchorMin, frame.Place.AnchorMax, frame.Place.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        frame.Add<SafeAreaRevision>();
        Assert.True(Vector2.Distance(new(x, y), frame.Place.Size) < 0.5f, $"{frame.Place.Size}");
    }

    [Fact]
    public void A_window_that_changes_its_shape_is_fitted_as_if_it_had_begun_with_it()
    {
        using var run = new Run(new RunOptions { Width = 1334, Height = 750 });
        ScreenManager.Instance.Initialize();
        var goes = new SceneObject().Add<CanvasAspectRevision>();
        var canvas = new SceneObject().Add<CanvasAspectRevision>();
        var frame = new SceneObject { Parent = canvas.Object };
        frame.Place.Fill();
        frame.Add<SafeAreaRevision>();
        foreach (var (width, height, x) in ((int, int, float)[])[(1700, 750, 1624), (1500, 750, 1500), (1024, 768, 1334), (1334, 750, 1334), (1500, 750, 1500)])
        {
            Run.Screen.Resize(width, height);
            // This canvas goes after the resize but before the next frames, so the fitting meets
            // one that no longer exists. The 1500 wide window is reached from a wider and from a
            // narrower one, which would show a size left over from the shape before.
            goes.Object.Destroy();
            run.Frames(2);
            Assert.True(Vector2.Distance(new(x, 750), frame.Place.Size) < 0.5f, $"{width} × {height}: {frame.Place.Size}");
        }
    }
}
