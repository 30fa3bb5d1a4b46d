using System.Runtime.CompilerServices;

namespace BRIO;

/// <summary>Puts loaded pictures on images. An image holds its picture until it shows another one or is gone.</summary>
public static class ImagePictures
{
    private static readonly ConditionalWeakTable<Image, Hold> Holds = [];

    /// <summary>Shows a picture as soon as it is there. One that the image shows already stays as it is.</summary>
    /// <param name="image">Where.</param>
    /// <param name="picture">What; the image gives it back.</param>
    /// <param name="isFadeIn">Whether it comes softly.</param>
    public static void Show(this Image image, ResourceCommand<Sprite> picture, bool isFadeIn = true)
    {
        if (!Holds.TryGetValue(image, out var hold))
            Holds.Add(image, hold = new Hold().AddTo(image));
        if (picture.IsEqual(hold.Picture))
            return;
        hold.Dispose();
        hold.Picture = picture;
        (image.Enabled, image.Alpha) = (isFadeIn, 1);
        hold.Loading = isFadeIn ? LoaderUtility.FadeIn(image, picture) : picture.Load(image.Object, sprite => (image.Sprite, image.Enabled) = (sprite, true));
    }

    /// <summary>Shows something else than a loaded picture, or nothing.</summary>
    public static void Clear(this Image image, Sprite? instead = null)
    {
        if (Holds.TryGetValue(image, out var hold))
            hold.Dispose();
        (image.Sprite, image.Enabled, image.Alpha) = (instead, instead is not null, 1);
    }

    /// <summary>The picture that an image has, or waits for.</summary>
    private sealed class Hold : IDisposable
    {
        public ResourceCommand<Sprite>? Picture;
        public IDisposable? Loading;

        public void Dispose()
        {
            Loading?.Dispose();
            Picture?.Release();
            (Loading, Picture) = (null, null);
        }
    }
}
