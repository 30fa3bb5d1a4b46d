/*
 * Sells a chosen number of copies of one card. The slider's value is the single source of that
 * number: the plus and minus buttons change it, and a watch on it updates the texts and the
 * buttons. OK sends the value, waits for the results, closes this popup and then opens the one
 * with the results.
 */
using BRIO.Menu.Card;
using BRIO.Sound;

namespace BRIO;

/// <summary>Asks how many copies of one card may go.</summary>
public sealed class CardSellReservePopup : BasePopup
{
    private const int RepeatInterval = 4, FirstRepeat = 20;

    [Authored] private CardIcon icon;
    [Authored] private Label cardName;
    [Authored] private Slider slider;
    [Authored] private Button plusButton;
    [Authored] private Button minusButton;
    [Authored] private Label selectCount;
    [Authored] private Item currency;
    [Authored] private Item memoryNote;
    [Authored] private Button okButton;
    [Authored] private CardSellResultPopup resultPopup;

    /// <summary>Something that the player gets.</summary>
    public sealed class Item
    {
        public SceneObject Root = null!;
        public ItemIcon Icon = null!;
        public Label Quantity = null!;
    }

    /// <param name="reserve">Any card of the kind. The player must have copies of it, and may sell them.</param>
    public void Init(CardModel reserve)
    {
        // The card passed in may itself be a copy, so the player's own card is fetched by master
        // id. Its ReserveCount is the slider's maximum.
        var card = UserModelManager.Instance.GetCardFromMasterId(reserve.CardMasterId)!;
        icon.Init(new CardModel(card.CardMasterId, 0, isMax: false, isReserve: false), ShowDetailType.LongPress, isNeedFade: false);
        cardName.Text = card.FullName;
        Show(currency, ItemTypeId.CurrencyCoin);
        memoryNote.Root.Active = card.SellMaster?.HasItem == true;
        if (card.SellMaster is { HasItem: true } sale)
            Show(memoryNote, sale.ItemTypeId);

        (slider.WholeNumbers, slider.Minimum, slider.Maximum) = (true, 0, card.ReserveCount);
        // Dragging and stepping both end up here, so neither has to update the texts itself.
        this.Watch(() => (int)slider.Value, count => UpdateRecoveryCount(card, count));
        plusButton.SetRepeat(() => Step(CommonSeType.Select, 1), RepeatInterval, FirstRepeat);
        minusButton.SetRepeat(() => Step(CommonSeType.Cancel, -1), RepeatInterval, FirstRepeat);
        this.OnTap(okButton, async () =>
        {
            // Close comes after the await, so a request that throws leaves this popup open.
            var results = await UserModelManager.Instance.RequestCardSell(card, (int)slider.Value);
            Close(_ => PopupManager.Instance.Open(resultPopup).Init(results, null));
        });
    }

    /// <summary>
    /// The quantity is 0 because the icon shows just the kind; the amount stands in the label
    /// beside it.
    /// </summary>
    private static void Show(Item item, ItemTypeId typeId) =>
        item.Icon.Init(new ItemModel(typeId, 0), ShowDetailType.LongPress, showFrame: false, showQuantity: false);

    /// <summary>
    /// Checks no range itself: UpdateRecoveryCount switches minus off at 0 and plus off at
    /// ReserveCount.
    /// </summary>
    private void Step(CommonSeType sound, int count)
    {
        CriSoundManager.CommonSeManager?.Play(sound);
        slider.Value += count;
    }

    /// <summary>
    /// For 3 of 5 copies at 150 coins it shows 3/5 and 450. At 0 OK and minus are off, at 5 plus is
    /// off; a card without SellMaster shows 0 for both gains.
    /// </summary>
    public void UpdateRecoveryCount(CardModel card, int count)
    {
        selectCount.Text = $"{count}/{card.ReserveCount}";
        currency.Quantity.Text = $"{count * (card.SellMaster?.Currency ?? 0):#,0}";
        memoryNote.Quantity.Text = $"{count * (card.SellMaster?.ItemQuantity ?? 0):#,0}";
        okButton.Interactable = minusButton.Interactable = count > 0;
        plusButton.Interactable = count < card.ReserveCount;
    }
}
