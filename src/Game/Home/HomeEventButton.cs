/*
 * Shows the events as buttons, in a turning strip when there are several, and hides itself when
 * there are none. HomeEventButton.Init can run again on the same view with another event, so its
 * subscriptions go into compositeDisposable, which is cleared first. From then on watches keep the
 * state, the colour and the broadcast marks in line with the model.
 */
using BRIO.Menu.Event;

namespace BRIO.Menu.Home;

/// <summary>A button for each event that is on.</summary>
public sealed class HomeEventButtonController() : TurningStrip(8)
{
    [Authored] private HomeEventButton buttonPrefab;

    public void Init(EventInfoModel[] eventList)
    {
        ShowDots(eventList.Length);
        switch (eventList)
        {
            case []:
                Object.Active = false;
                break;
            case [var only]:
                // A single event uses the prefab itself and has no strip to swipe, so null is
                // passed and the tap filter lets its taps through.
                buttonPrefab.Init(only, null);
                break;
            default:
                Turn(buttonPrefab, eventList.Length, (view, index) => view.Init(eventList[index], swipe));
                break;
        }
    }
}

public sealed class HomeEventButton : Component
{
    private const float FadeTime = 0.2f;

    private static readonly Color Ended = new(0.5f, 0.5f, 0.5f);

    [Authored] private Image image;
    [Authored] private Button button;
    [Authored] private Label time;
    [Authored] private Group canvasGroup;
    [Authored] private SceneObject broadcastInfoObj;
    [Authored] private Label broadcastRestTimeText;
    [Authored] private SceneObject broadcastRestTimeObj;
    [Authored] private SceneObject broadcastOnAirObj;
    [Authored] private SceneObject gradeFesEventGetRewardObj;

    private readonly CompositeDisposable compositeDisposable = [];

    /// <param name="model">The event, which may be another one each time.</param>
    /// <param name="swipe">The strip that it belongs to, if it does.</param>
    public void Init(EventInfoModel model, PageSwipeController? swipe)
    {
        // Clear ends the subscriptions to the former event but leaves the collection usable. After
        // Dispose, as in Destroyed, anything added would be disposed at once.
        compositeDisposable.Clear();
        // Stays transparent until the picture is there, so that the picture of the former event is
        // not seen under the new one.
        canvasGroup.Alpha = 0;
        image.Show(model.HomeButtonResourceCmd, isFadeIn: false, () => canvasGroup.FadeTo(1, FadeTime));
        // The && binds before the ||: without a strip a tap passes, and with one it passes only
        // while the strip is neither dragged nor changing. A swipe that ends on the button thus
        // does not open the event.
        button.OnClickAsObservableWithTime(0.5f)
            .Where(_ => !swipe.Exists() || !swipe.IsDragging && !swipe.IsChanging)
            .Subscribe(_ => EventListPopup.Jump(model, static after => after())).AddTo(compositeDisposable);
        Watch(() => model.State, state =>
        {
            image.Color = state == EventState.End ? Ended : Color.White;
            // Any state but Held and Accept reads 終了しました, while the picture turns grey only for
            // End.
            time.Text = state switch
            {
                EventState.Held => $"開催期間:あと{Rest(model.EndAt)}",
                EventState.Accept => $"受取期間:あと{Rest(model.CloseAt)}",
                _ => "終了しました",
            };
        });
        // The pattern takes in both sides of the or, so the valid flag is needed either way: live
        // now, or a next broadcast with time left. A missing broadcast matches neither.
        Watch(() => model.IsBroadcastInfoValid && model.Broadcast is { IsWithinLiveTime: true } or { TimeToNextLiveTime: > 0 },
            hasNews => broadcastInfoObj.Active = hasNews);
        Watch(() => model.Broadcast is { IsWithinLiveTime: true }, isLive => (broadcastOnAirObj.Active, broadcastRestTimeObj.Active) = (isLive, !isLive));
        // No broadcast counts as 0, which empties the text.
        Watch(() => model.Broadcast?.TimeToNextLiveTime ?? 0,
            rest => broadcastRestTimeText.Text = rest > 0 ? TimeManager.Instance.GetRestTimeString(rest) : "");
        // Read once for each Init and not watched.
        gradeFesEventGetRewardObj.Active = HomeModel.Instance.IsGetGradeFesEventReward && model.Type == EventType.GradeFes;

        // Tied to compositeDisposable and not to the component, so that a reused button stops
        // following its former event.
        void Watch<T>(Func<T> getter, Action<T> show) => Watches.Watch(getter).Subscribe(show).AddTo(compositeDisposable);
    }

    private static string Rest(DateTime target) =>
        TimeManager.Instance.GetTimeToTargetTimeString(target, TimeStringType.Days, TimeStringType.Minutes, "{0}{1}");

    protected override void Destroyed() => compositeDisposable.Dispose();
}
