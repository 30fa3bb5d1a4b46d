using BRIO.Menu.Home;
using Quill;

namespace BRIO.Menu.LoginBonus;

/// <summary>A page for one bonus: it comes in, today's stamp comes down, and the player sees what they have got.</summary>
public abstract class LoginBonusPagePresenterBase : BeforeHomePage
{
    /// <summary>Seconds in which the player can look at it before they are asked to go on.</summary>
    private const float GetBonusTime = 1;

    /// <summary>0 leaves the background as it is.</summary>
    [Authored] private int backgroundId;
    [Authored] private float inDuration = 0.3f;

    /// <summary>The parts that come in at the start, and those that come only after the stamp.</summary>
    [Authored] private MoverBase[] moverList = [];
    [Authored] private MoverBase[] getMoverList = [];

    /// <summary>Celebrates what the player has got.</summary>
    [Authored] private SceneObject? getItemEffect;

    /// <summary>Single rewards, and the last one of a sheet.</summary>
    protected virtual bool IsCelebrated => model.GetInfo.BonusIndex == model.BonusList.Length - 1;

    protected LoginBonusSceneModel sceneModel { get; private set; } = null!;
    protected LoginBonusModel model { get; private set; } = null!;

    /// <summary>Calls back when everything has come, or is known to be missing.</summary>
    public void Init(LoginBonusSceneModel queue, LoginBonusModel bonus, Action onCompleted)
    {
        (sceneModel, model) = (queue, bonus);
        ShowEffect(false);
        var loading = new Pending(this);
        if (BackgroundId != 0)
            LoadBackground(BackgroundId, loading.Add());
        OnInitialize(loading);
        loading.Then(onCompleted);
    }

    protected virtual int BackgroundId => backgroundId;

    private protected abstract void OnInitialize(Pending loading);

    protected override void OnStartProgress()
    {
        // Parts that have nothing to show stay away.
        getMoverList = Array.FindAll(getMoverList, static mover => mover.IsActive);
        foreach (var mover in getMoverList)
            mover.Hide();
        foreach (var mover in moverList)
            mover.PlayIn(inDuration);
        Greet(() => Stamp(GetBonus));
    }

    /// <summary>The greeting before the stamp.</summary>
    protected virtual void Greet(Action onCompleted) => Wait(2 * inDuration, onCompleted);

    protected abstract void Stamp(Action onCompleted);

    private void GetBonus()
    {
        foreach (var mover in getMoverList)
            mover.PlayIn(inDuration);
        ShowEffect(IsCelebrated);
        Wait(GetBonusTime, () => IsEnd = true);
    }

    private void ShowEffect(bool isShown)
    {
        if (getItemEffect.Exists())
            getItemEffect.Active = isShown;
    }

    /// <summary>Some seconds, or less if it is over or the player touches the screen.</summary>
    protected void Wait(float seconds, Action onCompleted, Func<bool>? isOver = null)
    {
        var end = Run.Clock.Time + seconds;
        this.Once(() => Run.Clock.Time >= end || InputManager.IsBeganSingleTap || isOver?.Invoke() == true, onCompleted);
    }

    public override void End()
    {
        model.End();
        base.End();
    }
}
