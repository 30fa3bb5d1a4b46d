/*
 * Runs the popup that replaces a single card of a deck. Init remembers the place, its role and its
 * present card, then sets up the sort control, whose callback UpdateList fills the list. Each
 * listed card is offered to the shared choice object, and a change of its card leads to Compare,
 * which redraws the right-hand view and decides whether OK can be pressed. The deck is altered
 * only by the request behind OK.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>Chooses the card of one place, and compares it with the one that stands there.</summary>
public sealed class EditRecordingDeckSingleSelectPopup : BasePopup
{
    private const int FirstIcons = 15;

    [Authored] private EditRecordingRole character;
    [Authored] private Button okButton;
    [Authored] private CardListSortController sort;
    [Authored] private EditCardIcon cardIcon;
    [Authored] private ScrollView scrollRect;
    [Authored] private SceneObject noneObject;
    [Authored] private EditRecordingDeckCompIcon beforeCard;
    [Authored] private EditRecordingDeckCompIcon afterCard;

    private readonly ScrollAssistant<EditCardIcon> scroll = new();
    /// <summary>
    /// Joins the list to the rest: InitIcon offers cards to it, while Compare and the OK button
    /// read the card from it.
    /// </summary>
    private readonly CardChoice choice = new();
    private DeckModelBase deck = null!;
    private int selectIndex;
    private RecordingParameterModel? param;
    private RecordingEventModel? recordingEvent;
    private RecordingCastModel? cast;
    private CardModel? before;
    private bool isRecording;

    /// <param name="model">A deck for recordings, or the cards for others.</param>
    /// <param name="selectIndex">The place.</param>
    /// <param name="sortDataKey">Under which the player's order is kept.</param>
    /// <param name="param">The stage, if there is one.</param>
    /// <param name="recordingEvent">The event that the stage belongs to.</param>
    /// <param name="onCompleted">Called when another card stands in the place.</param>
    public void Init(DeckModelBase model, int selectIndex, string sortDataKey, RecordingParameterModel? param, RecordingEventModel? recordingEvent,
        Action? onCompleted)
    {
        (deck, this.selectIndex, this.param, this.recordingEvent) = (model, selectIndex, param, recordingEvent);
        // Null without a stage, and also with one when the place lies beyond its roles. The rest
        // of the popup tells these two cases apart by looking at param as well.
        cast = param?.CastList.ElementAtOrDefault(selectIndex);
        // The index must lie within the deck's places. The place itself may be empty, which gives
        // null.
        before = model.CardList[selectIndex];
        isRecording = SequenceManager.Instance.CurrentSceneType == SceneType.RecordingPreparation;
        character.Init(cast);
        // This side is the baseline, so it gets no differences.
        beforeCard.Init(before, null, param?.GetMainCutParameter(before, selectIndex), null, cast, recordingEvent);
        this.OnTap(okButton, async () =>
        {
            // The popup closes only after the request has finished, and onCompleted runs from the
            // close event, so the caller sees the deck after the update.
            await deck.RequestUpdate(selectIndex, choice.Card);
            Close(closeEvent: _ => onCompleted?.Invoke());
        });
        // Three cases: no stage gives RecordingEdit, a stage without a role for this place gives
        // RecordingExtra, and a stage with a role gives RecordingMain.
        sort.Init(param is null ? SortControllerType.RecordingEdit : cast is null ? SortControllerType.RecordingExtra : SortControllerType.RecordingMain,
            UpdateList, true, sortDataKey);
        this.Watch(() => choice.Card, Compare);
    }

    /// <summary>
    /// Both worths are taken for the same place, so only the card differs between them. An empty
    /// place counts as zero parameters: a card of 500 shows a gain of 500 there, and a gain of 50
    /// over one of 450. With no card chosen, cuts still tells SetEmpty which panel to show.
    /// </summary>
    private void Compare(CardModel? after)
    {
        var (cuts, oldCuts) = (param?.GetMainCutParameter(after, selectIndex), param?.GetMainCutParameter(before, selectIndex));
        if (after is null)
            afterCard.SetEmpty(null, cuts, null);
        else
            afterCard.Init(after, after.Parameter - (before?.Parameter ?? new ParameterModel()), cuts,
                cuts is null || oldCuts is null ? null : cuts - oldCuts, cast, recordingEvent);
        // Keeps an empty choice from being sent to the deck.
        okButton.Interactable = after is not null;
    }

    private void UpdateList(CardListSortData data)
    {
        var sorted = CardSort.DoRecording(UserModelManager.Instance.CardList, data, param, selectIndex, true);
        // The card already in the place is left out, since choosing it would change nothing. The
        // deck then has its own say in the list.
        var list = deck.GetAfterSortCardList([.. sorted.Where(card => card != before)]);
        // During the tutorial the target card comes first: false sorts before true, and the target
        // is the one for which the test is false. OrderBy is stable, so the others keep their
        // sorted order.
        if (!GameModel.IsTutorialEnd)
            list = [.. list.OrderBy(static card => card.Id != TutorialModel.Instance.TargetCardId)];
        noneObject.Active = list.Length == 0;
        scroll.Init(scrollRect, cardIcon);
        scroll.Load(list.Length, FirstIcons, (icon, i) => InitIcon(icon, list[i], data));
    }

    private void InitIcon(EditCardIcon icon, CardModel card, CardListSortData data)
    {
        icon.Init(card, data);
        if (cast is not null)
            icon.SetProper(card, cast, recordingEvent);
        // Marks cards already in this deck, but only for decks that limit a heroine to one place.
        icon.SetBelong(deck.IsSameHeroineLimit && deck.IsBelong(card));
        // The present card is passed along so that the deck can take into account which card would
        // leave the place.
        choice.Offer(icon, card, deck.CheckIsSameHeroineLimit(card, before));
        if (isRecording && RecordingModel.Instance.SelectGuest?.GuestCard.HeroineMaster.Id == card.HeroineMaster.Id)
            icon.SetGuestBelong();
    }
}

/// <summary>The role that is to be filled, and what it asks for.</summary>
public sealed class EditRecordingRole : Component
{
    [Authored] private Image icon;
    [Authored] private Label roleName;
    [Authored] private ProperIcon[] properIconList = [];

    /// <param name="cast">Without one, nothing is shown.</param>
    public void Init(RecordingCastModel? cast)
    {
        // Hides the whole role panel for a place without a role, and brings it back when there is
        // one.
        Object.Active = cast is not null;
        if (cast is null)
            return;
        // Switched off first so that no earlier picture remains; a role without HasAnime leaves it
        // off.
        icon.Enabled = false;
        roleName.Text = cast.CastMaster?.CastShortName ?? "";
        if (cast.HasAnime)
            icon.Show(cast.AnimCharaIconResourceCmd, isFadeIn: false);
        // Places beyond the role's aptitudes receive null.
        for (var i = 0; i < properIconList.Length; i++)
            properIconList[i].Init(cast.ProperMasterList.ElementAtOrDefault(i));
    }
}
