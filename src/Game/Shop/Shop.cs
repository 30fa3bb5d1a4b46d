/*
 * Runs the gem shop's screen. Shop prepares by way of ShopPresenter.Init, which wires the buttons
 * and offers and hands the completion callback to the clerk; the greeting follows in OnStart. The
 * presenter answers taps with web pages, the gem history, practice gems, links to the exchange or
 * a popup for an offer. Each ShopOtherListItem works out its own price and whether the player can
 * pay, and the presenter asks it again at the tap.
 */
namespace BRIO.Menu.Shop;

/// <summary>The shop: the gems that there are, where they went, and what they are good for.</summary>
public sealed class Shop : Screen<Destination>
{
    [Authored] private ShopPresenter presenter;

    protected override Task Prepare(Destination to) => ScreenStep.Await(this, presenter.Init);

    protected override void OnStart() => presenter.Greet();
}

public sealed class ShopPresenter : Component
{
    [Authored] private ShopClerk clerk;
    [Authored] private Button settlementLawButton;
    [Authored] private Button transactionsLawButton;
    [Authored] private Button gemBalanceButton;
    [Authored] private Button practiceGemButton;
    [Authored] private Button specialShopButton;
    [Authored] private BadgeIcon specialShopBadge;
    [Authored] private Button costumeShopButton;
    [Authored] private ShopOtherListItem[] otherList = [];
    [Authored] private WebViewPopup webViewPopup;
    [Authored] private ShopGemBalancePopup gemBalancePopup;
    [Authored] private ShopCardMaxPopup cardMaxPopup;
    [Authored] private StaminaRecoveryGemPopup staminaRecoveryGemPopup;

    public void Init(Action completedEvent)
    {
        // The menu's badge has led here; this one leads on to the new products.
        specialShopBadge.SetBadge(NoticeModel.Instance.HasNotice(NoticeId.NewShopItem));
        // The badge has to be set before this, because HasNotice would no longer find the notice
        // afterwards.
        NoticeModel.Instance.Remove(NoticeId.NewShopItem);
        this.OnTap(settlementLawButton, () => WebViewPopup.Show(webViewPopup, WebViewType.Payment, null));
        this.OnTap(transactionsLawButton, () => WebViewPopup.Show(webViewPopup, WebViewType.PaymentSpecified, null));
        this.OnTap(gemBalanceButton, OpenBalance);
        this.OnTap(practiceGemButton, GetPracticeGems);
        this.OnTap(specialShopButton, static () => LinkModel.DoLink(LinkType.SpecialShop, null, null));
        this.OnTap(costumeShopButton, static () => LinkModel.DoLink(LinkType.ExchangeCostume, null, null));
        foreach (var offer in otherList)
        {
            offer.Init();
            offer.OnListOpenAsObservable.Subscribe(_ => Open(offer)).AddTo(offer);
        }
        clerk.Init<ShopSceneSoundManager>(hasEndTime: false, completedEvent);
    }

    public void Greet() => clerk.PlayVoiceMessage(isFirst: true);

    private async Task OpenBalance()
    {
        // The history is requested at each tap, and the popup opens only once the answer is there.
        // If the request throws, no popup opens.
        var history = await new Api.ShopGemHistory().Send();
        PopupManager.Instance.Open(gemBalancePopup).Init(history);
    }

    /// <summary>Nobody pays here: once a day there are some gems to practise with.</summary>
    private void GetPracticeGems() => ShopWidgets.Ask("練習用ジェム", "おもちゃのお金で、有償ジェムを100個もらえます。\n本当のお金はかかりません（1日1回）。", "もらう",
        () => this.Perform(static async () =>
        {
            // Awaited so that the message of success appears only after the request has come back;
            // an exception skips it.
            await ShopSceneModel.RequestBuy(ShopSceneModel.PracticeGemId, 1);
            PopupManager.Instance.OpenOK("", "プレゼントボックスにお届けしました！", null);
        }));

    private void Open(ShopOtherListItem offer)
    {
        // Price and gems are both read now, so gems spent since the list was built are taken into
        // account.
        if (!offer.CanPay)
            PopupManager.Instance.OpenOKSS("ジェムが足りません。", null);
        else if (offer.Type == ShopOtherType.CardMax)
            PopupManager.Instance.Open(cardMaxPopup).Init();
        else
            PopupManager.Instance.Open(staminaRecoveryGemPopup).Init(UserModelManager.Instance.GetItem(ItemTypeId.GemTotal), offer.StaminaType);
    }
}

/// <summary>Purchases with gems besides products.</summary>
public enum ShopOtherType { LpRecovery, RpRecovery, CardMax }

/// <summary>An offer with its price of the moment.</summary>
public sealed class ShopOtherListItem : Component
{
    [Authored] private ShopOtherType type;
    [Authored] private Button openButton;
    [Authored] private Label limitText;
    [Authored] private Label costText;

    public ShopOtherType Type => type;
    /// <summary>
    /// CardMax falls to Lesson too, but nothing uses that: Cost, Init and the presenter's Open all
    /// branch on CardMax before they ask for the stamina type.
    /// </summary>
    public StaminaType StaminaType => type == ShopOtherType.RpRecovery ? StaminaType.Recoding : StaminaType.Lesson;
    public Observable<Unit> OnListOpenAsObservable => openButton.OnClickAsObservableWithTime(0.5f);
    public bool CanPay => Gems.Quantity >= Cost;

    private static ItemModel Gems => UserModelManager.Instance.GetItem(ItemTypeId.GemTotal);
    /// <summary>
    /// Worked out at each read, so the label's watch and CanPay follow a changing price. A stamina
    /// that is not found costs 0.
    /// </summary>
    private int Cost => type == ShopOtherType.CardMax
        ? MasterModelManager.Instance.CardMaxCost
        : UserModelManager.Instance.GetStamina(StaminaType)?.GetGemRecoveryCost() ?? 0;

    public void Init()
    {
        this.Watch(() => Cost, cost => costText.Text = $"{cost:#,0}");
        if (type == ShopOtherType.CardMax)
        {
            // Follows the limit as it grows. With a maximum of 100, a limit of 90 keeps the
            // button, and reaching 100 hides it and changes the text.
            this.Watch(static () => UserModelManager.Instance.CardLimit, limit =>
            {
                var most = MasterModelManager.Instance.CardMax;
                limitText.Text = limit < most ? $"いま{limit}枚（最大{most}枚）" : $"いま{limit}枚。すべてのカードが入ります";
                openButton.Object.Active = limit < most;
            });
            // Without this return the code below would overwrite limitText with the recovery note
            // for Lesson.
            return;
        }
        var stamina = UserModelManager.Instance.GetStamina(StaminaType);
        limitText.Text = $"※{stamina?.RecoveryMax}を超える場合は回復できません";
        // The comparison with true turns a missing stamina's null into false, which leaves the
        // button disabled. The stamina is looked up once, but the gems are read at every check.
        this.Watch(() => stamina?.IsNotMaxRecovery(Gems, StaminaRecoveryCostType.Gem) == true, canRecover => openButton.Interactable = canRecover);
    }
}
