/*
 * Opens looks from the built content, each in a Run of its own, and checks what can be told
 * without comparing with stored pictures: complaints in the log, texts that are cut off, where
 * faces and buttons lie, how often the window is drawn anew, and whether two processes draw the
 * same. Most positions are compared after a change into world or pixel coordinates, because the
 * items have different parents. The Run has to exist before a look is opened in it, and it is
 * disposed at the end of each test.
 */
using System.Diagnostics;
using System.Numerics;
using BRIO;
using BRIO.Menu.Scenario;
using Engine;
using Game.Tests.Framework;
using Looks;
using Xunit;

namespace Game.Tests.Looks;

/// <summary>What <c>./brio shot</c> draws, from the built content.</summary>
public sealed class LookTests
{
    private static readonly string Root = FindRoot(AppContext.BaseDirectory);

    /// <summary>
    /// Climbs from the folder of the test's binaries until one holds the solution file. The base
    /// directory ends with a separator, so the first step may only take that off: from "/a/b/" to
    /// "/a/b", then to "/a". Above the topmost folder the name is null, and Path.Combine throws
    /// instead of searching on.
    /// </summary>
    private static string FindRoot(string folder) =>
        File.Exists(Path.Combine(folder, "Brio.slnx")) ? folder : FindRoot(Path.GetDirectoryName(folder)!);

    [Fact]
    public void Every_look_opens_without_a_complaint()
    {
        var complaints = SideBySide.Play(Look.Names(Path.Combine(Root, Look.Content)), Open);
        Assert.True(complaints.Count == 0, string.Join("\n", complaints));
    }

    /// <summary>
    /// Plays one look and reports through complain instead of asserting, so that one run of the
    /// test can list the troubles of many looks.
    /// </summary>
    private static void Open(string name, Action<string> complain)
    {
        using var run = new Run(new RunOptions { ContentFolder = Path.Combine(Root, Look.Content) });
        // Set before the look is opened, so that warnings and errors from the opening itself are
        // caught too.
        Run.Log.Printer = line =>
        {
            if (line.Kind != LogKind.Info)
                complain(line.Text);
        };
        Look.Open(run, name);
        run.Frames(30);
        // Nobody looks at the picture. It is made because drawing can log complaints of its own.
        Run.Drawing.Picture().Dispose();
        // An active animator in a state without a name is taken as not started. It is excused if
        // one of its clips doesn't loop, or if it has no animation at all, since the comparison
        // with true fails for null.
        foreach (var animator in Everything<Animator>().Where(static animator => animator.IsActive && animator.State().Name == ""))
            if (animator.Animation?.Layers.SelectMany(static layer => layer.States).All(static state => state.Clip.Loop) == true)
                complain($"nobody starts {animator.Animation.Name} on {animator.Object}");
        // The gallery shows on purpose what happens to a text without room.
        if (name != "Gallery/Texts")
            foreach (var label in Everything<Label>().Where(static label => label.Layout.Lines.ToArray().Any(static line => line.IsCut)))
                complain($"\"{label.Text}\" has no room in {label.Object}");
    }

    private static IEnumerable<T> Everything<T>() where T : class =>
        Run.Scenes.All.SelectMany(static scene => scene.RootList).SelectMany(static root => root.GetAllBelow<T>());

    /// <summary>A chin lies in the middle of a heroine's picture, or above it.</summary>
    [Theory]
    [InlineData(1000, 750)]
    [InlineData(1334, 750)]
    [InlineData(1720, 720)]
    [InlineData(900, 1600)]
    public void Answers_leave_the_faces_free_in_every_window(int width, int height)
    {
        using var run = new Run(new RunOptions { Width = width, Height = height, ContentFolder = Path.Combine(Root, Look.Content) });
        Look.Open(run, "Scenario/Choice");
        var buttons = PopupManager.Instance.Object.GetBelow<ScenarioSelectPopup>()!.Object.GetAllBelow<Button>();
        var answers = buttons.Select(static answer => On(answer, 1)).ToList();
        var chins = ScenarioManager.Instance.Heroine.Object.GetAllBelow<TextureImage>().Select(static image => On(image, 0.5f)).ToList();
        // Without this count, a missing button or heroine would leave the comparison below with
        // fewer items, and it could hold for the wrong reason.
        Assert.Equal((2, 2), (answers.Count, chins.Count));
        Assert.True(answers.Max() < chins.Min(), $"answers up to {answers.Max()}, chins at {chins.Min()}");

        // The height of a point in the item, from 0 at the start of its rectangle to 1 at the end.
        // With a rectangle from -50 and a height of 100, share 1 gives 50, the top of an answer,
        // and 0.5 gives 0, the middle of a picture.
        static float On(Component item, float share) => item.Place.ToWorld(new Vector2(0, item.Place.Rectangle.Y + share * item.Place.Size.Y)).Y;
    }

    /// <summary>Who takes no part in the lesson waits far beyond the edge.</summary>
    [Theory]
    [InlineData("LessonAction/Dancing", 4)]
    [InlineData("LessonAction/Photos", 5)]
    [InlineData("RecordingAction/Cut", 5)]
    public void On_a_stage_in_a_tall_window_all_faces_are_whole(string name, int count)
    {
        const float halfAFace = 62, beyond = 100;
        using var run = new Run(new RunOptions { Width = 900, Height = 1600, ContentFolder = Path.Combine(Root, Look.Content) });
        Look.Open(run, name);
        // Leaves out figures more than 100 pixels beyond an edge. One that is only just outside
        // stays in: with its right side at -50 it passes this filter and then fails the check for
        // whole faces.
        var faces = Everything<Figure>().Where(static figure => figure.IsActive && figure.Skeleton is not null)
            .Select(static figure => (Left: On(figure, -halfAFace), Right: On(figure, halfAFace)))
            .Where(static face => face.Right > -beyond && face.Left < Run.Screen.Width + beyond).ToList();
        Assert.Equal(count, faces.Count);
        Assert.All(faces, static face => Assert.True(face.Left >= 0 && face.Right <= Run.Screen.Width, $"{face}"));

        static float On(Figure figure, float x) => figure.Canvas.Camera!.ToPixels(figure.Place.ToWorld(new Vector2(x, 0))).X;
    }

    /// <summary>Only the header's countdowns go on, once a second: a menu that is drawn without need empties batteries.</summary>
    [Theory]
    [InlineData("Edit")]
    [InlineData("Framework/YesNo")]
    [InlineData("Gacha/Confirm")]
    [InlineData("Menu", "アイテム")]
    public void A_still_menu_is_hardly_drawn(string name, string? tapSavingPower = null)
    {
        using var run = new Run(new RunOptions { ContentFolder = Path.Combine(Root, Look.Content) });
        Look.Open(run, name);
        if (tapSavingPower is not null)
        {
            GameManager.Instance.SaveData.SetPowerSaving(true);
            new Hand(run).Tap(tapSavingPower);
        }
        using var window = new WindowPixels();
        // The first five seconds are not judged, so that what moves on opening can come to rest.
        // The same window is used for both calls. In the ten seconds after that, one drawing a
        // second makes 10, and 11 leaves room for one more.
        Draw(run, window, seconds: 5);
        Assert.InRange(Draw(run, window, seconds: 10), 0, 11);
    }

    /// <summary>Saving power, a popup dims the screen instead of blurring it.</summary>
    [Fact]
    public void Heroines_who_can_be_seen_behind_a_popup_go_on()
    {
        using var run = new Run(new RunOptions { ContentFolder = Path.Combine(Root, Look.Content) });
        Look.Open(run, "Home");
        GameManager.Instance.SaveData.SetPowerSaving(true);
        PopupManager.Instance.OpenOK("お知らせ", "レッスンの予約を受けつけました。", null);
        using var window = new WindowPixels();
        Draw(run, window, seconds: 2);
        Assert.Equal(30, Draw(run, window, seconds: 1));
    }

    /// <summary>
    /// Goes on frame by frame, 30 to the second, and counts the frames for which the window says
    /// that it drew. One second in which everything moves gives 30.
    /// </summary>
    private static int Draw(Run run, WindowPixels window, int seconds)
    {
        var count = 0;
        for (var i = 0; i < seconds * 30; i++)
        {
            run.Frames(1);
            count += window.Draw(Run.Screen.Width, Run.Screen.Height) ? 1 : 0;
        }
        return count;
    }

    [Fact]
    public void Two_processes_draw_the_same_bytes_while_everything_moves()
    {
        // The order is kept, so the first two pictures are of the same moment and the third of a
        // tenth of a second later. That one has to differ, or equal bytes would only show that
        // nothing moves.
        var pictures = new[] { "0.6", "0.6", "0.7" }.AsParallel().AsOrdered()
            .Select(static after => Shoot("Gallery/Motion", "--after", after, "--tap", "おめでとう！")).ToList();
        Assert.Equal(pictures[0], pictures[1]);
        Assert.NotEqual(pictures[0], pictures[2]);
    }

    private static byte[] Shoot(string name, params string[] options)
    {
        var file = Path.GetTempFileName();
        try
        {
            var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Looks"), [name, file, .. options]) { WorkingDirectory = Root };
            using var process = Process.Start(start)!;
            process.WaitForExit();
            // The temporary file exists, empty, before the process starts. Without this check two
            // failed shots would both give no bytes and count as equal.
            Assert.Equal(0, process.ExitCode);
            return File.ReadAllBytes(file);
        }
        finally
        {
            File.Delete(file);
        }
    }
}
