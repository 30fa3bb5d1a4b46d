using BRIO.Menu.Home;
using BRIO.Sound;

namespace BRIO.Menu.LoginBonus;

/// <summary>The first thing that players see each day: what they get for coming, one page for each bonus; then home.</summary>
public sealed class LoginBonus : Screen<Destination>
{
    private const float FadeTime = 0.3f;

    [Authored] private LoginBonusPresenter presenter;

    protected override Task Prepare(Destination to)
    {
        TransitionManager.Instance.FadeIn(TransitionType.Normal, FadeTime, null);
        return ScreenStep.Await(this, done => presenter.Init(HomeModel.Instance.LoginBonus ?? new LoginBonusSceneModel([]), done));
    }

    protected override void OnStart()
    {
        TransitionManager.Instance.FadeOut(TransitionType.Normal, FadeTime);
        presenter.StartProgress();
    }
}

/// <summary>Makes a page for each bonus that the player has not seen yet, up to the next one that opens with a story.</summary>
public sealed class LoginBonusPresenter : Component
{
    public sealed class PageData
    {
        public LoginBonusType Type = LoginBonusType.Normal;
        public string PrefabName = "";
    }

    [Authored] private BeforeHomePages pages;
    [Authored] private PageData[] pageDataList = [];
    private LoginBonusSceneModel queue = null!;
    private LoginBonusModel[] shown = [];

    /// <summary>A bonus without a page is left out: it lies in the present box all the same.</summary>
    public void Init(LoginBonusSceneModel model, Action onCompleted)
    {
        queue = model;
        Scenario.ScenarioModel.Instance.ClearRewardList(); // what its story brought lies in the present box
        shown = [.. model.LoginBonusList.Where(static bonus => !bonus.IsEnd).TakeWhile(static bonus => !bonus.HasScenario)];
        CriSoundManager.Instance.CreateSceneSoundManager<LoginBonusSceneSoundManager>(this).Load(model, pages.Await());
        foreach (var bonus in shown)
            if (Array.Find(pageDataList, page => page.Type == bonus.Type) is { } data)
                pages.Add<LoginBonusPagePresenterBase>($"Rewards/LoginBonus/Prefabs/{data.PrefabName}", (page, loaded) => page.Init(model, bonus, loaded));
        pages.WhenReady(onCompleted);
    }

    /// <summary>The way home leads to the rest, if there is any.</summary>
    public void StartProgress() => pages.Play(SceneType.LoginBonus, () =>
    {
        foreach (var bonus in shown)
            bonus.End();
        if (queue.Current is null)
            HomeModel.Instance.ReleaseLoginBonus();
    });
}
