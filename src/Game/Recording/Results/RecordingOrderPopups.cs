namespace BRIO.Menu.Recording;

/// <summary>The orders of a stage.</summary>
public class RecordingOrderDetailPopup : BasePopup
{
    [Authored] private RecordingOrderListItem[] orderItemList = [];

    public void Init(RecordingOrderModel[] orders)
    {
        for (var i = 0; i < orderItemList.Length; i++)
            orderItemList[i].Init(orders.ElementAtOrDefault(i));
    }
}

/// <summary>The orders that a recording has brought further.</summary>
public sealed class RecordingOrderCompletePopup : RecordingOrderDetailPopup
{
    public void Init(RecordingOrderModel[] orders, Action onCompleteEvent)
    {
        AddReleasedEvent(_ => onCompleteEvent());
        Init(orders);
    }
}

/// <summary>An order: what is asked, how far it is, and what it brings.</summary>
public sealed class RecordingOrderListItem : Component
{
    [Authored] private Label titleText;
    [Authored] private Image gauge;
    [Authored] private SceneObject clearIcon;
    [Authored] private Label progressText;
    [Authored] private Label descriptionText;
    [Authored] private Label rewardText;
    [Authored] private ItemIcon itemIcon;

    /// <summary>A row without an order is hidden.</summary>
    public void Init(RecordingOrderModel? model)
    {
        Object.Active = model is not null;
        if (model is null)
            return;
        var reward = model.RewardItem;
        (titleText.Text, descriptionText.Text) = (model.Master.Name, model.Master.Description);
        gauge.FillAmount = model.ProgressMax > 0 ? (float)model.Progress / model.ProgressMax : 1;
        progressText.Text = $"{model.Progress}/{model.ProgressMax}";
        clearIcon.Active = model.IsClear;
        rewardText.Text = $"{reward.Name} ×{reward.Quantity}";
        itemIcon.Init(reward, ShowDetailType.LongPress, showFrame: true, showQuantity: true);
    }
}
