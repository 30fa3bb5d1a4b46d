using BRIO;
using BRIO.Sound;
using Engine;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Sound;

public sealed class ScreenSoundTests
{
    /// <summary>The new screen stands before the old one goes, and both have the same sounds.</summary>
    [Theory]
    [InlineData("Home")]
    [InlineData("Home/Cutin")]
    [InlineData("Home/Greeting")]
    [InlineData("ShowingPreparation")]
    [InlineData("ShowingAction")]
    [InlineData("LessonAction")]
    [InlineData("RecordingAction")]
    [InlineData("BroadcastScenario")]
    [InlineData("Scenario")]
    public void A_screen_that_opens_itself_again_keeps_its_sounds(string look)
    {
        using var run = Open(look);
        var before = Sounds();
        Assert.NotEmpty(before);
        var screen = Run.Scenes.All.SelectMany(static scene => scene.RootList).Select(static root => root.Get<SceneBase>()).Last(static root => root.Exists())!;
        Change(run, screen.Arrival);
        Assert.False(screen.Exists());
        Assert.Equal(before, Sounds());
    }

    /// <summary>A screen that was left stands for a moment behind the new one, and what was under way there asks for its sounds.</summary>
    [Theory]
    [InlineData("Home/Greeting/Valentine")]
    [InlineData("LiveScenario")]
    [InlineData("Missions/Beginner/Complete")]
    [InlineData("RecordingAction/Cut")]
    public void Who_leaves_in_the_middle_hears_no_more_of_it(string look)
    {
        using var run = Open(look);
        run.Frames(60);
        var left = Sounds();
        List<string> complaints = [];
        Run.Log.Printer = line => complaints.AddRange(line.Kind == LogKind.Info ? [] : [line.Text]);
        Change(run, new(SceneType.Item));
        Assert.Empty(complaints);
        Assert.NotEmpty(left);
        Assert.Empty(Sounds());
    }

    private static Run Open(string look)
    {
        var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
        Look.Open(run, look);
        return run;
    }

    private static void Change(Run run, Destination to)
    {
        Playing.Await(run, SceneSwitcher.Instance.ChangeScene(to, SceneLoadMode.Additive, LoadType.Auto));
        run.Frames(30);
    }

    private static List<string> Sounds() =>
        [.. CriSoundManager.Instance.Object.GetAllBelow<SceneSoundManagerBase>().Select(static sounds => sounds.GetType().Name).Order()];
}
