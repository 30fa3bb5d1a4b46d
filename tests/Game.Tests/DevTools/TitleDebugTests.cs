/*
 * Works through the debug panel that lies over the title: tutorial, copied accounts, end roll,
 * cycling game, stories, broadcasts, films and voices. The constructor forces debug on, returns to
 * the title and keeps the panel it finds there. What leaves the title is followed by
 * AwaitNewTitle, which waits for that old panel to vanish and takes hold of the new one. Many
 * checks read the account afterwards, to show that a trial left no trace in it.
 */
using BRIO;
using BRIO.Menu.Broadcast.Scenario;
using BRIO.Menu.Scenario;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.DevTools;

/// <summary>The developers' panel over the title.</summary>
public sealed class TitleDebugTests : ScreenTest
{
    private const string DebugOff = "デバッグOFF";

    /// <summary>
    /// The panel object of the current title. It must be replaced after each return, or the next
    /// wait would watch an object that is long gone.
    /// </summary>
    private SceneObject panel;

    public TitleDebugTests() : base(SampleAccount.Beginner)
    {
        Quill.BasicConfig.Instance.ForceDebugOn();
        SequenceManager.Instance.ReturnTitle();
        panel = Hand.See(DebugOff);
    }

    private void AwaitNewTitle()
    {
        // The old panel has to go first. Otherwise the title that is still standing could be taken
        // for the new one.
        Run.Until(() => !panel.Exists(), seconds: 60);
        Playing.Await(Run, SceneType.Title);
        panel = Hand.See(DebugOff);
    }

    [Fact]
    public void A_players_title_has_no_panel()
    {
        Tap(DebugOff);
        Playing.Await(Run, SceneType.Title);
        Run.Frames(60);
        // A fresh Hand with no patience looks just once. The 60 frames before it have given a
        // panel the time to appear.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See(DebugOff));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_beginner_skips_the_tutorial_and_then_the_guides()
    {
        Tap("誘導完了");
        // The guides can't be ended before the tutorial is, so the first try gets a message, and
        // the same button works after the tutorial is done.
        Hand.See("チュートリアルが完了していません。");
        Tap("OK", "チュートリアル済");
        Assert.True(Account.Get<Standing>().is_tutorial_end);
        Tap("OK", "誘導完了");
        Hand.See("誘導完了しました。");
        Assert.Empty(Account.Get<Standing>().navigations);
    }

    [Fact]
    public void The_device_gets_a_copy_of_a_prepared_player_or_keeps_its_own()
    {
        var own = NetworkManager.SaveData.UserId;
        // Both refusals must lead to a new title with the user id unchanged. The refusal is queued
        // after the list of accounts is open, so that it meets the request that "Weeks" sends.
        foreach (var error in (int[])[Refusal.Failed, Refusal.Damaged])
        {
            Tap("アカウント複製");
            World.Refusals.Enqueue(new Refusal(error, "いまは、つくれません"));
            Tap("Weeks", "OK");
            AwaitNewTitle();
            Assert.Equal(own, NetworkManager.SaveData.UserId);
        }

        Tap("アカウント複製", "Weeks");
        AwaitNewTitle();
        Assert.NotEqual(own, NetworkManager.SaveData.UserId);
        Playing.Enter(Run);
        // The rank is that of the prepared player, which shows that the game was entered with the
        // copy and not just with another id.
        Assert.Equal(24, UserModelManager.Instance.Rank);
    }

    [Fact]
    public void What_it_starts_leads_back_to_the_title()
    {
        Tap("エンドロール");
        Playing.Await(Run, SceneType.EndRoll);
        Tap("skipButton", "はい");
        AwaitNewTitle();

        Tap("うそみたいな坂道");
        Playing.Await(Run, SceneType.CyclingGame);
        // 1200 frames of the ride pass without any input; the longer patience then covers the wait
        // for the button that offers another go.
        Run.Frames(60 * 20);
        Hand.Patience = 120;
        Tap("もう一回！");
        Tap("トップへ");
        AwaitNewTitle();
        // Two rides were begun from the title, yet the account has no best height, and no block on
        // the screen's input is left over.
        Assert.Equal(0, Account.Get<CyclingBook>().best_height);
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_story_is_chosen_from_a_list_or_by_its_numbers_and_played_again()
    {
        Tap("シナリオ", "カード");
        // The popup nests its tabs: the last TabManager is the innermost one found, and its third
        // button is the group that holds chapter 3.
        var group = Popups.Object.GetAllBelow<TabManager>()[^1].Object.GetAllBelow<BRIO.TabButtonBase>()[2];
        Tap(group, "ScrollItem1");
        EndStory(ScenarioType.Card, 3);

        Tap("シナリオ", "番号", "よむ");
        Hand.See("「部」に番号を入力してください。");
        Tap("OK", "inputPage/tab");
        Hand.ScrollTo("ログインボーナス");
        Tap("ログインボーナス");
        Hand.Type("inputs", "987654");
        Tap("よむ");
        // 987654 is a number without a story. The message must name the very path that
        // ScenarioAddress builds from the same numbers.
        Hand.See("このシナリオはありません。\n" + new ScenarioAddress(ScenarioType.LoginBonus, 0, 1, 987654).AssetPath);
        Tap("OK", "closeButtonList", "前回のシナリオ");
        EndStory(ScenarioType.Card, 3);
        Assert.Empty(Account.Get<StoryBook>().read);
        Assert.Empty(Complaints);

        // Skips the story that is running and returns with a new title, so the list can be opened
        // again at once.
        void EndStory(ScenarioType type, int chapter)
        {
            Playing.Await(Run, SceneType.Scenario);
            Assert.Equal((type, chapter), (ScenarioModel.Instance.Type, ScenarioModel.Instance.ChapterId));
            Tap("menuButton", "skipButton", "okButton");
            AwaitNewTitle();
        }
    }

    [Fact]
    public void Broadcasts_and_films_are_tried_without_the_server()
    {
        Tap("放送", "このパート");
        Hand.See("「イベントID」に1以上の番号を入力してください。");
        Tap("OK");
        Hand.Type("eventIdInputField", "6");
        Tap("このパート");
        // The event id is valid now, but the part count still asks for something that can't be
        // loaded. The last digit is therefore replaced by 2 below.
        Hand.See("アセット読み込みエラーです。\nパート数などを確認してください。");
        Tap("OK");
        Hand.Tap("partCountInputField");
        Hand.Press(Key.Backspace);
        Hand.Type("2");
        Tap("このパート");
        Playing.Await(Run, SceneType.BroadcastScenario);
        Tap("menuButton", "skipButton", "はい");
        AwaitNewTitle();
        Assert.False(BroadcastSaveData.IsExist(0));

        Tap("上映", "chapterInput", "第2章", "上映する");
        Playing.Await(Run, SceneType.ShowingAction);
        Tap("screenButton", "skipButton", "スキップ");
        AwaitNewTitle();
        Assert.Empty(Account.Get<Theatre>().watched);

        Tap("放送");
        // The popup is opened anew after two trips away from the title and still holds the id that
        // was typed before.
        Assert.Equal("6", Hand.See("eventIdInputField").Get<TextInput>()!.Text);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_sheet_of_several_cues_plays_the_one_that_is_shown()
    {
        Run.Sound.Listener = new SoundListener();
        Tap("ボイス", "system");
        Hand.ScrollTo("home");
        Tap("home");
        const string sheet = "Voice_Home_001";
        Hand.ScrollTo(sheet);
        var row = Hand.See(sheet).GetAbove<BRIO.Title.TitleDebugVoiceTestItem>()!.Object
            .GetAllBelow<Button>(inactiveToo: true).ToDictionary(static button => button.Object.Name);
        Tap(row["playButton"]);
        // The first tap must bring nothing from voice/system; the listener may have heard other
        // sheets.
        Assert.DoesNotContain(Run.Sound.Listener.Heard, static heard => heard.Cue.Sheet.StartsWith("voice/system"));
        Tap(row["prevButton"], row["playButton"]);
        var cue = Run.Sound.Listener.Heard.Last(static heard => heard.Cue.Sheet.StartsWith("voice/system")).Cue;
        var cues = Run.Sound.FindSheet("voice/system/home/" + sheet)!.Cues;
        // One step back from the start goes round to the end, so the cue heard is the last of the
        // sheet.
        Assert.Equal(cues[^1].Name, cue.Name);
        Assert.Empty(Complaints);
    }
}
