/*
 * Checks the Mixer from outside: what it gives out, what its buses measure, how it takes in cue
 * sheets and what it logs. Each test gets its own SoundStage, which writes a sheet of tones to a
 * temporary folder and registers it as "tones". Time moves on the stage in two ways: Frames
 * advances the mixer by thirtieths of a second, Listen pulls samples out of it. Only the last test
 * leaves stepping off and works against the real clock.
 */
using System.Diagnostics;
using ContentBuilder.Sound;
using Xunit;

namespace Engine.Tests.Sound;

public sealed class MixerTests : IDisposable
{
    private readonly SoundStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void However_much_sounds_at_once_it_stays_below_full_scale()
    {
        // Sixteen tones of amplitude 0.9 would add up to 14.4, so the mixer has to hold the sum
        // down while its peaks still come near full scale.
        for (var i = 0; i < 16; i++)
            stage.Player().Play("loud");
        var sound = stage.Listen(1);
        Assert.InRange(sound.Max(), 0.9f, 1);
        Assert.InRange(sound.Min(), -1, -0.9f);
    }

    [Fact]
    public void The_size_of_what_the_device_pulls_does_not_change_the_sound()
    {
        stage.Player().Play("long");
        // Half a second is 24000 frames, which neither 512 nor 333 divides, so both runs also end
        // with a shorter pull.
        var even = stage.Listen(0.5, at: 512);
        using var other = new SoundStage();
        other.Player().Play("long");
        Assert.Equal(even, other.Listen(0.5, at: 333));
    }

    [Fact]
    public void The_voice_bus_reads_the_level_of_voices_alone_after_their_volume()
    {
        var voice = stage.Player(stage.Mixer.Voices);
        voice.Volume = 0.5f;
        voice.Play("long");
        stage.Player(stage.Mixer.Music).Play("loud");
        stage.Frames(10);
        // The tone has amplitude 0.5 and the volume halves it to 0.25; the level is the root mean
        // square of that sine, 0.25 / √2 or about 0.177. Measured before the volume it would be
        // twice that.
        Assert.Equal(0.25 / Math.Sqrt(2), stage.Mixer.Voices.Level, 0.01);
        voice.Stop();
        stage.Frames(2);
        Assert.Equal(0, stage.Mixer.Voices.Level);
    }

    [Fact]
    public void A_sheet_can_lie_in_two_files_and_knows_its_cues()
    {
        var cues = new[] { "one", "two" }.Select(static name => EncodedCue.Encode(name, [new float[9600], new float[9600]], 9600)).ToArray();
        File.WriteAllText(stage.FileOf("index"), CueSheetWriter.Index(cues));
        // The data must follow in the order of the index, because the index tells where each cue
        // lies.
        File.WriteAllBytes(stage.FileOf("data"), [.. cues[0].Data, .. cues[1].Data]);
        Assert.True(stage.Mixer.AddSheet("two files", stage.FileOf("index"), stage.FileOf("data")));
        var sheet = stage.Mixer.FindSheet("two files")!;
        Assert.Equal(["one", "two"], sheet.Cues.Select(static cue => cue.Name));
        // Length is in milliseconds: 9600 samples at 48000 a second.
        Assert.Equal(200, sheet.Find("two")!.Length);
        Assert.Same(sheet.Find("two"), sheet.Find(1));

        var player = stage.Player();
        player.Sheet = "two files";
        player.Play(1);
        stage.Frames(8);
        Assert.Equal(SoundState.PlayedToEnd, player.State);
        stage.Mixer.RemoveSheet("two files");
        Assert.Null(stage.Mixer.FindSheet("two files"));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("empty")]
    [InlineData("no sheet")]
    [InlineData("cut short")]
    [InlineData("bad line")]
    public void A_damaged_sheet_is_refused_with_an_error_that_names_it(string fault)
    {
        var file = stage.FileOf("broken");
        var whole = File.ReadAllBytes(stage.FileOf("tones"));
        // "missing" writes nothing, "no sheet" loses the head of the file, and "cut short" lacks
        // the last byte of the sound that the index promises.
        if (fault != "missing")
            File.WriteAllBytes(file, fault switch
            {
                "empty" => [],
                "no sheet" => whole[20..],
                "cut short" => whole[..^1],
                _ => "cue sheet\nshort 1 2\n\n"u8.ToArray(),
            });
        Assert.False(stage.Mixer.AddSheet("bad/sheet", file));
        Assert.Contains("bad/sheet", Assert.Single(stage.Lines, static line => line.Kind == LogKind.Error).Text);
    }

    [Theory]
    [InlineData("gone after registering")]
    [InlineData("noise")]
    [InlineData("noise in the middle")]
    public void A_sound_that_cannot_be_decoded_ends_in_an_error_that_names_it(string fault)
    {
        var file = stage.FileOf("broken");
        var bytes = File.ReadAllBytes(stage.FileOf("tones"));
        var first = stage.Mixer.FindSheet("tones")!.Find("long")!;
        // Damage starts at the cue's first byte or halfway in, and runs to its end: with offset
        // 100 and size 80 it covers 140 to 179. The index stays whole, so AddSheet still accepts
        // the file and the error comes only with playing.
        var from = (int)first.Offset + (fault == "noise" ? 0 : first.Size / 2);
        new Random(1).NextBytes(bytes.AsSpan(from, (int)first.Offset + first.Size - from));
        File.WriteAllBytes(file, bytes);
        Assert.True(stage.Mixer.AddSheet("bad", file));
        if (fault == "gone after registering")
            File.Delete(file);

        var player = stage.Player();
        player.Sheet = "bad";
        player.Play("long");
        stage.Frames(150);
        Assert.Equal(SoundState.Error, player.State);
        Assert.Contains("bad/long", Assert.Single(stage.Lines).Text);
    }

    /// <summary>Runs on the real clock: a device that swallows everything pulls the sound, and frames that take long do not disturb it.</summary>
    [Theory]
    [InlineData("dummy")]
    [InlineData("none such")]
    public void With_a_device_and_without_one_a_sound_comes_to_its_end(string driver)
    {
        // The hint has to be set before the mixer is made, as SDL reads it when it opens its
        // audio.
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_AUDIO_DRIVER, driver);
        using var live = new SoundStage(stepped: false);
        var player = live.Player();
        player.Play("short");
        var clock = Stopwatch.StartNew();
        var longest = 0L;
        for (var last = clock.Elapsed; player.State != SoundState.PlayedToEnd; last = clock.Elapsed)
        {
            Assert.True(clock.Elapsed.TotalSeconds < 10, $"still {player.State}");
            var before = player.Time;
            Thread.Sleep(100);
            longest = Math.Max(longest, player.Time - before);
            live.Mixer.Advance((clock.Elapsed - last).TotalSeconds);
        }
        // With the dummy driver the device moves the sound on during the sleep; without a device
        // it moves only in Advance, so Time stands still between the two readings.
        Assert.True(longest > 50 == (driver == "dummy"), $"{longest} ms sounded during a frame of 100 ms");
        Assert.Equal(0.5, Assert.Single(live.Heard).Length, 0.01);
        Assert.Equal(driver == "dummy" ? 0 : 1, live.Lines.Count);
    }
}
