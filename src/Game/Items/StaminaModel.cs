namespace BRIO;

/// <summary>LP for lessons and RP for recordings.</summary>
public enum StaminaType { Lesson = 1, Recoding }

/// <summary>The means that pay for a recovery.</summary>
public enum StaminaRecoveryCostType { Gem = 1, Item }

/// <summary>
/// One kind of the player's stamina. Time refills it point by point up to its maximum; items and gems can bring it higher, up
/// to the limit of its table.
/// </summary>
public sealed class StaminaModel
{
    public StaminaModel(Api.Common.StaminaData data)
    {
        UpdateStamina(data);
        Master = MasterModelManager.Instance.GetStamina(Type);
    }

    public StaminaType Type { get; private set; }
    public int Current { get; private set; }

    /// <summary>The value up to which time refills it.</summary>
    public int Max { get; private set; }

    /// <summary>When time will have refilled it.</summary>
    public long RecoveryAt { get; private set; }

    /// <summary>How often it was recovered today. Each time makes the next one dearer.</summary>
    public int RecoveryCount { get; private set; }

    /// <summary>When that count begins again.</summary>
    public long RecoveryResetAt { get; private set; }

    /// <summary>None if the server told nothing about this kind. Then it neither refills nor can be recovered.</summary>
    public StaminaMasterModel? Master { get; }

    public int RecoveryMax => Master?.RecoveryLimit ?? 0;
    public bool IsTimeRecoveryMax => Current >= Max;
    public string Name => Type switch
    {
        StaminaType.Lesson => "LP",
        StaminaType.Recoding => "RP",
        _ => "",
    };

    /// <summary>The price and the stamina of the next recovery for gems.</summary>
    public StaminaRecoveryProgressiveMasterModel? GetCurrentRecoveryProgressiveMaster
    {
        get
        {
            var steps = Master?.RecoveryProgressiveMasterList ?? [];
            return RecoveryResetAt < TimeManager.Instance.GetCurrentTime()
                ? steps.FirstOrDefault()
                : steps.FirstOrDefault(step => step.RecoveryCount > RecoveryCount) ?? steps.LastOrDefault();
        }
    }

    public void UpdateStamina(Api.Common.StaminaData data)
    {
        (Type, Current, Max) = ((StaminaType)data.type, data.current, data.max);
        (RecoveryAt, RecoveryCount, RecoveryResetAt) = (data.recovery_at, data.recovery_count, data.recovery_reset_at);
    }

    /// <summary>Adds the points that have come with time.</summary>
    public void Update()
    {
        if (IsTimeRecoveryMax || Master is not { RecoverySeconds: > 0 and var seconds })
            return;
        var left = (int)TimeManager.Instance.GetTimeToTargetTime(RecoveryAt).TotalSeconds;
        Current = (Max * seconds - left) / seconds;
    }

    public string GetName() => Name;
    public int GetGemRecoveryCost() => GetCurrentRecoveryProgressiveMaster?.RecoveryCost ?? 0;
    public int GetGemRecoveryValue() => GetCurrentRecoveryProgressiveMaster?.RecoveryValue ?? 0;

    /// <summary>The stamina that one recovery brings.</summary>
    public int GetRecoveryValue(ItemModel item, StaminaRecoveryCostType type) =>
        type == StaminaRecoveryCostType.Item ? item.Master?.EffectValue ?? 0 : GetGemRecoveryValue();

    /// <summary>How many recoveries fit below the limit and can be paid.</summary>
    public int GetMaxRecoveryCount(ItemModel item, StaminaRecoveryCostType type)
    {
        var (value, cost) = (GetRecoveryValue(item, type), type == StaminaRecoveryCostType.Item ? 1 : GetGemRecoveryCost());
        return value > 0 && cost > 0 ? Math.Max(0, Math.Min((RecoveryMax - Current) / value, item.Quantity / cost)) : 0;
    }

    /// <summary>Whether one more fits. Whether there are gems enough is asked only when they are spent.</summary>
    public bool IsNotMaxRecovery(ItemModel item, StaminaRecoveryCostType type) =>
        (item.Type == ItemType.Gem || !item.IsEmpty) && GetRecoveryValue(item, type) is > 0 and var value && Current + value <= RecoveryMax;

    /// <summary>Stands for this stamina where items are shown.</summary>
    public ItemModel? CreateItemModel() => Type switch
    {
        StaminaType.Lesson => new ItemModel(ItemTypeId.StaminaLP, 0),
        StaminaType.Recoding => new ItemModel(ItemTypeId.StaminaRP, 0),
        _ => null,
    };
}
