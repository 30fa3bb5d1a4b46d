namespace BRIO;

/// <summary>Holds a picture, as the logo of an event or the sleeve of a record, while something shows it.</summary>
internal sealed class EventLogo
{
    private ResourceCommand<Sprite>? command;
    private IDisposable? loading;

    public void Show(Image image, ResourceCommand<Sprite> logo)
    {
        Release();
        command = logo;
        loading = LoaderUtility.FadeIn(image, logo);
    }

    public void Release()
    {
        loading?.Dispose();
        command?.Release();
        (loading, command) = (null, null);
    }
}
