using BRIO;
using BRIO.Menu;
using BRIO.Menu.Event;
using BRIO.Menu.GradeFes;
using Engine;
using static BRIO.Menu.GradeFes.GradeFesModel;
using static BRIO.Menu.GradeFes.GradeFesModel.SeasonResultType;

namespace LocalServer;

/// <summary>
/// The festival as one player sees it. The result of a season is told until the player has gone on from it: who closes the game
/// before that hears it again.
/// </summary>
internal sealed class Festival(Call call)
{
    private readonly FestivalBook book = call.Account.Get<FestivalBook>();
    private readonly Career career = call.Account.Get<Career>();

    public Season Season { get; } = Season.Now(call.World);
    public int Grade => career.grade;

    /// <summary>The player's in this season. It begins with the first recording.</summary>
    public FestivalBook.Entry Entry => book.now.season == Season.Id ? book.now : new() { season = Season.Id, grade = Grade };

    /// <summary>There are two days left at most, and the player has not recorded anything.</summary>
    public bool IsEndingWithoutPlayer => Season.IsOpen(call.World) && Season.EndAt - call.World.Time < 2 * Round.SecondsOfDay && Entry.score == 0;

    private GradeFesGradeMasterModel RowOf(int grade) => call.World.Master.GradeFesGradeMasterAsset.ModelList.Get(row => row.Id == grade);

    // Recordings

    /// <summary>Notes a recording. Answers whether its reward for rank S is due.</summary>
    public bool Enter(int score, int rank)
    {
        var entry = book.now = Entry;
        (entry.score, entry.rank) = (Math.Max(entry.score, score), Math.Max(entry.rank, rank));
        var isDue = rank == Studio.BestRank && !entry.has_reward;
        entry.has_reward |= isDue;
        return isDue;
    }

    /// <summary>The medals for a recording, of which some come for taking part.</summary>
    public int MedalsFor(int rank) => RowOf(Grade).Medals * (1 + rank);

    // Places

    /// <summary>The player's place with a score, and that of the last one.</summary>
    public (int Place, int Worst) PlaceOf(int score) => PlaceOf(score, Season, Grade, call.World.Time);

    private (int Place, int Worst) PlaceOf(int score, Season season, int grade, long time)
    {
        var players = Managers.Players(call).Select(fellow => fellow.Account.Get<FestivalBook>().ScoreIn(season, grade));
        var colleagues = Colleagues.Of(grade).Select(colleague => ScoreOf(colleague, season, time));
        var others = players.Concat(colleagues).Where(static score => score > 0).ToArray();
        return score == 0 ? (0, others.Length) : (1 + others.Count(other => other > score), 1 + others.Length);
    }

    /// <summary>The score that another manager has reached by then. Everybody has weeks and takes of their own, and the best of them counts.</summary>
    public int ScoreOf(Colleague colleague, Season season, long time)
    {
        var luck = new SeededRandom(unchecked(colleague.Number * 7919 + season.Id));
        var best = RowOf(colleague.Grade).Score * (luck.Range(300, 800) + luck.Range(300, 800)) / 1000;
        var (start, takes) = (luck.Range(0f, 0.5f), luck.Range(2, 9));
        var done = (int)Math.Ceiling(takes * (season.Progress(time) - start) / (1 - start));
        return done < 1 ? 0 : best * (6 * takes + 4 * done) / (10 * takes);
    }

    /// <summary>The change of grade for a place. Without a place the player keeps it.</summary>
    private SeasonResultType Outcome(int grade, int place, int worst)
    {
        var (promoted, demoted) = (worst * RowOf(grade).PromotionRate / 1000, worst * RowOf(grade).DemotionRate / 1000);
        return place == 0 ? Stay : place <= promoted ? Up : place > worst - demoted ? Down : Stay;
    }

    /// <summary>Gives what the player's last season has brought, if it is over.</summary>
    public void Settle()
    {
        if (book.now is not { season: > 0 } entry || entry.season >= Season.Id)
            return;
        (book.last, book.now, book.is_told) = (entry, new(), false);
        var season = new Season(entry.season);
        var (place, worst) = PlaceOf(entry.score, season, entry.grade, season.EndAt);
        career.grade = Outcome(entry.grade, place, worst) switch { Up => entry.grade + 1, Down => entry.grade - 1, _ => entry.grade };
        var best = Math.Max(book.best_grade, entry.grade);
        book.best_grade = Math.Max(best, Grade);
        var (row, letter) = (RowOf(Grade), GetGradeString(Grade));
        book.result = new()
        {
            ranking = place, before_grade = entry.grade, after_grade = Grade,
            grade_reward_list = Give(row.Rewards, $"演技祭 {place}位 クラス{letter}の報酬"),
            grade_up_reward_list = Grade > best ? Give(row.FirstRewards, $"演技祭 クラス{letter} 初昇格") : [],
        };
    }

    private Common.ItemData[] Give(RewardMasterModel[] rewards, string reason)
    {
        var items = rewards.Items();
        Array.ForEach(items, item => call.Give(item, reason));
        return items;
    }

    // Answers for the player

    /// <summary>Tells all, also what became of the last season.</summary>
    public Api.Gradefes.Answer Tell()
    {
        var (world, grades) = (call.World, call.World.Master.GradeFesGradeMasterAsset.ModelList);
        var (score, row, result) = (Entry.score, RowOf(Grade), book.result);
        var (place, worst) = PlaceOf(score);
        var outcome = Outcome(Grade, place, worst);
        book.is_told = result.after_grade != 0;
        return new()
        {
            season = Season.Tell(world.Master), prev_season = Season.Previous.Tell(world.Master), next_season = Season.Next.Tell(world.Master),
            open_status = (int)(Season.IsOpen(world) ? OpenStatusType.Open : OpenStatusType.Aggregating),
            player = new()
            {
                grade = Grade, score = score, ranking = place, season_result_type = (int)outcome,
                fes_point = call.Account.Get<Purse>().Find(ItemType.GradeFesPoint, 1),
            },
            gradefes_stage = Stage(Season.Stage(world.Master)),
            exchange_id = world.Master.CounterFor(ItemType.GradeFesPoint).Id, result = result, eventfes_info = FestivalEvent.ToPlay(call)?.Tell() ?? new(),
            season_reward_list =
            [
                .. from grade in grades
                   select new Api.Gradefes.Answer.SeasonRewardData { grade = grade.Id, reward_list = grade.Rewards.Items() },
            ],
            season_grade_up_reward_list =
            [
                .. from grade in grades
                   where grade.FirstRewards.Length > 0
                   select new Api.Gradefes.Answer.SeasonGradeUpRewardData { grade = grade.Id, reward_list = grade.FirstRewards.Items() },
            ],
            // There are places to win also before anybody has recorded.
            border = new()
            {
                promotion_rank_percentage = row.PromotionRate, demotion_rank_percentage = row.DemotionRate, worst_rank = Math.Max(worst, 1),
                my_rank_percentage = place == 0 ? 0 : Percentage(row, outcome, 100 - (100 * place - 50) / worst),
            },
            campaign = Campaigns.At(world, CampaignContentsType.GradefesRecording), present_count = call.PresentCount,
        };
    }

    private Api.Gradefes.Answer.GradefesStageData Stage(RecordingStageMasterModel stage)
    {
        var (world, coins) = (call.World, Studio.Coins(call.World, stage));
        return new()
        {
            id = stage.Id, product_id = stage.ProductId, chapter_id = stage.ChapterId, clear_rank = Entry.rank, cost = Studio.Cost(world, stage),
            end_at = Season.IsOpen(world) ? Season.EndAt : Season.CloseAt,
            srank_reward = Studio.BestReward(world, stage),
            min_currency = coins.Least, max_currency = coins.Most, is_campaign = Studio.IsWellPaid(world, stage),
        };
    }

    /// <summary>The place in per cent, from 0 for the last to 100 for the first. It is never rounded over a border.</summary>
    private static int Percentage(GradeFesGradeMasterModel row, SeasonResultType outcome, int percentage)
    {
        var (down, up) = (row.DemotionRate / 10, 100 - row.PromotionRate / 10);
        return outcome switch { Up => Math.Max(percentage, up + 1), Down => Math.Min(percentage, down - 1), _ => Math.Clamp(percentage, down, up) };
    }
}

internal sealed class Gradefes() : Handler("gradefes")
{
    public override Api.Gradefes.Answer Answer(Call call)
    {
        call.Account.Get<FestivalBook>().GoOn();
        return new Festival(call).Tell();
    }
}

internal sealed class GradefesRanking() : Handler<Api.GradefesRanking.RequestBody>("gradefes/ranking")
{
    protected override Api.GradefesRanking.Answer Answer(Call call, Api.GradefesRanking.RequestBody asked)
    {
        call.Account.Get<FestivalBook>().GoOn();
        var festival = new Festival(call);
        var season = Array.Find([festival.Season, festival.Season.Previous], season => season.Id == asked.season_id) ?? throw IsOver;
        if (season == festival.Season && !season.IsOpen(call.World))
            throw IsCounted;
        return new()
        {
            ranking = Rankings.Of(call, account => account.Get<FestivalBook>().ScoreIn(season, asked.fes_grade),
                colleague => festival.ScoreOf(colleague, season, call.World.Time), (RankingRequestType)asked.rank_type, Colleagues.Of(asked.fes_grade)),
        };
    }

    public static Refusal IsOver => new(NetworkResultCode.GradefesClose, "このシーズンは終了しました");
    public static Refusal IsCounted => new(NetworkResultCode.GradefesAggregating, "ただいま集計中です。\n結果は、つぎのシーズンまでお待ちください！");
}
