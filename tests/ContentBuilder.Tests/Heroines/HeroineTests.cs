/*
 * Builds the heroines from the real content and draws them at 60 by 90 pixels, to see that
 * outlines, motions, expressions and costumes differ enough and that feet and hair stay where they
 * belong. Draw makes each picture and AssertAllDiffer compares them pair by pair, byte by byte.
 * The tests that spoil a file or pack a bundle work on a folder from CopyOfTheFirst, which they
 * must delete themselves, so the content stays untouched.
 */
using System.IO.Compression;
using ContentBuilder.Heroines;
using Engine;
using SkiaSharp;
using Xunit;

namespace ContentBuilder.Tests.Heroines;

/// <summary>Looks at the heroines that the game comes with, small and filled in black, as one sees them from afar.</summary>
public sealed class HeroineTests
{
    private const int Width = 60, Height = 90;

    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
    /// <summary>
    /// Static fields are set from top to bottom, so this must stay below Content.
    /// </summary>
    private static readonly Heroine[] All = new Studio(Path.Combine(Content, "Heroines")).Heroines();

    [Fact]
    public void Nobody_is_taken_for_another_by_her_outline()
    {
        var heroines = All.Where(static heroine => heroine.Id <= 16).ToArray();
        // Without this count the test would also pass on an empty list, which has no pairs to
        // compare.
        Assert.Equal(16, heroines.Length);
        AssertAllDiffer([.. heroines.Select(static heroine => ($"heroine {heroine.Id}", Outline(heroine.Build(1), 1, 1)))], 150);
    }

    [Fact]
    public void Every_motion_and_expression_is_there_and_looks_like_no_other()
    {
        var model = All[0].Build(1);
        // Place 0 is not counted in either list; the numbers that the tests pass on start at 1.
        Assert.Equal((32, 17), (model.Motions.Count - 1, model.Expressions.Count - 1));
        var loops = model.Motions.Skip(1).SelectMany(static motion => (CharacterClip?[])[motion!.CenterLoop, motion.LeftLoop, motion.RightLoop]);
        Assert.DoesNotContain(null, loops);
        AssertAllDiffer([.. Enumerable.Range(1, 32).Select(i => (model.Motions[i]!.Name, Picture(model, i, 1, 210, 0)))], 120);
        // All the faces are drawn in motion 1, so that only the expression differs. The lower edge
        // lies 150 design pixels below eye level; at a scale of 30 / 60 these are 75 of the 90
        // rows.
        AssertAllDiffer([.. Enumerable.Range(1, 17).Select(i => (model.Expressions[i]!.Name, Picture(model, 1, i, 60, -model.EyeLevel + 150)))], 200);
    }

    /// <summary>
    /// Each row gives a motion, a parameter and the value it is pushed to. The last one leaves the
    /// parameter at 0, so there the motion alone must keep the feet in place.
    /// </summary>
    [Theory]
    [InlineData(25, CharacterParameter.BodyX, 20)]
    [InlineData(25, CharacterParameter.BodyY, 20)]
    [InlineData(24, CharacterParameter.BodyX, 0)]
    public void Her_feet_stay_on_their_place_while_she_sways_bounces_and_bows(int motion, CharacterParameter way, float far)
    {
        const int Soles = 24;
        var model = All[3].Build(1);
        // Grey takes one byte a pixel, so the last 60 * 24 = 1440 bytes are the lowest 24 rows. At
        // a scale of 30 / 75 = 0.4 they show 60 design pixels.
        byte[] Feet(int motion, float far) => Draw(model, motion, 1, 75, 390, SKColorType.Gray8, (way, far))[^(Width * Soles)..];
        // Compared with motion 1 at rest. Up to 10 of the 1440 pixels may change strongly, which
        // leaves room for soft edges.
        Assert.InRange(Feet(1, 0).Zip(Feet(motion, far)).Count(static pixels => Math.Abs(pixels.First - pixels.Second) > 50), 0, 10);
    }

    [Fact]
    public void However_she_turns_and_leans_no_hair_falls_over_her_mouth()
    {
        // Three turns by two leanings make six poses for each heroine, and a failure lists the Id
        // with the pose.
        var covered = from heroine in All from yaw in (float[])[-1.3f, 0, 1.3f] from roll in (float[])[-16, 16]
            where IsMouthCovered(heroine.Build(1), yaw, roll) select (heroine.Id, yaw, roll);
        Assert.Empty(covered);

        static bool IsMouthCovered(CharacterModel model, float yaw, float roll)
        {
            // The mouth is opened and widened, so that its outline reaches far. The parameters
            // must be set before Evaluate, and the outlines read after it.
            using var figure = new CharacterFigure(model)
            {
                [CharacterParameter.HeadYaw] = yaw, [CharacterParameter.HeadRoll] = roll,
                [CharacterParameter.MouthOpen] = 1, [CharacterParameter.MouthWidth] = 1,
            };
            figure.Evaluate(0);
            var mouth = figure.OutlineOf(Array.FindIndex(model.Shapes, static shape => shape.Name == "mouth"))!;
            // Filled hair on the head layer is what counts; strands drawn as strokes may cross the
            // mouth. A shape without an outline is passed over. Hair covers the mouth as soon as
            // one point of the mouth's outline lies inside it.
            return Enumerable.Range(0, model.Shapes.Length)
                .Where(i => model.Shapes[i] is { Part: "hair", Layer: CharacterLayer.Head, Paint.Stroke: 0 })
                .Any(i => figure.OutlineOf(i) is { } hair && Array.Exists(mouth, point => IsInside(hair, point)));
        }
    }

    /// <summary>
    /// The comparison keeps to the order, so the costumes must also be listed from 1 to 6. Those
    /// with an Id above 16 must not have costume 3.
    /// </summary>
    [Fact]
    public void What_is_cut_for_all_or_for_a_unit_hangs_with_everybody_s_own()
    {
        // The ninth belongs to a story, and nobody owns it.
        Assert.All(All.Where(static heroine => heroine.Id <= 16), static heroine => Assert.Equal([1, 2, 3, 4, 5, 6], heroine.Costumes.Except([9])));
        Assert.All(All.Where(static heroine => heroine.Id > 16), static teacher => Assert.DoesNotContain(3, teacher.Costumes));
        // A heroine of each unit on stage, and one on each feast.
        AssertAllDiffer([.. new[] { (1, 3), (2, 3), (4, 3), (5, 3), (1, 4), (1, 5), (1, 6) }.Select(static worn =>
            ($"{worn}", Picture(All.First(heroine => heroine.Id == worn.Item1).Build(worn.Item2), 1, 1, 210, 0)))], 200);
    }

    [Fact]
    public void Everybody_has_thirty_moods_that_she_can_show() => Assert.All(All, static heroine =>
    {
        var model = heroine.Build(1);
        // Counts different names, so two moods of one name do not make up for a missing one.
        Assert.Equal(30, model.Moods.Select(static mood => mood.Name).Distinct().Count());
        Assert.All(model.Moods, mood => Assert.NotNull(model.Motions[mood.Motion]));
        Assert.All(model.Moods, mood => Assert.NotNull(model.Expressions[mood.Expression]));
    });

    [Fact]
    public void A_misspelt_look_is_told_with_file_and_line()
    {
        var folder = CopyOfTheFirst();
        try
        {
            var file = Path.Combine(folder, "content/Heroines/001.xml");
            // Replace leaves the text as it is if it finds nothing; Assert.Single would then fail
            // for want of a mistake. The word "round" stays valid, so "buton" alone is to be told.
            File.WriteAllText(file, File.ReadAllText(file).Replace("looks=\"round\"", "looks=\"round buton\""));
            var mistakes = new List<Mistake>();
            // The cache lies in the fresh folder, so nothing made earlier can stand in for the
            // spoilt file.
            HeroineModels.Make(Path.GetDirectoryName(file)!, new Cache(Path.Combine(folder, "cache")), mistakes);
            var (name, line, text) = Assert.Single(mistakes);
            Assert.Equal(("content/Heroines/001.xml", 2), (name, line));
            Assert.Contains("'buton'", text);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void She_stands_on_the_stage_by_her_path_and_a_damaged_or_missing_one_is_named()
    {
        var folder = CopyOfTheFirst();
        try
        {
            var output = Path.Combine(folder, "built");
            Assert.Empty(new Packer(Path.Combine(folder, "content"), output).Build());
            // Cuts one character in half inside its bundle. The entry closes first and then the
            // archive, which writes the zip back as it closes; both must be done before the run
            // opens the bundle.
            using (var archive = ZipFile.Open(Path.Combine(output, "live2d/001/001_002.bundle"), ZipArchiveMode.Update))
            using (var model = archive.GetEntry("Live2D/001/001_002.character")!.Open())
                model.SetLength(model.Length / 2);

            using var run = new Run(new RunOptions { ContentFolder = output });
            var (problems, isOpen) = (new List<string>(), false);
            Run.Bundles.Open("Live2D/001/001_001", () => isOpen = true, error => problems.Add(error.Message));
            Run.Bundles.Open("Live2D/001/001_002", () => isOpen = true, error => problems.Add(error.Message));
            Run.Bundles.Open("Live2D/001/001_099", () => isOpen = false, error => problems.Add(error.Message));
            // Waits for the one good bundle and for both failures, the damaged and the missing
            // one. Had the damaged one opened, there would be only one problem.
            run.Until(() => isOpen && problems.Count == 2);
            Assert.Equal("001_001", Run.Assets.Find<Template>("Live2D/001/001_001")!.Make().GetBelow<Character>()!.Model!.Name);
            Assert.All(["001_002", "001_099"], name => Assert.Contains(problems, problem => problem.Contains(name)));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Counts the edges that a ray to the right of the point crosses; an odd number means inside.
    /// In a square from 0, 0 to 10, 10 the point 5, 5 crosses the right edge alone and is inside.
    /// An empty outline holds nothing.
    /// </summary>
    private static bool IsInside(SKPoint[] outline, SKPoint point)
    {
        var isInside = false;
        for (var i = 0; i < outline.Length; i++)
        {
            // The remainder joins the last point to the first and so closes the outline.
            var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
            // The first half lets through only edges with one end above the point and one not, so
            // level edges drop out and the division never meets a zero.
            if (a.Y > point.Y != b.Y > point.Y && point.X < a.X + (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y))
                isInside = !isInside;
        }
        return isInside;
    }

    /// <summary>A folder with the first heroine alone, and all that it takes to build her.</summary>
    private static string CopyOfTheFirst()
    {
        var folder = Directory.CreateTempSubdirectory("heroines-").FullName;
        string[] shared = ["Motions.xml", "Expressions.xml", "Moods.xml", .. Directory.GetFiles(Path.Combine(Content, "Heroines/Parts"))];
        string[] files = ["Live2D/Heroine.xml", "Spine/Figure.xml", "Spine/Motions.xml", "Heroines/001.xml"];
        // The files of Parts come with their full path, and Path.Combine then drops what stands
        // before it. Both kinds thus end as a path below Content, such as Heroines/Moods.xml.
        foreach (var file in files.Concat(shared.Select(static name => Path.GetRelativePath(Content, Path.Combine(Content, "Heroines", name)))))
        {
            var copy = Path.Combine(folder, "content", file);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(Path.Combine(Content, file), copy);
        }
        return folder;
    }

    /// <summary>
    /// Names must differ within one call: the comparison of names takes each pair once and passes
    /// over pairs of equal names.
    /// </summary>
    private static void AssertAllDiffer((string Name, byte[] Picture)[] pictures, int least)
    {
        var alike = from a in pictures from b in pictures where string.CompareOrdinal(a.Name, b.Name) < 0
            let difference = a.Picture.Zip(b.Picture).Count(static pixels => Math.Abs(pixels.First - pixels.Second) > 50)
            orderby difference select (difference, a.Name, b.Name);
        // TakeWhile relies on the order by difference. It stops at the first pair that is far
        // enough apart, and a failure shows the closest pairs first.
        Assert.Empty(alike.TakeWhile(pair => pair.difference < least));
    }

    /// <summary>
    /// Alpha alone tells where something is drawn, so colours cannot help to tell two heroines
    /// apart.
    /// </summary>
    private static byte[] Outline(CharacterModel model, int motion, int expression) =>
        [.. Draw(model, motion, expression, 270, 140, SKColorType.Alpha8)];

    private static byte[] Picture(CharacterModel model, int motion, int expression, float reach, float down) =>
        Draw(model, motion, expression, reach, down, SKColorType.Gray8);

    /// <param name="reach">Design pixels from the middle to the side.</param>
    /// <param name="down">Design pixels from her thighs to the lower edge.</param>
    /// <param name="colors">Grey on white paper, or alpha alone.</param>
    private static byte[] Draw(
        CharacterModel model, int motion, int expression, float reach, float down, SKColorType colors, params (CharacterParameter, float)[] changes)
    {
        var isOpaque = colors == SKColorType.Gray8;
        using var bitmap = new SKBitmap(new SKImageInfo(Width, Height, colors, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(isOpaque ? SKColors.White : SKColors.Empty);
        // Puts the origin of the design in the middle, the given way above the lower edge. With a
        // reach of 75 and 390 down, the scale is 0.4 and the origin lies 156 pixels above the
        // lower edge, outside the picture, so only the legs show.
        canvas.Translate(Width / 2, Height);
        canvas.Scale(Width / 2 / reach);
        canvas.Translate(0, -down);
        new Portrait(model, motion, expression) { Changes = changes }.Draw(canvas);
        return bitmap.Bytes;
    }
}
