using Quill.AssetBundle;

namespace BRIO.Menu.Home;

/// <summary>A page that the player is shown on the way home. It ends by itself, or with a tap.</summary>
public abstract class BeforeHomePage : Component
{
    private const float BackgroundFadeTime = 0.3f;

    /// <summary>Seconds after which it does without a picture. Later the player would be asked to try again, for an ornament.</summary>
    private const float PicturePatience = 6;

    /// <summary>The parts that would show through the cover that closes over the last page.</summary>
    [Authored] private SceneObject[] removeObjectList = [];

    private ResourceCommand<BG.Background>? backgroundCommand;

    /// <summary>The player can go on.</summary>
    public bool IsEnd { get; protected set; }

    /// <summary>Where it takes place. A place that can't be had leaves everything as it is.</summary>
    protected void LoadBackground(int id, Action onCompleted) => BackgroundManager.Instance.Load(id, background =>
    {
        if (this.Exists())
            backgroundCommand = background;
        else
            background.Release();
        onCompleted();
    }, _ => onCompleted());

    /// <summary>Shows a picture once it has come, and tells when it has, or won't.</summary>
    protected void LoadPicture(BannerModel? picture, Image image, Action onCompleted)
    {
        image.Enabled = false;
        if (picture is null)
        {
            onCompleted();
            return;
        }
        var isWaiting = true;
        var request = picture.LoadBanner(found =>
        {
            isWaiting = false;
            if (image.Exists())
                (image.Sprite, image.Enabled) = (found, found is not null);
            onCompleted();
        });
        this.AfterReal(PicturePatience, () =>
        {
            if (!isWaiting)
                return;
            request.Dispose();
            onCompleted();
        });
        Disposable.Create(() =>
        {
            request.Dispose();
            picture.Release();
        }).AddTo(this);
    }

    public void StartProgress()
    {
        if (backgroundCommand is not null)
            BackgroundManager.Instance.Change(backgroundCommand, true, false, BackgroundFadeTime, null, null);
        OnStartProgress();
    }

    protected abstract void OnStartProgress();

    /// <summary>The player has gone on.</summary>
    public virtual void End()
    {
        foreach (var item in removeObjectList)
            item.Active = false;
    }

    protected override void Destroyed() => backgroundCommand?.Release();
}
