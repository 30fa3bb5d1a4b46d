/*
 * Lists the evenings of an event and lets the player into one. Prepare requests the list and makes
 * a row for each evening; a tap on a row comes back to Choose, which calls Enter at once or after
 * the ticket popup. Enter asks the server, saves the grant and opens the scenario with it. The
 * rows are also used by the top screen, where some of their parts may be absent, so those are
 * checked before use.
 */
using BRIO.Menu.Broadcast.Scenario;
using BRIO.Menu.Event;
using BRIO.Menu.Scenario;
using Quill.Network;

namespace BRIO.Menu.Broadcast;

/// <summary>The evenings of a live show. One that is over can be seen with a ticket, as long as the event lasts.</summary>
public sealed class BroadcastSelect : Screen<BroadcastSelect.To>
{
    /// <param name="Event">The event as the player has found it.</param>
    public sealed record To(BroadcastModel Event) : Destination(SceneType.BroadcastSelect);

    [Authored] private Image bgImage;
    [Authored] private ScrollView scrollRect;
    [Authored] private BroadcastListItem listItem;

    /// <summary>The agency before an audience, which can be heard at any time.</summary>
    [Authored] private Button performanceItem;
    [Authored] private BroadcastTicketUsePopup broadcastTicketUsePopup;
    private To to = null!;

    private BroadcastModel Model => to.Event;

    protected override async Task Prepare(To to)
    {
        this.to = to;
        await Model.RequestSelectList();
        bgImage.Show(new ResourceCommand<Sprite>(ResourceType.EventSelectBg, Model.EventId));
        // False sorts before true, so evenings that are past come last, and each group goes by
        // day. With days 1 and 2 past, the order is 3, 4, 1, 2.
        foreach (var evening in Model.BroadcastSelectList.OrderBy(static evening => evening.IsPast).ThenBy(static evening => evening.DayCount))
            listItem.Copy(scrollRect.Content).Init(Model.EventId, evening, Choose);
        this.OnTap(performanceItem.Copy(scrollRect.Content), () =>
        {
            // The way back is set before loading, so the performance returns to the top screen of
            // this event and not to this list.
            ScenarioModel.Instance.ReturnTo = new BroadcastTop.To(Model.EventId);
            ScenarioModel.Instance.LoadPerformance(1, 1, static () => Go.To(SceneType.LiveScenario));
        });
    }

    protected override void OnStart() => EventEnd.Guard(this, () => Model.EventInfo);

    private void Choose(BroadcastSelectModel evening)
    {
        // A ticket is used only through the popup's callback, so useTicket is never true without
        // the player's consent.
        if (!evening.NeedsTicket)
            this.Perform(() => Enter(evening, useTicket: false));
        else
            PopupManager.Instance.Open(broadcastTicketUsePopup).Init(Model.TicketItem, () => this.Perform(() => Enter(evening, useTicket: true)));
    }

    /// <summary>Enters the evening. What the server grants is kept at once: whoever is torn away now can go on later.</summary>
    private async Task Enter(BroadcastSelectModel evening, bool useTicket)
    {
        var start = new Api.BroadcastStart(Model.EventId, evening.DayCount, useTicket ? 1 : 0);
        // Set before Send, because it can be raised while that runs. It takes the grant from the
        // response and saves it before the error is handled, as the handling may lead away from
        // here.
        start.ResourceVersionEvent = error =>
        {
            Keep(start.ResponseData);
            NetworkErrorHandler.Analyze(error, static () => { }, null);
        };
        try
        {
            var granted = await start.Send();
            AppNotificationModel.AddTemprary(granted.app_notification);
            // Keep is an argument here, so the record is made and saved before the screen changes.
            Go.To(new BroadcastScenario.To(new BroadcastScenarioModel(Keep(granted)), to));
        }
        catch (NetworkException error) when (error.ResultCode == NetworkResultCode.EventBroadcastNotOpen)
        {
            // An evening that isn't open leads back to the top screen once the message is closed.
            // Other network errors pass the filter by and go on to the caller.
            PopupManager.Instance.Error(error, () => Go.To(new BroadcastTop.To(Model.EventId)));
        }

        // Shared by both ways out of the request, so that they save the same kind of record. It
        // captures the evening and whether a ticket was used.
        BroadcastSaveData Keep(Api.BroadcastStart.Answer granted)
        {
            var record = new BroadcastSaveData(Model, evening.DayCount, useTicket, granted);
            record.Save(0);
            return record;
        }
    }
}

/// <summary>An evening: who is on air, when, and whether the player can hear it.</summary>
public sealed class BroadcastListItem : Component
{
    [Authored] private Image thumbnail;
    [Authored] private Label dayText;
    [Authored] private Label titleText;
    [Authored] private Label scheduleText;
    [Authored] private Button button;
    [Authored] private SceneObject liveObj;
    [Authored] private SceneObject lockObj;
    [Authored] private SceneObject newBadgeObj;

    // Only in the list of the evenings
    [Authored] private SceneObject? watchedObj;
    [Authored] private SceneObject? cannotWatchObj;
    [Authored] private SceneObject? listenObj;
    [Authored] private SceneObject? ticketObj;
    [Authored] private Image[] performerIconList = [];
    [Authored] private SpriteList? heroineIconSpriteList;
    [Authored] private Color futureBroadcastHeroineColor = Color.White;
    [Authored] private SceneObject? pointObj;
    [Authored] private Label? pointText;
    [Authored] private SceneObject? broadcastLengthObj;
    [Authored] private Label? broadcastLengthText;

    public void Init(int eventId, BroadcastSelectModel model, Action<BroadcastSelectModel> onClicked)
    {
        dayText.Text = $"<size=55>{model.DayCount}</size>日目";
        // An evening without an entry in the schedule gets an empty title.
        titleText.Text = MasterModelManager.Instance.GetBroadcastSchedule(eventId, model.DayCount)?.Title ?? "";
        var (time, start) = (TimeManager.Instance, model.StartAt);
        var (date, hour) = (time.GetStartTimeStringFormat(start, "M/d"), time.GetStartTimeStringFormat(start, "HH:mm"));
        scheduleText.Text = $"{date}{time.GetDayOfWeekString(start)} {hour}～";
        thumbnail.Show(new ResourceCommand<Sprite>(ResourceType.BroadcastThumbnail, eventId, model.DayCount));
        // Evenings begin and end under the player's eyes.
        this.Watch(() => (model.BroadcastStatus, model.IsWithinLiveTime), _ => ShowStatus(model));
        this.OnTap(button, () => onClicked(model));
        // Seconds as minutes and seconds: 125 gives 2:05. There are no hours, so 3900 gives 65:00.
        if (broadcastLengthText.Exists())
            broadcastLengthText.Text = $"{model.Duration / 60}:{model.Duration % 60:D2}";
    }

    /// <summary>
    /// Runs again whenever the watched status changes, so it sets each part both ways, on and off,
    /// and doesn't rely on what was shown before.
    /// </summary>
    private void ShowStatus(BroadcastSelectModel model)
    {
        (liveObj.Active, lockObj.Active, newBadgeObj.Active) = (model.IsWithinLiveTime, model.IsNotYetOpen, model.IsNew);
        Show(listenObj, model.IsWithinLiveTime);
        Show(ticketObj, model.NeedsTicket);
        heroineIconSpriteList?.Show(performerIconList, model.HeroineIdList);
        // White is set as well as the other colour, since the same icons must change when the
        // evening opens.
        foreach (var icon in performerIconList)
            icon.Color = model.IsNotYetOpen ? futureBroadcastHeroineColor : Color.White;
        Show(watchedObj, model.BroadcastStatus == BroadcastStatus.PastWatched);
        Show(cannotWatchObj, model.IsPast);
        Show(pointObj, !model.IsNotYetOpen);
        Show(broadcastLengthObj, model.IsWatchable && model.Duration > 0);
        // The points also tell which kind of row this is. Only a row that has them locks its
        // button for an evening that can't be watched; on the others the button is left alone, so
        // it still leads to the list.
        if (pointText.Exists())
        {
            pointText.Text = model.GoodCount < 1 ? "--" : model.GoodCount.ToShortString();
            button.Interactable = model.IsWatchable;
        }
    }

    /// <summary>
    /// Lets a row leave out parts that its layout doesn't have.
    /// </summary>
    private static void Show(SceneObject? part, bool isShown)
    {
        if (part.Exists())
            part.Active = isShown;
    }
}

/// <summary>Asks whether a ticket shall be spent on an evening that is over.</summary>
public sealed class BroadcastTicketUsePopup : BasePopup
{
    [Authored] private ItemIcon timeShiftItemIcon;
    [Authored] private Label beforeQuantityText;
    [Authored] private Label afterQuantityText;
    [Authored] private Button useButton;

    public void Init(ItemModel ticket, Action okEvent)
    {
        timeShiftItemIcon.Init(ticket, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        (beforeQuantityText.Text, afterQuantityText.Text) = ($"{ticket.Quantity}", $"{Math.Max(0, ticket.Quantity - 1)}");
        // The popup can open without a ticket. The second number is then held at 0 and not shown
        // as -1, and the button is locked.
        useButton.Interactable = !ticket.IsEmpty;
        // The event is handed to Close and not called by the tap itself, so the popup is dealt
        // with before the evening is entered.
        this.OnTap(useButton, () => Close(_ => okEvent()));
    }
}
