/*
 * Gives story tests a logged-in player and a way to play text written inside the test. Play has
 * the text read into a script, lets the model load an ordinary story, puts the script and its
 * heroines in that story's place and opens the scene. Tap and TapMenu then move the story on, Said
 * and Find show its state, and AwaitHome closes a test by checking that everything has been put
 * back.
 */
using BRIO;
using BRIO.Menu.Scenario;
using BRIO.Sound;
using ContentBuilder.Scenario;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.AssetBundle;
using Xunit;
using SceneType = BRIO.SceneType;

namespace Game.Tests.Scenario;

/// <summary>A player some weeks in who reads stories that a test has written. Lines appear at once.</summary>
public abstract class StoryTest : ScreenTest
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
    private static readonly StoryCast Cast = new(Content);

    protected StoryTest() : base(SampleAccount.Weeks)
    {
        Playing.Enter(Run);
        // The account has read stories before; emptied, the book shows just what the test reads.
        Book.read.Clear();
        GameManager.Instance.SaveData.SetTextSpeed((int)UserSaveData.TextSpeedState.Bulk);
    }

    protected static ScenarioManager Stage => ScenarioManager.Instance;
    protected static string[] Said => [.. Stage.Model.LogList.Select(static line => line.Message)];
    protected StoryBook Book => Account.Get<StoryBook>();

    /// <summary>
    /// The name must be in the cast and the heroine on the stage, otherwise the test fails with a
    /// null reference.
    /// </summary>
    protected static ScenarioHeroine.Heroine Find(string name) => Stage.Heroine.Find(Cast.Find(name)!.Id)!;

    /// <summary>Plays a text in the place of a story from the content, up to its first command behind the title.</summary>
    protected void Play(string text, int savePoint = 0, ScenarioType type = ScenarioType.Main, SceneType scene = SceneType.Scenario)
    {
        var folder = Directory.CreateTempSubdirectory("story-").FullName;
        // The file is named after the kind of story that SetDebug loads below.
        var file = Path.Combine(folder, (type == ScenarioType.Main ? "Main_01_01_01" : "RealEvent_001_01") + Story.Ending);
        File.WriteAllText(file, "start office\n" + text);
        var script = StoryReader.Read(Content, file, Cast).Script;
        // The script is in memory by now, so the folder is no longer needed.
        Directory.Delete(folder, recursive: true);

        var (model, isLoaded) = (ScenarioModel.Instance, false);
        model.ReturnTo = new(SceneType.Home);
        // This load fills the model with everything a story needs. Only afterwards can its script
        // be exchanged, and the flag goes back to false for the second wait.
        model.SetDebug(type, 1, 1, 1, isVoice: true, isDebug: false, () => isLoaded = true);
        Run.Until(() => isLoaded, seconds: 30);
        (model.ScenarioAsset, model.SavePointId, isLoaded) = (new ScenarioAsset(script), savePoint, false);
        // The heroines of the loaded story have to make room for those of the script.
        model.HeroineModel!.Release();
        model.HeroineModel.Load(script.heroines, () => isLoaded = true);
        Run.Until(() => isLoaded, seconds: 30);
        SequenceManager.Instance.ChangeScene(scene, SceneLoadMode.Additive, LoadType.Auto, null);
        Run.Until(static () => ScenarioManager.IsValid
            && Stage.CurrentCommandModel is { CommandType: not (CommandType.Start or CommandType.None) }, seconds: 30);
    }

    protected void Tap()
    {
        Hand.Tap("nextButton");
        Run.Frames(3);
    }

    protected void TapMenu(string button)
    {
        Hand.Tap("menuButton");
        Run.Frames(10);
        Hand.Tap(button);
        Run.Frames(20);
    }

    /// <summary>
    /// Besides arriving, the story must leave touch unblocked, the clock at normal speed, the back
    /// key working and the screen free to sleep.
    /// </summary>
    protected void AwaitHome()
    {
        Playing.Await(Run, SceneType.Home);
        Run.Frames(30);
        Assert.False(ScenarioManager.IsValid);
        Assert.False(CriSoundManager.Instance.GetSceneSoundManager<ScenarioSceneSoundManager>().Exists());
        Assert.Equal((0, 1f, true, false), (UI.BlockCount, Run.Clock.Scale, UI.IsBackButtonEnable, Run.Screen.KeepAwake));
    }
}
