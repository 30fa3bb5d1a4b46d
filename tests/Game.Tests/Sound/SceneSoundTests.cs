/*
 * Covers the sounds that belong to a scene: effects, voices and the sheets they need. Manager
 * creates a scene's sound manager for an owner, here the Room component, and destroying the
 * owner's object or releasing the manager by its type lets its sheets go. Lines are loaded first
 * and played from the callback or after it. Further tests cover button sounds and VoiceModel.Lot,
 * which draws the next line to say.
 */
using BRIO;
using BRIO.Sound;
using Engine;
using R3;
using Xunit;

namespace Game.Tests.Sound;

public sealed class SceneSoundTests : SoundTest
{
    private readonly Room room;

    public SceneSoundTests()
    {
        Start();
        room = new SceneObject("Room").Add<Room>();
    }

    private sealed class Room : Component;

    /// <summary>
    /// Adds only the numbers it hands to Initialize, so the tests see the behaviour of the base
    /// class.
    /// </summary>
    private sealed class Scene : SceneSoundManagerBase
    {
        public override void Initialize(BGMManager bgmManager, UserSaveData userSaveData) => Initialize(3, 1, bgmManager, userSaveData);
    }

    private Scene Open() => Manager.CreateSceneSoundManager<Scene>(room);

    [Fact]
    public void A_tap_on_a_button_sounds_and_so_does_the_popup_that_it_opens()
    {
        var button = new SceneObject("Button") { Parent = new SceneObject("Canvas").Add<Canvas>().Object }.Add<Button>();
        // One sound comes with the button's style, one is the screen's own.
        button.Object.Add<SoundButton>();
        button.Object.Add<SoundButton>();
        // As large as the whole design screen, so that the tap surely hits it.
        button.Place.Size = Screen.Design;
        button.Clicks.Subscribe(static _ => CriSoundManager.CommonSeManager!.Play(CommonSeType.Popup));
        Run.Frames(2);
        new Hand(Run).Tap(button);
        Seconds(1);
        // Two SoundButtons sit on the button, but common_002 is heard once. The other sound is the
        // popup's.
        Assert.Equal(["se/SE_Common/common_002", "se/SE_Common/common_006"], HeardNames.Order());
        Assert.All(Heard, static heard => Assert.Equal(0.2, heard.Length, 0.02));
    }

    [Fact]
    public void Effects_overlap_and_voices_take_turns()
    {
        var scene = Open();
        var common = new CueSheetCommand(CueSheetType.CommonSe);
        scene.PlaySe(common, "common_001");
        scene.PlaySe(common, "common_002");
        var title = new CueSheetCommand(CueSheetType.TitleVoice, 3);
        scene.Load(title, null);
        scene.PlayVoice(title, "voice_title_002");
        Run.Frames(3);
        Assert.True(scene.IsVoicePlaying);
        Assert.InRange(Manager.GetRms<Scene>(), 0.9f, 1f);
        scene.PlayVoice(title, "voice_home_morning_001");
        Seconds(2);
        // Both effects run their full 0.2 seconds side by side. The first voice is cut off by the
        // second after three frames, about 0.1 seconds, and the second runs its full second.
        Assert.Equal([0.2, 0.2, 0.1, 1], Heard.Select(static heard => Math.Round(heard.Length, 1)));
        Assert.True(scene.IsVoicePlayEnd);
    }

    [Fact]
    public void A_mouth_moves_also_when_voices_are_silent()
    {
        var scene = Open();
        Manager.SetVolume(SoundVolumeType.Voice, 0);
        // 0 means that nobody speaks. While a line plays at volume 0 the answer is -1, so a muted
        // voice can be told from silence.
        Assert.Equal(0, Manager.GetRms<Scene>());
        var title = new CueSheetCommand(CueSheetType.TitleVoice, 3);
        scene.Load(title, null);
        scene.PlayVoice(title, 0);
        Run.Frames(3);
        Assert.Equal(-1, Manager.GetRms<Scene>());
    }

    [Fact]
    public void Who_waits_for_the_end_of_a_line_goes_on_without_its_voice()
    {
        var scene = Open();
        // Before the first line there is no end to report.
        Assert.False(scene.IsVoicePlayEnd);
        scene.PlayVoice("voice/nobody", "voice_001");
        Seconds(1);
        // A line without a sheet does not end at once: it is taken to last more than one second,
        // but under six.
        Assert.False(scene.IsVoicePlayEnd);
        Run.Until(() => scene.IsVoicePlayEnd, seconds: 5);
        Assert.Contains(Log, static line => line.Contains("voice/nobody"));
        // A line that was stopped has not come to its end.
        scene.PlayVoice("voice/nobody", "voice_001");
        // Stopping also cancels the pretended length, so no end comes even after five seconds.
        scene.Stop(false);
        Seconds(5);
        Assert.False(scene.IsVoicePlayEnd);
    }

    [Fact]
    public void A_scene_opens_although_one_of_its_sheets_is_missing()
    {
        var isOpen = false;
        // The Gacha sheet is missing here, but the callback must come all the same, or the scene
        // would never open.
        Open().Load([new CueSheetCommand(CueSheetType.HomeVoice, 1), new CueSheetCommand(CueSheetType.GachaSe)], () => isOpen = true);
        Run.Until(() => isOpen, seconds: 1);
        Assert.Contains(Log, static line => line.Contains("se/SE_Gacha"));
        room.Object.Destroy();
        Run.Frames(2);
        Assert.False(IsHeld("voice/system/home/Voice_Home_001"));
    }

    [Fact]
    public void Only_the_heroine_who_speaks_now_is_held()
    {
        var scene = Open();
        VoiceModel Line(int id, SituationType situation) => new(id, new SituationAsset.SituationSet(situation, 1));
        var (morning, night) = (Line(1, SituationType.HomeMorning), Line(2, SituationType.HomeNight));
        scene.LoadSituationVoice(morning, () => scene.PlaySituationVoice(morning));
        Run.Frames(10);
        // Loading the second heroine's line lets the first one's sheet go, which is checked after
        // the line has played.
        scene.LoadSituationVoice(night, () => scene.PlaySituationVoice(night));
        Seconds(2);
        Assert.Equal(["voice/system/home/Voice_Home_001/voice_home_morning_001", "voice/system/home/Voice_Home_002/voice_home_night_001"], HeardNames);
        Assert.False(IsHeld("voice/system/home/Voice_Home_001"));
        var isSilent = false;
        scene.LoadSituationVoice(new VoiceModel(1, new SituationAsset.SituationSet(SituationType.TotalLoginBonus, 1)), () => isSilent = true);
        // No frame has run since the request: a situation without a voice calls back within the
        // call itself.
        Assert.True(isSilent);
        room.Object.Destroy();
        Run.Frames(2);
        Assert.False(IsHeld("voice/system/home/Voice_Home_002"));
    }

    [Fact]
    public void A_scene_may_lose_its_sounds_before_it_ends()
    {
        var isOpen = false;
        Open().Load([new CueSheetCommand(CueSheetType.HomeVoice, 1)], () => isOpen = true);
        Run.Until(() => isOpen, seconds: 1);
        Manager.ReleaseSceneSoundManager<Scene>();
        // Releasing twice must do no harm.
        Manager.ReleaseSceneSoundManager<Scene>();
        Run.Frames(2);
        Assert.Null(Manager.GetSceneSoundManager<Scene>());
        Assert.False(IsHeld("voice/system/home/Voice_Home_001"));
        // Another one has begun meanwhile, and keeps its own.
        var other = new SceneObject("Other").Add<Room>();
        var sounds = Manager.CreateSceneSoundManager<Scene>(other);
        // Both managers have the same type, so the end of the old owner must not take away the one
        // that belongs to the new.
        room.Object.Destroy();
        Run.Frames(2);
        Assert.Same(sounds, Manager.GetSceneSoundManager<Scene>());
    }

    [Fact]
    public void Another_heroine_says_the_games_name_each_time()
    {
        var boot = Manager.CreateSceneSoundManager<BootSceneSoundManager>(room);
        boot.Load(() => boot.PlayVoice(TitleVoice.voice_title_002));
        Seconds(1);
        // The number of the heroine is left open, because it differs from time to time.
        Assert.StartsWith("voice/system/title/Voice_Title_0", Assert.Single(HeardNames));
        // Not every one of them has more to say.
        boot.PlayVoice(TitleVoice.voice_title_001);
        Assert.DoesNotContain(Log, static line => line.Contains("No cue"));
    }

    [Fact]
    public void A_line_is_not_said_twice_in_a_row()
    {
        VoiceModel[] lines = [.. Enumerable.Range(1, 3).Select(static id => new VoiceModel(1, new SituationAsset.SituationSet(SituationType.Home, id)))];
        VoiceModel? last = null;
        // With nothing to draw from, Lot returns null.
        Assert.Null(VoiceModel.Lot([], ref last));
        var said = new List<int>();
        // Sixty draws make it all but certain that each of the three lines comes up.
        for (var i = 0; i < 60; i++)
            said.Add(VoiceModel.Lot(lines, ref last)!.SituationId);
        // Pairs each line with the next: 1, 3, 2 gives (1, 3) and (3, 2).
        Assert.All(said.Zip(said.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal([1, 2, 3], said.Distinct().Order());
        // With a single line the rule gives way: it is said again rather than nothing.
        Assert.Same(lines[0], VoiceModel.Lot(lines[..1], ref last));
        Assert.Same(lines[0], VoiceModel.Lot(lines[..1], ref last));
    }
}
