/*
 * Edits a working copy of the deck's places and sends it to the deck only on OK. Taps on the
 * places above and on the list below both go through Choose, which changes selectedCardModelList
 * and then redraws everything from it. The sort controller calls UpdateList to rebuild the list,
 * at first from within Init, so the deck and the places must be set before that.
 */
namespace BRIO.Menu.Edit;

/// <summary>Chooses all cards of a home or lesson deck.</summary>
public sealed class EditDeckMultiSelectPopup : BasePopup
{
    [Authored] private Label deckName;
    [Authored] private Button okButton;
    [Authored] private EditCardIcon[] selectedCardList = [];
    [Authored] private CardListSortController sort;
    [Authored] private EditSkillSwitch skill;
    [Authored] private ScrollView scrollRect;
    [Authored] private EditCardIcon cardIcon;
    [Authored] private Sprite emptySprite;
    [Authored] private SceneObject noneObject;
    private readonly ScrollAssistant<EditCardIcon> scroll = new();
    private DeckModelBase deck = null!;
    /// <summary>
    /// The index is the place in the deck, and null is an empty place.
    /// </summary>
    private CardModel?[] selectedCardModelList = [];
    /// <summary>
    /// Icon i of the scroll shows entry i, so this changes only together with a new Load.
    /// </summary>
    private CardModel[] cardList = [];

    public static SortControllerType SortTypeOf(DeckModelBase deck) => deck.Type switch
    {
        DeckType.Home => SortControllerType.HomeEdit,
        DeckType.Lesson => SortControllerType.LessonEdit,
        _ => SortControllerType.Invalid,
    };

    /// <param name="model">The deck.</param>
    /// <param name="sortDataKey">Under which the player's order is kept.</param>
    /// <param name="onCompleted">The deck has other cards.</param>
    public void Init(DeckModelBase model, string sortDataKey, Action? onCompleted)
    {
        deck = model;
        // Pads with null up to the limit: three cards in a deck of five give three cards and two
        // nulls. UpdateDisp needs at least as many places as there are icons in selectedCardList.
        selectedCardModelList = [.. Enumerable.Range(0, model.CardLimit).Select(model.CardList.ElementAtOrDefault)];
        deckName.Text = model.Name;
        this.OnTap(okButton, async () =>
        {
            // The popup closes after the update has finished; if it throws, the popup stays open
            // and onCompleted is not called.
            await deck.RequestUpdate([.. selectedCardModelList]);
            Close(closeEvent: _ => onCompleted?.Invoke());
        });
        skill.Init(deck, UpdateDisp);
        for (var i = 0; i < selectedCardList.Length; i++)
        {
            var index = i;
            selectedCardList[i].ClickAsObservableWithTime.Subscribe(_ =>
            {
                // Looks up the card at the time of the tap. It is a chosen one, so Choose takes it
                // out.
                if (selectedCardModelList[index] is { } card)
                    Choose(card);
            }).AddTo(this);
        }
        sort.Init(SortTypeOf(deck), UpdateList, isFirstUpdate: true, sortDataKey);
        UpdateDisp();
    }

    /// <summary>The chosen cards lead the list, whatever its filter hides.</summary>
    private void UpdateList(CardListSortData data)
    {
        CardModel[] all = UserModelManager.Instance.CardList, chosen = [.. selectedCardModelList.OfType<CardModel>()];
        // Except keeps chosen cards from appearing twice. Later taps don't reorder the list; that
        // waits for the next UpdateList.
        cardList = [.. chosen, .. CardSort.Do(all, data).Except(chosen)];
        noneObject.Active = all.Length == 0;
        scroll.Init(scrollRect, cardIcon);
        scroll.Load(cardList.Length, EditDeckSingleSelectPopup.FirstIcons, (icon, i) =>
        {
            // Init must come first, as it clears the messages and hides the skills that UpdateCard
            // sets.
            icon.Init(cardList[i], data);
            UpdateCard(icon, cardList[i], IsFullSelect());
            icon.ClickAsObservableWithTime.Subscribe(_ => Choose(cardList[i])).AddTo(icon);
        });
    }

    private void Choose(CardModel card)
    {
        Select(card);
        UpdateDisp();
    }

    public bool IsFullSelect() => selectedCardModelList.Count(static card => card is not null) == deck.CardLimit;

    /// <summary>Takes a card out, or puts it into the first empty place.</summary>
    public void Select(CardModel card)
    {
        var place = Array.IndexOf(selectedCardModelList, card);
        var isChosen = place >= 0;
        // For a new card, place moves from -1 to the first gap: with A, null, null it becomes 1. A
        // full deck or a heroine who is already in it ends the call without a sound.
        if (!isChosen && (IsSameHeroine(card) || (place = Array.IndexOf(selectedCardModelList, null)) < 0))
            return;
        Sound.CriSoundManager.CommonSeManager?.Play(isChosen ? CommonSeType.Cancel : CommonSeType.Select);
        // Taking a card out leaves a gap; the others keep their places.
        selectedCardModelList[place] = isChosen ? null : card;
    }

    /// <summary>
    /// A chosen card matches itself here, which is why Select asks isChosen first. Empty places
    /// never match.
    /// </summary>
    private bool IsSameHeroine(CardModel card) =>
        deck.IsSameHeroineLimit && Array.Exists(selectedCardModelList, other => other?.HeroineMaster.Id == card.HeroineMaster.Id);

    public void UpdateDisp()
    {
        for (var i = 0; i < selectedCardList.Length; i++)
            UpdateCardDisp(selectedCardModelList[i], selectedCardList[i]);
        var isFull = IsFullSelect();
        scroll.ForLoop((icon, i) => UpdateCard(icon, cardList[i], isFull));
        // Only a full deck can be sent, so RequestUpdate gets no null.
        okButton.Interactable = isFull;
    }

    public void UpdateCardDisp(CardModel? model, EditCardIcon card)
    {
        if (model is null)
        {
            card.SetBlank(emptySprite);
            return;
        }
        // Without list data Init sets no value below the card, so the next line always shows
        // intimacy there.
        card.Init(model, null);
        card.Icon.SetSortParam(SortType.Intimacy, model);
        skill.Apply(card, model);
    }

    public void UpdateCard(EditCardIcon item, CardModel model, bool isFullSelect)
    {
        item.SetSelectState(selectedCardModelList.Contains(model), IsSameHeroine(model), isFullSelect);
        skill.Apply(item, model);
    }
}
