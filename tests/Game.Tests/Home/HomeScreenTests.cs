/*
 * Plays the home screen by hand in a running game, with an account that owns everything. The
 * constructor already enters home, so a test starts there and enters again only after going back
 * to the title. Deck, Heroines, Said and All read the live models and the loaded "Home" scene at
 * each use and thus stay right after a restart. Since the screen answers over several frames,
 * tests wait for a state before they compare.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Menu.Home;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.HomeScreen;

/// <summary>The home screen, played by hand: heroines who talk, and what the player changes about them.</summary>
public sealed class HomeScreenTests : ScreenTest
{
    public HomeScreenTests() : base(SampleAccount.Everything, downloads: false) => Enter();

    private static HomeHeroineDeckModel Deck => UserModelManager.Instance.CurrentHomeHeroineDeck!;
    private static HomeLive2DController[] Heroines => [.. All<HomeLive2DController>()];

    /// <summary>The texts in the bubbles.</summary>
    private static string[] Said => [.. All<HeroineSerifController>()
        .Where(static bubble => bubble.IsActive && bubble.Object.GetBelow<Group>(true)!.Alpha > 0.5f)
        .Select(static bubble => bubble.Object.GetBelow<Label>(true)!.Text)];

    /// <summary>
    /// The query is lazy and runs anew whenever it is enumerated. It needs the home scene to be
    /// loaded.
    /// </summary>
    private static IEnumerable<T> All<T>() where T : Component =>
        Run.Scenes.Find("Home")!.RootList.SelectMany(static root => root.GetAllBelow<T>(true)).Where(static part => part.Exists());

    private void Enter()
    {
        Playing.Enter(Run);
        Run.Frames(30);
    }

    private void AwaitLine()
    {
        // Waits for silence first; otherwise the line being said now would pass for a new one.
        // Then exactly one bubble with text must show, so two heroines talking at once would not
        // do.
        Run.Until(static () => Said.Length == 0, seconds: 30);
        Run.Until(static () => Said is [{ Length: > 0 }], seconds: 30);
    }

    [Fact]
    public void Each_hour_and_each_season_has_its_music()
    {
        var home = All<BRIO.Menu.Home.Home>().Single();
        var year = Array.ConvertAll([2, 3, 5, 6, 9, 12], month => home.MusicAt(new DateTime(2026, month, 1, 12, 0, 0)));
        // February sets the measure. If its song is n, spring has n - 3, summer n - 2 and autumn n
        // - 1, while December is back at n.
        Assert.Equal([year[0], year[0] - 3, year[0] - 3, year[0] - 2, year[0] - 1, year[0]], year);
        var day = Array.ConvertAll([3, 8, 12, 17, 22], hour => home.MusicAt(new DateTime(2026, 1, 1, hour, 0, 0)));
        // Three at night and ten in the evening share a song; the other three hours have their
        // own, which makes four songs out of five hours.
        Assert.Equal(day[0], day[4]);
        Assert.Equal(4, day.Distinct().Count());
        // Looks for the sound files in the build folder, relative to where the tests run, so the
        // content must have been built before.
        Assert.All(day.Concat(year), static song => Assert.True(File.Exists(Path.Combine(AppContext.BaseDirectory, $"../../../../../build/content/sound/bgm/BGM_{song:D3}.acb"))));
    }

    [Fact]
    public void Heroines_go_on_talking_whatever_the_player_changes()
    {
        AwaitLine();
        Tap("ようすを見る", "編集", "4人");
        Assert.Equal(4, Heroines.Length);
        Tap("もどる");
        AwaitLine();
        Tap("カード");
        AwaitLine();
        Tap("声優");
        AwaitLine();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_touched_heroine_takes_the_word_at_once()
    {
        Tap("ようすを見る", "編集", "3人", "もどる");
        foreach (var heroine in Heroines)
        {
            // The next one is faster than the voice of the last.
            Hand.Tap(heroine.Object.GetAllBelow<Button>().First(static button => button.Object.Name == "motionChangeButton"));
            Run.Frames(1);
        }
        // All three were touched, yet only one bubble may remain, and its text must belong to the
        // last one touched, Heroines[2].
        Run.Until(static () => Said.Length == 1);
        var her = Array.Find(Live2DManager.Instance.SituationAsset.HeroineDataList, static data => data.id == Heroines[2].Model.Id);
        Assert.Contains(Said[0], her.situationSets.Select(static set => set.message));
    }

    [Fact]
    public void What_the_player_chooses_is_still_so_after_a_restart()
    {
        Tap("ようすを見る", "編集", "1人", "近く");
        // Keeps plain ids, because Deck and Background are read afresh later and would then show
        // the new choice.
        var before = (Deck.HeroineList[0].Id, Deck.HeroineList[0].CostumeId, HomeModel.Instance.Background.ManagerId);
        Tap("きがえ");
        Choose();
        Assert.NotEqual(before.CostumeId, Deck.HeroineList[0].CostumeId);
        Tap("背景");
        Choose();
        Tap("交代");
        Hand.Tap(Popups.Object.GetAllBelow<HomeHeroineDeckEditIcon>()[5]);
        Tap("決定");
        // The popup must be gone and touches accepted before the state is read, or the exchange
        // might not be finished.
        Run.Until(static () => !Popups.IsOpenPopup && UI.IsTouchEnabled);

        // State writes down all groups with their distance, heroines and costumes, and the
        // background. One comparison after the restart therefore also notices a change in a group
        // that was not edited.
        var chosen = State();
        Assert.Equal((1, HomeHeroineDistance.Near), (Deck.HeroineCount, Deck.Distance));
        Assert.NotEqual(before.Id, Deck.HeroineList[0].Id);
        Assert.NotEqual(before.ManagerId, HomeModel.Instance.Background.ManagerId);
        SequenceManager.Instance.ReturnTitle();
        Playing.Await(Run, SceneType.Title);
        Enter();
        Assert.Equal(chosen, State());
        Assert.Equal(Deck.HeroineList[0].Id, Assert.Single(Heroines).Model.Id);
        Assert.Empty(Complaints);

        void Choose()
        {
            // The entry that is in use says something else.
            Run.Until(static () => Other().Any());
            // Taking an entry that still offers to be chosen ensures a real change, which the
            // NotEqual checks rely on. It may lie outside the visible part of the list, hence the
            // scrolling.
            var button = Other().First().Object.GetAbove<Button>()!;
            Hand.ScrollTo(button);
            Hand.Tap(button);
            Tap("決定");
            Run.Until(static () => !Popups.IsOpenPopup);
        }

        static IEnumerable<Label> Other() => Popups.Object.GetAllBelow<Label>().Where(static label => label.Text == "えらぶ");

        static string State() => string.Join(" ", UserModelManager.Instance.HomeHeroineDeckList.Select(static deck =>
            $"{deck.IsMain} {deck.Distance} {string.Join(",", deck.HeroineList.Select(static heroine => (heroine.Id, heroine.CostumeId)))}")) + HomeModel.Instance.Background.ManagerId;
    }

    [Fact]
    public void The_back_key_closes_what_is_open_before_it_leaves()
    {
        // Two layers are opened, the notices and a popup above them. The first back key may close
        // only the popup, the second the notices, and only the third asks about leaving for the
        // title.
        Tap("できること");
        Run.Until(() => All<HomeNotice>().Single().IsOpen);
        Tap("RECORDING");
        Hand.See("recordingButton");
        Hand.Press(Key.Back);
        // A hand without patience reports the missing button at once instead of waiting for it to
        // turn up.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("recordingButton"));
        Hand.Press(Key.Back);
        Run.Until(() => !All<HomeNotice>().Any(static panel => panel.Object.Active));
        Assert.False(Popups.IsOpenPopup);
        Hand.Press(Key.Back);
        Hand.See("タイトル画面に戻りますか？");
    }

    [Fact]
    public void The_back_key_leads_through_announcements_as_their_button_does()
    {
        World.Welcome = Welcome.Appeals;
        // The constructor has already entered home without announcements, so the game starts over
        // to meet the new welcome.
        GameManager.Instance.Restart();
        Playing.Await(Run, SceneType.Title);
        Enter();
        Assert.NotEmpty(HomeModel.Instance.AppealBannerList!);
        // The banners only count the rounds: one back key for one announcement. A key that closed
        // two would fail the check for an open popup in a later round.
        foreach (var _ in HomeModel.Instance.AppealBannerList!)
        {
            Assert.True(Popups.IsOpenPopup);
            Hand.Press(Key.Back);
            Settle();
        }
        Hand.Tap("ようすを見る");
        // Leaving by the back key must also mark the announcements as read in the save data.
        Assert.All(HomeModel.Instance.AppealBannerList!, static banner => Assert.True(GameManager.Instance.SaveData.IsReadAppealBanner(banner.Id)));
    }

    [Fact]
    public void After_a_restart_from_its_edit_screen_the_back_key_leaves_the_title()
    {
        Tap("ようすを見る", "編集");
        // Restarts while the edit screen is open. If something of it still answered the back key,
        // the title's question about quitting would not appear.
        GameManager.Instance.Restart();
        Run.Frames(12);
        Playing.Await(Run, SceneType.Title);
        Run.Frames(30);
        Hand.Press(Key.Back);
        Hand.See("アプリケーションを終了して\nよろしいですか？");
    }

    [Fact]
    public void Notices_open_again_while_they_still_close()
    {
        var panel = All<HomeNotice>().Single();
        Tap("できること");
        Run.Until(() => panel.IsOpen);
        Hand.Tap("closeNoticeButton");
        // A single frame later the panel is still closing. Thirty frames on it must be open and
        // its object active, so the end of the old closing must not switch it off.
        Run.Frames(1);
        Hand.Tap("openNoticeButton");
        Run.Frames(30);
        Assert.True(panel.IsOpen && panel.Object.Active);
        Hand.ScrollTo("新しいイベントが始まりました");
        Hand.Tap("新しいイベントが始まりました");
        Run.Until(static () => Popups.Object.GetAllBelow<BRIO.Menu.Event.EventListPopup>().Count > 0);
        Hand.Tap("とじる");
        Run.Until(static () => !Popups.IsOpenPopup);
        Tap("できること");
        Run.Frames(30);
        Hand.ScrollTo("新しいスカウトが始まりました");
        Hand.Tap("新しいスカウトが始まりました");
        Playing.Await(Run, SceneType.Gacha);
        // Following the notice to its scene uses it up.
        Assert.False(NoticeModel.Instance.HasNotice(NoticeId.NewGacha));
    }

    [Fact]
    public void Visits_leave_nothing_behind()
    {
        // The first rounds fill what is loaded once and kept. Only from then on must twelve more
        // rounds leave the counts as they were.
        Visit(3);
        var before = Count();
        Visit(12);
        Assert.Equal(before, Count());
        Assert.False(Run.Bundles.IsOpen(Scenes.PathOf("LayoutDemo")));

        void Visit(int times)
        {
            for (var i = 0; i < times; i++)
                foreach (var scene in (SceneType[])[SceneType.LayoutDemo, SceneType.Home])
                {
                    SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null);
                    Playing.Await(Run, scene);
                }
        }

        // Counts the children of the Live2D manager, the cached resources and the components in
        // the home scene; growth in any of them means that a visit left something.
        static (int, int, int) Count() => (Live2DManager.Instance.Object.ChildList.Count, ResourceManager.Instance.CachedResourceList.Count, All<Component>().Count());
    }
}
