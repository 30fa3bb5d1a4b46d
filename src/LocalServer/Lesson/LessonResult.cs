using System.Globalization;
using System.Text.Json;
using BRIO;

namespace LocalServer;

/// <summary>What a player gets for lessons that the client has computed.</summary>
internal sealed record LessonGains(
    Common.ItemData[] PiecesBefore, Common.ItemData[] Pieces, LessonRewards.Reward[] Drops, Common.ItemData[] Changed,
    CommonLesson.ResultData.MissionData[] Missions, Common.CardData[] Cards, Common.LinkBonusData[] Links, int UnlockedChapter)
{
    /// <summary>For all that there is to do in the chapter; nothing if that was done before, or is not done yet.</summary>
    public Common.ItemData StageReward { get; private init; } = new();

    /// <summary>For each rank that was reached. Like the other rewards, they lie in the present box.</summary>
    public Common.ItemData[] RankRewards { get; private init; } = [];
    public int UnlockedRecording { get; private init; }
    public OpenStories Stories { get; private init; } = new([], [], [], [], [], []);
    private const int MostDrops = 10_000;

    /// <summary>Gives all of it, and remembers how the last lesson ended.</summary>
    /// <param name="call">The report.</param>
    /// <param name="stage">The chapter.</param>
    /// <param name="deckId">Who played.</param>
    /// <param name="lessons">How many lessons it sums up.</param>
    public static LessonGains Give(Call call, LessonStageMasterModel stage, long deckId, int lessons)
    {
        var (book, purse, standing) = (call.Account.Get<LessonBook>(), call.Account.Get<Purse>(), call.Account.Get<Standing>());

        // Reads everything before it gives anything
        var pieces = call["drop_pieces"].EnumerateArray().Select(static count => Count(count.GetInt32())).ToArray();
        var drops = Rows(call["drop_item_list"]).SelectMany(row => Enumerable.Repeat(LessonRewards.Find((int)row[0], call.World.Master), (int)Math.Min(row[1], MostDrops))).ToArray();
        // Nobody rehearses for an event in vain.
        if (LessonPlay.IsOfEvent(stage))
            drops = [.. drops, .. Enumerable.Repeat(LessonRewards.TicketOf(stage, call.World.Master), lessons)];
        var (cards, links) = (Rows(call["card_result_list"]), Rows(call["link_bonus_result_list"]));

        var (before, known) = (PiecesOf(purse), OpenStories.Of(call));
        for (var i = 0; i < Math.Min(4, pieces.Length); i++)
            purse.Change((int)ItemType.ActPiece, i + 1, pieces[i]);
        var chapter = book.Find(stage, LessonPlay.Missions(call.World.Master, stage).Length);
        var (wasOpen, wasDone) = (chapter.progress < stage.ClearProgress, IsDone(call, stage, chapter));
        chapter.progress = Math.Min(chapter.progress + lessons * stage.Length, stage.ClearProgress);
        var missions = Progress(call, stage, chapter, pieces, (int)cards.Sum(static row => row[3]));
        var changed = drops.Select(drop => purse.Change((int)drop.Type, drop.ItemId, drop.Quantity)).Distinct().ToArray();

        var done = new Missions(call);
        done.Count(Deed.Learn, lessons);
        call.Account.Get<Career>().Add(Work.Fever, Count(call["fever_mode_count"].GetInt32()));
        if (LessonPlay.IsOfEvent(stage))
            done.Count(Deed.LearnForEvent, lessons, stage.LessonId - LessonPlay.OfEvents);
        var (presents, now) = (call.Account.Get<PresentBox>(), call.World.Time);
        foreach (var mission in missions.Where(static mission => mission.just_complete))
            presents.Put(mission.reward_item, "オーダー達成のごほうび", now);
        var stageReward = !wasDone && IsDone(call, stage, chapter) ? Gems(30 * stage.ChapterId) : new();
        if (stageReward.quantity > 0)
            presents.Put(stageReward, "Chapterクリアのごほうび", now);
        List<Common.ItemData> rankRewards = [];
        for (standing.exp += lessons * stage.Stamina * Campaigns.RateOf(call.World, CampaignKind.Exp, Campaigns.TargetOf(stage)) / 1000; standing.exp >= standing.NextExp; rankRewards.Add(Gems(20)))
        {
            standing.exp -= standing.NextExp;
            standing.rank++;
            presents.Put(Gems(20), $"ランク{standing.rank}のお祝い", now);
        }

        (book.lesson_mode, book.mode_type, book.tension) = (call["lesson_mode"].GetInt32(), call["mode_type"].GetInt32(), call["tension"].GetInt32());
        book.training = new() { fever_point = call["training_mode"].GetProperty("fever_point").GetInt32(), turn_count = call["training_mode"].GetProperty("turn_count").GetInt32() };
        book.fever = new() { type = call["fever_mode"].GetProperty("type").GetInt32(), turn_count = call["fever_mode"].GetProperty("turn_count").GetInt32() };

        var opens = wasOpen && chapter.progress == stage.ClearProgress && Array.Exists(call.World.Master.LessonStageMasterAsset.ModelList,
            next => (next.LessonId, next.CharacterId, next.ChapterId) == (stage.LessonId, stage.CharacterId, stage.ChapterId + 1));
        var stories = OpenStories.Of(call).Since(known, call.World);
        call.Account.Get<StoryBook>().Announce(stories.Main);
        return new LessonGains(before, PiecesOf(purse), drops, changed, missions, Teach(call, deckId, cards), Link(call, links), opens ? stage.ChapterId + 1 : 0)
        {
            StageReward = stageReward, RankRewards = [.. rankRewards], Stories = stories,
            UnlockedRecording = LessonPlay.IsOfEvent(stage) ? Fair.OpenRecording(call, stage.LessonId - LessonPlay.OfEvents)
                : wasOpen && chapter.progress == stage.ClearProgress ? FindRecording(call, stage) : 0,
        };
    }

    private static Common.ItemData Gems(int quantity) => new() { type = (int)ItemType.Gem, id = 1, quantity = quantity };

    private static bool IsDone(Call call, LessonStageMasterModel stage, LessonBook.Chapter chapter) => chapter.progress >= stage.ClearProgress
        && LessonPlay.Missions(call.World.Master, stage).Select((row, i) => chapter.missions[i] >= row.FunctionMaster.GetMaxProgress).All(static isMet => isMet);

    /// <summary>The first heroine who has learned a chapter opens its recording; that of the very first chapter was always open.</summary>
    private static int FindRecording(Call call, LessonStageMasterModel stage)
    {
        var (master, chapters) = (call.World.Master, call.Account.Get<LessonBook>().chapters);
        var others = master.LessonStageMasterAsset.ModelList.Where(other => (other.LessonId, other.ChapterId) == (stage.LessonId, stage.ChapterId) && other != stage);
        if ((stage.LessonId, stage.ChapterId) == (1, 1) || LessonPlay.IsTeachers(stage) || others.Any(other => chapters.Find(chapter => chapter.Is(other))?.progress >= other.ClearProgress))
            return 0;
        var work = Array.Find(master.LessonMasterAsset.ModelList, lesson => lesson.Id == stage.LessonId)!.ProductId;
        return Array.Find(master.RecordingMasterAsset.ModelList, recording => recording.ProductId == work)?.Id ?? 0;
    }

    private static Common.ItemData[] PiecesOf(Purse purse) => [.. Enumerable.Range(1, 4).Select(id =>
        new Common.ItemData { type = (int)ItemType.ActPiece, id = id, quantity = purse.Find(ItemType.ActPiece, id).quantity })];

    /// <summary>Lines of numbers with commas between them, none below 0.</summary>
    private static long[][] Rows(JsonElement lines) => [.. lines.EnumerateArray().Select(static line =>
        Array.ConvertAll(line.GetString()!.Split(','), static number => long.Parse(number, NumberStyles.None, CultureInfo.InvariantCulture)))];

    private static int Count(int count) => count >= 0 ? count : throw new FormatException("A lesson takes nothing away");

    private static CommonLesson.ResultData.MissionData[] Progress(Call call, LessonStageMasterModel stage, LessonBook.Chapter chapter, int[] pieces, int skills) =>
    [
        .. LessonPlay.Missions(call.World.Master, stage).Select((row, i) =>
        {
            var (function, before) = (row.FunctionMaster, chapter.missions[i]);
            chapter.missions[i] = Math.Min(function.GetMaxProgress, before + function.FunctionType switch
            {
                LessonMissionType.TrainingMode => Count(call["training_mode_count"].GetInt32()),
                LessonMissionType.LessonSkillTrigger => skills,
                LessonMissionType.Piece => pieces.ElementAtOrDefault(function.FirstParam - 1),
                _ => 0,
            });
            var isComplete = chapter.missions[i] >= function.GetMaxProgress;
            return new CommonLesson.ResultData.MissionData
            {
                id = row.MissionId, progress = chapter.missions[i], is_completed = isComplete,
                just_complete = isComplete && before < function.GetMaxProgress, reward_item = LessonPlay.MissionReward,
            };
        }),
    ];

    private static Common.CardData[] Teach(Call call, long deckId, long[][] gains)
    {
        var (box, master) = (call.Account.Get<CardBox>(), call.World.Master);
        var deck = box.lesson_decks.Find(deck => deck.id == deckId)!;
        return Array.ConvertAll(deck.card_ids, id =>
        {
            var card = box.cards.Find(card => card.id == id)!;
            if (Array.Find(gains, row => row[0] == id) is not { } gain)
                return card;
            var row = Array.Find(master.CardMasterAsset.ModelList, row => row.Id == card.master_id)!;
            var rarity = Array.Find(master.CardRarityMasterAsset.ModelList, rarity => rarity.Id == row.Rarity)!;
            card.intimacy = (int)Math.Min(card.intimacy + gain[2], rarity.MaxIntimacy);
            CardGrowth.Learn(card, gain[1], box, master);
            return card;
        });
    }

    private static Common.LinkBonusData[] Link(Call call, long[][] gains)
    {
        var (box, master) = (call.Account.Get<CardBox>(), call.World.Master);
        return Array.ConvertAll(gains, gain =>
        {
            var row = Array.Find(master.LinkBonusMasterAsset.ModelList, row => row.Id == gain[0]) ?? throw new FormatException($"There is no link bonus {gain[0]}");
            if (box.link_bonuses.Find(link => link.id == row.Id) is not { } link)
                box.link_bonuses.Add(link = new() { id = row.Id });
            var needs = Array.Find(master.LinkBonusExpMasterAsset.ModelList, exp => exp.Id == row.ExpTableId)!.NeedExpList;
            link.exp = (int)Math.Min(link.exp + gain[1], needs[^1]);
            link.level = needs.Count(need => need <= link.exp);
            return link;
        });
    }
}

/// <summary>Takes one result for each lesson that was begun.</summary>
internal sealed class LessonResult() : Handler("lesson/result")
{
    public override Api.LessonResult.Answer Answer(Call call) => new() { result = Take(call, call["lesson_id"].GetInt32()) };

    public static CommonLesson.ResultData Take(Call call, int lessonId)
    {
        var (running, standing) = (call.Account.Get<LessonBook>().running, call.Account.Get<Standing>());
        var stage = LessonPlay.Stage(call, lessonId, call["character_id"].GetInt32(), call["chapter_no"].GetInt32());
        if (running.has_result || (running.lesson_id, running.heroine_id, running.chapter_no) != (stage.LessonId, stage.CharacterId, stage.ChapterId))
            throw new Refusal(LessonPlay.Over, "このレッスンはもう終わっています");
        running.has_result = true;
        var gains = LessonGains.Give(call, stage, running.deck_id, lessons: 1);
        var staminas = call.Account.Get<Purse>().StaminasAt(call.World.Time);
        return new()
        {
            rank = standing.rank, exp = standing.exp, next_exp = standing.NextExp, lp = staminas[0], rp = staminas[1], follow_max = Friends.FollowMax(standing.rank),
            card_list = gains.Cards, link_bonus_list = gains.Links, mission_list = gains.Missions, update_item_list = gains.Changed,
            before_piece_list = gains.PiecesBefore, piece_list = gains.Pieces,
            drop_item_list = Array.ConvertAll(gains.Drops, static drop => new CommonLesson.ResultData.DropItemData
                { type = (int)drop.Type, id = drop.ItemId, quantity = drop.Quantity, drop_rank = drop.Rank }),
            stage_reward = gains.StageReward, rank_up_reward_list = gains.RankRewards, present_count = call.Account.Get<PresentBox>().CountAt(call.World.Time),
            campaign = Campaigns.At(call.World, Campaigns.TargetOf(stage)),
            unlock_lesson_chapter_number = gains.UnlockedChapter, unlock_recording_id = gains.UnlockedRecording, is_retry = staminas[0].current >= Campaigns.StaminaFor(call.World, stage),
            unlock_main_story_list = Array.ConvertAll(gains.Stories.Main, static story => new CommonLesson.ResultData.UnlockMainStoryData
                { story_id = story.Id, chapter_no = story.ChapterId, story_no = story.ScenarioId }),
            unlock_story_scenario_list = Array.ConvertAll(gains.Stories.Cards, static story => new CommonLesson.ResultData.UnlockStoryScenarioData
                { character_id = story.Id, scenario_no = story.ScenarioId }),
            unlock_story_link_skill_list = Array.ConvertAll(gains.Stories.Links, static story => new CommonLesson.ResultData.UnlockStoryLinkSkillData
                { link_skill_id = story.LinkBonusId, scenario_no = story.ScenarioId }),
            unlock_story_lesson_id = gains.Stories.Lessons.FirstOrDefault()?.Id ?? 0,
        };
    }
}
