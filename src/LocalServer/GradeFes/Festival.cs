using BRIO;
using BRIO.Menu.GradeFes;
using Engine;

namespace LocalServer;

/// <summary>The grade and the scores of a player at the festival.</summary>
[SavedAs("GradeFes")]
public sealed class FestivalBook
{
    public Entry now = new(), last = new(); // the season that the player recorded in, and the one before
    public int best_grade = 1; // to reach a grade is rewarded once
    public Api.Gradefes.Answer.ResultData result = new(); // of a season that the player has yet to hear of
    public bool is_told; // the result is on the player's screen

    /// <summary>The player has gone on from the festival's screen, and so has heard the result there.</summary>
    internal void GoOn()
    {
        if (is_told)
            (result, is_told) = (new(), false);
    }

    /// <summary>A season; number 0 for none.</summary>
    public sealed class Entry
    {
        public int season, grade;
        public int score; // the best recording
        public int rank; // and how well that was
        public bool has_reward; // that of rank S comes once
    }
}

/// <summary>
/// The festival as one player sees it. The result of a season is told until the player has gone on from it: who closes the game
/// before that hears it again.
/// </summary>
internal sealed class Festival(Call call)
{
    private const int Up = 1, Stay = 2, Down = 3;

    private readonly FestivalBook book = call.Account.Get<FestivalBook>();
    private readonly Career career = call.Account.Get<Career>();

    /// <summary>The exchange in which medals buy things.</summary>
    public static int ExchangeId(World world) => world.Master.CounterMasterAsset.ModelList.Get(static counter => counter.PayType == ItemType.GradeFesPoint).Id;

    public Season Season { get; } = Season.Now(call.World);
    public int Grade => career.grade;

    /// <summary>The player's in this season. It begins with the first recording.</summary>
    public FestivalBook.Entry Entry => book.now.season == Season.Id ? book.now : new() { season = Season.Id, grade = Grade };

    /// <summary>There are two days left at most, and the player has not recorded anything.</summary>
    public bool IsEndingWithoutPlayer => Season.IsOpen(call.World) && Season.EndAt - call.World.Time < 2 * Round.SecondsOfDay && Entry.score == 0;

    /// <summary>The score of a player in a season that is still known, as long as that was in this grade.</summary>
    public static int ScoreOf(Account account, Season season, int grade)
    {
        var book = account.Get<FestivalBook>();
        return Array.Find([book.now, book.last], entry => (entry.season, entry.grade) == (season.Id, grade))?.score ?? 0;
    }

    /// <summary>The player's place with a score, and that of the last one.</summary>
    public (int Place, int Worst) PlaceOf(int score) => PlaceOf(score, Season, Grade, call.World.Time);

    private (int Place, int Worst) PlaceOf(int score, Season season, int grade, long time)
    {
        var others = Managers.Players(call).Select(fellow => ScoreOf(fellow.Account, season, grade)).Concat(Colleagues.Of(grade).Select(colleague => ScoreOf(colleague, season, time))).Where(static score => score > 0).ToArray();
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

    /// <summary>The medals for a recording, of which some come for taking part.</summary>
    public int MedalsFor(int rank) => RowOf(Grade).Medals * (1 + rank);

    private GradeFesGradeMasterModel RowOf(int grade) => call.World.Master.GradeFesGradeMasterAsset.ModelList.Get(row => row.Id == grade);

    /// <summary>Notes a recording. Answers whether its reward for rank S is due.</summary>
    public bool Enter(int score, int rank)
    {
        var entry = book.now = Entry;
        (entry.score, entry.rank) = (Math.Max(entry.score, score), Math.Max(entry.rank, rank));
        var isDue = rank == Studio.BestRank && !entry.has_reward;
        entry.has_reward |= isDue;
        return isDue;
    }

    /// <summary>The change of grade for a place. Without a place the player keeps it.</summary>
    private int Outcome(int grade, int place, int worst) =>
        place == 0 ? Stay : place <= worst * RowOf(grade).PromotionRate / 1000 ? Up : place > worst - worst * RowOf(grade).DemotionRate / 1000 ? Down : Stay;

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
        var (row, letter) = (RowOf(Grade), GradeFesModel.GetGradeString(Grade));
        book.result = new()
        {
            ranking = place, before_grade = entry.grade, after_grade = Grade,
            grade_reward_list = Give(row.Rewards, $"演技祭 {place}位 クラス{letter}の報酬"), grade_up_reward_list = Grade > best ? Give(row.FirstRewards, $"演技祭 クラス{letter} 初昇格") : [],
        };
    }

    private Common.ItemData[] Give(RewardMasterModel[] rewards, string reason) => Array.ConvertAll(rewards, reward =>
    {
        call.Account.Get<PresentBox>().Put(reward.Item, reason, call.World.Time);
        return reward.Item;
    });

    /// <summary>Tells all, also what became of the last season.</summary>
    public Api.Gradefes.Answer Tell()
    {
        var (world, purse, grades) = (call.World, call.Account.Get<Purse>(), call.World.Master.GradeFesGradeMasterAsset.ModelList);
        var (entry, row, isOpen, stage) = (Entry, RowOf(Grade), Season.IsOpen(world), Season.Stage(world.Master));
        var ((place, worst), coins, result) = (PlaceOf(entry.score), Studio.Coins(world, stage), book.result);
        var outcome = Outcome(Grade, place, worst);
        book.is_told = result.after_grade != 0;
        return new()
        {
            season = Season.Tell(world.Master), prev_season = Season.Previous.Tell(world.Master), next_season = Season.Next.Tell(world.Master), open_status = isOpen ? 1 : 2,
            player = new() { grade = Grade, score = entry.score, ranking = place, fes_point = purse.Find(ItemType.GradeFesPoint, 1), season_result_type = outcome },
            gradefes_stage = new()
            {
                id = stage.Id, product_id = stage.ProductId, chapter_id = stage.ChapterId, clear_rank = entry.rank, srank_reward = Studio.BestReward(world, stage), cost = Studio.Cost(stage),
                end_at = isOpen ? Season.EndAt : Season.CloseAt, min_currency = coins.Least, max_currency = coins.Most, is_campaign = Studio.IsWellPaid(world, stage),
            },
            exchange_id = ExchangeId(call.World), result = result, eventfes_info = FestivalEvent.ToPlay(call)?.Tell() ?? new(),
            season_reward_list = Array.ConvertAll(grades, static row => new Api.Gradefes.Answer.SeasonRewardData { grade = row.Id, reward_list = Items(row.Rewards) }),
            season_grade_up_reward_list =
            [
                .. grades.Where(static row => row.FirstRewards.Length > 0).Select(static row => new Api.Gradefes.Answer.SeasonGradeUpRewardData { grade = row.Id, reward_list = Items(row.FirstRewards) }),
            ],
            // There are places to win also before anybody has recorded.
            border = new()
            {
                promotion_rank_percentage = row.PromotionRate, demotion_rank_percentage = row.DemotionRate, worst_rank = Math.Max(worst, 1),
                my_rank_percentage = place == 0 ? 0 : Percentage(row, outcome, 100 - (100 * place - 50) / worst),
            },
            campaign = Campaigns.At(world, BRIO.Menu.Event.CampaignContentsType.GradefesRecording), present_count = call.Account.Get<PresentBox>().CountAt(world.Time),
        };

        static Common.ItemData[] Items(RewardMasterModel[] rewards) => Array.ConvertAll(rewards, static reward => reward.Item);
    }

    /// <summary>From 0 for the last place to 100 for the first. It is never rounded over a border.</summary>
    private static int Percentage(GradeFesGradeMasterModel row, int outcome, int percentage)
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
    private const int AroundPlayer = 2;

    protected override Api.GradefesRanking.Answer Answer(Call call, Api.GradefesRanking.RequestBody asked)
    {
        call.Account.Get<FestivalBook>().GoOn();
        var festival = new Festival(call);
        var season = Array.Find([festival.Season, festival.Season.Previous], season => season.Id == asked.season_id) ?? throw IsOver;
        if (season == festival.Season && !season.IsOpen(call.World))
            throw IsCounted;
        return new()
        {
            ranking = Rankings.Of(call, account => Festival.ScoreOf(account, season, asked.fes_grade), colleague => festival.ScoreOf(colleague, season, call.World.Time), asked.rank_type == AroundPlayer, Colleagues.Of(asked.fes_grade)),
        };
    }

    public static Refusal IsOver => new(NetworkResultCode.GradefesClose, "このシーズンは終了しました");
    public static Refusal IsCounted => new(NetworkResultCode.GradefesAggregating, "ただいま集計中です。\n結果は、つぎのシーズンまでお待ちください！");
}
