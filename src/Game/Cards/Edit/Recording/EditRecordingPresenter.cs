/*
 * Pages through the player's recording decks by a swipe strip, a row of tabs and two arrow
 * buttons, and opens the popups that edit the deck in front. Moves go through the strip, and its
 * current page picks the deck that the buttons act on; its callback then brings the tab, labels
 * and main marks into line. Popups and requests work on the shared deck models, after which either
 * the pages and labels or the labels alone are drawn again.
 */
namespace BRIO.Menu.Edit;

/// <summary>The player's recording decks, a page each.</summary>
public sealed class EditRecordingPresenter : PresenterBase
{
    [Authored] private EditRecordingView view;
    [Authored] private PageSwipeController swipe;
    [Authored] private EditRecordingDeckContents deck;
    [Authored] private TabManager deckTab;
    [Authored] private EditRecordingRecommendPopup recommendPopup;
    [Authored] private RecordingLinkBonusPopup linkBonusPopup;
    [Authored] private EditDeckRenamePopup renamePopup;
    [Authored] private EditRecordingDeckSingleSelectPopup singleSelectPopup;
    [Authored] private EditRecordingDeckMultiSelectPopup multiSelectPopup;
    [Authored] private GuestDeckPopup guestDeckPopup;

    /// <summary>
    /// Handed to a page whenever it is filled. A tap on the display button refills only the middle
    /// page at once; the others take the new value when they are next filled.
    /// </summary>
    private bool isChangeDisp;

    /// <summary>
    /// Read anew on each use, so that a replaced deck array is picked up. Don't keep a copy of it
    /// across a reload of the player's data.
    /// </summary>
    private static RecordingDeckModel[] Decks => UserModelManager.Instance.RecordingDeckList;
    private RecordingDeckModel Model => Decks[swipe.CurrentPage];

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // The template stays in the middle, where its buttons are listened to.
        swipe.Init(deck, 0, Decks.Length,
            (page, index, _) => Fill(page, Decks[index]), index => swipe.DoMove(index, ChangePageFromSwipe), isInstantiateMain: false);
        var tabs = deckTab.GetTabButtonList<RecordingDeckTabButton>();
        for (var i = 0; i < tabs.Length; i++)
            tabs[i]!.Init(i + 1, i);
        deckTab.OnStart<Component>(0, (index, _, change) =>
        {
            // A tap while the pages still move would leave the tab on another deck than the one that is shown.
            if (swipe.IsChanging)
                return;
            // The strip wants a distance, not a target: with page 1 in front, a tap on tab 3 gives
            // 3 - 1 = 2 pages forward, and a tap on tab 0 gives -1.
            swipe.DoMoveOffset(index - swipe.CurrentPage, ChangePageFromSwipe);
            change();
        });
        ListenToButtons();
        // Follows whichever deck is in front, so a new name shows without the rename popup having
        // to report back.
        this.Watch(() => Model.Name, _ => view.SetData(Model));
        // With the player's data come other decks.
        this.Watch(static () => Decks, _ => UpdateCards());
        completedEvent();
    }

    private void ListenToButtons()
    {
        On(view.PrevDeckAsObservable, () => UpdateDeck(-1));
        On(view.NextDeckAsObservable, () => UpdateDeck(1));
        On(view.MultiSelectAsObservable, () => ShowMultiEditPopup(RecordingDeckEditType.Main));
        On(deck.OnSubEditAsObservable, OnShowSubEditPopup);
        On(view.ChangeDispAsObservable, () =>
        {
            isChangeDisp = !isChangeDisp;
            Fill(deck, Model);
        });
        On(view.GuestEditAsObservable, () => Open(guestDeckPopup).Init(UserModelManager.Instance.GuestDeck!));
        On(view.LinkSkillAsObservable, () => Open(linkBonusPopup).Init(Model, null, AttributeType.Unknown));
        On(view.RenameAsObservable, () => Open(renamePopup).Init(Model));
        On(view.MainAsObservable, () => this.Perform(async () =>
        {
            // The labels wait for the answer, since the main marks are read from the models; a
            // failed request leaves them as they were.
            await Model.RequestMain();
            UpdateDisp();
        }));
        On(view.RecommendedAsObservable, () => Open(recommendPopup).Init(Model.MainDeck.CardLimit, Model.AttrType, AttributeType.Unknown,
            (editType, attrType, linkBonusList) => this.Perform(async () =>
            {
                await Model.RequestUpdate(Model.GetRecommend(editType, attrType, linkBonusList, null, null));
                UpdateCards();
            })));

        void On(Observable<Unit> taps, Action action) => taps.Subscribe(_ => action()).AddTo(this);
    }

    private static T Open<T>(T popup) where T : BasePopup => PopupManager.Instance.Open(popup);

    private void Fill(EditRecordingDeckContents page, RecordingDeckModel deck) => page.Init(deck, isChangeDisp, OnSelectCard, OnShowSubEditPopup);

    /// <summary>The strip has come to another deck.</summary>
    private void ChangePageFromSwipe()
    {
        // An arrow or a swipe moves the strip without touching the tabs, so the tab has to be
        // selected from here.
        deckTab.Select<Component>(swipe.CurrentPage);
        UpdateDisp();
    }

    public void UpdateDisp()
    {
        view.SetData(Model);
        var tabs = deckTab.GetTabButtonList<RecordingDeckTabButton>();
        // Stops at the shorter of the two: with five tabs and three decks, only the first three
        // tabs are set.
        for (var i = 0; i < Math.Min(tabs.Length, Decks.Length); i++)
            tabs[i]!.SetMain(Decks[i].IsMain);
    }

    private void UpdateCards()
    {
        swipe.UpdatePage();
        UpdateDisp();
    }

    private void UpdateDeck(int offset)
    {
        // A tap during a move is dropped, not queued, so two quick taps may turn just one page.
        if (!swipe.IsChanging)
            swipe.DoMoveOffset(offset, ChangePageFromSwipe);
    }

    private void OnSelectCard(int index) => Open(singleSelectPopup).Init(Model, index, ToString(), null, null, UpdateCards);

    private void ShowMultiEditPopup(RecordingDeckEditType type) => Open(multiSelectPopup).Init(Model, type, ToString(), UpdateCards);

    private void OnShowSubEditPopup() => ShowMultiEditPopup(RecordingDeckEditType.Sub);
}
