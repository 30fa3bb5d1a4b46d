namespace BRIO.Menu.Event;

/// <summary>The items of which a campaign brings more.</summary>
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

/// <summary>An item of which a campaign brings more. The server adds it.</summary>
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

/// <summary>Something in certain lessons or recordings is other than usual.</summary>
public abstract class ContentsCampaignModel(int eventId, string name, string description, int type, long endAt)
{
    public int EventId => eventId;
    public string Name => name;
    public string Description => description;
    public CampaignContentsType Type => (CampaignContentsType)type;
    public long EndAt => endAt;
    public virtual bool IsEnd => TimeManager.Instance.GetCurrentTime() >= EndAt;

    public bool IsActive(CampaignContentsType type) => Type == type && !IsEnd;
}

/// <summary>Lessons of certain weekdays are open every day.</summary>
public sealed class WeekLessonOpenCampaignModel(Api.Common.WeekLessonOpenCampaignData data)
    : ContentsCampaignModel(data.event_id, data.name, data.description, data.type, data.end_at)
{
    public static WeekLessonOpenCampaignModel[] Create(Api.Common.WeekLessonOpenCampaignData[]? list) =>
        Array.ConvertAll(list ?? [], static data => new WeekLessonOpenCampaignModel(data));
}

/// <summary>Lessons teach more, perhaps for ever.</summary>
public sealed class ExpCampaignModel(Api.Common.ExpCampaignData data)
    : ContentsCampaignModel(data.event_id, data.name, data.description, data.type, data.end_at)
{
    public override bool IsEnd => EndAt != 0 && base.IsEnd;

    public static ExpCampaignModel[] Create(Api.Common.ExpCampaignData[]? list) => Array.ConvertAll(list ?? [], static data => new ExpCampaignModel(data));
}

/// <summary>Cards grow better, through the last second of it.</summary>
public abstract class GrowthCampaignModel(string name, string description, int expRate, long endAt)
{
    public string Name => name;
    public string Description => description;
    public float ExpRate { get; } = expRate / 1000f;
    public long EndAt => endAt;
    public bool IsEnd => TimeManager.Instance.GetCurrentTime() > EndAt;
}

/// <summary>Training brings more experience for the same coins.</summary>
public sealed class TrainingCampaignModel(Api.Common.TrainingCampaignData data) : GrowthCampaignModel(data.name, data.description, data.exp_rate, data.end_at)
{
    /// <summary>The campaign; nothing if it has no name: then there is none.</summary>
    public static TrainingCampaignModel? Create(Api.Common.TrainingCampaignData? data) => data is { name.Length: > 0 } ? new(data) : null;
}

/// <summary>Skills are more likely to rise.</summary>
public sealed class SkillCampaignModel(Api.Common.SkillCampaignData data) : GrowthCampaignModel(data.name, data.description, data.exp_rate, data.end_at)
{
    /// <inheritdoc cref="TrainingCampaignModel.Create"/>
    public static SkillCampaignModel? Create(Api.Common.SkillCampaignData? data) => data is { name.Length: > 0 } ? new(data) : null;
}
