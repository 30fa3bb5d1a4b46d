namespace BRIO.Menu.Event;

/// <summary>The campaigns that came with a list.</summary>
public sealed class CampaignModel(Api.Common.CampaignData? data)
{
    private static readonly CampaignInfo.IconType[] DropIcons = [CampaignInfo.IconType.CoinIcon, CampaignInfo.IconType.PieceIcon, CampaignInfo.IconType.DropRateUpIcon];

    public StaminaReduceCampaignModel[] StaminaReduceList { get; } = StaminaReduceCampaignModel.Create(data?.stamina_reduce_campaign_list);

    public TrainingCampaignModel? TrainingCampaign { get; } = data?.training_campaign is { name.Length: > 0 } training ? new(training) : null;
    public SkillCampaignModel? SkillCampaign { get; } = data?.skill_campaign is { name.Length: > 0 } skill ? new(skill) : null;

    public bool CheckActive(CampaignContentsType type) => data?.CheckActive(type) ?? false;

    /// <summary>Whether a campaign concerns these lessons.</summary>
    public bool CheckActive(LessonProductModel product) => FindStaminaReduce(product) is not null || data is not null
        && (data.HasDrop(GetContentsType(product), TimeManager.Instance.GetCurrentTime()) || data.HasMore(GetContentsType(product), TimeManager.Instance.GetCurrentTime()));

    /// <summary>Whether a campaign concerns these recordings.</summary>
    public bool CheckActive(Recording.RecordingProductModel product) =>
        FindStaminaReduce(product) is not null || data is not null && data.HasDrop(GetContentsType(product), TimeManager.Instance.GetCurrentTime());

    public static CampaignContentsType GetContentsType(LessonProductModel product) => product.LessonType switch
    {
        LessonType.Main => CampaignContentsType.NormalLesson,
        LessonType.Week => CampaignContentsType.WeekLesson,
        LessonType.Event => CampaignContentsType.EventLesson,
        _ => CampaignContentsType.Invalid,
    };

    public static CampaignContentsType GetContentsType(Recording.RecordingProductModel product) => product.RecordingType switch
    {
        Recording.RecordingType.Normal => CampaignContentsType.NormalRecording,
        Recording.RecordingType.Event => CampaignContentsType.EventRecording,
        Recording.RecordingType.GradeFes => CampaignContentsType.GradefesRecording,
        _ => CampaignContentsType.Invalid,
    };

    /// <summary>What there is to tell where this is offered: what drops, what it costs, when it is open and what it teaches.</summary>
    public IEnumerable<CampaignEffect> GetEffects(CampaignContentsType type)
    {
        if (data is null)
            yield break;
        var now = TimeManager.Instance.GetCurrentTime();
        if (Array.Find(data.drop_campaign_list, drop => drop.end_at > now && Array.Exists(drop.effect_list, effect => effect.contents_type == (int)type)) is { } drops)
            for (var target = 0; target < DropIcons.Length; target++)
                if (Array.Find(drops.effect_list, effect => effect.target_type == target + 1) is { } effect)
                    yield return new(DropIcons[target], (CampaignContentsType)effect.contents_type, effect.name, effect.description, drops.end_at);
        if (FindStaminaReduce(type) is { } cheaper)
            yield return new(type <= CampaignContentsType.EventLesson ? CampaignInfo.IconType.LPIcon : CampaignInfo.IconType.RPIcon, type, cheaper.Name, cheaper.Description, cheaper.EndAt);
        if (data.week_lesson_open_campaign_list is [var open, ..])
            yield return new(CampaignInfo.IconType.WeekLessonOpen, (CampaignContentsType)open.type, open.name, open.description, open.end_at);
        if (data.exp_campaign_list is [var exp, ..])
            yield return new(CampaignInfo.IconType.ExpUpIcon, (CampaignContentsType)exp.type, exp.name, exp.description, exp.end_at);
    }

    /// <summary>The first that makes something of this kind cheaper.</summary>
    public StaminaReduceCampaignModel? FindStaminaReduce(CampaignContentsType type) => Array.Find(StaminaReduceList, campaign => campaign.Type == type && !campaign.IsEnd);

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
