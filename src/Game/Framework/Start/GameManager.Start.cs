/*
 * Drives the game from its first managers to the point where scenes may run, and does it again on
 * a restart. The first run creates the lasting managers, while a restart fades out, releases what
 * was loaded and reinitialises only part of them. Both then connect, prepare the asset bundles and
 * load the manager assets, in that order, inside Try, which logs failures and opens the error
 * dialog. The shared state field tells waiting scenes such as Boot how far things are, and the
 * attempt counter lets a newer run stop an older one after its awaits.
 */
using BRIO.Load;
using BRIO.Maintenance;
using Quill;
using Quill.AssetBundle;
using Quill.Network;

namespace BRIO;

/// <summary>
/// The steps of a start and of a restart. Each ends by itself or with an error that the player answers; a new restart takes the
/// place of one that still waits.
/// </summary>
partial class GameManager
{
    private const string ManagerAssetPath = "Common/Managers";
    private const string ManagerAssetName = "ManagerAssets";
    private const float FadeTime = 0.3f;

    private AssetRequestCommand<ManagerAssets>? managerCommand;
    private ManagerAssets? managerAssets;
    /// <summary>
    /// Number of the latest run of Try; a run whose own number is lower has been overtaken.
    /// </summary>
    private int attempt;
    /// <summary>
    /// True only from the start of a restart until its release phase ends. Further calls of Restart
    /// are dropped in that time; later ones are accepted and overtake the run that is still
    /// loading.
    /// </summary>
    private bool isReleasing;

    private async void Initialize()
    {
        state = State.CreatedSelf;
        UpdateQuality();
        // Stays outside Try because the dialog that Try opens on an error needs the PopupManager
        // that is created here.
        CreateManager();
        state = State.CreatedPrimaryManager;
        GameLog.Renew(Object);
        await Try(async isWanted =>
        {
            await StartConnection(isWanted);
            state = State.NetworkInitialized;
            await InitializeAssetBundle(isWanted);
            await LoadManagerAsset(isWanted);
            state = State.AssetBundleInitialized;
        });
    }

    /// <summary>
    /// Runs once, from Initialize. A restart does not come here, so what is created and subscribed
    /// must survive ReleaseManager or be initialised again in Restart, as the popups and the
    /// LoadManager are.
    /// </summary>
    private void CreateManager()
    {
        TimeManager.Instance.Initialize();
        // The camera copy must come before the transition copy, which is given its overlay camera.
        Run.Scenes.Keep(cameraManager.Copy().Object);
        transitionManager.Copy().SetCamera(CameraManager.Instance.OverlayCamera);
        uiManager.Copy().Initialize();
        AdjustManager.Instance.Initialize();
        InitializeLoadManager();
        PopupManager.CreateInstance();
        PopupManager.Instance.Initialize();
        SceneSwitcher.CreateInstance();
        SequenceManager.CreateInstance();
        BackgroundManager.CreateInstance();
        ShowErrorsOfServer();
        Run.Application.Pauses.Subscribe(Leave).AddTo(this);
    }

    /// <summary>Starts again, from anywhere. The records of this device stay.</summary>
    public async void Restart()
    {
        if (isReleasing)
            return;
        isReleasing = true;
        Run.Clock.Scale = 1;
        Run.Screen.KeepAwake = false;
        await Try(async isWanted =>
        {
            try
            {
                await ScreenStep.AwaitAnimation(this, static done => TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, done));
                await ScreenStep.AwaitAnimation(this, SequenceManager.Instance.ReleaseCurrentScene);
                // Nobody could answer what a key or a tap opens now.
                UIManager.Instance.ForceBlock(true);
                ReleaseManager();
                // Ranks above CreatedPrimaryManager, so the waits for the screen and camera
                // managers still hold during a restart, while a wait for AssetBundleInitialized
                // does not.
                state = State.Released;
                GameLog.Renew(Object);
                await this.Frames(2);
            }
            finally
            {
                // Cleared even when a fade or a release throws; otherwise every later restart
                // would be ignored.
                isReleasing = false;
            }
            // A scene that was still changing may have taken the cover along.
            TransitionManager.Instance.FadeIn(TransitionType.Normal, 0);
            LoginManager.Instance.Logout();
            // Nothing of the old game stays that could still ask or answer.
            Run.Scenes.Clear();
            PopupManager.Instance.Release();
            PopupManager.Instance.Initialize();
            InitializeLoadManager();
            await StartConnection(isWanted);
            await InitializeAssetBundle(isWanted);
            await LoadManagerAsset(isWanted);
            state = State.AssetBundleInitialized;
            UIManager.Instance.Refresh();
            // The state is already AssetBundleInitialized here, so a newly opened Boot finds its
            // condition met and goes on.
            if (Run.Scenes.Active.Name is "Boot" or nameof(SceneType.Maintenance))
                OpenBoot(static () => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime));
            else
                SequenceManager.Instance.ReturnTitle();
        });
    }

    /// <summary>Opens the first scene, which waits until the game has started.</summary>
    public void OpenBoot(Action? opened = null) =>
        Run.Scenes.Load("Boot", alone: true, _ => opened?.Invoke(), error => PopupManager.Instance.ErrorCritical(error.Message));

    /// <summary>
    /// A restart can come before the manager assets have arrived: the command may then be set while
    /// the assets are still null, or both may be null. Clearing the fields keeps a second restart
    /// from releasing the same objects twice.
    /// </summary>
    private void ReleaseManager()
    {
        PopupManager.Instance.Release();
        LessonAutoPreparationViewManager.Clear();
        BackgroundManager.Instance.Delete(FadeTime, false, false, null);
        TutorialManager.Release();
        managerAssets?.Release();
        managerAssets = null;
        managerCommand?.Release(false);
        managerCommand = null;
        MasterModelManager.Instance.Release();
        ResourceManager.Instance.ReleaseAll();
        AssetManager.Instance.Release();
        LoadManager.Instance.Release();
    }

    private static void InitializeLoadManager() => LoadManager.Instance.Initialize(PerformanceChecker.GetSpec() == Spec.High ? 4 : 2);

    /// <summary>Takes the steps of a start; what goes wrong without a word of its own ends in a dialog that restarts.</summary>
    private async Task Try(Func<Action, Task> steps)
    {
        // If the start holds 1 and a restart raises attempt to 2, the start's next check finds 1
        // != 2 and throws a cancellation, which is logged without a dialog.
        var mine = ++attempt;
        try
        {
            await steps(StopIfUnwanted);
        }
        catch (OperationCanceledException e)
        {
            Run.Log.Info(e.Message);
        }
        catch (Exception e)
        {
            Run.Log.Exception(e);
            // An overtaken run only logs its error, so its dialog can't cover the newer run.
            if (mine == attempt)
                PopupManager.Instance.ErrorCritical(e);
        }

        // To be called after each await of a step, before anything shared is touched, since a
        // restart may have begun during the wait.
        void StopIfUnwanted()
        {
            if (mine != attempt)
                throw new OperationCanceledException("The game has started again meanwhile");
        }
    }

    /// <summary>
    /// Tries until the login succeeds. Only a NetworkException leads to another try; other
    /// exceptions leave the loop and reach Try.
    /// </summary>
    private async Task StartConnection(Action stopIfUnwanted)
    {
        NetworkSaveData.TakeBack();
        while (true)
        {
            try
            {
                await LoginManager.Instance.Initialize();
                stopIfUnwanted();
                return;
            }
            catch (NetworkException error)
            {
                // Checked before the message, so an overtaken run opens no popup.
                stopIfUnwanted();
                if (error.ErrorLevel == ErrorLevel.Others)
                    await Tell(error.Message);
            }
            // Puts a frame between two tries, even when nothing was shown to the player.
            await this.Frames(1);
            stopIfUnwanted();
        }
    }

    private async Task InitializeAssetBundle(Action stopIfUnwanted)
    {
        while (true)
        {
            // Turns the two callbacks into one result, where null means success. Each round needs
            // a new source, because a task completes only once.
            var answer = new TaskCompletionSource<Exception?>();
            AssetManager.Instance.Initialize(() => answer.TrySetResult(null), error => answer.TrySetResult(error));
            var error = await answer.Task;
            stopIfUnwanted();
            if (error is null)
                break;
            await Tell(error.Message);
            stopIfUnwanted();
        }
        // A failure there restarts.
        var loaded = new TaskCompletionSource();
        MasterModelManager.Instance.Load(() => loaded.TrySetResult());
        await loaded.Task;
        stopIfUnwanted();
    }

    private async Task LoadManagerAsset(Action stopIfUnwanted)
    {
        // Kept in the field before the wait, so that ReleaseManager can release a request still
        // under way.
        managerCommand = new AssetRequestCommand<ManagerAssets>(ManagerAssetPath, ManagerAssetName, LoadType.Auto);
        managerAssets = await managerCommand.RequestAsObservable();
        stopIfUnwanted();
        managerAssets.Instantiate();
        // The state moves on only after this wait, because Boot uses sound and movies as soon as
        // it sees AssetBundleInitialized.
        await ScreenStep.Await(this, (done, _) => this.Once(static () =>
            Sound.CriSoundManager.IsInitialized && Movie.CriMovieManager.IsInitialized && LoadingManager.IsInitialized, done));
        stopIfUnwanted();
    }

    /// <summary>
    /// Completes when the popup calls back. SetResult throws on a second call, so the callback may
    /// come only once.
    /// </summary>
    private static Task Tell(string message)
    {
        var read = new TaskCompletionSource();
        PopupManager.Instance.Error(message, read.SetResult);
        return read.Task;
    }

    private static void Leave(bool isAway)
    {
        // Coming back clears the notifications in any scene; going away checks for them only in
        // the main scene.
        if (!isAway)
            LocalNotificationManager.Instance.Clear();
        else if (Run.Scenes.Active.Name == nameof(SceneType.Main))
            LocalNotificationManager.Instance.CheckNotificationRequest();
    }

    // Screens for errors of the server

    private static void ShowErrorsOfServer()
    {
        var screens = ErrorScreens.Instance;
        screens.Error = static (text, pressed) => PopupManager.Instance.Error(text, pressed);
        screens.Restart = static () => Instance.Restart();
        screens.AppUpdate = AppUpdatePopup.Show;
        screens.ForgetInterrupted = ForgetInterrupted;
        screens.Maintenance = static (isRelease, message) =>
        {
            // Set before the scene change is requested, so the message is in the model when the
            // maintenance scene opens.
            MaintenanceModel.Instance.SetMessage(isRelease ? MaintenanceType.Release : MaintenanceType.Normal, message);
            Instance.Maintenance();
        };
    }
}
