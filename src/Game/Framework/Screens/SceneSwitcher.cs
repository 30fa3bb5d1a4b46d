using Quill;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>
/// Puts one scene in the place of another: a main scene in the place of all, a sub scene in the place of the one before it
/// under the main scene. Sub scenes come one after the other; a main scene and a restart break off whatever is under way.
/// </summary>
public sealed class SceneSwitcher : SingletonComponent<SceneSwitcher>
{
    private const float FadeTime = 0.3f;

    private SceneBase? mainScene;
    private string? mainSceneCommandName;
    private SceneBase? prevSceneBase;
    private SceneBase? nextScene;
    private Task lastChange = Task.CompletedTask;

    /// <summary>Counts main scenes and restarts. What began in an earlier round is pointless.</summary>
    public int Round { get; private set; }

    /// <summary>No scene is open under the main scene.</summary>
    public bool IsBare => mainScene.Exists() && !prevSceneBase.Exists();

    /// <summary>
    /// Answers the root of the new scene when the old one is gone. Fails with a <see cref="SequenceException"/>, and then the old
    /// one stays; is cancelled if another change made it pointless.
    /// </summary>
    public async Task<SceneBase> ChangeScene(Destination to, SceneLoadMode loadMode, LoadType loadType)
    {
        var turn = new TaskCompletionSource();
        var before = lastChange;
        lastChange = turn.Task;
        if (loadMode == SceneLoadMode.Single)
            Round++;
        var started = Round;
        try
        {
            if (loadMode == SceneLoadMode.Additive)
                await before;
            StopIfPointless();
            return await ProcessChangeScene(to, loadMode, loadType, StopIfPointless);
        }
        finally
        {
            turn.SetResult();
        }

        void StopIfPointless()
        {
            if (started != Round)
                throw new OperationCanceledException($"{to.Scene} is not wanted any more");
        }
    }

    /// <summary>Takes the sub scene away, and one that is only just coming.</summary>
    public void ReleaseCurrentScene(Action completedEvent)
    {
        Round++;
        if (nextScene.Exists() && nextScene != mainScene && nextScene != prevSceneBase)
            Unload(nextScene, nextScene.SceneName, null);
        if (!prevSceneBase.Exists())
        {
            completedEvent();
            return;
        }
        var scene = prevSceneBase;
        prevSceneBase = null;
        Safely(scene.Hide);
        Unload(scene, scene.SceneName, completedEvent);
    }

    public void ResetMainScene() => (mainScene, mainSceneCommandName) = (null, null);

    private async Task<SceneBase> ProcessChangeScene(Destination to, SceneLoadMode loadMode, LoadType loadType, Action stopIfPointless)
    {
        var sceneName = to.Scene.ToString();
        var blur = UIManager.Instance.BackgroundBlur;
        UIManager.Instance.ReleaseBlurStack();
        SceneBase? next = null;
        try
        {
            next = nextScene = await LoadScene(sceneName, loadMode, loadType);
            stopIfPointless();
            next.Arrival = to;
            await ScreenStep.Await(next, (done, failed) => next.Initialize(to.Presenter, done, failed));
            stopIfPointless();
        }
        catch when (loadMode == SceneLoadMode.Additive)
        {
            Unload(next, sceneName, null);
            // The present scene stays, unless the game ends.
            if (UIManager.IsValid)
                UIManager.Instance.BackgroundBlur = blur;
            throw;
        }
        var previous = prevSceneBase.Exists() ? prevSceneBase : null;
        var main = loadMode == SceneLoadMode.Additive && mainScene.Exists() ? mainScene : null;
        if (next.IsNeedFade || previous.Exists() && previous.IsNeedFade)
            await ChangeBehindCover(next, previous, main);
        else
            await PlayChangeAnimation(next, previous, main);
        stopIfPointless();
        await ReleasePreviousScene(previous, loadMode);
        stopIfPointless();
        if (loadMode == SceneLoadMode.Additive)
            prevSceneBase = next;
        else
            (prevSceneBase, mainScene, mainSceneCommandName) = (null, next, next.SceneName);
        return next;
    }

    private static async Task<SceneBase> LoadScene(string sceneName, SceneLoadMode loadMode, LoadType loadType)
    {
        var start = Run.Clock.RealTime;
        Scene scene;
        try
        {
            scene = await new SceneAssetRequestCommand(sceneName, loadMode, loadType).RequestAsObservable();
        }
        catch (Exception e)
        {
            Run.Log.Error($"{sceneName}: {e.Message}");
            throw new SequenceException(SequenceExceptionType.LoadSceneFailed, e);
        }
        if (BasicConfig.Instance.IsDebugMode)
            QuillDebug.LogKey("SceneLoadTime", $"Scene:{sceneName} {(Run.Clock.RealTime - start) * 1000:0}msec");
        foreach (var root in scene.Roots)
        {
            var found = root.Get<SceneBase>();
            if (found.Exists())
                return found;
        }
        if (loadMode == SceneLoadMode.Additive)
            Run.Scenes.Close(scene);
        throw new SequenceException(SequenceExceptionType.SceneBaseNotFound, null);
    }

    private static async Task ChangeBehindCover(SceneBase next, SceneBase? previous, SceneBase? main)
    {
        await ScreenStep.AwaitAnimation(next, static done => TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, done));
        Safely(next.Show);
        if (previous.Exists())
            Safely(previous.Hide);
        if (main.Exists())
            Safely(() => main.ChangeSubScene(next));
        await ScreenStep.AwaitAnimation(next, static done => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime, done));
        Safely(next.StartFromShow);
    }

    private static Task PlayChangeAnimation(SceneBase next, SceneBase? previous, SceneBase? main)
    {
        var opening = ScreenStep.AwaitAnimation(next, next.Open);
        var closing = previous.Exists() ? ScreenStep.AwaitAnimation(previous, previous.Close) : Task.CompletedTask;
        if (main.Exists())
            Safely(() => main.ChangeSubScene(next));
        return Task.WhenAll(opening, closing);
    }

    private Task ReleasePreviousScene(SceneBase? previous, SceneLoadMode loadMode)
    {
        var parts = new Pending(this);
        if (previous.Exists())
            Unload(previous, previous.SceneName, parts.Add());
        if (loadMode == SceneLoadMode.Single && mainSceneCommandName is { } old)
        {
            // Loading the new one alone has removed it; its bundle is still held.
            new SceneAssetRequestCommand(old).Release(false, parts.Add());
            mainSceneCommandName = null;
        }
        return ScreenStep.AwaitAnimation(null, parts.Then);
    }

    /// <summary>The same scene may be open twice for a while, so it is not enough to name it.</summary>
    private static void Unload(SceneBase? root, string sceneName, Action? completedEvent)
    {
        if (root.Exists() && root.Object.Scene is { } scene)
            Run.Scenes.Close(scene);
        new SceneAssetRequestCommand(sceneName).Release(false, completedEvent);
    }

    /// <summary>A screen's mistake must not leave the player behind a cover.</summary>
    private static void Safely(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
        }
    }
}
