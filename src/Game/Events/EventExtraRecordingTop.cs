/*
 * Loads an event that consists of a single recording and shows it on one page. Prepare waits for
 * the server's answer, keeps it in the page's model and ties the labels and buttons to it; the
 * watches then follow the time, the campaign and the chosen level. OnStart comes after that, since
 * it reads the model for the manual and the guard. On a tap, GoToPreparation puts the choice into
 * the shared RecordingModel, which Request has already given the campaign and boost.
 */
using BRIO.Menu.Recording;

namespace BRIO.Menu.Event;

/// <summary>An event that is a single recording, as the server tells it.</summary>
public sealed class EventExtraRecordingModel(Api.EventExtraTop.Answer data)
{
    /// <summary>Shared with all who know this event.</summary>
    public EventInfoModel EventInfo { get; } = MasterModelManager.Instance.AddEventMaster(data.event_info) ?? throw new Api.NetworkException();
    public EventRecordingProductModel RecordingProduct { get; } = new(data.product_id, data.recording_product, data.event_info.end_at);
    public ManualModel Manual { get; } = new(data.manual, isForceReading: true);
    public CampaignModel Campaign { get; } = new(data.campaign);
    /// <summary>
    /// Null both when the answer has no mission data and when its count is 0, so the panel has a
    /// single case for "no missions".
    /// </summary>
    public EventMissionModel? Mission { get; } = data.mission is { mission_count: > 0 } mission ? new(mission) : null;

    public static async Task<EventExtraRecordingModel> Request(int eventId)
    {
        var data = await new Api.EventExtraTop(eventId).Send();
        var model = new EventExtraRecordingModel(data);
        RecordingModel.Instance.SetOffer(model.Campaign, data.boost);
        return model;
    }
}

/// <summary>One recording on one page: its levels, its missions and the start.</summary>
public sealed class EventExtraRecordingTop : Screen<EventExtraRecordingTop.To>
{
    public sealed record To(int EventId) : Destination(SceneType.EventExtraRecordingTop);

    /// <summary>
    /// Static, so the choice is tied neither to one instance of the page nor to one event. Level
    /// therefore checks it against this chapter before it is used.
    /// </summary>
    private static readonly RunLocal<LevelType> Chosen = new();

    [Authored] private Image bgImage;
    [Authored] private Image logoImage;
    [Authored] private SceneObject[] preriodTitleList = [];
    [Authored] private Label eventPeriodText;
    [Authored] private EventMissionPanel missionPanel;
    [Authored] private RecordingSelectContents contents;
    [Authored] private CampaignButton campaign;
    [Authored] private Label recordingCostText;
    [Authored] private Button recordingButton;
    [Authored] private SceneObject eventEndObj;

    private EventExtraRecordingModel model = null!;
    private int eventId;

    /// <summary>
    /// The page works with the first chapter alone, so the product must hold at least one.
    /// </summary>
    private RecordingChapterModel Chapter => model.RecordingProduct.RecordingChapterList[0];

    /// <summary>The one that was chosen before stays, where it is open.</summary>
    private RecordingStageModel Level => Chapter.GetLevel(Chosen.Value) is { IsUnlock: true } chosen ? chosen : Chapter.GetUnLockMaxLevel();

    protected override int MusicId => MasterModelManager.Instance.GetEventMaster(eventId)?.BgmId ?? base.MusicId;

    protected override async Task Prepare(To to)
    {
        eventId = to.EventId;
        model = await EventEnd.AtDoor(EventExtraRecordingModel.Request(eventId));
        UserModelManager.Instance.SetExtraManual(model.Manual);
        bgImage.Show(new ResourceCommand<Sprite>(ResourceType.EventBg, eventId));
        logoImage.Show(new ResourceCommand<Sprite>(ResourceType.EventLogo, eventId));
        missionPanel.Init(model.Mission);
        campaign.Init(model.Campaign, CampaignContentsType.EventRecording);
        // The tap is stored first and Level is read afterwards. If the tapped level is locked,
        // Level falls back, and the contents show a level that can be played.
        contents.OnSelectLevel = level =>
        {
            Chosen.Value = level.Level;
            contents.SetLevel(model.RecordingProduct, Chapter, Level);
        };
        contents.SetProduct(model.RecordingProduct, Chapter, Level);
        // Level is read again inside the watch, so the cost follows a new choice as well as a
        // campaign that begins or ends. Without a reduction the plain cost of the level is shown.
        this.Watch(() => model.Campaign.GetStaminaReduce(CampaignContentsType.EventRecording)?.GetStamina(Level.Cost) ?? Level.Cost,
            cost => recordingCostText.Text = $"消費RP {cost}");
        this.Watch(() => model.EventInfo.IsEventHeld, isHeld =>
        {
            eventPeriodText.Text = model.EventInfo.EndText;
            (preriodTitleList[0].Active, preriodTitleList[1].Active, eventEndObj.Active, recordingButton.Interactable) = (isHeld, !isHeld, !isHeld, isHeld);
        });
        this.OnTap(recordingButton, GoToPreparation, error => EventEnd.Tell(error, model.EventInfo));
    }

    protected override void OnStart()
    {
        RecordingModel.Instance.ClearResult();
        var settings = GameManager.Instance.SaveData;
        if (!settings.IsEventTutorial(eventId))
        {
            // Marked before the popup opens, so the manual comes up by itself only once per event.
            settings.SetIsEventTutorial(eventId);
            ManualPopup.Show(model.Manual, null);
        }
        EventEnd.Guard(this, () => model.EventInfo);
    }

    private async Task GoToPreparation()
    {
        var session = RecordingModel.Instance;
        session.SetStage(model.RecordingProduct, Chapter, Level);
        session.SetGuest(null);
        // The call takes no arguments, so stage and guest are set in the session before it. If it
        // fails, the page does not move on.
        await session.RequestDetail();
        EventEnd.Go(SceneType.RecordingPreparation);
    }

    protected override void Destroyed()
    {
        // The model is still null if the page goes away before Prepare has got its answer.
        model?.Manual.Release();
        base.Destroyed();
    }
}
