using BRIO.Menu.Home;
using Quill.AssetBundle;

namespace BRIO;

public delegate void SequenceLoadingDelegate(bool isLoading);
public delegate void LoadCompletedDelegate(SceneBase scene);

/// <summary>Leads from screen to screen, and back.</summary>
public sealed class SequenceManager : SingletonComponent<SequenceManager>
{
    private static readonly RunLocal<SequenceLoadingDelegate?> Listeners = new();

    private readonly SceneHistory history = new();
    private SceneBase? currentScene;
    private bool isBackSequence;

    /// <summary>A screen that was visited.</summary>
    /// <param name="SceneType">Its scene.</param>
    /// <param name="SceneIndex">Its number there.</param>
    /// <param name="Progress">How far it lies in the scene's flow, 0 for none.</param>
    /// <param name="IsDontBack">"Back" passes it by.</param>
    /// <param name="To">The purpose of the visit.</param>
    public readonly record struct SequenceContext(SceneType SceneType, int SceneIndex, int Progress, bool IsDontBack, Destination? To = null)
    {
        /// <summary>Whether a visit to the other screen makes this one forgotten.</summary>
        public bool IsRemove(SceneType sceneType, int sceneIndex, int progress) =>
            SceneType == sceneType && (Progress != 0 && progress != 0 ? Progress >= progress : SceneIndex == sceneIndex);
    }

    /// <summary>Raised once when a change begins and once when it ends, whatever comes of it.</summary>
    public static event SequenceLoadingDelegate LoadingEvent
    {
        add => Listeners.Value += value;
        remove => Listeners.Value -= value;
    }

    public SceneType CurrentSceneType => currentScene.Exists() ? currentScene.SceneType : SceneType.None;
    public bool IsEmpty => history.Visited.Count == 0;

    public bool IsScene(SceneType sceneType) => currentScene.Exists() && currentScene.SceneType == sceneType;

    // Scenes

    public void ChangeScene(SceneType sceneType, SceneLoadMode loadMode, LoadType loadType, LoadCompletedDelegate? loadCompletedEvent) =>
        ChangeScene(sceneType, 0, false, loadMode, loadType, loadCompletedEvent);

    public void ChangeScene(SceneType sceneType, bool isForceChange, SceneLoadMode loadMode, LoadType loadType, LoadCompletedDelegate? loadCompletedEvent) =>
        ChangeScene(sceneType, 0, isForceChange, loadMode, loadType, loadCompletedEvent);

    /// <param name="sceneType">Home may show something else first.</param>
    /// <param name="presenterIndex">The screen that it begins with.</param>
    /// <param name="isForceChange">Opens it anew if it is the present one; otherwise nothing happens then.</param>
    /// <param name="loadMode">In the place of everything, or under the main scene.</param>
    /// <param name="loadType">The source of the scene's bundle.</param>
    /// <param name="loadCompletedEvent">Called when the old scene is gone, and not if the new one can't be opened.</param>
    public async void ChangeScene(
        SceneType sceneType, int presenterIndex, bool isForceChange, SceneLoadMode loadMode, LoadType loadType, LoadCompletedDelegate? loadCompletedEvent)
    {
        if (!isForceChange && IsScene(sceneType))
            return;
        if (SceneInfo.Of(sceneType).IsComing)
        {
            ComingSoon.Show();
            return;
        }
        await Change(SceneInfo.Of(sceneType).At(presenterIndex), loadMode, loadType, loadCompletedEvent);
    }

    /// <summary>
    /// Opens a screen under the main scene; the title takes the place of all. If the player came to the present screen for the same,
    /// nothing happens.
    /// </summary>
    /// <param name="to">The screen, and what to show there.</param>
    /// <param name="loadCompletedEvent">Called when the old scene is gone, and not if the new one can't be opened.</param>
    /// <param name="lostEvent">Called if the server can't be reached, when the player has read so.</param>
    public async void ChangeScene(Destination to, LoadCompletedDelegate? loadCompletedEvent = null, Action? lostEvent = null)
    {
        if (to.Scene == SceneType.Title)
            ReturnTitle(loadCompletedEvent);
        else if (!currentScene.Exists() || currentScene.Arrival != to)
            await Change(to, SceneLoadMode.Additive, LoadType.Auto, loadCompletedEvent, lostEvent);
    }

    /// <summary>Starts from the title, as if nothing had been open.</summary>
    public void ReturnTitle(LoadCompletedDelegate? loadCompletedEvent = null)
    {
        SceneConfig.SetDefaultSubScene(SceneType.Home, 0);
        SceneSwitcher.Instance.ResetMainScene();
        ChangeScene(SceneType.Title, true, SceneLoadMode.Single, LoadType.Auto, loadCompletedEvent);
    }

    public void ReleaseCurrentScene(Action completedEvent) => SceneSwitcher.Instance.ReleaseCurrentScene(completedEvent);

    private async Task Change(Destination to, SceneLoadMode loadMode, LoadType loadType, LoadCompletedDelegate? loadCompletedEvent, Action? lostEvent = null)
    {
        SequenceException? error = null;
        Listeners.Value?.Invoke(true);
        try
        {
            var first = await HomeModel.Instance.PreSceneChange(to.Scene);
            to = first == to.Scene ? to : to with { Scene = first };
            var scene = await SceneSwitcher.Instance.ChangeScene(to, loadMode, loadType);
            currentScene = scene;
            ChangeSequence(loadMode, scene, to.Presenter);
            loadCompletedEvent?.Invoke(scene);
        }
        catch (Exception e) when (e is SequenceException or Quill.Network.NetworkException)
        {
            error = SequenceException.Of(e);
        }
        catch (OperationCanceledException e)
        {
            Run.Log.Info(e.Message);
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
        finally
        {
            Listeners.Value?.Invoke(false);
        }
        if (error is null)
            return;
        // Without a scene to stay in there is nothing to go on with.
        if (loadMode == SceneLoadMode.Single || SceneSwitcher.Instance.IsBare)
        {
            PopupManager.Instance.ErrorCritical(error);
            return;
        }
        var isServerLost = error.InnerException is Api.NetworkException { ErrorLevel: Api.ErrorLevel.Warning };
        PopupManager.Instance.Error(error, isServerLost ? lostEvent : null);
    }

    // Screens of a scene

    public void ChangePresenter(Enum presenter, Action? completedEvent = null) => ChangePresenter(Convert.ToInt32(presenter), completedEvent);

    public void ChangePresenter<T>(Action? completedEvent = null) where T : PresenterBase =>
        ChangePresenter(currentScene.Exists() ? currentScene.GetPresenterIndex(typeof(T)) : 0, completedEvent);

    public async void ChangePresenter(int presenterIndex, Action? completedEvent = null)
    {
        if (!currentScene.Exists() || !currentScene.CurrentPresenter.Exists())
        {
            Run.Log.Error("現在設定されているプレゼンターが存在しません");
            return;
        }
        SequenceException? error = null;
        Listeners.Value?.Invoke(true);
        try
        {
            await currentScene.ChangePresenter(presenterIndex, (progress, isDontBack) =>
            {
                ChangeSceneIndex(presenterIndex, progress, isDontBack);
                completedEvent?.Invoke();
            }, e => error = e);
        }
        catch (OperationCanceledException)
        {
            // The scene has gone, and its screens with it.
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
        if (error is null)
            Listeners.Value?.Invoke(false);
        else
            PopupManager.Instance.Error(error, static () => Listeners.Value?.Invoke(false));
    }

    // Back

    public async void Back()
    {
        if (isBackSequence)
            return;
        var (step, target) = history.FindBack();
        switch (step)
        {
            case SceneHistory.BackStep.AskToQuit:
                PopupManager.Instance.OpenYesNo("", "アプリケーションを終了して\nよろしいですか？", static () => Run.Application.Quit(), null, false);
                return;
            case SceneHistory.BackStep.AskForTitle:
                PopupManager.Instance.OpenYesNo("", "タイトル画面に戻りますか？", static () => GameManager.Instance.Restart(), null, false);
                return;
            case SceneHistory.BackStep.Home:
                history.Clear();
                ChangeScene(SceneType.Home, SceneLoadMode.Additive, LoadType.Auto, null);
                return;
        }
        var current = history.Visited[^1];
        if (target.SceneType == current.SceneType)
        {
            ChangePresenter(target.SceneIndex, () => history.Remove(current));
            return;
        }
        // The history records nothing meanwhile, and a failure leaves everything as it was.
        isBackSequence = true;
        var to = (target.To ?? new(target.SceneType)) with { Presenter = target.SceneIndex };
        await Change(to, SceneLoadMode.Additive, LoadType.Auto, _ => history.EndBack(current));
        isBackSequence = false;
    }

    public void Release(SceneType sceneType) => history.Release(sceneType);
    public void Release(SceneType sceneType, int sceneIndex, int progress) => history.Release(sceneType, sceneIndex, progress);

    public void ReleaseAll()
    {
        history.Clear();
        isBackSequence = false;
    }

    /// <summary>Remembers the scene that has been opened.</summary>
    public void ChangeSequence(SceneLoadMode loadMode, SceneBase scene, int presenterIndex)
    {
        if (loadMode == SceneLoadMode.Single)
            history.Clear();
        else if (!isBackSequence)
        {
            var screen = scene.CurrentPresenter.Exists() ? scene.CurrentPresenter.Param : new();
            history.Record(new SequenceContext(scene.SceneType, presenterIndex, screen.Progress, scene.IsDontBack || screen.IsDontBack, scene.Arrival));
        }
    }

    /// <summary>Remembers the screen that the present scene shows now.</summary>
    public void ChangeSceneIndex(int sceneIndex, int progress, bool isDontBack)
    {
        if (!isBackSequence && currentScene.Exists())
            history.Record(new SequenceContext(currentScene.SceneType, sceneIndex, progress, isDontBack, currentScene.Arrival));
    }
}
