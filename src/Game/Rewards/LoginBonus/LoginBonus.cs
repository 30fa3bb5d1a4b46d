using BRIO.Menu.Home;
using BRIO.Sound;

namespace BRIO.Menu.LoginBonus;

/// <summary>The first thing that players see each day: what they get for coming, one page for each bonus; then home.</summary>
public sealed class LoginBonus : SceneBase
{
    private const float FadeTime = 0.3f;

    [Authored] private LoginBonusPresenter presenter;

    protected override void OnInitialize(Action completedEvent, SequenceErrorDelegate errorEvent)
    {
        TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, null);
        presenter.Init(HomeModel.Instance.LoginBonus ?? new LoginBonusSceneModel([]), completedEvent);
    }

    protected override void OnStart()
    {
        TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
        presenter.StartProgress();
    }

    protected override void OnRelease()
    {
        if (CriSoundManager.IsValid)
            CriSoundManager.Instance.ReleaseSceneSoundManager<LoginBonusSceneSoundManager>();
    }
}

/// <summary>Makes a page for each bonus that the player has not seen yet.</summary>
public sealed class LoginBonusPresenter : Component
{
    public sealed class PageData
    {
        public LoginBonusType Type = LoginBonusType.Normal;
        public string PrefabName = "";
    }

    [Authored] private BeforeHomePages pages;
    [Authored] private PageData[] pageDataList = [];

    /// <summary>A bonus without a page is left out: it lies in the present box all the same.</summary>
    public void Init(LoginBonusSceneModel model, Action onCompleted)
    {
        CriSoundManager.Instance.CreateSceneSoundManager<LoginBonusSceneSoundManager>().Load(model, pages.Await());
        foreach (var bonus in model.LoginBonusList)
            if (!bonus.IsEnd && Array.Find(pageDataList, page => page.Type == bonus.Type) is { } data)
                pages.Add<LoginBonusPagePresenterBase>($"LoginBonus/Prefabs/{data.PrefabName}", (page, loaded) => page.Init(model, bonus, loaded));
        pages.WhenReady(onCompleted);
    }

    public void StartProgress() => pages.Play(SceneType.LoginBonus, HomeModel.Instance.ReleaseLoginBonus);
}
