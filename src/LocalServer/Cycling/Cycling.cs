using BRIO;
using BRIO.Menu;
using BRIO.Menu.Event;
using Engine;

namespace LocalServer;

/// <summary>A player's best in the mini-game, and up to which score they have been rewarded.</summary>
[SavedAs("CyclingBook")]
public sealed class CyclingBook
{
    public int best_score, best_height, rewarded;
    public long start; // of the event in which that was

    /// <summary>Each time that the event comes, everybody begins anew.</summary>
    internal void Join(Round round)
    {
        if (start != 0 && start != round.StartAt)
            (best_score, best_height, rewarded) = (0, 0, 0);
        start = round.StartAt;
    }

    internal int ScoreIn(long round) => start == round ? best_score : 0;
}

/// <summary>The mini-game as the server knows it.</summary>
internal static class Slope
{
    public const int MostPoints = 999_999_999, Moon = 384_400; // in metres

    public static Round Of(Call call, int held) => Calendar.Find(call, held, EventType.Cycling);

    /// <summary>Begins the mini-game anew when its event has come.</summary>
    public static void Settle(Call call)
    {
        if (Array.Find(call.World.Events, static round => round.Row.EventType == EventType.Cycling) is { } round)
            call.Account.Get<CyclingBook>().Join(round);
    }

    /// <summary>The round of an event, as long as it can be played.</summary>
    public static Round ToPlay(Call call, int held) => Of(call, held) is var round && round.IsHeld(call.World) ? round : throw Fair.IsOver;

    public static Common.RankingData Ranking(Call call, RankingRequestType part = RankingRequestType.Top)
    {
        var start = call.Account.Get<CyclingBook>().start;
        return Rankings.Of(call, account => account.Get<CyclingBook>().ScoreIn(start), BestOf, part);
    }

    /// <summary>The best score of a made-up manager, in whole tens as all scores are.</summary>
    private static int BestOf(Colleague colleague) => colleague.Number * 37 % 53 * (12 + colleague.Rank) * 2 / 10 * 10;

    /// <summary>The rewards for a score that have not been given yet. The event comes again, but a title can't be had twice.</summary>
    public static EventPointRewardMasterModel[] RewardsFor(Call call, Round round, int score)
    {
        var (rewarded, titles) = (call.Account.Get<CyclingBook>().rewarded, call.Account.Get<Titles>().earned);
        return Array.FindAll(call.World.Master.PointRewards(round.Id).Between(rewarded, score),
            reward => reward.Reward.Type != ItemType.Degree || !titles.Contains(reward.Reward.Id));
    }
}

internal sealed class Cycling() : Handler<Api.Cycling.RequestBody>("cycling")
{
    protected override Api.Cycling.Answer Answer(Call call, Api.Cycling.RequestBody asked)
    {
        var (round, book) = (Slope.Of(call, asked.event_id), call.Account.Get<CyclingBook>());
        return new()
        {
            event_info = Events.Info(call.World, round), manual = Manuals.Of(call.World, ManualId.Extra, 1, "cycling"),
            best_score = book.best_score, best_height = book.best_height, rank = Slope.Ranking(call).player.ranking,
        };
    }
}

internal sealed class CyclingStart() : Handler<Api.CyclingStart.RequestBody>("cycling/start")
{
    protected override Api.CyclingStart.Answer Answer(Call call, Api.CyclingStart.RequestBody asked)
    {
        Slope.ToPlay(call, asked.event_id);
        var book = call.Account.Get<CyclingBook>();
        return new() { best_score = book.best_score, best_height = book.best_height };
    }
}

internal sealed class CyclingResult() : Handler<Api.CyclingResult.RequestBody>("cycling/result")
{
    /// <summary>A run that began in time counts. The same one sent twice changes nothing: a best is a best, and each reward comes once.</summary>
    protected override Api.CyclingResult.Answer Answer(Call call, Api.CyclingResult.RequestBody asked)
    {
        var (round, book) = (Slope.Of(call, asked.event_id), call.Account.Get<CyclingBook>());
        if (asked.score is < 0 or > Slope.MostPoints || asked.height is < 0 or > Slope.Moon)
            throw new Refusal(Refusal.BadInput, "記録が正しくありません");
        var answer = new Api.CyclingResult.Answer
        {
            is_score_new_record = asked.score > book.best_score, is_height_new_record = asked.height > book.best_height,
            before_ranking = Slope.Ranking(call).player.ranking,
        };
        (book.best_score, book.best_height) = (Math.Max(book.best_score, asked.score), Math.Max(book.best_height, asked.height));
        var earned = Slope.RewardsFor(call, round, asked.score);
        book.rewarded = Math.Max(book.rewarded, asked.score);
        foreach (var reward in earned)
            call.Give(reward.Reward.Item, $"「{round.Row.Name}」で{reward.Point:#,0}点をとったお祝いです");
        answer.after_ranking = Slope.Ranking(call).player.ranking;
        answer.get_item_list = Array.ConvertAll(earned, static reward => new Api.CyclingResult.Answer.GetItemData
        {
            type = (int)reward.Reward.Type, id = reward.Reward.Id, quantity = reward.Reward.Quantity, score_threshold = reward.Point,
        });
        return answer;
    }
}

internal sealed class CyclingRanking() : Handler<Api.CyclingRanking.RequestBody>("cycling/ranking")
{
    protected override Api.CyclingRanking.Answer Answer(Call call, Api.CyclingRanking.RequestBody asked)
    {
        Slope.Of(call, asked.event_id);
        return new() { ranking = Slope.Ranking(call, (RankingRequestType)asked.rank_type) };
    }
}
