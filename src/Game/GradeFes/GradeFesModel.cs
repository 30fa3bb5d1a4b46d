using BRIO.Menu.Event;

namespace BRIO.Menu.GradeFes;

/// <summary>The festival as it stands: the season, the player among the others, and what there is to win.</summary>
public sealed class GradeFesModel
{
    /// <summary>Whether the season runs, is being counted, or is over.</summary>
    public enum OpenStatusType { Open = 1, Aggregating, Close }

    /// <summary>The outcome of a season for a player.</summary>
    public enum SeasonResultType { Up = 1, Stay, Down }

    private GradeFesModel(Api.Gradefes.Answer data)
    {
        Season = GradeFesSeasonModel.Create(data.season) ?? throw new Api.NetworkException();
        (OpenStatus, ExchangeId, Player) = ((OpenStatusType)data.open_status, data.exchange_id, new(data.player));
        Result = data.result is { after_grade: not 0 } result ? new(result) : null;
        SeasonRewardList = Array.ConvertAll(data.season_reward_list, static reward => RewardOf(reward.grade, reward.reward_list));
        SeasonGradeUpRewardList = Array.ConvertAll(data.season_grade_up_reward_list, static reward => RewardOf(reward.grade, reward.reward_list));
        (Border, Campaign) = (new(data.border), new(data.campaign));
        (PrevSeason, NextSeason) = (GradeFesSeasonModel.Create(data.prev_season), GradeFesSeasonModel.Create(data.next_season));
        EventFesInfo = new(data.eventfes_info);
        (Product, Stage) = (new(data.gradefes_stage.product_id), new(data.gradefes_stage, this));
        UserModelManager.Instance.SetPresentCount(data.present_count);
        NoticeModel.Instance.Remove(NoticeId.GradeFesEnding);

        static GradeFesSeasonRewardModel RewardOf(int grade, Api.Common.ItemData[] items) => new(grade, ItemModel.Create(items));
    }

    public GradeFesSeasonModel Season { get; }
    public OpenStatusType OpenStatus { get; }
    public GradeFesPlayerModel Player { get; }

    /// <summary>The work that is recorded.</summary>
    public Recording.RecordingProductModel Product { get; }
    public GradeFesStageModel Stage { get; }
    public int ExchangeId { get; }

    /// <summary>The outcome of the season that has ended since the player was here; none if they know it.</summary>
    public GradeFesResultModel? Result { get; }

    /// <summary>For belonging to a grade when a season ends.</summary>
    public GradeFesSeasonRewardModel[] SeasonRewardList { get; }

    /// <summary>For reaching a grade the first time.</summary>
    public GradeFesSeasonRewardModel[] SeasonGradeUpRewardList { get; }
    public GradeFesBorderModel Border { get; }
    public CampaignModel Campaign { get; }
    public GradeFesSeasonModel? PrevSeason { get; }
    public GradeFesSeasonModel? NextSeason { get; }

    /// <summary>The requests of the audience while the festival has an event.</summary>
    public EventFesInfoModel EventFesInfo { get; }

    /// <summary>Asks how the festival stands now.</summary>
    public static async Task<GradeFesModel> RequestIndex() => new(await new Api.Gradefes().Send());

    /// <summary>Empty for a grade that there is not.</summary>
    public static string GetGradeString(int grade) => grade is >= 1 and <= 7 ? $"{"FEDCBAS"[grade - 1]}" : "";
}

public sealed class GradeFesPlayerModel(Api.Gradefes.Answer.PlayerData data)
{
    /// <summary>The higher, the better.</summary>
    public int Grade { get; } = data.grade;

    /// <summary>The best recording of the season.</summary>
    public int Score { get; } = data.score;

    /// <summary>0 for none yet.</summary>
    public int Ranking { get; private set; } = data.ranking;

    /// <summary>The player's own medals.</summary>
    public ItemModel? FesPoint { get; } = UserModelManager.Instance.SetItemData(data.fes_point);

    /// <summary>The player's outcome if the season ended now.</summary>
    public GradeFesModel.SeasonResultType SeasonResultType { get; } = (GradeFesModel.SeasonResultType)data.season_result_type;

    public void SetRanking(int ranking) => Ranking = ranking;
}

public sealed class GradeFesSeasonModel(Api.CommonGradefes.SeasonData data)
{
    public int Id { get; } = data.season_id;
    public int StageId { get; } = data.stage_id;
    public DateTime StartAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.start_at);
    public DateTime EndAt { get; } = TimeManager.GetDateTimeFromUnixTime(data.end_at);
    public RecordingStageMasterModel? StageMaster => MasterModelManager.Instance.GetGradeFesRecordingStage(StageId);

    public static GradeFesSeasonModel? Create(Api.CommonGradefes.SeasonData? data) => data is { season_id: not 0 } ? new(data) : null;
}

/// <summary>The player's outcome of a season that has ended.</summary>
public sealed class GradeFesResultModel(Api.Gradefes.Answer.ResultData data)
{
    public int Ranking { get; } = data.ranking;
    public int BeforeGrade { get; } = data.before_grade;
    public int AfterGrade { get; } = data.after_grade;
    public ItemModel[] GradeRewardList { get; } = ItemModel.Create(data.grade_reward_list);
    public ItemModel[] GradeUpRewardList { get; } = ItemModel.Create(data.grade_up_reward_list);

    public GradeFesModel.SeasonResultType Type => AfterGrade > BeforeGrade ? GradeFesModel.SeasonResultType.Up
        : AfterGrade < BeforeGrade ? GradeFesModel.SeasonResultType.Down : GradeFesModel.SeasonResultType.Stay;

    public string GetAfterGradeString() => "コンペクラス" + GradeFesModel.GetGradeString(AfterGrade);
}

/// <summary>The rewards of a grade.</summary>
public sealed record GradeFesSeasonRewardModel(int Grade, ItemModel[] RewardList);

/// <summary>The borders of the player's grade: from which place on one goes up or down.</summary>
public sealed class GradeFesBorderModel(Api.Gradefes.Answer.BorderData data)
{
    public const int LeastPlayers = 10;

    /// <summary>The player's place, from 0 for the last one to 100.</summary>
    public int MyRankPercentage { get; } = data.my_rank_percentage;

    /// <summary>So many of a thousand go down; 0 if none does.</summary>
    public int DemotionRankPercentage { get; } = data.demotion_rank_percentage;

    /// <summary>So many of a thousand go up; 0 if none does.</summary>
    public int PromotionRankPercentage { get; } = data.promotion_rank_percentage;

    /// <summary>The number of players who have a place.</summary>
    public int WorstRank { get; } = data.worst_rank;

    /// <summary>The last place that goes up.</summary>
    public int PromotionRank => WorstRank * PromotionRankPercentage / 1000;

    /// <summary>Where few have recorded yet, a border tells nothing.</summary>
    public bool IsValid => (DemotionRankPercentage, PromotionRankPercentage) != (0, 0) && WorstRank >= LeastPlayers;
}
