namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>A stamp to like with. Its quantity is what the player had at first.</summary>
public sealed class BroadcastScenarioStampItemModel(BroadcastSaveData.StampSaveData data) : ItemModel((ItemType)data.ItemType, data.ItemId, data.Quantity)
{
    /// <summary>The heroine whom the stamp is for; 0 for all of them.</summary>
    public int HeroineId => data.HeroineId;
    public bool IsForEveryone => HeroineId == 0;

    public int Point => data.Point;

    /// <summary>The points of the like that completes a combo.</summary>
    public int SuccessPoint => data.SuccessPoint;

    public int UsedCount => data.UsedCount;
    public int ComboSuccessCount => data.ComboSuccessCount;
    public int NowQuantity => Quantity - UsedCount;

    public ResourceCommand<Sprite> ThrownPicture => new(ResourceType.BroadcastScenarioStamp, data.ItemType, data.ItemId);

    /// <summary>Answers what the like is worth.</summary>
    public int Use(bool isComboSuccess)
    {
        data.UsedCount++;
        data.ComboSuccessCount += isComboSuccess ? 1 : 0;
        return isComboSuccess ? SuccessPoint : Point;
    }
}
