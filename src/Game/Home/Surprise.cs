using Quill.AssetBundle;
using BRIO.Menu.Home;
using BRIO.Sound;

namespace BRIO.Menu.Surprise;

/// <summary>Heroines greet the player for the season, one page after the other; then home.</summary>
public sealed class Surprise : SceneBase
{
    private const float FadeTime = 0.3f;

    [Authored] private SurprisePresenter presenter;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        CriSoundManager.Instance.CreateSceneSoundManager<SurpriseSceneSoundManager>();
        TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, null);
        presenter.Init(HomeModel.Instance.Surprise ?? new SurpriseSceneModel([]), completedEvent);
    }

    protected override void OnStart()
    {
        TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
        presenter.StartProgress();
    }

    protected override void OnRelease()
    {
        if (CriSoundManager.IsValid)
            CriSoundManager.Instance.ReleaseSceneSoundManager<SurpriseSceneSoundManager>();
    }
}

public sealed class SurpriseSceneSoundManager : SceneSoundManagerBase
{
    public static SurpriseSceneSoundManager? Instance => CriSoundManager.IsValid ? CriSoundManager.Instance.GetSceneSoundManager<SurpriseSceneSoundManager>() : null;

    public void Load(SurpriseModel model, Action? completedEvent)
    {
        if (model.HasVoice)
            Load(new CueSheetCommand(CueSheetType.None, model.CueSheetName), completedEvent);
        else
            completedEvent?.Invoke();
    }

    public void PlayVoice(SurpriseModel model) => PlayVoice(model.CueSheetName, model.CueName);
}

/// <summary>Makes a page for each greeting, and turns them.</summary>
public sealed class SurprisePresenter : Component
{
    public sealed class PageData
    {
        public SurpriseType Type = SurpriseType.Brio;
        public string PrefabName = "";
    }

    [Authored] private SurpriseView view;
    [Authored] private PageData[] pageDataList = [];

    private readonly List<SurprisePagePresenterBase> pageList = [];
    private readonly List<PrefabRequestCommand<SurprisePagePresenterBase>> prefabCommandList = [];
    private readonly SerialDisposable endDisposable = new();

    /// <summary>A greeting without a page is left out.</summary>
    public void Init(SurpriseSceneModel model, Action onCompleted)
    {
        var loading = new Pending(this);
        foreach (var greeting in model.SurpriseList)
        {
            if (Array.Find(pageDataList, page => page.Type == greeting.Type) is not { PrefabName.Length: > 0 } data)
                continue;
            var loaded = loading.Add();
            var command = new PrefabRequestCommand<SurprisePagePresenterBase>($"Surprise/Prefabs/{data.PrefabName}");
            command.RequestAsObservable().Subscribe(template =>
            {
                prefabCommandList.Add(command);
                var page = template.Copy(view.PageRoot);
                page.Init(greeting, loaded);
                page.Object.Active = false;
                pageList.Add(page);
            }, _ => loaded()).AddTo(this);
        }
        Live2DManager.Instance.LoadSituationAsset(loading.Add());
        loading.Then(onCompleted);
    }

    // Without any page this comes before the change to this scene is over.
    public void StartProgress() => PlaySurprise(0, () => this.Once(static () => SequenceManager.Instance.IsScene(SceneType.Surprise), static () =>
    {
        HomeModel.Instance.ReleaseSurprise();
        SequenceManager.Instance.ChangeScene(SceneType.Home, SceneLoadMode.Additive, LoadType.Auto, null);
    }));

    public void PlaySurprise(int index, Action onCompleted)
    {
        if (index >= pageList.Count)
        {
            onCompleted();
            return;
        }
        var page = pageList[index];
        page.Object.Active = true;
        page.StartProgress();
        endDisposable.Disposable = Disposable.Combine(
            this.Watch(() => page.IsEnd, view.ShowNext),
            view.NextAsObservalbe.Take(1).Subscribe(_ =>
            {
                if (index + 1 < pageList.Count)
                    page.Object.Active = false;
                else
                    page.EndProgress();
                PlaySurprise(index + 1, onCompleted);
            }));
    }

    protected override void Destroyed()
    {
        endDisposable.Dispose();
        foreach (var command in prefabCommandList)
            command.Release(false);
    }
}

public sealed class SurpriseView : Component
{
    [Authored] private SceneObject nextObject;
    [Authored] private Button nextButton;
    [Authored] private SceneObject pageRoot;

    public SceneObject PageRoot => pageRoot;
    public Observable<Unit> NextAsObservalbe => nextButton.OnClickAsObservableWithTime(0.5f);

    public void ShowNext(bool isNext) => nextObject.Active = nextButton.Object.Active = isNext;
}
