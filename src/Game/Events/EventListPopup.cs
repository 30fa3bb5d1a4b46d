/*
 * Lists events in a popup and leads to the one that is tapped. Show fetches the list before it
 * opens the popup, and Init then fills one row per event. A tapped row calls Jump, which turns
 * down events that no longer accept players or picks the destination by kind. Jump gets the
 * closing step as a callback, so the destination opens only once the popup has closed.
 */
using Quill.Network;

namespace BRIO.Menu.Event;

/// <summary>The events that run, and the ways there.</summary>
public sealed class EventListPopup : BasePopup
{
    private const string TemplateName = "Event/EventListPopup";

    private readonly ScrollAssistant<EventListItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private EventListItem listItem;
    [Authored] private SceneObject emptyObject;

    /// <summary>Opens once the list is there.</summary>
    public static void Show() => UIManager.Instance.Perform(static async () =>
    {
        var list = await EventModel.RequestEventList();
        OpenFromAssetBundle<EventListPopup>(TemplateName, popup => popup.Init(list));
    });

    public void Init(EventInfoModel[] modelList)
    {
        // An empty array shows only the notice; null is not allowed, as the length is read at
        // once.
        emptyObject.Active = modelList.Length == 0;
        scroll.Init(scrollRect, listItem);
        scroll.Load(modelList.Length, (row, i) =>
        {
            row.Init(modelList[i]);
            // Each row captures its own i, so a tap finds the event it shows. Close runs the rest
            // of the jump in its callback, and the subscription is tied to the row's lifetime.
            row.LinkAsObservable.Subscribe(_ => Jump(modelList[i], after => Close(_ => after()))).AddTo(row);
        });
    }

    /// <summary>Goes to an event. Its data comes first, so that who can't get there stays where they are.</summary>
    /// <param name="model">The event.</param>
    /// <param name="leave">Closes what lies over the screen, then goes on.</param>
    public static void Jump(EventInfoModel model, Action<Action> leave)
    {
        // The weekly lesson is let through even when IsAccept is false. For the others leave is
        // not called, so the list stays open behind the message.
        if (!model.IsAccept && model.Type is not EventType.WeekLesson)
        {
            PopupManager.Instance.OpenOKSS("イベントは終了しました。", null);
            return;
        }
        // Order matters: an event with a top page goes there whatever its type, so a GradeFes with
        // HasTop set takes the first case. A type without a case and without a top page does
        // nothing, and the list stays open.
        switch (model.Type)
        {
            case var _ when model.HasTop: JumpToEvent(model.Id, leave); break;
            case EventType.StaminaCampaign: leave(() => StaminaCampaignPopup.Show(model.Id)); break;
            case EventType.Broadcast: leave(() => Go.To(new Broadcast.BroadcastTop.To(model.Id))); break;
            case EventType.GradeFes: leave(() => Go.To(new EventGradeFesTop.To(model.Id))); break;
            case EventType.Cycling: leave(() => Go.To(new Cycling.CyclingTop.To(model.Id))); break;
            case EventType.ExtraRecording: leave(() => Go.To(new EventExtraRecordingTop.To(model.Id))); break;
            case EventType.WeekLesson: leave(static () => Lesson.LessonSelect.Open(LessonType.Week)); break;
        }
    }

    private static void JumpToEvent(int eventId, Action<Action> leave) => UIManager.Instance.Perform(async () =>
    {
        await EventEnd.AtDoor(EventModel.Instance.RequestTop(eventId));
        leave(EventTop.Open);
    });
}

public sealed class EventListItem : Component
{
    [Authored] private Image banner;
    [Authored] private SceneObject newObject;
    [Authored] private SceneObject timeObject;
    [Authored] private Label endTime;
    [Authored] private Button button;

    /// <summary>
    /// Assigning a new load disposes the one before, so a row that is filled again does not get the
    /// earlier event's banner late.
    /// </summary>
    private readonly SerialDisposable picture = new();

    public Observable<Unit> LinkAsObservable => button.OnClickAsObservableWithTime(0.5f);

    public void Init(EventInfoModel model)
    {
        picture.Disposable = LoaderUtility.FadeIn(banner, loaded => model.Banner.LoadBanner(sprite =>
        {
            banner.Sprite = sprite;
            loaded(sprite);
        }));
        newObject.Active = model.IsNew;
        timeObject.Active = model.HasEndTime;
        // While the event is held the end text stands alone; otherwise 受取 is put before it, to
        // mark it as the time for receiving rewards.
        endTime.Text = model.IsEventHeld ? model.EndText : $"受取 {model.EndText}";
    }

    protected override void Destroyed() => picture.Dispose();
}
