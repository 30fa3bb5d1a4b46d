using BRIO;

namespace LocalServer;

/// <summary>What falls in lessons. The client computes the drops, and names them by these numbers.</summary>
internal static class LessonRewards
{
    private const int Units = 4;

    public sealed record Reward(int Id, ItemType Type, int ItemId, int Quantity, int Rank, int Weight)
    {
        public Reward(EventDropMasterModel row) : this(row.Id, row.Reward.Type, row.Reward.Id, row.Reward.Quantity, row.Rank, row.Weight) { }

        public CommonLesson.DropRewardData Chance => new() { id = Id, weight = Weight, drop_rank = Rank };
    }

    private static readonly Reward[] Normal =
    [
        new(1, ItemType.CardExp, 1, 1, 1, 450), new(2, ItemType.Skill, 1, 1, 1, 300),
        new(3, ItemType.CardExp, 2, 1, 2, 170), new(4, ItemType.CoinGet, 1, 1, 2, 70), new(5, ItemType.StaminaRecovery, 1, 1, 3, 10),
    ];

    public static readonly Reward[] Training =
    [
        new(11, ItemType.CardExp, 1, 2, 1, 400), new(12, ItemType.Skill, 1, 2, 1, 300),
        new(13, ItemType.CardExp, 2, 1, 2, 200), new(14, ItemType.Skill, 2, 1, 3, 100),
    ];

    public static readonly Reward[] Fever =
    [
        new(21, ItemType.CardExp, 2, 1, 2, 450), new(22, ItemType.Skill, 2, 1, 2, 300), new(23, ItemType.CoinGet, 2, 1, 3, 50),
        new(24, ItemType.CardExp, 3, 1, 3, 80), new(25, ItemType.GachaTicket, 1, 1, 4, 20),
    ];

    /// <summary>The tutorial's client knows its numbers, and how likely they are: first what falls while it is quiet, then the fever's.</summary>
    private static readonly Reward[] Tutorial =
    [
        new(6, ItemType.CardExp, 1, 1, 1, 0), new(7, ItemType.Skill, 1, 1, 1, 0), new(8, ItemType.Stepup, 11, 1, 1, 0), new(9, ItemType.CardExp, 2, 1, 2, 0), new(10, ItemType.CoinGet, 1, 1, 1, 0),
        new(86, ItemType.CardExp, 2, 1, 2, 0), new(87, ItemType.Skill, 2, 1, 3, 0), new(88, ItemType.CoinGet, 1, 1, 2, 0), new(89, ItemType.CardExp, 3, 1, 3, 0), new(90, ItemType.GachaTicket, 1, 1, 4, 0),
    ];

    /// <summary>What heroines step up with: two kinds for each unit, numbered by it.</summary>
    private static readonly Reward[] Stepups = [.. Enumerable.Range(1, Units).SelectMany(static unit => (Reward[])
    [
        new(100 + 10 * unit, ItemType.Stepup, 10 * unit + 1, 4, 1, 260), new(101 + 10 * unit, ItemType.Stepup, 10 * unit + 2, 1, 2, 200),
    ])];

    private static readonly Dictionary<int, Reward> All = Normal.Concat(Training).Concat(Fever).Concat(Tutorial).Concat(Stepups).ToDictionary(static reward => reward.Id);

    /// <summary>Whoever is rehearsed with brings what her unit steps up with. Teachers have something for everybody.</summary>
    public static Reward[] NormalOf(LessonStageMasterModel stage, World world)
    {
        var master = world.Master;
        if (LessonPlay.IsOfEvent(stage))
            return [.. OfEvent(stage.LessonId - LessonPlay.OfEvents, master), .. Normal];
        var unit = master.Heroine(stage.CharacterId).UnitId;
        return [.. Normal, .. Stepups.Where(reward => LessonPlay.IsTeachers(stage) || reward.ItemId / 10 == unit)];
    }

    /// <summary>What the usual lessons bring besides, for the events that are on.</summary>
    public static Reward[] AddedTo(LessonStageMasterModel stage, World world) =>
        LessonPlay.IsOfEvent(stage) ? [] : [.. world.Events.Where(round => round.IsInLessons && round.IsHeld(world)).SelectMany(round => OfEvent(round.Id, world.Master))];

    /// <summary>What the lessons of an event are taken for.</summary>
    private static IEnumerable<Reward> OfEvent(int held, MasterAssets master) => master.EventDropMasterAsset.ModelList.Where(row => row.EventId == held).Select(static row => new Reward(row));

    /// <summary>What it takes to record in the event of the lesson.</summary>
    public static Reward TicketOf(LessonStageMasterModel stage, MasterAssets master) =>
        OfEvent(stage.LessonId - LessonPlay.OfEvents, master).First(static reward => reward.Type == ItemType.EventRecordingTicket);

    public static Reward Find(int id, MasterAssets master) => All.GetValueOrDefault(id)
        ?? (Array.Find(master.EventDropMasterAsset.ModelList, row => row.Id == id) is { } row ? new Reward(row) : throw new Refusal(Refusal.BadInput, "レッスンの結果が正しくありません"));
}

internal sealed class LessonDropList() : Handler<Api.LessonDropList.RequestBody>("lesson/drop_list")
{
    private const int OfEvent = 2;

    public override bool OnlyLooks => true;

    protected override Api.LessonDropList.Answer Answer(Call call, Api.LessonDropList.RequestBody asked)
    {
        var lesson = asked.lesson_id + (asked.lesson_stage_type == OfEvent ? LessonPlay.OfEvents : 0);
        var stage = LessonPlay.Stage(call, lesson, asked.character_id, asked.chapter_no);
        var added = LessonRewards.AddedTo(stage, call.World);
        return new()
        {
            drop_list = Tell(added, LessonRewards.NormalOf(stage, call.World),
                static (drop, isAdded) => new Api.LessonDropList.Answer.DropData { type = (int)drop.Type, id = drop.ItemId, quantity = drop.Quantity, is_add_drop = isAdded }),
            training_drop_list = Tell(added, LessonRewards.Training,
                static (drop, isAdded) => new Api.LessonDropList.Answer.TrainingDropData { type = (int)drop.Type, id = drop.ItemId, quantity = drop.Quantity, is_add_drop = isAdded }),
            extra_drop_list = Tell(added, LessonRewards.Fever,
                static (drop, isAdded) => new Api.LessonDropList.Answer.ExtraDropData { type = (int)drop.Type, id = drop.ItemId, quantity = drop.Quantity, is_add_drop = isAdded }),
        };
    }

    /// <summary>Names each thing once, however many may fall at a time.</summary>
    private static T[] Tell<T>(LessonRewards.Reward[] added, LessonRewards.Reward[] usual, Func<LessonRewards.Reward, int, T> tell) =>
        [.. Distinct(added).Select(drop => tell(drop, 1)), .. Distinct(usual).Select(drop => tell(drop, 0))];

    private static IEnumerable<LessonRewards.Reward> Distinct(LessonRewards.Reward[] drops) => drops.DistinctBy(static drop => (drop.Type, drop.ItemId));
}
