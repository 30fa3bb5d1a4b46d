/*
 * Shows an event's missions with their progress, and hides itself when there is no mission model.
 * Init fills the count and the list and lets the button open the mission popup. What that popup
 * hands back is narrowed to this event's missions and drawn again through Show.
 */
using BRIO.Menu.Mission;

namespace BRIO.Menu.Event;

/// <summary>The missions of an event, as far as they are not done with.</summary>
public sealed class EventMissionPanel : Component
{
    private readonly ScrollAssistant<EventMissionListItem> scroll = new();
    [Authored] private ScrollView scrollRect;
    [Authored] private EventMissionListItem listItem;
    [Authored] private Label countText;
    [Authored] private SceneObject completedObj;
    [Authored] private Button missionButton;
    /// <summary>
    /// Holds the one tap subscription; a further Init replaces it, so a tap does not open the popup
    /// twice.
    /// </summary>
    private readonly SerialDisposable tap = new();

    public void Init(EventMissionModel? model)
    {
        Object.Active = model is not null;
        if (model is null)
            return;
        countText.Text = $"{model.ClearCount}/<size=14>{model.MissionCount}達成</size>";
        Show(model.MissionList);
        tap.Disposable = missionButton.OnClickAsObservableWithTime(0.5f).Subscribe(_ => MissionPopup.Show(MissionType.Event, left =>
        {
            // The panel may be gone by the time the popup reports back. Only ids that are also in
            // the event's list are kept, in the popup's order: 3, 5, 9 against 5, 9, 12 leaves 5,
            // 9.
            if (this.Exists())
                Show([.. left.IntersectBy(model.MissionList.Select(static mission => mission.Id), static mission => mission.Id)]);
        }));
    }

    private void Show(MissionModel[] missions)
    {
        (scrollRect.Object.Active, completedObj.Active) = (missions.Length > 0, missions.Length == 0);
        scroll.Init(scrollRect, listItem);
        scroll.Load(missions.Length, (row, i) => row.Init(missions[i]));
    }

    protected override void Destroyed() => tap.Dispose();
}

public sealed class EventMissionListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label missionName;
    [Authored] private Image gauge;
    [Authored] private Label progress;
    [Authored] private SceneObject clearImage;

    public void Init(MissionModel model)
    {
        itemIcon.Init(model.RewardItem, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
        missionName.Text = model.Name;
        gauge.FillAmount = model.ProgressRate;
        // With 7 of 10 done this reads あと3回.
        progress.Text = model.IsClear ? "達成" : $"あと{model.ProgressMax - model.Progress}回";
        clearImage.Active = model.IsClear;
    }
}
