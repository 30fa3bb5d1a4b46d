namespace BRIO;

/// <summary>Starts to load a picture, and answers what ends that.</summary>
public delegate IDisposable SpriteLoadDelegate(Action<Sprite?> loaded);

/// <summary>Pictures appear softly when they arrive, also while the game is paused. What is returned ends load and fade.</summary>
public static class LoaderUtility
{
    public const float FadeTime = 0.2f;

    /// <param name="ended">Called when the picture is there, or can't be had.</param>
    public static IDisposable FadeIn(Image img, ResourceCommand<Sprite> cmd, Action? ended = null) =>
        FadeIn(img, loaded => cmd.Load(img.Object, sprite =>
        {
            img.Sprite = sprite;
            loaded(sprite);
            ended?.Invoke();
        }, _ => ended?.Invoke()));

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
                parts.Add(img.FadeTo(1, FadeTime).InRealTime());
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
            parts.Add(canvasGroup.FadeTo(1, FadeTime).InRealTime());
        }));
        return parts;
    }
}

/// <summary>A banner's picture for code that awaits it.</summary>
public static class SpriteLoadUtility
{
    /// <returns>The picture, or nothing if there is no such.</returns>
    public static Task<Sprite?> LoadSprite(Quill.Network.Common.BannerData info, Action<Sprite?>? callback = null) =>
        LoadSprite(info.image_id, info.image_hash, callback);

    /// <inheritdoc cref="LoadSprite(Quill.Network.Common.BannerData, Action{Sprite?}?)"/>
    public static Task<Sprite?> LoadSprite(string id, string hash, Action<Sprite?>? callback = null)
    {
        var loaded = new TaskCompletionSource<Sprite?>();
        new BannerModel(id, hash).LoadBanner(sprite =>
        {
            callback?.Invoke(sprite);
            loaded.SetResult(sprite);
        });
        return loaded.Task;
    }
}
