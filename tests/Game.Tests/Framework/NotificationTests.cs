/*
 * Tests which local notifications are requested when the player leaves, and when they appear. Know
 * installs player data, CheckNotificationRequest makes the requests, and the run is then stepped
 * through more than a day while shown collects what the platform would display. Player data and
 * server time have to be set before the request, because the requests are worked out from them.
 * The last test looks at the pending numbers instead of waiting.
 */
using System.Globalization;
using BRIO;
using BRIO.Menu.Lesson;
using Engine;
using Game.Tests.Data;
using Quill.Network;
using Xunit;

namespace Game.Tests.Framework;

public sealed class NotificationTests : PlayerTest
{
    private readonly List<string> shown = [];

    public NotificationTests()
    {
        Know(new() { card_list = [Card(1, 301)], home_deck = new() { card_ids = [1] } });
        // One second is added before the seconds are cut off, so a notification shown at 10:59:59
        // is still written as 11:00.
        Run.Platform.Notifications.Show = (_, text) => shown.Add($"{TimeManager.Instance.GetCurrentDateTime().AddSeconds(1):d HH:mm} {text}");
    }

    private static void Know(Player.Answer data)
    {
        // The answer must carry the master values too, so they are put in here for each test.
        data.master = ServerValues;
        User.SetPlayerData(data);
    }

    private static long At(string text) => TimeManager.GetUnixTimeFromDateTime(DateTime.Parse(text, CultureInfo.InvariantCulture));

    private void SpendADayAway()
    {
        LocalNotificationManager.Instance.CheckNotificationRequest();
        // 25 hours in steps of a minute, so every hour of the day is passed at least once.
        // Starting at 10:59, 11:00 is passed twice, yet lunch is expected once: a request covers
        // the next occurrence and does not repeat.
        for (var minute = 0; minute < 25 * 60; minute++)
            Run.Step(60);
    }

    /// <summary>The daily goal's reward was collected at the second time, if at all.</summary>
    [Theory]
    [InlineData("2026-05-10 10:59:00", "", "10 11:00 lunch, 10 18:00 dinner, 10 21:00 goal")]
    [InlineData("2026-05-10 11:00:00", "", "10 18:00 dinner, 10 21:00 goal, 11 11:00 lunch")]
    [InlineData("2026-05-10 20:59:00", "2026-05-10 08:00", "11 11:00 lunch, 11 18:00 dinner")]
    [InlineData("2026-05-10 20:59:00", "2026-04-10 08:00", "10 21:00 goal, 11 11:00 lunch, 11 18:00 dinner")]
    [InlineData("2026-05-10 21:00:00", "2026-05-10 08:00", "11 11:00 lunch, 11 18:00 dinner, 11 21:00 goal")]
    [InlineData("2026-05-10 21:00:00", "2026-04-11 08:00", "11 11:00 lunch, 11 18:00 dinner, 11 21:00 goal")]
    public void Hours_strike_in_japan_and_a_collected_goal_is_not_called_for(string now, string collected, string expected)
    {
        // An hour that strikes exactly now is already over: at 11:00:00 lunch moves to the next
        // day. The goal is left out if it was collected on the date on which it would next be
        // called for. Collected on May 10, it is missing at 20:59 that day but comes for May 11 at
        // 21:00. The April rows have the same day number in another month, so the whole date must
        // be compared.
        TimeManager.Instance.SetServerTime(At(now));
        User.DailyMissionCompleteTime = collected.Length > 0 ? At(collected) : 0;
        SpendADayAway();
        Assert.Equal(expected, string.Join(", ", shown));
    }

    [Fact]
    public void What_is_ready_again_is_told_unless_it_is_switched_off_or_full()
    {
        var now = TimeManager.Instance.GetCurrentTime();
        GameManager.Instance.SaveData.SetPushSetting(UserSaveData.PushSettingType.Daily, false);
        // Of the housing times one is past and two are to come, yet housing is told once. The
        // second stamina entry gives no max and is not told, although it has a recovery time.
        Know(new()
        {
            card_list = [Card(1, 301)],
            home_deck = new() { card_ids = [1] },
            player = new() { stamina_list = [new() { type = 1, max = 1, recovery_at = now + 300 }, new() { type = 2, recovery_at = now + 60 }] },
            complete_time_info = new()
            {
                housing_equipment_list = [new() { complete_at = now - 5 }, new() { complete_at = now + 900 }, new() { complete_at = now + 600 }],
            },
        });
        SpendADayAway();
        // The last word of each line is the text itself, without day and hour.
        Assert.Equal(["lp", "housing"], shown.Select(static line => line[(line.LastIndexOf(' ') + 1)..]));
    }

    [Fact]
    public void The_end_of_an_auto_lesson_is_still_told_after_the_return()
    {
        var now = TimeManager.Instance.GetCurrentTime();
        LessonAutoModel.Instance.IsLessonAuto = true;
        LessonAutoModel.Instance.LessonAutoEndAt = now + 100;
        User.UpdateStamina(new Common.StaminaData { type = 1, max = 1, recovery_at = now + 300 });
        LocalNotificationManager.Instance.CheckNotificationRequest();
        Assert.Equal([4, 5, 6, 7], Run.Platform.Notifications.Pending.Order());
        // Clear takes back the other requests but leaves number 7, which is why it may still
        // appear after the player has returned.
        LocalNotificationManager.Instance.Clear();
        Assert.Equal([7], Run.Platform.Notifications.Pending);

        // An empty place in the deck has nobody who could speak.
        Know(new() { home_deck = new() { card_ids = [0] } });
        // With nobody in the deck no new request is added, and the one that was kept is not lost
        // either.
        LocalNotificationManager.Instance.CheckNotificationRequest();
        Assert.Equal([7], Run.Platform.Notifications.Pending);
    }
}
