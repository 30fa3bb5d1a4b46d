/*
 * Checks how a Figure plays motions on a skeleton: where its bones stand, how motions queue, mix
 * and add up, and that a skeleton survives being written to a file. Make builds a figure with two
 * bones and two views, and motions are called by view and name, as in "R_go". Tests play or queue
 * a motion, let frames of a thirtieth of a second pass and compare rounded bone places.
 */
using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Skeletons;

public sealed class FigureTests : IDisposable
{
    private readonly Run run = new();
    private readonly List<string> log = [];

    public FigureTests() => Run.Log.Printer = line => log.Add(line.Text);

    public void Dispose() => run.Dispose();

    /// <summary>
    /// In "go" the body moves 100 to the right within a second while turned by 90 degrees, so its x
    /// in the tests is simply the time times 100. "nod" lifts the head by 7, and "stand" moves
    /// nothing.
    /// </summary>
    private const string Motions = """
        <motions>
          <view name="L" mirrored="true"/> <view name="R"/>
          <motion name="stand"/>
          <motion name="go" length="1"> <bone of="body" x="0 0, 1 100 linear" turn="90"/> <show hat="none, 0.5 high"/> </motion>
          <motion name="nod" length="0.5"> <bone of="head" y="7"/> </motion>
        </motions>
        """;

    /// <summary>
    /// The number after a bone's name is its parent, -1 for none: the head hangs on the body.
    /// Offsets count downwards and the figure's places upwards, so the resting head stands at 50 +
    /// 20 = 70.
    /// </summary>
    private static Figure Make()
    {
        SKPoint[] corners = [new(0, 0), new(10, 0), new(10, -10), new(0, -10)];
        SkeletonDrawing Box(string name, uint color) => new(name, [new SkeletonShape("MLLLZ", corners, new CharacterPaint(color))]);
        SkeletonView View(string name) => new(name,
            [new("body", -1, new Vector2(0, -50)), new("head", 0, new Vector2(0, -20))],
            [new("hat", 1, [Box("none", 0), Box("high", 0xFFFF0000)]), new("", 0, [Box("", 0xFF00FF00)])]);
        Run.Assets.Add("Motions", Markup.Read(Motions, "Motions.xml"));
        var figure = new SceneObject("figure").Add<Figure>();
        figure.Canvas.Space = CanvasSpace.World;
        figure.Skeleton = new Skeleton([View("L"), View("R")]);
        figure.Motions = Run.Assets.Find<SkeletonMotions>("Motions");
        figure.Motion = "R_stand";
        return figure;
    }

    /// <summary>
    /// Rounds, so that small errors from turning don't matter.
    /// </summary>
    private static (float X, float Y) Where(Figure figure, string bone) =>
        figure.PlaceOf(bone) is var place ? (MathF.Round(place.X), MathF.Round(place.Y)) : default;

    [Fact]
    public void Bones_are_told_in_the_figures_own_space_from_both_sides()
    {
        var figure = Make();
        Assert.Equal((0, 70), Where(figure, "head"));
        var play = figure.Play("R_go", mix: 0);
        // Half a second: the body is at 50, and the quarter turn lays the head's 20 to the left,
        // at 30.
        run.Frames(15);
        // The body has turned by a quarter to the left and taken the head along.
        Assert.Equal((50, 50), Where(figure, "body"));
        Assert.Equal((30, 50), Where(figure, "head"));
        figure.Mirrored = true;
        Assert.Equal((-30, 50), Where(figure, "head"));
        figure.Mirrored = false;
        figure.Play("L_go", mix: 0).Time = 0.5f;
        // Play puts the figure at the motion's beginning at once, but a Time set afterwards shows
        // with the next frame. That gives 0.5 + 1/30 seconds, or 53, negative because the view L
        // is mirrored.
        Assert.Equal((0, 50), Where(figure, "body"));
        run.Frames(1);
        Assert.Equal((-53, 50), Where(figure, "body"));
        // A motion replaced halfway was not played through.
        Assert.False(play.IsComplete);
    }

    [Fact]
    public void Motions_follow_each_other_mix_and_say_when_they_were_played_through()
    {
        var figure = Make();
        var go = figure.Play("R_go", loop: true, mix: 0);
        // Queued behind a loop, it waits for the end of the current round: not yet after 29
        // frames, but after 31.
        var nod = figure.Queue("R_nod", mix: 0);
        var last = figure.Queue("R_stand", loop: true, mix: 0.2f);
        run.Frames(29);
        Assert.False(go.IsComplete);
        run.Frames(2);
        Assert.True(go.IsComplete);
        Assert.Same(nod, figure.Playing());
        Assert.Equal((0, 77), Where(figure, "head"));
        // The nod ends 15 frames after its start, at frame 45. Now, at 48, the mixing of 0.2
        // seconds, or six frames, is half done, so the head is between 77 and 70.
        run.Frames(17);
        // On its way back from the nod.
        Assert.Same(last, figure.Playing());
        Assert.InRange(figure.PlaceOf("head").Y, 70.5f, 76.5f);
        run.Frames(10);
        Assert.Equal((0, 70), Where(figure, "head"));

        // One long step leads through all motions.
        Run.Clock.Scale = 20;
        figure.Play("R_nod");
        figure.Queue("R_nod");
        var end = figure.Queue("R_go");
        // The two nods take one second together, and three frames at this scale stand for up to
        // two. The last motion stays the one playing.
        run.Frames(3);
        Assert.Same(end, figure.Playing());

        Run.Clock.Scale = 1;
        var still = figure.Play("R_go", mix: 0);
        (still.Time, still.Speed) = (0.3f, 0);
        // At speed 0 the time stays at 0.3 however many frames pass, which holds the body at 30.
        run.Frames(30);
        Assert.Equal((30, 50), Where(figure, "body"));
    }

    [Fact]
    public void A_higher_track_adds_to_what_the_lower_one_does()
    {
        var figure = Make();
        // Held at its beginning, the body stands at 0 but is already turned, so the head lies 20
        // to its left.
        figure.Play("R_go", mix: 0).Speed = 0;
        figure.Play("R_nod", loop: true, track: 1, mix: 0);
        run.Frames(1);
        // The nod's 7 is added in the turned space of the body and so goes to the left as well: 20
        // + 7.
        Assert.Equal((-27, 50), Where(figure, "head"));
        // Without mixing, the track's share is gone at once, before another frame.
        figure.Clear(1, mix: 0);
        Assert.Equal((-20, 50), Where(figure, "head"));
    }

    [Fact]
    public void An_unknown_motion_is_logged_and_over_at_once()
    {
        // Play returns an object even for an unknown name, so callers waiting for its end aren't
        // left hanging.
        var play = Make().Play("R_fly");
        run.Frames(1);
        Assert.True(play.IsComplete);
        Assert.Contains("R_fly", Assert.Single(log));
    }

    [Fact]
    public void A_skeleton_comes_out_of_its_file_as_it_went_in()
    {
        var skeleton = Make().Skeleton!;
        var file = new MemoryStream();
        SkeletonFile.Write(skeleton, file);
        // Reads from a new stream over the bytes, which begins at the start and doesn't depend on
        // the state Write left the first one in.
        var read = SkeletonFile.Read(new MemoryStream(file.ToArray()));
        Assert.Equal(skeleton.Views.Select(static view => view.Bones), read.Views.Select(static view => view.Bones));
        // Bones are compared as values, shapes and paints by the pixels they draw.
        using var expected = Draw(skeleton);
        using var actual = Draw(read);
        Assert.Equal(expected.Bytes, actual.Bytes);
        // Makes sure something was drawn; two empty pictures would be equal too.
        Assert.Contains(new SKColor(0xFF00FF00), expected.Pixels);

        static SKBitmap Draw(Skeleton skeleton)
        {
            var picture = new SKBitmap(100, 100);
            using var canvas = new SKCanvas(picture);
            canvas.Translate(50, 90);
            var pose = new FigurePose(skeleton);
            // No motions, so the skeleton is drawn at rest.
            pose.Take([], 0);
            pose.Draw(canvas);
            return picture;
        }
    }
}
