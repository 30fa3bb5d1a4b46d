using BRIO.Load;
using BRIO.Menu.Lesson;
using BRIO.Menu.Recording;
using BRIO.Menu.Scenario;
using BRIO.Menu.Story;
using Quill.AssetBundle;

namespace BRIO;

/// <summary>
/// Leads a beginner from step to step: through the prologue, the first scouting, a lesson, a training and a recording to the home
/// screen. Later it shows the guides of first visits, and goes after each.
/// </summary>
public sealed class TutorialManager : SingletonComponent<TutorialManager>
{
    public static string AssetName => "Tutorial/TutorialManager";

    private const float FadeTime = 0.3f;
    private const string NotLost = "※スキップしてもストーリーは後から読めます";
    private int savePoint;

    [Authored] private TutorialPresenter presenter;
    [Authored] private TutorialAsset tutorialAsset;
    [Authored] private TutorialMovieController movie;

    /// <summary>The bundles and sounds of the home screen.</summary>
    [Authored] private DownloadAsset menuDownloadAsset;
    private PrefabRequestCommand<TutorialManager>? assetCommand;

    /// <summary>Whether only the script leads on.</summary>
    public static bool IsPlaying => IsValid && Instance.presenter.IsPlaying;

    private static TutorialModel Model => TutorialModel.Instance;

    /// <summary>Loads the tutorial, which stays until <see cref="Release"/>.</summary>
    public static async Task Load()
    {
        if (IsValid)
            return;
        var command = new PrefabRequestCommand<TutorialManager>(AssetName);
        var manager = (await command.RequestAsObservable()).Copy();
        Run.Scenes.Keep(manager.Object);
        manager.assetCommand = command;
    }

    /// <summary>Ends the tutorial and gives back all that it has loaded.</summary>
    public static void Release()
    {
        if (IsValid)
            Instance.Object.Destroy();
        TutorialModel.Instance.Release();
    }

    protected override void Destroyed()
    {
        assetCommand?.Release(false);
        base.Destroyed();
    }

    // Steps

    /// <summary>Plays the step that comes next.</summary>
    public void PlayProgress()
    {
        AdjustManager.Instance.TrackEvent(AdjustEventParam.GetTutorialEvents(Model.NextProgress));
        switch (Model.NextProgress)
        {
            case TutorialProgress.Entry:
                Model.Next();
                Book(PlayProgress);
                break;
            case TutorialProgress.Prologue1 when Model.SubProgress == 0: PlayScenario(); break;
            case TutorialProgress.Prologue1 when Model.SubProgress == 1: PlayMovie(); break;
            case TutorialProgress.Prologue2: ShowSkipPopup($"プロローグ前編を開始します\n前編のストーリーを読みますか？\n\n{NotLost}"); break;
            case TutorialProgress.Prologue4_1: ShowSkipPopup($"プロローグ中編を開始します\n中編のストーリーを読みますか？\n\n※レッスンのチュートリアルも含みます\n{NotLost}"); break;
            case TutorialProgress.Prologue5_2: ShowSkipPopup($"プロローグ後編を開始します\n後編のストーリーを読みますか？\n\n{NotLost}"); break;
            case TutorialProgress.Prologue3 or TutorialProgress.Prologue4_2 or TutorialProgress.Prologue5_1 or TutorialProgress.Prologue6 or TutorialProgress.Prologue7 or TutorialProgress.Prologue8:
                Book(PlayScenario);
                break;
            case TutorialProgress.Gacha or TutorialProgress.GachaResult: ChangeScene(SceneType.Gacha); break;
            case TutorialProgress.Lesson: ChangeScene(SceneType.LessonPreparation); break;
            case TutorialProgress.Enhance or TutorialProgress.Recording: ChangeScene(SceneType.RecordingPreparation); break;
            case TutorialProgress.NameEdit: Book(static () => ChangeScene(SceneType.Home)); break;
            case TutorialProgress.End:
                AppNotificationModel.Present();
                GameManager.Instance.Restart();
                break;
        }
    }

    /// <summary>Books the step, and goes on.</summary>
    private void Book(Action next) => ScreenStep.Follow(Model.Book, next, static _ => { });

    private void ShowSkipPopup(string msg)
    {
        GameManager.Instance.SaveData.SetIsTitleBgmPlay();
        var question = PopupManager.Instance.OpenYesNo("スキップ確認", msg, () => Book(PlayScenario), () =>
        {
            Model.SkipProgress();
            PlayProgress();
        }, isClosePushOutSide: false)!;
        question.SetOkButtonText("読む");
        question.SetNoButtonText("スキップ");
        question.DisableCloseButton();
    }

    /// <summary>The first story begins at once, the others in their menu.</summary>
    private void PlayScenario()
    {
        // The save point holds until the story has been read, however often that has to be begun.
        savePoint = Model.NextProgress is TutorialProgress.Prologue4_2 or TutorialProgress.Prologue5_2 ? 1 : 0;
        if (Model.NextProgress == TutorialProgress.Prologue1)
            ScenarioModel.Instance.SetLoadTutorialChapterParam(static () => ChangeScene(SceneType.Scenario));
        else
            ChangeScene(SceneType.Story, (int)Story.Scene.MainScenario, needFade: true);
    }

    /// <summary>A story has been read. The first one goes on with the opening.</summary>
    public void EndScenario()
    {
        if (Model.NextProgress == TutorialProgress.Prologue1)
            Model.NextSub();
        PlayProgress();
    }

    /// <summary>While the opening plays, all that the first hour needs is fetched.</summary>
    private void PlayMovie()
    {
        LoadManager.Instance.SetIsDisplayTimeoutPopupDownloadOnly(false);
        movie.Play(() => Download(() =>
        {
            LoadManager.Instance.SetIsDisplayTimeoutPopupDownloadOnly(true);
            movie.IsDownloadEnd = true;
        }), () =>
        {
            Model.Next();
            PlayProgress();
        });
    }

    private void Download(Action onCompleted)
    {
        var download = TutorialModel.CreateDownloadModel(tutorialAsset);
        download.AddAssetBundleList(menuDownloadAsset.Model.AssetBundleNameList);
        download.AddCueSheetNameList(menuDownloadAsset.Model.CueSheetNameList);
        DownloadManager.Instance.Download(download, completedEvent: onCompleted, notEnoughSpaceEndEvent: () => Download(onCompleted));
    }

    /// <summary>The first change leaves the title for the main scene, which opens the screen below itself.</summary>
    private static void ChangeScene(SceneType type, int presenterIndex = 0, bool needFade = false)
    {
        var sequence = SequenceManager.Instance;
        if (sequence.IsEmpty)
        {
            SceneConfig.SetDefaultSubScene(type, presenterIndex);
            TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, () => sequence.ChangeScene(SceneType.Main, SceneLoadMode.Single, LoadType.Auto, null));
        }
        else if (needFade)
            TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, () => sequence.ChangeScene(type, presenterIndex, false, SceneLoadMode.Additive, LoadType.Auto,
                static _ => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime)));
        else
            sequence.ChangeScene(type, presenterIndex, false, SceneLoadMode.Additive, LoadType.Auto, null);
    }

    /// <summary>The story of the present step, or the first one.</summary>
    public static int GetStoryId() => Math.Max(1, StoryOf(Model.NextProgress));

    /// <summary>The story of a step, among the eight of the prologue; 0 for a step without one.</summary>
    public static int StoryOf(TutorialProgress step) => step switch
    {
        TutorialProgress.Prologue1 => 1,
        TutorialProgress.Prologue2 => 2,
        TutorialProgress.Prologue3 => 3,
        TutorialProgress.Prologue4_1 or TutorialProgress.Prologue4_2 => 4,
        TutorialProgress.Prologue5_1 or TutorialProgress.Prologue5_2 => 5,
        TutorialProgress.Prologue6 => 6,
        TutorialProgress.Prologue7 => 7,
        TutorialProgress.Prologue8 => 8,
        _ => 0,
    };

    /// <summary>Where in the story the step begins: two of them wait for what the player does meanwhile.</summary>
    public static int GetScenarioSavePoint() => Instance.savePoint;

    // Scripts

    /// <summary>A screen of the tutorial stands: uncovers it, and shows what to do there.</summary>
    public static void Begin(Action? completedEvent = null)
    {
        Uncover();
        Instance.PlayScript(completedEvent);
    }

    public static void Uncover() => TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);

    public void PlayScript(Action? completedEvent) => Play(tutorialAsset.ScenarioList, (int)Model.NextProgress, Model.SubProgress, completedEvent);

    /// <summary>Shows the way to a place that the player has never seen, if there is one and nobody does so already.</summary>
    /// <param name="id">The guide.</param>
    /// <param name="subId">The place where the player is.</param>
    /// <param name="completedEvent">Called when the way has been shown, or could not be followed.</param>
    /// <returns>Whether there was anything to show.</returns>
    public static bool Guide(NavigationId id, int subId, Action? completedEvent = null)
    {
        if (IsPlaying || !UserModelManager.Instance.IsNeedNavigation(id))
            return false;
        ChooseWhatIsKnown(id);
        PlayNavigationScript(id, subId, completedEvent);
        return true;
    }

    /// <summary>
    /// Leads a first lesson to the work of the tutorial, and a first recording to the easiest level. Without a choice they would be
    /// the newest work and the hardest level.
    /// </summary>
    private static void ChooseWhatIsKnown(NavigationId id)
    {
        if (id == NavigationId.Lesson)
            LessonSelectSceneModel.Choose(LessonType.Main, MasterModelManager.Instance.LessonMasterList[0].ProductId);
        else if (id == NavigationId.Recording)
            RecordingSelectSceneModel.Choose(LevelType.Beginner);
    }

    public static void PlayNavigationScript(NavigationId id, int subId, Action? completedEvent) => PopupManager.Instance.Perform(async () =>
    {
        await Load();
        var manager = Instance;
        manager.Play(manager.tutorialAsset.NavigationList, (int)id, subId, () =>
        {
            manager.After(FadeTime, static () =>
            {
                if (!IsPlaying)
                    Release();
            });
            completedEvent?.Invoke();
        });
    });

    private void Play(TutorialScenarioData[] list, int id, int subId, Action? completedEvent)
    {
        if (Array.Find(list, scenario => scenario.Id == id && scenario.SubId == subId) is { } found)
            presenter.Play(found, completedEvent);
        else
            completedEvent?.Invoke();
    }
}
