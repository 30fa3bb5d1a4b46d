/*
 * Feeds touches to the simulated input, lets frames pass and looks at what the tap effect manager
 * then holds: the sparks below it and the trail of its Drag child. The checks on touches come
 * after Run.Frames, for input takes effect when a frame runs.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using Xunit;

namespace Game.Tests.Presentation;

public sealed class TapEffectTests : ScreenTest
{
    private static TapEffectManager Manager => TapEffectManager.Instance;
    private static int Sparks => Manager.Object.GetAllBelow<TapEffect>().Count;
    private static Particles Trail => Manager.Object.Child("Drag")!.Get<Particles>()!;

    [Fact]
    public void Every_touch_sparks_where_it_is_also_while_the_game_stands_still()
    {
        // Stopped time must not hold the sparks up: they come, and are gone thirty frames after
        // the lift, at scale 0.
        Run.Clock.Scale = 0;
        Run.Input.Down(new(300, 200));
        Run.Frames(1);
        Assert.Equal(1, Sparks);
        var spark = Manager.Object.GetBelow<TapEffect>()!.Place.WorldPosition;
        var pixel = CameraManager.Instance.OverlayCamera.ToPixels(spark);
        Assert.Equal((300, 200), (MathF.Round(pixel.X), MathF.Round(pixel.Y)));
        Run.Input.Down(new(500, 200), finger: 1);
        Run.Frames(1);
        Run.Input.Up(new(300, 200));
        Run.Input.Up(new(500, 200), finger: 1);
        Run.Frames(30);
        Assert.Equal(0, Sparks);
        for (var i = 0; i < 40; i++)
            Manager.PlayTapEffect(default);
        // Forty calls in a row leave twenty sparks, so the number alive at once is bounded.
        Assert.Equal(20, Sparks);
        // The effect lies over the button and does not catch the touch.
        Run.Clock.Scale = 1;
        Hand.Tap("はじめる");
    }

    [Fact]
    public void One_finger_that_moves_draws_a_trail_and_draws_the_next_one_soon_after()
    {
        for (var i = 0; i < 2; i++)
        {
            Run.Input.Down(new(300, 200));
            Run.Frames(1);
            Run.Input.Move(new(315, 200));
            Run.Frames(2);
            // False in the first pass, where 15 pixels and two frames are too little for a trail;
            // true in the second, five frames after the lift.
            Assert.Equal(i > 0, Trail.IsPlaying);
            Run.Input.Move(new(330, 200));
            Run.Frames(30);
            Assert.True(Trail.IsPlaying);
            Run.Input.Up(new(330, 200));
            Run.Frames(5);
        }
        Run.Frames(30);
        Assert.False(Trail.IsPlaying);
    }
}
