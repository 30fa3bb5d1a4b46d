using BRIO.Menu.Broadcast.Scenario;
using Quill;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>Levels of effort, by the names that the engine knows them by.</summary>
public enum QualityLevels { BRIOLow, BRIOMidium }

/// <summary>
/// Brings the game from nothing to its first scene, and back there at any time. It keeps the records of this device and saves
/// them in the frame in which they change.
/// </summary>
public sealed partial class GameManager : SingletonComponent<GameManager>
{
    /// <summary>In the order in which they are reached; a restart goes back to <see cref="Released"/>.</summary>
    public enum State { Idle, CreatedSelf, CreatedPrimaryManager, Released, NetworkInitialized, AssetBundleInitialized }

    private const string TemplateName = "Framework/GameManager";

    [Authored] private TransitionManager transitionManager;
    [Authored] private CameraManager cameraManager;
    [Authored] private UIManager uiManager;

    private State state;
    private UserSaveData? saveData;
    private DownloadData? downloadData;
    private AssetCacheSaveData? assetCacheSaveData;

    public UserSaveData SaveData => saveData ??= UserSaveData.Obtain();
    public DownloadData DownloadData => downloadData ??= DownloadData.Load(0);
    public AssetCacheSaveData AssetCacheSaveData => assetCacheSaveData ??= AssetCacheSaveData.Load(0);

    /// <summary>Whether the player has yet to agree to the terms of use in force.</summary>
    public bool IsNeedPolicy => SaveData.UserPolicyVersion != GameModel.PolicyVersion;

    /// <summary>Once for each run, before its first scene.</summary>
    public static void InitializeBeforeSceneLoad()
    {
        Run.Clock.FrameRate = GameModel.FrameRate;
        Run.Log.OnlyErrors = BasicConfig.Instance.IsProduction;
        Run.Drawing.QualityLevels = Enum.GetNames<QualityLevels>();
        ScreenManager.Instance.Initialize();
        GrowthPushManager.Instance.AddGetTokenEvent(OnGetToken);
        GrowthPushManager.Instance.Initialize();
        var template = Run.Assets.BuiltIn<Template>(TemplateName) ?? throw new InvalidOperationException("The content of the game is missing");
        Run.Scenes.Keep(template.Make());
    }

    public static void OnGetToken(string token) =>
        GrowthPushManager.Instance.SetTag("Development", BasicConfig.Instance.IsProduction ? "false" : "true");

    protected override void Started()
    {
        // Without its template there is only the player's record.
        if (transitionManager.Exists())
            Initialize();
    }

    protected override void Updated()
    {
        saveData?.SaveChanges();
        downloadData?.SaveChanges();
    }

    // State

    /// <summary>The present state, then each new one.</summary>
    public Observable<State> StateAsObservable() => Observable.Create<State>(observer => Watches.Watch(() => state).Subscribe(observer.OnNext).AddTo(this));

    /// <summary>One value, in the first frame in which the game is in this state.</summary>
    public Observable<Unit> StateAsObservableOnce(State state) => When(() => this.state == state);

    public Observable<Unit> InitializedScreenManagerAsObservable() => When(() => state > State.Idle);
    public Observable<Unit> InitializedCameraManagerAsObservable() => When(() => state > State.CreatedSelf);

    private Observable<Unit> When(Func<bool> condition) => Observable.Create<Unit>(observer => this.Once(condition, () =>
    {
        observer.OnNext(Unit.Default);
        observer.OnCompleted();
    }), rawObserver: true);

    // Settings of this device

    public void UpdateQuality()
    {
        var level = (SaveData.PowerSaving ? QualityLevels.BRIOLow : QualityLevels.BRIOMidium).ToString();
        for (var i = Run.Drawing.QualityLevels.Count - 1; i >= 0; i--)
            if (Run.Drawing.QualityLevels[i] == level)
                Run.Drawing.Quality = i;
    }

    /// <summary>Forgets all that this device remembers of the player.</summary>
    public void DeleteSaveData()
    {
        saveData = null;
        UserSaveData.Delete(0);
        ForgetInterrupted();
    }

    /// <summary>Makes this device that of a new player.</summary>
    public void ResetUser()
    {
        DeleteSaveData();
        Api.NetworkManager.Instance.Reset();
        Restart();
    }

    /// <summary>Forgets the lesson or the broadcast that was under way: nobody can go back to it.</summary>
    private static void ForgetInterrupted()
    {
        Api.LessonSaveData.Delete(0);
        Menu.Lesson.LessonAutoModel.Instance.Release();
        BroadcastSaveData.Delete(0);
    }

    /// <summary>Notes that this device's files are as this build wants them.</summary>
    public void SetLatestAssetCacheVersion()
    {
        AssetCacheSaveData.AssetBundleCacheVersion = AssetBundleConfig.AssetBundleCacheVersion;
        AssetCacheSaveData.Save(0);
    }

    public void DeleteAssetCacheVersion()
    {
        assetCacheSaveData = null;
        AssetCacheSaveData.Delete(0);
    }

    /// <summary>Shows that the server is closed for a while, in the place of everything that is open.</summary>
    public void Maintenance()
    {
        Run.Clock.Scale = 1;
        PopupManager.Instance.Release();
        PopupManager.Instance.Initialize();
        LessonAutoPreparationViewManager.Clear();
        UIManager.Instance.Refresh();
        SequenceManager.Instance.ChangeScene(SceneType.Maintenance, 0, true, SceneLoadMode.Single, LoadType.ResourcesLoad, null);
    }
}
