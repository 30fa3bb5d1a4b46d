/*
 * Drives whole stories through the running game and checks what was said, which rewards came and
 * where the player ends up. Most tests hand a script to Play from the base class, move on with
 * Tap, and compare Said, the log of lines so far, with the lines expected. AwaitHome then checks
 * that nothing of the story is left behind. The last test goes round Play and loads through
 * ScenarioModel directly, since it is about the questions asked before a story opens.
 */
using BRIO;
using BRIO.Menu.Scenario;
using BRIO.Menu.Story;
using Engine;
using Xunit;

namespace Game.Tests.Scenario;

/// <summary>Stories as they are read, from where they are opened to where they lead back.</summary>
public sealed class ScenarioTests : StoryTest
{
    private static float Now => Run.Clock.Time;

    [Fact]
    public void A_story_is_read_to_its_end_and_brings_its_reward_once()
    {
        // The same story is read twice. The first reading leaves one reward, the second a null or
        // empty list, which counts as 0, and Book.read holds a single entry after both. Clearing
        // the list at the end of a pass keeps the first reward from being counted again.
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
            Assert.Single(Book.read);
            ScenarioModel.Instance.ClearRewardList();
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Whatever_players_call_themselves_is_a_name_and_changes_no_letters()
    {
        UserModelManager.Instance.SetUserName("<size=99>あ");
        Play("マネージャー: [USER_NAME]です\nend");
        var line = Stage.UI.Object.GetAllBelow<Label>().Find(static label => label.Text.EndsWith("です"))!;
        // If the tag in the name were obeyed, the label would change its size once Literal turns
        // markup off. Equal sizes show that its letters were already plain text.
        var size = line.PreferredSize;
        line.Literal = true;
        Assert.Equal(line.PreferredSize, size);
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
        // The second choice passes over いち, and "go last" passes over さん, so only に and よん reach
        // the log.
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
              enter つばさ 200
            : いち
              move ひより 300 in 9 after 5
              leave つばさ after 5
              enter つばさ 0 after 7
            : に
            end
            """);
        Run.Frames(5);
        Assert.Equal(-200, Place("ひより"));
        // The tap must finish movements that have not even begun. They have to end in their
        // written order: つばさ leaves after 5 and enters after 7, so she stands at 0 and is not
        // gone.
        Tap();
        Run.Frames(2);
        Assert.Equal((300, 0), (Place("ひより"), Place("つばさ")));

        float Place(string name) => Find(name).PositionX;
    }

    [Fact]
    public void By_itself_a_line_goes_on_after_its_voice_and_by_hand_a_tap_cuts_it_off()
    {
        // Long enough that the voice is still speaking when the tap comes.
        const string Long = "ひより: ああああああああああああああああああああああああああああああ\n";
        Play($"{Long}{Long}: おわり\nend");
        Run.Frames(10);
        var sound = ScenarioSceneSoundManager.Instance;
        Assert.True(sound.IsVoicePlaying);
        Tap();
        Assert.Equal(2, Said.Length);

        GameManager.Instance.SaveData.IsAutoMode = true;
        Run.Until(() => sound.IsVoicePlayEnd, seconds: 20);
        // The pause is counted from the moment the voice is seen to have ended: if that is at 10,
        // the third line must come between 11.4 and 11.7.
        var ended = Now;
        Run.Until(static () => Said.Length == 3);
        Assert.InRange(Now, ended + 1.4f, ended + 1.7f);
        // The story goes on to the end without anybody.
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
        // Starting from save point 3 leaves いち out of the log, but the scene that carries the
        // number still has to set its background.
        Play(Text, savePoint: 3);
        Run.Until(static () => Said.Length == 1);
        Assert.Equal(["に"], Said);
        Assert.Equal("Background008_2", BackgroundManager.Instance.CurrentBackgroundName);
        Run.Frames(5);
        TapMenu("skipButton");
        Hand.Tap("okButton");
        AwaitHome();
        Assert.True(Assert.Single(Book.read).was_skipped);
    }

    [Fact]
    public void Who_does_not_want_the_voices_reads_in_silence_and_what_is_not_written_yet_says_so()
    {
        var (model, isLoaded) = (ScenarioModel.Instance, false);
        Load(chapter: 99);
        Run.Frames(20);
        Hand.See("準備中");
        Hand.Tap("okButton");
        Run.Until(static () => !Popups.IsOpenPopup && UI.BlockCount == 0);
        // Closing the notice must not call back as though the story had been loaded. The flag is
        // shared with the second Load below, so it has to be false here.
        Assert.False(isLoaded);

        Load(chapter: 1);
        Run.Frames(20);
        Hand.Tap("声なしで読む");
        Run.Until(() => isLoaded, seconds: 30);
        Assert.False(model.IsVoice);
        Assert.DoesNotContain(model.GetSoundAssetNames(), static name => name.StartsWith("voice/"));
        model.Unload();

        void Load(int chapter)
        {
            var story = new StoryMainScenarioModel(1, chapter, new() { id = 1, is_unread = true });
            model.LoadModel(story, new StoryMainChapterModel(1, new() { id = chapter }), 0, 0, () => isLoaded = true);
        }
    }
}
