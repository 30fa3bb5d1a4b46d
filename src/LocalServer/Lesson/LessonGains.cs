/*
 * Turns the outcomes of lessons in one chapter into changes of the player's account, and keeps
 * what changed so that a result can be told from it. Give is the way in: it makes the object and
 * runs the steps in a fixed order, from items, progress and experience to the cards, the stories
 * and the start of the next lesson. The steps share the call, the stage, its orders and the
 * outcomes through fields, and leave their findings in the properties. There must be at least one
 * outcome, because the deck and the next start are read from the last one.
 */
using BRIO;
using BRIO.Menu.Lesson.LessonAction;

namespace LocalServer;

/// <summary>The gains of a player in lessons of one chapter.</summary>
internal sealed class LessonGains
{
    private readonly Call call;
    private readonly LessonStageMasterModel stage;
    /// <summary>
    /// The place of an order in this array is also its place in the chapter's saved missions.
    /// </summary>
    private readonly LessonMissionMasterModel[] orders;
    private readonly IReadOnlyList<LessonActionResultRequestModel> outcomes;

    /// <summary>The stories that the lessons have opened.</summary>
    private OpenStories stories = new([], [], [], [], [], []);

    private LessonGains(Call call, LessonStageMasterModel stage, IReadOnlyList<LessonActionResultRequestModel> outcomes) =>
        (this.call, this.stage, this.outcomes, orders) = (call, stage, outcomes, LessonPlay.Missions(call.World.Master, stage));

    /// <summary>
    /// One entry for each piece kind from 1 to 4, taken before and after the drops are handed out.
    /// </summary>
    public Common.ItemData[] PiecesBefore { get; private set; } = [];
    public Common.ItemData[] Pieces { get; private set; } = [];
    /// <summary>
    /// One row for each single drop, so an item that fell twice is here twice.
    /// </summary>
    public DropMasterModel[] Drops { get; private set; } = [];

    /// <summary>The player's stock of each item that has changed.</summary>
    public Common.ItemData[] Changed { get; private set; } = [];

    /// <summary>The rewards for points that fell, and what the player could not carry. Like all rewards, they lie in the present box.</summary>
    public Common.ItemData[] Gifts { get; private set; } = [];
    public CommonLesson.ResultData.MissionData[] Missions { get; private set; } = [];

    /// <summary>The reward for all that there is to do in the chapter; nothing if that was done before, or is not done yet.</summary>
    public Common.ItemData StageReward { get; private set; } = new();

    /// <summary>The rewards for the ranks that were reached.</summary>
    public Common.ItemData[] RankRewards { get; private set; } = [];
    public Common.CardData[] Cards { get; private set; } = [];
    public Common.LinkBonusData[] Links { get; private set; } = [];

    /// <summary>The number of requests for the festival that fell.</summary>
    public int Requests { get; private set; }
    /// <summary>
    /// This and the recording below stay 0 if nothing was opened.
    /// </summary>
    public int UnlockedChapter { get; private set; }
    public int UnlockedRecording { get; private set; }
    /// <summary>
    /// Tells the first of the newly opened lesson stories, or 0 if there is none.
    /// </summary>
    public int UnlockedLessonStory => stories.Lessons.FirstOrDefault()?.Id ?? 0;

    private MasterAssets Master => call.World.Master;
    private bool IsOfEvent => LessonPlay.IsOfEvent(stage);
    /// <summary>
    /// The event's own number, such as 7 for lesson 10,007. It has a meaning only if IsOfEvent
    /// holds.
    /// </summary>
    private int Event => stage.LessonId - LessonPlay.OfEvents;

    /// <summary>Gives all that lessons have brought, and remembers how the last one ended.</summary>
    /// <param name="call">The player's request.</param>
    /// <param name="stage">Their chapter.</param>
    /// <param name="outcomes">The outcome of each lesson.</param>
    public static LessonGains Give(Call call, LessonStageMasterModel stage, IReadOnlyList<LessonActionResultRequestModel> outcomes)
    {
        // The open stories are noted before anything is given. Taken later, they would already
        // hold what these lessons opened, and the comparison below would miss it.
        var (gains, known) = (new LessonGains(call, stage, outcomes), OpenStories.Of(call));
        gains.GiveItems();
        gains.AddProgress();
        gains.AddExperience();
        gains.CountDeeds();
        (gains.Cards, gains.Links) = (gains.Teach(), gains.Link());
        gains.Requests = FestivalEvent.Take(call, outcomes.SelectMany(static outcome => outcome.DropRequestList).Select(static request => request.Id));
        // Compared after items, progress, experience and cards have changed, so that a story
        // opened by any of them is found.
        gains.stories = OpenStories.Of(call).Since(known, call.World);
        call.Account.Get<StoryBook>().Announce(gains.stories.Main);
        // Writes to the book how the last lesson ended, which the next one takes as its beginning.
        gains.PrepareNext();
        return gains;
    }

    // Items

    private void GiveItems()
    {
        var (purse, handout) = (call.Account.Get<Purse>(), new Handout(call.Account, call.World));
        (PiecesBefore, Drops) = (PiecesOf(purse), FindDrops());
        // Kinds count from 1 while the pieces of an outcome are indexed from 0, which Found evens
        // out. Pieces of [3, 0, 1, 0] give 3 of kind 1 and 1 of kind 3; kinds with nothing found
        // are passed over.
        for (var kind = 1; kind <= PiecesBefore.Length; kind++)
            if (Found(kind) is > 0 and var pieces)
                handout.GiveOrKeep(Some(ItemType.ActPiece, kind, pieces));
        foreach (var item in Drops.Select(static drop => drop.Reward.Item))
        {
            // Of points there is no end.
            if ((ItemType)item.type == ItemType.EventPoint)
                handout.Mention(purse.Change(item.type, item.id, item.quantity));
            else
                handout.GiveOrKeep(item);
        }
        (Pieces, Changed) = (PiecesOf(purse), handout.Result.player.item_list);
        // Runs after the loop has added the points. Distinct asks for each event once, even if its
        // points fell several times, and OfType below leaves out events for which no fair was
        // found.
        var fairs = from held in Drops.Where(static drop => drop.Reward.Type == ItemType.EventPoint).Select(static drop => drop.Reward.Id).Distinct()
                    select Fair.Find(call, held);
        Gifts = [.. fairs.OfType<Fair>().SelectMany(static fair => fair.Reach()), .. handout.Result.gift_item_list];
    }

    /// <summary>
    /// Reads the quantities as numbers, so the entries made before the handout can be set beside
    /// those made after it.
    /// </summary>
    private static Common.ItemData[] PiecesOf(Purse purse) =>
        [.. Enumerable.Range(1, 4).Select(kind => Some(ItemType.ActPiece, kind, purse.Find(ItemType.ActPiece, kind).quantity))];

    /// <summary>The number of pieces of a kind that fell.</summary>
    private int Found(int kind) => outcomes.Sum(outcome => outcome.DropPieces.ElementAtOrDefault(kind - 1));

    private DropMasterModel[] FindDrops()
    {
        // Spreads quantities into single rows: a fallen entry with quantity 2 becomes two equal
        // drops, which are then given and told one by one.
        var drops = from outcome in outcomes
                    from fallen in outcome.DropItemList.Concat(outcome.DropEventItemList)
                    from drop in Enumerable.Repeat(LessonRewards.Find(fallen.Id, Master), fallen.Quantity)
                    select drop;
        // Each lesson of an event brings a ticket, so that nobody rehearses in vain.
        return IsOfEvent ? [.. drops, .. Enumerable.Repeat(LessonRewards.TicketOf(stage, Master), outcomes.Count)] : [.. drops];
    }

    // The chapter

    /// <summary>Brings the chapter and its orders forward, and opens what lies behind them.</summary>
    private void AddProgress()
    {
        // Find adds the chapter if it is new and sizes its missions to the orders, so the index
        // used below is in range.
        var chapter = call.Account.Get<LessonBook>().Find(stage, orders.Length);
        // Both are noted before the progress moves. The rewards below depend on the step from not
        // reached to reached, so playing the chapter again does not bring them again.
        var (wasCleared, wasDone) = (chapter.progress >= stage.ClearProgress, IsDone(chapter));
        // Progress stops at the goal. With a goal of 100, a chapter at 90 that gets one lesson of
        // 20 turns stands at 100, not 110.
        chapter.progress = Math.Min(chapter.progress + outcomes.Count * stage.Length, stage.ClearProgress);
        // Advance writes to the saved missions through the reference. The results are put into an
        // array at once because going through the query a second time would add the progress
        // twice.
        Missions = [.. orders.Select((order, i) => Advance(order, ref chapter.missions[i]))];
        foreach (var (order, mission) in orders.Zip(Missions).Where(static pair => pair.Second.just_complete))
            call.Give(mission.reward_item, $"オーダー「{order.Name.Trim('「', '」')}」のごほうび");
        // Asks again after the orders have moved, since the last order may be completed in a later
        // lesson than the one that cleared the chapter.
        if (!wasDone && IsDone(chapter))
            call.Give(StageReward = Master.LessonChapter(stage.ChapterId).Reward.Item, "Chapterクリアのごほうび");

        // Lessons of events leave the recording to Fair and open no next chapter. For the others
        // the equality is enough, because progress was capped at the goal above.
        if (IsOfEvent)
            UnlockedRecording = Fair.OpenRecording(call, Event);
        else if (!wasCleared && chapter.progress == stage.ClearProgress)
            (UnlockedChapter, UnlockedRecording) = (FindNextChapter(), FindRecording());
    }

    /// <summary>
    /// Needs the turns and every order at its maximum. A chapter without orders is done as soon as
    /// it is cleared.
    /// </summary>
    private bool IsDone(LessonBook.Chapter chapter) =>
        chapter.progress >= stage.ClearProgress && orders.Zip(chapter.missions).All(static pair => pair.Second >= pair.First.FunctionMaster.GetMaxProgress);

    private CommonLesson.ResultData.MissionData Advance(LessonMissionMasterModel order, ref int progress)
    {
        var (function, before) = (order.FunctionMaster, progress);
        // Adds what these lessons brought and caps the sum. With a maximum of 3, progress of 2 and
        // two more pieces give 3. Kinds of order that are not named here stay where they are.
        progress = Math.Min(function.GetMaxProgress, before + function.FunctionType switch
        {
            LessonMissionType.TrainingMode => outcomes.Sum(static outcome => outcome.TrainingModeCount),
            LessonMissionType.LessonSkillTrigger => outcomes.Sum(static outcome => outcome.CardResultList.Values.Sum(static card => card.LessonSkillCount)),
            LessonMissionType.Piece => Found(function.FirstParam),
            LessonMissionType.Unit => Came(from heroine in Master.HeroineMasterAsset.ModelList where heroine.UnitId == function.FirstParam select heroine.Id),
            LessonMissionType.Link => Came(Master.Link(function.FirstParam).HeroineIds),
            _ => 0,
        });
        // An order is just complete if it was below its maximum before. One that already stood at
        // 3 of 3 is told as completed but brings no second reward.
        var isComplete = progress >= function.GetMaxProgress;
        return new()
        {
            id = order.MissionId, progress = progress, is_completed = isComplete, just_complete = isComplete && before < function.GetMaxProgress,
            reward_item = LessonPlay.RewardOf(order, Master),
        };
    }

    /// <summary>Answers 1 if all of the heroines were in the deck.</summary>
    private int Came(IEnumerable<int> heroines) => heroines.All(FindDeck().Contains) ? 1 : 0;

    /// <summary>The heroines in the deck.</summary>
    private HashSet<int> FindDeck()
    {
        var box = call.Account.Get<CardBox>();
        // Goes from the card results of the last lesson to the player's cards, and from those to
        // their heroines. As it is a set, two cards of one heroine count as one.
        return [.. outcomes[^1].CardResultList.Values.Select(card => Master.Card(box.Find(card.Id).master_id).HeroineId)];
    }

    /// <summary>
    /// Looks for the following chapter of the same lesson and heroine; 0 if this was the last.
    /// </summary>
    private int FindNextChapter() => LessonPlay.Find(Master, stage.LessonId, stage.CharacterId, stage.ChapterId + 1)?.ChapterId ?? 0;

    /// <summary>
    /// The first lesson in which a chapter was learned opens its recording. The first of all opens recordings as such, and with them that
    /// of the very first chapter.
    /// </summary>
    private int FindRecording()
    {
        var (chapters, unlocked) = (call.Account.Get<LessonBook>().chapters, call.Account.Get<Standing>().unlocked);
        // Kept before the flag is set, since the test below has to know whether recordings were
        // open until now.
        var wasOpen = unlocked.is_unlock_recording;
        unlocked.is_unlock_recording = true;
        var work = Master.Lesson(stage.LessonId).ProductId;
        // Leaves out the present chapter, which AddProgress has already brought to its goal.
        // Otherwise it would count as one learned earlier, and no recording would ever be told.
        var others = from other in Master.LessonStageMasterAsset.ModelList
                     where other.ChapterId == stage.ChapterId && other != stage && Master.Lesson(other.LessonId).ProductId == work
                     select other;
        // A chapter that the player has never begun gives null here, and null is not at least the
        // goal, so it does not count as learned.
        if (wasOpen && (work, stage.ChapterId) == (1, 1) || others.Any(other => chapters.Find(chapter => chapter.Is(other))?.progress >= other.ClearProgress))
            return 0;
        // Picks the first recording of the work, or 0 if the work has none.
        return Array.Find(Master.RecordingMasterAsset.ModelList, recording => recording.ProductId == work)?.Id ?? 0;
    }

    // The player

    private void AddExperience()
    {
        var (standing, ranks) = (call.Account.Get<Standing>(), Master.RankRewardMasterAsset.ModelList);
        // The rate is in thousandths and is applied before the division, which rounds down. Two
        // lessons of 10 stamina at a rate of 1500 bring 30.
        standing.exp += outcomes.Count * stage.Stamina * Campaigns.RateOf(call.World, CampaignKind.Exp, Campaigns.TargetOf(stage)) / 1000;
        // Loops because many lessons at once may raise several ranks. With 250 points and needs of
        // 100 and then 120, the player rises twice and keeps 30.
        while (standing.exp >= standing.NextExp(Master))
        {
            // Taken off before the rank rises, so that it is the need just met and not that of the
            // next rank.
            standing.exp -= standing.NextExp(Master);
            standing.rank++;
            // Takes the last row that is not above the new rank, so the rows must be in rising
            // order. With rows for 1, 10 and 20, rank 14 gets the reward of 10.
            var reward = ranks.Last(row => row.Rank <= standing.rank).Reward.Item;
            call.Give(reward, $"マネージャーランク{standing.rank}のお祝い");
            RankRewards = [.. RankRewards, reward];
        }
    }

    private void CountDeeds()
    {
        var (missions, career) = (new Missions(call), call.Account.Get<Career>());
        missions.Count(Deed.Learn, outcomes.Count);
        if (IsOfEvent)
            missions.Count(Deed.LearnForEvent, outcomes.Count, Event);
        career.Add(Work.Lesson, outcomes.Count);
        var (there, bonds) = (FindDeck(), call.Account.Get<Bonds>());
        // The heroine of the lesson counts even if she was not in the deck, and once if she was.
        // Those who are not in the player's own list are passed over below.
        there.Add(stage.CharacterId);
        foreach (var heroine in call.Account.Get<Standing>().heroines.Where(heroine => there.Contains(heroine.id)))
            bonds.Open(heroine.id).lessons += outcomes.Count;
        career.Add(Work.Fever, outcomes.Sum(static outcome => outcome.FeverModeCount));
    }

    // The deck

    /// <summary>The cards of the deck, after their lessons.</summary>
    private Common.CardData[] Teach()
    {
        var box = call.Account.Get<CardBox>();
        // Sums the gains of a card over all lessons before it grows, so that it appears once in
        // the result: 50 and 60 points are learned as 110.
        return [.. from gain in outcomes.SelectMany(static outcome => outcome.CardResultList.Values)
                   group gain by gain.Id into gains
                   select Grow(box.Find(gains.Key), gains.Sum(static gain => gain.Exp), gains.Sum(static gain => gain.Intimacy))];

        Common.CardData Grow(Common.CardData card, int exp, int intimacy)
        {
            var rarity = Master.Rarity(Master.Card(card.master_id).Rarity);
            // Intimacy beyond the maximum of the card's rarity is lost.
            card.intimacy = Math.Min(card.intimacy + intimacy, rarity.MaxIntimacy);
            CardGrowth.Learn(card, exp, box, Master);
            return card;
        }
    }

    /// <summary>The link bonuses that worked.</summary>
    private Common.LinkBonusData[] Link()
    {
        var box = call.Account.Get<CardBox>();
        // Bonuses that were never used gain nothing, and the join drops any that the player's box
        // does not hold.
        return [.. from gain in outcomes.SelectMany(static outcome => outcome.LinkBonusResultList.Values)
                   where gain.UsedCount > 0
                   group gain.Exp by gain.Id into gains
                   join link in box.link_bonuses on gains.Key equals link.id
                   select Grow(link, gains.Sum())];

        Common.LinkBonusData Grow(Common.LinkBonusData link, int exp)
        {
            var table = Master.Link(link.id).ExpTableId;
            var needs = Master.LinkBonusExpMasterAsset.ModelList.Get(row => row.Id == table).NeedExpList;
            // The needs are totals from the beginning, not steps, and must rise, as the last one
            // caps the points.
            link.exp = Math.Min(link.exp + exp, needs[^1]);
            // The level is the number of needs that are met. With needs of 0, 100 and 300, 150
            // points make level 2, and 300 make level 3, the highest.
            link.level = needs.Count(need => need <= link.exp);
            return link;
        }
    }

    /// <summary>
    /// The caller names the type of its own answer, which has to derive from the shared data. The
    /// same holds for the two methods below.
    /// </summary>
    public T[] TellMainStories<T>() where T : CommonLesson.ResultData.UnlockMainStoryData, new() =>
        Array.ConvertAll(stories.Main, static story => new T { story_id = story.Id, chapter_no = story.ChapterId, story_no = story.ScenarioId });

    /// <summary>
    /// The character's number is taken from the story's Id here, unlike in the main stories, where
    /// Id is the story's own.
    /// </summary>
    public T[] TellCardStories<T>() where T : CommonLesson.ResultData.UnlockStoryScenarioData, new() =>
        Array.ConvertAll(stories.Cards, static story => new T { character_id = story.Id, scenario_no = story.ScenarioId });

    public T[] TellLinkStories<T>() where T : CommonLesson.ResultData.UnlockStoryLinkSkillData, new() =>
        Array.ConvertAll(stories.Links, static story => new T { link_skill_id = story.LinkBonusId, scenario_no = story.ScenarioId });

    /// <summary>Lets the next lesson begin as the last one has ended.</summary>
    private void PrepareNext()
    {
        // Only the last outcome matters, as each lesson goes on from the one before. LessonEngine
        // reads these values when it plays the next lesson, and LessonRetry tells them to the
        // client, so both begin alike.
        var (book, last) = (call.Account.Get<LessonBook>(), outcomes[^1]);
        (book.lesson_mode, book.mode_type, book.tension) = ((int)last.LessonMode, (int)last.ModeType, last.Tension);
        book.training = new() { fever_point = last.TrainingModeFeverPoint, turn_count = last.TrainingModeTurnCount };
        book.fever = new() { type = last.FeverModeType, turn_count = last.FeverModeTurnCount };
    }
}
