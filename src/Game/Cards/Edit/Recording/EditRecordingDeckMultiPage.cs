/*
 * Holds the selection logic that the cast page and the supporter page share. A derived page calls
 * Begin once, then UpdateList builds the scrolling list; each tap goes through Tap, which changes
 * SelectedCardList, redraws with UpdateDisp and finally tells the owner through onSelect. The two
 * card arrays belong to the caller and are changed in place, so a choice made here is seen by
 * whoever holds the same arrays. Nothing is written to the deck itself, which stays the baseline
 * for the differences shown.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>
/// One part of a recording deck in the cast picker: its places, and below them the player's cards. A tap puts a card into the
/// first free place or takes it out again.
/// </summary>
public abstract class EditRecordingDeckMultiPage : Component
{
    private const int FirstIcons = 35;

    [Authored] private CardListSortController sort;
    [Authored] private EditCardIcon cardIcon;
    [Authored] private ScrollView scrollRect;
    [Authored] private SceneObject noneObject;
    [Authored] private SceneObject deckInfo;
    [Authored] private CardParameters parameters;
    [Authored] private EditRecordingDeckCutInfo cutInfo;

    /// <summary>The picture of a place without a card.</summary>
    [Authored] private protected Sprite emptySprite;

    private readonly ScrollAssistant<EditCardIcon> scroll = new();
    /// <summary>
    /// The cards in the order they are listed. Scroll callbacks find their card by index in it, so
    /// it must be replaced together with the scroll's contents, as UpdateList does.
    /// </summary>
    private CardModel[] cardList = [];
    /// <summary>
    /// The worth of the saved deck, taken once in Begin. It is null exactly when there is no stage.
    /// </summary>
    private RecordingCutParameterModel? beforeParam;
    private Action onSelect = null!;
    private bool isInitialized;

    /// <summary>The places of this part, and those of the other.</summary>
    private protected CardModel?[] SelectedCardList { get; private set; } = [];
    /// <summary>
    /// Read here to bar cards that the other part uses; only SelectedCardList is changed by taps.
    /// </summary>
    private CardModel?[] otherCardList = [];
    private protected RecordingParameterModel? Param { get; private set; }

    private bool IsMain => EditType == RecordingDeckEditType.Main;

    private protected abstract RecordingDeckEditType EditType { get; }
    private protected abstract DeckModelBase Deck { get; }

    /// <summary>
    /// Computes the parameters for any set of places, so that the saved deck and the current choice
    /// can be measured alike.
    /// </summary>
    private protected abstract ParameterModel GetParameter(CardModel?[] cardList);

    /// <summary>Says what only this part tells about a card of the list.</summary>
    private protected abstract void InitIcon(EditCardIcon icon, CardModel card);

    private protected abstract void UpdateSlots();

    /// <summary>Begins once; further calls do nothing.</summary>
    /// <returns>Whether it has begun now.</returns>
    private protected bool Begin(RecordingParameterModel? param, CardModel?[] selected, CardModel?[] other, string sortDataKey, Action onSelect)
    {
        if (isInitialized)
            return false;
        isInitialized = true;
        (Param, SelectedCardList, otherCardList, this.onSelect) = (param, selected, other, onSelect);
        // Measured from the saved deck and not from the selection, so the colours keep telling the
        // change since the deck was last saved.
        beforeParam = IsMain ? param?.GetMainCutParameterTotal(Deck.CardList) : param?.GetSubParameterTotal(Deck.CardList);
        deckInfo.Active = param is null;
        cutInfo.Object.Active = param is not null;
        // With a stage a different kind of sorting is offered. Its callback ignores the data it
        // receives because UpdateList reads sort.Data itself.
        sort.Init(param is null ? SortControllerType.RecordingEdit : SortControllerType.RecordingMulti, _ => UpdateList(), false, sortDataKey);
        return true;
    }

    /// <summary>Lists the cards: those that are chosen come first, whatever the player filters, then those in the other part.</summary>
    public void UpdateList()
    {
        // OfType drops the empty places, which are null in the arrays.
        CardModel[] chosen = [.. SelectedCardList.Concat(otherCardList).OfType<CardModel>()];
        // Except removes the chosen cards from the sorted rest, so none is listed twice. With A
        // and B chosen and a sorted result of C, A, D, the list becomes A, B, C, D.
        cardList = [.. chosen, .. CardSort.DoRecording(UserModelManager.Instance.CardList, sort.Data, Param, -1, IsMain).Except(chosen)];
        noneObject.Active = UserModelManager.Instance.CardCount == 0;
        scroll.Init(scrollRect, cardIcon);
        scroll.Load(cardList.Length, FirstIcons, (icon, i) =>
        {
            var card = cardList[i];
            icon.Init(card, sort.Data);
            InitIcon(icon, card);
            UpdateCard(icon, card, IsFullSelect());
            // Tied to the icon's lifetime. The card is captured as a local, so the tap keeps its
            // card even if cardList is replaced later.
            icon.ClickAsObservableWithTime.Subscribe(_ => Tap(card)).AddTo(icon);
        });
        UpdateDisp();
    }

    /// <summary>
    /// Counts cards against the deck's limit and not against the array's length, which may be
    /// larger when some places are locked.
    /// </summary>
    public bool IsFullSelect() => SelectedCardList.Count(static card => card is not null) >= Deck.CardLimit;

    private protected void Tap(CardModel? card)
    {
        if (card is null)
            return;
        Select(card);
        UpdateDisp();
        onSelect();
    }

    /// <summary>
    /// Toggles the card. From A, empty, C a tap on A leaves two empty places, and a tap on D then
    /// fills the first: D, empty, C. The others do not move up, because for the cast the index of a
    /// place is also its role.
    /// </summary>
    public void Select(CardModel card)
    {
        var place = Array.IndexOf(SelectedCardList, card);
        // A full selection refuses only new cards; one that is already in it can still be taken
        // out.
        if (place < 0 && IsFullSelect())
            return;
        Sound.CriSoundManager.CommonSeManager?.Play(place < 0 ? CommonSeType.Select : CommonSeType.Cancel);
        if (place >= 0)
            SelectedCardList[place] = null;
        else
            SelectedCardList[Array.IndexOf(SelectedCardList, null)] = card;
    }

    /// <summary>
    /// Works out why a card can or cannot be tapped. A selected card stays tappable whatever else
    /// holds, as that is how it is removed. The same-heroine test skips selected cards, since each
    /// would otherwise match itself.
    /// </summary>
    public void UpdateCard(EditCardIcon item, CardModel model, bool isFullSelect)
    {
        var isSelected = SelectedCardList.Contains(model);
        var isSameHeroine = !isSelected && Deck.IsSameHeroineLimit
            && SelectedCardList.OfType<CardModel>().Any(card => card.HeroineMaster.Id == model.HeroineMaster.Id);
        var isOther = !isSelected && otherCardList.Contains(model);
        item.SetSelectState(isSelected, isSameHeroine, isFullSelect);
        // The badge names the part that holds the card, which is the opposite of this page.
        item.SetOtherDeckBelong(isOther, isMain: !IsMain);
        item.IsButtonEnable = isSelected || !(isSameHeroine || isFullSelect || isOther);
    }

    /// <summary>
    /// Redraws places, list marks and numbers after a change without rebuilding the list, so the
    /// order stays put while the player taps. With a stage the worth per turn is shown, otherwise
    /// the parameters with their difference from the saved deck: 1000 chosen against 900 saved
    /// gives 100.
    /// </summary>
    public void UpdateDisp()
    {
        UpdateSlots();
        var isFull = IsFullSelect();
        scroll.ForLoop((item, i) => UpdateCard(item, cardList[i], isFull));
        if (Param is not null)
            cutInfo.Init(beforeParam!, EditType, SelectedCardList, Param);
        else
            parameters.Init(GetParameter(SelectedCardList), GetParameter(SelectedCardList) - GetParameter(Deck.CardList));
    }

    private protected void ForIcons(Action<EditCardIcon, CardModel> action) => scroll.ForLoop((icon, i) => action(icon, cardList[i]));
}
