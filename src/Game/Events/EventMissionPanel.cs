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

    public void Init(EventMissionModel? model)
    {
        Object.Active = model is not null;
        if (model is null)
            return;
        countText.Text = $"{model.ClearCount}/<size=14>{model.MissionCount}達成</size>";
        (scrollRect.Object.Active, completedObj.Active) = (model.MissionList.Length > 0, model.MissionList.Length == 0);
        scroll.Init(scrollRect, listItem, bIsCheck: true, isStopTutorial: true, needPositionResetWhenClear: true);
        scroll.Load(model.MissionList.Length, (row, i) => row.Init(model.MissionList[i]));
    }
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
        progress.Text = model.IsClear ? "達成" : $"あと{model.ProgressMax - model.Progress}回";
        clearImage.Active = model.IsClear;
    }
}
