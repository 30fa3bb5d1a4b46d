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

public sealed class RecordingOrderListItem : OrderListItem
{
    /// <summary>A row without an order is hidden.</summary>
    public void Init(RecordingOrderModel? model)
    {
        Object.Active = model is not null;
        if (model is not null)
            Show(model.Master.Name, model.Master.Description, model.Progress, model.ProgressMax, model.IsClear, model.RewardItem);
    }
}
