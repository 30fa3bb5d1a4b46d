namespace BRIO.Menu.Edit;

/// <summary>Chooses the card of one place of a home or lesson deck.</summary>
public sealed class EditDeckSingleSelectPopup : BasePopup
{
    internal const int FirstIcons = 35;

    [Authored] private Button okButton;
    [Authored] private CardListSortController sort;
    [Authored] private EditSkillSwitch skill;
    [Authored] private ScrollView scrollRect;
    [Authored] private EditCardIcon cardIcon;
    [Authored] private SceneObject noneObject;
    private readonly ScrollAssistant<EditCardIcon> scroll = new();
    private readonly CardChoice choice = new();
    private DeckModelBase deck = null!;
    private CardModel? before;
    private CardModel[] cardList = [];

    /// <param name="model">The deck.</param>
    /// <param name="selectIndex">The place.</param>
    /// <param name="sortDataKey">Under which the player's order is kept.</param>
    /// <param name="onCompleted">Called when another card stands in the place.</param>
    public void Init(DeckModelBase model, int selectIndex, string sortDataKey, Action? onCompleted)
    {
        (deck, before) = (model, model.CardList.ElementAtOrDefault(selectIndex));
        this.OnTap(okButton, async () =>
        {
            await deck.RequestUpdate(selectIndex, choice.Card);
            Close(closeEvent: _ => onCompleted?.Invoke());
        });
        this.Watch(() => choice.Card is not null, isChosen => okButton.Interactable = isChosen);
        skill.Init(deck, () => scroll.ForLoop((icon, i) => skill.Apply(icon, cardList[i])));
        sort.Init(EditDeckMultiSelectPopup.SortTypeOf(deck), UpdateList, isFirstUpdate: true, sortDataKey);
    }

    /// <summary>Cards of the deck come first: they would change places.</summary>
    private void UpdateList(CardListSortData data)
    {
        cardList = [.. CardSort.Do(UserModelManager.Instance.CardList, data).Where(card => card != before).OrderBy(card => deck.IsBelong(card) ? 0 : 1)];
        noneObject.Active = cardList.Length == 0;
        scroll.Init(scrollRect, cardIcon);
        scroll.Load(cardList.Length, FirstIcons, (icon, i) => InitIcon(icon, cardList[i], data));
    }

    private void InitIcon(EditCardIcon icon, CardModel card, CardListSortData data)
    {
        icon.Init(card, data);
        skill.Apply(icon, card);
        icon.SetBelong(deck.IsBelong(card));
        choice.Offer(icon, card, IsBlocked(card));
    }

    /// <summary>Whether its heroine stands in another place of the deck already.</summary>
    private bool IsBlocked(CardModel card) => deck.IsSameHeroineLimit && !deck.IsBelong(card) && card.HeroineMaster.Id != before?.HeroineMaster.Id
        && Array.Exists(deck.CardList, other => other?.HeroineMaster.Id == card.HeroineMaster.Id);
}
