namespace BRIO;

// Design values that come from the server with the player's state, not with the tables.

/// <summary>How one kind of stamina recovers.</summary>
public sealed class StaminaMasterModel(Api.Common.MasterData.StaminaData data)
{
    public StaminaType Type { get; set; } = (StaminaType)data.type;
    public int RecoverySeconds { get; set; } = data.recovery_seconds;

    /// <summary>The highest stamina that items and gems can bring.</summary>
    public int RecoveryLimit { get; set; } = data.recovery_limit;

    public StaminaRecoveryProgressiveMasterModel[] RecoveryProgressiveMasterList { get; set; } =
        Array.ConvertAll(data.recovery_progressive_list, static step => new StaminaRecoveryProgressiveMasterModel(step));
}

/// <summary>The stamina and the price in gems of a recovery, up to the given one of the day.</summary>
public sealed record StaminaRecoveryProgressiveMasterModel(int RecoveryCount, int RecoveryValue, int RecoveryCost)
{
    public StaminaRecoveryProgressiveMasterModel(Api.Common.MasterData.StaminaData.RecoveryProgressiveData data)
        : this(data.recovery_count, data.recovery_value, data.recovery_cost) { }
}

/// <summary>The bonus of a card in a role by the number of aptitudes that match.</summary>
public sealed class RecordingProperEffectMasterModel(Api.Common.MasterData.RecordingProperEffectData data)
{
    public int MatchCount { get; set; } = data.match_count;
    public float EffectRate { get; set; } = data.effect_value / 1000f;
}

/// <summary>How many sub casts a recording has from a player rank on.</summary>
public sealed class RecordingSubCardLimitMasterModel(Api.Common.MasterData.RecordingSubCardLimitData data)
{
    public int UserRank { get; set; } = data.user_rank;
    public int Limit { get; set; } = data.support_card_limit;
}
