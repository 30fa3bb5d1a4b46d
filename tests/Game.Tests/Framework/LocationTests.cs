/*
 * Tests how LocationManager searches for the player's place, with the platform's location service
 * and permission answers set by hand. Ask starts a search whose place or error ends up as text in
 * heard, while stepped frames let the search go on. Beside the answer, the tests check that the
 * touch block taken for the search is given back.
 */
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Framework;

public sealed class LocationTests : ScreenTest
{
    /// <summary>
    /// Places and errors go into the same list, in the order in which they come.
    /// </summary>
    private readonly List<string> heard = [];

    private void Ask(string who = "") => LocationManager.Instance.GetLocation(
        place => heard.Add($"{who}{place.LatitudeString} {place.LongitudeString}"), error => heard.Add(who + error));

    private static void StandAt(float horizontal, float vertical) => Run.Platform.Location.Here = new LocationFix(12.345679f, 5, horizontal, vertical);

    /// <summary>The search looks every three frames, and takes what it finds at the sixth look.</summary>
    [Theory]
    [InlineData(300, 300, 3)]
    [InlineData(300.5f, 10, 18)]
    [InlineData(10, float.NaN, 18)]
    public void A_vague_place_is_taken_only_when_no_better_comes(float horizontal, float vertical, int frames)
    {
        // An accuracy of 300 still counts as good and is taken at the first look, after 3 frames.
        // With 300.5, or with a vertical accuracy that is no number, the search goes on to the
        // sixth look, 6 × 3 = 18 frames.
        StandAt(horizontal, vertical);
        Ask();
        Assert.Equal(1, UIManager.Instance.BlockCount);
        var start = Run.Clock.Frame;
        Run.Until(() => heard.Count > 0);
        Assert.Equal("12.34568 5.00000", heard[0]);
        Assert.Equal((frames, 0, LocationState.Stopped), (Run.Clock.Frame - start, UIManager.Instance.BlockCount, Run.Platform.Location.State));
    }

    [Fact]
    public void The_last_who_asks_gets_the_answer_and_may_ask_again_within_it()
    {
        StandAt(10, 10);
        Ask("first ");
        Run.Frames(1);
        // This request replaces the first, whose callbacks are then never heard. Its own callback
        // asks once more while the answer is being delivered, so the manager must be ready for a
        // new search by then.
        LocationManager.Instance.GetLocation(_ => Ask("again "), null);
        Run.Frames(20);
        Assert.Equal(["again 12.34568 5.00000"], heard);
        Assert.Equal(0, UIManager.Instance.BlockCount);
    }

    [Fact]
    public void Every_failure_gives_touches_back_and_says_why()
    {
        Ask();
        // Stopping the service while it is still starting makes the search end with the message
        // about initialization.
        Run.Platform.Location.Stop();
        Run.Frames(100);
        Assert.Equal(["位置情報の初期化に失敗しました"], heard);
        Ask();
        Run.Platform.Location.IsEnabled = false;
        Run.Frames(10);
        Assert.Equal("位置情報取得に失敗しました", heard[1]);
        // With the service switched off the error comes within the call itself, so no frame is
        // stepped before the check.
        Ask();
        Assert.StartsWith("「現在地」", heard[2]);
        Assert.Equal(0, UIManager.Instance.BlockCount);
    }

    [Theory]
    [InlineData(PermissionAnswer.Granted, "")]
    [InlineData(PermissionAnswer.Denied, "OK")]
    [InlineData(PermissionAnswer.DeniedForGood, "OK いいえ")]
    public void The_player_is_told_why_before_the_system_asks(PermissionAnswer answer, string dialogs)
    {
        Run.Platform.Permission = _ => answer;
        Ask();
        // An empty text gives no dialogs, so for a granted permission the loop is skipped and a
        // dialog left open would fail the check below.
        foreach (var dialog in dialogs.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Assert.True(Popups.IsOpenPopup);
            Hand.Tap(dialog);
            Run.Frames(20);
        }
        Run.Frames(20);
        Assert.False(Popups.IsOpenPopup);
        // A refusal calls neither the callback for a place nor the one for an error.
        Assert.Equal(answer == PermissionAnswer.Granted ? 1 : 0, heard.Count);
    }
}
