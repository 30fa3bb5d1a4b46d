/*
 * Plays a timeline of four seconds with three jump clips and checks when a label is asked for and
 * where the answer leads. The constructor builds timeline and player; a test may then install a
 * callback through Answer, plays, and steps the frames by hand, about thirty to a second.
 */
using BRIO;
using Engine;
using Xunit;

namespace Game.Tests.Presentation;

public sealed class JumpTrackTests : IDisposable
{
    private readonly Run run = new();
    private readonly List<string> log = [];
    private readonly List<string> asked = [];
    private readonly TimelinePlayer player;

    public JumpTrackTests()
    {
        // Log and Assets are reached through the type Run, so they are set up after the field run
        // has been created.
        Run.Log.Printer = line => log.Add(line.Text);
        Run.Assets.Add("Turn", Markup.Read("""
            <timeline length="4">
              <track name="Jump Track" class="BRIO.JumpTrack">
                <clip class="BRIO.JumpClip" at="0" length="1"/>
                <clip class="BRIO.JumpClip" at="2" length="0.5" markerLabel="X"/>
                <clip class="BRIO.JumpClip" at="3" length="1" markerLabel="X"/>
              </track>
            </timeline>
            """, "Turn.xml"));
        player = new SceneObject("player").Add<TimelinePlayer>();
        player.Timeline = Run.Assets.Find<Timeline>("Turn");
    }

    public void Dispose() => run.Dispose();

    private void Answer(Func<string, string> answer) => player.GetOrAdd<TimelineJumpController>().onProcessJump = label =>
    {
        // Noted before answering, so asked.Count already includes the present question: it is 1 at
        // the first.
        asked.Add(label);
        return answer(label);
    };

    [Fact]
    public void Every_label_is_there_once_and_asked_for_until_an_answer_names_one()
    {
        // Five empty answers and the unknown "nowhere" lead to another question. The sixth jumps
        // to 0, the eighth to the clip at 3.
        Answer(_ => asked.Count switch { < 6 => "", 6 => "Label", 7 => "nowhere", 8 => "X (1)", _ => "" });
        player.Play();
        // A clip without a label is called "Label", and a second "X" becomes "X (1)".
        Assert.Equal(["Label", "X", "X (1)"], ((JumpTrack)player.Timeline!.Find("Jump Track")!).lavelList);
        run.Frames(30);
        Assert.Equal(["Label"], asked);
        run.Frames(5);
        // The sixth answer leads back to the start, where nobody is asked.
        Assert.Equal(6, asked.Count);
        Assert.Equal(0, player.Time, 0.001f);
        run.Frames(31);
        Assert.Equal(8, asked.Count);
        Assert.Equal(3, player.Time, 0.05f);
        run.Frames(32);
        Assert.False(player.IsPlaying);
        Assert.All(asked[..8], static label => Assert.Equal("Label", label));
    }

    [Fact]
    public void Without_a_controller_it_runs_on_and_says_so_once()
    {
        player.Play();
        // A little more than the four seconds of the timeline; it passes all three clips but logs
        // a single line.
        run.Frames(125);
        Assert.False(player.IsPlaying);
        Assert.Equal("TimelineJumpController is not found!", Assert.Single(log));
    }
}
