/*
 * Joins the player's controls to the model of the broadcast. A held heart calls DoGood, which lets
 * the model count the like and then throws a stamp and plays its sound; points, combo and gauge
 * are not set there but follow by watching the model. What others give comes from the log
 * controller and only throws paler stamps, without points or sound. In history mode nothing but
 * the menu is set up. Initialize must run before StartOthersLog, which reads the model.
 */
using System.Numerics;
using BRIO.Sound;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>The controls over a broadcast: the heart to hold, the stamps that fly, one's own and those of others, and the menu.</summary>
public sealed class BroadcastScenarioUI : Component
{
    // Frames between the likes of a heart that is held, and those before the second one
    private const int GoodInterval = 4, FirstGoodInterval = 16;

    /// <summary>The distance from the finger at which a stamp may begin.</summary>
    private const int Scatter = 50;

    [Authored] private BroadcastScenarioMenu menu;
    [Authored] private BroadcastScenarioSelectStampUI stampUi;
    [Authored] private BroadcastOthersLogController othersLogController;

    /// <summary>The parts that nobody needs who hears a broadcast again.</summary>
    [Authored] private SceneObject[] goodObjects = [];
    [Authored] private Button goodButton;
    [Authored] private Label totalGoodPointText;

    [Authored] private Animator comboAnimator;
    [Authored] private Label comboText;
    [Authored] private Animator comboSuccessAnimator;
    [Authored] private Label comboSuccessText;
    [Authored] private Image comboGaugeImage;

    [Authored] private BroadcastScenarioThrownStampUI thrownStamp;
    [Authored] private SceneObject thrownStampHolder;
    [Authored] private SceneObject othersGoodEffectHolder;

    private BroadcastScenarioModel model = null!;
    private BroadcastScenarioResource resource = null!;
    private BroadcastScenarioSceneSoundManager sound = null!;

    /// <param name="model">The broadcast that is heard.</param>
    /// <param name="resource">Has the pictures of the stamps.</param>
    /// <param name="sound">Plays the likes.</param>
    /// <param name="onSkipped">The player has heard enough.</param>
    internal void Initialize(BroadcastScenarioModel model, BroadcastScenarioResource resource, BroadcastScenarioSceneSoundManager sound, Action onSkipped)
    {
        (this.model, this.resource, this.sound) = (model, resource, sound);
        menu.Initialize(model, onSkipped);
        foreach (var part in goodObjects)
            part.Active = !model.IsHistoryMode;
        // What follows is only about likes. The tray and the log controller stay without a model
        // in history mode, which is why StartOthersLog asks for the mode again.
        if (model.IsHistoryMode)
            return;
        stampUi.Initialize(model, resource);
        othersLogController.Initialize(model, ShowOthersGoodEffect);
        // If the first like comes at frame 0, the next ones come at 16, 20 and 24.
        goodButton.SetRepeat(DoGood, GoodInterval, FirstGoodInterval);
        // No stamp in hand and a stamp with none left both fail this pattern, and both lock the
        // heart.
        this.Watch(() => model.CurrentStamp is { NowQuantity: > 0 }, hasStamps => goodButton.Interactable = hasStamps);
        // The time to continue a combo runs down only by this call, with the seconds since the
        // last frame. The gauge below just reads the rate.
        this.EachUpdate().Subscribe(_ => model.CountdownComboContinueCounter(Run.Clock.Delta)).AddTo(this);
        this.Watch(() => model.ComboContinueTimeRate, rate => comboGaugeImage.FillAmount = rate);
        this.Watch(() => model.TotalGoodPoint, point => totalGoodPointText.Text = $"{point:#,0}<size=28>Pt</size>");
        // The number of likes is watched and not the combo, so a like is shown even if the combo
        // count is the same as before. At 0 there is nothing to show yet.
        this.Watch(() => model.GoodCounter, likes =>
        {
            if (likes > 0)
                ShowCombo(model.ComboCounter);
        });
    }

    public void StartOthersLog(float seconds)
    {
        if (!model.IsHistoryMode)
            othersLogController.StartLogDisplay(seconds);
    }

    private void DoGood()
    {
        // The stamp is taken before the model counts the like, so picture and sound belong to the
        // one that was given even if another is in hand afterwards. Without a stamp the model
        // isn't asked, and if it answers null nothing is thrown.
        if (model.CurrentStamp is not { } stamp || model.DoGood() is not var (point, isComboSuccess))
            return;
        var place = thrownStampHolder.Place;
        // The pointer is in screen coordinates. The canvas's camera turns it into those of the
        // holder, in which the offset of a thrown stamp is set.
        var finger = thrownStampHolder.GetAbove<Canvas>()!.Camera!.ToLocal(Run.Input.Pointer.Position, place);
        var start = finger + new Vector2(Run.Random.Range(-Scatter, Scatter), Run.Random.Range(-Scatter, Scatter));
        Throw(thrownStampHolder, start).Initialize(stamp, resource.PictureOf(stamp), point);
        // A combo goes before the kind of stamp. Otherwise a stamp for everyone sounds by its
        // number, so Id 3 gives sound 5, and those of the heroines share one sound.
        sound.PlayOtherSe(isComboSuccess ? BroadcastSe.Combo : stamp.IsForEveryone ? BroadcastSe.Of(stamp.Id) : BroadcastSe.Heroine, isComboSuccess);
    }

    private void ShowCombo(int count)
    {
        // If the model defines a combo as 10, counts 1 to 9 play Normal and 10 plays Success, with
        // the running count hidden.
        if (count == model.ComboDefineCount)
        {
            comboSuccessText.Text = $"{count}";
            comboSuccessAnimator.Play("Success");
            comboAnimator.Play("Hidden");
            return;
        }
        comboText.Text = $"{count}";
        comboAnimator.Play("Normal");
    }

    /// <summary>The more somebody gave, the rarer the stamps that fly, up to ten of them.</summary>
    private void ShowOthersGoodEffect(int point)
    {
        if (!model.ShowOthersGood || model.StampItemModels.Length == 0)
            return;
        // 50 points give 50 / 10 + 1 = 6 stamps of the first kind, 350 give 4 of the second, and
        // 5000 give 6 of the third. 12000 would give 13 and are held at 10.
        var (kind, worth) = point < 100 ? (0, 10) : point < 1000 ? (1, 100) : (2, 1000);
        // With fewer than three stamps in the model, the last one stands in for the rarer kinds.
        var stamp = model.StampItemModels[Math.Min(kind, model.StampItemModels.Length - 1)];
        // The stamps start at frames 1, 3, 5 and so on. The wait is worked out from i at once and
        // the callback doesn't use i, so it needs no copy.
        for (var i = 0; i < Math.Clamp(point / worth + 1, 1, 10); i++)
            this.AfterFrames(1 + 2 * i, () =>
            {
                var start = new Vector2(Run.Random.Range(-500, 500), Run.Random.Range(-100, 300));
                Throw(othersGoodEffectHolder, start).InitializeOthers(stamp, resource.PictureOf(stamp));
            });
    }

    /// <summary>
    /// Only makes and places the copy. The caller must go on with Initialize or InitializeOthers,
    /// which start the animation that also removes it.
    /// </summary>
    private BroadcastScenarioThrownStampUI Throw(SceneObject holder, Vector2 place)
    {
        var thrown = thrownStamp.Copy(holder);
        thrown.Place.Offset = place;
        return thrown;
    }
}

/// <summary>Sounds of likes.</summary>
internal static class BroadcastSe
{
    public const int Heroine = 2, Combo = 3;

    /// <summary>Hands, wind and light: by the number of the stamp.</summary>
    public static int Of(int stamp) => stamp switch { 2 => 4, 3 => 5, _ => 1 };
}

/// <summary>A stamp on its way. It is gone when it has arrived.</summary>
public sealed class BroadcastScenarioThrownStampUI : Component
{
    private const float OthersAlpha = 0.5f;

    [Authored] private SceneObject stampHolder;
    [Authored] private Image stampImage;
    [Authored] private Label pointText;
    [Authored] private Animator animator;
    [Authored] private float scaleUpper = 1;
    [Authored] private float scaleLower = 0.7f;

    public void Initialize(BroadcastScenarioStampItemModel stamp, Sprite? picture, int point)
    {
        pointText.Text = $"{point}Pt";
        Fly(stamp, picture, 1);
    }

    public void InitializeOthers(BroadcastScenarioStampItemModel stamp, Sprite? picture)
    {
        pointText.Text = "";
        Fly(stamp, picture, OthersAlpha);
    }

    private void Fly(BroadcastScenarioStampItemModel stamp, Sprite? picture, float alpha)
    {
        (stampImage.Sprite, stampImage.Alpha) = (picture, picture is null ? 0 : alpha);
        // One random size for all directions, by default between 0.7 and 1. Stamps of a heroine
        // keep the size they have.
        if (stamp.IsForEveryone)
            stampHolder.Place.Scale = new Vector3(Run.Random.Range(scaleLower, scaleUpper));
        // The state that is played must be the one that is waited for, since its end destroys the
        // stamp. This also holds without a picture, when the image is merely clear.
        var state = stamp.IsForEveryone ? "ShowHeart" : "ShowStamp";
        animator.Play(state);
        animator.DestroyWhenFinished(state);
    }
}

/// <summary>In a corner: others' likes on and off, and the way out.</summary>
public sealed class BroadcastScenarioMenu : Component
{
    [Authored] private Button menuButton;
    [Authored] private Button skipButton;
    [Authored] private Button othersGoodButton;
    [Authored] private SceneObject othersGoodOn;
    [Authored] private SceneObject othersGoodOff;
    [Authored] private Animator menuAnimator;
    private bool isMenuOpen;

    public void Initialize(BroadcastScenarioModel model, Action onSkipped)
    {
        // The flag is turned over within the condition, so the first tap makes it true and
        // triggers Open.
        this.OnTap(menuButton, () => menuAnimator.Trigger((isMenuOpen = !isMenuOpen) ? "Open" : "Close"));
        // The flag is read when somebody's points arrive. Stamps already waiting for their frame
        // still fly after it is switched off.
        this.OnTap(othersGoodButton, () => model.ShowOthersGood = !model.ShowOthersGood);
        this.OnTap(skipButton, () => PopupManager.Instance.OpenYesNo("スキップ", "スキップしますか？", onSkipped, null, false));
        othersGoodButton.Object.Active = !model.IsHistoryMode;
        this.Watch(() => model.ShowOthersGood, isOn => (othersGoodOn.Active, othersGoodOff.Active) = (isOn, !isOn));
    }
}
