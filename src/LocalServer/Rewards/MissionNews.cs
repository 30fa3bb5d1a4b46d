/*
 * Puts the news of finished missions into an answer on its way to the player. Tell searches the
 * answer's type by reflection for a field that holds notifications, follows it to the record,
 * fills it and then empties the book's news. Where there is no such place, the news stays in the
 * book for a later answer.
 */
using System.Collections.Concurrent;
using System.Reflection;
using BRIO;
using BRIO.Menu.Mission;
using Notifications = Quill.Network.Common.AppNotificationData;

namespace LocalServer;

/// <summary>Tells players of the missions that they have done, with the first answer that has room for it.</summary>
internal static class MissionNews
{
    /// <summary>
    /// Kept by answer type, so that the fields need not be searched for each time; an empty path is
    /// remembered too.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Ways = new();

    public static void Tell(Call call, CommandBase.ResponseDataBase? answer)
    {
        var book = call.Account.Get<MissionBook>();
        if (answer is null || book.news.Count == 0 || Ways.GetOrAdd(answer.GetType(), WayIn) is not [.. var way, var place])
            return;
        object? record = answer;
        // The path has at most one step before the place itself. If that record is null, nothing
        // is written and the news waits.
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
                   let type = row.Kind == MissionType.Beginner ? AppNotificationType.BeginnerMission : AppNotificationType.Mission
                   select new Notifications.NotificationData { type = (int)type, message = $"「{row.Name}」達成！" },
            ],
        });
        // Reached only once the news is in the answer. Numbers without a row in the master data
        // are dropped here as well.
        book.news.Clear();
    }

    /// <summary>The fields that lead to the notifications of an answer, which are in itself or in one of its records.</summary>
    private static FieldInfo[] WayIn(Type answer)
    {
        var fields = answer.GetFields();
        if (PlaceIn(fields) is { } place)
            return [place];
        // Looks one level deep and takes the first record that fits; arrays are passed over.
        foreach (var record in fields.Where(static field => field.FieldType is { IsClass: true, IsArray: false }))
            if (PlaceIn(record.FieldType.GetFields()) is { } inside)
                return [record, inside];
        return [];
    }

    private static FieldInfo? PlaceIn(FieldInfo[] fields) => Array.Find(fields, static field => field.FieldType == typeof(Notifications));
}
