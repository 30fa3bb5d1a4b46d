/*
 * Plays the built game from its start and checks what comes out of the speakers, in which order
 * and how loud. The constructor brings each test to the title screen, so the logo, the spoken name
 * and the title music are in the listener's record or on their way when a test begins. The tests
 * then tap buttons by their labels or enter the game, let frames run and compare the record.
 */
using BRIO;
using BRIO.Sound;
using Engine;
using Looks;
using Xunit;

namespace Game.Tests.Sound;

/// <summary>The game as a player hears it who has been there before.</summary>
public sealed class PlayingTests : IDisposable
{
    private readonly Run run = new(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content) });

    public PlayingTests()
    {
        Run.Log.Printer = static _ => { };
        // Has to be in place before Playing.Start, or the logo's sound would be missed. The save
        // data, in turn, is reached only after the start, and its flag is set before the title
        // comes.
        Run.Sound.Listener = new SoundListener();
        Playing.Start(run);
        GameManager.Instance.SaveData.SetIsTitleBgmPlay();
        Playing.Await(run, SceneType.Title);
    }

    public void Dispose() => run.Dispose();

    private static string[] Heard => [.. Run.Sound.Listener!.Heard.Select(static heard => heard.Cue.ToString())];

    [Fact]
    public void The_logo_sounds_a_heroine_says_the_games_name_and_the_title_has_its_music()
    {
        run.Frames(30);
        Assert.Equal("movie/logo", Heard[0]);
        Assert.EndsWith("/voice_title_002", Heard[1]);
        // The voice sets in one and a half seconds after the logo's sound.
        Assert.Equal(1.5, Run.Sound.Listener!.Heard[1].Start - Run.Sound.Listener.Heard[0].Start, 0.1);
        Assert.Equal(["bgm/BGM_001/001"], Heard[2..]);
        Assert.All(Run.Sound.Listener.Heard, static heard => Assert.InRange(heard.Rms, 0.002f, 0.5f));
    }

    [Fact]
    public void Buttons_sound_and_the_music_follows_its_volume_at_once()
    {
        run.Frames(60);
        // Makes sure that music was playing, or the silence below would prove nothing.
        Assert.True(Run.Sound.Music.Level > 0);
        CriSoundManager.Instance.SetVolume(SoundVolumeType.Bgm, 0);
        run.Frames(3);
        Assert.Equal(0, Run.Sound.Music.Level);
        // Marks the end of the record, so that only the sounds of this tap are compared. They are
        // sorted because their order does not matter.
        var before = Heard.Length;
        new Hand(run).Tap("メニュー");
        run.Frames(10);
        Assert.Equal(["se/SE_Common/common_002", "se/SE_Common/common_006"], Heard[before..].Order());
    }

    [Fact]
    public void The_title_music_gives_way_to_that_of_the_home_screen_while_both_are_heard()
    {
        Playing.Enter(run);
        run.Frames(60);
        var music = Run.Sound.Listener!.Heard.Where(static heard => heard.Cue.Sheet.StartsWith("bgm/")).ToArray();
        // The game's clock says noon, in spring.
        Assert.Equal(["bgm/BGM_001", "bgm/BGM_008"], music.Select(static heard => heard.Cue.Sheet));
        // End of the first piece minus start of the second: they overlap for one second.
        Assert.Equal(1, music[0].Start + music[0].Length - music[1].Start, 0.1);
    }

    [Fact]
    public void The_opening_plays_with_its_own_sound_and_the_title_music_comes_back_after_it()
    {
        var hand = new Hand(run);
        hand.Tap("メニュー");
        hand.Tap("オープニング");
        Playing.Await(run, SceneType.MoviePlayer);
        run.Until(static () => Heard[^1] == "movie/opening", seconds: 5);
        run.Frames(30);
        Assert.Equal("", CriSoundManager.BgmManager.GetPlayingCueSheetName());
        // The music manager plays nothing, yet the music level is above zero, so the movie's sound
        // goes out on that channel.
        Assert.True(Run.Sound.Music.Level > 0);
        run.Until(static () => SequenceManager.Instance.IsScene(SceneType.Title), seconds: 180);
        // The scene may be there before its music, which gets up to five seconds more.
        run.Until(static () => CriSoundManager.BgmManager.GetPlayingCueSheetName() == "bgm/BGM_001", seconds: 5);
    }
}
