/*
 * Lists what the points of the present event earn and, in a ranking event, what the final places
 * earn. EventRewardPopup.Init reads it all from EventModel, so the event must be loaded first.
 * Point rewards go through a ScrollAssistant that has a row filled by its index, while each band
 * of places is a copy of a template row, which in turn copies a cell for each of its items.
 */
namespace BRIO.Menu.Event;

/// <summary>The rewards for points, and in some events for places.</summary>
public sealed class EventRewardPopup : BasePopup
{
    private const int PointTab = 0, RankTab = 1;

    private readonly ScrollAssistant<EventAchieveRewardListItem> scroll = new();
    [Authored] private TabManager tab;
    [Authored] private SceneObject tabButtonRootObj;
    [Authored] private ScrollView achieveScrollRect;
    [Authored] private ScrollView rankScrollRect;
    [Authored] private Label totalPointText;
    [Authored] private EventAchieveRewardListItem achieveItem;
    [Authored] private EventRankRewardListItem rankItem;

    public void Init(int tabIndex)
    {
        var model = EventModel.Instance;
        var hasPoints = model.AchieveRewardList.Length > 0;
        // Where there is but one kind of rewards, there is nothing to choose.
        tabButtonRootObj.Active = hasPoints && model.IsRankingEvent;
        // The caller's tab counts only where there are point rewards. Without them a marathon
        // event opens on the points and another kind on the places: Init(0) in a ranking event
        // with no point rewards opens tab 1.
        tab.OnStart<Component>(hasPoints ? tabIndex : model.IsMarathonEvent ? PointTab : RankTab, static (_, _, change) => change());
        // False sorts before true, so rewards still to be earned come first. OrderBy is stable and
        // keeps the server's order within both groups.
        EventAchieveRewardModel[] rewards = [.. model.AchieveRewardList.OrderBy(static reward => reward.IsCompleted)];
        scroll.Init(achieveScrollRect, achieveItem);
        scroll.Load(rewards.Length, (row, i) => row.Init(rewards[i]));
        foreach (var band in model.RankRewardList)
            rankItem.Copy(rankScrollRect.Content).Init(band);
        totalPointText.Text = $"{model.TotalPoint:#,0}";
    }
}

public sealed class EventAchieveRewardListItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label achievePointText;
    [Authored] private Label itemNameText;
    [Authored] private Label itemQuantityText;
    [Authored] private SceneObject completeObj;

    /// <param name="model">The reward.</param>
    /// <param name="condition">How it is earned, if not once for so many points.</param>
    public void Init(EventAchieveRewardModel model, string? condition = null) =>
        Init(model.Item, condition ?? $"累計Pt{model.AchievePoint:#,0}以上で獲得", model.IsCompleted);

    public void Init(ItemModel item, string condition, bool isCompleted)
    {
        itemIcon.Init(item, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        (achievePointText.Text, itemNameText.Text, itemQuantityText.Text, completeObj.Active) = (condition, item.Name, $"×{item.Quantity:#,0}", isCompleted);
    }
}

/// <summary>A band of places. It grows with what it brings, two things side by side.</summary>
public sealed class EventRankRewardListItem : Component
{
    [Authored] private Label rankText;
    [Authored] private Label borderPointText;
    [Authored] private SceneObject parent;
    [Authored] private EventRankRewardItem item;

    public void Init(EventRankRewardModel model)
    {
        var cell = item.Place.Height;
        // The row's authored height already counts one line of two cells, so only further lines
        // add to it. (n + 1) / 2 rounds up: 2 items give 1 - 1 = 0 extra lines, 3 give 1 and 5
        // give 2.
        Place.Size = new(Place.Size.X, Place.Size.Y + cell * ((model.ItemList.Length + 1) / 2 - 1));
        foreach (var reward in model.ItemList)
            item.Copy(parent).Init(reward);
        rankText.Text = $"{model.StartRank}位～{model.EndRank}位";
        borderPointText.Text = model.BorderPoint == 0 ? "--" : $"{model.BorderPoint:#,0}";
    }
}

public sealed class EventRankRewardItem : Component
{
    [Authored] private ItemIcon itemIcon;
    [Authored] private Label itemNameText;
    [Authored] private Label itemQuantityText;

    public void Init(ItemModel model)
    {
        itemIcon.Init(model, ShowDetailType.LongPress, showFrame: true, showQuantity: false);
        itemNameText.Text = model.Name;
        itemQuantityText.Text = $"×{model.Quantity:#,0}";
    }
}
