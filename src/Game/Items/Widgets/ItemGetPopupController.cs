/*
 * Chooses how granted items are announced by the length of the list: none runs onClose at once,
 * one opens the single popup, and more open the scrolling list. The shorter overloads and the
 * named Open methods only supply texts and end in the Open that takes a warning. That one keeps
 * the popup it opened in popupInstance, which is what ClosePopup closes.
 */
namespace BRIO.Menu;

/// <summary>Tells the player what they got: one thing by itself, more of them as a list. With nothing to tell, it goes on at once.</summary>
public sealed class ItemGetPopupController : Component
{
    [Authored] private ItemGetPopup itemGetPopup;
    [Authored] private ItemListGetPopup itemListGetPopup;
    private BasePopup? popupInstance;

    public void Open(ItemModel[]? itemList, string message, string warning, Action? onClose)
    {
        switch (itemList)
        {
            // No popup opens here whose closing could run onClose, so it has to run now, or a
            // caller that continues from it would wait forever.
            case null or []:
                onClose?.Invoke();
                break;
            // The warning goes only to the list popup; the single one has no label for it.
            case [var item]:
                var single = PopupManager.Instance.Open(itemGetPopup);
                single.Init(item, message, onClose);
                popupInstance = single;
                break;
            default:
                var list = PopupManager.Instance.Open(itemListGetPopup);
                list.Init(itemList, message, warning, onClose);
                popupInstance = list;
                break;
        }
    }

    public void Open(ItemModel[]? itemList, string message, Action? onClose) => Open(itemList, message, "", onClose);
    public void Open(ItemModel[]? itemList, Action? onClose) => Open(itemList, "以下のアイテムを獲得しました。", onClose);
    public void OpenPresent(ItemModel[]? itemList, string warning, Action? onClose) => Open(itemList, "以下のプレゼントを受け取りました。", warning, onClose);
    public void OpenGift(ItemModel[]? itemList, Action? onClose) => Open(itemList, "差し入れアイテムがプレゼントに送られました", onClose);
    public void OpenStaminaCampaign(ItemModel[]? itemList, Action? onClose) => Open(itemList, "累計Pt報酬を獲得しました。\nプレゼントボックスを確認ください", onClose);
    public void OpenShowingHeroineUnlock(ItemModel[]? itemList, Action? onClose) => Open(itemList, "キャスト解放報酬がプレゼントボックスに送られました", onClose);

    public void ClosePopup()
    {
        var popup = popupInstance;
        // Cleared before Close, so that whatever closing sets off no longer finds this popup here,
        // and a second call has nothing to close.
        popupInstance = null;
        if (popup.Exists())
            popup.Close();
    }
}
