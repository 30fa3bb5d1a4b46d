using System.Numerics;

namespace BRIO.Menu.Portal;

/// <summary>The bonds have reached another level: the screen clears for the heroine, the number and the points for her skills.</summary>
public sealed class PortalGiftAnime : Component
{
    private const float MoveTime = 0.3f;

    [Authored] private Animator anime;
    [Authored] private Label bondsLevel;
    [Authored] private Label skillPoint;

    // Moved by the animation
    [Authored] private float backgroundScale = 1;
    [Authored] private float live2DScale = 1;
    [Authored] private SceneObject live2dPosition;

    private PortalHeroineController heroine = null!;
    private PortalGiftResultModel result = null!;
    private MoverBase[] movers = [];
    private Action? onUpdateDisp;

    /// <param name="model">The result of the gift.</param>
    /// <param name="heroine">The heroine, who takes the middle of the screen.</param>
    /// <param name="movers">The parts of the screen that make room for her.</param>
    /// <param name="onUpdateDisp">Brings those parts up to date while they are away.</param>
    /// <param name="onCompleted">Everything is back in its place.</param>
    public void Play(PortalGiftResultModel model, PortalHeroineController heroine, MoverBase[] movers, Action onUpdateDisp, Action onCompleted)
    {
        (result, this.heroine, this.movers, this.onUpdateDisp) = (model, heroine, movers, onUpdateDisp);
        var touches = UIManager.Instance.Block(this);
        (bondsLevel.Text, skillPoint.Text) = ($"{model.AfterLevel}", $"{model.GetSkillPoint}");
        Object.Active = true;
        heroine.Hush();
        var home = heroine.GetLive2dPosition();
        CompositeDisposable watches =
        [
            this.Watch(() => backgroundScale, BackgroundManager.Instance.SetScale),
            this.Watch(() => live2DScale, heroine.SetScaleFromAnimation),
            this.Watch(() => live2dPosition.Place.Offset, offset => heroine.SetLive2dPosition(home + new Vector3(offset, 0))),
        ];
        anime.PlayAsObservable("Levelup").Subscribe(static _ => { }, _ =>
        {
            watches.Dispose();
            touches.Dispose();
            BackgroundManager.Instance.SetScale(1);
            heroine.SetLive2dPosition(home);
            heroine.SetScaleFromAnimation(1);
            UIManager.Instance.IsHideHeader = false;
            Object.Active = false;
            onCompleted();
        }).AddTo(this);
    }

    // A scene may go while the header is hidden.
    protected override void Destroyed()
    {
        if (onUpdateDisp is not null && UIManager.IsValid)
            UIManager.Instance.IsHideHeader = false;
    }

    // Called by the animation

    public void OnOutUI() => MoveUI(isIn: false);
    public void OnInUI() => MoveUI(isIn: true);

    private void MoveUI(bool isIn)
    {
        UIManager.Instance.IsHideHeader = !isIn;
        foreach (var mover in movers)
            if (isIn)
                mover.PlayIn(MoveTime);
            else
                mover.PlayOut(MoveTime);
    }

    public void OnUpdateUI() => onUpdateDisp?.Invoke();
    public void OnPlayMotion() => this.AfterFrames(1, () => heroine.OnGiftMotion(result, DirectionType.Center, isSerifShow: false));
    public void OnPlaySE01() => Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.PortalBondsLevelUp1);
    public void OnPlaySE02() => Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.PortalBondsLevelUp2);
    public void OnPlaySE03() => Sound.CriSoundManager.CommonSeManager?.Play(CommonSeType.PortalBondsLevelUp3);
}
