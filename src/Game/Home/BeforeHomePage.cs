using Quill.AssetBundle;

namespace BRIO.Menu.Home;

/// <summary>What the player is shown on the way home. It ends by itself, or sooner when the player is faster.</summary>
public abstract class BeforeHomePage : Component
{
    private const float BackgroundFadeTime = 0.3f;

    /// <summary>What would show through the cover that closes over the last page.</summary>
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
