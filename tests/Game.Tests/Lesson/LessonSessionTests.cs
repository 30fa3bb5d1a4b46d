using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Lesson;

/// <summary>Lessons against the server, by a player whose game may end at any moment.</summary>
public sealed class LessonSessionTests : IDisposable
{
    private readonly ServerRun server = new(account: SampleAccount.Weeks);

    public LessonSessionTests()
    {
        server.LogIn();
        MasterModelManager.Instance.Setup(server.World.Master);
        Await(static done => User.RequestPlayer(done, Fail));
        User.SetItemData(server.Play(new Item()).ResponseData.item_list);
        Await(static done => Session.RequestLessonIndex(LessonType.Main, done, Fail));
        var lesson = Session.LessonDataList[0];
        Session.SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapterId: 1, heroineId: 1);
        Session.SelectStageData = lesson.FindStage(1, 1);
        Session.DeckId = User.LessonDeckList[0].Id;
        Session.LinkBonusList = [.. User.GetLessonableLinkBonusList(User.LessonDeckList[0], null)];
    }

    private static LessonModel Session => LessonModel.Instance;
    private static UserModelManager User => UserModelManager.Instance;

    [Fact]
    public void A_lesson_costs_stamina_and_brings_what_its_turns_showed()
    {
        var (stamina, pieces) = (User.GetStamina(StaminaType.Lesson)!.Current, Pieces());
        Await(static done => Session.RequestLessonStart(done, Fail));
        Assert.Equal(stamina - Session.SelectStageData!.GetStamina(), User.GetStamina(StaminaType.Lesson)!.Current);

        var card = User.LessonDeckList[0].CardList[0]!;
        var exp = card.Exp;
        var (_, outcome) = Play();
        Await(done => Session.RequestLessonResult(outcome, done, Fail));
        Assert.Equal(pieces.Zip(outcome.DropPieces, static (before, gain) => before + gain), Pieces());
        Assert.Equal(outcome.DropPieces, Session.ResultModel!.DropPieceList.Select(static piece => piece.Quantity));
        Assert.Equal((exp, card.Exp), (Session.ResultModel.BeforeCardList[0].Exp, Session.ResultModel.CardList[0].Exp));
        Assert.Equal(Math.Min(exp + outcome.CardResultList[card.Id].Exp, card.LimitLevelExp), card.Exp);

        // It was paid for once.
        Assert.Equal(302605, Refused(done => Session.RequestLessonResult(outcome, static () => { }, done)));
    }

    /// <summary>Three lessons of the first heroine who learns a chapter.</summary>
    [Fact]
    public void What_a_lesson_has_earned_lies_in_the_present_box_and_is_told_once()
    {
        var account = server.World.Accounts.Find(long.Parse(server.Play(new UserLogin()).ResponseData.user_code))!;
        var (standing, book, presents) = (account.Get<Standing>(), account.Get<LessonBook>(), account.Get<PresentBox>());
        account.Get<Purse>().staminas[0] = new() { type = 1, current = 100, max = 100 };
        book.chapters.RemoveAll(static chapter => (chapter.lesson_id, chapter.chapter_no) == (2, 1));
        standing.rank = 7;
        standing.exp = standing.NextExp - 30;
        server.Play(new UserLogin()); // with it the server saves what it finds changed
        Await(static done => User.RequestPlayer(done, Fail));
        Await(static done => Session.RequestLessonIndex(LessonType.Main, done, Fail));
        var lesson = Session.LessonDataList[1];
        Session.SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapterId: 1, heroineId: 8);
        Session.SelectStageData = lesson.FindStage(8, 1);

        var before = presents.CountAt(server.World.Time);
        for (var i = 1; i <= 3; i++)
        {
            Await(static done => Session.RequestLessonStart(done, Fail));
            Await(done => Session.RequestLessonResult(Play().Outcome, done, Fail));
            var (result, isLast) = (Session.ResultModel!, i == 3);
            Assert.Equal((isLast ? 2 : 0, isLast ? 2 : 0, isLast ? 8 : 7, isLast ? 1 : 0),
                (result.UnlockLessonChapterNo, result.UnlockRecordingId, result.UserRank, result.RankUpRewardList.Length));
            Assert.Equal(isLast, Session.Stories.Lesson is { Id: 20801 } && Session.Stories.Main is [{ UnlockRank: 8 }]);
            before += result.CompletedMissions.Length + result.RankUpRewardList.Length + (result.StageCompleteReward is null ? 0 : 1);
            Assert.Equal((before, before), (presents.CountAt(server.World.Time), User.PresentCount));
        }
    }

    [Fact]
    public void A_lesson_that_was_interrupted_comes_back_as_it_was()
    {
        Await(static done => Session.RequestLessonStart(done, Fail));
        var (turns, _) = Play(static () => Save());
        Assert.Equal(turns, Resume(out var outcome));

        Await(done => Session.RequestLessonResult(outcome, done, Fail));
        var (shown, drops) = (Describe(Session.ResultModel!), Session.DropItemList.Sum(static item => item.Quantity));
        Assert.False(LessonSaveData.Load(0).IsLesson);
        LessonModel.Instance.Release();
        Session.SetLessonSaveData(LessonSaveData.Load(0));
        Session.SetResultModel(LessonSaveData.Load(0));
        Assert.Equal((shown, drops), (Describe(Session.ResultModel!), Session.DropItemList.Sum(static item => item.Quantity)));

        Await(static done => Session.RequestLessonRetry(true, LessonType.Main, done, Fail));
        Assert.Equal((2, 10), (Session.RepeatCount, Session.TurnTotal));
        Assert.Equal(Play().Turns, Resume(out _));
        Await(static done => Session.RequestLessonRetry(false, LessonType.Main, done, Fail));
        Assert.False(LessonSaveData.IsExist(0));
    }

    /// <summary>The first lesson is the one that the player left, and the last one goes on as if they had begun it.</summary>
    [Fact]
    public void Lessons_that_went_on_are_computed_when_the_player_comes_back()
    {
        var auto = LessonAutoModel.Instance;
        Await(static done => Session.RequestLessonStart(done, Fail));
        Save();
        var (_, left) = Play();
        Session.SetLessonSaveData(LessonSaveData.Load(0));
        Await(done => auto.RequestAutoLessonStart(3, done, Fail));
        Assert.True(LessonSaveData.Load(0).IsAutoLesson);

        server.World.TimeOffset += (7 + 10 + 4) * 30;
        Session.Release();
        Session.SetLessonSaveData(LessonSaveData.Load(0));
        Await(done => auto.RequestAutoLessonResume(done, Fail));
        auto.Compute();
        Assert.Equal((2, 5, 2), (auto.ResultCount, auto.NowLessonTurn, auto.LessonResultList.Count));
        Assert.Equal(left.CardResultStringList, auto.LessonResultList[0].CardResultStringList);

        var pieces = Pieces();
        Await(done => auto.RequestAutoLessonResult(done, Fail));
        Assert.Equal(pieces.Select((before, i) => before + auto.LessonResultList.Sum(lesson => lesson.DropPieces[i])), Pieces());
        Assert.Equal((20, 3, false), (Session.TurnTotal, Session.RepeatCount, auto.IsLessonAuto));
        Assert.Equal(Play().Turns, Resume(out var outcome));
        Await(done => Session.RequestLessonResult(outcome, done, Fail));
        Assert.Equal(30, Session.ResultModel!.TurnTotal);
    }

    [Fact]
    public void A_gap_in_what_the_server_tells_is_found_before_anything_is_computed()
    {
        var auto = LessonAutoModel.Instance;
        auto.Init(new LessonAutoResume.Answer { result_count = 2, auto_result_list = [new() { start_lesson_count = 1, end_lesson_count = 1 }] });
        Assert.Throws<InvalidOperationException>(auto.Compute);
        Assert.Empty(auto.LessonResultList);
    }

    private static string Describe(LessonActionResultModel result) => string.Join(' ',
        [result.BeforeUserExp, result.UserExp, result.BeforeTurnTotal, result.TurnTotal, .. result.BeforePieceQuantities, .. result.PieceQuantities,
            .. result.BeforeCardList.Select(static card => card.Exp), .. result.BeforeLinkBonusList.Select(static link => link.Exp), result.BeforeLpMax]);

    private static int[] Pieces() => [.. Enumerable.Range(1, 4).Select(static id => User.GetItem(ItemType.ActPiece, id).Quantity)];

    private static void Save()
    {
        var data = new LessonSaveData();
        data.SetLessonData(Session);
        data.Save(0);
    }

    private static string Resume(out LessonActionResultRequestModel outcome)
    {
        var links = Session.LinkBonusList;
        LessonModel.Instance.Release();
        Session.SetLessonSaveData(LessonSaveData.Load(0));
        Session.LinkBonusList = links;
        (var turns, outcome) = Play();
        return turns;
    }

    private static (string Turns, LessonActionResultRequestModel Outcome) Play(Action? before = null)
    {
        before?.Invoke();
        var state = new LessonActionSceneModel();
        state.Init(Session);
        var logic = LessonActionLogic.Execute(state, state.StageModel.TurnMax);
        return (Texts(logic), state.ResultRequestModel);
    }

    private static string Texts(LessonActionLogic logic) =>
        string.Join('\n', logic.LessonPlayModelList.SelectMany(static turn => turn.StartLessonLogStrList.Concat(turn.EndLessonLogStrList)));

    private void Await(Action<Action> request)
    {
        var isDone = false;
        request(() => isDone = true);
        server.Run.Until(() => isDone);
    }

    private int Refused(Action<ErrorDelegate> request)
    {
        NetworkException? error = null;
        request(exception => error = exception);
        server.Run.Until(() => error is not null);
        return error!.ErrorId;
    }

    private static void Fail(NetworkException error) => throw new InvalidOperationException(error.Message);

    public void Dispose() => server.Dispose();
}
