/*
 * Runs the scene of seasonal greetings that comes before home. Prepare waits until
 * SurprisePresenter has added a page for each greeting and the pages are ready; OnStart then fades
 * out and plays them. The pages get HomeModel's ReleaseSurprise as a callback.
 */
using BRIO.Menu.Home;
using BRIO.Sound;

namespace BRIO.Menu.Surprise;

/// <summary>Heroines greet the player for the season, one page after the other; then home.</summary>
public sealed class Surprise : Screen<Destination>
{
    private const float FadeTime = 0.3f;

    [Authored] private SurprisePresenter presenter;

    protected override Task Prepare(Destination to)
    {
        // Must exist before presenter.Init, because the pages load their voices through it.
        CriSoundManager.Instance.CreateSceneSoundManager<SurpriseSceneSoundManager>(this);
        TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, null);
        // Without greetings an empty array is passed, which gives no pages; the constructor
        // without arguments would make samples.
        return ScreenStep.Await(this, done => presenter.Init(HomeModel.Instance.Surprise ?? new SurpriseSceneModel([]), done));
    }

    protected override void OnStart()
    {
        TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
        presenter.StartProgress();
    }
}

public sealed class SurpriseSceneSoundManager : SceneSoundManagerBase
{
    public static SurpriseSceneSoundManager? Instance => CriSoundManager.Find<SurpriseSceneSoundManager>();

    public void Load(SurpriseModel model, Action? completedEvent)
    {
        // A greeting without a voice still calls back, or the page that waits for it would never
        // be ready.
        if (model.HasVoice)
            Load(new CueSheetCommand(CueSheetType.None, model.CueSheetName), completedEvent);
        else
            completedEvent?.Invoke();
    }

    public void PlayVoice(SurpriseModel model) => PlayVoice(model.CueSheetName, model.CueName);
}

/// <summary>Makes a page for each greeting.</summary>
public sealed class SurprisePresenter : Component
{
    public sealed class PageData
    {
        public SurpriseType Type = SurpriseType.Brio;
        public string PrefabName = "";
    }

    [Authored] private BeforeHomePages pages;
    [Authored] private PageData[] pageDataList = [];

    /// <summary>A greeting without a page is left out.</summary>
    public void Init(SurpriseSceneModel model, Action onCompleted)
    {
        // The first entry of the greeting's type counts, and one with an empty PrefabName is
        // skipped like a missing one.
        foreach (var greeting in model.SurpriseList)
            if (Array.Find(pageDataList, page => page.Type == greeting.Type) is { PrefabName.Length: > 0 } data)
                pages.Add<SurprisePagePresenterBase>($"Surprise/Prefabs/{data.PrefabName}", (page, loaded) => page.Init(greeting, loaded));
        pages.WhenReady(onCompleted);
    }

    public void StartProgress() => pages.Play(SceneType.Surprise, HomeModel.Instance.ReleaseSurprise);
}
