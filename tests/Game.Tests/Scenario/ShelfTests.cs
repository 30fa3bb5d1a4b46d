/*
 * Reads every story listed for the menus in a real run of the game and gathers complaints instead
 * of stopping at the first. The stories are dealt out to as many runs as there are processors,
 * side by side, each with its own account and log. Read plays one story through, changing between
 * automatic and manual reading, and tells whether it came to its end.
 */
using BRIO;
using BRIO.Menu.Scenario;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Xunit;
using SceneType = BRIO.SceneType;

namespace Game.Tests.Scenario;

/// <summary>Everything that there is to read.</summary>
public sealed class ShelfTests
{
    /// <summary>Nothing in a story is quicker than this.</summary>
    private const double Glance = 0.3;

    private static readonly int Shelves = Environment.ProcessorCount;

    [Fact]
    public void All_stories_of_the_menus_are_written_and_end()
    {
        var complaints = SideBySide.Play(Enumerable.Range(0, Shelves), (shelf, complain) =>
        {
            using var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
            // Anything in the log above plain information counts as a complaint, even if the story
            // itself reaches its end.
            Run.Log.Printer = line =>
            {
                if (line.Kind != LogKind.Info)
                    complain(line.Text);
            };
            Playing.Start(run, SceneType.Title, SampleAccount.Everything);
            GameModel.IsTutorialEnd = true;
            Playing.Enter(run);
            GameManager.Instance.SaveData.SetTextSpeed((int)UserSaveData.TextSpeedState.Bulk);
            // Dealt out in turn: with 8 shelves, shelf 3 takes the stories 3, 11, 19 and so on.
            foreach (var story in global::Looks.Scenario.All.Where((_, i) => i % Shelves == shelf))
                if (!AssetManager.Instance.IsListed(story.Address.AssetPath))
                    complain($"{story.Title} is not written");
                else if (!Read(run, story.Address))
                {
                    complain($"{story.Title} goes no further than '{ScenarioManager.Instance.Model.LogList.LastOrDefault()?.Message}'");
                    // This run is stuck inside a story, so the rest of its shelf can't be read.
                    return;
                }
        });
        Assert.True(complaints.Count == 0, string.Join("\n", complaints));
    }

    /// <summary>Every other line goes on by itself, and those between them are cut off by hand.</summary>
    private static bool Read(Run run, ScenarioAddress story)
    {
        global::Looks.Scenario.Read(story, isDebug: true);
        run.Until(static () => ScenarioManager.IsValid && UIManager.Instance.IsTouchEnabled, seconds: 30);
        var hand = new Hand(run);
        // 900 / 0.3 allows about 3000 steps before the story counts as stuck.
        for (var patience = 900 / Glance; ScenarioManager.IsValid; patience--)
        {
            if (patience < 0)
                return false;
            // An even number of logged lines turns automatic reading on, an odd one turns it off.
            var isAuto = GameManager.Instance.SaveData.IsAutoMode = ScenarioManager.Instance.Model.LogList.Count % 2 == 0;
            if (PopupManager.Instance.IsOpenPopup)
            {
                var answers = PopupManager.Instance.Object.GetAllBelow<Button>().FindAll(static answer => answer.Interactable);
                // The last answer is taken while reading automatically and the first otherwise, so
                // both ends of a choice get used.
                if (UIManager.Instance.IsTouchEnabled && answers.Count > 0)
                    hand.Tap(answers[isAuto ? ^1 : 0]);
            }
            else if (!isAuto && ScenarioManager.Instance.CurrentCommandModel is { Message.Length: > 0 })
            {
                hand.Tap("nextButton");
            }
            run.Step(Glance);
        }
        Playing.Await(run, SceneType.Home);
        return true;
    }
}
