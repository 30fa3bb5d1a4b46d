using BRIO;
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

    private SceneObject panel;

    public TitleDebugTests() : base(SampleAccount.Beginner)
    {
        Quill.BasicConfig.Instance.ForceDebugOn();
        SequenceManager.Instance.ReturnTitle();
        panel = Hand.See(DebugOff);
    }

    private void AwaitNewTitle()
    {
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
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See(DebugOff));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_beginner_skips_the_tutorial_and_then_the_guides()
    {
        Tap("誘導完了");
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
        Tap("アカウント複製");
        var own = NetworkManager.SaveData.UserId;
        World.Refusals.Enqueue(new Refusal(Refusal.Failed, "いまは、つくれません"));
        Tap("Weeks", "OK");
        AwaitNewTitle();
        Assert.Equal(own, NetworkManager.SaveData.UserId);

        Tap("アカウント複製", "Weeks");
        AwaitNewTitle();
        Assert.NotEqual(own, NetworkManager.SaveData.UserId);
        Playing.Enter(Run);
        Assert.Equal(24, UserModelManager.Instance.Rank);
    }

    [Fact]
    public void What_it_starts_leads_back_to_the_title()
    {
        Tap("スタッフロール");
        Playing.Await(Run, SceneType.EndRoll);
        Tap("skipButton", "はい");
        AwaitNewTitle();

        Tap("うそみたいな坂道");
        Playing.Await(Run, SceneType.CyclingGame);
        Run.Frames(60 * 20);
        Hand.Patience = 120;
        Tap("もう一回！");
        Tap("トップへ");
        AwaitNewTitle();
        Assert.Equal(0, Account.Get<CyclingBook>().best_height);
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_story_is_chosen_from_a_list_or_by_its_numbers_and_played_again()
    {
        Tap("シナリオ", "カード");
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
        Hand.See("このシナリオはありません。\n" + new ScenarioAddress(ScenarioType.LoginBonus, 0, 1, 987654).AssetPath);
        Tap("OK", "closeButtonList", "前回のシナリオ");
        EndStory(ScenarioType.Card, 3);
        Assert.Empty(Account.Get<StoryBook>().read);
        Assert.Empty(Complaints);

        void EndStory(ScenarioType type, int chapter)
        {
            Playing.Await(Run, SceneType.Scenario);
            Assert.Equal((type, chapter), (ScenarioModel.Instance.Type, ScenarioModel.Instance.ChapterId));
            Tap("menuButton", "skipButton", "okButton");
            AwaitNewTitle();
        }
    }
}
