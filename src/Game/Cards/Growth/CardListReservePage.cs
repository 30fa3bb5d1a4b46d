/*
 * Lists the cards that hold copies and sells those copies many at a time. In Normal mode a tap
 * opens a card's details; in Sell mode it puts the card in or out of selectedList, and a long
 * press opens the details. That list feeds the sell info, the button, the confirm popup and the
 * request. After a sale, the watches on ReserveCount take out the icons whose copies have run out.
 */
using BRIO.Menu.Card;
using BRIO.Sound;

namespace BRIO.Menu;

/// <summary>The cards that hold copies, and the way to let many of those go at once.</summary>
public sealed class CardListReservePage : Component
{
    public enum Mode { Normal, Sell }

    private readonly ScrollAssistant<CardSellIcon> scroll = new();
    /// <summary>
    /// Holds card master ids, not the ids of the player's cards. Leaving Sell mode doesn't empty
    /// it; entering that mode builds it afresh.
    /// </summary>
    private readonly List<int> selectedList = [];

    [Authored] private CardListSortController cardListSortController;
    [Authored] private ScrollView scrollRect;
    [Authored] private CardSellIcon cardSellIcon;
    [Authored] private SceneObject noneObject;
    [Authored] private CardDetailPopup cardDetailPopup;
    [Authored] private OnOffTabButton compositeSellToggle;
    [Authored] private CardSellInfo sellInfo;
    [Authored] private Button sellButton;
    [Authored] private CardSellConfirmPopup confirmPopup;
    [Authored] private CardSellResultPopup resultPopup;
    private bool isInitialized;
    private Mode mode;
    /// <summary>
    /// The icons are bound to this array by index, so it is replaced only together with a new load.
    /// </summary>
    private CardModel[] cardList = [];

    public void Init()
    {
        if (isInitialized)
            return;
        isInitialized = true;
        // Brings the sell info and the toggle to the starting mode before the list is filled.
        ShowMode();
        compositeSellToggle.ClickAsObservable.Subscribe(_ => SwitchMode()).AddTo(this);
        cardListSortController.Init(SortControllerType.ReserveCardList, UpdateList, isFirstUpdate: true, "ReserveCardList");
        this.OnTap(sellButton, () => ShowConfirmPopup(() => this.Perform(async () =>
        {
            // The request gets a copy, because the watches below may take ids out of the list when
            // counts change.
            var results = await UserModelManager.Instance.RequestCardSell([.. selectedList]);
            selectedList.Clear();
            ShowResultPopup(results, UpdateSellInfo);
        })));
    }

    public void UpdateList(CardListSortData sortData)
    {
        cardList = CardSort.Do(Array.FindAll(UserModelManager.Instance.CardList, static card => card.HasReserve), sortData);
        // Counts the icons still in this load. With two left, the first card to run out makes it 1
        // and the second 0, which shows noneObject.
        var remaining = cardList.Length;
        noneObject.Active = remaining == 0;
        scroll.Init(scrollRect, cardSellIcon);
        scroll.Load(cardList.Length, CardListPopup.FirstIcons, (icon, i) =>
        {
            var card = cardList[i];
            // The icon and the details show the reserve card, while the count, the state and the
            // selection go by the card that holds it.
            var reserve = card.CreateReserveCard();
            icon.Icon.Init(reserve, ShowDetailType.None, isNeedFade: true);
            UpdateIconDisp(icon, card);
            // An icon out of sight is switched off and would not notice.
            scrollRect.Watch(() => card.ReserveCount, count =>
            {
                if (count > 0)
                    icon.Icon.SetSortParam(SortType.ReserveCount, card);
                else
                {
                    scroll.RemoveAt(i);
                    // An id left behind would keep the sell button on and go into the next
                    // request.
                    selectedList.Remove(card.CardMasterId);
                    noneObject.Active = --remaining == 0;
                }
                UpdateSellInfo();
            }).AddTo(icon);
            icon.Icon.ClickAsObservableWithTime.Subscribe(_ =>
            {
                if (mode == Mode.Sell)
                    Choose(icon, card);
                else
                    ShowDetail(reserve);
            }).AddTo(icon);
            icon.SetLongPresss(() =>
            {
                if (mode == Mode.Sell)
                    ShowDetail(reserve);
            });
        });
    }

    private void Choose(CardSellIcon icon, CardModel card)
    {
        // Remove is true only if the id was there, so one call both tests and unselects. Only a
        // card that wasn't chosen goes on to the limit check.
        if (selectedList.Remove(card.CardMasterId))
            CriSoundManager.CommonSeManager?.Play(CommonSeType.Cancel);
        else if (card.IsOverlimitMax)
        {
            CriSoundManager.CommonSeManager?.Play(CommonSeType.Select);
            selectedList.Add(card.CardMasterId);
        }
        else
            PopupManager.Instance.OpenOKSS("退所させるには\n最大まで限界突破する必要があります。", null);
        UpdateIconDisp(icon, card);
        UpdateSellInfo();
    }

    /// <summary>Switches selling on or off. It begins with all copies that can be sold.</summary>
    private void SwitchMode()
    {
        mode = mode == Mode.Normal ? Mode.Sell : Mode.Normal;
        if (mode == Mode.Sell)
        {
            selectedList.Clear();
            // HasReserve is asked again, since cardList stems from the last load and copies may
            // have been sold since then.
            selectedList.AddRange(cardList.Where(static card => card is { IsOverlimitMax: true, HasReserve: true }).Select(static card => card.CardMasterId));
            UpdateSellInfo();
        }
        ShowMode();
        // The same card looks different in each mode, so the loaded icons need their state set
        // again.
        scroll.ForLoop((icon, i) => UpdateIconDisp(icon, cardList[i]));
    }

    private void ShowMode()
    {
        sellInfo.Object.Active = mode == Mode.Sell;
        compositeSellToggle.SetOn(mode == Mode.Sell);
    }

    /// <summary>
    /// The order matters: Normal mode hides a selection that is still in the list, and in Sell mode
    /// a card below its last limit break is barred before the list is looked at.
    /// </summary>
    public void UpdateIconDisp(CardSellIcon icon, CardModel card) => icon.SetState(
        mode == Mode.Normal ? SellSelectState.NotSelect
        : !card.IsOverlimitMax ? SellSelectState.CannotSelect
        : selectedList.Contains(card.CardMasterId) ? SellSelectState.Selected : SellSelectState.NotSelect);

    public void UpdateSellInfo()
    {
        sellInfo.SetData([.. selectedList]);
        // Nothing chosen means no tap, so the confirm popup isn't opened from the button with an
        // empty list.
        sellButton.Interactable = selectedList.Count > 0;
    }

    public void ShowDetail(CardModel card)
    {
        CriSoundManager.CommonSeManager?.Play(CommonSeType.Decide);
        PopupManager.Instance.Open(cardDetailPopup).Init(card, CardDetailType.Reserve);
    }

    public void ShowConfirmPopup(Action onCompleted) => PopupManager.Instance.Open(confirmPopup).Init([.. selectedList], onCompleted);

    public void ShowResultPopup(CardSellResultItemModel[] resultItemList, Action? onCompleted) =>
        PopupManager.Instance.Open(resultPopup).Init(resultItemList, onCompleted);
}
