namespace BRIO.Menu.Event;

/// <summary>What there is more of.</summary>
public enum DropCampaignEffectType { Coin = 1, TypePiece, DropUp }

/// <summary>In which way there is more.</summary>
public enum DropCampaignEffectParam { Quantity = 1, Count }

/// <summary>More is found. Its effects end together.</summary>
public sealed class DropCampaignModel(Api.Common.DropCampaignData data)
{
    public DropCampaignEffectModel[] EffectList { get; } = Array.ConvertAll(data.effect_list, static effect => new DropCampaignEffectModel(effect));
    public long EndAt => data.end_at;
    public bool IsEnd => TimeManager.Instance.GetCurrentTime() >= EndAt;

    public bool HasCoinCampaign => GetEffect(DropCampaignEffectType.Coin) is not null;
    public bool HasTypePieceCampaign => GetEffect(DropCampaignEffectType.TypePiece) is not null;
    public bool HasDropUpCampaign => GetEffect(DropCampaignEffectType.DropUp) is not null;

    public static DropCampaignModel[] Create(Api.Common.DropCampaignData[]? list) => Array.ConvertAll(list ?? [], static data => new DropCampaignModel(data));

    public bool IsActive(CampaignContentsType type) => !IsEnd && Array.Exists(EffectList, effect => effect.ContentsType == type);
    public DropCampaignEffectModel? GetEffect(DropCampaignEffectType type) => Array.Find(EffectList, effect => effect.TargetType == type);
}

/// <summary>One thing of which there is more. The server adds it.</summary>
public sealed class DropCampaignEffectModel(Api.Common.DropCampaignData.EffectData data)
{
    public int EventId => data.event_id;
    public string Name => data.name;
    public string Description => data.description;
    public CampaignContentsType ContentsType => (CampaignContentsType)data.contents_type;
    public DropCampaignEffectType TargetType => (DropCampaignEffectType)data.target_type;
    public DropCampaignEffectParam TargetParam => (DropCampaignEffectParam)data.target_param;
    public int Value => data.value;

    public string GetTargetString() => TargetType switch
    {
        DropCampaignEffectType.Coin => "コイン",
        DropCampaignEffectType.TypePiece => "タイプピース",
        DropCampaignEffectType.DropUp => "アイテム",
        _ => "",
    };
}

/// <summary>Lessons of certain weekdays are open every day.</summary>
public sealed class WeekLessonOpenCampaignModel(Api.Common.WeekLessonOpenCampaignData data)
{
    public int EventId => data.event_id;
    public string Name => data.name;
    public string Description => data.description;
    public CampaignContentsType Type => (CampaignContentsType)data.type;
    public long EndAt => data.end_at;
    public bool IsEnd => TimeManager.Instance.GetCurrentTime() >= EndAt;

    public static WeekLessonOpenCampaignModel[] Create(Api.Common.WeekLessonOpenCampaignData[]? list) => Array.ConvertAll(list ?? [], static data => new WeekLessonOpenCampaignModel(data));

    public bool IsActive(CampaignContentsType type) => Type == type && !IsEnd;
}

/// <summary>Lessons teach more, perhaps for ever.</summary>
public sealed class ExpCampaignModel(Api.Common.ExpCampaignData data)
{
    public int EventId => data.event_id;
    public string Name => data.name;
    public string Description => data.description;
    public CampaignContentsType Type => (CampaignContentsType)data.type;
    public long EndAt => data.end_at;
    public bool IsEnd => EndAt != 0 && TimeManager.Instance.GetCurrentTime() >= EndAt;

    public static ExpCampaignModel[] Create(Api.Common.ExpCampaignData[]? list) => Array.ConvertAll(list ?? [], static data => new ExpCampaignModel(data));

    public bool IsActive(CampaignContentsType type) => Type == type && !IsEnd;
}

/// <summary>Training brings more experience for the same coins. It runs through its last second.</summary>
public sealed class TrainingCampaignModel(Api.Common.TrainingCampaignData data)
{
    public string Name => data.name;
    public string Description => data.description;
    public float ExpRate { get; } = data.exp_rate / 1000f;
    public long EndAt => data.end_at;
    public bool IsEnd => TimeManager.Instance.GetCurrentTime() > EndAt;

    /// <summary>One without a name is none.</summary>
    public static TrainingCampaignModel? Create(Api.Common.TrainingCampaignData? data) => data is { name.Length: > 0 } ? new(data) : null;
}

/// <summary>Skills are more likely to rise. It runs through its last second.</summary>
public sealed class SkillCampaignModel(Api.Common.SkillCampaignData data)
{
    public string Name => data.name;
    public string Description => data.description;
    public float ExpRate { get; } = data.exp_rate / 1000f;
    public long EndAt => data.end_at;
    public bool IsEnd => TimeManager.Instance.GetCurrentTime() > EndAt;

    /// <summary>One without a name is none.</summary>
    public static SkillCampaignModel? Create(Api.Common.SkillCampaignData? data) => data is { name.Length: > 0 } ? new(data) : null;
}
