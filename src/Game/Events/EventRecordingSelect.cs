/*
 * Lets the player choose which recording of the present event to play. EventRecordingSelect loads
 * the choices before the screen shows, and EventRecordingSelectPresenter draws them and writes
 * each choice back to EventModel as an index of product, chapter or level. The panel is then drawn
 * again from the model, so the model holds the selection and the presenter keeps none of its own.
 * The button to go on copies that selection into RecordingModel before the scene changes to the
 * preparation.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Event;

/// <summary>Where a recording of an event is chosen. It goes on like any other.</summary>
public sealed class EventRecordingSelect : EventSelect
{
    protected override Task Request() => EventModel.Instance.RequestRecordingSelect();
}

public sealed class EventRecordingSelectPresenter : PresenterBase
{
    [Authored] private RecordingSelectContents contents;
    [Authored] private EventConsumeItem ticket;
    [Authored] private CampaignButton campaign;
    [Authored] private Image logoImage;
    [Authored] private Button toRecordingPrepareButton;
    [Authored] private Button toLessonButton;

    /// <summary>Leads to the recording that is there for a while, and back.</summary>
    [Authored] private Button addRecordingButton;
    [Authored] private SceneObject addRecordingLabelObj;
    [Authored] private Label endAtText;
    [Authored] private EventUnlockStoryPopup unlockStoryPopup;
    [Authored] private RecordingShowingUnlockPopup showingUnlockPopup;
    [Authored] private RecordingShowingUnlockAllPopup showingUnlockAllPopup;

    private static EventModel Model => EventModel.Instance;
    private static RecordingModel Session => RecordingModel.Instance;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        this.OnTap(toLessonButton, static () => EventEnd.Go(SceneType.EventLessonSelect));
        this.OnTap(toRecordingPrepareButton, GoToPreparation, EventEnd.Tell);
        this.OnTap(addRecordingButton, () =>
        {
            // Swaps between the products at index 0 and 1: 1 - 0 gives 1, and 1 - 1 gives 0. A
            // third product could not be reached this way.
            Model.SetProductIndex(1 - Model.SelectProductIndex);
            ShowProduct();
        });
        contents.OnSelectChapter = chapter =>
        {
            // The chapter has to come from the present product's list, as IndexOf gives -1 for any
            // other. The index goes in first, because the redraw reads RecordingChapter and
            // RecordingLevel back from the model.
            Model.SetChapterIndex(Array.IndexOf(Model.RecordingProduct.RecordingChapterList, chapter));
            contents.SetChapter(Model.RecordingProduct, Model.RecordingChapter, Model.RecordingLevel);
        };
        contents.OnSelectLevel = level =>
        {
            Model.SetLevelIndex(Array.IndexOf(Model.RecordingChapter.LevelList, level));
            contents.SetLevel(Model.RecordingProduct, Model.RecordingChapter, Model.RecordingLevel);
        };
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        Model.SetProductIndex(Model.SelectProductIndex);
        ShowProduct();
        addRecordingButton.Object.Active = Model.IsAddRecording;
        // The countdown is that of the last product in the list, whichever one is selected, so the
        // list must hold at least one.
        this.Watch(static () => Model.RecordingProductList[^1].RemainTime, rest => endAtText.Text = $"残り時間 {rest.Hours}:{rest.Minutes:D2}:{rest.Seconds:D2}");
        campaign.Init(Model.RecordingCampaign, Model.RecordingProduct);
        logoImage.Show(Model.LogoCmd!);
        ticket.Object.Active = Model.Ticket is not null;
        if (Model.Ticket is { } owned)
            ticket.Init(owned, 1);
        completedEvent();
    }

    private void ShowProduct()
    {
        contents.SetProduct(Model.RecordingProduct, Model.RecordingChapter, Model.RecordingLevel);
        addRecordingLabelObj.Active = Model.RecordingProduct.EventRecordingType == EventRecordingType.Add;
    }

    /// <summary>The last recording may have opened stories, and something in the theatre.</summary>
    protected override void OnStart()
    {
        if (Model.UnlockStoryList.Length > 0)
            PopupManager.Instance.Open(unlockStoryPopup).Init(ShowingUnlockPopup);
        else
            ShowingUnlockPopup();
    }

    private void ShowingUnlockPopup() => RecordingShowingUnlockPopup.TellNews(showingUnlockPopup, showingUnlockAllPopup);

    private static async Task GoToPreparation()
    {
        // RequestDetail takes no arguments, so the stage and guest are set before it. If it fails,
        // the exception skips the change of scene and goes to the handler given in OnAwake.
        Session.SetStage(Model.RecordingProduct, Model.RecordingChapter, Model.RecordingLevel);
        Session.SetGuest(null);
        await Session.RequestDetail();
        EventEnd.Go(SceneType.RecordingPreparation);
    }
}
