/*
 * Plays the header, the menu and its popups through taps, drags and keys, on top of a game that
 * the constructor has brought past the log-in. What a hand does takes effect over the next frames,
 * so the tests run some frames or wait for a condition before they look at labels, alphas and
 * settings. The helpers look everything up anew in the scene "Main" or in a manager at each use,
 * so they keep no reference from before a change of scene.
 */
using BRIO;
using BRIO.Menu;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.MainScreen;

/// <summary>The frame around all scenes after the log-in, played by hand.</summary>
public sealed class MenuTests : ScreenTest
{
    public MenuTests()
    {
        Playing.Enter(Run);
        Run.Frames(30);
    }

    private static MenuHeader Header => Run.Scenes.Find("Main")!.Roots[0].GetBelow<MenuHeader>(true)!;
    private static SubMenu Menu => Run.Scenes.Find("Main")!.Roots[0].GetBelow<SubMenu>(true)!;
    private static UserSaveData Settings => GameManager.Instance.SaveData;

    /// <summary>
    /// Single throws unless exactly one source is playing, so this can be read only while the music
    /// plays and no other sound does.
    /// </summary>
    private static float MusicVolume =>
        CriSoundManager.Instance.Object.GetAllBelow<CustomCriAtomSource>().Single(static source => source.IsPlaying()).Player.Volume;

    /// <summary>
    /// Looks through inactive objects too, as the check that the back button is hidden needs. It
    /// takes the first object of that name and throws if there is none.
    /// </summary>
    private static SceneObject Find(string name) =>
        Run.Scenes.Find("Main")!.Roots[0].GetAllBelow<Component>(true).Select(static part => part.Object).First(item => item.Name == name);

    [Fact]
    public void The_header_follows_the_player_and_the_scene()
    {
        var user = UserModelManager.Instance;
        user.SetItemQuantity(ItemTypeId.CurrencyCoin, 1284500);
        Run.Frames(2);
        Assert.Equal("1,284,500", Find("coin").Get<Label>()!.Text);
        Assert.False(Find("backButton").Active);

        UIManager.Instance.IsHideHeader = true;
        Run.Frames(30);
        // This tap is meant to fail, so it gets a hand of its own that gives up after 0.2 seconds.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0.2f }.Tap("subMenuButton"));
        UIManager.Instance.IsHideHeader = false;
        Run.Frames(30);

        SequenceManager.Instance.ChangeScene(SceneType.LayoutDemo, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(Run, SceneType.LayoutDemo);
        Hand.Tap("backButton");
        Playing.Await(Run, SceneType.Home);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(12, 3)]
    [InlineData(3, 12)]
    public void The_header_ends_up_as_the_scene_wants_it_however_quickly_that_changes(int hidden, int shown)
    {
        // Hiding and showing follow each other after as few as 3 frames, so that one change can
        // begin before the last has ended. Only the last wish may count, which is to show here and
        // to hide in the second half, where the menu is open as well.
        for (var i = 0; i < 3; i++)
        {
            UIManager.Instance.IsHideHeader = true;
            Run.Frames(hidden);
            UIManager.Instance.IsHideHeader = false;
            Run.Frames(shown);
        }
        Run.Frames(60);
        Assert.Equal(1, Find("bar").Get<Group>()!.Alpha);
        Hand.Tap("メニュー");
        Run.Until(() => Menu.IsShowing);
        UIManager.Instance.IsHideHeader = true;
        Run.Frames(hidden);
        UIManager.Instance.IsHideHeader = false;
        Run.Frames(shown);
        UIManager.Instance.IsHideHeader = true;
        Run.Frames(60);
        Assert.Equal(0, Find("bar").Get<Group>()!.Alpha);
    }

    [Fact]
    public void The_menu_stays_open_behind_a_dialog_and_closes_on_the_way()
    {
        Hand.Tap("メニュー");
        Run.Until(() => Menu.IsShowing);
        Hand.Tap("その他");
        Hand.Tap("タイトルへ");
        Hand.Tap("いいえ");
        Hand.Tap("closeButtonList");
        Run.Frames(20);
        Assert.True(Menu.IsShowing);
        Hand.Tap("homeButton");
        Run.Until(() => !Menu.IsIconChange);
        Assert.False(Menu.Object.Active);
        // A block of input left behind by the closing menu would leave the next scene deaf to
        // taps.
        Assert.Equal(0, UI.BlockCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_locked_tells_how_it_opens()
    {
        UserModelManager.Instance.ContentsLock.Clear();
        Hand.Tap("メニュー");
        Run.Until(() => Menu.IsShowing);
        Hand.Tap("RecordingMenuLock");
        Assert.Contains(Popups.Object.GetAllBelow<Label>(), static label => label.Text == ContentsLockModel.LockedRecordingMessage);
        Hand.Tap("OK");
        // Only one of the two contents behind this menu is unlocked. That is enough to open the
        // menu, but the button for recordings inside has to stay locked.
        UserModelManager.Instance.ContentsLock.SetUnlockGradeFes(true);
        Run.Frames(20);
        Hand.Tap("RecordingMenu");
        Assert.Equal((false, true), (Find("Recording").Get<Button>()!.Interactable, Find("GradeFes").Get<Button>()!.Interactable));
        Hand.Press(Key.Back);
        Assert.Equal((false, true), (Find("RecordingShade").Get<Button>()!.IsActive, Menu.IsShowing));
    }

    [Theory]
    [InlineData("やめる", 50, true)]
    [InlineData("決定", 0, false)]
    public void Options_sound_at_once_and_are_kept_only_if_the_player_says_so(string button, int volume, bool isPushed)
    {
        Hand.Tap("メニュー");
        Run.Until(() => Menu.IsShowing);
        Hand.Tap("オプション");
        // Drags the handle far to the left, so that the volume ends at 0. The music has to follow
        // before any button is tapped. Afterwards the first case expects the old 50 back, and the
        // second keeps the 0. The other tab of notifications is not touched, so its setting is
        // true in both.
        Hand.Drag("masterVolumeSlider/handle", new(-400, 0));
        Run.Frames(2);
        Assert.Equal(0, MusicVolume);
        Hand.Tap("lpNotifyTabManager1");
        Hand.Tap(button);
        Run.Frames(20);
        Assert.Equal((volume, isPushed, true), (Settings.SoundVolumes[0], Settings.LPPush, Settings.RPPush));
        Assert.Equal(Settings.BgmVolumeValue01, MusicVolume, 0.001);
        Assert.Null(OptionSceneSoundManager.Instance);
    }

    [Fact]
    public void The_speed_of_texts_is_shown_as_it_will_be()
    {
        Hand.Tap("メニュー");
        Run.Until(() => Menu.IsShowing);
        Hand.Tap("オプション");
        Run.Frames(20);
        var sample = Popups.Object.GetAllBelow<Label>().Find(static label => label.Object.Name == "sampleSpeedText")!;
        string After(string button, int frames)
        {
            Hand.Tap(button);
            Run.Frames(frames);
            return sample.Text;
        }
        // The text shown at once has to come first, as it is the measure for the other two. In 15
        // frames the normal speed gets to 10 of its 19 characters, and the fast one to all of
        // them.
        var whole = After("一度に", 2);
        Assert.Equal(19, whole.Length);
        Assert.Equal(whole[..10], After("ふつう", 15));
        Assert.Equal(whole, After("はやい", 15));
    }

    [Fact]
    public void The_voices_of_all_stories_are_known_by_name()
    {
        var names = VoiceDownloadPopup.GetCueSheetNameList();
        var master = MasterModelManager.Instance;
        var lesson = master.StoryLessonMasterList.First(static story => story.IsVoice);
        // The path is cut out of the id: 12345 would give Lesson_01, then 023, then Lesson_12345.
        Assert.Contains($"voice/scenario/Lesson/Lesson_{lesson.Id / 10000:D2}/{lesson.Id % 10000 / 100:D3}/Lesson_{lesson.Id:D5}", names);
        Assert.Equal(master.StoryMainMasterList.Length, names.Count(static name => name.StartsWith("voice/scenario/Main", StringComparison.Ordinal)));
        Assert.All(master.StoryCardMasterList.Where(static story => !story.IsVoice), story =>
        {
            // Only the end of the name is compared, so a story without a voice is found in
            // whatever folder it is listed. Card 12 with friendship 3 gives Card_0000012_3.
            var end = $"Card_{story.CardMasterId:D7}_{story.Friendship}";
            Assert.DoesNotContain(names, name => name.EndsWith(end, StringComparison.Ordinal));
        });
    }
}
