/*
 * Leads a player some way into an event, lets 14 or 30 days go by at once and counts how often the
 * end is announced. The buttons of each case lead there, and the last of them is held back until
 * the clock has moved. After 14 days the way out is the event's top screen, after 30 it is home.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Events;

/// <summary>An event ends while somebody is in it.</summary>
public sealed class EventEndTests : ScreenTest
{
    private const long Day = 24 * 3600;

    public EventEndTests() : base(SampleAccount.Weeks, downloads: false) { }

    /// <summary>The screen says so by itself, or the last button finds out. An event that is over for good has nothing left to go back to.</summary>
    [Theory]
    [InlineData(14, SceneType.EventTop, "lessonButton", "Chapter 1", "レッスン開始")]
    [InlineData(14, SceneType.EventTop, "recordingButton", "キャスティングへ")]
    [InlineData(14, SceneType.EventTop, "recordingButton", "キャスティングへ", "guestIcon")]
    [InlineData(30, SceneType.Home, "ボックスくじ")]
    [InlineData(30, SceneType.Home, "lessonButton", "Chapter 1", "レッスン開始")]
    [InlineData(30, SceneType.Home, "recordingButton", "キャスティングへ", "guestIcon", "呼ぶ", "収録スタート")]
    public void Who_is_in_it_hears_so_once_and_is_led_out(int days, SceneType way, params string[] buttons)
    {
        Playing.Enter(Run);
        Account.Get<EventBook>().parts[0].is_recording_open = true;
        foreach (var button in (string[])["メニュー", "イベント", "scrollRect/button", "nextButton", "closeButton", .. buttons[..^1]])
            Tap(button);
        World.TimeOffset += days * Day;
        // World's clock and the client's are moved together, and a few frames let the open screen
        // notice it.
        TimeManager.Instance.SetServerTime(World.Time);
        Run.Frames(15);
        // If the screen has announced the end by itself, the last button is not pressed, since the
        // popup is already there.
        if (!Popups.IsOpenPopup)
            Tap(buttons[^1]);
        var sentences = 0;
        // Watches for 300 frames and closes each popup as it comes, so that a second announcement
        // would be counted too. Popups that can't be touched yet are passed over.
        for (var frames = 0; frames < 300; frames++)
        {
            Run.Frames(1);
            if (!Popups.IsOpenPopup || !UI.IsTouchEnabled)
                continue;
            sentences++;
            Assert.NotNull(Popups.Object.GetAllBelow<Label>().Find(static label => label.Text.Contains("終了しました")));
            Hand.Tap("OK");
            Run.Until(() => UI.IsTouchEnabled);
        }
        Assert.Equal((1, true), (sentences, SequenceManager.Instance.IsScene(way)));
    }

}
