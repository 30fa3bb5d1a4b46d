/*
 * Keeps the state of a machine that produces over time, and sends the requests that empty it or
 * raise its level. The server supplies the time of completion; CheckProduction turns the time left
 * until then into a count, from which SetProductionCount derives the state. Both requests write
 * their answers into this same object as well as into the player's data in UserModelManager.
 * LevelupInfo compares its price with that data on each read, so IsLevelupOK follows coins and
 * rank without being refreshed.
 */
namespace BRIO.Menu.Housing;

public enum EquipmentId { Invalid, LP, RP, Trainer, Coin }

public enum ProductionState { None = 1, Collectable, Full }

/// <summary>A machine of the building, and how much it has made by now.</summary>
public sealed class HousingEquipmentModel
{
    public HousingEquipmentModel(Api.CommonHousing.EquipmentData data) => SetData(data);

    public int Id { get; private set; }

    /// <summary>When it is full, in the server's seconds.</summary>
    public long ProductionCompleteAt { get; private set; }

    public int Level { get; private set; }

    /// <summary>Seconds for one piece.</summary>
    public int ProductionCycle { get; private set; }

    public int ProductionMax { get; private set; }
    public int ProductionCount { get; private set; }
    public int RewardRank { get; private set; }

    /// <summary>The next level; nothing at the last one.</summary>
    public HousingEquipmentLevelupModel? LevelupInfo { get; private set; }

    public ProductionState ProductionState { get; private set; } = ProductionState.None;
    public HousingEquipmentMasterModel? Master { get; private set; }

    public float ProductionRate => ProductionMax == 0 ? 0 : (float)ProductionCount / ProductionMax;
    /// <summary>
    /// Also true when both are 0. SetProductionCount therefore tests for a zero count first, and
    /// such a machine is None, not Full.
    /// </summary>
    public bool IsProductionMax => ProductionMax == ProductionCount;
    public bool IsGettable => ProductionState != ProductionState.None;
    public bool IsLevelupOK => LevelupInfo is { IsOk: true };
    public bool HasRewardRank => RewardRank != 0;

    public void SetData(Api.CommonHousing.EquipmentData data)
    {
        // Id comes first because SetProductionCompleteAt searches the notification times by it,
        // and the maximum is set before the count because SetProductionCount clamps to it.
        Id = data.id;
        SetProductionCompleteAt(data.production_complete_at);
        (Level, ProductionCycle, ProductionMax) = (data.level, data.production_cycle, data.production_max);
        SetProductionCount(data.production_count);
        RewardRank = data.reward_rank;
        // A next level of 0 counts as no next level.
        LevelupInfo = data.next_level_info is { level: not 0 } next ? new(next) : null;
        Master = MasterModelManager.Instance.GetHousingEquipment(Id);
    }

    public void SetData(Api.HousingEquipmentGetAll.Answer.EquipmentData data)
    {
        SetProductionCompleteAt(data.production_complete_at);
        SetProductionCount(0);
    }

    /// <summary>The notification that it is full comes at this time, too.</summary>
    public void SetProductionCompleteAt(long completeAt)
    {
        ProductionCompleteAt = completeAt;
        Array.Find(UserModelManager.Instance.EquipmentCompleteTimeList, time => time.Id == Id)?.SetCompleteTime(completeAt);
    }

    public void SetProductionCount(int productionCount)
    {
        // With a maximum of 10, a count of 12 becomes 10 and Full, 4 is Collectable and 0 is None.
        ProductionCount = Math.Clamp(productionCount, 0, ProductionMax);
        ProductionState = ProductionCount == 0 ? ProductionState.None : IsProductionMax ? ProductionState.Full : ProductionState.Collectable;
    }

    /// <summary>Counts what has been made since.</summary>
    public void CheckProduction()
    {
        // A full machine stays full until its count is set anew, as RequestGet does.
        if (IsProductionMax)
            return;
        var left = (long)TimeManager.Instance.GetTimeToTargetTime(ProductionCompleteAt).TotalSeconds;
        // A full run lasts cycle times maximum. With 60 seconds, 10 pieces and 150 seconds left,
        // (600 - 150) / 60 gives 7, as an unfinished piece is not counted. The product is taken as
        // long so that it can't overflow int. More time left than a full run gives 0, and the test
        // for a cycle of 0 avoids dividing by it.
        SetProductionCount(ProductionCycle == 0 ? 0 : (int)Math.Max(0, ((long)ProductionCycle * ProductionMax - left) / ProductionCycle));
    }

    /// <summary>Empties the machine.</summary>
    public async Task<HousingEquipmentProductionResultModel> RequestGet()
    {
        // If sending throws, nothing below runs and the machine keeps its pieces here.
        var data = await new Api.HousingEquipmentGet(Id).Send();
        SetProductionCompleteAt(data.production_complete_at);
        SetProductionCount(0);
        if (data.stamina is { current: not 0 })
            UserModelManager.Instance.UpdateStamina(data.stamina);
        UserModelManager.Instance.SetPresentCount(data.present_count);
        AppNotificationModel.Add(data.app_notification);
        return new(data.item_list, data.is_overflow);
    }

    public async Task RequestLevelup()
    {
        var data = await new Api.HousingEquipmentLevelup(Id).Send();
        // The new balance comes from the server's answer; no price is subtracted here.
        UserModelManager.Instance.SetItemQuantity(ItemTypeId.CurrencyCoin, data.coin);
        SetData(data.equipment);
        AppNotificationModel.Add(data.app_notification);
    }
}

/// <summary>The next level of a machine, and its price.</summary>
public sealed class HousingEquipmentLevelupModel(Api.CommonHousing.EquipmentData.NextLevelInfoData data)
{
    public int Level => data.level;
    public int NeedCoin => data.need_coin;
    public int NeedUserRank => data.need_rank;
    public int ProductionCycle => data.production_cycle;
    public int ProductionMax => data.production_max;
    public int RewardRank => data.reward_rank;

    public bool HasCoin => UserModelManager.Instance.GetItem(ItemTypeId.CurrencyCoin).Quantity >= NeedCoin;
    public bool HasRank => UserModelManager.Instance.Rank >= NeedUserRank;
    public bool IsOk => HasCoin && HasRank;
}

/// <summary>The items that came out of the machines.</summary>
public sealed class HousingEquipmentProductionResultModel(Api.Common.ItemData[]? items, bool isOverflow)
{
    /// <summary>
    /// A missing list becomes an empty one, so IsEmpty needs no null check.
    /// </summary>
    public ItemModel[] GetItemList { get; } = Array.ConvertAll(items ?? [], static item => new ItemModel((ItemType)item.type, item.id, item.quantity));

    /// <summary>The player could not hold all of it.</summary>
    public bool IsOverflow => isOverflow;

    public bool IsEmpty => GetItemList.Length == 0;

    /// <summary>What the player hears when nothing came out.</summary>
    public string Excuse => isOverflow ? "いまは、これ以上持てません。\n施設の中に、とってあります。" : "受け取ることが出来る\n生産アイテムがありませんでした。";
}
