namespace BRIO.Menu.Event;

/// <summary>The campaigns that came with a list.</summary>
public sealed class CampaignModel(Api.Common.CampaignData? data)
{
    public StaminaReduceCampaignModel[] StaminaReduceList { get; } = StaminaReduceCampaignModel.Create(data?.stamina_reduce_campaign_list);

    /// <summary>The first that makes this lesson cheaper.</summary>
    public StaminaReduceCampaignModel? FindStaminaReduce(LessonProductModel product) =>
        Array.Find(StaminaReduceList, campaign => campaign.IsActive(product));

    /// <summary>The first that makes this recording cheaper.</summary>
    public StaminaReduceCampaignModel? FindStaminaReduce(Recording.RecordingProductModel product) =>
        Array.Find(StaminaReduceList, campaign => campaign.IsActive(product));
}
