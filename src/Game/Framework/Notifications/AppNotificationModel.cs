namespace BRIO;

public enum AppNotificationType { Mission = 1, BeginnerMission }

/// <summary>A piece of news for the player.</summary>
public sealed record NotificationModel(AppNotificationType Type, string Message)
{
    public NotificationModel(Api.Common.AppNotificationData.NotificationData data) : this((AppNotificationType)data.type, data.message) { }

    /// <summary>A heroine's words in the notification.</summary>
    public string GetSerif(int heroineId) => MasterModelManager.Instance.GetNotificationTalk(heroineId) is not { } talk ? "" : Type switch
    {
        AppNotificationType.Mission => talk.MissionStr,
        AppNotificationType.BeginnerMission => talk.BeginnerMissionStr,
        _ => "",
    };
}

/// <summary>News that wait to be shown, and news that are kept back until a screen lets them through.</summary>
public sealed class AppNotificationModel : SingletonClass<AppNotificationModel>
{
    private readonly List<Api.Common.AppNotificationData> temporaryList = [];

    public Queue<NotificationModel> NotificationList { get; } = [];
    public static bool HasNotification => Instance.NotificationList.Count > 0;

    /// <summary>All that waits, as one piece of news.</summary>
    internal static NotificationModel? TakeAll()
    {
        NotificationModel[] waiting = [.. Instance.NotificationList];
        Instance.NotificationList.Clear();
        return waiting switch
        {
            [] => null,
            [var single] => single,
            [var first, .. var others] => first with { Message = $"{first.Message}ほか{others.Length}{(others.Length < 10 ? "つ" : "個")}" },
        };
    }

    /// <summary>Shows them as soon as possible.</summary>
    public static void Add(Api.Common.AppNotificationData? data)
    {
        foreach (var notification in data?.notification_list ?? [])
            Instance.NotificationList.Enqueue(new NotificationModel(notification));
    }

    /// <summary>Keeps them back until <see cref="Present"/>.</summary>
    public static void AddTemprary(Api.Common.AppNotificationData? data)
    {
        if (data?.notification_list is { Length: > 0 })
            Instance.temporaryList.Add(data);
    }

    public static void Present()
    {
        foreach (var data in Instance.temporaryList)
            Add(data);
        Instance.temporaryList.Clear();
    }

    public static void CreateDebugNotification()
    {
        foreach (var notification in (NotificationModel[])
        [
            new(AppNotificationType.Mission, "課題通知１"), new(AppNotificationType.Mission, "課題通知２"),
            new(AppNotificationType.BeginnerMission, "初心者課題通知１"), new(AppNotificationType.BeginnerMission, "初心者課題通知２"),
        ])
            Instance.NotificationList.Enqueue(notification);
    }
}
