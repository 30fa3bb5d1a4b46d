/*
 * Lets the player pick one card for a ticket in two popups. A row of the list opens the confirm
 * popup, whose OK closes it and then the list, and only then does onSelect receive the card.
 */
namespace BRIO.Menu.Gacha;

/// <summary>Cards of which the player may have one, for a ticket.</summary>
public sealed class GachaChoicePopup : BasePopup
{
    [Authored] private ScrollView scrollRect;
    [Authored] private GachaCardListItem item;
    [Authored] private GachaChoiceConfirmPopup confirmPopup;

    private readonly ScrollAssistant<GachaCardListItem> scroll = new();

    public void Init(ItemModel playerItemModel, CardModel[] cardList, bool hasTicket, Action<CardModel> onSelect)
    {
        scroll.Init(scrollRect, item);
        // Rows get their card by index, so cardList must keep its order and length while the list
        // is open.
        scroll.Load(cardList.Length, (row, index) => row.Init(cardList[index], hasTicket, () =>
            PopupManager.Instance.Open(confirmPopup).Init(playerItemModel, cardList[index], () => Close(_ => onSelect(cardList[index])))));
    }
}

public sealed class GachaChoiceConfirmPopup : BasePopup
{
    [Authored] private Label description;
    [Authored] private Label roomWarning;
    [Authored] private GachaItemUseInfo itemInfo;
    [Authored] private Button okButton;

    public void Init(ItemModel playerItem, CardModel card, Action onOk)
    {
        description.Text = $"{playerItem.Name}を使用して\n{card.FullName}をスカウトしますか？";
        // A choice costs one ticket, so a stock of 5 is shown as 5 before and 4 after.
        itemInfo.Init(playerItem, 1, false);
        // A card already owned counts as 0 new cards, and as room is at least 0, no warning
        // appears for it.
        GachaConfirmPopup.ShowRoom(roomWarning, UserModelManager.Instance.GetCardFromMasterId(card.CardMasterId) is null ? 1 : 0);
        this.OnTap(okButton, () => Close(_ => onOk()));
    }
}
