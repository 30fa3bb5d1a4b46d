/*
 * Checks textures apart from the scene, by cutting, turning, merging and decoding them, and
 * pictures taken of a scene object. Small textures are written as rows of letters and compared as
 * letters again.
 */
using System.Buffers.Binary;
using System.Numerics;
using SkiaSharp;
using Xunit;
using static Engine.Tests.Drawing.Studio;

namespace Engine.Tests.Drawing;

public sealed class TextureTests : IDisposable
{
    private readonly Studio studio = new();

    public void Dispose() => studio.Dispose();

    [Fact]
    public void Pictures_are_cut_turned_and_merged()
    {
        using var picture = Texture("rgb", "kw.");
        // Row 1 is the upper one, as rows count from below. The last cut fails because 1 + 3 goes
        // beyond the width of 3.
        Assert.Equal("gb|", Letters(picture.Cut(1, 1, 2, 1)));
        Assert.Equal("kr|wg|.b|", Letters(picture.Turn(clockwise: true)));
        Assert.Equal("b.|gw|rk|", Letters(picture.Turn(clockwise: false)));
        Assert.Equal("kgb|kw.|", Letters(picture.Merge(Texture("k..", "..."))));
        Assert.Throws<ArgumentOutOfRangeException>(() => picture.Cut(1, 1, 3, 1));
    }

    [Fact]
    public void Files_are_decoded_only_when_they_are_pictures_of_a_sane_size()
    {
        using var picture = Texture("rrrrrrrr", "rrrrrrrr");
        var png = picture.ToPng();
        using var image = SKImage.FromEncodedData(png);
        var jpeg = image.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
        Assert.Equal("rrrrrrrr|rrrrrrrr|", Letters(Engine.Texture.Decode(png)!));
        // JPEG does not keep colours exactly, so only the width is compared.
        Assert.Equal(8, Engine.Texture.Decode(jpeg)!.Width);

        // A frame header that claims a height of 65,000.
        var huge = (byte[])jpeg.Clone();
        // After the two marker bytes come two of length and one of precision, so the height is at
        // 5.
        BinaryPrimitives.WriteUInt16BigEndian(huge.AsSpan(huge.AsSpan().IndexOf((ReadOnlySpan<byte>)[0xFF, 0xC0]) + 5), 65_000);
        foreach (var bad in new[] { [], "GIF89a"u8.ToArray(), png[..40], png[..^30], jpeg[..30], huge })
            Assert.Null(Engine.Texture.Decode(bad));

        Texture? late = null;
        Engine.Texture.Decode(png, texture => late = texture);
        // The callback waits for the next frame.
        Assert.Null(late);
        Run.Current.Frames(1);
        Assert.Equal(8, late!.Width);
    }

    [Fact]
    public void A_picture_of_an_object_is_taken_within_the_call()
    {
        var page = Canvas();
        var card = Add<Image>(page.Object, new Vector2(500, 0), new Vector2(10, 10));
        card.Color = Red;
        var row = Add<Row>(card.Object, Vector2.Zero, new Vector2(40, 10));
        foreach (var color in new[] { Green, Blue })
            Add<Image>(row.Object, Vector2.Zero, new Vector2(20, 10)).Color = color;
        // No frame runs between this move and the picture, so Take itself must bring the places
        // and the row up to date.
        card.Place.Offset = Vector2.Zero;
        var objects = Run.Scenes.Active.Roots.Count;
        foreach (var fine in new[] { false, true })
        {
            using var picture = card.Object.Take(100, 60, fine);
            Assert.Equal((100, 60), (picture.Width, picture.Height));
            Assert.Equal("gbw", Letters(picture, (-15, 0), (15, 0), (0, 20)));
        }
        // Taking a picture leaves no extra root object in the scene.
        Assert.Equal(objects, Run.Scenes.Active.Roots.Count);
        Assert.Equal("gb", studio.At((-15, 0), (15, 0)));
    }
}
