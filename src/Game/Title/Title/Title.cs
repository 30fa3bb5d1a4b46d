using BRIO.Menu;
using Quill.AssetBundle;

namespace BRIO.Title;

/// <summary>Where each session begins: from here the player logs in and comes to the main scene.</summary>
public sealed class Title : Screen<Destination>
{
    private const float FadeTime = 0.25f;
    private const int TownId = 9;

    private const string RefreshMessage =
        """
        <size=27>ゲームデータ抽出の不正対策として、
        キャッシュデータの削除と更新を行います。</size>

        <size=20><color=red>※ゲームデータの再ダウンロードを行うため、10GB以上の
        空き容量を確保の上、wi-fi環境でのダウンロードを
        推奨しています。</color></size>
        """;

    /// <summary>The bundles of the first screens behind the title.</summary>
    private static readonly string[] NextBundles = ["Scenes/Main", "Scenes/Home", "Common/SituationAsset"];

    [Authored] private Button nextButton;
    [Authored] private Button transferButton;
    [Authored] private Button titleMenuButton;
    [Authored] private TransferPopup transferPopup;
    [Authored] private TitleMenuPopup titleMenuPopup;
    [Authored] private YesNoWebViewPopup yesNoWebViewPopup;

    /// <summary>The bundles and sounds that the menus need on this device.</summary>
    [Authored] private DownloadAsset menuDownloadAsset;

    /// <summary>Silent until the player has been in once.</summary>
    public override bool IsPlayBgm => GameManager.Instance.SaveData.IsTitleBgmPlay;

    /// <summary>The town from the agency's hill, as it looks at this hour.</summary>
    protected override Task Prepare(Destination to) => ScreenStep.Await(this, done => BackgroundManager.Instance.Change(
        TownId, IsBackgroundBlur, true, 0, done, error =>
        {
            Run.Log.Exception(error);
            done();
        }));

    protected override void OnStart()
    {
        this.OnTap(nextButton, Begin, ShowError);
        this.OnTap(transferButton, async () =>
        {
            await LogIn();
            PopupManager.Instance.Open(transferPopup).Init(GameManager.Instance.Restart);
        }, ShowError);
        this.OnTap(titleMenuButton, () => PopupManager.Instance.Open(titleMenuPopup).Init());
        OpenAhead();
        TitleDebug.Open(nextButton.Object.GetAbove<Canvas>()!.Object);
    }

    /// <summary>
    /// Opens what is on the device already while the player looks at the title. It stays open until the game starts again:
    /// players come home all the time.
    /// </summary>
    private static void OpenAhead()
    {
        foreach (var bundle in NextBundles)
            if (AssetManager.Instance.IsAlreadyDownloaded(bundle, isDependencies: true))
                AssetManager.Instance.Load(bundle, LoadType.Auto, static _ => { }, static _ => { });
    }

    // The way in. Each step that fails says so, and the player can tap again.

    private async Task Begin()
    {
        Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.TitleTop);
        await LogIn();
        if (GameModel.IsTutorialEnd)
            GameManager.Instance.SaveData.SetIsTitleBgmPlay();
        ShowPolicyPopup(GameModel.IsTutorialEnd ? GoHome : PlayTutorial);
    }

    private void GoHome() => ForceCacheClear(() => this.Perform(async () =>
    {
        await UserModelManager.Instance.RequestPlayer();
        DownloadManager.Instance.Download(menuDownloadAsset.Model, completedEvent: Enter);
    }, tell: ShowError));

    /// <summary>A beginner goes on where the server says that they stand.</summary>
    private void PlayTutorial() => this.Perform(static async () =>
    {
        // A new device has nothing to refresh.
        GameManager.Instance.SetLatestAssetCacheVersion();
        await TutorialManager.Load();
        await TutorialModel.Instance.RequestIndex();
        TutorialManager.Instance.PlayProgress();
    }, tell: ShowError);

    private static async Task LogIn()
    {
        await LoginManager.Instance.Login();
        GrowthPushManager.Instance.TrackEvent("Login");
    }

    /// <summary>Goes on once the player has agreed to the terms in force.</summary>
    public void ShowPolicyPopup(Action onNext)
    {
        if (!GameManager.Instance.IsNeedPolicy)
        {
            onNext();
            return;
        }
        WebViewPopup.Show(yesNoWebViewPopup, WebViewType.PolicyUser, null).InitYesNo(() =>
        {
            GameManager.Instance.SaveData.SetPolicyVersion(GameModel.PolicyVersion);
            onNext();
        });
    }

    /// <summary>Goes on if the downloads of this device are good for this build. Otherwise the game starts again without them.</summary>
    public static void ForceCacheClear(Action completedEvent)
    {
        // A device that has never been in has nothing to clear.
        if (!AssetCacheSaveData.IsExist(0))
            GameManager.Instance.SetLatestAssetCacheVersion();
        if (GameManager.Instance.AssetCacheSaveData.IsRequiredCacheClear(AssetBundleConfig.AssetBundleCacheVersion))
            PopupManager.Instance.OpenOK("データ更新", RefreshMessage, CacheClearing.ClearBundles);
        else
            completedEvent();
    }

    /// <summary>Keeps the screen covered until the first screen of the main scene stands.</summary>
    private static void Enter() => TransitionManager.Instance.FadeIn(TransitionType.White, FadeTime, static () =>
    {
        // The back key may have asked whether to leave meanwhile.
        if (PopupManager.Instance.IsOpenPopup)
            PopupManager.Instance.CloseAll(OpenMain);
        else
            OpenMain();
    });

    private static void OpenMain() => SequenceManager.Instance.ChangeScene(SceneType.Main, SceneLoadMode.Single, LoadType.Auto, static main => main.Once(
        static () => !SequenceManager.Instance.IsScene(SceneType.Main), static () => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime)));

    private static void ShowError(Api.NetworkException error)
    {
        // The player has read of all others already.
        if (error.ErrorLevel == Api.ErrorLevel.Others)
            PopupManager.Instance.Error(error);
    }
}
