/*
 * Timelines written as markup are played over a counted number of frames and judged by what they
 * leave in two lists. Make reads the markup, stores it as the asset Show and gives back a player
 * whose Stopped signal writes to heard. Listen gives a component that writes to the same list, so
 * clip events and the end appear in one order. Tracks are bound to their targets before Play, and
 * run.Frames then moves time on. Messages of Run.Log go to log, where tests look for complaints.
 */
using R3;
using Xunit;

namespace Engine.Tests.Motion;

public sealed class TimelineTests : IDisposable
{
    /// <summary>
    /// Markup names a class by its runtime name, in which a nested type follows its outer type
    /// after a plus sign.
    /// </summary>
    private const string Here = "Engine.Tests.Motion.TimelineTests+";

    private readonly Run run = new();
    private readonly List<string> log = [];
    private readonly List<string> heard = [];

    /// <summary>
    /// Field initialisers run before this body, so the Run exists when its log gets a printer.
    /// </summary>
    public TimelineTests() => Run.Log.Printer = line => log.Add(line.Text);

    public void Dispose() => run.Dispose();

    /// <summary>A kind of clip as the game has its own.</summary>
    public sealed class Note : TimelineClip
    {
        public string text = "";

        /// <summary>
        /// The target bound to the track must be a Listener; with none bound, reading Heard throws.
        /// </summary>
        public override PlayedClip CreatePlayable(TimelinePlayer player, Component? target) => new Sung(text, ((Listener)target!).Heard);

        private sealed class Sung(string text, List<string> heard) : PlayedClip
        {
            /// <summary>
            /// A time of 0 means the playhead came over the clip's start. Starting at 0.75 in a
            /// clip placed at 0.5 gives 0.25, written as 0.3.
            /// </summary>
            public override void Entered(float time) => heard.Add(time == 0 ? text : $"{text} from {time:0.0}");
            public override void Left() => heard.Add($"-{text}");
        }
    }

    public sealed class Listener : Component
    {
        public List<string> Heard { get; set; } = [];
        public void Say(string text) => Heard.Add(text);
    }

    /// <summary>Sends the playhead back to the start once, when it has left the first clip.</summary>
    public sealed class Back : TimelineTrack
    {
        public int Times { get; set; }

        public override TrackMixer CreateTrackMixer(TimelinePlayer player) => new Mixer(player, Times);

        private sealed class Mixer(TimelinePlayer player, int left) : TrackMixer
        {
            private bool wasInside;

            public override void ProcessFrame(IReadOnlyList<PlayedClip> clips, ReadOnlySpan<float> weights)
            {
                // The count goes down only on a frame that has just left the clip, since the
                // earlier conditions cut the test short; wasInside is then false until the clip is
                // entered again. With times at 2 the clip is heard three times.
                if (weights[0] == 0 && wasInside && left-- > 0)
                    player.Time = 0;
                wasInside = weights[0] > 0;
            }
        }
    }

    private TimelinePlayer Make(string markup)
    {
        Run.Assets.Add("Show", Markup.Read(markup, "Show.xml"));
        var player = new SceneObject("player").Add<TimelinePlayer>();
        player.Timeline = Run.Assets.Find<Timeline>("Show");
        player.Stopped.Subscribe(_ => heard.Add("stopped"));
        return player;
    }

    /// <summary>
    /// The condition holds in any case, as heard is never null; it only carries the assignment of
    /// the shared list.
    /// </summary>
    private Listener Listen() => new SceneObject("listener").Add<Listener>() is var listener && (listener.Heard = heard) is not null ? listener : null!;

    [Fact]
    public void Clips_come_and_go_in_time_and_the_end_is_told_once()
    {
        var player = Make($"""
            <timeline>
              <track name="song"><clip class="{Here}Note" at="0" length="0.5" text="do"/><clip class="{Here}Note" at="0.5" length="0.5" text="re"/></track>
            </timeline>
            """);
        player.Bind(player.Timeline!.Find("song")!, Listen());
        player.Play();
        Assert.Equal(["do"], heard);
        run.Frames(16);
        Assert.Equal(["do", "-do", "re"], heard);
        run.Frames(60);
        Assert.Equal(["do", "-do", "re", "-re", "stopped"], heard);
        Assert.False(player.IsPlaying);

        // From the midst it starts in the midst; a hurried game passes over whole clips, and none is lost.
        heard.Clear();
        player.Time = 0.75f;
        player.Play();
        player.Stop();
        player.Time = 0;
        player.Play();
        // Each frame of 1/30 s now covers about 0.67 s, more than a clip's length, yet both clips
        // must still report their coming and going.
        Run.Clock.Scale = 20;
        run.Frames(5);
        Assert.Equal(["re from 0.3", "-re", "stopped", "do", "-do", "re", "-re", "stopped"], heard);
        Assert.Empty(log);
    }

    [Fact]
    public void A_track_of_the_programs_own_sees_every_frame_and_moves_the_playhead()
    {
        var player = Make($"""<timeline><track class="{Here}Back" times="2"><clip class="{Here}Note" at="0" length="0.5" text="la"/></track></timeline>""");
        player.Bind(player.Timeline!.Tracks[0], Listen());
        player.Play();
        run.Frames(100);
        Assert.Equal(["la", "-la", "la", "-la", "la", "-la", "stopped"], heard);
    }

    [Fact]
    public void What_is_bound_moves_and_what_is_muted_or_not_bound_stands_still()
    {
        var player = Make("""
            <timeline>
              <group name="actors">
                <animator name="a"><clip at="0.1" length="0.5"><animate move="0 0 0, 0.5 100 0 linear"/><call at="0.2" method="Say now"/></clip></animator>
                <animator name="b"><clip><animate move="0 0 0, 0.5 100 0 linear"/></clip></animator>
              </group>
            </timeline>
            """);
        var actors = Array.ConvertAll(["a", "b"], name =>
        {
            // Listener and Animator share one object, which is how the clip's call reaches Say.
            var actor = Listen().Object.Add<Animator>();
            player.Bind(player.Timeline!.Find("actors")!.Find(name)!, actor);
            return actor;
        });
        player.Mute(player.Timeline!.Find("actors")!.Find("b")!, true);
        player.Play();
        run.Frames(30);
        Assert.Equal((100, 0), (actors[0].Place.OffsetX, actors[1].Place.OffsetX));
        Assert.Equal(["now", "stopped"], heard);
    }

    [Fact]
    public void An_effect_runs_where_the_player_says_and_only_during_its_clip()
    {
        Run.Assets.Add("Hearts", Markup.Read("<object/>", "Hearts.xml"));
        var player = Make("""<timeline length="2"><effect><clip at="0.5" length="0.5" effect="Hearts"/></effect></timeline>""");
        var girl = new SceneObject("girl");
        player.Supply(((EffectClip)player.Timeline!.Tracks[0].Clips[0]).On, girl);
        player.Play();
        var counts = new List<int>();
        for (var i = 0; i < 3; i++)
        {
            // Counted before the frames run: at 0 s, about 0.67 s and about 1.33 s, so before,
            // during and after the clip from 0.5 to 1 s.
            counts.Add(girl.Children.Count);
            run.Frames(20);
        }
        Assert.Equal([0, 1, 0], counts);
    }

    [Fact]
    public void Nobody_waits_for_a_player_that_can_not_play()
    {
        var player = new SceneObject("player").Add<TimelinePlayer>();
        player.Stopped.Subscribe(_ => heard.Add("stopped"));
        player.Play();
        run.Frames(2);
        Assert.Equal(["stopped"], heard);
        Assert.Contains("no timeline", Assert.Single(log));

        player = Make("""<timeline length="5"/>""");
        player.Play();
        run.Frames(2);
        // The timeline of 5 s has barely begun, so the second "stopped" comes from the switching
        // off, at once and without another frame.
        player.Object.Active = false;
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void Mistakes_name_their_line()
    {
        Make("""
            <timeline>
              <figure><clip at="1" dance="x"/></figure>
              <track class="Nothing"/>
              <group><clip/></group>
            </timeline>
            """);
        // The first ten characters hold file and line, such as Show.xml:2. Sorting makes the order
        // of the complaints irrelevant. Make alone brings them out, as nothing is played.
        Assert.Equal(["Show.xml:2", "Show.xml:3", "Show.xml:4"], log.Select(static line => line[..10]).Order());
    }
}
