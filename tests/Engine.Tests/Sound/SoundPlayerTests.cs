/*
 * Follows a SoundPlayer through its states and listens to what it makes of start time, pitch,
 * loop, volume and pause. Play only prepares a sound, and the mixer's next step sets it going, so
 * the tests alternate between calls to the player and Frames or Listen on the stage. State and
 * Time tell what the player believes, Heard records how long a cue really sounded, and the samples
 * from Listen show clicks and levels. The last test goes through a whole Run with a SoundSource on
 * a scene object instead.
 */
using Xunit;

namespace Engine.Tests.Sound;

public sealed class SoundPlayerTests : IDisposable
{
    private readonly SoundStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_sound_goes_through_its_states_and_ends_with_its_last_frame()
    {
        var player = stage.Player();
        Assert.Equal(SoundState.Stopped, player.State);
        player.Play("short");
        Assert.Equal(SoundState.Preparing, player.State);
        stage.Frames(1);
        Assert.Equal(SoundState.Playing, player.State);
        // The cue lasts 15 frames. After 14 of them 466.7 ms have sounded and it must still be
        // playing; two more carry it past its end.
        stage.Frames(13);
        Assert.Equal(SoundState.Playing, player.State);
        Assert.InRange(player.Time, 465, 469);
        stage.Frames(2);
        Assert.Equal(SoundState.PlayedToEnd, player.State);
        Assert.Equal(0.5, Assert.Single(stage.Heard).Length, 0.002);
    }

    [Fact]
    public void The_takes_of_a_cue_come_in_turn()
    {
        var sheet = stage.Mixer.FindSheet("tones")!;
        // Cues named "short", "short+2" and "short+3" are takes of one cue, and the fourth request
        // starts over with the first. A cue with a single take gives that one each time.
        Assert.Equal(["short", "short+2", "short+3", "short"], Enumerable.Range(0, 4).Select(_ => sheet.Next("short")!.Name));
        Assert.Same(sheet.Next("long"), sheet.Next("long"));
        Assert.Null(sheet.Next("nothing"));
    }

    [Fact]
    public void A_stopped_sound_was_not_played_to_its_end()
    {
        var player = stage.Player();
        player.Play("short");
        stage.Frames(5);
        player.Stop();
        Assert.Equal(SoundState.Stopped, player.State);
        // The time the cue would still have needed passes here, to show that the state does not
        // turn into PlayedToEnd afterwards.
        stage.Frames(30);
        Assert.Equal(SoundState.Stopped, player.State);
        Assert.Equal(5 / 30.0, Assert.Single(stage.Heard).Length, 0.01);
    }

    [Theory]
    [InlineData("tones", "nothing")]
    [InlineData("nowhere", "short")]
    public void A_cue_that_does_not_exist_leaves_the_player_stopped_and_is_named_in_the_log(string sheet, string cue)
    {
        var player = stage.Player();
        // A sound is already running, so the failing Play must also end that one instead of
        // letting it go on.
        player.Play("short");
        player.Sheet = sheet;
        player.Play(cue);
        stage.Frames(30);
        Assert.Equal(SoundState.Stopped, player.State);
        var line = Assert.Single(stage.Lines);
        Assert.Contains(sheet, line.Text);
        Assert.Contains(cue, line.Text);
    }

    [Theory]
    [InlineData(0, 0, 0, 4.0)]
    [InlineData(3000, 0, 0, 1.0)]
    [InlineData(0, 500, 0, 0.5)]
    [InlineData(3800, 500, 0, 0.2)]
    [InlineData(9000, 0, 0, 0.0)]
    [InlineData(0, 0, 1200, 2.0)]
    [InlineData(2000, 0, -1200, 4.0)]
    public void Start_time_time_limit_and_pitch_decide_how_long_it_sounds(int start, int stopAfter, float pitch, double seconds)
    {
        // Times are in milliseconds, a StopAfter of 0 means no limit, and pitch is in cents. From
        // 3800 only 200 ms are left of the 4000, so the end comes before the limit of 500. An
        // octave down plays the last two seconds at half speed, which takes four.
        var player = stage.Player();
        (player.StartTime, player.StopAfter, player.Pitch) = (start, stopAfter, pitch);
        player.Play("long");
        stage.Frames(150);
        Assert.Equal(SoundState.PlayedToEnd, player.State);
        Assert.Equal(seconds, Assert.Single(stage.Heard).Length, 0.01);
    }

    [Fact]
    public void A_loop_runs_on_without_a_seam_until_it_is_switched_off()
    {
        var player = stage.Player();
        player.Loop = true;
        player.Play("loop");
        // Skips the quarter of a second in which the tone rises from silence.
        stage.Listen(0.5);
        // Five turns of the loop lie in this stretch. At each of them the old pass rings out while
        // the new one rises by the same amount, and 220 whole periods fit in the second, so the
        // two add up to the steady tone.
        var sound = stage.Listen(5);
        Assert.InRange(Steepest(sound), 0, 0.019);
        // Each piece of 50 ms holds eleven periods and so must reach the full peak of 0.5; a dip
        // at a turn would show here.
        foreach (var part in sound.Chunk(Mixer.Rate / 20))
            Assert.InRange(part.Max(), 0.48f, 0.52f);

        player.Loop = false;
        // The pass stands at half a second and still has 0.75 to go, ringing end included.
        stage.Listen(0.8);
        Assert.Equal(SoundState.PlayedToEnd, player.State);
    }

    /// <summary>A click is a step in the sound; the steepest place of the tone itself has a slope of 0.0144.</summary>
    [Theory]
    [InlineData("start in the middle")]
    [InlineData("stop")]
    [InlineData("pause")]
    [InlineData("volume")]
    [InlineData("mute and resume")]
    [InlineData("play again")]
    [InlineData("background")]
    [InlineData("pitch")]
    public void Nothing_that_the_game_does_clicks(string what)
    {
        var player = stage.Player();
        // At 333 ms the tone is near its crest, about 0.5, where starting without a fade would be
        // loudest as a click.
        player.StartTime = 333;
        player.Play("long");
        // The extra 0.1 ms puts the action near a crest too. For the start itself nothing is
        // pulled beforehand, so that the checked stretch begins with it.
        stage.Listen(what == "start in the middle" ? 0 : 0.1001);
        switch (what)
        {
            case "stop": player.Stop(); break;
            case "pause": player.Pause(true); break;
            case "volume": player.Volume = 0.1f; break;
            case "play again": player.Play("long"); break;
            case "background": stage.Mixer.Suspended = true; break;
            case "pitch": player.Pitch = -100; break;
            case "mute and resume":
                // The volume changes while the sound is paused; on resuming, it must not come back
                // at the old volume first.
                player.Pause(true);
                stage.Listen(0.1);
                player.Volume = 0;
                player.Pause(false);
                break;
        }
        var sound = stage.Listen(0.1);
        Assert.InRange(Steepest(sound), 0, 0.019);
        // 2000 of the 4800 samples must be silent, so a fade out has at most 2800 samples, some 58
        // ms.
        if (what is "stop" or "pause" or "background" or "mute and resume")
            Assert.Equal(0, sound[^2000..].Max());
    }

    [Fact]
    public void A_volume_set_in_each_frame_makes_an_even_fade()
    {
        var player = stage.Player();
        player.Play("long");
        player.Volume = 0;
        stage.Listen(0.1);
        var sound = new List<float>();
        for (var i = 1; i <= 15; i++)
        {
            player.Volume = i / 15f;
            // A pull of 1600 samples is exactly one frame, so each volume holds for one pull.
            sound.AddRange(stage.Listen(SoundStage.Frame, at: 1600));
        }
        // Peaks of one period of the tone each.
        var peaks = sound.Chunk(Mixer.Rate / 220).Select(static period => period.Max()).ToArray();
        // An even fade adds about 0.0045 per period, while a volume applied in steps would jump by
        // 0.033 once a frame. The last chunk is left out because only 20 samples remain for it.
        for (var i = 1; i < peaks.Length - 1; i++)
            Assert.InRange(peaks[i] - peaks[i - 1], 0, 0.012f);
        Assert.InRange(peaks[^2], 0.47f, 0.51f);
    }

    [Fact]
    public void A_paused_sound_waits_and_goes_on_where_it_stood()
    {
        var player = stage.Player();
        player.Play("short");
        stage.Frames(5);
        player.Pause(true);
        stage.Frames(100);
        Assert.Equal(SoundState.Playing, player.State);
        player.Pause(false);
        // Five frames sounded before the pause and ten are missing, so twelve suffice if nothing
        // was lost or counted in between.
        stage.Frames(12);
        Assert.Equal(SoundState.PlayedToEnd, player.State);
        Assert.Equal(0.5, stage.Heard[0].Length, 0.01);
    }

    [Fact]
    public void In_the_background_everything_waits_and_what_the_game_had_paused_stays_paused()
    {
        var (running, paused, late) = (stage.Player(), stage.Player(), stage.Player());
        running.Play("short");
        paused.Play("short");
        stage.Frames(5);
        paused.Pause(true);
        stage.Mixer.Suspended = true;
        late.Play("short");
        stage.Frames(60);
        Assert.Equal(SoundState.Preparing, late.State);
        stage.Mixer.Suspended = false;
        stage.Frames(20);
        Assert.Equal(SoundState.PlayedToEnd, running.State);
        Assert.Equal(SoundState.PlayedToEnd, late.State);
        Assert.Equal(SoundState.Playing, paused.State);
    }

    /// <summary>
    /// The largest difference between neighbouring samples: 0, 0.1, 0.05 gives 0.1. It needs at
    /// least two samples, as Max throws on an empty sequence.
    /// </summary>
    private static float Steepest(float[] sound) => sound.Zip(sound.Skip(1), static (a, b) => Math.Abs(a - b)).Max();

    [Fact]
    public void A_source_sounds_on_its_bus_from_when_its_object_appears_until_it_goes()
    {
        using var run = new Run();
        Run.Sound.Listener = new SoundListener();
        Run.Sound.AddSheet("tones", stage.FileOf("tones"));
        var source = new SceneObject("Radio").Add<SoundSource>();
        (source.Bus, source.Sheet, source.Cue, source.Volume) = (SoundBus.Voices, "tones", "long", 0.5f);
        run.Frames(30);
        // Amplitude 0.5 at volume 0.5 measures about 0.177.
        Assert.InRange(Run.Sound.Voices.Level, 0.1f, 0.2f);
        source.Object.Destroy();
        run.Frames(30);
        Assert.Equal(1, Assert.Single(Run.Sound.Listener.Heard).Length, 0.1);
    }
}
