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
        using var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });
        Look.Open(run, look);
        var before = Sounds();
        Assert.NotEmpty(before);
        var screen = Run.Scenes.All.SelectMany(static scene => scene.RootList).Select(static root => root.Get<SceneBase>()).Last(static root => root.Exists())!;
        Playing.Await(run, SceneSwitcher.Instance.ChangeScene(screen.Arrival, SceneLoadMode.Additive, LoadType.Auto));
        run.Frames(30);
        Assert.False(screen.Exists());
        Assert.Equal(before, Sounds());
    }

    private static List<string> Sounds() =>
        [.. CriSoundManager.Instance.Object.GetAllBelow<SceneSoundManagerBase>().Select(static sounds => sounds.GetType().Name).Order()];
}
