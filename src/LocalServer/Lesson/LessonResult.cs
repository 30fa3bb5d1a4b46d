using BRIO;
using BRIO.Menu.Lesson.LessonAction;

namespace LocalServer;

/// <summary>The gains of a player in lessons.</summary>
internal sealed record LessonGains(
    Common.ItemData[] PiecesBefore, Common.ItemData[] Pieces, DropMasterModel[] Drops, Common.ItemData[] Changed,
    CommonLesson.ResultData.MissionData[] Missions, Common.CardData[] Cards, Common.LinkBonusData[] Links, int UnlockedChapter)
{
    /// <summary>For all that there is to do in the chapter; nothing if that was done before, or is not done yet.</summary>
    public Common.ItemData StageReward { get; private init; } = new();

    /// <summary>For each rank that was reached. Like the other rewards, they lie in the present box.</summary>
    public Common.ItemData[] RankRewards { get; private init; } = [];

    /// <summary>For points that fell in the lesson, and what the player could not carry.</summary>
    public Common.ItemData[] Gifts { get; private init; } = [];
    public int UnlockedRecording { get; private init; }

    /// <summary>The number of requests for the festival that fell.</summary>
    public int Requests { get; private init; }
    public OpenStories Stories { get; private init; } = new([], [], [], [], [], []);

    /// <summary>Gives all of it, and remembers how the last lesson ended.</summary>
    /// <param name="call">The player's request.</param>
    /// <param name="stage">Their chapter.</param>
    /// <param name="outcomes">The outcome of each lesson.</param>
    public static LessonGains Give(Call call, LessonStageMasterModel stage, IReadOnlyList<LessonActionResultRequestModel> outcomes)
    {
        var (book, purse, standing, lessons, last) = (call.Account.Get<LessonBook>(), call.Account.Get<Purse>(), call.Account.Get<Standing>(), outcomes.Count, outcomes[^1]);
        int[] pieces = [.. Enumerable.Range(0, 4).Select(kind => outcomes.Sum(outcome => outcome.DropPieces[kind]))];
        DropMasterModel[] drops = [.. outcomes.SelectMany(static outcome => outcome.DropItemList.Concat(outcome.DropEventItemList)).SelectMany(drop => Enumerable.Repeat(LessonRewards.Find(drop.Id, call.World.Master), drop.Quantity))];
        // Each lesson of an event brings a ticket, so that nobody rehearses in vain.
        if (LessonPlay.IsOfEvent(stage))
            drops = [.. drops, .. Enumerable.Repeat(LessonRewards.TicketOf(stage, call.World.Master), lessons)];

        var (before, known) = (PiecesOf(purse), OpenStories.Of(call));
        var handout = new Handout(call.Account, call.World);
        for (var i = 0; i < pieces.Length; i++)
            if (pieces[i] > 0)
                handout.GiveOrKeep(Some(ItemType.ActPiece, i + 1, pieces[i]));
        var chapter = book.Find(stage, LessonPlay.Missions(call.World.Master, stage).Length);
        var (wasOpen, wasDone) = (chapter.progress < stage.ClearProgress, IsDone(call, stage, chapter));
        chapter.progress = Math.Min(chapter.progress + lessons * stage.Length, stage.ClearProgress);
        var missions = Progress(call, stage, chapter, pieces, outcomes);
        var fairs = drops.Where(static drop => drop.Reward.Type == ItemType.EventPoint).Select(static drop => drop.Reward.Id).Distinct().Select(held => Fair.Find(call, held)).OfType<Fair>().ToArray();
        foreach (var item in drops.Select(static drop => drop.Reward.Item))
        {
            // Of points there is no end.
            if ((ItemType)item.type == ItemType.EventPoint)
                handout.Mention(purse.Change(item.type, item.id, item.quantity));
            else
                handout.GiveOrKeep(item);
        }

        var done = new Missions(call);
        done.Count(Deed.Learn, lessons);
        var career = call.Account.Get<Career>();
        career.Add(Work.Lesson, lessons);
        career.Add(Work.Fever, outcomes.Sum(static outcome => outcome.FeverModeCount));
        if (LessonPlay.IsOfEvent(stage))
            done.Count(Deed.LearnForEvent, lessons, stage.LessonId - LessonPlay.OfEvents);
        var (presents, now) = (call.Account.Get<PresentBox>(), call.World.Time);
        foreach (var mission in missions.Where(static mission => mission.just_complete))
            presents.Put(mission.reward_item, $"オーダー「{LessonPlay.Missions(call.World.Master, stage).Get(row => row.MissionId == mission.id).Name.Trim('「', '」')}」のごほうび", now);
        var stageReward = !wasDone && IsDone(call, stage, chapter) ? Gems(30 * stage.ChapterId) : new();
        if (stageReward.quantity > 0)
            presents.Put(stageReward, "Chapterクリアのごほうび", now);
        List<Common.ItemData> rankRewards = [];
        for (standing.exp += lessons * stage.Stamina * Campaigns.RateOf(call.World, CampaignKind.Exp, Campaigns.TargetOf(stage)) / 1000; standing.exp >= standing.NextExp; rankRewards.Add(Gems(20)))
        {
            standing.exp -= standing.NextExp;
            standing.rank++;
            presents.Put(Gems(20), $"マネージャーランク{standing.rank}のお祝い", now);
        }

        (book.lesson_mode, book.mode_type, book.tension) = ((int)last.LessonMode, (int)last.ModeType, last.Tension);
        book.training = new() { fever_point = last.TrainingModeFeverPoint, turn_count = last.TrainingModeTurnCount };
        book.fever = new() { type = last.FeverModeType, turn_count = last.FeverModeTurnCount };

        var opens = wasOpen && chapter.progress == stage.ClearProgress && Array.Exists(call.World.Master.LessonStageMasterAsset.ModelList,
            next => (next.LessonId, next.CharacterId, next.ChapterId) == (stage.LessonId, stage.CharacterId, stage.ChapterId + 1));
        var stories = OpenStories.Of(call).Since(known, call.World);
        call.Account.Get<StoryBook>().Announce(stories.Main);
        return new LessonGains(before, PiecesOf(purse), drops, handout.Result.player.item_list, missions, Teach(call, outcomes), Link(call, outcomes), opens ? stage.ChapterId + 1 : 0)
        {
            Requests = FestivalEvent.Take(call, outcomes.SelectMany(static outcome => outcome.DropRequestList).Select(static request => request.Id)),
            StageReward = stageReward, RankRewards = [.. rankRewards], Stories = stories, Gifts = [.. fairs.SelectMany(static fair => fair.Reach()), .. handout.Result.gift_item_list],
            UnlockedRecording = LessonPlay.IsOfEvent(stage) ? Fair.OpenRecording(call, stage.LessonId - LessonPlay.OfEvents)
                : wasOpen && chapter.progress == stage.ClearProgress ? FindRecording(call, stage) : 0,
        };
    }

    private static Common.ItemData Gems(int quantity) => new() { type = (int)ItemType.Gem, id = 1, quantity = quantity };

    private static bool IsDone(Call call, LessonStageMasterModel stage, LessonBook.Chapter chapter) => chapter.progress >= stage.ClearProgress
        && LessonPlay.Missions(call.World.Master, stage).Select((row, i) => chapter.missions[i] >= row.FunctionMaster.GetMaxProgress).All(static isMet => isMet);

    /// <summary>
    /// The first lesson in which a chapter was learned opens its recording. The first of all opens recordings as such, and with them that
    /// of the very first chapter.
    /// </summary>
    private static int FindRecording(Call call, LessonStageMasterModel stage)
    {
        var (master, chapters, unlocked) = (call.World.Master, call.Account.Get<LessonBook>().chapters, call.Account.Get<Standing>().unlocked);
        var wasOpen = unlocked.is_unlock_recording;
        unlocked.is_unlock_recording = true;
        var work = master.Lesson(stage.LessonId).ProductId;
        var others = master.LessonStageMasterAsset.ModelList.Where(other => other.ChapterId == stage.ChapterId && other != stage && master.Lesson(other.LessonId).ProductId == work);
        if (wasOpen && (work, stage.ChapterId) == (1, 1) || others.Any(other => chapters.Find(chapter => chapter.Is(other))?.progress >= other.ClearProgress))
            return 0;
        return Array.Find(master.RecordingMasterAsset.ModelList, recording => recording.ProductId == work)?.Id ?? 0;
    }

    private static Common.ItemData[] PiecesOf(Purse purse) => [.. Enumerable.Range(1, 4).Select(id =>
        new Common.ItemData { type = (int)ItemType.ActPiece, id = id, quantity = purse.Find(ItemType.ActPiece, id).quantity })];

    private static CommonLesson.ResultData.MissionData[] Progress(
        Call call, LessonStageMasterModel stage, LessonBook.Chapter chapter, int[] pieces, IReadOnlyList<LessonActionResultRequestModel> outcomes) =>
    [
        .. LessonPlay.Missions(call.World.Master, stage).Select((row, i) =>
        {
            var (function, before) = (row.FunctionMaster, chapter.missions[i]);
            chapter.missions[i] = Math.Min(function.GetMaxProgress, before + function.FunctionType switch
            {
                LessonMissionType.TrainingMode => outcomes.Sum(static outcome => outcome.TrainingModeCount),
                LessonMissionType.LessonSkillTrigger => outcomes.SelectMany(static outcome => outcome.CardResultList.Values).Sum(static card => card.LessonSkillCount),
                LessonMissionType.Piece => pieces.ElementAtOrDefault(function.FirstParam - 1),
                LessonMissionType.Unit => Came(call, outcomes, call.World.Master.HeroineMasterAsset.ModelList.Where(heroine => heroine.UnitId == function.FirstParam).Select(static heroine => heroine.Id)),
                LessonMissionType.Link => Came(call, outcomes, call.World.Master.LinkBonusMasterAsset.ModelList.Get(link => link.Id == function.FirstParam).HeroineIds),
                _ => 0,
            });
            var isComplete = chapter.missions[i] >= function.GetMaxProgress;
            return new CommonLesson.ResultData.MissionData
            {
                id = row.MissionId, progress = chapter.missions[i], is_completed = isComplete,
                just_complete = isComplete && before < function.GetMaxProgress, reward_item = LessonPlay.RewardOf(row, call.World.Master),
            };
        }),
    ];

    /// <summary>Answers 1 if all of the heroines were in the deck.</summary>
    private static int Came(Call call, IReadOnlyList<LessonActionResultRequestModel> outcomes, IEnumerable<int> heroines)
    {
        var deck = outcomes[^1].CardResultList.Values.Select(card => call.World.Master.Card(call.Account.Get<CardBox>().Find(card.Id).master_id).HeroineId).ToHashSet();
        return heroines.All(deck.Contains) ? 1 : 0;
    }

    /// <summary>The deck, after its lessons.</summary>
    private static Common.CardData[] Teach(Call call, IReadOnlyList<LessonActionResultRequestModel> outcomes)
    {
        var (box, master) = (call.Account.Get<CardBox>(), call.World.Master);
        return [.. from gain in outcomes.SelectMany(static outcome => outcome.CardResultList.Values)
                   group gain by gain.Id into gains
                   select Grow(box.Find(gains.Key), gains.Sum(static gain => gain.Exp), gains.Sum(static gain => gain.Intimacy))];

        Common.CardData Grow(Common.CardData card, int exp, int intimacy)
        {
            var row = master.Card(card.master_id);
            var rarity = master.Rarity(row.Rarity);
            card.intimacy = Math.Min(card.intimacy + intimacy, rarity.MaxIntimacy);
            CardGrowth.Learn(card, exp, box, master);
            return card;
        }
    }

    /// <summary>The link bonuses that worked.</summary>
    private static Common.LinkBonusData[] Link(Call call, IReadOnlyList<LessonActionResultRequestModel> outcomes)
    {
        var (box, master) = (call.Account.Get<CardBox>(), call.World.Master);
        return [.. from gain in outcomes.SelectMany(static outcome => outcome.LinkBonusResultList.Values)
                   where gain.UsedCount > 0
                   group gain.Exp by gain.Id into gains
                   join link in box.link_bonuses on gains.Key equals link.id
                   select Grow(link, gains.Sum())];

        Common.LinkBonusData Grow(Common.LinkBonusData link, int exp)
        {
            var table = master.Link(link.id).ExpTableId;
            var needs = master.LinkBonusExpMasterAsset.ModelList.Get(row => row.Id == table).NeedExpList;
            link.exp = Math.Min(link.exp + exp, needs[^1]);
            link.level = needs.Count(need => need <= link.exp);
            return link;
        }
    }
}

/// <summary>Ends a lesson, once for each that was begun. What came of it the server finds out itself.</summary>
internal sealed class LessonResult() : Handler<Api.LessonResult.RequestBody>("lesson/result")
{
    protected override Api.LessonResult.Answer Answer(Call call, Api.LessonResult.RequestBody asked) =>
        new() { result = Take(call, LessonPlay.Stage(call, asked.lesson_id, asked.character_id, asked.chapter_no)) };

    public static CommonLesson.ResultData Take(Call call, LessonStageMasterModel stage)
    {
        var running = call.Account.Get<LessonBook>().running;
        if (running.has_result || (running.lesson_id, running.heroine_id, running.chapter_no) != (stage.LessonId, stage.CharacterId, stage.ChapterId))
            throw new Refusal(NetworkResultCode.LessonDoNotStart, "このレッスンはもう終わっています");
        running.has_result = true;
        return Take(call, stage, LessonEngine.Play(call, stage));
    }

    public static CommonLesson.ResultData Take(Call call, LessonStageMasterModel stage, LessonActionResultRequestModel outcome)
    {
        var (standing, gains) = (call.Account.Get<Standing>(), LessonGains.Give(call, stage, [outcome]));
        var staminas = call.Account.Get<Purse>().StaminasAt(call.World.Time);
        return new()
        {
            rank = standing.rank, exp = standing.exp, next_exp = standing.NextExp, lp = staminas[0], rp = staminas[1], follow_max = Friends.FollowMax(standing.rank),
            card_list = gains.Cards, link_bonus_list = gains.Links, mission_list = gains.Missions, update_item_list = gains.Changed,
            before_piece_list = gains.PiecesBefore, piece_list = gains.Pieces,
            drop_item_list = Array.ConvertAll(gains.Drops, static drop => new CommonLesson.ResultData.DropItemData
                { type = (int)drop.Reward.Type, id = drop.Reward.Id, quantity = drop.Reward.Quantity, drop_rank = drop.Rank }),
            drop_request_list = gains.Requests == 0 ? [] : [new() { type = (int)ItemType.EventFesFreeRequest, id = 1, quantity = gains.Requests }],
            stage_reward = gains.StageReward, gift_item_list = gains.Gifts, rank_up_reward_list = gains.RankRewards, present_count = call.Account.Get<PresentBox>().CountAt(call.World.Time),
            stamina_campaign = StaminaCampaign.Tell(call, StaminaKind.Lesson), campaign = Campaigns.At(call.World, Campaigns.TargetOf(stage)),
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
