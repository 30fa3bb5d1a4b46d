/*
 * Shows the player's values and slides the header's parts in and out to suit the current scene.
 * Initialize sets up watches; ChangeScene only stores the scene, and the watch on GetDispFlag then
 * leads through Follow to Show or Hide. Each HeaderMover finishes a movement before it takes
 * another, so CatchUp compares the parts with the wanted flags at the end and starts again if they
 * differ. Call Initialize once, before the header is used.
 */
namespace BRIO.Menu;

/// <summary>
/// The bar over all scenes of the menu: what the player has, and the ways home, back, to the sub menu and to the manual. It
/// follows the scene that is shown.
/// </summary>
public sealed class MenuHeader : Component
{
    private const float ClickInterval = 0.5f;

    /// <summary>The gauge's picture is a part of a ring: this share of it, 152 of 360 degrees, is a whole level.</summary>
    private const float FullExpGauge = 0.42222223f;

    private const float ManualFadeTime = 0.2f;

    /// <summary>
    /// Full has the lowest 16 bits set, so it matches each part whose flag lies among them. A part
    /// with None matches nothing and is always slid out.
    /// </summary>
    [Flags]
    public enum DispFlag { None = 0, Header = 2, MenuButton = 4, Full = 65535 }

    /// <summary>A part that slides in and out by itself.</summary>
    public sealed class HeaderMover
    {
        public DispFlag flag;
        public MoverBase mover = null!;
        /// <summary>
        /// Changes only when a movement has ended, so during one it still tells the former state.
        /// </summary>
        public bool isShowing { get; private set; }
        /// <summary>
        /// Holds the callbacks of the movement under way; null means that the part is at rest.
        /// </summary>
        private Action? ended;

        public void PlayIn(float d, Action onCompleted) => Play(true, mover.PlayIn, d, onCompleted);
        public void PlayOut(float d, Action onCompleted) => Play(false, mover.PlayOut, d, onCompleted);
        public void Hide() => mover.Hide();

        /// <summary>Nothing turns the header round on its way: code that wants it elsewhere is called at the end of that, and asks again.</summary>
        private void Play(bool isIn, Action<float, Action?> play, float d, Action onCompleted)
        {
            if (ended is not null)
            {
                // The request joins the current movement even if it wants the other direction, and
                // its callback then runs with the part on the wrong side. CatchUp puts that right.
                ended += onCompleted;
                return;
            }
            if (isShowing == isIn)
            {
                // Already there: the callback runs at once, within the call, so that whoever
                // counts the parts is not left waiting.
                onCompleted();
                return;
            }
            // Set before play is called, so that a movement that ends immediately finds its
            // callback.
            ended = onCompleted;
            play(d, () =>
            {
                isShowing = isIn;
                var all = ended;
                // Cleared before the callbacks run, because one of them may call Play again
                // through CatchUp; with the old value still there, that request would be queued
                // for a movement that is over.
                ended = null;
                all();
            });
        }
    }

    [Authored] private Button homeButton;
    [Authored] private Button backButton;
    [Authored] private Button subMenuButton;
    [Authored] private Image subMenuButtonImage;
    [Authored] private Sprite subMenuButtonSpriteOn;
    [Authored] private Sprite subMenuButtonSpriteOff;
    [Authored] private float fadeTime = 0.3f;
    [Authored] private HeaderMover[] movers = [];
    [Authored] private Label rank;
    [Authored] private Image expGauge;
    [Authored] private Stamina lp;
    [Authored] private Stamina rp;
    [Authored] private Label coin;
    [Authored] private Label gem;
    [Authored] private StaminaRecoveryListPopup staminaRecoveryListPopup;
    [Authored] private Button manualButton;

    /// <summary>
    /// Turns true when Show has ended, not when it starts.
    /// </summary>
    private bool isShowing;
    private SceneBase? subScene;

    public Observable<Unit> HomeAsObservable => homeButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> BackAsObservable => backButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> SubMenuAsObservable => subMenuButton.OnClickAsObservableWithTime(ClickInterval);
    public Observable<Unit> ManualAsObservalbe => manualButton.OnClickAsObservableWithTime(ClickInterval);

    public void Initialize()
    {
        // Brings the parts in line with isShowing, which starts as false everywhere.
        foreach (var part in movers)
            part.Hide();
        SetButtonActive(false);

        var user = UserModelManager.Instance;
        InitStamina(lp, StaminaType.Lesson);
        InitStamina(rp, StaminaType.Recoding);
        this.Watch(() => user.Rank, value => rank.Text = $"{value}");
        // Half a level, 0.5, fills about 0.211 of the picture's full circle.
        this.Watch(() => user.ExpRate, rate => expGauge.FillAmount = rate * FullExpGauge);
        ShowQuantity(coin, user.GetItem(ItemTypeId.CurrencyCoin));
        ShowQuantity(gem, user.GetItem(ItemTypeId.GemTotal));
        this.Watch(IsShowBackButton, isShown => backButton.Object.Active = isShown);
        this.Watch(static () => SequenceManager.Instance.CurrentSceneType, scene => SetManualActive(ManualModel.GetSceneManual(scene) != ManualId.None));
        // Runs on a change of the wanted flags; what happens during a movement is left to CatchUp.
        this.Watch(GetDispFlag, Follow);
    }

    public void ChangeSubMenuButtonSprite(bool isSubMenuActive) =>
        subMenuButtonImage.Sprite = isSubMenuActive ? subMenuButtonSpriteOn : subMenuButtonSpriteOff;

    public void ChangeScene(SceneBase scene) => subScene = scene;

    /// <summary>
    /// Also true while there is no scene; only Home has nowhere to go back to.
    /// </summary>
    public bool IsShowBackButton() => !subScene.Exists() || subScene.SceneType != SceneType.Home;

    // The parts in sight

    /// <summary>The parts that suit the scene that is open.</summary>
    public DispFlag GetDispFlag()
    {
        // The order matters: a missing scene or a hidden header outweighs everything, then the
        // open screen's own wish, then the gacha in the tutorial, and last the scene's usual
        // setting.
        if (!subScene.Exists() || UIManager.Instance.IsHideHeader)
            return DispFlag.None;
        var screen = subScene.CurrentPresenter;
        if (screen.Exists() && screen.Param.IsMenuChange)
            return screen.Param.MenuDispFlag;
        return subScene.SceneType == SceneType.Gacha && !GameModel.IsTutorialEnd ? DispFlag.None : SceneInfo.Of(subScene.SceneType).Header;
    }

    private void Follow(DispFlag flag)
    {
        if (flag == DispFlag.None)
            Hide();
        else
            Show(flag);
    }

    /// <summary>The scene may have gone on while the parts were moving.</summary>
    private void CatchUp()
    {
        var flag = GetDispFlag();
        // Example: the flags are now None but a part is in, so true differs from false and Follow
        // hides it. Once all parts match, nothing more is started, which ends the round.
        if (Array.Exists(movers, part => part.isShowing != ((flag & part.flag) != 0)))
            Follow(flag);
    }

    public void Show(DispFlag flag)
    {
        // Gives out one callback for each part and goes on when all of them have been called.
        var parts = new Pending(this);
        foreach (var part in movers)
            if ((flag & part.flag) != 0)
                part.PlayIn(fadeTime, parts.Add());
            else
                part.PlayOut(fadeTime, parts.Add());
        parts.Then(() =>
        {
            isShowing = true;
            SetButtonActive(true);
            CatchUp();
        });
    }

    public void Hide()
    {
        // During a first Show this is still false and the call does nothing; the CatchUp at the
        // end of Show then hides the parts.
        if (!isShowing)
            return;
        // Switched off before the parts move, so that nobody can press them on the way out; Show
        // switches them on only after arrival.
        SetButtonActive(false);
        var parts = new Pending(this);
        foreach (var part in movers)
            part.PlayOut(fadeTime, parts.Add());
        parts.Then(() =>
        {
            isShowing = false;
            CatchUp();
        });
    }

    public void SetButtonActive(bool isActive)
    {
        foreach (var button in (Button[])[subMenuButton, backButton])
        {
            button.Interactable = isActive;
            // Both buttons need an image: the exclamation mark only quiets the compiler, and a
            // missing one would throw here.
            button.Image!.Touchable = isActive;
        }
    }

    private void SetManualActive(bool isActive)
    {
        var group = manualButton.GetOrAdd<Group>();
        // The button takes its new state when the fade is over, not at its start.
        group.FadeTo(isActive ? 1 : 0, ManualFadeTime).Then(() => manualButton.Interactable = group.CatchesTouches = isActive);
    }

    // The player's stamina and currencies

    private void InitStamina(Stamina gauge, StaminaType type)
    {
        // A player without this kind of stamina gets no updates and no way to the recovery popup
        // from its gauge.
        if (UserModelManager.Instance.GetStamina(type) is not { } model)
            return;
        gauge.SetData(model);
        // The first tick comes after a second, which is why the gauge is filled once before. The
        // model is brought up to date before it is shown.
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ =>
        {
            model.Update();
            gauge.SetData(model);
        }).AddTo(this);
        gauge.RecoveryAsObservale.Subscribe(_ => staminaRecoveryListPopup.Request(type)).AddTo(this);
    }

    /// <summary>
    /// Groups the thousands, so 1234567 becomes 1,234,567 where the comma is the separator; the 0
    /// in the format keeps an empty purse visible as 0.
    /// </summary>
    private void ShowQuantity(Label label, ItemModel item) => this.Watch(() => item.Quantity, quantity => label.Text = $"{quantity:#,0}");
}
