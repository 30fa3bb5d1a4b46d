/*
 * Plays animations written as markup on a small scene and checks poses, calls, ends of states,
 * layers and blends. Load builds the animation and gives it to the animator, Play starts a state,
 * and Frames moves it on by a thirtieth of a second per frame, so 3 frames are 0.1 s. The Diary
 * beside the animator is the target for fields and methods the markup names, and the printer
 * collects the log's text for the tests about mistakes.
 */
using System.Numerics;
using R3;
using Xunit;

namespace Engine.Tests.Motion;

public sealed class AnimatorTests : IDisposable
{
    private readonly Run run = new();
    private readonly List<string> log = [];
    private readonly Animator animator;
    private readonly Diary diary;

    public AnimatorTests()
    {
        Run.Log.Printer = line => log.Add(line.Text);
        var root = new SceneObject("root");
        root.Add<Group>();
        diary = root.Add<Diary>();
        new SceneObject("panel") { Parent = root }.Add<Image>();
        animator = root.Add<Animator>();
    }

    public void Dispose() => run.Dispose();

    private SceneObject Panel => animator.Object.Child("panel")!;

    /// <summary>
    /// Its private fields are reached from the markup by name, param.Count even through an object
    /// inside it. In a call such as "Note a", the word after the method becomes its argument.
    /// </summary>
    public sealed class Diary : Component
    {
        public readonly List<string> Lines = [];
        [Authored] private float level;
        [Authored] private Settings param = new();

        public (float Level, int Count) Values => (level, param.Count);
        public void Note(string word) => Lines.Add(word);
        /// <summary>
        /// Plays another state from inside a call, while the animator is still working through the
        /// calls of the current one.
        /// </summary>
        public void Show(string state) => Get<Animator>()!.Play(state);
    }

    public sealed class Settings
    {
        public int Count;
    }

    private void Load(string states) => animator.Animation = Build("Test", $"<animation>{states}</animation>") as Animation;

    /// <summary>
    /// The path gets ".xml" for the reader, and this is the name that messages about mistakes begin
    /// with.
    /// </summary>
    private static Asset Build(string path, string text)
    {
        Run.Assets.Add(path, Markup.Read(text, path + ".xml"));
        return Run.Assets.Find(typeof(Asset), path)!;
    }

    /// <summary>
    /// The list goes on filling after the return. Empty means still waiting, a name and "." mean an
    /// end that was reported, and "." alone means that the stream completed without one.
    /// </summary>
    private List<string> WaitFor(string? state)
    {
        var seen = new List<string>();
        animator.EndOf(state).Subscribe(end => seen.Add(end.Name), _ => seen.Add("."));
        return seen;
    }

    [Fact]
    public void A_state_moves_whatever_it_names()
    {
        Load("""
            <state name="In">
              <animate alpha="0 0, 0.2 1 linear" level="0 1, 0.2 3 linear" param.Count="0 0, 0.2 10 linear"/>
              <animate of="panel" move="0 -80 0, 0.2 0 0 linear" color="0 #FF0000, 0.2 #0000FF linear" fillAmount="0 0, 0.1 1 step"
                       active="0 false, 0.1 true" size="0 10 20"/>
            </state>
            """);
        Panel.Place.Offset = new Vector2(30, 5);
        animator.Play("In");
        Assert.False(Panel.Active);
        // Play sets the pose of time 0 at once, without a frame. A move is added to the place the
        // panel had: 30 - 80 = -50.
        Assert.Equal(new Vector2(-50, 5), Panel.Place.Offset);
        run.Frames(3);
        Assert.Empty(log);
        Assert.True(Panel.Active);
        // After 0.1 of 0.2 s half of the way is left, 30 - 40. The other linear values are halfway
        // as well, while the steps at 0.1 have just been taken.
        Assert.Equal(-10, Panel.Place.OffsetX, 3);
        Assert.Equal(new Vector2(10, 20), Panel.Place.Size);
        Assert.Equal(2, diary.Values.Level, 3);
        Assert.Equal(5, diary.Values.Count);
        Assert.Equal(0.5f, animator.Get<Group>()!.Alpha, 3);
        var image = Panel.Get<Image>()!;
        Assert.Equal(1, image.FillAmount);
        Assert.Equal(0.5f, image.Color.R, 3);
        // Put somewhere else meanwhile, the panel ends there.
        Panel.Place.Offset = new Vector2(200, 0);
        run.Frames(3);
        // The new place counts as the one the move leads to. The 40 that were still missing are
        // not added to it.
        Assert.Equal(new Vector2(200, 0), Panel.Place.Offset);
    }

    [Fact]
    public void Calls_come_once_in_their_order_and_not_from_what_was_skipped()
    {
        Load("""
            <state name="In" length="0.2" then="Loop">
              <call at="0" method="Note a"/><call at="0.1" method="Note b"/><call at="0.1" method="Note c"/><call method="Note d"/>
            </state>
            <state name="Loop" loop="true" length="0.1"><call at="0.05" method="Note x"/></state>
            """);
        animator.Play("In");
        Run.Clock.Scale = 20;
        // One single step of 0.42 s inside the animation. The call without a time comes at the
        // end, at 0.2; the loop then calls at 0.25 and 0.35, and 0.45 is not reached.
        run.Step(0.42 / 20);
        Assert.Equal("a b c d x x", string.Join(' ', diary.Lines));
        Assert.Equal("Loop", animator.State().Name);

        Run.Clock.Scale = 1;
        diary.Lines.Clear();
        // The start is a share of the length, so 0.6 is 0.12 s: a, b and c lie before it and stay
        // silent. Starting at 1 still makes the call at the end.
        animator.Play("In", at: 0.6f);
        run.Frames(1);
        animator.Play("In", at: 1);
        run.Frames(1);
        Assert.Equal("d", string.Join(' ', diary.Lines));
    }

    [Fact]
    public void A_call_that_plays_something_else_cuts_off_the_rest()
    {
        Load("""
            <state name="In" length="0.3"><call at="0.1" method="Show Out"/><call at="0.1" method="Note never"/></state>
            <state name="Out" length="0.1"/>
            """);
        animator.Play("In");
        run.Frames(30);
        // Both calls are due at 0.1, but the first replaces the state, so the second is dropped.
        Assert.Empty(diary.Lines);
        Assert.Equal("Out", animator.State().Name);
        // Time counts in lengths of the state and runs on past 1 when nothing follows.
        Assert.True(animator.State().Time > 1);
    }

    [Fact]
    public void The_end_of_a_state_is_reported_once()
    {
        Load("<state name='In' length='0.3' then='Idle'/><state name='Idle' loop='true' length='1'/><state name='Flash' on='Flash' length='0.2'/>");
        animator.Play("In");
        var (named, any, later) = (WaitFor("In"), WaitFor(null), WaitFor("Flash"));
        run.Frames(8);
        // 0.3 s are 9 frames, so the eighth is still too early. The end then names the state that
        // comes next.
        Assert.Empty(named);
        run.Frames(1);
        Assert.Equal(["Idle", "."], named);
        Assert.Equal(["Idle", "."], any);

        // A trigger takes effect before the old state could end the wait.
        run.Frames(60);
        animator.Trigger("Flash");
        var flash = WaitFor(null);
        run.Frames(5);
        Assert.Empty(flash);
        run.Frames(1);
        // Flash lasts 6 frames and has nothing after it, so the end names Flash itself. The wait
        // for it that began long before hears the same.
        Assert.Equal(["Flash", "."], flash);
        Assert.Equal(["Flash", "."], later);

        animator.Play("In");
        var cut = WaitFor("In");
        run.Frames(6);
        animator.Play("In");
        run.Frames(6);
        // Twelve frames are more than the 9 of the state, but playing it again started it anew,
        // and that is no end.
        Assert.Empty(cut);
        animator.Play("Idle");
        run.Frames(1);
        // Leaving for another state does end the wait, in the next frame.
        Assert.Equal(["Idle", "."], cut);
    }

    [Fact]
    public void Nobody_waits_for_what_can_not_end()
    {
        Load("<state name='In' length='0.3'/>");
        // An unknown name, and then no playing state at all: both streams complete at once instead
        // of leaving their listeners waiting.
        Assert.Single(WaitFor("Inn"), ".");
        Assert.Single(WaitFor(null), ".");
        animator.Play("In");
        var seen = WaitFor("In");
        animator.Object.Active = false;
        // Hiding the object ends the wait that was under way, and it does so at once.
        Assert.Equal(["In", "."], seen);
        animator.Play("In");
        Assert.Single(WaitFor("In"), ".");
        Assert.Contains(log, static line => line.Contains("no state 'Inn'"));
        Assert.Contains(log, static line => line.Contains("not active"));

        animator.Object.Active = true;
        var silent = WaitFor("In");
        animator.Object.Destroy();
        run.Frames(30);
        // Destroying is different from hiding: neither a name nor the completion arrives.
        Assert.Empty(silent);
    }

    [Fact]
    public void At_speed_0_a_state_is_a_table_of_poses()
    {
        Load("<state name='Scroll'><animate of='panel' move='0 0 0, 1 0 100 linear'/></state>");
        animator.Speed = 0;
        // The places go back and forth on purpose, as each Play has to set its pose without regard
        // to the last one. The two frames would show any movement of its own.
        foreach (var place in (float[])[0.3f, 0.9f, 0.1f])
        {
            // A state outside any layer element is also found under the name "Base Layer".
            animator.Play("Base Layer.Scroll", at: place);
            run.Frames(2);
            Assert.Equal(place * 100, Panel.Place.OffsetY, 3);
        }
    }

    [Fact]
    public void Layers_find_their_way_back()
    {
        Load("""
            <layer name="Body" start="From">
              <state name="From" length="0.1" then="To"/>
              <state name="To" then="Loop"><animate of="panel" turn="0 0, 2 90 linear"/></state>
              <state name="Loop" loop="true" length="1"/>
            </layer>
            <layer name="Face"><state name="To" length="1"/></layer>
            """);
        run.Frames(4);
        Assert.Equal("To", animator.State().Name);
        // Both layers have a state called To, and the prefix says which is meant. The first layer
        // goes on with its own.
        animator.Play("Face.To", at: 0.25f);
        run.Frames(15);
        var before = animator.States;
        var angle = Panel.Place.Angle;
        animator.Play("Loop");
        run.Frames(3);
        // Puts both layers back to the states and times they were saved with, after the first has
        // been somewhere else.
        animator.States = before;
        Assert.Equal(before, animator.States);
        run.Frames(6);
        // 90 degrees in 2 s are 45 a second, or 9 in 6 frames, counted from the saved angle.
        Assert.Equal(angle + 9, Panel.Place.Angle, 3);
    }

    [Fact]
    public void A_blended_state_sets_off_from_where_things_stand()
    {
        Load("""
            <state name="A"><animate of="panel" move="0 0 0, 1 100 0 linear"/></state>
            <state name="B" blend="0.2" length="1"><animate of="panel" move="0 0 50"/></state>
            """);
        animator.Play("A");
        run.Frames(15);
        animator.Play("B");
        // Starting B moves nothing yet; the blend begins at the 50 that A had reached after half a
        // second.
        Assert.Equal(new Vector2(50, 0), Panel.Place.Offset);
        run.Frames(3);
        // After half of the blend a quarter of the old place is left, 50 / 4 = 12.5, so it has run
        // ahead of a linear one.
        Assert.Equal(12.5f, Panel.Place.OffsetX, 3);
        Assert.Equal(37.5f, Panel.Place.OffsetY, 3);
        run.Frames(3);
        Assert.Equal(new Vector2(0, 50), Panel.Place.Offset);
    }

    [Fact]
    public void Switched_off_it_freezes_and_hidden_it_starts_anew()
    {
        Load("<state name='Idle' length='1'/>");
        // Replaces the animation just loaded. It names a start, so Pop plays without a call of
        // Play.
        animator.Animation = (Animation)Build("Start", "<animation start='Pop'><state name='Pop' length='1'/></animation>");
        run.Frames(15);
        animator.Enabled = false;
        run.Frames(30);
        animator.Enabled = true;
        // 15 frames of a state of 1 s, and none of the 30 that passed while the animator was off.
        Assert.Equal(0.5f, animator.State().Time, 3);
        animator.Object.Active = false;
        animator.Object.Active = true;
        Assert.Equal(0, animator.State().Time);
    }

    [Fact]
    public void Mistakes_are_told_with_file_and_line()
    {
        Build("Motion/Bad", """
            <animation start="Nowhere">
              <state name="In" then="Out" speed="2"/>
              <state name="Next"><animate alpha="0, 0.3 1"/><move/></state>
              <state name="Late"><animate of="panle" alpha="0 1"/><animate glow="0 1"/><animate of="panel" color="0 reddish"/><call method="Sing"/></state>
            </animation>
            """);
        // Nothing is played or made from the template here, so the mistakes have to be found while
        // the assets are built. It has a panel, hence the complaint about "panle" alone.
        Build("Screen", "<object><with class='Animator' animation='Motion/Bad'/><image name='panel'/></object>");
        string[] expected =
        [
            "Motion/Bad.xml:1: no state 'Nowhere'", "Motion/Bad.xml:2: no state 'Out'", "Motion/Bad.xml:2: no attribute 'speed'",
            "Motion/Bad.xml:3: alpha=\"0, 0.3 1\" should be times", "Motion/Bad.xml:3: expected animate or call here, not 'move'",
            "Motion/Bad.xml:4: no object 'panle'", "Motion/Bad.xml:4: no property 'glow'",
            "Motion/Bad.xml:4: the values of color should each be a colour", "Motion/Bad.xml:4: no method 'Sing'",
        ];
        foreach (var start in expected)
            Assert.Contains(log, line => line.StartsWith(start));
        // With the search above, the equal count shows that there are no further messages and no
        // repeated ones.
        Assert.Equal(expected.Length, log.Count);
    }
}
