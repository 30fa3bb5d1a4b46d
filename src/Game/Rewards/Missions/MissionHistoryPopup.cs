/*
 * Lists rewards already received in a scrolling popup. Init picks the kind of row by mission type,
 * and ScrollAssistant has each row filled from the history array by its index. The base row fills
 * what both kinds share, and the event row adds a logo.
 */
namespace BRIO.Menu.Mission;

/// <summary>The rewards that the player has had for missions of one kind.</summary>
public sealed class MissionHistoryPopup : BasePopup
{
    private const int RowsOfAPage = 12;

    private readonly ScrollAssistant<MissionHistoryListItem> list = new();

    [Authored] private ScrollView scrollRect;
    [Authored] private MissionHistoryListItem listItem;
    [Authored] private EventMissionHistoryListItem eventListItem;
    [Authored] private SceneObject emptyObject;

    public void Init(MissionType type, MissionHistoryModel[] historyList)
    {
        emptyObject.Active = historyList.Length == 0;
        // Both prefabs fit one list because the event row derives from the plain one; its
        // overridden Init is the one that runs below.
        list.Init(scrollRect, type == MissionType.Event ? eventListItem : listItem);
        list.Load(historyList.Length, RowsOfAPage, (row, i) => row.Init(historyList[i]));
    }
}

public class MissionHistoryListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label missionName;
    [Authored] private Label rewardName;
    [Authored] private Label getAtText;

    public virtual void Init(MissionHistoryModel model)
    {
        itemIcon.Init(model.Reward, ShowDetailType.LongPress, showFrame: false, showQuantity: false);
        missionName.Text = model.Name;
        rewardName.Text = $"{model.Reward.Name}×{model.Reward.Quantity}";
        // Month without a leading zero, and no year: 5 March, 9:05 reads 3/05 09:05.
        getAtText.Text = $"受け取り日時 {TimeManager.GetDateTimeFromUnixTime(model.GetAt):M/dd HH:mm}";
    }
}

/// <summary>A mission of an event, with its logo.</summary>
public sealed class EventMissionHistoryListItem : MissionHistoryListItem
{
    [Authored] private Image eventLogo;

    public override void Init(MissionHistoryModel model)
    {
        // Fills the shared fields; without it the row would get only its logo.
        base.Init(model);
        eventLogo.Show(model.EventLogoResourceCmd);
    }
}
