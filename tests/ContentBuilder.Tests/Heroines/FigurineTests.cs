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

    private static readonly (int Id, Skeleton Skeleton)[] All =
        [.. new Studio(Path.Combine(Content, "Heroines")).Heroines().AsParallel().AsOrdered().Select(static heroine => (heroine.Id, new Figurine(heroine, 1).Build()))];

    [Fact]
    public void They_know_every_motion_that_the_game_asks_for()
    {
        var names = from type in Enum.GetValues<SpineMotionType>()[1..] from isLeft in (bool[])[true, false] from isBack in (bool[])[true, false]
            select SpineMotionName.Get(type, isLeft, isBack);
        Assert.Equal(names.Distinct().Order(), Sheets.Motions.All.Select(static motion => motion.Name).Order());
    }

    [Fact]
    public void Whatever_a_motion_moves_or_shows_is_there_on_all_of_them()
    {
        var missing = from figure in All from view in figure.Skeleton.Views from motion in Sheets.Motions.All where motion.View == view.Name
            from lack in motion.Curves.Keys.Where(key => view.Find(key.Bone) < 0).Select(static key => key.Bone)
                // From behind there is no face to make.
                .Concat(view.Name == "03" ? [] : from show in motion.Shows from step in show.Value
                    where !view.Slots.Any(slot => slot.Name == show.Key && slot.Drawings.Any(drawing => drawing.Name == step.Drawing)) select $"{show.Key} {step.Drawing}")
            select $"{figure.Id}: {motion.Name} {lack}";
        Assert.Empty(missing.Distinct().Take(10));
    }

    [Fact]
    public void Nobody_is_taken_for_another_from_any_side()
    {
        foreach (var view in (string[])["01", "02", "03"])
        {
            var pictures = Array.ConvertAll(All, figure => (figure.Id, Picture: Draw(figure.Skeleton, $"{view}_001_wait")));
            var alike = from a in pictures from b in pictures where a.Id < b.Id
                let difference = a.Picture.Zip(b.Picture).Count(static pixels => Math.Abs(pixels.First - pixels.Second) > 40)
                where difference < 500 select $"{view}: {a.Id} and {b.Id} differ in {difference}";
            Assert.Empty(alike);
        }
    }

    [Fact]
    public void No_motion_looks_like_another()
    {
        var pictures = Sheets.Motions.All.Where(static motion => motion.View == "02").Select(motion => (motion.Name, Picture: Draw(All[0].Skeleton, motion.Name))).ToArray();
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
        canvas.Scale(60 / FigureSheets.Room.Width);
        canvas.Translate(-FigureSheets.Room.Left, -FigureSheets.Room.Top);
        Sheets.Show(skeleton, motion, 0.3f)(canvas);
        return bitmap.Bytes;
    }
}
