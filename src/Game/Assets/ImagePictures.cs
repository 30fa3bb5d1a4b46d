using System.Runtime.CompilerServices;

namespace BRIO;

/// <summary>Puts loaded pictures on images. An image holds its picture until it shows another one or is gone.</summary>
public static class ImagePictures
{
    private static readonly ConditionalWeakTable<Image, Hold> Holds = [];

    /// <summary>Shows a picture as soon as it is there. One that the image shows already stays as it is.</summary>
    /// <param name="image">The image that shows the picture.</param>
    /// <param name="picture">The picture, which the image gives back.</param>
    /// <param name="isFadeIn">Whether the picture comes softly.</param>
    /// <param name="ended">Called when the picture is there, or can't be had; not if the image shows something else before that.</param>
    public static void Show(this Image image, ResourceCommand<Sprite> picture, bool isFadeIn = true, Action? ended = null)
    {
        if (!Holds.TryGetValue(image, out var hold))
            Holds.Add(image, hold = new Hold().AddTo(image));
        if (picture.IsEqual(hold.Picture))
        {
            hold.Then(ended);
            return;
        }
        hold.Dispose();
        hold.Picture = picture;
        hold.Then(ended);
        (image.Enabled, image.Alpha) = (isFadeIn, 1);
        hold.Loading = isFadeIn ? LoaderUtility.FadeIn(image, picture, hold.End) : picture.Load(image.Object, sprite =>
        {
            (image.Sprite, image.Enabled) = (sprite, true);
            hold.End();
        }, _ => hold.End());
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
        private Action? ended;
        private bool hasEnded;

        /// <summary>Calls back at the end of the load. Only the last one who asks is told.</summary>
        public void Then(Action? action)
        {
            ended = action;
            if (hasEnded)
                End();
        }

        public void End()
        {
            var action = ended;
            (hasEnded, ended) = (true, null);
            action?.Invoke();
        }

        public void Dispose()
        {
            Loading?.Dispose();
            Picture?.Release();
            (Loading, Picture, ended, hasEnded) = (null, null, null, false);
        }
    }
}
