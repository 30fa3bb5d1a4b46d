using BRIO.Menu.Story;
using Reaction = BRIO.BroadcastSystemVoiceMasterModel.ReactionType;

namespace BRIO.Menu.Broadcast.Scenario;

/// <summary>A broadcast while the player listens: their stamps, their likes, and whom they like best.</summary>
public sealed class BroadcastScenarioModel
{
    private readonly Dictionary<int, List<int>> usedSystemVoices = [];
    private readonly BroadcastSaveData record;

    /// <summary>A broadcast that is on air, from where the player was in it.</summary>
    public BroadcastScenarioModel(BroadcastSaveData record)
    {
        this.record = record;
        StampItemModels = Array.ConvertAll(record.StampItems, static stamp => new BroadcastScenarioStampItemModel(stamp));
        var chosen = BroadcastConfigSaveData.Load(0);
        var (type, id) = (chosen.SelectedStampType, chosen.SelectedStampId);
        CurrentStamp = Array.Find(StampItemModels, stamp => ((int)stamp.Type, stamp.Id) == (type, id) && stamp.NowQuantity > 0)
            ?? StampItemModels.OrderByDescending(static stamp => stamp.NowQuantity).ThenBy(static stamp => stamp.Point).FirstOrDefault();
        ShowOthersGood = !chosen.IsOthersGoodHidden;
    }

    /// <summary>A broadcast that is heard again: nobody can like anything.</summary>
    public BroadcastScenarioModel(StoryBroadcastScenarioModel past) : this(new BroadcastSaveData(past)) => (Past, IsHistoryMode) = (past, true);

    /// <summary>A broadcast that developers try: nothing of it is kept, and the server hears nothing.</summary>
    /// <param name="record">The record of the place at which the broadcast begins.</param>
    /// <param name="isWhole">Whether the parts after the first one follow.</param>
    /// <param name="isHistoryMode">Whether the broadcast is heard as one that is over.</param>
    public BroadcastScenarioModel(BroadcastSaveData record, bool isWhole, bool isHistoryMode) : this(record) =>
        (IsDebug, IsWholePlay, IsHistoryMode) = (true, isWhole, isHistoryMode);

    public bool IsDebug { get; }
    public bool IsWholePlay { get; } = true;

    /// <summary>The story of a broadcast that is heard again; none while it is on air.</summary>
    public StoryBroadcastScenarioModel? Past { get; }
    public bool IsHistoryMode { get; }

    public int EventId => record.EventId;
    public int DayCount => record.DayCount;
    public int PartCount => record.PartCount;
    public int[] HeroineIds { get => record.HeroineIds; set => record.HeroineIds = value; }

    public BroadcastSaveData.OthersPointSaveData[] OthersPointLogModels =>
        BroadcastDebug.Instance.OthersLogCount is { } count ? [.. Enumerable.Range(1, count).Select(TestLog)] : record.OthersPointDatas;

    private static BroadcastSaveData.OthersPointSaveData TestLog(int number) => new() { PlayerName = $"テスト{number}", Point = number * 37 % 2000 };

    /// <summary>From 1.</summary>
    public int CurrentPart => record.CurrentPart;
    public float CurrentTime => record.CurrentTime;
    public bool HasMorePart => IsWholePlay && CurrentPart < PartCount;

    public BroadcastScenarioStampItemModel[] StampItemModels { get; }

    /// <summary>The stamp that the next like throws. None where there is nothing to throw.</summary>
    public BroadcastScenarioStampItemModel? CurrentStamp { get; private set; }

    /// <summary>Whether other players' stamps fly across the screen.</summary>
    public bool ShowOthersGood { get; set; }

    // The player's place in the broadcast

    public void ProceedCurrentPart() => (record.CurrentPart, record.CurrentTime) = (record.CurrentPart + 1, 0);

    /// <summary>Lets the player go on from this moment.</summary>
    public void Remember(float time)
    {
        record.CurrentTime = time;
        Keep();
    }

    /// <summary>Saves the broadcast, unless it is only heard again or tried.</summary>
    private void Keep()
    {
        if (!IsHistoryMode && !IsDebug)
            record.Save(0);
    }

    /// <summary>Keeps what the player has chosen.</summary>
    public void SaveChoice()
    {
        if (IsHistoryMode || IsDebug)
            return;
        var chosen = BroadcastConfigSaveData.Load(0);
        chosen.SetSelectedStampInfo(CurrentStamp);
        chosen.IsOthersGoodHidden = !ShowOthersGood;
        chosen.Save(0);
    }

    // Likes

    /// <summary>Likes in a row so far.</summary>
    public int ComboCounter { get; private set; }
    public int ComboDefineCount => record.ComboDefineCount;

    /// <summary>Seconds within which the next like counts for the combo.</summary>
    public float ComboContinueCounter { get; private set; }
    public float ComboContinueTimeRate => Math.Max(0, ComboContinueCounter / record.ComboContinueThreshold);

    /// <summary>Likes since the player came.</summary>
    public int GoodCounter { get; private set; }
    public int TotalGoodPoint => record.HeroinePoints.Sum(static heroine => heroine.Point);

    /// <summary>Throws the stamp in hand. Answers what it is worth, and whether it completes a combo; nothing when there is none left.</summary>
    public (int Point, bool IsComboSuccess)? DoGood()
    {
        if (CurrentStamp is not { NowQuantity: > 0 } stamp)
            return null;
        GoodCounter++;
        var isCombo = ComboContinueCounter > 0;
        ComboCounter = isCombo && ComboCounter < ComboDefineCount ? ComboCounter + 1 : 1;
        var isSuccess = isCombo && ComboCounter >= ComboDefineCount;
        // The time for a combo that is complete runs out.
        if (!isSuccess)
            ComboContinueCounter = record.ComboContinueThreshold;
        var point = stamp.Use(isSuccess);
        AddPointToHeroine(stamp.HeroineId, point);
        Keep();
        return (point, isSuccess);
    }

    /// <summary>Lets the time of a combo pass. Called in each frame.</summary>
    public void CountdownComboContinueCounter(float seconds)
    {
        if (ComboContinueCounter > 0)
            ComboContinueCounter -= seconds;
    }

    /// <summary>Takes a stamp in hand. Another one begins a new combo.</summary>
    public void SetCurrentStamp(BroadcastScenarioStampItemModel stamp) => (CurrentStamp, ComboCounter) = (stamp, 0);

    private void AddPointToHeroine(int heroineId, int point)
    {
        if (Find(heroineId) is not { } heroine)
            record.HeroinePoints.Add(heroine = new() { HeroineId = heroineId });
        heroine.Point += point;
    }

    private BroadcastSaveData.HeroinePointSaveData? Find(int heroineId) => record.HeroinePoints.Find(heroine => heroine.HeroineId == heroineId);

    // Reactions of the heroines

    /// <summary>The heroine with the most likes; of equal ones, who was liked first; without any likes, the first on air.</summary>
    public int GetHighestGoodHeroine()
    {
        var best = record.HeroinePoints.Where(heroine => HeroineIds.Contains(heroine.HeroineId)).MaxBy(static heroine => heroine.Point);
        return best?.HeroineId ?? HeroineIds.FirstOrDefault();
    }

    /// <summary>A heroine's answer to her likes: the greatest that she has not given yet. None if she has too few.</summary>
    public BroadcastSystemVoiceMasterModel? GetBroadcastSystemVoiceData(int heroineId)
    {
        var size = (Reaction)record.Reactions.Count(points => Find(heroineId)?.Point >= points);
        if (size == 0)
            return null;
        var lines = MasterModelManager.Instance.GetBroadcastSystemVoiceData(heroineId);
        if (!usedSystemVoices.TryGetValue(heroineId, out var used))
            usedSystemVoices[heroineId] = used = [];
        if (used.Count == lines.Length)
            used.Clear();
        var said = lines.Where(line => line.Reaction <= size && !used.Contains(line.Id)).MaxBy(static line => line.Reaction)
            ?? lines.Where(line => line.Reaction == size).OrderBy(static _ => Run.Random.Value()).FirstOrDefault();
        if (said is not null)
            used.Add(said.Id);
        return said;
    }

    // The result

    /// <summary>The stamps as the server hears of them: type, id, how many, and the combos with them.</summary>
    public string[] UsedItemArray =>
    [
        .. from stamp in StampItemModels
           where stamp.UsedCount > 0
           select $"{(int)stamp.Type},{stamp.Id},{stamp.UsedCount},{stamp.ComboSuccessCount}",
    ];

    public string[] HeroinePointArray => [.. record.HeroinePoints.Select(static heroine => $"{heroine.HeroineId},{heroine.Point}")];

    /// <summary>Ends the broadcast: the likes count, and nobody can go on in it.</summary>
    /// <param name="isForceRetry">Whether the player can't leave before they have arrived.</param>
    public async Task<Api.BroadcastResult.Answer> SendLikes(bool isForceRetry)
    {
        var answer = await new Api.BroadcastResult(EventId, DayCount, UsedItemArray, HeroinePointArray, TotalGoodPoint).Send(isForceRetry);
        BroadcastSaveData.Delete(0);
        var user = UserModelManager.Instance;
        user.SetItemData(answer.broadcast_ticket_item);
        user.SetPresentCount(answer.present_count);
        AppNotificationModel.AddTemprary(answer.app_notification);
        return answer;
    }
}
