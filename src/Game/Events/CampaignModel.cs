namespace BRIO.Menu.Event;

/// <summary>The campaigns that came with a list.</summary>
public sealed class CampaignModel(Api.Common.CampaignData? data)
{
    public StaminaReduceCampaignModel[] StaminaReduceList { get; } = StaminaReduceCampaignModel.Create(data?.stamina_reduce_campaign_list);

    public TrainingCampaignModel? TrainingCampaign { get; } = data?.training_campaign is { name.Length: > 0 } training ? new(training) : null;
    public SkillCampaignModel? SkillCampaign { get; } = data?.skill_campaign is { name.Length: > 0 } skill ? new(skill) : null;

    public bool CheckActive(CampaignContentsType type) => data?.CheckActive(type) ?? false;

    /// <summary>The first that makes this lesson cheaper.</summary>
    public StaminaReduceCampaignModel? FindStaminaReduce(LessonProductModel product) =>
        Array.Find(StaminaReduceList, campaign => campaign.IsActive(product));

    /// <summary>The first that makes this recording cheaper.</summary>
    public StaminaReduceCampaignModel? FindStaminaReduce(Recording.RecordingProductModel product) =>
        Array.Find(StaminaReduceList, campaign => campaign.IsActive(product));
}

/// <summary>Training brings more experience for the same coins.</summary>
public sealed class TrainingCampaignModel(Api.Common.TrainingCampaignData data)
{
    public float ExpRate { get; } = data.exp_rate / 1000f;
}

/// <summary>Skills are more likely to rise.</summary>
public sealed class SkillCampaignModel(Api.Common.SkillCampaignData data)
{
    public string Name { get; } = data.name;
    public string Description { get; } = data.description;
    public float ExpRate { get; } = data.exp_rate / 1000f;
    public long EndAt { get; } = data.end_at;
}
