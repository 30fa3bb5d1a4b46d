namespace BRIO;

/// <summary>Starts to load a picture, and answers what ends that.</summary>
public delegate IDisposable SpriteLoadDelegate(Action<Sprite?> loaded);

/// <summary>Pictures appear softly when they arrive. What is returned ends load and fade.</summary>
public static class LoaderUtility
{
    public const float FadeTime = 0.2f;

    public static IDisposable FadeIn(Image img, ResourceCommand<Sprite> cmd) =>
        FadeIn(img, loaded => cmd.Load(img.Object, sprite =>
        {
            img.Sprite = sprite;
            loaded(sprite);
        }));

    /// <param name="load">Puts the picture in, and says which one it is.</param>
    public static IDisposable FadeIn(Image img, SpriteLoadDelegate load)
    {
        var (before, parts) = (img.Sprite, new CompositeDisposable());
        img.Alpha = 0;
        parts.Add(load(sprite =>
        {
            if (sprite is null || !img.Exists() || parts.IsDisposed)
                return;
            if (sprite == before)
                img.Alpha = 1;
            else
                parts.Add(img.FadeTo(1, FadeTime));
        }));
        return parts;
    }

    public static IDisposable FadeIn(Group canvasGroup, Image img, ResourceCommand<Sprite> cmd)
    {
        var parts = new CompositeDisposable();
        canvasGroup.Alpha = 0;
        parts.Add(cmd.Load(img.Object, sprite =>
        {
            img.Sprite = sprite;
            parts.Add(canvasGroup.FadeTo(1, FadeTime));
        }));
        return parts;
    }
}
