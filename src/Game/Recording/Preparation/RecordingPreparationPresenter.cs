/*
 * Runs the casting of a recording: OnAwake takes the prepared model from RecordingModel, wires the
 * buttons, and sets up pages and tabs. GoTo changes to another deck, and UpdateDeck redraws after
 * an edit or a new guest; both end in ShowDeck, which brings the tabs and the surrounding view in
 * line. StartRecording checks tickets and stamina before it asks the server and changes the scene.
 * Refusals of most requests go through TellRefusal.
 */
using BRIO.Menu.Edit;
using Quill.AssetBundle;

namespace BRIO.Menu.Recording;

/// <summary>The recording decks with a stage in mind, a page each, the guest who comes along, and the start.</summary>
public sealed class RecordingPreparationPresenter : PresenterBase
{
    [Authored] private RecordingPreparationView view;
    [Authored] private PageSwipeController swipe;
    [Authored] private RecordingPreparationContents contents;
    [Authored] private TabManager deckTab;
    [Authored] private EditRecordingDeckSingleSelectPopup singleSelectPopup;
    [Authored] private EditRecordingDeckMultiSelectPopup multiSelectPopup;
    [Authored] private EditRecordingRecommendPopup recommendPopup;
    [Authored] private EditDeckRenamePopup renamePopup;
    [Authored] private RecordingLinkBonusPopup linkBonusPopup;
    [Authored] private RecordingGuestListPopup guestListPopup;
    [Authored] private RecordingSkillInfoPopup skillInfoPopup;
    [Authored] private RecordingSuccessCastListPopup successPopup;
    [Authored] private StaminaRecoveryListPopup recoveryListPopup;
    [Authored] private RecordingEventProperBonusPopup properBonusPopup;

    private RecordingPreparationSceneModel model = null!;
    /// <summary>
    /// Kept here and not on a page, so that FillPage can give the same choice to whichever page it
    /// fills.
    /// </summary>
    private bool isSkillView;

    private static RecordingModel Session => RecordingModel.Instance;
    private RecordingDeckModel[] Decks => model.Decks;
    /// <summary>
    /// Looked up at each use, so the handlers that are wired once in OnAwake act on the deck that
    /// is current at the tap.
    /// </summary>
    private RecordingDeckModel Deck => model.CurrentDeckModel;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        // Both the stage and the preparation have to be there. Otherwise the error is reported and
        // nothing is wired, since everything below reads model.
        if (Session is not { SelectStage: not null, Preparation: { } preparation })
        {
            errorEvent(new InvalidOperationException("収録がえらばれていません。"));
            return;
        }
        model = preparation;
        ListenToButtons();
        var tabs = deckTab.GetTabButtonList<RecordingDeckTabButton>();
        for (var i = 0; i < tabs.Length; i++)
            tabs[i]!.Init(i + 1, i);
        // Swipes and tab taps both end in GoTo, so there is a single place where the deck changes.
        swipe.Init(contents, model.CurrentDeckIndex, Decks.Length, FillPage, GoTo, isInstantiateMain: true);
        deckTab.OnStart<Component>(model.CurrentDeckIndex, (index, _, _) => GoTo(index));
        view.SetView(model);
        // The rename popup gets no callback, so this watch is what brings a new name onto the
        // screen.
        this.Watch(() => Deck.Name, _ => view.SetDeck(model));
        ShowDeck();
        completedEvent();
    }

    protected override void OnLoadBackground(Action<ResourceCommand<BG.Background>?> completedEvent, Action<Exception> errorEvent)
    {
        // Reads model, so OnAwake has to have set it. For an event the answer is null, because
        // RecordingPreparation shows the event's own background.
        if (model.EventModel is null)
            base.OnLoadBackground(completedEvent, errorEvent);
        else
            completedEvent(null);
    }

    private void ListenToButtons()
    {
        this.OnTap(view.StartButton, StartRecording, TellRefusal);
        this.OnTap(view.SuccessButton, async () =>
        {
            // The popup opens only after the answer, so a refusal shows its message and no empty
            // list.
            var successes = await Session.RequestSuccessList(model.Stage);
            Open(successPopup).Init(successes);
        }, TellRefusal);
        this.OnTap(view.SkillInfoButton, async () =>
        {
            var info = await Session.RequestSkillInfo(Deck);
            Open(skillInfoPopup).Init(Deck, Session.SelectGuest, info);
        }, TellRefusal);
        this.OnTap(view.LinkSkillButton, () => Open(linkBonusPopup).Init(Deck, model.GuestCardModel, model.Stage.Master.AttributeType));
        this.OnTap(view.ProperBonusButton, () => Open(properBonusPopup).Init(model));
        this.OnTap(view.RenameButton, () => Open(renamePopup).Init(Deck));
        this.OnTap(view.MainButton, async () =>
        {
            await Deck.RequestMain();
            // The main mark sits on the tabs and the button's text depends on it, so both are
            // refreshed once the server has agreed.
            ShowDeck();
        });
        this.OnTap(view.MultiSelectButton, () => EditAll(RecordingDeckEditType.Main));
        this.OnTap(view.RecommendedButton, () =>
        {
            var asked = model.Stage.Master.AttributeType;
            Open(recommendPopup).Init(Deck.MainDeck.CardLimit, model.IsFestival ? asked : Deck.AttrType, asked, Recommend);
        });
        // On the following buttons each tap counts.
        view.BoostButton.Clicks.Subscribe(_ =>
        {
            // Steps through the list and wraps round: with three entries the index goes 0, 1, 2,
            // 0. The session comes first, because the model then takes over its new SelectBoost.
            // BoostList has to be loaded by now.
            Session.SetBoost((Session.GetBoostIndex() + 1) % Session.BoostList!.Length);
            model.SetBoost(Session.SelectBoost);
        }).AddTo(this);
        view.ChangeViewButton.Clicks.Subscribe(_ =>
        {
            isSkillView = !isSkillView;
            // Fills the page again through FillPage, which passes on the new isSkillView.
            swipe.UpdatePage();
        }).AddTo(this);
    }

    private static T Open<T>(T popup) where T : BasePopup => PopupManager.Instance.Open(popup);

    private void TellRefusal(Quill.Network.NetworkException error)
    {
        if (model.IsFestival)
            GradeFes.GradeFesTop.ShowError(error);
        else
            Event.EventEnd.Tell(error, model.EventModel?.Info);
    }

    // Decks

    private void FillPage(RecordingPreparationContents page, int index, bool isMain)
    {
        page.Listen(EditCard, ChooseGuest, () => EditAll(RecordingDeckEditType.Sub));
        page.UpdateView(model, index);
        page.ChangeParamView(isSkillView);
    }

    private void GoTo(int index)
    {
        // Ignores a change during a move, and one to the deck that is already current.
        if (swipe.IsChanging || index == model.CurrentDeckIndex)
            return;
        // Has to come before ShowDeck, which reads the current index for the tab and the view.
        model.SetCurrentDeckIndex(index);
        ShowDeck();
        // Touches stay blocked until the move ends, when the swipe calls Dispose.
        var touches = UIManager.Instance.Block(this);
        swipe.DoMove(index, touches.Dispose);
    }

    private void ShowDeck()
    {
        deckTab.ChangePage(model.CurrentDeckIndex);
        var tabs = deckTab.GetTabButtonList<RecordingDeckTabButton>();
        // The numbers of tabs and decks may differ, so only pairs that exist are marked.
        for (var i = 0; i < Math.Min(tabs.Length, Decks.Length); i++)
            tabs[i]!.SetMain(Decks[i].IsMain);
        view.SetDeck(model);
    }

    private void UpdateDeck()
    {
        // An edit changes the cards on the page itself, so that is filled again as well; GoTo
        // leaves this to the swipe.
        swipe.UpdatePage();
        ShowDeck();
    }

    private void EditCard(int index) => Open(singleSelectPopup).Init(Deck, index, ToString(), model.Parameter, model.EventModel, UpdateDeck);
    private void EditAll(RecordingDeckEditType type) => Open(multiSelectPopup).Init(Deck, type, ToString(), model.Parameter, model.EventModel, UpdateDeck);

    private void Recommend(RecordingDeckRecommendEditType editType, RecordingDeckRecommendAttrType attrType, LinkBonusModel[]? links) =>
        this.Perform(async () =>
        {
            // The redraw waits for the server, so a refused recommendation leaves the page as it
            // was.
            await Deck.RequestUpdate(Deck.GetRecommend(editType, attrType, links, model.Parameter, model.GuestCardModel));
            UpdateDeck();
        }, tell: TellRefusal);

    /// <summary>At the festival, one more of the player's own cards stands in that place.</summary>
    private void ChooseGuest()
    {
        // The extra card sits in the last place of the main deck: with a limit of 6 that is index
        // 5.
        if (model.IsFestival)
            EditCard(Deck.MainDeck.CardLimit - 1);
        else
            this.Perform(async () =>
            {
                var guests = await Session.RequestGuestList();
                Open(guestListPopup).Init(guests, model, UpdateDeck);
            }, tell: TellRefusal);
    }

    // Going

    private async Task StartRecording()
    {
        // GoTo makes the new deck current before the page has arrived, so a start during the move
        // could take a deck that isn't yet in view.
        if (swipe.IsChanging)
            return;
        // Tickets are checked before stamina, and the first shortage decides what the player is
        // offered. Stamina of 9 against a cost of 10 leads to recovery, while exactly 10 is
        // enough. If there is no stamina entry, that check is passed over.
        if (model.IsShortEventTicket())
            OfferLessons();
        else if (UserModelManager.Instance.GetStamina(StaminaType.Recoding) is { } stamina && stamina.Current < model.GetCost())
            recoveryListPopup.Request(StaminaType.Recoding);
        else
        {
            // The scene changes only after the server has accepted the start; a refusal throws and
            // goes to TellRefusal.
            await Session.RequestStart(Deck);
            SequenceManager.Instance.ChangeScene(SceneType.RecordingAction, SceneLoadMode.Additive, LoadType.Auto, null);
        }
    }

    private static void OfferLessons()
    {
        var popup = PopupManager.Instance.OpenYesNo("収録チケット不足", "収録チケットが不足しています\nイベントレッスンに移動しますか？",
            static () => Event.EventEnd.Go(SceneType.EventLessonSelect), null, false);
        if (popup.Exists())
            popup.SetOkButtonText("レッスンへ");
    }
}
