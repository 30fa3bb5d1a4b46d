using BRIO.Load;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>A command that keeps a bundle open for each of its requests until that is given back.</summary>
public abstract class HoldingRequestCommand<T>(string commandName, Action<T>? loadedEvent, Action<LoadException>? errorEvent)
    : LoadRequestCommandObservableBase<T>(commandName, loadedEvent, errorEvent)
{
    private readonly Stack<SingleAssignmentDisposable> holds = [];

    /// <summary>Loads the asset. What it answers gives the bundle back, whether it has arrived or not.</summary>
    protected abstract IDisposable Hold(Action<T> loaded, Action<LoadException> failed);

    protected sealed override IDisposable Load(Action<T> loaded, Action<LoadException> failed)
    {
        var hold = new SingleAssignmentDisposable();
        var isLoading = true;
        holds.Push(hold);
        hold.Disposable = Hold(found =>
        {
            isLoading = false;
            loaded(found);
        }, error =>
        {
            hold.Dispose();
            failed(error);
        });
        return Disposable.Create(() =>
        {
            if (isLoading)
                hold.Dispose();
        });
    }

    /// <summary>Gives back what one request of this command took, if it still has it; by force, what all took.</summary>
    public override void Release(bool forceRelease)
    {
        while (holds.TryPop(out var hold))
        {
            if (hold.IsDisposed)
                continue;
            hold.Dispose();
            if (!forceRelease)
                return;
        }
    }
}

/// <summary>Opens a whole bundle, to see what is in it.</summary>
public sealed class AssetBundleRequestCommand(
    string assetBundleName, LoadType loadType = LoadType.Auto, Action<Bundle>? loadedEvent = null, Action<LoadException>? errorEvent = null)
    : HoldingRequestCommand<Bundle>(assetBundleName, loadedEvent, errorEvent)
{
    protected override IDisposable Hold(Action<Bundle> loaded, Action<LoadException> failed) =>
        AssetManager.Instance.Load(CommandName, loadType, loaded, failed);
}

/// <summary>Loads one asset of a bundle; without a name, the one that the bundle is named after.</summary>
public sealed class AssetRequestCommand<T>(
    string assetBundleName, string assetName, LoadType loadType = LoadType.Auto, Action<T>? loadedEvent = null, Action<LoadException>? errorEvent = null)
    : HoldingRequestCommand<T>(assetName.Length > 0 ? assetName : assetBundleName, loadedEvent, errorEvent) where T : Asset
{
    public AssetRequestCommand(
        string assetBundleName, LoadType loadType = LoadType.Auto, Action<T>? loadedEvent = null, Action<LoadException>? errorEvent = null)
        : this(assetBundleName, "", loadType, loadedEvent, errorEvent) { }

    protected override IDisposable Hold(Action<T> loaded, Action<LoadException> failed) =>
        AssetManager.Instance.Load(typeof(T), assetBundleName, assetName, loadType, asset => loaded((T)asset), failed);
}

/// <summary>Loads a template and hands out the component that it carries.</summary>
public sealed class PrefabRequestCommand<T>(string assetBundleName, string assetName, Action<T>? loadedEvent = null, Action<LoadException>? errorEvent = null)
    : LoadRequestCommandObservableBase<T>(assetName.Length > 0 ? assetName : assetBundleName, loadedEvent, errorEvent) where T : Component
{
    private readonly AssetRequestCommand<Template> template = new(assetBundleName, assetName);

    public PrefabRequestCommand(string assetBundleName, Action<T>? loadedEvent = null, Action<LoadException>? errorEvent = null)
        : this(assetBundleName, "", loadedEvent, errorEvent) { }

    protected override IDisposable Load(Action<T> loaded, Action<LoadException> failed) => template.RequestAsObservable().Subscribe(found =>
    {
        var component = found.Root.Get<T>();
        if (component.Exists())
        {
            loaded(component);
            return;
        }
        template.Release(false);
        failed(new LoadException(LoadErrorType.Null, assetBundleName));
    }, end =>
    {
        if (end.IsFailure)
            failed(end.Exception as LoadException ?? new LoadException(LoadErrorType.Other, assetBundleName));
    });

    public override void Release(bool forceRelease) => template.Release(forceRelease);
}

/// <summary>Brings a bundle into the cache, for later.</summary>
public sealed class AssetBundleDownloadOnlyRequestCommand(string assetBundleName) : LoadRequestCommandBase(assetBundleName)
{
    public override void Request()
    {
        if (AssetManager.Instance.CreateDownloadOnlyAssetBundleRequest(CommandName) is { } request)
            AddRequestDownloadOnly(request);
    }

    public override void Release(bool forceRelease) { }
}
