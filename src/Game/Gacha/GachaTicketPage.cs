/*
 * Lists the gachas that are paid with tickets and lets the player draw from them. The page fills
 * one GachaTicketListItem for each gacha, and a tap there goes one of two ways: a choice gacha
 * asks the server for its cards and opens the choice popup, others open GachaTicketUsePopup with a
 * GachaTicketInfo row for each package that the player can pay. Both ways wait for the server's
 * answer before they go to the draw animation. The ticket counts in the list follow the player's
 * items while it is open.
 */
namespace BRIO.Menu.Gacha;

/// <summary>Everything that is drawn with tickets.</summary>
public sealed class GachaTicketPagePresenter : GachaPagePresenterBase
{
    [Authored] private Button historyButton;
    [Authored] private PageSwipeScrollRect scrollRect;
    [Authored] private GachaTicketListItem item;
    [Authored] private GachaHistoryPopup historyPopup;

    private readonly ScrollAssistant<GachaTicketListItem> scroll = new();

    protected override void Created() => this.OnTap(historyButton, () => GachaHistoryPopup.Show(historyPopup));

    /// <summary>
    /// The model must be one that carries a GachaDataList; each row takes the gacha at its own
    /// index.
    /// </summary>
    public override void Init(GachaDataModel model, PageSwipeController swipe)
    {
        var list = model.GachaDataList!;
        scrollRect.Init(swipe);
        scroll.Init(scrollRect, item);
        scroll.Load(list.Length, (row, index) => row.Init(list[index]));
    }
}

/// <summary>A kind of ticket, and what it is good for.</summary>
public sealed class GachaTicketListItem : Component
{
    [Authored] private BasicItemIcon icon;
    [Authored] private Label ticketName;
    [Authored] private Label ticketQuantity;
    [Authored] private Button detailButton;
    [Authored] private Button playButton;
    [Authored] private Label timeLimit;
    [Authored] private GachaChoicePopup choicePopup;
    [Authored] private WebViewPopup webViewPopup;
    [Authored] private GachaTicketUsePopup ticketPopup;

    /// <summary>
    /// The subscriptions for the gacha that the row shows now. Init clears them, and Own ends them
    /// with the row.
    /// </summary>
    private readonly CompositeDisposable taps = [];

    protected override void Created() => Own(taps);

    public void Init(GachaDataModel data)
    {
        // The first package decides which ticket the row shows, so the list of packages must not
        // be empty.
        var ticket = UserModelManager.Instance.GetItem(data.PackageList[0].CostItem.TypeId);
        // Init may run again on the same row with other data. Without this, a tap would still play
        // the earlier gacha too.
        taps.Clear();
        icon.Init(ticket, ShowDetailType.LongPress, true, false, true);
        (ticketName.Text, timeLimit.Text) = (ticket.Name, data.CreateEndAtString());
        // Keeps the count and the button right when tickets are spent or gained while the row is
        // shown; 1234 reads "1,234".
        Watches.Watch(() => ticket.Quantity).Subscribe(quantity =>
        {
            ticketQuantity.Text = quantity.ToString("#,0");
            playButton.Interactable = data.HasPlayableTicketGacha();
        }).AddTo(taps);
        playButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => Play(data)).AddTo(taps);
        // A choice gacha has no details button.
        detailButton.Object.Active = !data.IsChoice;
        detailButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => WebViewPopup.Show(webViewPopup, data.DetailURL, $"{data.Name}詳細", null)).AddTo(taps);
    }

    /// <summary>
    /// The period is checked at the tap, because it can end while the list is open. The button is
    /// then switched off, and no request is sent.
    /// </summary>
    private void Play(GachaDataModel data)
    {
        if (data.IsTimeEnd)
        {
            PopupManager.Instance.OpenOKSS("スカウトの期間は終了しました。", null);
            playButton.Interactable = false;
        }
        else if (data.IsChoice)
            ShowChoicePopup(data);
        else
            PopupManager.Instance.Open(ticketPopup).Init(data, GachaPresenter.GoToAnime);
    }

    /// <summary>
    /// The cards are fetched first, so the popup opens with its list complete. A choice is paid
    /// with the first package.
    /// </summary>
    private void ShowChoicePopup(GachaDataModel data) => this.Perform(async () =>
    {
        var (cards, package) = (await GachaModel.RequestChoiceList(data), data.PackageList[0]);
        var ticket = UserModelManager.Instance.GetItem(package.CostItem.TypeId);
        PopupManager.Instance.Open(choicePopup).Init(ticket, cards, package.HasItem, card => Choose(data, card));
    });

    /// <summary>
    /// The animation follows the answer; if the request throws, the line after it isn't reached.
    /// </summary>
    private void Choose(GachaDataModel data, CardModel card) => this.Perform(async () =>
    {
        await GachaModel.Instance.RequestChoiceSelect(data, card.CardMasterId);
        GachaPresenter.GoToAnime();
    });
}

/// <summary>The ways to draw with one kind of ticket, as far as the player has enough of them.</summary>
public sealed class GachaTicketUsePopup : BasePopup
{
    [Authored] private Label description;
    [Authored] private Label roomWarning;
    [Authored] private SceneObject infoRoot;
    [Authored] private GachaTicketInfo info;

    public void Init(GachaDataModel gacha, Action onGachaAnime)
    {
        description.Text = $"{gacha.PackageList[0].CostItem.Name}を使用しますか？";
        // The largest number of cards among the packages listed below, for the warning about room.
        // If packages of 1 and 10 cards can both be paid it is 10, and if just the single one can,
        // it is 1.
        var mostCards = 0;
        foreach (var package in gacha.PackageList)
        {
            if (!package.HasItem)
                continue;
            var row = info.Copy(infoRoot);
            row.Init(package);
            mostCards = Math.Max(mostCards, package.GetCardQuantity);
            row.PlayAsObservalbe.Subscribe(_ => this.Perform(async () =>
            {
                // The popup closes after the answer has come, and the animation starts from the
                // close callback. If the request throws, the popup stays open.
                await GachaModel.Instance.RequestPlay(gacha, package);
                Close(_ => onGachaAnime());
            })).AddTo(row);
        }
        GachaConfirmPopup.ShowRoom(roomWarning, mostCards);
    }
}

/// <summary>
/// One package as a row: its price, its name, and the player's tickets before and after. It sends
/// no request itself; the popup listens to PlayAsObservalbe.
/// </summary>
public sealed class GachaTicketInfo : Component
{
    [Authored] private BasicItemIcon itemIcon;
    [Authored] private Label[] packageNameList = [];
    [Authored] private Button playButton;
    [Authored] private BalloonInfo[] balloonList = [];
    [Authored] private Label before;
    [Authored] private Label after;

    /// <summary>
    /// Pairs a kind of balloon with its object, so that Init can show those of the package's kind
    /// and hide the rest.
    /// </summary>
    public sealed class BalloonInfo
    {
        public GachaBalloonType Type;
        public SceneObject Object = null!;
    }

    public Observable<Unit> PlayAsObservalbe => playButton.OnClickAsObservableWithTime(0.5f);

    public void Init(GachaPackageModel package)
    {
        foreach (var name in packageNameList)
            name.Text = package.ButtonName;
        foreach (var balloon in balloonList)
            balloon.Object.Active = balloon.Type == package.BalloonType;
        // The player's own stock; CostItem carries the price. With 12 held and a price of 10 the
        // labels read 12 and 2.
        var held = UserModelManager.Instance.GetItem(package.CostItem.TypeId);
        (before.Text, after.Text) = (held.Quantity.ToString("#,0"), (held.Quantity - package.CostItem.Quantity).ToString("#,0"));
        itemIcon.Init(package.CostItem, ShowDetailType.LongPress, false, false, false);
    }
}
