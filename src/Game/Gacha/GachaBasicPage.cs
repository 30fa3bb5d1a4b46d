/*
 * Runs the page of one gacha: the presenter reacts to taps and the view arranges what is on
 * screen. Created wires the buttons that stay the same, while Init must run before any tap, since
 * it sets the gacha that those handlers read. Init also ties each draw button to its package and
 * has the view redraw itself. A draw passes through the card choice for panels, then the confirm
 * popup, and from there to the animation.
 */
namespace BRIO.Menu.Gacha;

/// <summary>A gacha with its pictures, its buttons to draw, and all there is to know about it.</summary>
public sealed class GachaBasicPagePresenter : GachaPagePresenterBase
{
    [Authored] private GachaBasicPageView view;
    [Authored] private GachaBackground background;
    [Authored] private GachaStampPopup stampPopup;
    [Authored] private GachaPanelDetailPopup panelDetailPopup;
    [Authored] private GachaPanelCardSelectPopup panelCardSelectPopup;
    [Authored] private GachaConfirmPopup confirmPopup;
    [Authored] private GachaHistoryPopup historyPopup;
    [Authored] private WebViewPopup webViewPopup;

    /// <summary>
    /// Holds the taps of the draw buttons for the gacha now shown. It is emptied with Clear, not
    /// Dispose, because a disposed CompositeDisposable would at once dispose whatever is added
    /// later.
    /// </summary>
    private readonly CompositeDisposable draws = [];
    private GachaDataModel model = null!;

    protected override void Created()
    {
        Own(draws);
        this.OnTap(view.GachaDetailButton, () => WebViewPopup.Show(webViewPopup, model.DetailURL, $"{model.Name}詳細", null));
        this.OnTap(view.HistoryButton, () => GachaHistoryPopup.Show(historyPopup));
        // Stamp can be taken as not null here, because ChangeGacha shows this button only if
        // IsStampActive, which requires one. PanelButton relies on IsPanelActive in the same way.
        this.OnTap(view.StampButton, () => PopupManager.Instance.Open(stampPopup).Init(model.Stamp!, null, model.LogoBanner, null));
        // The steps are nested so that each waits for the one before: choose the card if needed,
        // load the panel's card, then open the details.
        this.OnTap(view.PanelButton, () => ShowPanelCardSelectPopup(() => GachaPanelCard.Load(model.Panel!, () =>
            PopupManager.Instance.Open(panelDetailPopup).Init(model, null))));
        this.OnTap(view.ManualButton, () => ManualPopup.Show(model.ManualId, true, null));
        this.OnTap(view.ExchangeButton, () => Go.To(new Exchange.Exchange.To(Shop: model.ExchangeId)));
    }

    public override void Init(GachaDataModel gacha, PageSwipeController swipe)
    {
        model = gacha;
        // Without this, showing a second gacha would leave the old handlers on the same buttons,
        // and one tap would also ask about a package of the former gacha.
        draws.Clear();
        // Stops at the shorter list: with 3 buttons and 2 packages, two are wired, and ChangeGacha
        // hides the third.
        for (var i = 0; i < Math.Min(view.PlayButtonList.Length, gacha.PackageList.Length); i++)
        {
            // A local of its own for each turn of the loop, so each handler keeps its package; a
            // handler that read i would see its final value.
            var package = gacha.PackageList[i];
            view.PlayButtonList[i].ClickAsObservable.Subscribe(_ => ShowPanelCardSelectPopup(() => Confirm(package))).AddTo(draws);
        }
        background.Change(gacha, true);
        view.ChangeGacha(gacha, background);
        if (!GameModel.IsTutorialEnd)
            view.SetTutorial();

        void Confirm(GachaPackageModel package) => PopupManager.Instance.Open(confirmPopup).Init(gacha, package, GachaPresenter.GoToAnime);
    }

    /// <summary>A board of panels needs a card below it before anything else.</summary>
    public void ShowPanelCardSelectPopup(Action onCompleted)
    {
        // If there is no panel, or its card needs no choosing, onCompleted runs at once; otherwise
        // the popup receives it and decides when to go on.
        if (model.Panel is { IsNeedCardSelect: true })
            PopupManager.Instance.Open(panelCardSelectPopup).Init(model, onCompleted);
        else
            onCompleted();
    }
}

public sealed class GachaBasicPageView : Component
{
    [Authored] public Button GachaDetailButton { get; private set; }
    [Authored] public Button HistoryButton { get; private set; }
    [Authored] public Button StampButton { get; private set; }
    [Authored] public Button PanelButton { get; private set; }
    [Authored] public Button ManualButton { get; private set; }
    [Authored] public Button ExchangeButton { get; private set; }
    [Authored] public GachaPlayButton[] PlayButtonList { get; private set; } = [];
    [Authored] private GachaPlayerItem playerItem;
    [Authored] private SceneObject pickupRoot;
    [Authored] private GachaPickupBannerController pickupBannerController;
    [Authored] private ReloadTicket reloadTicket = new();

    /// <summary>
    /// The copy made for the gacha now shown, or null if that one has no pickups. The authored
    /// controller serves only as its template.
    /// </summary>
    private GachaPickupBannerController? pickup;

    /// <summary>The tickets with which the player could draw again.</summary>
    public sealed class ReloadTicket
    {
        public SceneObject Root = null!;
        public BasicItemIcon Icon = null!;
        public Label Quantity = null!;
        public IDisposable? Watch;
    }

    /// <summary>
    /// Can be called again for another gacha: it sets the state of each optional button anew and
    /// replaces the banner and the ticket watch of the one before.
    /// </summary>
    public void ChangeGacha(GachaDataModel model, GachaBackground background)
    {
        playerItem.ChangeGacha(model);
        for (var i = 0; i < PlayButtonList.Length; i++)
            if (i < model.PackageList.Length)
                PlayButtonList[i].Init(model.PackageList[i], CheckButtonDispType(model.PackageList[i]));
            else
                PlayButtonList[i].Object.Active = false;
        (StampButton.Object.Active, PanelButton.Object.Active, ManualButton.Object.Active) = (model.IsStampActive, model.IsPanelActive, model.HasManual);
        ExchangeButton.Object.Active = model.HasExchange;
        // The former copy has to go first, or its banners would stay under pickupRoot beside the
        // new ones.
        if (pickup.Exists())
            pickup.Object.Destroy();
        pickup = null;
        // PickupList is null, not empty, when the server sends no pickups, so no banner is copied
        // then.
        if (model.PickupList is { } list)
        {
            pickup = pickupBannerController.Copy(pickupRoot);
            pickup.Init(list, background);
        }
        ShowReloadTicket(model);
    }

    /// <summary>A beginner has drawn nothing yet, and can only win.</summary>
    public void SetTutorial() => GachaDetailButton.Object.Active = HistoryButton.Object.Active = false;

    /// <summary>A used-up offer stays in sight only if it is there again tomorrow.</summary>
    public static GachaButtonDispType CheckButtonDispType(GachaPackageModel model) =>
        !model.IsLimitEnd ? GachaButtonDispType.Enable
        : model.LimitType == GachaLimitType.Daily ? GachaButtonDispType.Disable
        : GachaButtonDispType.Hide;

    private void ShowReloadTicket(GachaDataModel model)
    {
        // The old watch would go on writing its quantity into the same label and could show Root
        // again for a gacha without reloads.
        reloadTicket.Watch?.Dispose();
        reloadTicket.Root.Active = false;
        if (!model.IsReloadable || model.ReloadTicket is not { } ticket)
            return;
        reloadTicket.Icon.Init(ticket, ShowDetailType.LongPress, false, false, false);
        // Root was hidden above and only this handler shows it: a quantity of 0 hides it, and 1200
        // shows it with the thousands grouped.
        reloadTicket.Watch = Watches.Watch(() => ticket.Quantity).Subscribe(quantity =>
        {
            reloadTicket.Root.Active = quantity != 0;
            reloadTicket.Quantity.Text = quantity.ToString("#,0");
        }).AddTo(this);
    }
}
