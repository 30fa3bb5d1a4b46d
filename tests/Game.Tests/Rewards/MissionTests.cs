/*
 * Plays the mission popup and the beginner mission scene as a player would, tapping by visible
 * text or object name and then checking both the screen and the models behind it. MissionTests
 * uses an account with weeks of progress and reaches the popup through the menu with Open, or
 * directly with MissionPopup.Show. BeginnerMissionTests enters its scene from Home with Enter.
 * Several tests end by checking that no popup and no touch block is left, since either would hold
 * the player.
 */
using BRIO;
using BRIO.Menu.Mission;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Rewards;

public sealed class MissionTests() : ScreenTest(SampleAccount.Weeks, downloads: false)
{
    /// <summary>
    /// Looked up again at each use, because changing the tab makes another page the active one. The
    /// popup must be open.
    /// </summary>
    private static MissionPage Page => Popups.Object.GetAllBelow<MissionPage>().Find(static page => page.IsActive)!;
    private static List<MissionIcon> Rows => Page.Object.GetAllBelow<MissionIcon>(inactiveToo: true);
    /// <summary>
    /// Compares the whole text of a label, so a part of a mission's name is not enough.
    /// </summary>
    private static bool IsListed(string name) =>
        Page.Object.GetAllBelow<MissionIcon>().Exists(row => row.Object.GetAllBelow<Label>().Exists(label => label.Text == name));

    private void Open()
    {
        Playing.Enter(Run);
        Hand.Tap("メニュー");
        Hand.Tap("課題");
        // An open popup is not enough: until touches are enabled again the next tap would be lost.
        Run.Until(static () => Popups.IsOpenPopup && UI.IsTouchEnabled);
    }

    [Fact]
    public void Rewards_are_taken_alone_or_all_at_once_and_the_marks_go()
    {
        // Filled by the handler below, which is added after Open, so only item changes caused by
        // the rewards are noted.
        List<ItemType> told = [];
        Open();
        UserModelManager.Instance.OnItemUpdated += (added, updated) => told.AddRange(added.Union(updated));
        var coins = UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin).Quantity;
        Assert.True(NoticeModel.Instance.HasNotice(NoticeId.MissionReword));
        Run.Until(static () => IsListed("おはようの一声"));
        Hand.Tap("detail/getButton");
        Hand.See("報酬として以下のアイテムを\n直接付与しました。");
        Hand.Tap("OK");
        Run.Until(static () => !IsListed("おはようの一声"));
        // Exactly the one reward has been added, since nothing else was taken yet.
        Assert.Equal(coins + 1000, UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin).Quantity);
        Hand.See("郵便当番");

        Hand.Tap("まとめて受け取る");
        Hand.See("資料室の鍵");
        Hand.Tap("OK");
        // The two marks differ: this one means that rewards wait, while NoticeId.Mission stays on
        // for missions still to be done.
        Run.Until(static () => !NoticeModel.Instance.HasNotice(NoticeId.MissionReword));
        Assert.True(NoticeModel.Instance.HasNotice(NoticeId.Mission));
        // What was rewarded on another page is gone from this one, and the next step stands in its place.
        Hand.Tap("つみかさね");
        Hand.See("こだまが、30回");
        Hand.Tap("受け取り履歴");
        // The step just paid is in the history, while the list already shows the next one with 30.
        Hand.See("こだまが、14回");
        Hand.Tap("とじる");
        // Item news is held back while the popup is open and comes when it closes, which the check
        // after closing confirms.
        Assert.Empty(told);
        Hand.Tap("closeButtonList");
        Run.Until(static () => !Popups.IsOpenPopup);
        Assert.Contains(ItemType.UnlockBackground, told);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("デイリー", "きょうの発声", SceneType.LessonSelect)]
    [InlineData("ウィークリー", "配役ノート", SceneType.Edit)]
    public void What_can_be_done_elsewhere_leads_there(string tab, string mission, SceneType scene)
    {
        Open();
        Hand.Tap(tab);
        Hand.See(mission);
        Run.Frames(10);
        // The row may lie outside the visible part of the list, where a tap could not reach it.
        Hand.ScrollTo(mission);
        Hand.Tap(mission);
        Hand.Tap("やりにいく");
        Playing.Await(Run, scene);
        // Leaving for another scene must take the popup and its touch blocks along, or the new
        // scene could not be used.
        Assert.Empty(Popups.Object.GetAllBelow<MissionPopup>());
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(MissionType.Beginner, "おはようの一声")]
    [InlineData(MissionType.Weekly, "荷ほどき名人")]
    [InlineData(MissionType.Event, "開会のことば")]
    public void It_opens_on_the_kind_that_is_asked_for(MissionType type, string mission)
    {
        Playing.Enter(Run);
        MissionPopup.Show(type);
        Hand.See(mission);
    }

    [Fact]
    public void Without_missions_a_page_says_so()
    {
        Playing.Enter(Run);
        // Queued only after the game has entered Home, so that the mission request meets the
        // refusal and not a command of the start.
        World.Refusals.Enqueue(new Refusal(300001, "いまは見られません"));
        MissionPopup.Show(MissionType.Daily);
        Hand.Tap("OK");
        Run.Frames(30);
        Assert.Equal((false, 0), (Popups.IsOpenPopup, UI.BlockCount));

        // Opens the popup with an empty model instead of an answer, which gives a page without
        // missions whatever the server holds.
        BasePopup.OpenFromAssetBundle<MissionPopup>("Mission/MissionPopup", static popup => popup.Init(MissionType.Event, new MissionSceneModel()));
        Hand.See("noMissionObject");
        Run.Frames(10);
        Assert.False(Page.Object.GetAllBelow<Button>().Find(static button => button.Object.Name == "allRecieveButton")!.Interactable);
    }
}

public sealed class BeginnerMissionTests : ScreenTest
{
    /// <summary>
    /// Read anew at each use, as the cards change with the chosen part. The scene must be loaded.
    /// </summary>
    private static BeginnerMissionIcon[] Cards => [.. Run.Scenes.Find("BeginnerMission")!.Roots[0].GetAllBelow<BeginnerMissionIcon>()];

    private void Enter()
    {
        Hand.Tap("beginnerMission/button");
        Playing.Await(Run, SceneType.BeginnerMission);
    }

    [Fact]
    public void The_first_step_is_stamped_once_and_the_next_parts_are_locked()
    {
        Playing.Enter(Run);
        Assert.True(NoticeModel.Instance.HasNotice(NoticeId.BeginnerMission));
        Enter();
        Hand.See("報酬として以下のアイテムが\nプレゼントボックスに送られました。");
        // The mark goes as soon as the reward is shown, before the player confirms it.
        Assert.False(NoticeModel.Instance.HasNotice(NoticeId.BeginnerMission));
        Hand.Tap("OK");
        Hand.Tap("パート2");
        Assert.All(Cards, card => Hand.See(card.Object.GetAllBelow<Image>().Find(static image => image.Object.Name == "lockObject")!));
        Hand.Tap("パート1");
        Run.Frames(60);
        // Coming back to the first part must not stamp again, and 60 frames leave time for a popup
        // that should not come.
        Assert.Equal((false, 0), (Popups.IsOpenPopup, UI.BlockCount));
        Hand.Tap("とどいています");
        Hand.See("あと\n1回");
        Hand.Tap("とじる");
        Hand.Tap("heroineButton");
        Hand.See("serif");

        Hand.Tap("homeButton");
        Playing.Await(Run, SceneType.Home);
        Enter();
        Run.Frames(60);
        // The same holds after leaving the scene and entering it again.
        Assert.False(Popups.IsOpenPopup);
        Assert.Empty(Complaints);
    }

    /// <summary>Each part brings its rewards, praise and one more reward; the last is celebrated before that.</summary>
    [Fact]
    public void Who_has_done_everything_is_led_through_all_parts_to_the_end()
    {
        // Must come before Enter, as the scene plays what it finds finished on arrival.
        Missions.DoEverything(Run, World);
        var presents = UserModelManager.Instance.PresentCount;
        Enter();
        // The celebrations take long, so this hand waits longer than the usual one before it gives
        // up.
        var hand = new Hand(Run) { Patience = 30 };
        foreach (var part in (int[])[1, 2, 3])
        {
            hand.See("報酬として以下のアイテムが\nプレゼントボックスに送られました。");
            hand.Tap("OK");
            if (part == 3)
                hand.See("ビギナー課題、ぜんぶ達成！");
            hand.See("コンプリート報酬を獲得しました。\nプレゼントボックスを確認してください");
            hand.Tap("OK");
        }
        Run.Frames(60);
        Assert.Equal((false, 0), (Popups.IsOpenPopup, UI.BlockCount));
        hand.See("なにが出るかな");
        // The popups speak of presents sent to the box, but the count is the same as before
        // entering: showing them adds nothing.
        Assert.Equal(presents, UserModelManager.Instance.PresentCount);

        Hand.Tap("homeButton");
        Playing.Await(Run, SceneType.Home);
        // No patience means that See fails at once, so this proves the entry is gone from Home
        // without waiting for it.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("beginnerMission"));
        Assert.Empty(Complaints);
    }
}
