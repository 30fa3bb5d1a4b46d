/*
 * Supplies the cast's side of the shared picker page: which set of places is used, how they are
 * drawn and how the deck's parameters are computed. Init stores the deck, lets the base class
 * begin, then picks the festival or the normal layout and ties each place to Tap. From then on the
 * base class calls UpdateSlots and InitIcon whenever the choice or the list is redrawn.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>The cast, with a place for each role and no heroine twice.</summary>
public sealed class EditRecordingDeckMultiMainPage : EditRecordingDeckMultiPage
{
    [Authored] private Layout normalDeck = new();
    [Authored] private Layout gradeFesDeck = new();

    private EditCardIcon[] selectedCardIconList = [];
    private RecordingMainDeckModel deck = null!;
    /// <summary>
    /// Handed on to SetProper together with the role when a place is drawn; may be null.
    /// </summary>
    private RecordingEventModel? eventModel;
    private bool isRecordingPreparation;

    /// <summary>The places of a kind of deck.</summary>
    public sealed class Layout
    {
        public SceneObject Root = null!;
        public EditCardIcon[] IconList = [];
    }

    private protected override RecordingDeckEditType EditType => RecordingDeckEditType.Main;
    private protected override DeckModelBase Deck => deck;

    public void Init(DeckType parentDeckType, RecordingMainDeckModel deck, RecordingParameterModel? param, RecordingEventModel? eventmodel,
        CardModel?[] mainCardList, CardModel?[] subCardList, string sortDataKey, Action onSelect)
    {
        // Has to come before Begin, which reads the saved cards through Deck to compute the worth
        // to compare with.
        this.deck = deck;
        // The popup calls Init each time the tab is opened. Stopping here on later calls keeps the
        // places from being subscribed twice, which would make one tap select a card and take it
        // out again.
        if (!Begin(param, mainCardList, subCardList, sortDataKey, onSelect))
            return;
        eventModel = eventmodel;
        isRecordingPreparation = SequenceManager.Instance.CurrentSceneType == SceneType.RecordingPreparation;
        var isFestival = parentDeckType == DeckType.GradeFes;
        (normalDeck.Root.Active, gradeFesDeck.Root.Active) = (!isFestival, isFestival);
        selectedCardIconList = (isFestival ? gradeFesDeck : normalDeck).IconList;
        for (var i = 0; i < selectedCardIconList.Length; i++)
        {
            // The loop variable is shared by all the lambdas and would hold the list's length by
            // the time of a tap, so each place keeps its own copy. The card is looked up at the
            // tap, as it changes with the selection.
            var index = i;
            selectedCardIconList[i].ClickAsObservableWithTime.Subscribe(_ => Tap(SelectedCardList.ElementAtOrDefault(index))).AddTo(this);
        }
    }

    private protected override ParameterModel GetParameter(CardModel?[] cardList) => deck.GetParameter(cardList);

    /// <summary>
    /// Marks cards of the guest's heroine, both in the list and in the places, but only while a
    /// recording is being prepared.
    /// </summary>
    private protected override void InitIcon(EditCardIcon icon, CardModel card)
    {
        if (isRecordingPreparation && RecordingModel.Instance.SelectGuest?.GuestCard.HeroineMaster.Id == card.HeroineMaster.Id)
            icon.SetGuestBelong();
    }

    private protected override void UpdateSlots()
    {
        for (var i = 0; i < selectedCardIconList.Length; i++)
        {
            var icon = selectedCardIconList[i];
            if (SelectedCardList.ElementAtOrDefault(i) is not { } card)
            {
                icon.SetBlank(emptySprite);
                continue;
            }
            icon.Init(card, null);
            // Aptitudes are judged against the role with the same index as the place, so place 2
            // uses CastList[2]. Without a stage, or with no role at that index, the card is drawn
            // without that judgement.
            if (Param?.HasCastIndex(i) == true)
                icon.SetProper(card, Param.CastList[i], eventModel);
            InitIcon(icon, card);
        }
    }
}
