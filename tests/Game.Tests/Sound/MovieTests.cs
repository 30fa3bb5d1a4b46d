/*
 * Takes a CriMovieControllerForUI through preparing, playing, ending and early release, with one
 * TextureImage as its screen. Open returns a player that does not start by itself, so a test waits
 * for IsReady and then plays. Cue points and ends of playing go into the same list, which
 * therefore shows their order.
 */
using BRIO.Movie;
using BRIO.Sound;
using Engine;
using Xunit;

namespace Game.Tests.Sound;

public sealed class MovieTests : SoundTest
{
    private readonly TextureImage screen;
    private readonly List<string> ends = [];

    public MovieTests()
    {
        Start();
        screen = new SceneObject("Screen").Add<TextureImage>();
    }

    private CriMovieControllerForUI Open(params string[] names)
    {
        var param = new CriMovieForUIParam(names, screen, 1, loop: false, autoPlay: false);
        param.AddPlayEndEvent(ends.Add);
        // The time is written in tenths: 200 with a tunit of 1000 gives 2.
        param.AddCueEventPoint(point => ends.Add($"{point.cueName} {point.time * 10 / point.tunit} {point.cntCallback}"));
        var player = new CriMovieControllerForUI(param);
        player.Initialize();
        return player;
    }

    [Fact]
    public void Movies_play_in_a_row_with_their_sound_as_loud_as_the_player_wants()
    {
        Manager.SetVolume(SoundVolumeType.Master, 0.8f);
        var player = Open("logo", "opening");
        Run.Until(() => player.IsReady);
        player.PlayAtOptionVolume(0.5f);
        Run.Frames(3);
        Assert.True(player.IsPlayingMovie && Run.Screen.KeepAwake);
        Assert.NotNull(screen.Texture);
        Run.Until(() => player.IsPlayEnd);
        // Each movie passes its cue point, but the end is reported once, with the name of the last
        // movie.
        Assert.Equal(["shine 2 1", "shine 2 1", "opening"], ends);
        Assert.Equal([0.5, 1], Heard.Select(static heard => Math.Round(heard.Length, 1)));
        Assert.All(Heard, static heard => Assert.Equal(0.16f, heard.Peak, 0.02f));
        // Prepared again but not played: Release must still clear the picture and let the screen
        // sleep.
        player.Preparation(0);
        Run.Until(() => player.IsReady);
        player.Release();
        Assert.Null(screen.Texture);
        Assert.False(Run.Screen.KeepAwake);
    }

    [Fact]
    public void While_the_game_is_being_made_the_logo_stands_for_movies_to_come()
    {
        var player = Open("nowhere");
        Run.Until(() => player.IsReady, seconds: 1);
        player.Play();
        Seconds(1);
        Assert.Equal(["movie/logo"], HeardNames);
        // The logo is heard, but the end carries the name that was asked for.
        Assert.Equal("nowhere", ends[^1]);
    }

    [Theory]
    [InlineData("nowhere")]
    [InlineData("nowhere", "logo")]
    public void A_missing_movie_is_left_out_and_the_screen_goes_on(params string[] names)
    {
        Run.Assets.Add("Config/Quill.Network.Config", Markup.Read("""<asset class="Quill.Network.NetworkConfig" networkType="Production"/>""", "Config"));
        var player = Open(names);
        Run.Until(() => player.IsReady, seconds: 1);
        player.Play();
        Run.Until(() => player.IsPlayEnd, seconds: 1);
        Assert.Equal(names[^1], ends[^1]);
        Assert.Contains(Log, static line => line.Contains("nowhere"));
    }

    [Fact]
    public void A_player_that_was_closed_early_shows_nothing_later()
    {
        var player = Open("logo");
        // Released while the movie may still be loading; a load that ends later must not reach the
        // screen.
        player.Release();
        Seconds(1);
        Assert.False(player.IsInitialized || player.IsReady);
        Assert.Null(screen.Texture);
    }
}
