/*
 * Confirms a draw and carries it out. Init fills in the texts and watches the stock of the cost
 * item, and ShowCost switches between question and shortage as that stock changes. OK checks the
 * time limits, awaits the draw and closes, after which the caller's callback starts the animation.
 * ShowRoom is static because the popup for choosing a card uses it too.
 */
namespace BRIO.Menu.Gacha;

/// <summary>Asks before a draw, shows what it costs, and draws.</summary>
public sealed class GachaConfirmPopup : BasePopup
{
    [Authored] private Label description;
    [Authored] private Label warning;
    [Authored] private Label roomWarning;
    [Authored] private Label itemNameLabel;
    [Authored] private GachaItemListUseInfo useInfo;
    [Authored] private Button cancelButton;
    [Authored] private Button okButton;

    private IDisposable? itemQuantityDisposable;

    /// <param name="gacha">The gacha.</param>
    /// <param name="package">The way to draw.</param>
    /// <param name="onGachaAnime">The cards are there.</param>
    public void Init(GachaDataModel gacha, GachaPackageModel package, Action onGachaAnime)
    {
        var cost = package.CostItem;
        itemNameLabel.Text = $"所持{cost.Name}";
        description.Text = Question(package);
        warning.Text = $"所持している{cost.Name}が\n不足しています。";
        // A panel that is nearly open may bring one card more, so a draw of 10 is checked as 11.
        ShowRoom(roomWarning, package.GetCardQuantity + (gacha.Panel is { IsNearlyOpen: true } ? 1 : 0));
        // Gems may arrive while it is open.
        var held = UserModelManager.Instance.GetItem(cost.TypeId);
        itemQuantityDisposable = Watches.Watch(() => held.Quantity).Subscribe(_ => ShowCost(package)).AddTo(this);
        this.OnTap(cancelButton, () => Close());
        this.OnTap(okButton, async () =>
        {
            // Checked at the tap, since the time may run out while the popup is open. Nothing is
            // requested then, and this popup stays open.
            if (package.IsTimeEnd || gacha.IsTimeEnd)
            {
                PopupManager.Instance.OpenOK(null, "期間外のスカウトです。", null);
                return;
            }
            // If the request throws, the lines below are skipped: the popup stays open and no
            // animation starts.
            await GachaModel.Instance.RequestPlay(gacha, package);
            itemQuantityDisposable?.Dispose();
            Close(_ => onGachaAnime());
        });
    }

    /// <summary>Says so if as many new cards may have no place. The largest box has one for every card that there is.</summary>
    public static void ShowRoom(Label label, int cards)
    {
        var user = UserModelManager.Instance;
        // Clamped because the player may hold more cards than the limit: 103 of 100 gives 0, not
        // -3.
        var room = Math.Max(0, user.CardLimit - user.CardCount);
        // Room for exactly the new cards is enough: with 3 places, 3 cards give no warning and 4
        // do.
        label.Object.Active = room < cards && user.CardLimit < MasterModelManager.Instance.CardMax;
        label.Text = $"{(room == 0 ? "カード枠が、いっぱいです。" : $"カード枠は、あと{room}枚です。")}\n入らない新しいカードは、プレゼントで待ちます。枠は、ショップで広げられます。";
    }

    private static string Question(GachaPackageModel package)
    {
        var cost = package.CostItem;
        var question = $"{cost.Name}を{Coloured(cost.Quantity.ToString("#,0"))}個使用して\n{package.GetCardQuantity}人スカウトしますか？";
        return package.HasLimit ? $"あと{Coloured(package.LimitCount)}回引くことが出来ます。\n{question}" : question;
    }

    private static string Coloured(object number) => UIManager.Instance.ColorPresetList.Paint(number, ColorPresetType.Substract);

    private void ShowCost(GachaPackageModel package)
    {
        var canPay = package.HasItem;
        useInfo.Init(package, isHideAfter: !canPay);
        (description.Object.Active, warning.Object.Active) = (canPay, !canPay);
        // Short of gems, the button disappears; short of another item, it stays visible but can't
        // be pressed.
        okButton.Object.Active = canPay || !package.IsCostGem;
        okButton.Interactable = canPay;
    }
}
