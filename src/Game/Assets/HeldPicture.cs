/*
 * Keeps one picture and its load at a time, so Show gives back the one before.
 */
namespace BRIO;

/// <summary>Holds a picture while something shows it.</summary>
internal sealed class HeldPicture
{
    private ResourceCommand<Sprite>? command;
    private IDisposable? loading;

    public void Show(Image image, ResourceCommand<Sprite> picture)
    {
        Release();
        command = picture;
        loading = LoaderUtility.FadeIn(image, picture);
    }

    /// <summary>
    /// A second call does nothing, as both fields are null by then.
    /// </summary>
    public void Release()
    {
        loading?.Dispose();
        command?.Release();
        (loading, command) = (null, null);
    }
}
