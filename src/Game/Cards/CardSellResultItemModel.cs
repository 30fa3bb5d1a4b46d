namespace BRIO;

/// <summary>What selling cards did to one of the player's items. The item has its new quantity from then on.</summary>
public sealed class CardSellResultItemModel
{
    public CardSellResultItemModel(Api.Common.ItemData[] itemList, ItemTypeId typeId)
    {
        Item = UserModelManager.Instance.GetItem(typeId);
        Before = Item.Quantity;
        if (Array.Find(itemList, item => ItemModel.CreateTypeId(item) == typeId) is { } data)
            Item.SetData(data);
        After = Item.Quantity;
    }

    public ItemModel Item { get; }
    public int Before { get; }
    public int After { get; }
    public bool IsAdd => Before < After;
}
