/*
 * Leads a player through the selection and preparation of a lesson up to its start, with taps and
 * drags on the real screens and a server that can refuse or lose requests. Enter logs in,
 * optionally with a changed account, and goes home; Select and Prepare go on from there one screen
 * at a time. The tests compare three things: what is on the screen, what the client's models hold
 * and what the server's account says. The last two may differ, for instance when an answer was
 * lost.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonPreparation;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Lesson;

/// <summary>The way from home to the start of a lesson, played by hand against the server, by somebody who is some weeks in.</summary>
public sealed class LessonChoiceTests : ScreenTest
{
    public LessonChoiceTests() : base(SampleAccount.Weeks, downloads: false) { }

    private static LessonModel Session => LessonModel.Instance;
    private static StaminaModel LP => UserModelManager.Instance.GetStamina(StaminaType.Lesson)!;
    private static SceneObject SelectScene => Run.Scenes.Find("LessonSelect")!.Roots[0];
    private static LessonSelectContents Page => SelectScene.GetBelow<PageSwipeController>()!.GetMainPage<LessonSelectContents>()!;
    private static string Shown => Page.Object.GetAllBelow<Label>().Find(static label => label.Object.Name == "selectHeroineName")!.Text;
    private static List<LessonSelectProductButton> Works => SelectScene.GetAllBelow<LessonSelectProductButton>();
    /// <summary>
    /// Index of the button that is lit, or -1 if none is.
    /// </summary>
    private static int ChosenWork => Works.FindIndex(static work => work.Object.Child("onObject")!.Active);

    /// <summary>
    /// The server's count. LP above is the client's, and comparing the two shows whether something
    /// was paid and whether the client has heard of it.
    /// </summary>
    private int OwnedLP => Account.Get<Purse>().staminas[0].current;

    private static string NameOf(int heroine) => MasterModelManager.Instance.GetHeroine(heroine)!.FullName;

    private void GoTo(Aim button, SceneType scene)
    {
        Hand.Tap(button);
        Playing.Await(Run, scene);
        Run.Frames(30);
    }

    /// <summary>
    /// The account is changed as part of the login, so the client sees the change from its first
    /// answer on.
    /// </summary>
    private void Enter(Action<Account>? prepare = null)
    {
        Playing.LogIn(Run, World, prepare);
        Playing.Enter(Run);
        Run.Frames(30);
    }

    private void Select() => GoTo("lessonButton", SceneType.LessonSelect);

    private void Prepare()
    {
        Select();
        GoTo("Chapter 1", SceneType.LessonPreparation);
    }

    /// <summary>Somebody says something, sooner or later.</summary>
    private void AwaitPopup() => Run.Until(static () => Popups.IsOpenPopup && UI.IsTouchEnabled, seconds: 120);

    /// <summary>
    /// LP grow with time, so the time of being full has to fit the number: with 10 left, 90 points
    /// at 180 seconds each are 16200 seconds away. An earlier time would make the client count more
    /// than 10.
    /// </summary>
    private Action<Account> WithLP(int left) => account =>
        account.Get<Purse>().staminas[0] = new() { type = 1, current = left, max = 100, recovery_at = World.Time + (100 - left) * 180 };

    [Fact]
    public void The_lesson_of_the_first_of_April_begins_as_a_run_of_the_mini_game_does()
    {
        Enter();
        Prepare();
        var before = OwnedLP;
        Run.Scenes.Find("LessonPreparation")!.Roots[0].GetBelow<LessonPreparationPresenter>()!.StartAprilLesson();
        Playing.Await(Run, SceneType.LessonAction);
        Assert.Empty(Session.LinkBonusList);
        Assert.True(OwnedLP < before);
    }

    [Fact]
    public void Whoever_never_heard_that_a_deck_has_changed_takes_the_cards_that_they_see()
    {
        Enter();
        Prepare();
        var deck = UserModelManager.Instance.LessonDeckList.Last(static deck => deck.IsMain);
        var seen = deck.CardList;
        // The new card must be neither in the deck nor of a heroine who is already there, so that
        // the change is one the deck accepts.
        var other = UserModelManager.Instance.CardList.First(card => !deck.IsBelong(card) && !deck.GetHeroineIdList(0).Contains(card.HeroineMaster.Id));
        // A cut request still reaches the server and only its answer is lost. Now the server has
        // the new card, while the client keeps showing the old ones.
        Run.Web.Trouble = static address => address.Contains("/deck/") ? new WebTrouble { Cut = true } : null;
        var change = deck.RequestUpdate(0, other);
        Hand.Tap("OK");
        Run.Until(() => change.IsCompleted);
        Run.Web.Trouble = static _ => null;
        GoTo("startLessonButton", SceneType.LessonAction);
        // The old cards were read before the change, so the start must have brought the server
        // back to what the player sees.
        Assert.Equal(seen.Select(static card => card!.Id), Account.Get<CardBox>().lesson_decks.Find(own => own.id == deck.Id)!.card_ids);
    }

    [Fact]
    public void Strip_and_pages_show_the_same_work_and_the_choice_is_there_on_the_way_back()
    {
        Enter();
        Select();
        Assert.Equal((3, NameOf(2)), (ChosenWork, Shown));
        // A drag to the right brings the work before, here from index 3 to 2.
        Hand.Drag("jacketImage", new(300, 0));
        Run.Frames(30);
        Assert.Equal((2, NameOf(10)), (ChosenWork, Shown));
        Tap(Works[0]);
        Assert.Equal((0, NameOf(1)), (ChosenWork, Shown));
        // All works are in sight, so that a finger that slips still means the one under it.
        Hand.Drag(Works[1], new(-20, 0));
        Run.Frames(60);
        Assert.Equal(1, ChosenWork);
        // The strip and the pages keep their own position, so both are checked.
        Assert.Equal(ChosenWork, SelectScene.GetBelow<PageSwipeController>()!.CurrentPage);
        Tap(Works[0]);
        Tap(Page.HeroineButtonList[2]);
        Assert.Equal(NameOf(6), Shown);

        GoTo("Chapter 1", SceneType.LessonPreparation);
        Assert.Equal((1, 1, 6, 1), (Session.Lesson.ProductId, Session.Lesson.LessonId, Session.Lesson.HeroineId, Session.Lesson.ChapterId));
        GoTo("backButton", SceneType.LessonSelect);
        Assert.Equal((0, NameOf(6)), (ChosenWork, Shown));

        // The teachers are no heroines of this work.
        Tap("weekTab", "mainTab");
        // Going through the other tab resets the heroine to the first of the work, while the way
        // back from the preparation above kept her.
        Assert.Equal((0, NameOf(1)), (ChosenWork, Shown));
        GoTo("Chapter 1", SceneType.LessonPreparation);
        Assert.Equal((1, 1), (Session.Lesson.ProductId, Session.Lesson.HeroineId));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_way_from_a_lesson_to_the_recordings_ends_at_one_that_is_open()
    {
        Enter(static account => account.Get<LessonBook>().chapters.RemoveAll(static chapter => chapter.lesson_id is 4 or 9)); // of the last work
        Select();
        // A work counts as open even if none of its chapters has been played, so it is still the
        // one shown.
        Assert.Equal(3, ChosenWork);
        GoTo("収録へ", SceneType.RecordingSelect);
        Hand.See("キャスティングへ");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_closed_says_when_it_opens_and_lets_nobody_in()
    {
        Enter(static account => account.Get<Standing>().rank = 5); // a work and the teachers are still to come
        Select();
        // At rank 5 the last work is closed, so the selection starts on the last open one, which
        // is index 2 instead of 3.
        Assert.Equal(2, ChosenWork);
        Hand.Drag("jacketImage", new(-300, 0));
        Run.Frames(30);
        Hand.See("RANK10で解放");
        // The tap has to fail because of the cover over the page. A short patience keeps the test
        // from waiting long for that.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.2f }.Tap("Chapter 1"));
        // The cover itself must take the drag, or the player could not leave a closed work.
        Hand.Drag("lockCover", new(300, 0));
        Run.Frames(30);
        Assert.Equal(2, ChosenWork);
        Tap(Works[0], "Chapter 2");
        Hand.See("直前のChapterの習熟度100％で解放");
        Tap("okButton", "weekTab");
        Hand.See("RANK15で解放");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void New_lessons_are_announced_one_after_another_and_only_once()
    {
        Enter(static account => account.Get<LessonBook>().announced.Clear());
        // GoTo is not used, because it would wait for the scene and miss the announcements.
        Hand.Tap("lessonButton");
        foreach (var work in (int[])[3, 4])
        {
            Hand.See($"{MasterModelManager.Instance.GetProduct(work)!.Name}\n解放");
            // Input stays blocked while an announcement is shown, so a tap cannot skip it.
            Assert.False(UI.IsTouchEnabled);
        }
        Playing.Await(Run, SceneType.LessonSelect);
        GoTo("homeButton", SceneType.Home);
        Select();
        Run.Frames(30);
        // The second visit shows nothing, so the first must have been noted as announced.
        Assert.Empty(SelectScene.GetAllBelow<LessonSelectContentsRelease>());
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void A_chapter_tells_what_it_drops()
    {
        Enter();
        Select();
        // The server's answer is the same both times. Only the group changes the shares, from 55
        // and 15 percent to 25 and 25.
        foreach (var (group, first, second) in new[] { (1, "…55.0%", "…15.0%"), (5, "…25.0%", "…25.0%") })
        {
            // Opened without the server, so that the test decides what the list holds.
            var popup = Popups.Open(Run.Assets.Find<Template>("Lesson/Select/DropListPopup")!.Root.Get<LessonSelectDropListPopup>()!);
            popup.Init(new LessonDropList.Answer
            {
                drop_list = [new() { type = (int)ItemType.CardExp, id = 1, is_add_drop = 1 }, new() { type = (int)ItemType.CardExp, id = 2 }],
                training_drop_list = [], extra_drop_list = [],
            }, group);
            Run.Frames(30);
            var shares = popup.Object.GetAllBelow<Label>().Select(static label => label.Text).Where(static text => text.StartsWith('…'));
            Assert.Equal([first, second], shares.Take(2));
            Assert.Equal([true, false], popup.Object.GetAllBelow<LessonSelectDropListItem>().Select(static drop => drop.Object.Child("addDropObj")!.Active));
            Tap("特訓");
            Hand.See("ここではなにも落ちません");
            Tap("とじる");
        }
    }

    [Fact]
    public void The_last_LP_are_enough_and_the_session_knows_who_goes()
    {
        Enter(WithLP(10));
        Prepare();
        Tap("nextDeckButton");
        Hand.Tap("startLessonButton");
        // The lesson costs exactly the 10 LP that are left, so a comparison that asked for more
        // than the price would fail here.
        Run.Until(static () => LP.Current == 0);
        // The deck that was leafed to must be the one that goes, not the first.
        Assert.Equal((0, UserModelManager.Instance.LessonDeckList[1].Id), (OwnedLP, Session.Lesson.DeckId));
        Assert.Single(Session.LinkBonusList, static bonus => bonus.Id == Session.Lesson.LessonStageModel.UnlockLinkBonusId);
    }

    [Fact]
    public void A_start_whose_answer_was_lost_is_not_paid_again()
    {
        Enter();
        Prepare();
        var (before, cost) = (OwnedLP, Session.Lesson.LessonStageModel.GetStamina());
        Run.Web.Trouble = static _ => new WebTrouble { Cut = true };
        Hand.Tap("startLessonButton");
        AwaitPopup();
        Run.Web.Trouble = static _ => null;
        Tap("okButton");
        // The server has taken the LP, but the client has not heard of it and still shows the old
        // number.
        Assert.Equal((before - cost, before), (OwnedLP, LP.Current));
        Hand.Tap("startLessonButton");
        Run.Until(() => LP.Current != before);
        // The second start takes nothing more from the account; it only brings the client up to
        // date.
        Assert.Equal((before - cost, before - cost), (OwnedLP, LP.Current));
    }

    [Fact]
    public void Who_is_too_tired_is_led_to_what_helps()
    {
        Enter(WithLP(3));
        Prepare();
        Tap("startLessonButton");
        Hand.See("必要なLP");
        Tap("回復する");
        Hand.See("LP回復");
        Tap("使う", "回復する", "OK", "とじる");
        // The drink adds 50 to the 3 that were left. The lesson below then costs 10, which leaves
        // 43.
        Assert.Equal(53, LP.Current);
        Hand.Tap("startLessonButton");
        Run.Until(static () => LP.Current == 43);
    }

    [Fact]
    public void A_lesson_that_has_closed_meanwhile_leads_back_to_the_others()
    {
        Enter();
        Prepare();
        var before = OwnedLP;
        // Waits in the queue for the next request, which is the start of the lesson.
        World.Refusals.Enqueue(new Refusal((int)NetworkResultCode.LessonNotSchedule, "今日はお休みです"));
        Tap("startLessonButton");
        GoTo("レッスンをえらぶ", SceneType.LessonSelect);
        Assert.Equal(before, OwnedLP);
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void A_deck_with_a_hole_stays_here()
    {
        // An id of 0 leaves the third place of the deck empty.
        Enter(static account => account.Get<CardBox>().lesson_decks[0].card_ids[2] = 0);
        Prepare();
        var before = OwnedLP;
        Tap("startLessonButton");
        Hand.See("4人編成されていないユニットでは\nレッスンを開始できません！");
        Assert.Equal(before, OwnedLP);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_stops_leaves_the_player_where_they_were(bool standsStill)
    {
        Enter();
        // Fails once on each screen and then goes on with a working server, so a block left behind
        // by one failure would stop the next step.
        TapInVain("lessonButton", standsStill);
        Assert.True(SequenceManager.Instance.IsScene(SceneType.Home));
        Select();
        TapInVain("weekTab", standsStill);
        // The tab must not change before its answer is there, so the main works are still shown.
        Assert.Equal(3, ChosenWork);
        TapInVain("ドロップ", standsStill);
        GoTo("Chapter 1", SceneType.LessonPreparation);
        TapInVain("startLessonButton", standsStill);
        Assert.True(SequenceManager.Instance.IsScene(SceneType.LessonPreparation));
        Assert.Equal(0, UI.BlockCount);
    }

    [Fact]
    public void A_card_tells_how_often_she_comes()
    {
        Enter();
        Prepare();
        var card = Run.Assets.Find<Template>("Lesson/Preparation/Card")!.Make<LessonDeckCardButton>(UI.Object);
        string[] Texts() => [.. card.Object.GetAllBelow<Label>().Select(static label => label.Text)];
        // The main heroine comes with 90 percent, her companions with 75 and others with 60. The
        // bond adds to that: level 21 turns 60 into 66, and level 50 brings 90 to 100.
        foreach (var (partner, heroine, level, mark, rate) in new[]
        {
            (1, 1, 1, "主役", "90.0%"), (1, 3, 1, "なかま", "75.0%"), (1, 2, 1, "", "60.0%"), (1, 2, 21, "", "66.0%"), (1, 1, 50, "主役", "100.0%"),
            (101, 2, 1, "なかま", "75.0%"),
        })
        {
            Session.Lesson.HeroineBondsList = [new(heroine, level)];
            card.Init(Array.Find(UserModelManager.Instance.CardList, card => card.HeroineMaster.Id == heroine), partner);
            // The texts are read afresh after each Init, because the same card object is filled
            // again and again.
            Assert.Equal((mark, true), (Texts().FirstOrDefault(static text => text is "主役" or "なかま") ?? "", Texts().Contains(rate)));
        }
        // The card still holds the last case, so an empty place has to take away both the mark and
        // the rate.
        card.Init(null, 1);
        Assert.DoesNotContain(Texts(), static text => text is "主役" or "なかま" or "出席率");
    }
}
