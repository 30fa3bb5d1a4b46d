using BRIO.Load;
using Quill.AssetBundle;
using Quill.Network;

namespace BRIO;

/// <summary>Pictures, figures and other resources that features show at present, each loaded once for all who hold it.</summary>
public sealed class ResourceManager : SingletonClass<ResourceManager>
{
    private readonly Dictionary<(Type, string), ResourceModel> cachedResources = [];

    /// <summary>True on servers for development, where content may be missing.</summary>
    public static bool IsUseNoDataResource => NetworkManager.Config.Type is not (NetworkType.QualityAssurance or NetworkType.Staging or NetworkType.Production);

    public IReadOnlyCollection<ResourceModel> CachedResourceList => cachedResources.Values;

    /// <summary>The object with one holder more, if it is here.</summary>
    internal T? Take<T>(string path) where T : class
    {
        if (!cachedResources.TryGetValue((typeof(T), path), out var resource) || resource.ResourceObject is not T loaded)
            return null;
        resource.ReferenceCount++;
        return loaded;
    }

    /// <summary>Loads an object for one holder more, unless that one gives up before.</summary>
    internal IDisposable Fetch<T>(string path, Action<T> loadedEvent, Action<LoadException> errorEvent) where T : class
    {
        var key = (typeof(T), path);
        var isNew = !cachedResources.TryGetValue(key, out var resource);
        resource ??= cachedResources[key] = new ResourceModel(typeof(T), path);
        resource.ReferenceCount++;
        var waiting = new ResourceModel.Waiting(loaded => loadedEvent((T)loaded), errorEvent);
        resource.WaitingList.Add(waiting);
        if (isNew)
            resource.Load(template => template.Root.Get<T>(), () => cachedResources.Remove(key));
        return Disposable.Create(() =>
        {
            if (resource.WaitingList.Remove(waiting))
                Release(key, resource);
        });
    }

    internal void Release<T>(string path)
    {
        if (cachedResources.TryGetValue((typeof(T), path), out var resource))
            Release((typeof(T), path), resource);
    }

    private void Release((Type, string) key, ResourceModel resource)
    {
        if (--resource.ReferenceCount > 0)
            return;
        cachedResources.Remove(key);
        resource.Release();
    }

    /// <summary>For a restart: nobody holds anything any more. Handles that are given back later find nothing left of theirs.</summary>
    public void ReleaseAll()
    {
        foreach (var resource in cachedResources.Values)
            resource.Release();
        cachedResources.Clear();
        Release();
    }
}

/// <summary>An object that is loaded, or on its way to those who wait for it.</summary>
public sealed class ResourceModel(Type type, string resourceName)
{
    internal sealed record Waiting(Action<object> Loaded, Action<LoadException> Failed);

    private readonly SingleAssignmentDisposable hold = new();

    public string ResourceTypeName => type.FullName!;
    public string ResourceName => resourceName;
    public object? ResourceObject { get; private set; }
    public int ReferenceCount { get; internal set; }

    internal List<Waiting> WaitingList { get; } = [];

    internal void Load(Func<Template, object?> componentOf, Action failedEvent)
    {
        var isComponent = type.IsSubclassOf(typeof(Component));
        hold.Disposable = AssetManager.Instance.Load(isComponent ? typeof(Template) : type, resourceName, "", LoadType.Auto, asset =>
        {
            if ((isComponent ? componentOf((Template)asset) : asset) is not { } found)
            {
                hold.Dispose();
                Fail(new LoadException(LoadErrorType.Null, resourceName));
                return;
            }
            ResourceObject = found;
            foreach (var waiting in TakeWaiting())
                Tell(() => waiting.Loaded(found));
        }, Fail);

        void Fail(LoadException error)
        {
            failedEvent();
            foreach (var waiting in TakeWaiting())
                Tell(() => waiting.Failed(error));
        }
    }

    internal void Release()
    {
        ResourceObject = null;
        WaitingList.Clear();
        hold.Dispose();
    }

    private Waiting[] TakeWaiting()
    {
        Waiting[] all = [.. WaitingList];
        WaitingList.Clear();
        return all;
    }

    /// <summary>A listener who fails must not keep the others waiting.</summary>
    private static void Tell(Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
    }
}
