/*
 * Keeps the strip of pages, the row of tabs and the labels around them on the same deck. The
 * strip's current page decides which one that is: tabs and arrows only move the strip, and
 * ChangePageFromSwipe then brings the tab and the labels after it. The buttons open popups or send
 * requests for that deck. Where cards may have changed, the path ends in UpdateCards, which
 * updates the pages and then the labels; where only the main deck changed, UpdateDisp is enough.
 */
namespace BRIO.Menu.Edit;

/// <summary>The player's lesson decks, a page each. What is changed is sent at once.</summary>
public class EditLessonPresenter : PresenterBase
{
    [Authored] private EditLessonView view;
    [Authored] private PageSwipeController swipe;
    [Authored] private EditLessonDeckContents deck;
    [Authored] private TabManager deckTab;
    [Authored] private EditLessonRecommendPopup recommendPopup;
    [Authored] private LessonLinkBonusPopup linkBonusPopup;
    [Authored] private EditDeckRenamePopup renamePopup;
    [Authored] private EditDeckSingleSelectPopup singleSelectPopup;
    [Authored] private EditDeckMultiSelectPopup multiSelectPopup;

    /// <summary>
    /// Read from the manager at each use and not kept, so that a list that was replaced is seen at
    /// once; the watch in OnAwake depends on this.
    /// </summary>
    private static LessonDeckModel[] Decks => UserModelManager.Instance.LessonDeckList;

    /// <summary>The chapter that a deck is wanted for, if there is one.</summary>
    protected virtual Lesson.LessonStageModel? Stage => null;

    /// <summary>The deck to begin with.</summary>
    protected virtual int FirstDeck => 0;

    /// <summary>Link bonuses that would gain experience with the deck on the screen.</summary>
    protected virtual int LinkBonusCount => Deck.GetUnlockedLinkBonusCount();

    /// <summary>
    /// Follows the strip, so the same expression can give another deck after a move or an await.
    /// </summary>
    protected LessonDeckModel Deck => Decks[swipe.CurrentPage];
    protected bool IsDeckMoving => swipe.IsChanging;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // The lambda looks up Decks when a page is filled, not when it is set up, so a page filled
        // later gets the deck as it stands then. Without a stage the partner is 0, and the places
        // show no partnership.
        swipe.Init(deck, FirstDeck, Decks.Length, (page, index, _) => page.Init(Decks[index], Stage?.HeroineId ?? 0, OnSelectCard),
            index => swipe.DoMove(index, ChangePageFromSwipe), isInstantiateMain: true);
        deckTab.OnStart<Component>(FirstDeck, (index, _, change) =>
        {
            // A tap while the pages still move would leave the tab on another deck than the one that is shown.
            if (swipe.IsChanging)
                return;
            // The strip takes a distance, not a target: from page 1, tab 3 gives 2 and tab 0 gives
            // -1.
            swipe.DoMoveOffset(index - swipe.CurrentPage, ChangePageFromSwipe);
            change();
        });
        ListenToButtons();
        // The rename popup reports nothing back, so this watch is what brings a new name to the
        // label. It also covers a move to another deck, since Deck is evaluated again.
        this.Watch(() => Deck.Name, view.SetDeckName);
        // With the player's data come other decks.
        this.Watch(static () => Decks, _ => UpdateCards());
        completedEvent();
    }

    private void ListenToButtons()
    {
        On(view.PrevDeckAsObservable, () => UpdateDeck(-1));
        On(view.NextDeckAsObservable, () => UpdateDeck(1));
        On(view.MultiSelectAsObservable, () => Open(multiSelectPopup).Init(Deck, ToString(), UpdateCards));
        On(view.LinkSkillAsObservable, () => Open(linkBonusPopup).Init(UserModelManager.Instance.LinkBonusList, Deck, Stage?.UnlockLinkBonusId ?? 0));
        On(view.RenameAsObservable, () => Open(renamePopup).Init(Deck));
        // The cards stay as they are, so only the marks on the tabs and the labels are refreshed,
        // after the request has succeeded.
        On(view.MainAsObservable, () => this.Perform(async () =>
        {
            await Deck.RequestMain();
            UpdateDisp();
        }));
        On(view.RecommendedAsObservable, Recommend);

        void On(Observable<Unit> taps, Action action) => taps.Subscribe(_ => action()).AddTo(this);
    }

    private void Recommend()
    {
        // The unit of the stage's heroine, or 0 if there is no stage or no such heroine is found.
        var unit = Stage is { } stage ? MasterModelManager.Instance.GetHeroine(stage.HeroineId)?.UnitId ?? 0 : 0;
        Open(recommendPopup).Init(Deck.CardLimit, (type, unitId, linkBonusList) => this.Perform(async () =>
        {
            // Both uses of Deck are evaluated before the await, so the recommendation is made for
            // the same deck that receives it, even if the strip moves while the request runs.
            await Deck.RequestUpdate(Deck.GetRecommend(type, unitId, linkBonusList));
            UpdateCards();
        }), Stage?.UnlockLinkBonusId ?? 0, unit);
    }

    protected static T Open<T>(T popup) where T : BasePopup => PopupManager.Instance.Open(popup);

    /// <summary>The strip has come to another deck.</summary>
    public void ChangePageFromSwipe()
    {
        deckTab.Select<Component>(swipe.CurrentPage);
        UpdateDisp();
    }

    public virtual void UpdateDisp()
    {
        // Zip ends with the shorter side, so tabs without a deck, or decks without a tab, are
        // passed over.
        foreach (var (tab, deck) in deckTab.GetTabButtonList<LessonDeckTabButton>().Zip(Decks))
            tab!.SetMain(deck.IsMain);
        view.SetData(Deck, LinkBonusCount);
    }

    private void UpdateCards()
    {
        // The pages show the cards and the view around them does not, so UpdateDisp alone would
        // leave the old cards on the screen.
        swipe.UpdatePage();
        UpdateDisp();
    }

    public void UpdateDeck(int offset)
    {
        // A tap during a move is dropped, not queued; the offset counts from the current page,
        // which is still changing then.
        if (!swipe.IsChanging)
            swipe.DoMoveOffset(offset, ChangePageFromSwipe);
    }

    public void OnSelectCard(int index) => Open(singleSelectPopup).Init(Deck, index, ToString(), UpdateCards);
}

/// <summary>Buttons and labels around the pages of lesson decks.</summary>
public sealed class EditLessonView : Component
{
    private const float TapInterval = 0.5f;

    [Authored] private Label deckName;
    [Authored] private SceneObject mainObject;
    [Authored] private BadgeIcon linkBonusBadge;
    [Authored] private Button linkSkillButton;
    [Authored] private Button mainButton;
    [Authored] private Button recommendedButton;
    [Authored] private Button renameButton;
    [Authored] private Button prevDeckButton;
    [Authored] private Button nextDeckButton;
    [Authored] private Button multiSelectButton;

    public Observable<Unit> PrevDeckAsObservable => prevDeckButton.OnClickAsObservableWithTime(TapInterval);
    public Observable<Unit> NextDeckAsObservable => nextDeckButton.OnClickAsObservableWithTime(TapInterval);
    public Observable<Unit> MultiSelectAsObservable => multiSelectButton.OnClickAsObservableWithTime(TapInterval);
    public Observable<Unit> LinkSkillAsObservable => linkSkillButton.OnClickAsObservableWithTime(TapInterval);
    public Observable<Unit> RenameAsObservable => renameButton.OnClickAsObservableWithTime(TapInterval);
    public Observable<Unit> MainAsObservable => mainButton.OnClickAsObservableWithTime(TapInterval);
    public Observable<Unit> RecommendedAsObservable => recommendedButton.OnClickAsObservableWithTime(TapInterval);

    /// <summary>
    /// The mark of the main deck and the button that makes a deck the main one take turns: exactly
    /// one of them is active. The button can be pressed only if the deck is possible.
    /// </summary>
    public void SetData(LessonDeckModel model, int linkBonusCount)
    {
        (mainObject.Active, mainButton.Object.Active) = (model.IsMain, !model.IsMain);
        mainButton.Interactable = model.IsPossible;
        linkBonusBadge.SetBadgeNum(linkBonusCount);
    }

    public void SetDeckName(string name) => deckName.Text = name;
}

/// <summary>The page of a lesson deck.</summary>
public sealed class EditLessonDeckContents : Component
{
    [Authored] private LessonDeckCardButton[] cardList = [];
    /// <summary>
    /// The listeners of the deck shown now. They are cleared for each new deck and disposed of only
    /// with the page, because a disposed collection would at once dispose of whatever is added to
    /// it.
    /// </summary>
    private readonly CompositeDisposable taps = [];

    public LessonDeckCardButton[] CardList => cardList;

    /// <summary>Shows a deck; tapped places are told by their number.</summary>
    /// <param name="model">The deck.</param>
    /// <param name="partnerHeroineId">The heroine whose lesson the deck is for, or 0.</param>
    /// <param name="onSelect">Gets the place.</param>
    public void Init(LessonDeckModel model, int partnerHeroineId, Action<int> onSelect)
    {
        // The same buttons serve one deck after another; with the old listeners left in place, one
        // tap would report its place several times.
        taps.Clear();
        for (var i = 0; i < cardList.Length; i++)
        {
            // A copy for each turn of the loop. The closures would share i itself, and each tap
            // would then report cardList.Length.
            var index = i;
            cardList[i].Init(model.CardList.ElementAtOrDefault(i), partnerHeroineId);
            // A button beyond the deck's places is shown empty and gets no listener: with 5
            // places, button 5 does nothing. An empty place within the deck can still be tapped to
            // fill it.
            if (i < model.CardList.Length)
                taps.Add(cardList[i].ClickAsObservable.Subscribe(_ => onSelect(index)));
        }
    }

    protected override void Destroyed() => taps.Dispose();
}
