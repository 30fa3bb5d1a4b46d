/*
 * Tests the change of scenes and screens through SequenceManager, above all what remains when a
 * new one fails. Prepare puts Faulty, with a chosen mistake, in the place of a real scene, and
 * Open asks for it as the game would. Faulty then completes, fails, throws or stays silent when it
 * is initialized. Prepare must come before Open, since the markup is read when the scene is
 * loaded. Most tests begin in Home, so that there is an old scene to fall back on.
 */
using BRIO;
using Engine;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Framework;

public sealed class SceneTests : ScreenTest
{
    /// <summary>A scene with two screens, and with all the mistakes that one can make.</summary>
    public sealed class Faulty : SceneBase
    {
        /// <summary>
        /// Filled from the attribute of the same name in the markup; an empty text makes a scene
        /// without mistakes.
        /// </summary>
        [Authored] private string mistake = "";

        protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
        {
            // An exception and a call of errorEvent are two different ways to fail, and the
            // manager has to handle both.
            if (mistake == "throws")
                throw new InvalidOperationException("mistake");
            if (mistake == "fails")
                errorEvent(new SequenceException(SequenceExceptionType.DownloadCancel, null));
            else if (mistake == "takes its time")
                this.AfterFrames(20, completedEvent);
            else if (mistake != "is silent")
                completedEvent();
        }

        protected override void OnStart()
        {
            if (mistake == "throws later")
                throw new InvalidOperationException("mistake");
        }
    }

    public sealed class Screen : PresenterBase
    {
        /// <summary>
        /// Set for the second canvas alone, so that the scene itself opens and the failure comes
        /// with the change of screen.
        /// </summary>
        [Authored] private bool fails;

        protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
        {
            if (fails)
                errorEvent(new InvalidOperationException("no data"));
            else
                completedEvent();
        }
    }

    /// <summary>Puts it in the place of the scene "LayoutDemo".</summary>
    private static void Prepare(string mistake, bool secondFails = false)
    {
        // The bundle is opened first, and then the scene in it is replaced under the same name. A
        // scene already open keeps the markup it was built from.
        Run.Bundles.OpenNow("Scenes/LayoutDemo");
        Run.Assets.Build(Markup.Read($"""
            <scene component="Game.Tests.Framework.SceneTests..Faulty" sceneName="LayoutDemo" mistake="{mistake}">
              <canvas component="Game.Tests.Framework.SceneTests..Screen" field="param.Presenters"/>
              <canvas component="Game.Tests.Framework.SceneTests..Screen" field="param.Presenters" fails="{(secondFails ? "true" : "false")}"/>
            </scene>
            """, "Test"), "Scenes/LayoutDemo", []);
    }

    private void GoHome()
    {
        Playing.Enter(Run);
    }

    /// <summary>
    /// Returns at once; the change itself happens over the following frames, so tests wait for it
    /// or step the run.
    /// </summary>
    private static void Open(SceneType scene) => SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null);

    [Fact]
    public void Escape_leads_back_through_the_scenes()
    {
        GoHome();
        Open(SceneType.LayoutDemo);
        Playing.Await(Run, SceneType.LayoutDemo);
        // The scene is left and not just covered, so going back has to load Home again.
        Assert.Null(Run.Scenes.Find("Home"));
        Hand.Press(Key.Back);
        Playing.Await(Run, SceneType.Home);
        Hand.Press(Key.Back);
        // In Home the back key asks a question instead of changing the scene, and declining it
        // leaves Home open.
        Hand.Tap("いいえ");
        Run.Frames(20);
        Assert.True(SequenceManager.Instance.IsScene(SceneType.Home));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("throws", "シーンの読み込みに失敗しました")]
    [InlineData("fails", "画面表示に必要なリソースのダウンロードを\nキャンセルしました。")]
    [InlineData("is silent", "シーンの読み込みに失敗しました")]
    public void A_scene_that_does_not_open_leaves_the_old_one(string mistake, string message)
    {
        GoHome();
        Prepare(mistake);
        Open(SceneType.LayoutDemo);
        // The long wait is for the silent scene, whose failure shows only when the manager stops
        // waiting for it.
        Run.Until(() => Popups.IsOpenPopup, seconds: 30);
        Assert.Contains(Popups.Object.GetAllBelow<Label>(), label => label.Text == message);
        Hand.Tap("OK");
        Run.Frames(30);
        Assert.Null(Run.Scenes.Find("LayoutDemo"));
        Assert.Equal((0, SceneType.Home), (UI.BlockCount, SequenceManager.Instance.CurrentSceneType));
        // A button of Home itself, to see that the old scene can still be used and not merely
        // still exists.
        Hand.Tap("メニュー");
    }

    /// <summary>Under the bare main scene there would be nothing to tap.</summary>
    [Fact]
    public void A_first_scene_that_does_not_open_leads_back_to_the_title()
    {
        GoHome();
        SequenceManager.Instance.ReturnTitle();
        Playing.Await(Run, SceneType.Title);
        Prepare("throws");
        // Makes the faulty scene the one that the title opens first, so there is no earlier scene
        // to stay in.
        SceneConfig.SetDefaultSubScene(SceneType.LayoutDemo, 0);
        Hand.Tap("はじめる");
        Hand.Tap("OK");
        Playing.Await(Run, SceneType.Title);
        // Entering once more shows that the failed start has left the title in working order.
        GoHome();
    }

    [Fact]
    public void A_scene_that_fails_when_it_is_opened_anew_stays_as_it_was()
    {
        GoHome();
        Prepare("");
        Open(SceneType.LayoutDemo);
        Playing.Await(Run, SceneType.LayoutDemo);
        // Changes what the next loading will find; the open LayoutDemo is not touched by it.
        Prepare("fails");
        // The true asks for the scene to be opened again although it is the current one.
        SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo, true, SceneLoadMode.Additive, LoadType.Auto, null);
        Hand.Tap("OK");
        Assert.True(SequenceManager.Instance.IsScene(SceneType.LayoutDemo));
        Prepare("");
        SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo, true, SceneLoadMode.Additive, LoadType.Auto, null);
        Run.Frames(60);
        Assert.True(SequenceManager.Instance.IsScene(SceneType.LayoutDemo));
        // One LayoutDemo beside Main: neither the failed attempt nor the reopening may leave a
        // second copy.
        Assert.Equal(2, Run.Scenes.All.Count(static scene => scene.Name is "LayoutDemo" or "Main"));
    }

    [Fact]
    public void Scenes_that_are_asked_for_at_once_come_one_after_the_other()
    {
        GoHome();
        Prepare("throws later");
        // No frame passes between the three requests, so the later two arrive while the first is
        // under way. They must be queued, not dropped, and the exception from OnStart must not
        // stop the queue.
        Open(SceneType.LayoutDemo);
        Open(SceneType.Home);
        Open(SceneType.LayoutDemo);
        Run.Frames(120);
        Assert.Equal((SceneType.LayoutDemo, 0), (SequenceManager.Instance.CurrentSceneType, UI.BlockCount));
        Assert.Null(Run.Scenes.Find("Home"));
    }

    [Fact]
    public void A_scene_that_is_on_its_way_when_the_program_sleeps_opens_afterwards()
    {
        GoHome();
        Prepare("takes its time");
        Open(SceneType.LayoutDemo);
        // Half of the 20 frames that the scene needs. One step of 60 seconds follows, which must
        // not be taken for a scene that has stopped answering.
        Run.Frames(10);
        Run.Step(60);
        Playing.Await(Run, SceneType.LayoutDemo);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_game_may_end_while_a_scene_asks_the_server()
    {
        GoHome();
        Open(SceneType.Gacha);
        // The scene is loaded but not yet awaited as open, so the run ends in the middle of its
        // opening.
        Run.Until(static () => Run.Scenes.Find("Gacha") is not null);
        Run.Dispose();
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_screen_that_is_not_ready_leaves_the_old_one(bool fails, int shown)
    {
        GoHome();
        Prepare("", fails);
        Open(SceneType.LayoutDemo);
        Playing.Await(Run, SceneType.LayoutDemo);
        var changed = 0;
        SequenceManager.Instance.ChangePresenter(1, () => changed++);
        // There are two screens, so 7 does not exist and its callback must not be called;
        // otherwise changed would be 2 in the good case.
        SequenceManager.Instance.ChangePresenter(7, () => changed++);
        Run.Frames(20);
        if (fails)
            Hand.Tap("OK");
        Run.Frames(20);
        var scene = Run.Scenes.Find("LayoutDemo")!.Roots[0].Get<SceneBase>()!;
        // Screen 0 can be changed to only when the scene has moved on to screen 1. After the
        // failure it is still the current one, so the answer is no.
        Assert.Equal((shown, 0, shown), (changed, UI.BlockCount, scene.CanChangePresenter(0) ? 1 : 0));
        Assert.True(scene.CurrentPresenter!.IsActive);
    }
}
