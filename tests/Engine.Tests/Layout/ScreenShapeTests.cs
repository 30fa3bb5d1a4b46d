/*
 * Renders one screen in two ways, once in a window opened at the wanted size and once in a window
 * resized to it, and compares the pictures byte by byte. The markup mixes a limited frame,
 * anchored images, a scrolled column and a text, so that a size left over from an earlier shape
 * would show.
 */
using System.Numerics;
using Xunit;

namespace Engine.Tests.Layout;

/// <summary>A window of any shape, and one that changes its shape while the game runs.</summary>
public sealed class ScreenShapeTests
{
    private const string Screen = """
        <object>
          <canvas>
            <image fill="parent" color="#EEF5F6"/>
            <object name="Frame">
              <with class="SizeLimit"/>
              <image at="top left" offset="16 -16" size="200 80" color="#13A0A1"/>
              <scrollview fill="parent" margin="300 20">
                <column field="content" spacing="8" stretch="true">
                  <image size="100 90" color="#F2665E"><label fill="parent" text="はじめての収録スケジュールを決めましょう" fontSize="40"/></image>
                  <image size="100 900" color="#3F8FD9"/>
                </column>
              </scrollview>
            </object>
          </canvas>
        </object>
        """;

    /// <summary>
    /// Makes the run first, since the assets and the scene are reached through it. The caller owns
    /// the run and has to dispose of it.
    /// </summary>
    private static Run Open(int width, int height)
    {
        var run = new Run(new RunOptions { Width = width, Height = height });
        Run.Assets.Add("Screen", Markup.Read(Screen, "Screen"));
        Run.Assets.Find<Template>("Screen")!.Make();
        run.Frames(2);
        return run;
    }

    /// <summary>
    /// A window narrower than the design keeps the canvas at 1334 across and makes it higher: 750 *
    /// 1334 / 1000 = 1000.5. A wider one widens the canvas, while the frame stops at 1624.
    /// </summary>
    [Theory]
    [InlineData(1000, 750, 1334, 1000.5f, 1334, 750)]
    [InlineData(1334, 750, 1334, 750, 1334, 750)]
    [InlineData(1500, 750, 1500, 750, 1500, 750)]
    [InlineData(1750, 750, 1750, 750, 1624, 750)]
    public void A_window_that_takes_a_shape_shows_what_one_opened_in_it_does(
        int width, int height, float canvasWidth, float canvasHeight, float frameWidth, float frameHeight)
    {
        byte[] opened, resized;
        // Disposed of before the next run opens, so that static members such as Run.Screen speak
        // of the run under test.
        using (var run = Open(width, height))
            opened = run.Picture();
        using (var run = Open(1200, 750))
        {
            // A detour over a very wide shape, with a frame to lay it out, before the wanted size
            // comes.
            Run.Screen.Resize(2100, 900);
            run.Frames(1);
            Run.Screen.Resize(width, height);
            run.Frames(1);
            resized = run.Picture();
            var canvas = Run.Scenes.Active.Roots[0].Children[0];
            Assert.Equal(new Vector2(canvasWidth, canvasHeight), canvas.Place.Size);
            Assert.Equal(new Vector2(frameWidth, frameHeight), canvas.Child("Frame")!.Place.Size);
            // Where the frame is smaller than the canvas, it stays in the middle.
            Assert.Equal(Vector3.Zero, canvas.Child("Frame")!.Place.WorldPosition);
        }
        Assert.Equal(opened, resized);
    }
}
