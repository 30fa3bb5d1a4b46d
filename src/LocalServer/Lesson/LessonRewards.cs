using BRIO;

namespace LocalServer;

/// <summary>The drops of lessons. The client computes them, and names them by these numbers.</summary>
internal static class LessonRewards
{
    /// <summary>
    /// The drops while nothing special happens. A heroine who leads the lesson brings what her unit steps up with; teachers have
    /// something for everybody, and for the unit of the day more than its heroines have for each other.
    /// </summary>
    public static DropMasterModel[] NormalOf(LessonStageMasterModel stage, World world)
    {
        var master = world.Master;
        if (LessonPlay.IsOfEvent(stage))
            return [.. OfEvent(stage.LessonId - LessonPlay.OfEvents, master), .. At(DropTime.Normal, master)];
        var (isTeachers, rows) = (LessonPlay.IsTeachers(stage), master.DropMasterAsset.ModelList);
        var unit = isTeachers ? master.Lesson(stage.LessonId).UnitId : master.Heroine(stage.CharacterId).UnitId;
        return
        [
            .. At(DropTime.Normal, master), .. rows.Where(drop => drop.ChapterId == stage.ChapterId),
            .. from drop in rows
               where drop.UnitId != 0 && (unit == 0 || drop.UnitId == unit)
               select isTeachers && unit != 0 ? drop with { Weight = 2 * drop.Weight } : drop,
        ];
    }

    /// <summary>The drops at such a time in all lessons.</summary>
    public static DropMasterModel[] At(DropTime time, MasterAssets master) =>
        Array.FindAll(master.DropMasterAsset.ModelList, drop => drop.Time == time && drop is { UnitId: 0, ChapterId: 0, EventId: 0 });

    /// <summary>The drops that the usual lessons bring besides, for the events that are on.</summary>
    public static DropMasterModel[] AddedTo(LessonStageMasterModel stage, World world) => LessonPlay.IsOfEvent(stage) ? [] :
        [.. world.Events.Where(round => round.IsInLessons && round.IsHeld(world)).SelectMany(round => OfEvent(round.Id, world.Master))];

    /// <summary>The drops for which players take the lessons of an event.</summary>
    private static DropMasterModel[] OfEvent(int held, MasterAssets master) =>
        Array.FindAll(master.DropMasterAsset.ModelList, drop => drop.EventId == held);

    /// <summary>The ticket for recordings in the event of the lesson.</summary>
    public static DropMasterModel TicketOf(LessonStageMasterModel stage, MasterAssets master) =>
        OfEvent(stage.LessonId - LessonPlay.OfEvents, master).First(static drop => drop.Reward.Type == ItemType.EventRecordingTicket);

    public static DropMasterModel Find(int id, MasterAssets master) =>
        Array.Find(master.DropMasterAsset.ModelList, drop => drop.Id == id) ?? throw new Refusal(Refusal.BadInput, "レッスンの結果が正しくありません");

    public static CommonLesson.DropRewardData[] Chances(DropMasterModel[] drops) =>
        Array.ConvertAll(drops, static drop => new CommonLesson.DropRewardData { id = drop.Id, weight = drop.Weight, drop_rank = drop.Rank });
}

internal sealed class LessonDropList() : Handler<Api.LessonDropList.RequestBody>("lesson/drop_list")
{
    private const int OfEvent = 2;

    public override bool OnlyLooks => true;

    protected override Api.LessonDropList.Answer Answer(Call call, Api.LessonDropList.RequestBody asked)
    {
        var lesson = asked.lesson_id + (asked.lesson_stage_type == OfEvent ? LessonPlay.OfEvents : 0);
        var stage = LessonPlay.Stage(call, lesson, asked.character_id, asked.chapter_no);
        var (added, master) = (LessonRewards.AddedTo(stage, call.World), call.World.Master);
        return new()
        {
            drop_list = Tell<Api.LessonDropList.Answer.DropData>(added, LessonRewards.NormalOf(stage, call.World)),
            training_drop_list = Tell<Api.LessonDropList.Answer.TrainingDropData>(added, LessonRewards.At(DropTime.Training, master)),
            extra_drop_list = Tell<Api.LessonDropList.Answer.ExtraDropData>(added, LessonRewards.At(DropTime.Fever, master)),
        };
    }

    /// <summary>Names each thing once, however many may fall at a time.</summary>
    private static T[] Tell<T>(DropMasterModel[] added, DropMasterModel[] usual) where T : Api.LessonDropList.Answer.DropData, new() =>
    [
        .. from drops in new[] { added, usual }
           from reward in drops.Select(static drop => drop.Reward).DistinctBy(static reward => (reward.Type, reward.Id))
           select new T { type = (int)reward.Type, id = reward.Id, quantity = reward.Quantity, is_add_drop = drops == added ? 1 : 0 },
    ];
}
