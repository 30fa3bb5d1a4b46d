/*
 * Finds out whether a player can still reach the home screen after any single command on a road is
 * refused. Each road is first walked undisturbed to count its commands, then once more for each of
 * them with that one refused. A hook on web requests does the counting and puts the refusal into
 * the server's queue. Roads that strand the player are gathered as complaints, so that one failure
 * doesn't hide the others.
 */
using BRIO;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Title;

/// <summary>Roads from the home screen and back, on each of which one thing goes wrong.</summary>
public sealed class WayHomeTests
{
    /// <param name="To">Where it begins.</param>
    /// <param name="Steps">The buttons that are tapped on the way.</param>
    private sealed record Road(Action To, params string[] Steps);

    /// <summary>Most of them lead through a scene that has no other way out than its end.</summary>
    private static readonly Road[] Roads =
    [
        new(static () => Go.To(SceneType.GradeFesTop), "メニュー", "アルバム", "オープニング", "とめる", "はい"),
        new(static () => { }, "ストーリー", "かべ町三丁目のオーディション", "第1話", "menuButton", "skipButton", "okButton"),
        new(static () => { }, "メニュー", "RecordingMenu", "Recording", "キャスティングへ", "guestIcon", "呼ぶ", "収録スタート", "結果へ", "proceedButton", "nextButton"),
        new(static () => LinkModel.DoLink(LinkType.Gacha, "2", null), "1回スカウト", "スカウト！", "スキップ", "OK"),
        new(static () => LinkModel.DoLink(LinkType.Event, "10001", null), "とじる", "こぎだす！", "もう一回！", "トップへ"),
        new(static () => Go.To(SceneType.Housing), "まとめて受け取る", "OK", "musicPlayerButton", "configureButton", "セット", "はい"),
        new(static () => Go.To(SceneType.ShowingPreparation), "全編を上映", "screenButton", "skipButton"),
        new(static () => Go.To(SceneType.GradeFesTop), "収録へ", "収録スタート", "結果へ", "proceedButton", "nextButton"),
    ];

    [Fact]
    public void Whatever_the_server_refuses_the_player_gets_home()
    {
        var complaints = SideBySide.Play(Roads, static (road, complain) =>
        {
            using var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
            Run.Log.Printer = static _ => { };
            ResourcesConfig.UseOwnContent();
            var world = Playing.Start(run, SceneType.Title, SampleAccount.Everything);
            GameModel.IsTutorialEnd = true;
            Playing.Enter(run);
            var count = 0;
            // The first pass has refused at 0, which no command matches because counting starts at
            // 1, and it sets count. With 5 commands there are 6 passes in all: one undisturbed,
            // then one for each of the commands 1 to 5. The run and its world are shared by all
            // passes of a road.
            for (var refused = 0; refused <= count; refused++)
            {
                // These are declared inside the loop so that each pass has a counter and a name of
                // its own for its hook to capture.
                var (commands, command) = (0, "nothing");
                Run.Web.Trouble = address =>
                {
                    // Only addresses with /api/ are counted, so other requests can't shift the
                    // numbering between passes. The refusal is queued while the request is on its
                    // way, so that it meets this very command.
                    if (address.Contains("/api/") && ++commands == refused)
                    {
                        command = address;
                        world.Refusals.Enqueue(new Refusal(300001, "…"));
                    }
                    return null;
                };
                var player = new Stranger(run);
                road.To();
                run.Frames(5);
                player.Follow(road.Steps);
                // A lost player ends the road, as the next pass would otherwise begin from
                // wherever this one got stuck. The complaint names the refused command and the way
                // taken.
                if (!player.GoHome())
                {
                    complain($"{command} was refused, and the player is lost: {string.Join(", ", player.Diary)}");
                    return;
                }
                // Only the undisturbed pass sets the limit. A refusal can cut a road short or add
                // commands, and neither may change how many passes there are.
                count = refused == 0 ? commands : count;
            }
        });
        Assert.True(complaints.Count == 0, string.Join("\n", complaints));
    }
}
