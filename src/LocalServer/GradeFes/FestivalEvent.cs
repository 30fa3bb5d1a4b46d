using BRIO;
using BRIO.Menu.Event;
using Engine;

namespace LocalServer;

/// <summary>How far a player is in the event of the festival.</summary>
[SavedAs("FestivalEvent")]
public sealed class FestivalEventBook
{
    public long end; // of the event that all this belongs to, in Unix seconds; 0 for none yet
    public List<int> requests = []; // that the player has
    public List<int> achieved = []; // and has fulfilled
    public int best; // points of one recording, for the borders
    public int points; // of all recordings, for the level
    public int missions; // so many are done
    public List<Common.ItemData> news = []; // what they brought, until the player has heard of it
    public bool is_told; // the news are on the player's screen

    /// <summary>The player has gone on from the event's screen, and so has heard the news there.</summary>
    internal void GoOn()
    {
        if (is_told)
            (news, is_told) = ([], false);
    }
}

/// <summary>
/// For some time the audience of the festival has requests. Lessons bring them; a deck that fulfils them gets more points,
/// and with those the player passes borders. All rewards go into the present box at once.
/// </summary>
internal sealed class FestivalEvent
{
    private const int Daily = 1, Free = 2; // kinds of requests
    private const int Has = 1, Achieved = 2; // what a request is to the player

    private readonly Account account;
    private readonly World world;
    private readonly FestivalEventBook book;
    private readonly EventFesRuleMasterModel rule;
    private readonly EventFesRequestMasterModel[] requests;
    private readonly EventFesBorderMasterModel[] borders;
    private readonly EventFesLevelMasterModel[] levels;

    private FestivalEvent(Call call, Round round)
    {
        (account, world, Round, book) = (call.Account, call.World, round, call.Account.Get<FestivalEventBook>());
        rule = world.Master.EventFesRuleMasterAsset.ModelList.Get(row => row.EventId == round.Id);
        requests = Array.FindAll(world.Master.EventFesRequestMasterAsset.ModelList, row => row.EventId == round.Id);
        borders = [.. world.Master.EventFesBorderMasterAsset.ModelList.Where(row => row.EventId == round.Id).OrderBy(static row => row.Value)];
        levels = [.. world.Master.EventFesLevelMasterAsset.ModelList.Where(row => row.EventId == round.Id).OrderBy(static row => row.Level)];
    }

    public Round Round { get; }

    /// <summary>The one that is on, or gives out what it owes; none at most times.</summary>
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

    // For developers

    public void ResetBorders() => book.best = 0;
    public void TakeFree() => book.requests.AddRange(requests.Where(row => row.Day == 0 && !book.requests.Contains(row.Id)).Select(static row => row.Id).ToArray());
    public void ForgetAchieved() => book.achieved.Clear();

    public void DropFree()
    {
        foreach (var row in requests.Where(static row => row.Day == 0))
        {
            book.requests.Remove(row.Id);
            book.achieved.Remove(row.Id);
        }
    }

    // Requests

    private int Today => 1 + (int)((world.Time - Round.StartAt) / Round.SecondsOfDay);

    /// <summary>Letters of favour become requests, as long as there are any left.</summary>
    private void Redeem()
    {
        var letters = account.Get<Purse>().Find(ItemType.EventFesFreeRequest, 1);
        foreach (var request in requests.Where(row => row.Day == 0 && !book.requests.Contains(row.Id)).Take(letters.quantity).ToArray())
        {
            book.requests.Add(request.Id);
            letters.quantity--;
        }
    }

    /// <summary>The requests that lessons can bring: those of today, and in fevers also the others.</summary>
    private EventFesRequestMasterModel[] InLessons(bool isFever) => Array.FindAll(requests, row => row.Day == Today || isFever && row.Day == 0);

    public void Tell(Api.Lesson.Answer lessons) =>
        (lessons.request_list, lessons.training_request_list, lessons.extra_request_list) = (TellAll(InLessons(false)), TellAll(InLessons(false)), TellAll(InLessons(true)));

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
        var news = fallen.Where(id => Array.Exists(festival.requests, row => row.Id == id) && !festival.book.requests.Contains(id)).Distinct().ToArray();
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

        var before = Level;
        book.points += rule.Points + rule.PointsForRank * rank;
        var after = Level;
        var rewards = Give(Enumerable.Range(before.Level, after.Level - before.Level).Select(level => RowOf(level).Reward), "コンペレベルクリア報酬");
        return new()
        {
            level_up_count = after.Level - before.Level, before_level = before.Level, before_point = before.Points, after_level = after.Level, after_point = after.Points,
            border_list = [.. Enumerable.Range(before.Level, after.Level - before.Level + 1).Select(level => new Api.GradefesStart.Answer.GradeFesEventResultData.BorderData { level = level, border = RowOf(level).Border })],
            reward_list = rewards, applied_request_list = TellAll(applied), achieved_request_list = TellAll(achieved), achieved_border_list = Array.ConvertAll(passed, Tell),
            eventfes_current_border = NextBorder, request_bonus_score = bonus, total_border_score = score + bonus,
        };
    }

    /// <summary>The level, and how many points of it are done.</summary>
    private (int Level, int Points) Level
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

    private Common.ItemData[] Give(IEnumerable<RewardMasterModel> rewards, string reason)
    {
        var presents = account.Get<PresentBox>();
        return [.. rewards.Select(reward =>
        {
            presents.Put(reward.Item, $"「{Round.Row.Name}」{reason}", world.Time);
            return reward.Item;
        })];
    }

    // Missions

    /// <summary>Gives what it brings that so many missions of the event are done.</summary>
    public static void CountMissions(Call call, int done)
    {
        if (Find(call) is not { } festival || done <= festival.book.missions)
            return;
        var rows = Array.FindAll(festival.MissionRewards, row => row.Count > festival.book.missions && row.Count <= done);
        festival.book.missions = done;
        festival.book.GoOn();
        festival.book.news.AddRange(festival.Give(rows.Select(static row => row.Reward), "目標達成報酬"));
    }

    private EventFesMissionRewardMasterModel[] MissionRewards => Array.FindAll(world.Master.EventFesMissionRewardMasterAsset.ModelList, row => row.EventId == Round.Id);

    // Answers for the player

    public CommonEvent.EventfesInfoData Tell() => new()
    {
        eventfes_request_list = TellAll(requests), eventfes_border_list = Array.ConvertAll(borders, Tell), eventfes_current_border = NextBorder, eventfes_border_score = book.best,
    };

    private CommonEvent.EventfesRequestData[] TellAll(EventFesRequestMasterModel[] rows) => Array.ConvertAll(rows, row => new CommonEvent.EventfesRequestData
    {
        id = row.Id, request_type = row.Day == 0 ? Free : Daily, day_count = row.Day, name = row.Name, description = row.Description, effect_type = (int)row.Effect, effect_param1 = row.Param1,
        effect_param2 = row.Param2, effect_value = row.Value, reward = row.Reward.Item, status = book.achieved.Contains(row.Id) ? Achieved : book.requests.Contains(row.Id) ? Has : 0,
    });

    private static CommonEvent.EventfesBorderData Tell(EventFesBorderMasterModel row) => new() { id = row.Id, border_value = row.Value, reward_list = Array.ConvertAll(row.Rewards, static reward => reward.Item) };

    /// <summary>Tells all that the screen of the event shows, and rewards for missions until the player has heard of them.</summary>
    public Api.EventGradefesTop.Answer TellAll(Call call)
    {
        book.GoOn();
        var level = Level;
        book.is_told = book.news.Count > 0;
        return new()
        {
            event_info = Events.Info(world, Round), exchange_id = Festival.ExchangeId(world), exchange_item = account.Get<Purse>().Find(ItemType.GradeFesPoint, 1),
            manual = Manuals.Of(world, ManualId.GradeFesEvent, 2), campaign = Campaigns.At(world, CampaignContentsType.GradefesRecording), mission = new Missions(call).Of(Round.Id),
            progress = new() { level = level.Level, point = level.Points, border = RowOf(level.Level).Border },
            reward_list = Array.ConvertAll(levels, static row => new Api.EventGradefesTop.Answer.RewardData { level = row.Level, reward = row.Reward.Item }),
            mission_clear_count = book.missions, get_mission_clear_reward_list = [.. book.news],
            mission_clear_reward_list = Array.ConvertAll(MissionRewards, static row => new Api.EventGradefesTop.Answer.MissionClearRewardData { need_clear_count = row.Count, reward = row.Reward.Item }),
            eventfes_info = Tell(),
        };
    }
}

internal sealed class EventGradefesTop() : Handler<Api.EventGradefesTop.RequestBody>("event/gradefes_top")
{
    protected override Api.EventGradefesTop.Answer Answer(Call call, Api.EventGradefesTop.RequestBody asked) => FestivalEvent.Of(call, asked.event_id).TellAll(call);
}
