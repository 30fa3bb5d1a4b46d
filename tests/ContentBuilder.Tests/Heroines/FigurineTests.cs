/*
 * Checks the motions of the figurines against the names that the game asks for and against the
 * bones and drawings of each skeleton, then draws figures small to see that people and motions can
 * be told apart. The skeletons are built once and shared by the tests, which only compare names or
 * the bytes that Draw returns.
 */
using BRIO;
using ContentBuilder.Heroines;
using Engine;
using SkiaSharp;
using Xunit;

namespace ContentBuilder.Tests.Heroines;

/// <summary>The little figures of everybody, with what they can do.</summary>
public sealed class FigurineTests
{
    private static readonly string Content = Path.Combine(AppContext.BaseDirectory, "../../../../../content");
    private static readonly FigureSheets Sheets = new(Content);

    /// <summary>
    /// Needs Content, so it must stay below it: static fields are set from top to bottom. AsOrdered
    /// keeps the order of the studio in spite of the parallel work.
    /// </summary>
    private static readonly (int Id, Skeleton Skeleton)[] All =
    [
        .. new Studio(Path.Combine(Content, "Heroines")).Heroines().AsParallel().AsOrdered()
            .Select(static heroine => (heroine.Id, new Figurine(heroine, 1).Build())),
    ];

    [Fact]
    public void They_know_every_motion_that_the_game_asks_for()
    {
        // The first value of the enum is left out; each other one is asked for in four ways, left
        // or right and back or front. Several ways may share a name, hence Distinct, but a name
        // that the sheets hold twice fails the test.
        var names = from type in Enum.GetValues<SpineMotionType>()[1..] from isLeft in (bool[])[true, false] from isBack in (bool[])[true, false]
            select SpineMotionName.Get(type, isLeft, isBack);
        Assert.Equal(names.Distinct().Order(), Sheets.Motions.All.Select(static motion => motion.Name).Order());
    }

    [Fact]
    public void Whatever_a_motion_moves_or_shows_is_there_on_all_of_them()
    {
        var missing = from figure in All from view in figure.Skeleton.Views from motion in Sheets.Motions.All where motion.View == view.Name
            from lack in Lacks(view, motion) select $"{figure.Id}: {motion.Name} {lack}";
        Assert.Empty(missing.Distinct().Take(10));
    }

    private static IEnumerable<string> Lacks(SkeletonView view, SkeletonMotion motion)
    {
        bool Has(string slot, string drawing) => view.Slots.Any(one => one.Name == slot && one.Drawings.Any(look => look.Name == drawing));
        // One bone can stand in several keys, so a lack may come up more than once; the caller
        // drops the repeats.
        var bones = motion.Curves.Keys.Select(static key => key.Bone).Where(bone => view.Find(bone) < 0);
        var drawings = from show in motion.Shows from step in show.Value where !Has(show.Key, step.Drawing) select $"{show.Key} {step.Drawing}";
        // From behind there is no face to make.
        return view.Name == "03" ? bones : bones.Concat(drawings);
    }

    [Fact]
    public void Nobody_is_taken_for_another_from_any_side()
    {
        foreach (var view in (string[])["01", "02", "03"])
        {
            var pictures = Array.ConvertAll(All, figure => (figure.Id, Picture: Draw(figure.Skeleton, $"{view}_001_wait")));
            // The smaller Id goes first, so each pair is compared once. The bytes are colour
            // channels, four to a pixel: a pixel that turns from white to black counts three
            // times, and 500 is about 167 of those.
            var alike = from a in pictures from b in pictures where a.Id < b.Id
                let difference = a.Picture.Zip(b.Picture).Count(static pixels => Math.Abs(pixels.First - pixels.Second) > 40)
                where difference < 500 select $"{view}: {a.Id} and {b.Id} differ in {difference}";
            Assert.Empty(alike);
        }
    }

    [Fact]
    public void No_motion_looks_like_another()
    {
        var motions = Sheets.Motions.All.Where(static motion => motion.View == "02").Select(static motion => motion.Name);
        var pictures = motions.Select(static name => (Name: name, Picture: Draw(All[0].Skeleton, name))).ToArray();
        var alike = from a in pictures from b in pictures where string.CompareOrdinal(a.Name, b.Name) < 0
            let difference = a.Picture.Zip(b.Picture).Count(static pixels => Math.Abs(pixels.First - pixels.Second) > 40)
            where difference < 150 select $"{a.Name} and {b.Name} differ in {difference}";
        Assert.Empty(alike);
    }

    private static byte[] Draw(Skeleton skeleton, string motion)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(60, 90));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        // The later call acts first on what is drawn: the corner of Room moves to 0, 0, then its
        // width is brought to 60 pixels.
        canvas.Scale(60 / FigureSheets.Room.Width);
        canvas.Translate(-FigureSheets.Room.Left, -FigureSheets.Room.Top);
        Sheets.Show(skeleton, motion, 0.3f)(canvas);
        return bitmap.Bytes;
    }
}
