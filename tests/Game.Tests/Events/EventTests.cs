/*
 * Plays through events of points as a player would, driving the client's models against the local
 * server's World. Each test calls Enter first, which moves the world to an event, logs in and asks
 * for the event's top. After that the test sends requests through EventModel, LessonModel or
 * RecordingModel and compares what the models hold with the server's Account. Time, points and
 * tickets are set on the server's side, so the client learns of such a change from a later
 * request.
 */
using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Lesson;
using BRIO.Menu.Recording;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Events;

/// <summary>Somebody who is some weeks in takes part in an event of points.</summary>
public sealed class EventTests : ScreenTest
{
    /// <summary>
    /// These ids serve both as the event handed to World.GoTo and as the item id of the points and
    /// tickets that belong to it.
    /// </summary>
    private const int Festival = 1, Championship = 2;

    public EventTests() : base(SampleAccount.Weeks, downloads: false) { }

    private static EventModel Model => EventModel.Instance;
    private static UserModelManager User => UserModelManager.Instance;

    /// <summary>
    /// Filled by Enter, so a test must not read it earlier.
    /// </summary>
    private Account account = null!;

    /// <summary>
    /// The world must stand at the event before the login. What prepare changes in the account is
    /// in place when the top is asked for, so the models start from it.
    /// </summary>
    private void Enter(int held, Action<Account>? prepare = null)
    {
        World.GoTo(held);
        Playing.LogIn(Run, World, account =>
        {
            this.account = account;
            prepare?.Invoke(account);
        });
        Await(Model.RequestTop(held));
    }

    /// <summary>
    /// Turns a request with callbacks into one that the test waits for. An error is thrown from its
    /// callback, so it ends the test instead of leaving it waiting for a success that never comes.
    /// </summary>
    private void Ask(Action<Action, ErrorDelegate> request)
    {
        var isDone = false;
        request(() => isDone = true, static error => throw error);
        Run.Until(() => isDone);
    }

    /// <summary>
    /// Waits for the end of the task rather than its success, then unwraps the AggregateException.
    /// A request that succeeds has no exception, so it fails the test here.
    /// </summary>
    private NetworkException Fail(Task request)
    {
        Run.Until(() => request.IsCompleted);
        return Assert.IsType<NetworkException>(request.Exception!.InnerException);
    }

    /// <summary>A special recording follows at once, and brings nothing more.</summary>
    [Fact]
    public void An_opened_story_is_news_until_the_player_hears_of_it()
    {
        Enter(Festival);
        Model.TakeRecording(new() { unlock_story_list = [new() { id = Festival, story_id = 2 }], is_add_recording = true });
        // The empty list must not wipe out the story told before it; only SetUnlockStory(null)
        // clears the list.
        Model.TakeRecording(new() { unlock_story_list = [] });
        Assert.Single(Model.UnlockStoryList);
        Model.SetUnlockStory(null);
        Assert.Empty(Model.UnlockStoryList);
    }

    /// <summary>
    /// Goes the whole way from a lesson to a recording: the lesson's result names the recording,
    /// the next top request makes it known to the model, and the recording then adds points and
    /// uses a ticket.
    /// </summary>
    [Fact]
    public void A_lesson_opens_the_recording_whose_points_bring_rewards()
    {
        Enter(Festival, static account => account.Get<Purse>().staminas[1] = new() { type = 2, current = 5, max = 5 });
        Assert.False(Model.IsUnlockRecording);
        Await(Model.RequestLessonSelect());
        var (product, session) = (Model.LessonProduct!, LessonModel.Instance);
        // The stage and the deck are both chosen before Start, which takes no arguments and works
        // from what the session holds.
        session.SetSelectLessonStageId(LessonType.Event, product.Id, product.LessonId, 1, product.LessonHeroineGroupList[0].HeroineId);
        session.Lesson.DeckId = User.LessonDeckList[0].Id;
        Await(session.Start());
        // A started lesson marks the top as due for another request. IsUnlockRecording is checked
        // only after that request is made.
        Assert.True(Model.IsRequestTop);
        // The client would compute the turns in between.
        var heroine = product.LessonHeroineGroupList[0].HeroineId;
        var result = new EventLessonResult(Festival, heroine, 1, [1, 2, 3, 4], ["31,2"], [], 0, [], [], 1, 1, new(), 0, new(), 0);
        Ask((done, failed) => result.Play(() => done(), failed));
        Assert.Equal(Festival, result.ResponseData.result.unlock_recording_id);

        // Counted on the server before the recording, to be compared with the client's own count
        // at the end.
        var tickets = account.Get<Purse>().Find(ItemType.EventRecordingTicket, Festival).quantity;
        Await(Model.RequestTop(Festival));
        Assert.True(Model.IsUnlockRecording);
        Await(Model.RequestRecordingSelect());
        // An index of 5 leaves the selection at the first product, chapter and level.
        Model.SetProductIndex(5);
        Assert.Equal((0, 0, 0), (Model.SelectProductIndex, Model.SelectChapterIndex, Model.SelectLevelIndex));

        var recording = RecordingModel.Instance;
        // The stage has to be set before RequestDetail, which in turn provides the Preparation
        // whose deck RequestStart needs.
        recording.SetStage(Model.RecordingProduct, Model.RecordingChapter, Model.RecordingLevel);
        Await(recording.RequestDetail());
        InviteGuest();
        var before = Model.TotalPoint;
        Await(recording.RequestStart(recording.Preparation!.CurrentDeckModel));
        Assert.True(Model.TotalPoint > before);
        // The total in the result scene and the one in the event model must agree, since both are
        // shown for the same recording.
        Assert.Equal(recording.Result!.ActionSceneModel.EventResult!.TotalPoint, Model.TotalPoint);
        Assert.Equal(tickets - 1, Model.Ticket!.Quantity);
    }

    /// <summary>The recording is there only for a while, and the boost of the last recording has nothing to do with it.</summary>
    [Fact]
    public void An_added_recording_costs_what_it_says_and_tells_which_skills_help()
    {
        Enter(Festival, static account =>
        {
            (account.Get<Purse>().staminas[1], account.Get<RecordingBook>().boost_id) = (new() { type = 2, current = 5, max = 5 }, 3);
            // The count that matters is read from the purse after this change, so tickets the
            // account already had do no harm.
            account.Get<Purse>().Change((int)ItemType.EventRecordingTicket, Festival, 5);
        });
        (account.Get<EventBook>().parts[0].is_recording_open, account.Get<EventBook>().parts[0].added_until) = (true, World.Time + 3600);
        // No lesson is played here: the part of the event was opened by hand in the account, for
        // 3600 seconds from the world's present time.
        Await(Model.RequestRecordingSelect());
        Model.SetProductIndex(1);
        var (recording, tickets) = (RecordingModel.Instance, account.Get<Purse>().Find(ItemType.EventRecordingTicket, Festival).quantity);
        // Makes sure that the boost really stands at 3 on the way in, as otherwise the single
        // ticket counted at the end would prove nothing.
        Assert.Equal(3, recording.SelectBoost!.Rate);
        recording.SetStage(Model.RecordingProduct, Model.RecordingChapter, Model.RecordingLevel);
        Await(recording.RequestDetail());
        var (preparation, deck) = (recording.Preparation!, recording.Preparation!.CurrentDeckModel);
        Await(recording.RequestSkillInfo(deck));

        InviteGuest();
        Await(recording.RequestStart(deck));
        // Of the 5 stamina given above, exactly GetCost() is gone, and one ticket, not three.
        Assert.Equal((5 - preparation.GetCost(), tickets - 1), (User.GetStamina(StaminaType.Recoding)!.Current, Model.Ticket!.Quantity));
    }

    /// <summary>
    /// Repeats an ordinary lesson until the points it drops have earned a gift, then checks that
    /// the client's total is the sum of those drops.
    /// </summary>
    [Fact]
    public void Points_of_some_events_fall_in_the_usual_lessons()
    {
        const int wishes = 7, lesson = 1, most = 20;
        // Plenty of stamina, so that it does not run out before the 20 tries do.
        Enter(wishes, static account => account.Get<Purse>().staminas[0] = new() { type = 1, current = 1000, max = 1000 });
        // The total has to start at 0, because the last line compares it with nothing but the
        // points found in the loop.
        Assert.True(Model is { TotalPoint: 0, HasExchange: true, HasExtraBox: true, Ticket: null });
        var (session, found, gifts) = (LessonModel.Instance, 0, 0);
        Await(session.RequestLessonIndex(LessonType.Main));
        var product = session.LessonDataList[0];
        var heroine = product.LessonHeroineGroupList[0].HeroineId;
        Assert.True(session.DropsEventItems(product));
        session.SetSelectLessonStageId(LessonType.Main, product.Id, lesson, 1, heroine);
        session.Lesson.DeckId = User.LessonDeckList[0].Id;
        // Stops at the first gift. If 20 lessons bring none, gifts stays 0 and the assertion below
        // fails instead of the loop running on.
        for (var i = 0; i < most && gifts == 0; i++)
        {
            Await(session.Start());
            var result = new LessonResult(lesson, heroine, 1, [], [], [], [], 0, [], [], 1, 1, new(), 0, new(), 0, [], 0);
            Ask((done, failed) => result.Play(() => done(), failed));
            // One lesson may drop several things, so only the quantities of event points are added
            // up.
            found += result.ResponseData.result.drop_item_list.Where(static item => item.type == (int)ItemType.EventPoint).Sum(static item => item.quantity);
            gifts += result.ResponseData.result.gift_item_list.Length;
        }
        var drops = new LessonDropList(1, lesson, heroine, 1);
        Ask((done, failed) => drops.Play(() => done(), failed));
        // Each of the three lists must hold the event's points exactly once, marked as an added
        // drop. Other entries beside them are allowed.
        Assert.All((IEnumerable<(int Type, int IsAdded)>[])
        [
            drops.ResponseData.drop_list.Select(static drop => (drop.type, drop.is_add_drop)),
            drops.ResponseData.training_drop_list.Select(static drop => (drop.type, drop.is_add_drop)),
            drops.ResponseData.extra_drop_list.Select(static drop => (drop.type, drop.is_add_drop)),
        ], static list => Assert.Single(list, ((int)ItemType.EventPoint, 1)));

        // The first reward is for 100 of them.
        Assert.True(found >= 100 && gifts > 0);
        Await(Model.RequestTop(wishes));
        Assert.Equal(found, Model.TotalPoint);
    }

    /// <summary>
    /// Empties the first box in two draws. Coins and contents are noted beforehand, so each draw
    /// can be checked by the difference.
    /// </summary>
    [Fact]
    public void Draws_empty_a_box_and_cost_coins_until_the_best_is_out()
    {
        Enter(Festival, static account => account.Get<Purse>().Change((int)ItemType.EventGachaCoin, 1, 5000));
        Await(Model.RequestGacha());
        var (coins, all) = (Model.ScoutCoin!.Quantity, Model.CurrentGachaInfo!.TotalMaxItemQuantity);
        // A box that still has something in it cannot be reset; the same request succeeds further
        // down, once the box is completed.
        Assert.NotEqual(ErrorLevel.None, Fail(Model.RequestGachaReset()).ErrorLevel);

        // The second choice allows 50 draws at once, as long as the box holds that many.
        Model.SetSelectedEventGachaCountIndex(1);
        Assert.Equal(50, Model.MaxEventGachaCount);
        Await(Model.RequestGachaPlay(50));
        Assert.Equal((coins - 50 * Model.GachaConsumeQuantity, all - 50), (Model.ScoutCoin!.Quantity, Model.CurrentGachaInfo!.CurrentTotalItemQuantity));
        Assert.Equal(50, Model.GetGachaItemList.Length);

        // The box holds less than what was chosen.
        Assert.Equal(all - 50, Model.MaxEventGachaCount);
        Await(Model.RequestGachaPlay(Model.MaxEventGachaCount));
        Assert.True(Model.CurrentGachaInfo.IsBoxItemCompleted);
        Await(Model.RequestGachaReset());
        // The reset moves on to box 2, from which nothing has been taken yet.
        Assert.Equal((2, 0), (Model.CurrentBoxId, Model.CurrentGachaInfo!.TotalGetItemQuantity));
        var purse = World.Accounts.Find(account.Id)!.Get<Purse>();
        // After all draws the client's gems must match the server's purse, where the total is the
        // free and the charged ones together.
        Assert.Equal(purse.free_gem, User.GetItem(ItemTypeId.GemFree).Quantity);
        Assert.Equal(purse.free_gem + purse.charge_gem, User.GetItem(ItemTypeId.GemTotal).Quantity);
    }

    /// <summary>
    /// Follows one event through its states: held, then only accepting, then closed, then held
    /// again with a clean slate.
    /// </summary>
    [Fact]
    public void An_event_ends_then_gives_out_what_it_owes_and_comes_again_next_year()
    {
        const long day = 24 * 3600;
        Enter(Championship);
        // The points go straight into the server's purse, so the client needs the next top request
        // to see them.
        account.Get<Purse>().Change((int)ItemType.EventPoint, Championship, 200_000);
        Await(Model.RequestTop(Championship));
        Assert.True(Model is { TotalPoint: > 0, Rank: > 0, HasExchange: true, HasExtraBox: false });
        // Kept to show that the same object changes its state as time goes by, and is still in use
        // when the event returns.
        var info = Model.EventInfo!;

        // After 14 days the state is Accept: the top still answers and the points remain, but the
        // mission is gone and the reward for the rank waits as a present.
        World.TimeOffset += 14 * day;
        Await(Model.RequestTop(Championship));
        Assert.Equal((EventState.Accept, 200_000, null), (info.State, Model.TotalPoint, Model.Mission));
        Assert.Single(account.Get<PresentBox>().waiting,
            static present => present.description == "「早口ことば選手権」1位のごほうび" && present.item.type == (int)ItemType.GachaTicket);
        // Lessons and recordings are refused already, although the top request just before went
        // through.
        Assert.Equal((int)NetworkResultCode.EventNotOpen, Fail(Model.RequestLessonSelect()).ErrorId);
        Assert.Equal((int)NetworkResultCode.EventNotOpen, Fail(Model.RequestRecordingSelect()).ErrorId);

        // 17 days in all, and now even the top is refused.
        World.TimeOffset += 3 * day;
        Assert.Equal((int)NetworkResultCode.EventNotOpen, Fail(Model.RequestTop(Championship)).ErrorId);

        // The game was never closed meanwhile.
        World.GoTo(Championship);
        Await(Model.RequestTop(Championship));
        Assert.Same(info, Model.EventInfo);
        // The 200,000 points of the last time do not count for the new one.
        Assert.Equal((EventState.Held, 0, 0), (info.State, Model.TotalPoint, Model.Rank));
        Await(Model.RequestLessonSelect());
    }
}
