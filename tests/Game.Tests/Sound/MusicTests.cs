/*
 * Tests how background music starts, crosses over, stops and runs through a play list. A test
 * calls Music, lets time pass with Seconds or Frames and then looks from two sides: LevelOf gives
 * the volume set on a source at this moment, Heard gives what has sounded and for how long. In
 * Play the second argument is the volume and the third the length of the fade in seconds. A piece
 * at volume 1 stands at level 0.5 until a test moves a slider.
 */
using BRIO;
using BRIO.Sound;
using Engine;
using Xunit;

namespace Game.Tests.Sound;

public sealed class MusicTests : SoundTest
{
    private const double Tolerance = 0.1;

    public MusicTests() => Start();

    private static string[] Playing => [.. Heard.Select(static heard => heard.Cue.Sheet)];

    /// <summary>
    /// During a change two sources play, so the sheet picks the right one. First throws if no
    /// source has it.
    /// </summary>
    private static float LevelOf(string sheet)
    {
        var source = CriSoundManager.Instance.Object.GetAllBelow<CustomCriAtomSource>().First(source => source.Player.Sheet == sheet);
        return source.Player.Volume;
    }

    [Fact]
    public void One_piece_gives_way_to_the_next_while_both_are_heard()
    {
        Music.Play(1, 1, 1, true);
        Seconds(0.3);
        // Nothing played before, so the piece is at its full level long before the second of
        // fading is over.
        Assert.Equal(0.5f, LevelOf("bgm/BGM_001"));
        Seconds(1);
        Music.Play(2, 1, 1, true);
        Seconds(0.5);
        Assert.InRange(LevelOf("bgm/BGM_001"), 0.1f, 0.4f);
        Assert.InRange(LevelOf("bgm/BGM_002"), 0.1f, 0.4f);
        Assert.Equal("bgm/BGM_002", Music.GetPlayingCueSheetName());
        Seconds(1);
        Assert.Equal(0.5f, LevelOf("bgm/BGM_002"));
        // 0.3 and 1 seconds alone plus 1 second of fading out make 2.3.
        Assert.Equal(2.3, Heard[0].Length, Tolerance);
        Assert.False(IsHeld("bgm/BGM_001"));
    }

    [Fact]
    public void The_same_piece_goes_on_and_is_held_once()
    {
        Music.Play(1, 1, 1, true);
        Seconds(0.5);
        Music.Play(1, 0.5f, 0, false);
        // The fade is 0, so the new volume counts at once: 0.5 × 0.5 = 0.25.
        Assert.Equal(0.25f, LevelOf("bgm/BGM_001"));
        Seconds(4);
        // One entry shows that the piece was not started anew. It ended by itself after 3 seconds.
        Assert.Equal(3, Assert.Single(Heard).Length, Tolerance);
        // The second Play took no further hold, so a single Stop is enough to let the sheet go.
        Assert.Equal(1, Manager.GetCachedCueSheet("bgm/BGM_001")!.ReferenceCount);
        Music.Stop(0);
        Run.Frames(2);
        Assert.False(IsHeld("bgm/BGM_001"));
    }

    [Fact]
    public void Changes_in_quick_succession_leave_only_the_last_piece()
    {
        foreach (var song in new[] { 1, 2, 3, 1, 2 })
        {
            Music.Play(song, 1, 1, true);
            // Four frames are far less than the second of fading, so each change comes in the
            // middle of the one before.
            Run.Frames(4);
        }
        Seconds(2);
        Assert.Equal("bgm/BGM_002", Music.GetPlayingCueSheetName());
        Assert.Equal([false, true, false], [IsHeld("bgm/BGM_001"), IsHeld("bgm/BGM_002"), IsHeld("bgm/BGM_003")]);
        Assert.Equal(0.5f, LevelOf("bgm/BGM_002"));
    }

    [Fact]
    public void A_piece_that_is_leaving_comes_back_when_it_is_asked_for()
    {
        Music.Play(1, 1, 0, true);
        Seconds(0.5);
        Music.Stop(0.25f);
        Run.Frames(2);
        // Asked for two frames into a fade of a quarter second, so the old fade must not end the
        // piece later.
        Music.Play(1, 1, 0.25f, true);
        Seconds(1);
        Assert.Equal("bgm/BGM_001", Music.GetPlayingCueSheetName());
        Assert.Equal(0.5f, LevelOf("bgm/BGM_001"));
    }

    [Fact]
    public void The_volume_slider_is_heard_at_once_even_while_music_fades_in()
    {
        Music.Play(1, 0.5f, 2, true);
        Seconds(0.5);
        Manager.SetVolume(SoundVolumeType.Bgm, 0.8f);
        Run.Frames(2);
        // 0.8 from the slider times 0.5 from Play.
        Assert.Equal(0.4f, LevelOf("bgm/BGM_001"), 0.001f);
        Seconds(2);
        Assert.Equal(0.4f, LevelOf("bgm/BGM_001"), 0.001f);
        Manager.SetVolume(SoundVolumeType.Master, 0);
        Seconds(0.2);
        Assert.Equal(0, LevelOf("bgm/BGM_001"));
        Assert.Equal(0, Run.Sound.Music.Level, 0.001f);
    }

    [Fact]
    public void Music_that_is_missing_leaves_the_present_piece_playing()
    {
        Music.Play(1, 1, 0, true);
        Seconds(0.5);
        Music.Play(77, 1, 1, true);
        Seconds(1);
        Assert.Equal("bgm/BGM_001", Music.GetPlayingCueSheetName());
        Assert.Contains(Log, static line => line.Contains("bgm/BGM_077"));
    }

    [Fact]
    public void The_list_goes_round_without_what_is_missing()
    {
        var ready = 0;
        Music.SetPlayList([2, 0, 77, 3], () => ready++);
        // The same again, while it is still loading.
        Music.SetPlayList([2, 77, 3], () => ready++);
        Assert.False(Music.IsReadyPlayList);
        Run.Until(() => Music.IsReadyPlayList);
        // Both callbacks run, although the second list came while the first was loading. The
        // entries 0 and 77 do not hold it up.
        Assert.Equal(2, ready);
        Music.PlayFromPlayList();
        Seconds(10);
        // Pieces of 3 seconds begin at 0, 3, 6 and 9, so ten seconds hold four of them.
        Assert.Equal(["bgm/BGM_002", "bgm/BGM_003", "bgm/BGM_002", "bgm/BGM_003"], Playing);

        // This id as the only entry empties the list: the music stops and its sheets are let go.
        Music.SetPlayList([BGMManager.BGMDeleteId], null);
        Seconds(1);
        Assert.Equal("", Music.GetPlayingCueSheetName());
        Assert.False(IsHeld("bgm/BGM_002") || IsHeld("bgm/BGM_003"));
        // With an empty list this need only not throw.
        Music.PlayFromPlayList();
    }

    [Fact]
    public void Who_comes_back_hears_the_music_come_back_too()
    {
        Music.Play(1, 1, 0, true);
        Seconds(0.5);
        Run.Application.Pause(true);
        Run.Application.Pause(false);
        // Back from the pause the music starts from silence and reaches its level within 0.4
        // seconds.
        Assert.Equal(0, LevelOf("bgm/BGM_001"));
        Seconds(0.4);
        Assert.Equal(0.5f, LevelOf("bgm/BGM_001"));
    }
}
