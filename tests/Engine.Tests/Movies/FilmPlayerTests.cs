/*
 * A FilmPlayer is run on small movie files made for the test, and the picture on screen is read
 * back as one colour letter per frame. Film writes a file named after its colours, WithSound adds
 * a tone to it, and See draws frames and strings their letters together, with k for the black
 * ground where no movie shows. Cue points and ends go into events, complaints into log. A frame
 * lasts 1/30 s, as long as one picture, so the expected strings can be read as time.
 */
using System.Numerics;
using System.Text;
using ContentBuilder.Sound;
using Engine.Tests.Drawing;
using R3;
using Xunit;
using static Engine.Tests.Drawing.Studio;

namespace Engine.Tests.Movies;

public sealed class FilmPlayerTests : IDisposable
{
    private readonly Studio studio = new();
    private readonly string folder = Directory.CreateTempSubdirectory("movies").FullName;
    private readonly List<string> log = [];
    private readonly List<string> events = [];
    private readonly FilmPlayer player;

    public FilmPlayerTests()
    {
        Run.Log.Printer = line => log.Add(line.Text);
        var canvas = Canvas();
        Cover(canvas.Object, Color.Black);
        player = Add<TextureImage>(canvas.Object, Vector2.Zero, new Vector2(40, 40)).Object.Add<FilmPlayer>();
        player.CuePoints.Subscribe(point => events.Add($"{point.Name}{point.Count}"));
        player.Ends.Subscribe(name => events.Add($"end of {name}"));
        // A player keeps its own time.
        Run.Clock.Scale = 0;
    }

    public void Dispose()
    {
        studio.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A movie file that shows one colour for each letter, a frame long.</summary>
    private string Film(string colors, params string[] points)
    {
        static string Hex(char letter) => letter switch { 'r' => "#ff0000", 'g' => "#00ff00", 'b' => "#0000ff", _ => "#ffffff" };
        // Layer i fills the picture from frame i up to frame i + 1, so "rg" is red in frame 0 and
        // green in frame 1.
        var layers = colors.Select((letter, i) =>
            $$"""{"ty":1,"ip":{{i}},"op":{{i + 1}},"st":0,"sw":40,"sh":40,"sc":"{{Hex(letter)}}","ks":{} }""");
        var picture = $$"""{"v":"5.5.0","fr":30,"ip":0,"op":{{colors.Length}},"w":40,"h":40,"layers":[{{string.Join(',', layers)}}]}""";
        var file = Path.Combine(folder, $"{colors}.usm");
        // The header gives the picture's length in bytes, and an empty line parts it from the
        // picture.
        string[] lines = ["movie", $"picture {Encoding.UTF8.GetByteCount(picture)}", .. points.Select(static point => $"point {point}"), "", picture];
        File.WriteAllText(file, string.Join('\n', lines));
        return file;
    }

    /// <summary>Gives a movie a tone that rings on for half a second.</summary>
    private static string WithSound(string file)
    {
        // The file name's length is the number of frames, and 15 more are half a second: "rrrggg"
        // gets 21 / 30 = 0.7 s of tone.
        var tone = new float[Mixer.Rate * (Path.GetFileNameWithoutExtension(file).Length + 15) / 30];
        for (var i = 0; i < tone.Length; i++)
            tone[i] = 0.3f * MathF.Sin(i * 0.06f);
        var sound = EncodedCue.Encode("", [tone, tone], tone.Length).Data;
        // Only the first empty line is split at. The sound line joins the header, and the encoded
        // bytes go behind the picture.
        var text = File.ReadAllText(file).Split("\n\n", 2);
        File.WriteAllBytes(file, [.. Encoding.UTF8.GetBytes($"{text[0]}\nsound {tone.Length} {sound.Length}\n\n{text[1]}"), .. sound]);
        return file;
    }

    /// <summary>The colours that show in each of the next frames.</summary>
    private string See(int frames) => string.Concat(Enumerable.Range(0, frames).Select(_ => studio.At((0, 0))));

    [Fact]
    public void A_row_of_movies_plays_without_a_gap_and_ends_once()
    {
        player.Load(Film("rg", "0 0 first ", "0.04 7 second with words"));
        player.Append(Film("b", "0 0 third "));
        player.Append(Film("wr"));
        Assert.Equal("kk", See(2));
        Assert.Equal(FilmState.Ready, player.State);
        player.Play();
        // The player was ready, so Play begins with r and the next frame drawn is already g. The
        // last picture stays after the end.
        Assert.Equal("gbwrrr", See(6));
        Assert.Equal(FilmState.Ended, player.State);
        Assert.Equal(["first1", "second1", "third1", "end of wr"], events);
        player.Play();
        See(8);
        // The number behind a cue point's name counts how often it was passed, so the second run
        // of the row gives 2.
        Assert.Equal(["first2", "second2", "third2", "end of wr"], events[4..]);
    }

    [Fact]
    public void Pictures_can_be_sought_held_and_left_standing()
    {
        var other = Add<TextureImage>(player.Object, new Vector2(30, 0), new Vector2(10, 10));
        player.Load(Film("rgbw"));
        player.Play();
        player.Paused = true;
        Assert.Equal("rrr", See(3));
        // Frame 2 is b, but the old picture stays on screen until Play.
        player.Prepare(frame: 2);
        See(1);
        Assert.Equal((FilmState.Ready, "r"), (player.State, See(1)));
        player.Play();
        player.Paused = true;
        other.Texture = player.Picture;
        Assert.Equal("bb", studio.At((0, 0), (30, 0)));
        player.Stop(keepPicture: true);
        Assert.Equal("bb", See(2));
        player.Stop();
        Assert.Equal("kk", See(2));
        Assert.Empty(events);
    }

    [Fact]
    public void A_loop_that_is_switched_off_ends_with_the_pass_under_way()
    {
        player.Load(Film("rgb"));
        player.Loop = true;
        player.Play();
        Assert.Equal("rgbrg", See(5));
        // The second pass has reached g; it still goes on to b, which then stays.
        player.Loop = false;
        Assert.Equal("bbb", See(3));
        Assert.Equal(["end of rgb"], events);
    }

    [Fact]
    public void Late_pictures_are_dropped_but_not_many_at_once()
    {
        player.Load(Film("rrrrrrggggggbbbbbb", "0.1 0 passed "));
        See(1);
        player.Play();
        // 0.2 s is six pictures, which leads to the first g. The cue point at 0.1 s lies among the
        // pictures passed over and is told all the same.
        Run.Current.Step(0.2);
        Assert.Equal("g", See(1));
        // 5 s is far more than the film's 0.6 s, yet one late step does not carry the player to
        // its end.
        Run.Current.Step(5);
        Assert.Equal("b", See(1));
        Assert.Equal((FilmState.Playing, 1), (player.State, events.Count));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("damaged")]
    [InlineData("cut")]
    [InlineData("other")]
    public void What_cannot_be_shown_is_named_and_ends_at_once(string fault)
    {
        var (file, good) = (Path.Combine(folder, $"{fault}.usm"), File.ReadAllText(Film("rg")));
        // "damaged" breaks the picture's JSON, "cut" ends the file before the length its header
        // promises, and "other" has no such header at all. The file is named after its fault, so a
        // message that gives the file name contains it.
        if (fault != "missing")
            File.WriteAllText(file, fault switch { "damaged" => good.Replace("layers", "\"\""), "cut" => good[..^20], _ => "no movie" });
        player.Load(file);
        See(2);
        Assert.True(player.IsReady);
        Assert.Contains(fault, Assert.Single(log));
        player.Play();
        Assert.Equal([$"end of {fault}"], events);
        // Others in its row are not held up.
        player.Load(Film("rg"));
        player.Append(file);
        player.Append(Film("b"));
        player.Play();
        Assert.Equal("rgbb", See(4));
    }

    [Fact]
    public void Sounds_follow_each_other_without_a_gap_and_lead_the_pictures()
    {
        Run.Sound.Listener = new SoundListener();
        player.Load(WithSound(Film("rrrrrrggggggbbbbbb")));
        player.Append(WithSound(Film("rrrggg")));
        player.Loop = true;
        See(2);
        player.Play();
        Run.Current.Step(0.2);
        Assert.Equal("g", See(1));
        player.Paused = true;
        Assert.Equal("ggg", See(3));
        player.Paused = false;
        Assert.Equal("ggggbbbbbbrrrgggrrrrrrg", See(23));
        player.Loop = false;
        Assert.Equal("gggggbbbbbbrrrggggg", See(19));
        Assert.Equal(["end of rrrggg"], events);
        var heard = Run.Sound.Listener.Heard;
        Assert.Equal(["rrrrrrggggggbbbbbb", "rrrggg", "rrrrrrggggggbbbbbb", "rrrggg"], heard.Select(static cue => cue.Cue.Name));
        // The starts lie apart by the length of the pictures, not of the longer tones; the extra
        // 0.1 s is the three paused frames.
        double[] starts = [0.1 + 0.6, 0.2, 0.6];
        for (var i = 1; i < heard.Count; i++)
            Assert.Equal(starts[i - 1], heard[i].Start - heard[i - 1].Start, 0.007);
    }
}
