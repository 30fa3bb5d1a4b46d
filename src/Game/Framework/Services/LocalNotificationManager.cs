/*
 * Schedules reminders with the platform for things that become ready while the player is away.
 * CheckNotificationRequest picks the kinds by the player's settings and the state of the game, and
 * takes the texts from the talk data of the heroine on the first home deck card. Each kind works
 * out its own moment, and all of them end in the last SetNotification, which turns that moment
 * into a delay in seconds. Clear withdraws them by the same enum numbers.
 */
using BRIO.Menu.Lesson;
using Quill;

namespace BRIO;

/// <summary>The kinds of notifications. There is at most one of each kind, and its number is the one that the system gets.</summary>
public enum LocalNotificationType { None, LP, RP, Housing, Dayly, LunchBonus, DinnerBonus, LessonAutoEnd }

/// <summary>While the player is away, the first heroine of their home deck says when something is ready again.</summary>
public sealed class LocalNotificationManager : SingletonClass<LocalNotificationManager>
{
    private const int DailyGoalHour = 21;
    private const int LunchHour = 11;
    private const int DinnerHour = 18;

    /// <summary>Announces everything that will be ready, from now on.</summary>
    public void CheckNotificationRequest()
    {
        // Without a talk nothing is scheduled, not even the end of an auto lesson, whose text is
        // fixed.
        if (!GameModel.IsTutorialEnd || FindTalk() is not { } talk)
            return;
        var settings = GameManager.Instance.SaveData;
        var isAuto = LessonAutoModel.Instance.IsLessonAuto;
        // While an auto lesson runs, the reminder of its end, set below, takes the place of this
        // one.
        if (settings.LPPush && !isAuto)
            SetStamina(LocalNotificationType.LP, StaminaType.Lesson, talk.LpMaxStr, "LP通知");
        if (settings.RPPush)
            SetStamina(LocalNotificationType.RP, StaminaType.Recoding, talk.RpMaxStr, "RP通知");
        if (settings.HousingPush)
            SetHousing(talk.EquipmentStr);
        if (settings.DailyPush)
            SetDaily(talk);
        if (isAuto)
            SetNotification(LocalNotificationType.LessonAutoEnd, LessonAutoModel.Instance.LessonAutoEndAt, "【レッスンが終わったよ、待ってるね！】", "放置レッスン終了通知");
    }

    /// <summary>Takes everything back but the end of an auto lesson.</summary>
    public void Clear()
    {
        // Relies on the enum's order: LP to DinnerBonus are 1 to 6, and LessonAutoEnd, at 7, stays
        // out. A kind added after DinnerBonus would not be cleared.
        for (var type = LocalNotificationType.LP; type <= LocalNotificationType.DinnerBonus; type++)
            Run.Platform.Notifications.Clear((int)type);
    }

    /// <summary>
    /// The pattern fails on a missing deck, an empty card list or an empty first slot, and the
    /// answer is then null.
    /// </summary>
    private static NotificationTalkMasterModel? FindTalk() =>
        UserModelManager.Instance.HomeDeck?.CardList is [{ } card, ..] ? MasterModelManager.Instance.GetNotificationTalk(card.HeroineMaster.Id) : null;

    private static void SetStamina(LocalNotificationType type, StaminaType kind, string message, string line)
    {
        // Stamina that is already full has no moment to wait for.
        if (UserModelManager.Instance.GetStamina(kind) is { IsTimeRecoveryMax: false } stamina)
            SetNotification(type, stamina.RecoveryAt, message, line);
    }

    private static void SetHousing(string message)
    {
        // Housing has a single notification, so the unfinished piece that completes first gets it.
        if (UserModelManager.Instance.EquipmentCompleteTimeList.Where(static time => !time.IsCompleted).MinBy(static time => time.CompleteAt) is { } next)
            SetNotification(LocalNotificationType.Housing, next.CompleteAt, message, "施設通知");
    }

    private static void SetDaily(NotificationTalkMasterModel talk)
    {
        var collected = TimeManager.GetDateTimeFromUnixTime(UserModelManager.Instance.DailyMissionCompleteTime);
        var goal = Next(DailyGoalHour);
        // Compares dates only. If the reward was collected today, a check at 16:00 finds today's
        // 21:00 and skips it, while one at 22:00 finds tomorrow's and sets it.
        if (goal.Date != collected.Date)
            SetNotification(LocalNotificationType.Dayly, goal, talk.DaylyStr, "目標報酬未受け取り通知");
        SetNotification(LocalNotificationType.LunchBonus, Next(LunchHour), talk.LunchBonusStr, "ランチボーナス通知");
        SetNotification(LocalNotificationType.DinnerBonus, Next(DinnerHour), talk.DinnerBonusStr, "ディナーボーナス通知");
    }

    /// <summary>The next time that it strikes this hour in Japan.</summary>
    private static DateTime Next(int hour)
    {
        var now = TimeManager.Instance.GetCurrentDateTime();
        // At 10:59 hour 11 is still today's; from 11:00 on it is tomorrow's.
        return now.Date.AddDays(now.Hour < hour ? 0 : 1).AddHours(hour);
    }

    private static void SetNotification(LocalNotificationType type, DateTime at, string message, string line) =>
        SetNotification(type, TimeManager.GetUnixTimeFromDateTime(at), message, line);

    private static void SetNotification(LocalNotificationType type, long at, string message, string line)
    {
        var delay = TimeManager.Instance.GetTimeToTargetTime(at);
        QuillDebug.Log($"{line} {delay:hh\\:mm\\:ss} : {message}");
        // The cast drops fractions, so 59.9 seconds become 59.
        Run.Platform.Notifications.Set((int)type, Run.Application.Name, message, (long)delay.TotalSeconds);
    }
}
