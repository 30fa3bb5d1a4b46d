/*
 * Checks how a single image is drawn: filling, borders, tint, flipping, tiling, and the effects of
 * materials. Most tests put an image in the middle of a canvas whose units are pixels, change a
 * property, and compare a few points, read as colour letters, with the expected ones. The window's
 * white background stands for "nothing drawn here".
 */
using System.Numerics;
using Xunit;
using static Engine.Tests.Drawing.Studio;

namespace Engine.Tests.Drawing;

public sealed class ImageTests : IDisposable
{
    private readonly Studio studio = new();
    /// <summary>
    /// Field initialisers run in the order they are written, so the studio's run exists when the
    /// canvas is made. Keep this one second.
    /// </summary>
    private readonly Canvas canvas = Canvas();

    public void Dispose() => studio.Dispose();

    private Image Show(Vector2 size, params string[] rows)
    {
        var image = Add<Image>(canvas.Object, Vector2.Zero, size);
        image.Sprite = new Sprite(Texture(rows));
        return image;
    }

    /// <summary>
    /// The points lie near the left, right, upper and lower edge. A quarter of 40 is 10 units, so
    /// filling from the left covers -20 to -10 and colours only the first. Round starts at the top
    /// and goes clockwise; the last two points are at x = 1 to lie clearly in its first half. An
    /// amount of 7 counts as full, NaN as empty.
    /// </summary>
    [Theory]
    [InlineData(FillFrom.Left, 0.25f, "rwww")]
    [InlineData(FillFrom.Right, 0.25f, "wrww")]
    [InlineData(FillFrom.Top, 0.25f, "wwrw")]
    [InlineData(FillFrom.Bottom, 0.25f, "wwwr")]
    [InlineData(FillFrom.Round, 0.5f, "wrrr")]
    [InlineData(FillFrom.Left, 7f, "rrrr")]
    [InlineData(FillFrom.Left, float.NaN, "wwww")]
    public void A_picture_fills_up(FillFrom from, float fill, string expected)
    {
        var image = Show(new Vector2(40, 40), "r");
        (image.FillAmount, image.FillFrom) = (fill, from);
        Assert.Equal(expected, studio.At((-17, 0), (17, 0), (1, 17), (1, -17)));
    }

    [Fact]
    public void Borders_keep_their_size_and_the_middle_stretches()
    {
        var image = Add<Image>(canvas.Object, Vector2.Zero, new Vector2(60, 40));
        image.Sprite = new Sprite(Texture("rrrrrr", "rrrrrr", "rrggrr", "rrggrr", "rrrrrr", "rrrrrr")) { Border = new Insets(2, 2, 2, 2) };
        // Two texels of border stay two units wide: the left one ends at -28, the upper one begins
        // at 18. So -27 and (26, 17) are already green.
        Assert.Equal("rggr", studio.At((-30, 0), (-27, 0), (26, 17), (29, 19)));
        image.Sprite = new Sprite(Texture("rrggbb")) { Border = new Insets(2, 0, 0, 0) };
        // With a border on the left only, the other four texels share 58 units, and green and blue
        // get 29 each.
        Assert.Equal("rgb", studio.At((-29, 0), (-26, 0), (29, 0)));
    }

    [Fact]
    public void Tint_flip_aspect_tiles_and_repeats()
    {
        var image = Show(new Vector2(40, 20), "ww");
        image.Color = Green;
        Assert.Equal("g", studio.At((0, 0)));
        image.Color = Color.White;
        image.Sprite = new Sprite(Texture("rrrrbbbb"));
        Assert.Equal("rb", studio.At((-15, 0), (15, 0)));
        image.FlipX = true;
        Assert.Equal("br", studio.At((-15, 0), (15, 0)));
        // Eight by one fits into forty by twenty as forty by five.
        image.KeepAspect = true;
        Assert.Equal("bw", studio.At((-15, 0), (-15, 6)));
        (image.FlipX, image.KeepAspect, image.Tiled) = (false, false, true);
        // Tiles keep their eight units and start at the left edge: red from -20 to -16, blue to
        // -12, then red again.
        Assert.Equal("rbrb", studio.At((-19, 0), (-15, 0), (-11, 5), (-7, 5)));
        image.SetNativeSize();
        Assert.Equal(new Vector2(8, 1), image.Place.Size);
        // The image would otherwise still lie where the next one is read.
        image.Object.DestroyNow();

        var picture = Add<TextureImage>(canvas.Object, Vector2.Zero, new Vector2(40, 20));
        (picture.Texture, picture.Source) = (Texture("rrrrbbbb"), new Rectangle(0.5f, 0, 1, 1));
        // The source starts in the middle and is one texture wide, so it runs over the right edge
        // and goes on from the left: blue, then red.
        Assert.Equal("br", studio.At((-15, 0), (15, 0)));
        picture.Texture = null;
        Assert.Equal("w", studio.At((0, 0)));
    }

    [Theory]
    [InlineData("hsv", "sat", 0, "rwk", "?wk")]
    [InlineData("hsv", "val", 0, "rgw", "kkk")]
    [InlineData("monochrome", "strength", 0, "rgb", "rgb")]
    [InlineData("monochrome", "strength", 1, "rwk", "?wk")]
    [InlineData("silhouette", "", 0, "rgb", "kkk")]
    public void Effects_change_colours(string effect, string name, float value, string from, string to)
    {
        // Four texels for each letter make three stripes of 20 units, read at their middles.
        var image = Show(new Vector2(60, 20), string.Concat(from.Select(static letter => new string(letter, 4))));
        image.Material = new Material(effect);
        if (name.Length > 0)
            image.Material.Set("_" + name, value);
        var shown = studio.At((-20, 0), (0, 0), (20, 0));
        // A question mark in the expected letters accepts anything, as red without saturation is a
        // grey that has no letter.
        Assert.All(to.Zip(shown), static pair => Assert.True(pair.First == pair.Second || pair.First == '?', $"{pair.Second} instead of {pair.First}"));
    }

    [Fact]
    public void A_cutout_uncovers_the_dark_parts_of_its_mask_first()
    {
        var image = Add<Image>(canvas.Object, Vector2.Zero, new Vector2(40, 20));
        (image.Color, image.Material) = (Red, new Material("cutout"));
        image.Material.Set("mask", Texture("kkkkwwww"));
        // The mask is black on the left and white on the right, so half the range shows only the
        // left half.
        foreach (var (range, expected) in new[] { (0f, "ww"), (0.5f, "rw"), (1f, "rr") })
        {
            image.Material.Set("range", range);
            Assert.Equal(expected, studio.At((-15, 0), (15, 0)));
        }
    }

    [Fact]
    public void A_scrolling_texture_can_outrun_the_time_scale()
    {
        // The material's time scale of a third cancels this 3. At a speed of 0.5 the picture moves
        // by half its width in a second, which swaps red and blue.
        Run.Clock.Scale = 3;
        var image = Show(new Vector2(40, 20), "rrrrbbbb");
        image.Material = new Material("scroll");
        image.OwnMaterial!.Set("_ScrollSpeed", 0.5f);
        image.OwnMaterial!.Set("_TimeScale", 1 / 3f);
        Assert.Equal("rb", studio.At((-15, 0), (15, 0)));
        Run.Current.Frames(29);
        Assert.Equal("br", studio.At((-15, 0), (15, 0)));
    }

    [Fact]
    public void A_material_is_an_asset_whose_mistakes_are_told()
    {
        var log = new List<string>();
        Run.Log.Printer = line => log.Add(line.Text);
        Run.Assets.Add("Spring", Markup.Read("<material effect='hsv' hue='30' colour='red' sat='much'/>", "Spring.xml"));
        // The good attribute counts in spite of the two bad ones beside it.
        Assert.Equal(30, Run.Assets.Find<Material>("Spring")!.GetNumber("_Hue"));
        Assert.Equal(["Spring.xml:1: hsv has no 'colour'", "Spring.xml:1: sat=\"much\" should be a number"], log);
    }
}
