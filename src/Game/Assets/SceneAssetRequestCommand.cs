using BRIO.Load;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>Opens a scene out of its bundle. Any command of the scene's name can give it back.</summary>
public sealed class SceneAssetRequestCommand(
    string sceneName, SceneLoadMode sceneMode = SceneLoadMode.Single, LoadType loadType = LoadType.Auto,
    Action<Scene>? loadedEvent = null, Action<LoadException>? errorEvent = null)
    : LoadRequestCommandObservableBase<Scene>(sceneName, loadedEvent, errorEvent)
{
    // Opened scenes by name, each with the hold on its bundle.
    private static readonly RunLocal<List<(string Name, IDisposable Hold)>> Open = new(static () => []);

    public string AssetBundleName => Scenes.PathOf(CommandName);
    public LoadType LoadType => loadType;

    protected override IDisposable Load(Action<Scene> loaded, Action<LoadException> failed)
    {
        var hold = new SingleAssignmentDisposable();
        var isLoading = true;
        hold.Disposable = AssetManager.Instance.Load(AssetBundleName, loadType, _ => Run.Scenes.Load(CommandName, sceneMode == SceneLoadMode.Single, scene =>
        {
            if (hold.IsDisposed)
            {
                Run.Scenes.Close(scene);
                return;
            }
            isLoading = false;
            Open.Value.Add((CommandName, hold));
            loaded(scene);
        }, error =>
        {
            Run.Log.Exception(error);
            if (hold.IsDisposed)
                return;
            hold.Dispose();
            failed(new LoadException(LoadErrorType.Null, CommandName));
        }), failed);
        return Disposable.Create(() =>
        {
            if (isLoading)
                hold.Dispose();
        });
    }

    public override void Release(bool forceRelease) => Release(true, null);

    /// <param name="isUnloadScene">False when another scene has taken its place already.</param>
    /// <param name="completedEvent">Called when it is gone.</param>
    public void Release(bool isUnloadScene, Action? completedEvent = null)
    {
        if (isUnloadScene && Run.Scenes.Find(CommandName) is { } scene)
            Run.Scenes.Close(scene);
        var open = Open.Value;
        if (open.FindIndex(held => held.Name == CommandName) is >= 0 and var index)
        {
            var hold = open[index].Hold;
            open.RemoveAt(index);
            hold.Dispose();
        }
        completedEvent?.Invoke();
    }
}
