using System.Collections.Concurrent;
using System.Reflection;
using BRIO;
using BRIO.Menu.Mission;
using Notifications = Quill.Network.Common.AppNotificationData;

namespace LocalServer;

/// <summary>Tells players of the missions that they have done, with the first answer that has room for it.</summary>
internal static class MissionNews
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Places = new();

    public static void Tell(Call call, CommandBase.ResponseDataBase? answer)
    {
        var book = call.Account.Get<MissionBook>();
        if (answer is null || book.news.Count == 0 || Places.GetOrAdd(answer.GetType(), static type => PlaceIn(type) ?? []) is not [.. var way, var place])
            return;
        object? record = answer;
        foreach (var field in way)
            record = record is null ? null : field.GetValue(record);
        if (record is null)
            return;
        place.SetValue(record, new Notifications
        {
            notification_list =
            [
                .. from id in book.news
                   join row in call.World.Master.MissionMasterAsset.ModelList on id equals row.Id
                   select new Notifications.NotificationData { type = (int)(row.Kind == MissionType.Beginner ? AppNotificationType.BeginnerMission : AppNotificationType.Mission), message = $"「{row.Name}」達成！" },
            ],
        });
        book.news.Clear();
    }

    /// <summary>The way to it, in the answer itself or in one of its records.</summary>
    private static FieldInfo[]? PlaceIn(Type type, int depth = 1)
    {
        var fields = type.GetFields();
        if (Array.Find(fields, static field => field.FieldType == typeof(Notifications)) is { } place)
            return [place];
        return depth == 0 ? null : fields.Where(static field => field.FieldType is { IsClass: true, IsArray: false } && field.FieldType != typeof(string))
            .Select(field => PlaceIn(field.FieldType, depth - 1) is { } rest ? (FieldInfo[])[field, .. rest] : null).FirstOrDefault(static way => way is not null);
    }
}
