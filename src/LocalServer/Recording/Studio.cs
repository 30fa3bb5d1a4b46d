using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Recording;

namespace LocalServer;

/// <summary>The stages that a player may record, and their rewards.</summary>
internal static class Studio
{
    public const int BestRank = 4;
    private const int LevelsToClear = 3;

    /// <summary>Several recordings at once, for as many times the stamina.</summary>
    public static readonly CommonRecording.BoostData.SettingData[] Boosts =
        [new() { boost_id = 1, rate = 1 }, new() { boost_id = 2, rate = 2 }, new() { boost_id = 3, rate = 3 }];

    /// <summary>The boost that the player has chosen. Without one, and for what an event opens only for a while, a recording counts once.</summary>
    public static CommonRecording.BoostData.SettingData? BoostOf(Call call, RecordingStageMasterModel stage) =>
        call["boost_id"].GetInt32() is var id && (id == 0 || stage.StageEventType == EventRecordingType.Add) ? null
        : Array.Find(Boosts, boost => boost.boost_id == id) ?? throw new Refusal(Refusal.BadInput, "このブーストは使えません");

    /// <summary>Recordings of events have their events' numbers, and in the player's book this much more, so that they stay apart from the others.</summary>
    private const int OfEvents = 10_000;

    public static int NumberOf(RecordingStageMasterModel stage) => IsOfEvent(stage) ? OfEvents * (int)stage.StageEventType + stage.EventId : stage.RecordingId;
    public static bool IsOfEvent(RecordingStageMasterModel stage) => stage.EventId != 0;
    public static bool IsOfEvent(RecordingBook.Stage stage, int held) => stage.recording_id > OfEvents && stage.recording_id % OfEvents == held;

    /// <summary>A level of the recording of the event that the request names, as long as it can be played.</summary>
    public static RecordingStageMasterModel StageOfEvent(Call call)
    {
        var (held, type) = (Calendar.ToPlay(call).Id, (EventRecordingType)call["recording_type"].GetInt32());
        if (type == EventRecordingType.Add && Fair.Find(call, held) is not { HasAddedRecording: true })
            throw new Refusal(NetworkResultCode.EventNotOpenBonusRecording, "特別収録は終了しました");
        var (chapter, level) = (call["chapter_id"].GetInt32(), call["level"].GetInt32());
        return Array.Find(OfEvent(call.World.Master, held, type), row => (row.ChapterId, (int)row.Level) == (chapter, level))
            ?? throw new Refusal(Refusal.BadInput, "この収録はありません");
    }

    private static RecordingStageMasterModel[] OfEvent(MasterAssets master, int held, EventRecordingType type) =>
        Array.FindAll(master.EventRecordingStageMasterAsset.ModelList, row => row.EventId == held && row.StageEventType == type);

    /// <summary>The level that the request names.</summary>
    public static RecordingStageMasterModel Stage(Call call) =>
        Stage(call, call["recording_id"].GetInt32(), 0, call["chapter_id"].GetInt32(), call["level"].GetInt32());

    /// <summary>A level of any recording; for one of an event its number is enough.</summary>
    public static RecordingStageMasterModel Stage(Call call, int recording, int held, int chapter, int level) =>
        Array.Find(held == 0 ? call.World.Master.RecordingStageMasterAsset.ModelList : call.World.Master.EventRecordingStageMasterAsset.ModelList,
            row => (row.RecordingId, row.EventId, row.ChapterId, (int)row.Level) == (recording, held, chapter, level))
        ?? throw new Refusal(Refusal.BadInput, "この収録はありません");

    public static int Cost(World world, RecordingStageMasterModel stage) =>
        stage.EventRecordingType == EventRecordingType.Add ? world.Master.EventRule(stage.EventId).AddedStamina : LevelOf(world, stage).Stamina;

    /// <summary>Whether a level can be recorded: a chapter opens with its first level, each other level with the one before.</summary>
    public static bool IsOpen(Call call, RecordingStageMasterModel stage)
    {
        if (stage.EventRecordingType == EventRecordingType.Add)
            return Fair.Find(call, stage.EventId) is { HasAddedRecording: true };
        if (stage.Level > LevelType.Beginner)
            return call.Account.Get<RecordingBook>().Find(stage with { Level = stage.Level - 1 }) is { rank: > 0 };
        if (!IsOfEvent(stage))
            return IsLearned(call.Account.Get<LessonBook>(), stage, call.World.Master);
        return Array.Find(call.World.Events, round => round.Id == stage.EventId) is { } round && Fair.PartOf(call, round).is_recording_open;
    }

    /// <summary>Whether the chapter was mastered in lessons, with whomever. The very first chapter is open to all.</summary>
    public static bool IsLearned(LessonBook book, RecordingStageMasterModel stage, MasterAssets master)
    {
        var work = master.Recording(stage.RecordingId).ProductId;
        var lessons = master.LessonMasterAsset.ModelList.Where(lesson => lesson.ProductId == work).Select(static lesson => lesson.Id).ToHashSet();
        return (stage.RecordingId, stage.ChapterId) == (1, 1) || Array.Exists(master.LessonStageMasterAsset.ModelList, lesson =>
            lessons.Contains(lesson.LessonId) && lesson.ChapterId == stage.ChapterId
            && book.chapters.Find(chapter => chapter.Is(lesson))?.progress >= lesson.ClearProgress);
    }

    public static RecordingMissionMasterModel[] Orders(MasterAssets master, RecordingStageMasterModel stage) =>
        Array.FindAll(IsOfEvent(stage) ? master.EventRecordingMissionMasterAsset.ModelList : master.RecordingMissionMasterAsset.ModelList,
            row => (row.ShowingId, row.ChapterId, row.DefficultyLevel) == (stage.Id, stage.ChapterId, (int)stage.Level));

    /// <summary>What an order asks for: a rank, some roles that fit, the best rank.</summary>
    public static int Goal(RecordingMissionMasterModel order) => order.MissionId switch { 1 => 2, 2 => 3, _ => BestRank };

    public static int Progress(RecordingMissionMasterModel order, int rank, int fittingRoles) =>
        Math.Min(Goal(order), order.MissionId == 2 ? fittingRoles : rank);

    /// <summary>Roles are counted; a rank has been reached or not.</summary>
    public static CommonRecording.OrderData Tell(RecordingMissionMasterModel order, int progress)
    {
        var (isDone, isCounted) = (progress >= Goal(order), order.MissionId == 2);
        return new() { id = order.Id, progress = isCounted ? progress : isDone ? 1 : 0, progress_max = isCounted ? Goal(order) : 1, is_clear = isDone };
    }

    /// <summary>The things that recordings bring by chance: the harder the level, the better they are.</summary>
    public static Common.ItemData[] Finds(World world, RecordingStageMasterModel stage) => LevelOf(world, stage).Finds.Items();

    /// <summary>Coins for the worst and for the best recording.</summary>
    public static (int Least, int Most) Coins(World world, RecordingStageMasterModel stage)
    {
        var coins = LevelOf(world, stage).Coins * (stage.ChapterId + 1) * CoinRate(world, stage) / 1000;
        return (coins, 3 * coins);
    }

    private static RecordingLevelMasterModel LevelOf(World world, RecordingStageMasterModel stage) =>
        world.Master.RecordingLevelMasterAsset.ModelList.Get(row => row.Level == stage.Level);

    /// <summary>Whether a campaign raises the coins.</summary>
    public static bool IsWellPaid(World world, RecordingStageMasterModel stage) => CoinRate(world, stage) > 1000;

    private static int CoinRate(World world, RecordingStageMasterModel stage) => Campaigns.RateOf(world, CampaignKind.Coin, Campaigns.TargetOf(stage));

    public static Common.ItemData BestReward(World world, RecordingStageMasterModel stage) => Some(ItemType.Gem, 1, LevelOf(world, stage).Gems);

    public static CommonRecording.ProductData Product(Call call, RecordingMasterModel row) =>
        Product(call, row.Id, Array.FindAll(call.World.Master.RecordingStageMasterAsset.ModelList, stage => stage.RecordingId == row.Id));

    public static CommonRecording.ProductData ProductOfEvent(Call call, int held, EventRecordingType type) =>
        Product(call, held, OfEvent(call.World.Master, held, type));

    public static CommonRecording.BoostData BoostsFor(Call call) =>
        new() { prev_boost_id = Math.Max(1, call.Account.Get<RecordingBook>().boost_id), setting_list = Boosts };

    private static CommonRecording.ProductData Product(Call call, int id, RecordingStageMasterModel[] stages) => new()
    {
        id = id,
        chapter_list =
        [
            .. from stage in stages
               group Level(call, stage) by stage.ChapterId into levels
               let isClear = levels.Take(LevelsToClear).All(static level => level.clear_rank > 0)
               select new CommonRecording.ProductData.ChapterData { id = levels.Key, level_list = [.. levels], is_clear = isClear },
        ],
    };

    private static CommonRecording.ProductData.ChapterData.LevelData Level(Call call, RecordingStageMasterModel stage)
    {
        var (done, coins) = (call.Account.Get<RecordingBook>().Find(stage), Coins(call.World, stage));
        return new()
        {
            level = (int)stage.Level, clear_rank = done?.rank ?? 0, is_unlock = IsOpen(call, stage), cost = Cost(call.World, stage),
            is_campaign = IsWellPaid(call.World, stage), min_currency = coins.Least, max_currency = coins.Most,
            reward_list = Finds(call.World, stage), srank_reward = BestReward(call.World, stage),
            order_list = [.. Orders(call.World.Master, stage).Select((order, i) => Tell(order, done?.orders.ElementAtOrDefault(i) ?? 0))],
        };
    }
}

internal sealed class Recording() : Handler("recording")
{
    public override bool OnlyLooks => true;

    public override Api.Recording.Answer Answer(Call call) => new()
    {
        campaign = Campaigns.At(call.World, CampaignContentsType.NormalRecording),
        product_list = [.. call.World.Master.RecordingMasterAsset.ModelList.OrderBy(static row => row.DisplayOrder).Select(row => Studio.Product(call, row))],
        boost = Studio.BoostsFor(call),
    };
}

internal sealed class RecordingDetail() : Handler("recording/detail")
{
    public override bool OnlyLooks => true;

    public override Api.RecordingDetail.Answer Answer(Call call) => new() { cost = Studio.Cost(call.World, Studio.Stage(call)) };
}
