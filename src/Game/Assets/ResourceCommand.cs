using BRIO.Load;

namespace BRIO;

/// <summary>
/// A handle on something to show, known by its kind and a few numbers. Each load takes one reference, and
/// <see cref="Release"/> gives back one that this handle took; more than that it never does.
/// </summary>
/// <typeparam name="T">An asset, or a component that a template carries.</typeparam>
public sealed class ResourceCommand<T>(ResourceType resourceType, string assetPath) where T : class
{
    private int held;
    private List<IDisposable>? loading;

    // The one that gave the references; a restart makes another.
    private ResourceManager? manager;

    public ResourceCommand(ResourceType resourceType, params int[] args) : this(resourceType, ResourcePaths.Of(resourceType, args)) { }

    public ResourceType ResourceType => resourceType;
    public string AssetPath => assetPath;

    public bool IsEqual(ResourceCommand<T>? dest) => dest?.AssetPath == assetPath;

    /// <summary>Loads it, within the call if somebody holds it already.</summary>
    /// <returns>Ends the load and gives its reference back. Once the object is there, it does nothing.</returns>
    public IDisposable Load(Action<T> completedEvent, Action<LoadException>? errorEvent = null)
    {
        if (manager != ResourceManager.Instance)
            (manager, held) = (ResourceManager.Instance, 0);
        if (manager.Take<T>(assetPath) is not { } known)
            return Fetch(completedEvent, errorEvent);
        held++;
        completedEvent(known);
        return Disposable.Empty;
    }

    /// <summary>The same, and the load ends with the object that waits for it.</summary>
    public IDisposable Load(SceneObject gameObject, Action<T> completedEvent, Action<LoadException>? errorEvent = null)
    {
        var load = Load(completedEvent, errorEvent);
        return load == Disposable.Empty ? load : load.AddTo(gameObject);
    }

    /// <summary>Hands out the component of a template, from which the caller makes copies.</summary>
    public IDisposable LoadPrefab(Action<T> completedEvent, Action<LoadException>? errorEvent = null) => Load(completedEvent, errorEvent);

    /// <inheritdoc cref="Load(SceneObject, Action{T}, Action{LoadException}?)"/>
    public IDisposable LoadPrefab(SceneObject gameObject, Action<T> completedEvent, Action<LoadException>? errorEvent = null) =>
        Load(gameObject, completedEvent, errorEvent);

    public void Release()
    {
        if (held > 0)
        {
            held--;
            manager!.Release<T>(assetPath);
        }
        else if (loading is [.., var last])
        {
            last.Dispose();
        }
    }

    public void ReleasePrefab() => Release();

    private IDisposable Fetch(Action<T> completedEvent, Action<LoadException>? errorEvent)
    {
        var load = new SingleAssignmentDisposable();
        IDisposable? handle = null;
        handle = Disposable.Create(() =>
        {
            if (loading!.Remove(handle!))
                load.Dispose();
        });
        (loading ??= []).Add(handle);
        load.Disposable = manager!.Fetch<T>(assetPath, loaded =>
        {
            loading.Remove(handle);
            held++;
            completedEvent(loaded);
        }, error =>
        {
            loading.Remove(handle);
            // While content is being made, a picture may be missing.
            if (ResourceManager.IsUseNoDataResource && typeof(T) == typeof(Sprite) && Run.Assets.BuiltIn<Sprite>("nodata") is T placeholder)
                completedEvent(placeholder);
            else
                errorEvent?.Invoke(error);
        });
        return handle;
    }
}
