/*
 * Supplies the supporters' side of the shared picker page, with a switch that shows or hides
 * skills on the places and the list alike. Init stores the deck, begins the base class and
 * connects the taps; afterwards the base class calls UpdateSlots and InitIcon to redraw. Each
 * place is an EditRecordingSubPlace, which swaps its card for a lock when its index lies beyond
 * the deck's limit.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Edit;

/// <summary>The supporters of the cast. The player's rank opens their places.</summary>
public sealed class EditRecordingDeckMultiSubPage : EditRecordingDeckMultiPage
{
    [Authored] private EditRecordingSubPlace[] selectedCardIconList = [];
    [Authored] private SceneObject skillOnObject;
    [Authored] private SceneObject skillOffObject;
    [Authored] private Button skillOnOffButton;

    private RecordingSubDeckModel deck = null!;
    private bool isSkillDisp = true;

    private protected override RecordingDeckEditType EditType => RecordingDeckEditType.Sub;
    private protected override DeckModelBase Deck => deck;

    public void Init(RecordingSubDeckModel deck, RecordingParameterModel? param, CardModel?[] mainCardList, CardModel?[] subCardList,
        string sortDataKey, Action onSelect)
    {
        // Needed before Begin, which reads the saved cards through Deck.
        this.deck = deck;
        // Later calls end here, so the subscriptions below are made once.
        if (!Begin(param, subCardList, mainCardList, sortDataKey, onSelect))
            return;
        for (var i = 0; i < selectedCardIconList.Length; i++)
        {
            // Copies for the lambdas; the loop variable itself would have run past the last place
            // by the time of a tap.
            var (index, place) = (i, selectedCardIconList[i]);
            place.ClickAsObservable.Subscribe(_ => Tap(SelectedCardList.ElementAtOrDefault(index))).AddTo(this);
            // A locked place answers with the rank that opens it instead of taking part in the
            // selection.
            place.LockedAsObservable.Subscribe(_ => PopupManager.Instance.OpenOKSS($"RANK{deck.GetSlotNeedRank(index)}達成で解放", null)).AddTo(this);
        }
        // The flag has to change first, because all three redraws read it. List icons and places
        // are drawn by separate code, so leaving one out would show skills in one area and hide
        // them in the other.
        this.OnTap(skillOnOffButton, () =>
        {
            isSkillDisp = !isSkillDisp;
            ShowSkills();
            ForIcons(InitIcon);
            UpdateSlots();
        });
        ShowSkills();
    }

    private void ShowSkills() => (skillOnObject.Active, skillOffObject.Active) = (isSkillDisp, !isSkillDisp);

    private protected override ParameterModel GetParameter(CardModel?[] cardList) => deck.GetParameter(cardList);

    private protected override void InitIcon(EditCardIcon icon, CardModel card) => ShowSkills(icon, card, isSkillDisp);

    /// <summary>Not every card has a skill as a supporter.</summary>
    internal static void ShowSkills(EditCardIcon icon, CardModel card, bool isShown)
    {
        // Null and an empty array both fail the pattern, so a card without such skills is treated
        // as if the switch were off. The explicit hiding matters for an icon that showed another
        // card's skills before.
        if (isShown && card.RecordingSubSkillList is { Length: > 0 } skills)
            icon.SetSkill(skills);
        else
            icon.ShowSkill(false);
    }

    /// <summary>
    /// With a limit of 4 the places 0 to 3 are open and those from 4 on are locked. There may be
    /// more places than entries in the array; these read as null.
    /// </summary>
    private protected override void UpdateSlots()
    {
        for (var i = 0; i < selectedCardIconList.Length; i++)
            selectedCardIconList[i].Init(SelectedCardList.ElementAtOrDefault(i), i >= deck.CardLimit, emptySprite, isSkillDisp);
    }
}

/// <summary>A place for a supporter in the picker. One that is locked tells what opens it.</summary>
public sealed class EditRecordingSubPlace : Component
{
    [Authored] private SceneObject lockObject;
    [Authored] private EditCardIcon icon;
    [Authored] private Button lockedButton;

    public Observable<Unit> ClickAsObservable => icon.ClickAsObservableWithTime;
    public Observable<Unit> LockedAsObservable => lockedButton.OnClickAsObservableWithTime(0.5f);

    /// <summary>
    /// Lock and icon exclude each other. A locked place returns early and ignores the model, so its
    /// hidden icon keeps its old contents until the place is drawn unlocked.
    /// </summary>
    public void Init(CardModel? model, bool isLock, Sprite emptySprite, bool isShowSkill)
    {
        lockObject.Active = isLock;
        icon.Object.Active = !isLock;
        if (isLock)
            return;
        // Clears any selection mark first, as the places show the chosen cards themselves and need
        // none.
        icon.SetState(EditCardIcon.SelectState.NotSelect);
        if (model is null)
        {
            icon.SetBlank(emptySprite);
            return;
        }
        icon.Init(model, null);
        EditRecordingDeckMultiSubPage.ShowSkills(icon, model, isShowSkill);
    }
}
