using BRIO;
using BRIO.Menu.Event;
using static BRIO.EventFesRequestModel;

namespace LocalServer;

/// <summary>
/// For some time the audience of the festival has requests. Lessons bring them; a deck that fulfils them gets more points,
/// and with those the player passes borders. All rewards go into the present box at once.
/// </summary>
internal sealed class FestivalEvent
{
    private readonly Call call;
    private readonly FestivalEventBook book;
    private readonly EventFesRuleMasterModel rule;
    private readonly EventFesRequestMasterModel[] requests;
    private readonly EventFesBorderMasterModel[] borders;
    private readonly EventFesLevelMasterModel[] levels;
    private readonly EventFesMissionRewardMasterModel[] missionRewards;

    private FestivalEvent(Call call, Round round)
    {
        var master = call.World.Master;
        (this.call, Round, book) = (call, round, call.Account.Get<FestivalEventBook>());
        rule = master.EventFesRuleMasterAsset.ModelList.Get(row => row.EventId == round.Id);
        requests = Array.FindAll(master.EventFesRequestMasterAsset.ModelList, row => row.EventId == round.Id);
        borders = [.. master.EventFesBorderMasterAsset.ModelList.Where(row => row.EventId == round.Id).OrderBy(static row => row.Value)];
        levels = [.. master.EventFesLevelMasterAsset.ModelList.Where(row => row.EventId == round.Id).OrderBy(static row => row.Level)];
        missionRewards = Array.FindAll(master.EventFesMissionRewardMasterAsset.ModelList, row => row.EventId == round.Id);
    }

    public Round Round { get; }

    /// <summary>The festival's event that is on, or gives out what it owes; none at most times.</summary>
    public static FestivalEvent? Find(Call call) =>
        Array.Find(call.World.Events, static round => round.Row.EventType == EventType.GradeFes) is { } round ? new(call, round) : null;

    /// <summary>The festival's event, as long as it can be played.</summary>
    public static FestivalEvent? ToPlay(Call call) => Find(call) is { } festival && festival.Round.IsHeld(call.World) ? festival : null;

    /// <summary>The festival's event that the request names.</summary>
    public static FestivalEvent Of(Call call, int held) => Find(call) is { } festival && festival.Round.Id == held ? festival : throw Fair.IsOver;

    /// <summary>Begins the event when it has come, and takes the letters of favour that the player has got.</summary>
    public static void Settle(Call call)
    {
        if (Find(call) is not { } festival)
            return;
        festival.Begin();
        festival.Redeem();
    }

    /// <summary>Nothing is left of the event's last time.</summary>
    private void Begin()
    {
        if (book.end == Round.EndAt)
            return;
        (book.end, book.best, book.points, book.missions) = (Round.EndAt, 0, 0, 0);
        book.requests.Clear();
        book.achieved.Clear();
    }

    private Common.ItemData[] Give(IEnumerable<RewardMasterModel> rewards, string reason)
    {
        var items = rewards.ToArray().Items();
        Array.ForEach(items, item => call.Give(item, $"「{Round.Row.Name}」{reason}"));
        return items;
    }

    // Requests

    private int Today => 1 + (int)((call.World.Time - Round.StartAt) / Round.SecondsOfDay);

    /// <summary>The requests of no certain day that the player does not have yet.</summary>
    private int[] FreeOnes => [.. requests.Where(row => row.IsFree && !book.requests.Contains(row.Id)).Select(static row => row.Id)];

    /// <summary>Letters of favour become requests, as long as there are any left.</summary>
    private void Redeem()
    {
        var letters = call.Account.Get<Purse>().Find(ItemType.EventFesFreeRequest, 1);
        int[] wished = [.. FreeOnes.Take(letters.quantity)];
        book.requests.AddRange(wished);
        letters.quantity -= wished.Length;
    }

    /// <summary>The requests that lessons can bring: those of today, and in fevers also the others.</summary>
    private EventFesRequestMasterModel[] InLessons(bool isFever) => Array.FindAll(requests, row => row.Day == Today || isFever && row.IsFree);

    public void Tell(Api.Lesson.Answer lessons)
    {
        lessons.request_list = lessons.training_request_list = TellAll(InLessons(isFever: false));
        lessons.extra_request_list = TellAll(InLessons(isFever: true));
    }

    /// <summary>Lets requests fall in a lesson.</summary>
    public static T AddTo<T>(Call call, T lesson) where T : CommonLesson.ParameterData
    {
        if (ToPlay(call) is not { } festival)
            return lesson;
        var rule = festival.rule;
        (lesson.request_rate, lesson.training_request_rate, lesson.extra_request_rate) = (rule.Rate, rule.TrainingRate, rule.FeverRate);
        lesson.drop_request_list = lesson.training_drop_request_list = festival.Chances(isFever: false);
        lesson.extra_drop_request_list = festival.Chances(isFever: true);
        return lesson;
    }

    private CommonLesson.DropRequestData[] Chances(bool isFever) => Array.ConvertAll(InLessons(isFever), row => new CommonLesson.DropRequestData
    {
        id = row.Id, event_id = Round.Id, weight = row.Weight, drop_rank = row.DropRank, is_get = book.requests.Contains(row.Id) ? 1 : 0,
    });

    /// <summary>Takes requests that fell in lessons. Answers how many were news.</summary>
    public static int Take(Call call, IEnumerable<int> fallen)
    {
        if (Find(call) is not { } festival)
            return 0;
        int[] news = [.. festival.requests.Select(static row => row.Id).Intersect(fallen).Except(festival.book.requests)];
        festival.book.requests.AddRange(news);
        return news.Length;
    }

    // Recordings

    /// <summary>Counts a recording for the event, and gives what it has earned.</summary>
    public Api.GradefesStart.Answer.GradeFesEventResultData Record(Company company, int score, int rank)
    {
        var cast = company.AsAudienceSees();
        var applied = Array.FindAll(requests, row => book.requests.Contains(row.Id) && cast.Fulfils(row.Effect, row.Param1, row.Param2));
        var achieved = Array.FindAll(applied, row => !book.achieved.Contains(row.Id));
        book.achieved.AddRange(achieved.Select(static row => row.Id));
        Give(achieved.Select(static row => row.Reward), "リクエスト達成報酬");

        var bonus = (int)((long)score * applied.Sum(static row => row.Value) / 100);
        var passed = Array.FindAll(borders, row => row.Value > book.best && row.Value <= score + bonus);
        book.best = Math.Max(book.best, score + bonus);
        Give(passed.SelectMany(static row => row.Rewards), "ボーダー達成報酬");

        var result = Advance(rule.Points + rule.PointsForRank * rank);
        (result.applied_request_list, result.achieved_request_list) = (TellAll(applied), TellAll(achieved));
        (result.achieved_border_list, result.eventfes_current_border) = (Array.ConvertAll(passed, Tell), NextBorder);
        (result.request_bonus_score, result.total_border_score) = (bonus, score + bonus);
        return result;
    }

    /// <summary>Adds points towards the next levels, and gives what those that were reached bring.</summary>
    private Api.GradefesStart.Answer.GradeFesEventResultData Advance(int points)
    {
        var before = Level;
        book.points += points;
        var (after, passed) = (Level, Level.Number - before.Number);
        return new()
        {
            level_up_count = passed, before_level = before.Number, before_point = before.Points, after_level = after.Number, after_point = after.Points,
            reward_list = Give(Enumerable.Range(before.Number, passed).Select(level => RowOf(level).Reward), "コンペレベルクリア報酬"),
            border_list =
            [
                .. from level in Enumerable.Range(before.Number, passed + 1)
                   select new Api.GradefesStart.Answer.GradeFesEventResultData.BorderData { level = level, border = RowOf(level).Border },
            ],
        };
    }

    /// <summary>The level, and how many points of it are done.</summary>
    private (int Number, int Points) Level
    {
        get
        {
            var (level, left) = (1, book.points);
            for (; left >= RowOf(level).Border; level++)
                left -= RowOf(level).Border;
            return (level, left);
        }
    }

    private EventFesLevelMasterModel RowOf(int level) => levels[Math.Min(level, levels.Length) - 1];
    private int NextBorder => Array.Find(borders, row => row.Value > book.best)?.Id ?? 0;

    // Missions

    /// <summary>Gives what it brings that so many missions of the event are done.</summary>
    public static void CountMissions(Call call, int done)
    {
        if (Find(call) is not { book: var book } festival || done <= book.missions)
            return;
        var rows = Array.FindAll(festival.missionRewards, row => row.Count > book.missions && row.Count <= done);
        book.missions = done;
        book.GoOn();
        book.news.AddRange(festival.Give(rows.Select(static row => row.Reward), "目標達成報酬"));
    }

    // Answers for the player

    public CommonEvent.EventfesInfoData Tell() => new()
    {
        eventfes_request_list = TellAll(requests), eventfes_border_list = Array.ConvertAll(borders, Tell),
        eventfes_current_border = NextBorder, eventfes_border_score = book.best,
    };

    private CommonEvent.EventfesRequestData[] TellAll(EventFesRequestMasterModel[] rows) => Array.ConvertAll(rows, row => new CommonEvent.EventfesRequestData
    {
        id = row.Id, request_type = (int)(row.IsFree ? RequestType.FreeRequest : RequestType.DailyRequest), day_count = row.Day,
        name = row.Name, description = row.Description, reward = row.Reward.Item,
        effect_type = (int)row.Effect, effect_param1 = row.Param1, effect_param2 = row.Param2, effect_value = row.Value,
        status = (int)(book.achieved.Contains(row.Id) ? Status.Achieved : book.requests.Contains(row.Id) ? Status.NotAchieved : Status.DontHave),
    });

    private static CommonEvent.EventfesBorderData Tell(EventFesBorderMasterModel row) =>
        new() { id = row.Id, border_value = row.Value, reward_list = row.Rewards.Items() };

    /// <summary>Tells all that the screen of the event shows, and rewards for missions until the player has heard of them.</summary>
    public Api.EventGradefesTop.Answer TellAll()
    {
        book.GoOn();
        var (world, level) = (call.World, Level);
        book.is_told = book.news.Count > 0;
        return new()
        {
            event_info = Events.Info(world, Round), eventfes_info = Tell(), mission = new Missions(call).Of(Round.Id),
            manual = Manuals.Of(world, ManualId.GradeFesEvent, 2), campaign = Campaigns.At(world, CampaignContentsType.GradefesRecording),
            exchange_id = world.Master.CounterFor(ItemType.GradeFesPoint).Id, exchange_item = call.Account.Get<Purse>().Find(ItemType.GradeFesPoint, 1),
            progress = new() { level = level.Number, point = level.Points, border = RowOf(level.Number).Border },
            reward_list = Array.ConvertAll(levels, static row => new Api.EventGradefesTop.Answer.RewardData { level = row.Level, reward = row.Reward.Item }),
            mission_clear_count = book.missions, get_mission_clear_reward_list = [.. book.news],
            mission_clear_reward_list = Array.ConvertAll(missionRewards, static row => new Api.EventGradefesTop.Answer.MissionClearRewardData
            {
                need_clear_count = row.Count, reward = row.Reward.Item,
            }),
        };
    }

    // For developers

    public void ResetBorders() => book.best = 0;
    public void TakeFree() => book.requests.AddRange(FreeOnes);
    public void ForgetAchieved() => book.achieved.Clear();

    public void DropFree()
    {
        foreach (var row in requests.Where(static row => row.IsFree))
        {
            book.requests.Remove(row.Id);
            book.achieved.Remove(row.Id);
        }
    }
}

internal sealed class EventGradefesTop() : Handler<Api.EventGradefesTop.RequestBody>("event/gradefes_top")
{
    protected override Api.EventGradefesTop.Answer Answer(Call call, Api.EventGradefesTop.RequestBody asked) =>
        FestivalEvent.Of(call, asked.event_id).TellAll();
}
