namespace BRIO.Menu.LoginBonus;

/// <summary>A heroine has her birthday: she jumps out of a present, and the player gets what she likes best, to bring it to her.</summary>
public sealed class LoginBonusBirthdayPagePresenter : LoginBonusHeroinePagePresenterBase
{
    private const string In = "In", Main = "Main";

    [Authored] private Animator anime;
    [Authored] private Button touchButton;
    [Authored] private LoginBonusReward today;
    [Authored] private Label heroineName;
    [Authored] private Label info;

    protected override HomeHeroineModel Heroine => new(model.HeroineId);
    protected override SituationType Situation => SituationType.LoginBonus;
    protected override int SituationId => 2;

    /// <summary>Her own room.</summary>
    protected override int BackgroundId => BackgroundManager.HeroineRoomOffset + model.HeroineId;

    private protected override void OnInitialize(Pending loading)
    {
        base.OnInitialize(loading);
        touchButton.Object.Active = false;
        today.Init(model.GetInfo.BonusItem);
        heroineName.Text = model.HeroineMaster?.LastName ?? "";
        info.Text = $"絆ルーム画面で{heroineName.Text}に差し入れよう！\nプレゼントボックスへ送られます。";
    }

    /// <summary>The present comes in, and waits to be opened.</summary>
    protected override void Greet(Action onCompleted) => Play(In, () =>
    {
        touchButton.Object.Active = true;
        touchButton.OnClickAsObservableWithTime(0.5f).Take(1).Subscribe(_ =>
        {
            touchButton.Object.Active = false;
            onCompleted();
        }).AddTo(this);
    });

    /// <summary>She jumps out; the animation tells when she speaks.</summary>
    protected override void Stamp(Action onCompleted) => Play(Main, onCompleted);

    private void Play(string state, Action onCompleted) => anime.PlayAsObservable(state).Subscribe(static _ => { }, _ => onCompleted()).AddTo(this);
}
