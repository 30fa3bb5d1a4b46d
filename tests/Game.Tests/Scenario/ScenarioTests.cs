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

/// <summary>Stories as they are read, from where they are opened to where they lead back.</summary>
public sealed class ScenarioTests : ScreenTest
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
    private static readonly StoryCast Cast = new(Content);

    public ScenarioTests() : base(SampleAccount.Weeks)
    {
        Playing.Enter(Run);
        GameManager.Instance.SaveData.SetTextSpeed((int)UserSaveData.TextSpeedState.Bulk);
    }

    private static ScenarioManager Stage => ScenarioManager.Instance;
    private static string[] Said => [.. Stage.Model.LogList.Select(static line => line.Message)];
    private StoryBook Read => World.Accounts.Find(long.Parse(UserModelManager.Instance.UserCode))!.Get<StoryBook>();

    /// <summary>Plays a story in the place of one from the content, up to its first command behind the title.</summary>
    private void Play(string text, int savePoint = 0)
    {
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}", "Main_01_01_01" + Story.Ending);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "start office\n" + text);
        var script = Story.Read(Content, file, Cast).Script;
        Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);

        var (model, isLoaded) = (ScenarioModel.Instance, false);
        model.SetReturnSceneParam(SceneType.Home, 0, SceneLoadMode.Additive);
        model.SetDebug(ScenarioType.Main, 1, 1, 1, isVoice: true, isDebug: false, () => isLoaded = true);
        Run.Until(() => isLoaded, seconds: 30);
        (model.ScenarioAsset, model.SavePointId, isLoaded) = (new ScenarioAsset(script), savePoint, false);
        model.HeroineModel!.Release();
        model.HeroineModel.Load(script.heroines, () => isLoaded = true);
        Run.Until(() => isLoaded, seconds: 30);
        SequenceManager.Instance.ChangeScene(SceneType.Scenario, SceneLoadMode.Additive, LoadType.Auto, null);
        Run.Until(static () => ScenarioManager.IsValid && Stage.CurrentCommandModel is { CommandType: not (CommandType.Start or CommandType.None) }, seconds: 30);
    }

    private void Tap()
    {
        Hand.Tap("nextButton");
        Run.Frames(3);
    }

    private void AwaitHome()
    {
        Playing.Await(Run, SceneType.Home);
        Run.Frames(30);
        Assert.False(ScenarioManager.IsValid);
        Assert.False(CriSoundManager.Instance.GetSceneSoundManager<ScenarioSceneSoundManager>().Exists());
        Assert.Equal((0, 1f, true), (UI.BlockCount, Run.Clock.Scale, UI.IsBackButtonEnable));
    }

    [Fact]
    public void A_story_is_read_to_its_end_and_brings_its_reward_once()
    {
        for (var time = 0; time < 2; time++)
        {
            Play("""
                enter ひより left
                ひより: いち
                つばさ: に
                end
                """);
            Tap();
            Assert.Equal(["いち", "に"], Said);
            Tap();
            AwaitHome();
            Assert.Equal(time == 0 ? 1 : 0, ScenarioModel.Instance.GetRewardItemList?.Length ?? 0);
            Assert.Single(Read.read);
            ScenarioModel.Instance.ClearRewardList();
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Choices_jumps_and_ends_lead_where_they_say()
    {
        Play("""
            choose
              - ひとつ > one
              - ふたつ > two
            label one
            : いち
            end
            label two
            : に
            go last
            : さん
            label last
            : よん
            end
            """);
        Run.Frames(20);
        Hand.Tap("ふたつ");
        Run.Until(static () => Said.Length == 1);
        Run.Frames(3);
        Tap();
        Assert.Equal(["に", "よん"], Said);
        Tap();
        AwaitHome();
    }

    [Fact]
    public void What_accompanies_a_line_is_brought_to_its_end_with_it()
    {
        Play("""
            enter ひより -200
            : いち
              move ひより 300 in 9 after 5
              leave つばさ after 5
              enter つばさ 0 after 7
            : に
            end
            """);
        Run.Frames(5);
        Assert.Equal(-200, Place("ひより"));
        Tap();
        Run.Frames(2);
        Assert.Equal((300, 0), (Place("ひより"), Place("つばさ")));

        static float Place(string name) => Stage.Heroine.Find(Cast.Find(name)!.Id)!.PositionX;
    }

    [Fact]
    public void By_itself_a_line_goes_on_after_its_voice_and_by_hand_a_tap_cuts_it_off()
    {
        const string Long = "ひより: ああああああああああああああああああああああああああああああ\n";
        Play($"{Long}{Long}: おわり\nend");
        Run.Frames(10);
        var sound = ScenarioSceneSoundManager.Instance;
        Assert.True(sound.IsVoicePlaying);
        Tap();
        Assert.Equal(2, Said.Length);

        var begun = Run.Clock.Time;
        Hand.Tap("autoButton");
        Run.Until(() => sound.IsVoicePlayEnd, seconds: 20);
        var ended = Run.Clock.Time;
        Assert.True(ended > begun + 0.3f);
        Run.Until(static () => Said.Length == 3);
        Assert.InRange(Run.Clock.Time, ended + 1.4f, ended + 1.7f);
        // It goes on to the end without anybody.
        AwaitHome();
        GameManager.Instance.SaveData.IsAutoMode = false;
    }

    [Fact]
    public void Who_skips_comes_to_the_end_and_who_comes_back_goes_on_behind_the_save_point()
    {
        const string Text = """
            : いち
            scene park evening save 3
            : に
            : さん
            end
            """;
        Play(Text, savePoint: 3);
        Run.Until(static () => Said.Length == 1);
        Assert.Equal(["に"], Said);
        Assert.Equal("Background008_2", BackgroundManager.Instance.CurrentBackgroundName);
        Run.Frames(5);
        Hand.Tap("skipButton");
        Run.Frames(20);
        Hand.Tap("okButton");
        AwaitHome();
        Assert.True(Assert.Single(Read.read).was_skipped);
    }
}
