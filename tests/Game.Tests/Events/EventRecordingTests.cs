/*
 * Casts, records and leaves event recordings, and checks which scene each ending leads to.
 * CastInEvent and CastEncore prepare the account and stop right before the start button, so that a
 * test can still change the clock, the stamina or the next answers. After the result, GoOn closes
 * popups until a condition holds, and GoOnTo uses it to wait for a scene. Session is the client's
 * shared recording state, which the tests read between the steps.
 */
using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Recording;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Events;

/// <summary>Recordings of events, from their cast to what they open.</summary>
public sealed class EventRecordingTests : ScreenTest
{
    private const int Encore = 5;

    public EventRecordingTests() : base(SampleAccount.Everything, downloads: false) { }

    private static RecordingModel Session => RecordingModel.Instance;

    [Fact]
    public void Aptitudes_bring_what_they_promise_and_the_best_recording_leads_to_another_one()
    {
        CastInEvent();
        var preparation = Session.Preparation!;
        // Worked out before the start from the deck that is cast, so that the rate in the result
        // can be held against the promise.
        var promised = preparation.EventModel!.GetProperParamTotal(preparation.CurrentDeckModel, preparation.Parameter).PointValue;
        Assert.True(promised > 0);

        Tap("収録スタート", "結果へ");
        Assert.Equal(promised, Session.Result!.ActionSceneModel.EventResult!.ProperBonusPoint.rate);
        GoOnTo(SceneType.RecordingPreparation);
        // The first recording leads straight to an added one: no boost is allowed for it, and its
        // guest is already chosen.
        Assert.Equal((EventRecordingType.Add, false, true), (Session.SelectProduct!.EventRecordingType, Session.EnableBoost, Session.SelectGuest is not null));

        Tap("収録スタート", "結果へ");
        GoOnTo(SceneType.EventRecordingSelect);
        // Once the added recording is done, no further one is offered.
        Assert.False(EventModel.Instance.IsAddRecording);
    }

    /// <summary>Over the result of the first one, or over the cast of the other.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_takes_too_long_hears_that_the_other_one_is_over_and_chooses_again(bool isCast)
    {
        CastInEvent();
        Tap("収録スタート", "結果へ");
        if (isCast)
        {
            GoOnTo(SceneType.RecordingPreparation);
            // The skill list of the guest must also open while the added recording is being cast.
            Tap("guestIcon", "呼ぶ", "スキル");
            Assert.NotNull(Popups.Object.GetBelow<RecordingSkillInfoListItem>());
            Tap("とじる");
        }
        // Only World's clock moves here, not the client's, so the client learns from the answer
        // that the added recording has run out.
        World.TimeOffset += 24 * 3600;
        // At the cast, the start button meets the refusal and its message is closed. At the
        // result, going on is enough.
        if (isCast)
            Tap("収録スタート", "OK");
        else
            GoOnTo(SceneType.EventRecordingSelect);
        Playing.Await(Run, SceneType.EventRecordingSelect);
        Assert.False(EventModel.Instance.IsAddRecording);
    }

    /// <summary>The event is over before the other recording can be cast, and its first screen can't be had.</summary>
    [Fact]
    public void Who_can_get_back_to_no_event_gets_home()
    {
        CastInEvent();
        Tap("収録スタート", "結果へ");
        // The two refusals are used in order: the first meets the way to the added recording, the
        // second the request for the event's own screen, after which only home is left.
        World.Refusals.Enqueue(new Refusal(Quill.Network.NetworkResultCode.EventNotOpen, "…"));
        World.Refusals.Enqueue(new Refusal(303501, "…"));
        GoOnTo(SceneType.Home);
    }

    /// <summary>Three at once take three tickets. Whoever has them may still be too tired.</summary>
    [Theory]
    [InlineData(2, 0, "レッスンへ", SceneType.EventLessonSelect)]
    [InlineData(3, 2, "closeButtonList", SceneType.RecordingPreparation)]
    public void Who_lacks_something_is_led_to_where_it_is(int tickets, int rp, string button, SceneType scene)
    {
        CastInEvent(tickets);
        // Sets the client's recording stamina to `rp` of 5, due to recover only 9000 seconds from
        // now, so it can't fill up during the test.
        UserModelManager.Instance.UpdateStamina(new Quill.Network.Common.StaminaData { type = 2, current = rp, max = 5, recovery_at = World.Time + 9000 });
        // Two taps raise the boost to three at once. With 2 tickets the popup leads to the lessons
        // that bring more; with 3 tickets and 2 stamina the player stays at the cast.
        Tap("boostButton", "boostButton", "収録スタート");
        Assert.True(Popups.IsOpenPopup);
        Tap(button);
        Assert.Equal((scene, false), (SequenceManager.Instance.CurrentSceneType, Popups.IsOpenPopup));
    }

    /// <summary>Who goes to read first hears of the theatre when they come back.</summary>
    [Theory]
    [InlineData("とじる")]
    [InlineData("読みにいく", "backButton")]
    public void A_special_recording_opens_stories_and_then_a_chapter_in_the_theatre(params string[] ways)
    {
        // Chapter 3 of work 1 is taken out of the recorded stages below, so that this recording
        // can be the one that completes it.
        const int firstWork = 1, lastChapter = 3;
        Playing.Enter(Run);
        Playing.Change(account =>
        {
            // With the added recording open for another 5000 seconds and the event points at 0,
            // this is the special recording, and its stories are still to be unlocked.
            var part = account.Get<EventBook>().parts[0];
            (part.is_recording_open, part.added_until) = (true, World.Time + 5000);
            account.Get<Purse>().Find(ItemType.EventPoint, part.held).quantity = 0;
            account.Get<RecordingBook>().stages.RemoveAll(static stage => (stage.recording_id, stage.chapter_id) == (firstWork, lastChapter));
        });
        Tap("メニュー", "イベント", "scrollRect/button", "nextButton", "closeButton", "recordingButton", "キャスティングへ", "guestIcon", "呼ぶ", "収録スタート", "結果へ");
        GoOnTo(SceneType.EventRecordingSelect);
        Settle();
        Assert.Single(Popups.Object.GetAllBelow<EventUnlockStoryPopup>());
        // Either closes the popup or goes to read and comes back. In both cases the news of the
        // theatre must be next.
        Array.ForEach(ways, way => Tap(way));
        Assert.Single(Popups.Object.GetAllBelow<RecordingShowingUnlockPopup>());
        Tap("たのしみ！", "上映会へ");
        Assert.True(SequenceManager.Instance.IsScene(SceneType.ShowingPreparation));
    }

    [Fact]
    public void An_encore_leads_back_to_its_page_where_the_next_level_is_open()
    {
        CastEncore();
        Tap("収録スタート", "結果へ");
        GoOnTo(SceneType.EventExtraRecordingTop);
        Tap("STANDARD", "キャスティングへ");
        // STANDARD could be cast, so the first encore has opened the level above the one it was
        // recorded at.
        Assert.Equal((RecordingType.Extra, LevelType.Standard), (Session.Preparation!.Product.RecordingType, Session.Preparation.Stage.Level));
    }

    [Fact]
    public void Who_comes_too_late_for_an_encore_hears_so_once_and_goes_home()
    {
        CastEncore();
        World.TimeOffset += 10 * 24 * 3600;
        TimeManager.Instance.SetServerTime(World.Time);
        Tap("収録スタート", "OK");
        // Home must come, and the 60 frames after it would show a second message if there were
        // one.
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.Home));
        Run.Frames(60);
        Assert.False(Popups.IsOpenPopup);
    }

    /// <summary>
    /// After 14 days the event's top screen still exists, after 30 nothing of it does. An encore
    /// leads home as well.
    /// </summary>
    [Theory]
    [InlineData(1, 14, SceneType.EventTop)]
    [InlineData(1, 30, SceneType.Home)]
    [InlineData(Encore, 30, SceneType.Home)]
    public void Who_records_while_it_ends_sees_what_that_brought_and_is_led_out_then(int held, int days, SceneType way)
    {
        if (held == Encore)
            CastEncore();
        else
            CastInEvent();
        Tap("収録スタート");
        // The clock moves while the recording runs, so it began in time and its result is still
        // shown; the message about the end comes after it.
        World.TimeOffset += days * 24 * 3600;
        TimeManager.Instance.SetServerTime(World.Time);
        Tap("結果へ");
        // Waits for the sentence itself and not for a scene, because GoOn would otherwise close
        // the popup that is to be checked.
        GoOn(static () => Popups.Object.GetAllBelow<Label>().Exists(static label => label.Text == "このイベントは終了しました"));
        Tap("OK");
        Assert.Equal((way, false), (SequenceManager.Instance.CurrentSceneType, Popups.IsOpenPopup));
    }

    /// <summary>
    /// Opens the recording and sets the tickets in the account, then taps through to a cast with a
    /// guest. Ten tickets are plenty for a test that does not care about them.
    /// </summary>
    private void CastInEvent(int tickets = 10)
    {
        Playing.Enter(Run);
        Playing.Change(account =>
        {
            account.Get<EventBook>().parts[0].is_recording_open = true;
            account.Get<Purse>().Find(ItemType.EventRecordingTicket, 1).quantity = tickets;
        });
        Tap("メニュー", "イベント", "scrollRect/button", "nextButton", "closeButton", "recordingButton", "キャスティングへ", "guestIcon", "呼ぶ");
    }

    private void CastEncore()
    {
        // The clock must stand in the encore's days before the game is entered.
        World.GoTo(Encore);
        Playing.Enter(Run);
        Tap("メニュー", "イベント", "scrollRect/button", "closeButton", "キャスティングへ", "guestIcon", "呼ぶ");
    }

    private void GoOnTo(SceneType scene) => GoOn(() => SequenceManager.Instance.IsScene(scene));

    /// <summary>Closes all that a recording has to tell.</summary>
    private void GoOn(Func<bool> isThere)
    {
        // Gives the result 240 frames to play before it is told to proceed.
        Run.Frames(240);
        Tap("proceedButton");
        // At most 60 rounds of 30 frames. The condition is looked at before each round, so a popup
        // that fulfils it stays open.
        for (var seconds = 0; seconds < 60 && !isThere(); seconds++)
        {
            // Presses the last button that can be pressed in the open popups, whatever it says.
            if (Popups.IsOpenPopup)
                Tap(Popups.Object.GetAllBelow<Button>().Last(static button => button.Interactable));
            Run.Frames(30);
        }
    }
}
