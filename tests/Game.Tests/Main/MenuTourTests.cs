/*
 * Walks through the game's menu, popups and movie screen as a player would, by tapping buttons by
 * name and pressing the back key, and checks what is open afterwards. xUnit builds a new instance
 * for each test case, so the constructor enters the game before the test body runs. OpenMenu and
 * OpenDialog bring up a known screen, TapTwice plays an impatient player, and GoHome closes
 * everything and asserts that no touch block and no complaint is left. Tests that provoke trouble
 * therefore clear Complaints before they call GoHome, and reset Run.Web.Trouble to null to let
 * requests through again.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Menu.MoviePlayer;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.MainScreen;

/// <summary>A new player who touches everything in the menu, and goes back by the key.</summary>
public sealed class MenuTourTests : ScreenTest
{
    public MenuTourTests()
    {
        Playing.Enter(Run);
        Run.Frames(30);
    }

    private static SubMenu Menu => Run.Scenes.Find("Main")!.Roots[0].GetBelow<SubMenu>(true)!;
    private static List<BasePopup> Dialogs => Popups.Object.GetAllBelow<BasePopup>();

    /// <summary>
    /// Leaves a menu that already shows alone, so callers need not know the state they start from.
    /// </summary>
    private void OpenMenu()
    {
        while (!Menu.IsShowing)
        {
            Hand.Tap("メニュー");
            Settle();
        }
    }

    private void OpenDialog(string name)
    {
        OpenMenu();
        Hand.Tap(name);
        Settle();
    }

    /// <summary>
    /// A button must not act twice when it is tapped again before Settle lets frames pass. The
    /// second tap uses a Hand of its own with no patience, so it fails at once instead of waiting
    /// for the button to come back, and the shared Hand keeps its patience.
    /// </summary>
    private void TapTwice(string name)
    {
        Hand.Tap(name);
        try
        {
            new Hand(Run) { Patience = 0 }.Tap(name);
        }
        catch (HandException)
        {
            // The button is out of reach already.
        }
        Settle();
    }

    /// <summary>Presses the key until nothing is open but the home screen.</summary>
    private void GoHome()
    {
        // The condition is checked before each press, so up to four presses are allowed. If
        // something is still open after the fourth, the assert ends the loop, which would
        // otherwise run forever when two screens lead to each other.
        for (var presses = 0; Popups.IsOpenPopup || Menu.IsShowing || !SequenceManager.Instance.IsScene(SceneType.Home); presses++)
        {
            Assert.True(presses < 4, "The key leads in circles");
            Hand.Press(Key.Back);
            Settle();
        }
        // Checked after each way home, so a block or complaint left behind is found at the button
        // that caused it and not at a later one.
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Every_button_opens_one_thing_and_the_back_key_leads_home()
    {
        OpenMenu();
        // The names are copied before the first tap, because opening and closing things changes
        // the tree that the query walks.
        string[] buttons = [.. Menu.Object.GetAllBelow<Button>().Where(static button => button.Interactable).Select(static button => button.Object.Name)];
        Assert.True(buttons.Length > 20);
        foreach (var name in buttons)
        {
            OpenMenu();
            TapTwice(name);
            // Zero is allowed too, as a button may lead to another screen instead of a dialog. Two
            // would mean that both taps were taken.
            Assert.True(Dialogs.Count <= 1, name);
            GoHome();
        }
    }

    [Theory]
    [InlineData("その他")]
    [InlineData("サポート")]
    [InlineData("アルバム")]
    public void Every_button_of_its_dialogs_does_too(string dialog)
    {
        OpenDialog(dialog);
        var buttons = Dialogs[0].Object.GetAllBelow<Button>().Where(static button => button.Interactable);
        // ToArray runs the lazy query while the dialog is still open; GoHome closes it during the
        // first round.
        foreach (var name in buttons.Select(static button => button.Object.Name).ToArray())
        {
            if (name == "moviePlayButton")
                continue;
            // The first round finds the dialog open from above. Later rounds start at the home
            // screen and have to open it again.
            if (!Popups.IsOpenPopup)
                OpenDialog(dialog);
            TapTwice(name);
            // The dialog itself may stay open beneath the one that its button opened, hence two.
            Assert.True(Dialogs.Count <= 2, name);
            GoHome();
        }
    }

    [Fact]
    public void A_movie_waits_while_the_player_is_asked_and_leads_back()
    {
        OpenDialog("アルバム");
        Hand.Tap("オープニング");
        Playing.Await(Run, SceneType.MoviePlayer);
        Run.Frames(60);
        Hand.Press(Key.Back);
        Hand.See("視聴を終了しますか？");
        Settle();
        // The first press asked whether to stop, and this one only takes the question away. The
        // movie is still there, so its own button can then be tapped and the question answered
        // with yes.
        Hand.Press(Key.Back);
        Settle();
        Assert.False(Popups.IsOpenPopup);
        Hand.Tap("とめる");
        Hand.Tap("はい");
        // What is left of the movie is no white sheet.
        Run.Until(static () => !Run.Scenes.Find("MoviePlayer")!.Roots[0].GetBelow<TextureImage>(true)!.Enabled);
        Playing.Await(Run, SceneType.Home);
        GoHome();
    }

    [Fact]
    public void A_movie_that_nobody_has_leads_back_by_itself()
    {
        SequenceManager.Instance.ChangeScene(new MoviePlayer.To("nobody's"));
        // The player is at home already, so the movie screen has to be seen first. Otherwise the
        // wait for home could end before anything has happened.
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.MoviePlayer));
        Playing.Await(Run, SceneType.Home);
    }

    [Fact]
    public void The_voices_of_all_stories_are_fetched_at_once_and_once()
    {
        Assert.True(VoiceDownloadPopup.GetDownloadSize() > 0);

        OpenDialog("その他");
        Hand.Tap("ボイスをダウンロード");
        Settle();
        TapTwice("OK");
        // Nothing is left to fetch and nothing is open, although OK was tapped twice.
        Assert.Equal((false, 0), (Popups.IsOpenPopup, VoiceDownloadPopup.GetDownloadSize()));
        Complaints.Clear();
        GoHome();
    }

    [Theory]
    [InlineData("", "lp/button", typeof(StaminaRecoveryListPopup))]
    [InlineData("その他", "利用規約", typeof(WebViewPopup))]
    [InlineData("サポート", "よくあるご質問", typeof(WebViewPopup))]
    public void A_server_that_stops_is_told_once_and_the_next_try_succeeds(string dialog, string button, Type opened)
    {
        if (dialog != "")
            OpenDialog(dialog);
        Run.Web.Trouble = static _ => new WebTrouble { Status = 0 };
        Hand.Tap(button);
        Run.Until(static () => Dialogs.Exists(static popup => popup is ErrorPopup or YesNoErrorPopup), seconds: 60);
        Run.Web.Trouble = static _ => null;
        Hand.Tap("okButton");
        Settle();
        // Some ask whether to try again, others leave that to the player.
        if (Dialogs.Count == 0)
            TapTwice(button);
        // Exactly one dialog of the expected type: the error has gone, and neither the retry nor
        // the double tap has opened a second one.
        Assert.Equal(opened, Assert.Single(Dialogs).GetType());
        Complaints.Clear();
        GoHome();
    }

    [Fact]
    public void A_screen_that_the_server_keeps_back_is_told_once_and_nothing_seems_to_load_meanwhile()
    {
        // Only addresses with /api/ in them fail; whatever else the screen loads still arrives.
        Run.Web.Trouble = static address => address.Contains("/api/") ? new WebTrouble { Status = 0 } : null;
        Hand.Tap("lessonButton");
        Run.Until(static () => Dialogs.Exists(static popup => popup is ErrorPopup), seconds: 60);
        Run.Frames(30);
        // A Hand without patience throws at once when it can't see the text, so the exception is
        // the proof that no loading sign shows.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("よみこみ中"));
        Hand.Tap("okButton");
        Settle();
        Assert.Empty(Dialogs);
        Assert.True(SequenceManager.Instance.IsScene(SceneType.Home));
        Complaints.Clear();
        Run.Web.Trouble = static _ => null;
    }

    [Fact]
    public void A_manual_is_read_when_the_server_has_heard_of_it()
    {
        var lesson = Array.Find(UserModelManager.Instance.ManualList, static manual => manual.Id == ManualId.Lesson)!;
        var closed = 0;
        ManualPopup.Show(ManualId.Lesson, forceShow: false, () => closed++);
        Settle();
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("reviewButton"));
        Hand.Tap("nextButton");
        Hand.Tap("nextButton");
        Run.Frames(2);
        // Page counts from 0, so after the last tap it equals the length less one, and the next
        // button is gone.
        Assert.Equal(lesson.BannerList.Length - 1, ((ManualPopup)Dialogs[0]).Page);
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("nextButton"));

        // Closing the manual tells the server that it was read, and this refusal meets that
        // request. The manual then stays open, unread, and its callback is not run; the second
        // press of the key gets through and does all three.
        World.Refusals.Enqueue(new Refusal(300001, "いまは読めません"));
        Hand.Press(Key.Back);
        Hand.Tap("OK");
        Settle();
        Assert.Equal((false, 0, 1), (lesson.IsReading, closed, Dialogs.Count));
        Hand.Press(Key.Back);
        Settle();
        Assert.Equal((true, 1, 0), (lesson.IsReading, closed, Dialogs.Count));
        // A manual that has been read is skipped when forceShow is false, and the callback runs
        // within the call. That is why closed is 2 here without a single frame in between.
        ManualPopup.Show(ManualId.Lesson, forceShow: false, () => closed++);
        Assert.Equal((2, true), (closed, UI.IsTouchEnabled));
    }

    [Fact]
    public void Several_manuals_are_leafed_through_as_one()
    {
        ManualModel Find(ManualId id) => Array.Find(UserModelManager.Instance.ManualList, manual => manual.Id == id)!;
        string Page() => Dialogs[0].Object.GetAllBelow<Label>().Find(static label => label.Object.Name == "pageText")!.Text;
        MultiManualPopup.Show([Find(ManualId.Recording), Find(ManualId.Lesson)], null);
        Settle();
        Assert.Equal("1/5", Page());
        // The pages of both manuals are counted together, so four taps lead from 1/5 to 5/5 across
        // the border between them.
        for (var i = 0; i < 4; i++)
            Hand.Tap("nextButton");
        Run.Frames(2);
        Assert.Equal("5/5", Page());
        GoHome();

        // One manual without images is enough to leave the page text empty and the next button
        // away, even though the lesson's manual beside it has pages.
        MultiManualPopup.Show([Find(ManualId.Lesson), new ManualModel(new() { id = 1, image_list = [] }, false)], null);
        Settle();
        Assert.Equal("", Page());
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("nextButton"));
        GoHome();
    }
}
