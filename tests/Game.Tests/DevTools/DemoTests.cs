/*
 * Walks through the demo scenes that are opened from the title's debug buttons. Open goes from the
 * title into a scene and GoBack returns, checking on the way that nothing was complained about, so
 * a test that provokes a complaint has to clear it first. In between, the tests tap the scene's
 * own controls and look at the heroines, figures, sounds or server account behind them. The layout
 * scenes are the exception: they are entered from the running game.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.DevTools;

/// <summary>The scenes to try heroines, figures and voices in, from the title and back.</summary>
public sealed class DemoTests() : ScreenTest(isDebug: true)
{
    /// <summary>The heroines who stand in a scene, and those who are drawn apart.</summary>
    private static List<Live2DCharaController> Heroines =>
    [
        .. Run.Scenes.Find("Live2DDemo")?.Roots[0].GetAllBelow<Live2DCharaController>() ?? [],
        .. Live2DManager.Instance.Object.GetAllBelow<Live2DCharaController>(),
    ];

    /// <summary>
    /// Scrolls first, as the button may lie outside the visible part of the list. Loading a scene
    /// may take up to 60 seconds here.
    /// </summary>
    private void Open(string button, string scene)
    {
        Hand.See("Debug");
        Hand.ScrollTo(button);
        Hand.Tap(button);
        Run.Until(() => Run.Scenes.Find(scene) is not null, seconds: 60);
        Settle();
    }

    private void GoBack()
    {
        Hand.Tap("titleBackButton");
        Playing.Await(Run, SceneType.Title);
        Settle();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_heroine_shows_all_that_her_model_can_do()
    {
        Open("live2DDemoButton", "Live2DDemo");
        // The scene can be found before its heroine is loaded, so the model is waited for
        // separately.
        Run.Until(static () => Heroines.Count == 1);
        Hand.Tap("02. 利き手を胸に当てる");
        Hand.Tap("02. 笑い");
        Hand.Tap("左");
        Run.Frames(30);
        Assert.Equal(DirectionType.Left, Heroines[0].Chara.DirectionType);

        Hand.Tap("通常描画中");
        // This button switches to drawing the heroine into a texture. She may then stand below
        // Live2DManager and not in the scene, which is why Heroines gathers from both.
        Run.Until(() => Heroines.Exists(static one => one.Texture is not null));
        Hand.Tap("mainIds/nextButton");
        Run.Until(static () => BackgroundManager.Instance.CurrentBackgroundName == "Background002_1");
        Hand.Tap("uiOffButton");
        // Hidden objects are left out of the search by default, so inactiveToo is needed to find
        // the panel and see that it is off.
        Assert.False(Run.Scenes.Find("Live2DDemo")!.Roots[0].GetBelow<BRIO.Menu.Live2DDemoSoundUI>(inactiveToo: true)!.IsActive);
        Run.Frames(20);
        Hand.Tap("uiOffButton");
        GoBack();
        // By now the scene is gone, so this checks above all that Live2DManager has kept no
        // heroine.
        Assert.Empty(Heroines);
    }

    [Fact]
    public void Four_figures_change_together_and_stand_still_until_they_are_played()
    {
        Open("spineDemoButton", "SpineDemo");
        // Searches anew on each call, because choosing other heroines replaces the figures.
        List<Figure> Figures() => Run.Scenes.Find("SpineDemo")!.Roots[0].GetAllBelow<Figure>();
        Run.Until(() => Figures().Count == 4);
        var before = Figures();
        Hand.Tap("allHeroines");
        Hand.Tap("13-14-15-16");
        // Waits until there are four figures and none of them is from before, so a half-finished
        // change does not pass.
        Run.Until(() => Figures() is { Count: 4 } now && !now.Intersect(before).Any());
        Hand.Tap("allMotions/prevButton");
        // Choosing a motion leaves all figures at speed 0. The play button then sets each to 1
        // with the same motion.
        Assert.All(Figures(), static figure => Assert.Equal(0, figure.Speed));
        Hand.Tap("allPlayButton");
        Assert.All(Figures(), static figure => Assert.Equal((1, "03_003_walk"), (figure.Speed, figure.Playing()!.Motion!.Name)));
        GoBack();
    }

    [Fact]
    public void A_heroine_says_what_she_says_to_the_audience()
    {
        // Set before the scene opens so that no sound is missed.
        Run.Sound.Listener = new SoundListener();
        Open("broadcastDemoButton", "BroadcastDemo");
        Hand.Tap("2");
        Run.Frames(5);
        Assert.Contains(Run.Sound.Listener.Heard, static heard => heard.Cue.Name == "broadcast_sys_003_002");

        Hand.Tap("playBroadcastButton");
        Hand.Type("eventIdInputField", "6");
        Hand.Tap("partCountInputField");
        // The field already holds a number; without deleting it the 2 would be added behind it.
        Hand.Press(Key.Backspace);
        Hand.Type("2");
        Hand.Tap("playIndividualButton");
        Playing.Await(Run, SceneType.BroadcastScenario);
        // Skipping the scenario must lead back to the demo it was started from, and not to the
        // title.
        Tap("menuButton", "skipButton", "はい");
        Playing.Await(Run, SceneType.BroadcastDemo);
        Tap("2");
        GoBack();
        // Opening the scene a second time shows that leaving it left nothing behind that prevents
        // this.
        Open("broadcastDemoButton", "BroadcastDemo");
    }

    [Fact]
    public void A_command_is_played_as_its_request_was_edited()
    {
        Open("examplesButton", "Examples");
        Hand.Tap("networkDemoButton");
        Hand.See("requestJson");
        // The edits are plain text replacements, so they rely on the request being written without
        // spaces and with zeros as first values. If that changes, nothing is replaced and the gem
        // count below fails.
        Choose(static request => request.Replace("\"quantity\":0", "\"quantity\":7")
            .Replace("\"item_type\":0", $"\"item_type\":{(int)ItemType.Gem}").Replace("\"item_id\":0", "\"item_id\":1"));
        var before = Gems();
        Tap("playButton");
        Assert.Equal(before + 7, Gems());
        Assert.Contains("debug/present", Quill.Network.NetworkLog.Output);

        Tap("logOutButton");
        Assert.Empty(Quill.Network.NetworkLog.Output);
        Tap("playButton");
        // Logging out empties the network log but keeps the edited request and the account, so
        // playing it again adds another 7, 14 in all.
        Assert.Equal(before + 14, Gems());
        // A lone brace is not valid JSON. It must give one message to close and one complaint,
        // which is cleared because GoBack accepts none.
        Choose(static _ => "{");
        Tap("playButton", "OK");
        Assert.Single(Complaints);
        Complaints.Clear();
        GoBack();

        // Looks the account up on the server by the user id the client has saved, at each call, so
        // that it also holds after logging out.
        int Gems() => World.Accounts.Find(long.Parse(Quill.Network.NetworkManager.SaveData.UserId))!.Get<LocalServer.Purse>().free_gem;

        void Choose(Func<string, string> edit)
        {
            Hand.ScrollTo("DebugPresent");
            Tap("DebugPresent");
            var request = Hand.See("requestJson").Get<TextInput>()!;
            request.Text = edit(request.Text);
        }
    }

    [Fact]
    public void Scenes_lead_to_each_other()
    {
        Playing.Enter(Run);
        // Goes straight to the layout scene from the running game, without Open; from there the
        // scenes' own buttons lead on to the second and back again.
        SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(Run, SceneType.LayoutDemo);
        Tap("つぎのシーン");
        Playing.Await(Run, SceneType.LayoutDemo2);
        Tap("うごく", "背景", "つぎのシーン");
        Playing.Await(Run, SceneType.LayoutDemo);
    }
}
