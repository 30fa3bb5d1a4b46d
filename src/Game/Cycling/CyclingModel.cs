using BRIO.Menu.Event;

namespace BRIO.Menu.Cycling;

/// <summary>The mini-game outside of its runs: the player's best, and what the last run brought.</summary>
public sealed class CyclingModel : SingletonClass<CyclingModel>
{
    public const int DefaultEventId = 10001;

    private static readonly DateOnly FirstAprilFool = new(2020, 4, 1);

    private const string ShareText = "[BRIO!]\n{0}の最高高度は...{1}\nインストールはこちら→ {2}\n#ブリオ #うそみたいな坂道 #エイプリルフール";

    private bool isPlayed;

    public int EventId { get; private set; } = DefaultEventId;
    public EventInfoModel? EventInfo { get; private set; }

    /// <summary>Known anew with each visit to the first screen and each start.</summary>
    public int BestScore { get; private set; }
    public int BestHeight { get; private set; }

    /// <summary>0 for none yet.</summary>
    public int ScoreRank { get; private set; }
    public string BestHeightDescription { get; private set; } = "";
    public ManualModel? Manual { get; private set; }

    /// <summary>The server's answer to the last run; none while it does not know the run.</summary>
    public CyclingRunResult? Result { get; private set; }

    /// <summary>The day for which it was made, by the server's clock in Japan.</summary>
    public static bool IsApril1st => DateOnly.FromDateTime(TimeManager.Instance.GetCurrentDateTime()) == FirstAprilFool;

    /// <summary>The player has not found it yet on that day.</summary>
    public bool IsNotPlayedInApril1st => IsApril1st && !isPlayed;

    public string DefaultTweetMessageTop => Share("今まで", BestHeightDescription);
    public string DefaultTweetMessageResult => Share("今回", Result?.HeightDescription ?? "");

    private static string Share(string when, string description) => string.Format(ShareText, when, description, ServiceConfig.Instance.StoreSite);

    /// <summary>Whether it is among these events.</summary>
    public static bool CheckSpecificEvent(IEnumerable<EventInfoModel> events) => events.Any(static held => held.Id == DefaultEventId);

    public void SetAsPlayed() => isPlayed = true;

    public async Task RequestIndex(int eventId)
    {
        var data = await new Api.Cycling(eventId).Send();
        SetAsPlayed();
        (EventId, EventInfo) = (eventId, MasterModelManager.Instance.AddEventMaster(data.event_info));
        (BestScore, ScoreRank, BestHeight, BestHeightDescription) = (data.best_score, data.rank, data.best_height, GetHeightDescription(data.best_height));
        // The first screen opens it by itself, once for each event.
        UserModelManager.Instance.SetExtraManual(Manual = new ManualModel(data.manual, isForceReading: true));
        Result = null;
    }

    public async Task RequestStart()
    {
        var data = await new Api.CyclingStart(EventId).Send();
        (BestScore, BestHeight, Result) = (data.best_score, data.best_height, null);
    }

    /// <param name="score">The score of the run that is over.</param>
    /// <param name="height">Its highest flight.</param>
    /// <param name="isDebug">The run does not count, and nobody is asked.</param>
    public async Task RequestResult(int score, int height, bool isDebug = false)
    {
        var data = isDebug ? new() { get_item_list = [] } : await new Api.CyclingResult(EventId, score, height).Send();
        Result = new(score, height, GetHeightDescription(height), data);
    }

    /// <summary>The share of its points that a line brings after so many in a row, in per cent.</summary>
    public static int GetComboScoreRatePercent(int combo)
    {
        var rows = MasterModelManager.Instance.CyBRIOlingComboMasterList.OrderByDescending(static row => row.Combo);
        return rows.FirstOrDefault(row => row.Combo <= combo)?.ScoreRate ?? 100;
    }

    /// <summary>The description of a height. The same height may be told in several ways.</summary>
    public static string GetHeightDescription(int height)
    {
        var rows = MasterModelManager.Instance.CyBRIOlingHeightInfoMasterList.OrderByDescending(static row => row.Height);
        return rows.FirstOrDefault(row => row.Height <= height)?.RandomDescription ?? "";
    }
}

/// <summary>A run that has been counted.</summary>
public sealed class CyclingRunResult(int score, int height, string heightDescription, Api.CyclingResult.Answer data)
{
    public int Score => score;
    public int Height => height;
    public string HeightDescription => heightDescription;
    public bool IsScoreNewRecord => data.is_score_new_record;
    public bool IsHeightNewRecord => data.is_height_new_record;
    public int BeforeRanking => data.before_ranking;
    public int AfterRanking => data.after_ranking;
    public CyclingRewardModel[] RewardItems { get; } = Array.ConvertAll(data.get_item_list, static item => new CyclingRewardModel(item));
}

/// <summary>Something for a score.</summary>
public sealed class CyclingRewardModel(Api.CyclingResult.Answer.GetItemData data) : ItemModel(data)
{
    public int ScoreThreshold => data.score_threshold;
}

/// <summary>The managers by their best score. It changes with each run, so it is asked for each time.</summary>
public sealed class CyclingRankingModel(int eventId) : RankingModel(new ResourceCommand<Sprite>(ResourceType.EventLogo, eventId))
{
    public override RankingType Type => RankingType.CyBRIOling;

    public override Task RequestRanking(RankingRequestType type) => RequestAnew(type);
    protected override async Task<Api.Common.RankingData> OnRequestRanking(RankingRequestType type) =>
        (await new Api.CyclingRanking(eventId, (int)type).Send()).ranking;
}
