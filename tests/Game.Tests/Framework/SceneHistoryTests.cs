/*
 * Tests which screen "back" leads to and what the history holds afterwards, without running the
 * game. Each case is a line of screens that Read turns into contexts and Record takes in order;
 * FindBack then gives a step and, for a screen, the target. EndBack follows as when that screen
 * has been reached, and Write turns the rest back into text for the comparison.
 */
using BRIO;
using Xunit;

namespace Game.Tests.Framework;

public sealed class SceneHistoryTests
{
    /// <summary>
    /// Screens are written as Scene/number:progress, with a ! where "back" never leads.
    /// </summary>
    [Theory]
    [InlineData("", "AskToQuit", "")]
    [InlineData("Cutin! Surprise!", "AskToQuit", "Cutin! Surprise!")]
    [InlineData("Home", "AskForTitle", "Home")]
    [InlineData("Cutin! Home", "AskForTitle", "Cutin! Home")]
    [InlineData("Shop", "Home", "Shop")]
    [InlineData("Home Friend Shop", "Friend", "Home Friend")]
    [InlineData("Home Friend Shop! Gacha", "Friend", "Home Friend")]
    [InlineData("Home Shop! Friend! Gacha", "Home", "Home")]
    [InlineData("Home Friend Shop Friend", "Home", "Home")]
    [InlineData("Home Edit/1 Edit/2", "Edit/1", "Home Edit/1")]
    [InlineData("Home Edit/1:1 Edit/2:2 Edit/3:3 Edit/4:2 Shop", "Edit/4:2", "Home Edit/1:1 Edit/4:2")]
    [InlineData("Home Edit/1:1 Edit/2:2 Edit/1:1", "Home", "Home")]
    public void Back_leads_to_the_last_screen_that_may_be_seen_again(string visited, string leadsTo, string left)
    {
        // Screens marked with ! are skipped on the way back: from Gacha in "Home Friend Shop!
        // Gacha" it goes to Friend. Coming to a screen again drops what lay between, so the second
        // Friend after Shop leads to Home. Within one scene, arriving at Edit/4:2 leaves Edit/1:1
        // but drops 2:2 and 3:3, whose progress is not lower. A lone Shop leads to Home though
        // Home was never visited.
        var history = new SceneHistory();
        foreach (var screen in visited.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            history.Record(Read(screen));
        var (step, target) = history.FindBack();
        // For steps other than Screen there is no target to write, so the name of the step itself
        // is compared.
        Assert.Equal(leadsTo, step == SceneHistory.BackStep.Screen ? Write(target) : step.ToString());
        // Only a step to a screen is completed; for the questions to the player the history must
        // stay as it is.
        if (step == SceneHistory.BackStep.Screen)
            history.EndBack(history.Visited[^1]);
        Assert.Equal(left, string.Join(' ', history.Visited.Select(Write)));
    }

    private static SequenceManager.SequenceContext Read(string text)
    {
        // "Edit/4:2" gives Edit, 4 and 2. A progress is read from the third part, so it can be
        // written only together with a number.
        var parts = text.TrimEnd('!').Split('/', ':');
        var progress = text.Contains(':') ? int.Parse(parts[2]) : 0;
        return new(Enum.Parse<SceneType>(parts[0]), parts.Length > 1 ? int.Parse(parts[1]) : 0, progress, text.EndsWith('!'));
    }

    private static string Write(SequenceManager.SequenceContext screen)
    {
        // Zeros are left out, as Read takes a missing number or progress for zero; so both ways
        // agree.
        var (index, progress) = (screen.SceneIndex > 0 ? $"/{screen.SceneIndex}" : "", screen.Progress > 0 ? $":{screen.Progress}" : "");
        return $"{screen.SceneType}{index}{progress}{(screen.IsDontBack ? "!" : "")}";
    }
}
