/*
 * Computes lessons with the game's own logic and checks that the server, which plays them for
 * itself, books the same outcome. The constructor fills the game's singletons from the server;
 * Begin or BeginOfEvent then chooses and starts a lesson, Play computes it without a scene, and
 * Session.Report sends the result. Owned is read before and after to see what the account gained.
 * Tests change the account directly on the server's side, so the game's copy has to be loaded
 * again where it matters.
 */
using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Menu.Lesson.LessonPreparation;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Lesson;

/// <summary>The server plays each lesson itself, so its outcome must be what the player has seen.</summary>
public sealed class LessonServerTests : IDisposable
{
    private readonly ServerRun server = new(account: SampleAccount.Weeks);
    private readonly Account account;

    public LessonServerTests()
    {
        // The master data is set up before the player data, whose cards and decks refer to it. The
        // account is found by the user code that the login returns.
        GameManager.CreateInstance();
        MasterModelManager.Instance.Setup(server.World.Master);
        GameModel.IsTutorialEnd = true;
        account = server.World.Accounts.Find(long.Parse(server.LogIn().ResponseData.UserCode))!;
        UserModelManager.Instance.SetPlayerData(server.Play(new Player()).ResponseData);
    }

    public void Dispose() => server.Dispose();

    private static LessonModel Session => LessonModel.Instance;

    /// <summary>Chooses a chapter, and begins it with the first deck.</summary>
    private void Begin(LessonType type, int heroine, int chapter)
    {
        // The answer to this request fills the lesson lists, so it has to be awaited before the
        // first entry is taken.
        Playing.Await(server.Run, Session.RequestLessonIndex(type));
        var lesson = (type == LessonType.Week ? Session.WeekLessonDataList : Session.LessonDataList)[0];
        Session.SetSelectLessonStageId(type, lesson.Id, lesson.LessonId, chapter, heroine);
        // The preparation model is built from the stage that SetSelectLessonStageId has just
        // chosen, so the choice comes first.
        var (preparation, deck) = (new LessonPreparationSceneModel(Session.Lesson.LessonStageModel), UserModelManager.Instance.LessonDeckList[0]);
        preparation.SetLessonableLinkBonusList(deck);
        preparation.SetDeck(deck);
        Playing.Await(server.Run, Session.Start());
    }

    /// <summary>The same for an event's only lesson.</summary>
    private void BeginOfEvent()
    {
        const int festival = 1;
        var events = EventModel.Instance;
        server.World.GoTo(festival);
        Playing.Await(server.Run, events.RequestTop(festival));
        Playing.Await(server.Run, events.RequestLessonSelect());
        var lesson = events.LessonProduct!;
        var heroine = lesson.LessonHeroineGroupList[0].HeroineId;
        Session.SetSelectLessonStageId(LessonType.Event, lesson.Id, lesson.LessonId, 1, heroine);
        // No preparation model is used here, so the deck is set by its id and the link bonuses are
        // looked up from it before the start.
        Session.Lesson.DeckId = UserModelManager.Instance.LessonDeckList[0].Id;
        Session.FindLinkBonuses();
        Playing.Await(server.Run, Session.Start());
    }

    /// <summary>
    /// Computes the whole lesson at once, up to TurnMax, from what Session holds. Nothing is sent
    /// to the server; the returned state carries the outcome to report and is also what
    /// Session.Repeat takes.
    /// </summary>
    private static LessonActionSceneModel Play()
    {
        var state = new LessonActionSceneModel();
        state.Init(Session);
        LessonActionLogic.Execute(state, state.StageModel.TurnMax);
        return state;
    }

    private (long[] Pieces, long[] Cards, int[] Links) Owned
    {
        // Built anew at each reading: the numbers are copied into arrays, so an earlier reading
        // keeps its values when the account changes. The deck must be full, as an empty place
        // would throw at card!.
        get
        {
            var (purse, box) = (account.Get<Purse>(), account.Get<CardBox>());
            return ([.. Enumerable.Range(1, 4).Select(id => (long)purse.Find(ItemType.ActPiece, id).quantity)],
                [.. Session.FindDeck().CardList.Select(card => (long)box.Find(card!.Id).intimacy)], [.. box.link_bonuses.Select(static link => link.exp)]);
        }
    }

    /// <summary>
    /// Reads Owned once more and subtracts kind by kind: 120 pieces before and 135 now give 15.
    /// </summary>
    private int[] PiecesSince((long[] Pieces, long[] Cards, int[] Links) before) =>
        [.. Owned.Pieces.Zip(before.Pieces, static (after, before) => (int)(after - before))];

    private CardMasterModel Row(int card) => server.World.Master.CardMasterAsset.ModelList.First(row => row.Id == card);

    [Fact]
    public void Lesson_after_lesson_brings_what_the_player_has_seen()
    {
        // Enough for forty lessons in a row, so that none is refused for want of stamina.
        account.Get<Purse>().staminas[0].current = 9999;
        Begin(LessonType.Main, heroine: 1, chapter: 1);
        var (trainings, fevers) = (0, 0);
        for (var i = 0; i < 40; i++)
        {
            var (before, ended) = (Owned, Play());
            var outcome = ended.ResultRequestModel;
            Playing.Await(server.Run, Session.Report(outcome));
            var (now, book) = (Owned, account.Get<LessonBook>());
            // Session.Report has stored the server's answer in the save, and it is read from
            // there.
            var told = LessonSaveData.Load(0).LessonResultResponse;
            Assert.Equal(outcome.DropPieces, PiecesSince(before));
            Assert.Equal(outcome.DropItemList.Select(static drop => drop.DropRank), told.drop_item_list.Select(static drop => drop.drop_rank));
            // Tension and modes carry over into the next lesson. If the two sides differed here,
            // the following round would start from different states.
            Assert.Equal((outcome.Tension, (int)outcome.LessonMode, (int)outcome.ModeType, outcome.TrainingModeTurnCount, outcome.FeverModeTurnCount),
                (book.tension, book.lesson_mode, book.mode_type, book.training.turn_count, book.fever.turn_count));
            // Experience stops at the link's maximum: 90 and a gain of 20 with a maximum of 100
            // leave 100. Links that were not used are left out.
            Assert.All(outcome.LinkBonusResultList.Values.Where(static link => link.UsedCount > 0), link =>
                Assert.Equal(Math.Min(before.Links[Place(link.Id)] + link.Exp, link.MaxExp), now.Links[Place(link.Id)]));
            (trainings, fevers) = (trainings + outcome.TrainingModeCount, fevers + outcome.FeverModeCount);
            Playing.Await(server.Run, Session.Repeat(ended));
        }
        // Without a training and a fever among the forty lessons, the comparison of their turn
        // counts would have proved little.
        Assert.True(trainings > 0 && fevers > 0);

        int Place(int link) => account.Get<CardBox>().link_bonuses.FindIndex(own => own.id == link);
    }

    [Fact]
    public void On_every_day_of_the_week_there_is_a_lesson_with_a_teacher()
    {
        Playing.Await(server.Run, Session.RequestLessonIndex(LessonType.Week));
        // Days are numbered from 1 to 7, and several lessons may share one; after Distinct the
        // whole week must remain, without a gap.
        Assert.Equal(Enumerable.Range(1, 7), Session.WeekLessonDataList.SelectMany(static lesson => lesson.StartDayOfWeekList).Distinct().Order());
    }

    /// <summary>The second order of Hiyori's second chapter asks for Aoi.</summary>
    [Theory]
    [InlineData(4, 1)]
    [InlineData(3, 0)]
    public void An_order_for_two_heroines_is_done_when_both_came(int partner, int progress)
    {
        var (box, book) = (account.Get<CardBox>(), account.Get<LessonBook>());
        account.Get<Purse>().staminas[0].current = 100;
        book.chapters.Add(new() { lesson_id = 1, heroine_id = 1, chapter_no = 1, progress = 30, missions = new int[3] });
        // Places take the ids of cards in the player's box, not of master rows, hence the lookup
        // by heroine. Only the second place differs between the two cases.
        box.lesson_decks[0].card_ids = [Card(1), Card(partner), Card(6), Card(7)];
        server.Play(new Quill.Network.Home());
        // Deck and chapters were changed on the server, so the game loads the player again;
        // otherwise Begin would use the old deck.
        UserModelManager.Instance.SetPlayerData(server.Play(new Player()).ResponseData);

        Begin(LessonType.Main, heroine: 1, chapter: 2);
        Playing.Await(server.Run, Session.Report(Play().ResultRequestModel));
        // Index 1 is the second order. With partner 4 it counts one lesson, with partner 3 it
        // stays at 0.
        Assert.Equal(progress, book.chapters.Find(static chapter => chapter is { heroine_id: 1, chapter_no: 2 })!.missions[1]);

        long Card(int heroine) => box.cards.First(card => Row(card.master_id).HeroineId == heroine).id;
    }

    [Fact]
    public void A_lesson_tells_of_the_story_that_its_own_hearts_have_opened()
    {
        var (box, master) = (account.Get<CardBox>(), server.World.Master);
        var card = box.Find(box.lesson_decks[0].card_ids[0]);
        var story = master.StoryCardMasterAsset.ModelList.First(story => story.CardMasterId == card.master_id && story.Friendship > 0);
        var rarity = master.CardRarityMasterAsset.ModelList.First(row => row.Id == Row(card.master_id).Rarity);
        // One point short of the story: a Friendship of 2 at 100 points each would give 199, so
        // the first point that the lesson adds opens it.
        card.intimacy = story.Friendship * rarity.NextFavorPoint - 1;
        account.Reset<StoryBook>();

        Begin(LessonType.Main, heroine: 1, chapter: 1);
        Playing.Await(server.Run, Session.Report(Play().ResultRequestModel));
        Assert.Equal([story], Session.Lesson.Stories.Cards);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Lessons_that_went_on_without_the_player_bring_what_their_game_computes(bool isOfEvent)
    {
        const int turnsSeen = 3, turnSeconds = 30;
        account.Get<Purse>().staminas[0].current = 100;
        if (isOfEvent)
            BeginOfEvent();
        else
            Begin(LessonType.Main, heroine: 1, chapter: 1);
        var auto = LessonAutoModel.Instance;
        Playing.Await(server.Run, auto.Start(turnsSeen));
        // Thirty turns of time pass. The lesson that was left takes 7 of them, two more take 10
        // each, and 3 remain: three results, and the fourth lesson stands at turn 4.
        server.World.TimeOffset += 3 * 10 * turnSeconds;

        // The order matters: the save restores the session, Resume asks the server how far things
        // went, and Compute plays those lessons before they can be reported.
        Session.TakeUp(LessonSaveData.Load(0));
        Playing.Await(server.Run, auto.Resume());
        auto.Compute();
        Assert.Equal((3, turnsSeen + 1), (auto.ResultCount, auto.NowLessonTurn));
        var before = Owned;
        Playing.Await(server.Run, auto.Report());
        Compare(auto.LessonResultList);

        // And the one in which the server stopped.
        before = Owned;
        var outcome = Play().ResultRequestModel;
        Playing.Await(server.Run, Session.Report(outcome));
        Compare([outcome]);

        // Uses the captured before, which must be read again ahead of each report. Pieces add up
        // over all the outcomes, while tension is a state, so the last outcome alone decides it.
        void Compare(List<LessonActionResultRequestModel> outcomes)
        {
            Assert.Equal(Enumerable.Range(0, 4).Select(kind => outcomes.Sum(outcome => outcome.DropPieces[kind])), PiecesSince(before));
            Assert.Equal(outcomes[^1].Tension, account.Get<LessonBook>().tension);
        }
    }

    /// <summary>Whoever sends other numbers gets what the lesson was worth.</summary>
    [Fact]
    public void Nobody_is_believed_what_a_lesson_has_brought()
    {
        Begin(LessonType.Main, heroine: 1, chapter: 1);
        var (seed, before, outcome, card) = (Session.Lesson.LessonLogicParameter.RandomSeed, Owned, Play().ResultRequestModel, Session.FindDeck().CardList[0]!);
        // Starting again without a report keeps the seed, so the outcome computed above is still
        // the one that the server arrives at.
        Playing.Await(server.Run, Session.Start());
        Assert.Equal(seed, Session.Lesson.LessonLogicParameter.RandomSeed);
        string[] cards = [$"{card.Id},99999999,99999999,1"], links = ["1,99999,1"];
        Report([999_999_999, -5, 0, 0], ["25,9999"], cards, links);
        Assert.Equal(outcome.DropPieces, PiecesSince(before));
        // The report went past Session, so card still has its old experience, and the expected
        // value is that plus the computed gain, cut at the level limit.
        Assert.Equal(Math.Min(card.Exp + outcome.CardResultList[card.Id].Exp, card.LimitLevelExp), account.Get<CardBox>().Find(card.Id).exp);
        // The first report has ended the lesson, so there is nothing left for a second one.
        Assert.Throws<InvalidOperationException>(() => Report([], [], [], []));

        void Report(int[] pieces, string[] drops, string[] cards, string[] links) => server.Play(new LessonResult(
            Session.Lesson.LessonId, 1, 1, pieces, drops, [], [], 50, cards, links, 9, 9, new(), 1, new(), 1, [], 0));
    }
}
