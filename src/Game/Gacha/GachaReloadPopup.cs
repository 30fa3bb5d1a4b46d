/*
 * Lets the player keep a provisional draw or replace it with another. Keeping sends a request,
 * closes, and hands the settled result to onCompleted. Drawing again asks for the ticket, requests
 * the same package, closes and goes to the draw animation without calling onCompleted. Only
 * drawing again is bound to a time.
 */
namespace BRIO.Menu.Gacha;

/// <summary>Cards that are not the player's yet: they take them, or draw again for a ticket. There is no other way out.</summary>
public sealed class GachaReloadPopup : BasePopup
{
    private const string TooLate = "スカウトの有効期限を過ぎたため\n引き直しチケットは使用できません。";

    [Authored] private GachaCardGrid iconRoot;
    [Authored] private GachaReloadConfirmPopup confirmPopup;
    [Authored] private Button reloadButton;
    [Authored] private Button completeButton;

    /// <param name="model">The cards as they are now.</param>
    /// <param name="onCompleted">Gets them once they are the player's.</param>
    public void Init(GachaResultModel model, Action<GachaResultModel> onCompleted)
    {
        iconRoot.Init(model.GetCardList);
        // Watched, so the button can go dead while the popup is open: with EndAt 1000 it works at
        // 999 but not at 1000, and with EndAt 0 it stays on.
        this.Watch(() => !model.Package.IsTimeEnd, isOpen => reloadButton.Interactable = isOpen);
        // The time is checked before the question and again after it, as it may run out while the
        // confirmation is open.
        this.OnTap(reloadButton, () => IfInTime(model, () => ShowReloadComfirmPopup(model, () => IfInTime(model, () => Draw(model)))));
        this.OnTap(completeButton, () => ShowCompleteComfirmPopup(model, () => Settle(model, onCompleted)));
    }

    private static void IfInTime(GachaResultModel model, Action action)
    {
        if (model.IsReloadTimeEnd)
            PopupManager.Instance.Error(TooLate);
        else
            action();
    }

    private void ShowReloadComfirmPopup(GachaResultModel model, Action onOk) => PopupManager.Instance.Open(confirmPopup).Init(model.Gacha!.ReloadTicket!, onOk);

    private static void ShowCompleteComfirmPopup(GachaResultModel model, Action onOk)
    {
        // Once the time is over there is no other draw to give up, so nothing is asked.
        if (model.Package.IsTimeEnd)
            onOk();
        else
            PopupManager.Instance.OpenYesNo("", "スカウト結果を確定します。\n引き直せなくなりますがよろしいですか？", onOk, null, false);
    }

    private void Draw(GachaResultModel model) => this.Perform(async () =>
    {
        await GachaModel.Instance.RequestPlay(model.Gacha!, model.Package);
        // If the request throws, this is not reached and the popup stays with its cards.
        Close(static _ => GachaPresenter.GoToAnime());
    });

    private void Settle(GachaResultModel model, Action<GachaResultModel> onCompleted) => this.Perform(async () =>
    {
        var settled = await GachaModel.RequestDefaultReloadComplete(model);
        Close(_ => onCompleted(settled));
    });
}

/// <summary>Asks for the ticket that another draw takes.</summary>
public sealed class GachaReloadConfirmPopup : BasePopup
{
    [Authored] private BasicItemIcon itemicon;
    [Authored] private Label before;
    [Authored] private Label after;
    [Authored] private Button okButton;

    public void Init(ItemModel reloadTicket, Action onCompleted)
    {
        // Only a preview of the cost, 3 tickets reading 3 and 2; nothing is spent here.
        itemicon.Init(reloadTicket, ShowDetailType.LongPress, false, false, false);
        (before.Text, after.Text) = (reloadTicket.Quantity.ToString("#,0"), (reloadTicket.Quantity - 1).ToString("#,0"));
        this.OnTap(okButton, () => Close(_ => onCompleted()));
    }
}
