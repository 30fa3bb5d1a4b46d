/*
 * Lets the player pick a heroine and a chapter for an event's lesson. EventLessonSelect loads the
 * data through EventModel; the presenter wires its buttons and callbacks in OnAwake and fills the
 * page in OnInitialize, which needs the loaded LessonProduct. The choices are kept in the shared
 * EventModel and LessonModel rather than here, and a tapped chapter is stored there before the
 * preparation scene opens.
 */
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;

namespace BRIO.Menu.Event;

/// <summary>Where a lesson of an event is chosen. It goes on like any other.</summary>
public sealed class EventLessonSelect : EventSelect
{
    protected override Task Request() => EventModel.Instance.RequestLessonSelect();
}

public sealed class EventLessonSelectPresenter : PresenterBase
{
    [Authored] private LessonSelectContents contents;
    [Authored] private EventConsumeItem ticket;
    [Authored] private CampaignButton campaign;
    [Authored] private Image eventLogo;
    [Authored] private Button toRecordingButton;
    [Authored] private SceneObject addRecordingObj;
    [Authored] private Button requestButton;
    [Authored] private LessonActionUnlockStoryPopup unlockStoryPopup;
    [Authored] private LessonSelectRequestListPopup requestPopup;

    private static EventModel Model => EventModel.Instance;
    private static LessonModel Session => LessonModel.Instance;

    protected override void OnAwake(Action completedEvent, Action<Exception> errorEvent)
    {
        this.OnTap(toRecordingButton, static () => EventEnd.Go(SceneType.EventRecordingSelect));
        // RequestModel is read at the tap, not here. The `!` relies on OnInitialize, which shows
        // the button only while there is a model with more than one request.
        this.OnTap(requestButton, () => PopupManager.Instance.Open(requestPopup).Init(Session.RequestModel!));
        (contents.OnSelectHeroine, contents.OnSelectChapter) = (OnSelectHeroine, OnSelectChapter);
        Run.Clock.Scale = 1;
        completedEvent();
    }

    protected override void OnInitialize(Action completedEvent, Action<Exception> errorEvent)
    {
        var product = Model.LessonProduct!;
        // The heroine that was chosen before may not be in this event.
        if (Model.LessonHeroineGroup is null)
            Model.SetHeroine(product.LessonHeroineGroupList[0].HeroineId);
        // By now the heroine id belongs to a group of this product, as an id without a group was
        // replaced by that of the first. The product therefore needs at least one group.
        contents.SelectProduct(product, Model.SelectLessonHeroineId);
        campaign.Init(Model.LessonCampaign, CampaignContentsType.EventLesson);
        eventLogo.Show(Model.LogoCmd!);
        toRecordingButton.Interactable = Model.IsUnlockRecording;
        addRecordingObj.Active = Model.IsUnlockRecording && Model.IsAddRecording;
        requestButton.Object.Active = Session.RequestModel is { HasMoreThanOneRequest: true };
        ticket.Object.Active = Model.Ticket is not null;
        if (Model.Ticket is { } owned)
            ticket.Init(owned, 1);
        completedEvent();
    }

    protected override void OnStart()
    {
        if (Session.Lesson.Stories.HasAny)
            PopupManager.Instance.Open(unlockStoryPopup).Init(Session.Lesson.Stories, Session.UnlockStoryClear, Story.Story.Open);
    }

    private static void OnSelectHeroine(int heroineId, LessonSelectContents page)
    {
        // Tapping the heroine already shown must not play the change animation again.
        if (heroineId == Model.SelectLessonHeroineId)
            return;
        Model.SetHeroine(heroineId);
        page.PlayChangeHeroineAnime(Model.LessonProduct!, heroineId);
    }

    private static void OnSelectChapter(int chapterNo)
    {
        // The heroine comes from EventModel, so a chapter tapped after OnSelectHeroine belongs to
        // the new one. The stage is set before the scene change, which carries no arguments of its
        // own.
        Session.SetSelectLessonStageId(LessonType.Event, Model.ProductId, Model.EventId, chapterNo, Model.SelectLessonHeroineId);
        EventEnd.Go(SceneType.LessonPreparation);
    }
}
