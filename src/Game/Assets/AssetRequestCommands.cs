using BRIO.Load;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>Loads one asset of a bundle; without a name, the one that the bundle is named after.</summary>
public sealed class AssetRequestCommand<T>(string assetBundleName, string assetName, LoadType loadType = LoadType.Auto, Action<T>? loadedEvent = null, Action<LoadException>? errorEvent = null)
    : LoadRequestCommandObservableBase<T>(assetName.Length > 0 ? assetName : assetBundleName, loadedEvent, errorEvent) where T : Asset
{
    private readonly Stack<IDisposable> holds = [];

    public AssetRequestCommand(string assetBundleName, LoadType loadType = LoadType.Auto, Action<T>? loadedEvent = null, Action<LoadException>? errorEvent = null)
        : this(assetBundleName, "", loadType, loadedEvent, errorEvent) { }

    protected override IDisposable Load(Action<T> loaded, Action<LoadException> failed)
    {
        var hold = new SingleAssignmentDisposable();
        var isLoading = true;
        holds.Push(hold);
        hold.Disposable = AssetManager.Instance.Load(typeof(T), assetBundleName, assetName, loadType, asset =>
        {
            isLoading = false;
            loaded((T)asset);
        }, failed);
        return Disposable.Create(() =>
        {
            if (isLoading)
                hold.Dispose();
        });
    }

    /// <summary>Gives back what one request of this command took, if it still has it.</summary>
    public override void Release(bool forceRelease)
    {
        while (holds.TryPop(out var hold))
            if (hold is SingleAssignmentDisposable { IsDisposed: false })
            {
                hold.Dispose();
                return;
            }
    }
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
