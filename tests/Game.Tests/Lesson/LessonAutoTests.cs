/*
 * Plays a lesson on screen, hands it over to the server and checks what the player finds on coming
 * back. Most tests go through Begin or BeginInEvent, then Leave, which ends with the application
 * paused, then Return, which moves the server's clock, wakes the application and goes in from the
 * title until a popup opens. CloseAll then works through the popups and lands in the lesson, in
 * the selection or at home. Others restart the game instead and look at what becomes of the saved
 * lesson.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Lesson;

/// <summary>Players who leave in the midst of a lesson, and what they come back to.</summary>
public sealed class LessonAutoTests : LessonScreenTest
{
    /// <summary>
    /// The server plays one turn in this time. The tests add 5 seconds so that they do not stand
    /// right on the border between two turns.
    /// </summary>
    private const int TurnSeconds = 30;
    private const int Turns = 10;

    /// <summary>
    /// Counts what the server's account holds, while Lp below is what the client believes.
    /// </summary>
    private int Pieces => Account.Get<Purse>().items.Where(static item => item.type == (int)ItemType.ActPiece).Sum(static item => item.quantity);
    private static int Lp => UserModelManager.Instance.GetStamina(StaminaType.Lesson)!.Current;

    private void Begin()
    {
        LessonStage.Begin(Run);
        LessonStage.Open(Run);
    }

    private void BeginInEvent()
    {
        foreach (var button in (string[])["メニュー", "イベント", "scrollRect/button", "nextButton", "closeButton", "lessonButton", "Chapter 1", "レッスン開始"])
        {
            Hand.Tap(button);
            // Gives the tap time to block the input. Without these frames the wait below could end
            // before the tap has had any effect.
            Run.Frames(2);
            Run.Until(static () => UI.IsTouchEnabled, seconds: 20);
            Run.Frames(15);
        }
        Playing.Await(Run, SceneType.LessonAction);
    }

    /// <summary>Leaves the lesson to the server in its first turn.</summary>
    private void Leave()
    {
        Run.Until(static () => Scene.GetBelow<TimelinePlayer>()!.IsPlaying, seconds: 60);
        Hand.Tap("おまかせ");
        Run.Until(static () => Popups.IsOpenPopup && UI.IsTouchEnabled);
        Run.Frames(20);
        Hand.Tap("おまかせ！");
        // Handing over the lesson ends in a pause, which is why Return has to wake the application
        // first.
        Run.Until(static () => Run.Application.IsPaused, seconds: 20);
    }

    private void Return(int seconds)
    {
        // The clock has to move before the application wakes, so that the time away has passed by
        // the first request.
        World.TimeOffset += seconds;
        Run.Application.Pause(false);
        Playing.Await(Run, SceneType.Title);
        Hand.Tap("はじめる");
        Run.Until(static () => Popups.IsOpenPopup, seconds: 60);
    }

    private void CloseAll(string last)
    {
        while (Popups.IsOpenPopup)
        {
            Run.Frames(60);
            Run.Until(static () => UI.IsTouchEnabled);
            // Popups with an OK are confirmed; one without gets the button named by the caller,
            // which decides where the player goes. If neither closes a popup, the loop does not
            // end.
            Hand.Tap(Popups.Object.GetAllBelow<Label>().Exists(static label => label.Text == "OK") ? "OK" : last);
            Run.Frames(20);
        }
    }

    [Theory]
    [InlineData(TurnSeconds * 3 + 5, 0, 3)]
    [InlineData(-3600, 0, 0)]
    [InlineData(TurnSeconds * (Turns + 4) + 5, 1, 4)]
    public void The_lesson_goes_on_where_the_server_has_stopped(int seconds, int lessons, int turn)
    {
        Begin();
        // Taken after the first lesson has been paid for, so fewer LP later mean that the server
        // has begun another one.
        var (lp, pieces) = (Lp, Pieces);
        Leave();
        Return(seconds);
        Assert.Equal(lessons, LessonAutoModel.Instance.ResultCount);
        // The lesson is still under way but belongs to the player again.
        Assert.Equal((true, false), (LessonSaveData.Load(0).IsLesson, LessonSaveData.Load(0).IsAutoLesson));
        Assert.Equal(lessons > 0, Lp < lp);
        Assert.Equal(Pieces - pieces, Session.Lesson.DropItems.Where(static item => item.type == (int)ItemType.ActPiece).Sum(static item => item.quantity));

        CloseAll("とじる");
        Run.Until(static () => Scene.GetBelow<TimelinePlayer>()!.IsPlaying, seconds: 60);
        // 425 seconds are 14 turns of 30 seconds: one lesson of ten and four turns of the next. A
        // clock that went backwards counts as no time at all.
        Assert.Equal(turn, Stage.TurnIndex);
    }

    [Fact]
    public void When_the_stamina_is_used_up_the_player_ends_the_lesson_or_begins_another()
    {
        Begin();
        Leave();
        Return(86400);
        // With a whole day gone the LP run out between two lessons, so there is no turn to return
        // to and nothing saved.
        Assert.Equal((0, false), (LessonAutoModel.Instance.NowLessonTurn, LessonSaveData.IsExist(0)));
        var missions = Account.Get<MissionBook>();
        Assert.Equal(LessonAutoModel.Instance.ResultCount, missions.pages[^1].Done(Deed.Learn));
        // Read before the popups close, because the last button begins the next lesson and changes
        // them.
        var (count, total) = (LessonModel.Instance.Lesson.RepeatCount, LessonModel.Instance.ResultModel!.TurnTotal);
        CloseAll("もう一回！");
        Run.Until(() => LessonModel.Instance.Lesson.RepeatCount == count + 1);
        Assert.Equal(total, LessonModel.Instance.Lesson.TurnTotal);
        Assert.True(LessonSaveData.Load(0).IsLesson);
    }

    [Theory]
    [InlineData(TurnSeconds * 3 + 5)]
    [InlineData(TurnSeconds * (Turns + 4) + 5)]
    public void A_lesson_of_an_event_goes_on_and_leads_back_to_it(int seconds)
    {
        BeginInEvent();
        Leave();
        Return(seconds);
        // Shortens the rest of the lesson, which has to be played to its end to see where it
        // leads.
        Session.IsHighSpeedLesson = true;
        CloseAll("とじる");
        AwaitTurn(Turns);
        End();
        Playing.Await(Run, SceneType.EventLessonSelect);
        Assert.False(LessonSaveData.IsExist(0));
    }

    [Fact]
    public void Who_comes_back_when_the_event_is_over_ends_at_home()
    {
        BeginInEvent();
        Leave();
        Return(30 * 86400);
        CloseAll("とじる");
        Playing.Await(Run, SceneType.Home);
        // Leaves time for a late popup to show up before its absence is checked.
        Run.Frames(60);
        Assert.False(Popups.IsOpenPopup);
    }

    /// <summary>The gifts of the day wait there.</summary>
    [Fact]
    public void On_a_new_day_the_way_out_of_a_lesson_leads_home()
    {
        Begin();
        Leave();
        Return(86400);
        CloseAll("とじる");
        Playing.Await(Run, SceneType.Home);
    }

    /// <summary>Nobody may be left behind a cover.</summary>
    [Theory]
    [InlineData(303501, SceneType.Home)]
    [InlineData(300001, SceneType.Title)]
    public void A_way_back_that_fails_ends_somewhere(int error, SceneType scene)
    {
        Begin();
        Leave();
        // Return is not used here, because the refusal has to be queued in the middle of the way
        // back.
        Run.Application.Pause(false);
        Playing.Await(Run, SceneType.Title);
        Hand.Tap("はじめる");
        // The login has to be through, or one of its own requests would take the refusal.
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.Main), seconds: 60);
        World.Refusals.Enqueue(new Refusal(error, "…"));
        Run.Until(static () => Popups.IsOpenPopup, seconds: 60);
        Hand.Tap("OK");
        Playing.Await(Run, scene);
        // After a way out to the title the lesson stays with the server, so that the next login
        // can fetch it. At home it has been given back.
        Assert.Equal((scene == SceneType.Title, 0), (LessonSaveData.Load(0).IsAutoLesson, UI.BlockCount));
        Assert.Empty(LessonAutoPreparationViewManager.Instance.Object.GetAllBelow<LessonAutoPreparationView>());
    }

    /// <summary>The saved lesson says that the event is over.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(30 * 86400)]
    public void Whether_an_event_still_waits_for_a_lesson_the_server_knows(int seconds)
    {
        BeginInEvent();
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        // Drops the session from memory, so that what follows comes from the saved lesson.
        LessonModel.Instance.Release();
        var record = LessonSaveData.Load(0);
        // An end at second 1 is long past, so the saved lesson says the same in both cases and
        // only the server's clock tells them apart.
        Json.ReadInto(record, """{"<EventEndAt>k__BackingField":1}""");
        record.Save(0);
        World.TimeOffset += seconds;
        Playing.Enter(Run);
        Run.Frames(90);
        Assert.Equal(seconds == 0, LessonSaveData.IsExist(0));
        Assert.Equal(seconds == 0, Popups.Object.GetAllBelow<Button>().Exists(static button => button.Object.Name == "backToLessonButton"));
    }

    [Fact]
    public void Who_does_not_go_back_to_a_lesson_is_not_asked_again()
    {
        Begin();
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        LessonModel.Instance.Release();
        Playing.Enter(Run);
        Run.Until(static () => Popups.IsOpenPopup);
        // That would cost the lesson by mistake.
        Hand.Press(Key.Back);
        Run.Frames(20);
        Assert.True(Popups.IsOpenPopup);
        Tap("やめる");
        // With the saved lesson gone, the next start has nothing left to ask about.
        Assert.Equal((false, false), (Popups.IsOpenPopup, LessonSaveData.IsExist(0)));
    }
}
