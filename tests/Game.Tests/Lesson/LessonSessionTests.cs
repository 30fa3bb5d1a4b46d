/*
 * Runs lessons through the game's models without a scene and checks their cost, their yield and
 * how they survive a restart. The constructor logs in, loads the player and chooses heroine 1's
 * first chapter. A test then calls Session.Start, Play and Session.Report, whose answer becomes
 * Session.ResultModel, and goes on with Repeat or Close. Save slot 0 outlasts Session.Release, and
 * Resume takes the lesson up from it. Lessons that went on alone pass through LessonAutoModel in
 * the order Start, Resume, Compute, Report.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Lesson;

/// <summary>Lessons against the server, by a player whose game may end at any moment.</summary>
public sealed class LessonSessionTests : IDisposable
{
    private readonly ServerRun server = new(account: SampleAccount.Weeks);

    /// <summary>
    /// Login comes first, and the master data before the models that are built on it. Items are
    /// fetched by a request of their own, because Pieces reads them from the user model. The lesson
    /// index must have arrived before a lesson is chosen from its list.
    /// </summary>
    public LessonSessionTests()
    {
        server.LogIn();
        MasterModelManager.Instance.Setup(server.World.Master);
        Await(User.RequestPlayer());
        User.SetItemData(server.Play(new Item()).ResponseData.item_list);
        Await(Session.RequestLessonIndex(LessonType.Main));
        var lesson = Session.LessonDataList[0];
        Session.SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapterId: 1, heroineId: 1);
        Session.SetDeck(User.LessonDeckList[0], User.GetLessonableLinkBonusList(User.LessonDeckList[0], null));
    }

    private static LessonModel Session => LessonModel.Instance;
    private static UserModelManager User => UserModelManager.Instance;

    [Fact]
    public void A_lesson_costs_stamina_and_brings_what_its_turns_showed()
    {
        var (stamina, pieces) = (User.GetStamina(StaminaType.Lesson)!.Current, Pieces());
        Await(Session.Start());
        // Stamina is taken when the lesson starts, not when it is reported.
        Assert.Equal(stamina - Session.Lesson.LessonStageModel.GetStamina(), User.GetStamina(StaminaType.Lesson)!.Current);

        var card = User.LessonDeckList[0].CardList[0]!;
        // Report changes this same card object, so its experience is copied beforehand and
        // card.Exp is read again below as the new value.
        var (exp, lessons) = (card.Exp, Lessons(card));
        var outcome = Play().Ended.ResultRequestModel;
        Await(Session.Report(outcome));
        Assert.Equal(pieces.Zip(outcome.DropPieces, static (before, gain) => before + gain), Pieces());
        Assert.Equal(outcome.DropPieces, Session.ResultModel!.DropPieceList.Select(static piece => piece.Quantity));
        Assert.Equal((exp, card.Exp), (Session.ResultModel.BeforeCardList[0].Exp, Session.ResultModel.CardList[0].Exp));
        // The gain is cut at the level limit: 950 and 100 more with a limit of 1000 give 1000.
        Assert.Equal(Math.Min(exp + outcome.CardResultList[card.Id].Exp, card.LimitLevelExp), card.Exp);

        Assert.Equal(lessons + 1, Lessons(card));

        // The lesson was paid for once.
        Assert.Equal(302605, Assert.Throws<NetworkException>(() => Await(Session.Report(outcome))).ErrorId);

        int Lessons(CardModel card) => server.Play(new PortalHeroineInfo(card.HeroineMaster.Id)).ResponseData.history.lesson_count;
    }

    [Fact]
    public void What_the_bag_has_no_room_for_waits_in_the_present_box()
    {
        const int most = 9999;
        var account = server.World.Accounts.Find(long.Parse(server.Play(new UserLogin()).ResponseData.user_code))!;
        var (purse, drops) = (account.Get<Purse>(), server.World.Master.DropMasterAsset.ModelList);
        // Drops that belong to an event are left out; the others are what this lesson can bring.
        var things = drops.Where(static drop => drop.EventId == 0).Select(static drop => drop.Reward);
        // Fills up by the difference, so that the purse holds exactly 9999 of each thing: with 120
        // there, 9879 are added.
        foreach (var thing in things.DistinctBy(static reward => (reward.Type, reward.Id)))
            purse.Change((int)thing.Type, thing.Id, most - purse.Find(thing.Type, thing.Id).quantity);
        server.Play(new UserLogin()); // with it the server saves what it finds changed
        var found = 0;
        Await(Session.Start());
        // The second lesson drops things that may already be waiting, which the check for distinct
        // presents at the end needs.
        for (var i = 0; i < 2; i++)
        {
            var ended = Play().Ended;
            Await(Session.Report(ended.ResultRequestModel));
            // One drop can stand for several things: 2 drops whose reward has a quantity of 3 make
            // 6.
            var fallen = ended.ResultRequestModel.DropItemList.Sum(item => item.Quantity * drops.Single(drop => drop.Id == item.Id).Reward.Quantity);
            Assert.Equal(fallen, Session.ResultModel!.GiftItemList.Sum(static gift => gift.Quantity));
            found += fallen;
            Await(Session.Repeat(ended));
        }
        // If nothing had fallen, all the sums would agree at 0 and the test would show nothing.
        Assert.NotEqual(0, found);
        // Act pieces are exempt from the limit.
        Assert.All(purse.items, static item => Assert.True(item.quantity <= most || item.type == (int)ItemType.ActPiece));
        // The box may hold other presents, so only those with the text for overflow are counted.
        var waiting = account.Get<PresentBox>().waiting.FindAll(static present => present.description == "もちきれなかった分です");
        Assert.Equal(found, waiting.Sum(static present => present.item.quantity));
        // What overflows twice is added to the waiting present of its type and id and does not
        // become a second one.
        Assert.Distinct(waiting.Select(static present => (present.item.type, present.item.id)));
    }

    /// <summary>Three lessons of the first heroine who learns a chapter.</summary>
    [Fact]
    public void What_a_lesson_has_earned_lies_in_the_present_box_and_is_told_once()
    {
        var account = server.World.Accounts.Find(long.Parse(server.Play(new UserLogin()).ResponseData.user_code))!;
        var (standing, book, presents) = (account.Get<Standing>(), account.Get<LessonBook>(), account.Get<PresentBox>());
        account.Get<Purse>().staminas[0] = new() { type = 1, current = 100, max = 100 };
        book.chapters.RemoveAll(static chapter => chapter is { lesson_id: 2 or 7, chapter_no: 1 }); // of the second work
        standing.rank = 7;
        account.Get<StoryBook>().announced.Clear();
        account.Get<StoryBook>().read.Clear();
        // Thirty points short, so that two lessons do not reach rank 8 and the third does. The
        // rank is set first because NextExp is asked of this same standing.
        standing.exp = standing.NextExp(server.World.Master) - 30;
        account.Get<StoryBook>().announced.Clear();
        server.Play(new UserLogin()); // with it the server saves what it finds changed
        // The account was changed on the server's side, so player and lesson index are loaded
        // again before a choice is made.
        Await(User.RequestPlayer());
        Await(Session.RequestLessonIndex(LessonType.Main));
        var lesson = Session.LessonDataList[1];
        Session.SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapterId: 1, heroineId: 8);

        var before = presents.CountAt(server.World.Time);
        for (var i = 1; i <= 3; i++)
        {
            Await(Session.Start());
            Await(Session.Report(Play().Ended.ResultRequestModel));
            var (result, isLast) = (Session.ResultModel!, i == 3);
            // Lessons one and two unlock nothing and leave the rank at 7. The third opens chapter
            // 2 and recording 2, and brings rank 8 with one reward.
            Assert.Equal((isLast ? 2 : 0, isLast ? 2 : 0, isLast ? 8 : 7, isLast ? 1 : 0),
                (result.UnlockLessonChapterNo, result.UnlockRecordingId, result.UserRank, result.RankUpRewardList.Length));
            Assert.Equal(isLast, Session.Lesson.Stories.Lesson is { Id: 20801 } && Session.Lesson.Stories.Main is [{ UnlockRank: 8 }]);
            // Every completed mission, rank reward and stage reward is one present: two missions
            // and nothing else raise the count by 2. The total runs on over the three lessons.
            before += result.CompletedMissions.Length + result.RankUpRewardList.Length + (result.StageCompleteReward is null ? 0 : 1);
            // The server's box and the number that the game shows must both follow.
            Assert.Equal((before, before), (presents.CountAt(server.World.Time), User.PresentCount));
        }
    }

    [Fact]
    public void A_lesson_that_was_interrupted_comes_back_as_it_was()
    {
        Await(Session.Start());
        var (turns, ended) = Play();
        // The lesson is computed a second time from the save alone, and the log of its turns must
        // come out word for word the same.
        Assert.Equal(turns, Resume().Turns);

        Await(Session.Report(ended.ResultRequestModel));
        // Taken as plain values now, because Resume releases the session together with its result.
        var (shown, drops) = (Describe(Session.ResultModel!), Drops());
        Assert.False(LessonSaveData.Load(0).IsLesson);
        // Play rebuilds the final state of the reported lesson, which Repeat needs below; the
        // result itself comes back through RestoreResult.
        ended = Resume().Ended;
        Session.RestoreResult();
        Assert.Equal((shown, drops), (Describe(Session.ResultModel!), Drops()));

        Await(Session.Repeat(ended));
        // The second lesson runs, and the ten turns of the first are counted.
        Assert.Equal((2, 10), (Session.Lesson.RepeatCount, Session.Lesson.TurnTotal));
        Assert.Equal(Play().Turns, Resume().Turns);
        Await(Session.Close());
        Assert.False(LessonSaveData.IsExist(0));

        static int Drops() => Session.Lesson.DropItems.Sum(static item => item.quantity);
    }

    /// <summary>The first lesson is the one that the player left, and the last one goes on as if they had begun it.</summary>
    [Fact]
    public void Lessons_that_went_on_are_computed_when_the_player_comes_back()
    {
        var auto = LessonAutoModel.Instance;
        Await(Session.Start());
        // Computed to its end although the player leaves after turn 3; it is what the first
        // automatic lesson is compared with.
        var left = Play().Ended.ResultRequestModel;
        Await(auto.Start(3));
        Assert.True(LessonSaveData.Load(0).IsAutoLesson);

        // Time for 21 turns of 30 seconds: 7 end the lesson that was left, 10 make a second, and 4
        // belong to the third, which therefore stands at turn 5.
        server.World.TimeOffset += (7 + 10 + 4) * 30;
        Session.Release();
        Session.TakeUp(LessonSaveData.Load(0));
        Await(auto.Resume());
        auto.Compute();
        Assert.Equal((2, 5, 2), (auto.ResultCount, auto.NowLessonTurn, auto.LessonResultList.Count));
        Assert.Equal(left.CardResultStringList, auto.LessonResultList[0].CardResultStringList);

        var pieces = Pieces();
        Await(auto.Report());
        Assert.Equal(pieces.Select((before, i) => before + auto.LessonResultList.Sum(lesson => lesson.DropPieces[i])), Pieces());
        // Two finished lessons make 20 turns, the third is running, and the automatic mode is
        // over.
        Assert.Equal((20, 3, false), (Session.Lesson.TurnTotal, Session.Lesson.RepeatCount, auto.IsLessonAuto));
        // Play comes first, from the session as it is; Resume then releases that session and
        // computes the same lesson from the save.
        var ((turns, _), (again, ended)) = (Play(), Resume());
        Assert.Equal(turns, again);
        Await(Session.Report(ended.ResultRequestModel));
        Assert.Equal(30, Session.ResultModel!.TurnTotal);
    }

    [Fact]
    public void A_gap_in_what_the_server_tells_is_found_before_anything_is_computed()
    {
        var auto = LessonAutoModel.Instance;
        // Two results are announced, but the list covers only lesson 1, so nothing describes the
        // second.
        auto.Init(new LessonAutoResume.Answer { result_count = 2, auto_result_list = [new() { start_lesson_count = 1, end_lesson_count = 1 }] });
        Assert.Throws<InvalidOperationException>(auto.Compute);
        Assert.Empty(auto.LessonResultList);
    }

    /// <summary>
    /// Puts the numbers of a result into one string, so that a result and the one restored from the
    /// save, which are different objects, can be compared by value.
    /// </summary>
    private static string Describe(LessonActionResultModel result) => string.Join(' ',
        [result.BeforeUserExp, result.UserExp, result.BeforeTurnTotal, result.TurnTotal, .. result.BeforePieceQuantities, .. result.PieceQuantities,
            .. result.BeforeCardList.Select(static card => card.Exp), .. result.BeforeLinkBonusList.Select(static link => link.Exp), result.BeforeLpMax]);

    /// <summary>
    /// Reads the game's own item model, not the server's purse, so it also shows whether the
    /// answers reached the game. The array is a copy that later changes leave alone.
    /// </summary>
    private static int[] Pieces() => [.. Enumerable.Range(1, 4).Select(static id => User.GetItem(ItemType.ActPiece, id).Quantity)];

    /// <summary>The game begins anew, and computes the lesson that was saved.</summary>
    private static (string Turns, LessonActionSceneModel Ended) Resume()
    {
        LessonModel.Instance.Release();
        Session.TakeUp(LessonSaveData.Load(0));
        return Play();
    }

    /// <summary>
    /// Computes the whole lesson from Session without asking the server, and gives the log of its
    /// turns together with the final state.
    /// </summary>
    private static (string Turns, LessonActionSceneModel Ended) Play()
    {
        var state = new LessonActionSceneModel();
        state.Init(Session);
        return (Texts(LessonActionLogic.Execute(state, state.StageModel.TurnMax)), state);
    }

    /// <summary>
    /// Joins the log lines from the start and the end of the turns, in order, so that a difference
    /// in any turn shows up.
    /// </summary>
    private static string Texts(LessonActionLogic logic) =>
        string.Join('\n', logic.LessonPlayModelList.SelectMany(static turn => turn.StartLessonLogStrList.Concat(turn.EndLessonLogStrList)));

    /// <summary>
    /// For requests that take a callback and give no task: the server runs on until the callback
    /// has set the flag.
    /// </summary>
    private void Await(Action<Action> request)
    {
        var isDone = false;
        request(() => isDone = true);
        server.Run.Until(() => isDone);
    }

    private void Await(Task task) => Playing.Await(server.Run, task);

    private static void Fail(NetworkException error) => throw new InvalidOperationException(error.Message);

    public void Dispose() => server.Dispose();
}
