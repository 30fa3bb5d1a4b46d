using static Quill.Network.CommonRecording;

namespace BRIO.Menu.Recording;

/// <summary>The best rank of a stage's recordings.</summary>
public enum RecordingClearRank { None, C, B, A, S }

/// <summary>A level of a chapter: what it asks for, what it brings, and how far the player is.</summary>
public class RecordingStageModel
{
    public RecordingStageModel(RecordingProductModel product, int chapterId, ProductData.ChapterData.LevelData data)
    {
        (Level, ClearRank) = ((LevelType)data.level, (RecordingClearRank)data.clear_rank);
        (IsUnlock, IsCampaign, Cost) = (data.is_unlock, data.is_campaign, data.cost);
        (MinCurrency, MaxCurrency) = (data.min_currency, data.max_currency);
        (RewardList, RankRewardItem) = (ItemModel.Create(data.reward_list), ItemModel.Create(data.srank_reward));
        OrderList = Array.ConvertAll(data.order_list, order => new RecordingOrderModel(order, product.RecordingType));
        Master = MasterModelManager.Instance.GetRecordingStage(product, chapterId, Level)!;
        CastList = RolesOf(Master, product.RecordingType);
    }

    /// <summary>The one stage of a season of the festival. It is open to all, and has no orders.</summary>
    protected RecordingStageModel(Api.Gradefes.Answer.GradefesStageData data)
    {
        (ClearRank, IsUnlock, IsCampaign, Cost) = ((RecordingClearRank)data.clear_rank, true, data.is_campaign, data.cost);
        (MinCurrency, MaxCurrency, RewardList, RankRewardItem, OrderList) = (data.min_currency, data.max_currency, [], ItemModel.Create(data.srank_reward), []);
        Master = MasterModelManager.Instance.GetGradeFesRecordingStage(data.id)!;
        CastList = RolesOf(Master, RecordingType.GradeFes);
    }

    private static RecordingCastModel[] RolesOf(RecordingStageMasterModel stage, RecordingType type) =>
        Array.ConvertAll(MasterModelManager.Instance.GetRecordingCastList(stage.CastGroupId, type) ?? [], static role => new RecordingCastModel(role));

    public LevelType Level { get; }

    /// <summary>The best rank so far.</summary>
    public RecordingClearRank ClearRank { get; }
    public bool IsUnlock { get; }
    public ItemModel[] RewardList { get; }

    /// <summary>The reward for a recording of rank S, once.</summary>
    public ItemModel? RankRewardItem { get; }
    public RecordingOrderModel[] OrderList { get; }
    public int MinCurrency { get; }
    public int MaxCurrency { get; }
    public bool IsCampaign { get; }

    /// <summary>In the order of the main cast.</summary>
    public RecordingCastModel[] CastList { get; }
    public int Cost { get; }
    public RecordingStageMasterModel Master { get; }

    /// <summary>Nothing is left to achieve in the stage.</summary>
    public bool IsCompleted => ClearRank == RecordingClearRank.S && Array.TrueForAll(OrderList, static order => order.IsClear);
    public bool HasBadge => IsUnlock && ClearRank == RecordingClearRank.None;

    /// <summary>The line over the stage's name.</summary>
    public virtual string Heading => $"Chapter {Master.ChapterId}";
    public virtual string GetLevelString() => Master.GetLevelString();
}

/// <summary>Something to achieve in a stage.</summary>
public sealed class RecordingOrderModel(OrderData data, RecordingType recordingType)
{
    public int Id { get; } = data.id;
    public bool IsClear { get; } = data.is_clear;
    public int Progress { get; } = data.progress;
    public int ProgressMax { get; } = data.progress_max;
    public RecordingMissionMasterModel Master { get; } = MasterModelManager.Instance.GetRecordingMission(data.id, recordingType)!;

    public ItemModel RewardItem => new(Master.RewardItemType, Master.RewardItemId, Master.RewardItemQuantity);
}

/// <summary>Several times the stamina for several times the rewards.</summary>
public sealed record RecordingBoostModel(int Id, int Rate);
