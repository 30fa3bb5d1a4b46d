/*
 * Lists, describes and plays the recordings of an event, and turns the outcome into points, coins
 * and rewards. A recording is played out within the start request, so its answer already holds the
 * result. EventRecordingStart takes the tickets, lets RecordingStart.Record play, has Earn credit
 * the player and Tell report the new state, and then opens or closes the added recording. The
 * normal recording can open the added one, which is listed only while it is open.
 */
using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>The recordings of an event, which bring its points.</summary>
internal sealed class EventRecordingSelectList() : Handler("event/recording_select_list")
{
    public override Api.EventRecordingSelectList.Answer Answer(Call call)
    {
        var fair = Fair.ToPlay(call);
        return new()
        {
            recording_list = fair.HasAddedRecording ? [Tell(EventRecordingType.Normal), Tell(EventRecordingType.Add)] : [Tell(EventRecordingType.Normal)],
            campaign = Campaigns.At(call.World, CampaignContentsType.EventRecording), boost = Studio.BoostsFor(call),
        };

        // Only the added recording has an end of its own; the normal one is told with 0.
        Api.EventRecordingSelectList.Answer.RecordingData Tell(EventRecordingType type) => new()
        {
            recording_product = Studio.ProductOfEvent(call, fair.Row.Id, type), recording_type = (int)type,
            end_at = type == EventRecordingType.Add ? fair.Part.added_until : 0,
        };
    }
}

internal sealed class EventRecordingDetail() : Handler("event/recording_detail")
{
    public override Api.EventRecordingDetail.Answer Answer(Call call)
    {
        var stage = Studio.StageOfEvent(call);
        // These are the tickets for a single rate; the start multiplies them by the chosen boost.
        return new() { cost = Studio.Cost(call.World, stage), ticket_consume = call.World.Master.EventRule(stage.EventId).Tickets };
    }
}

internal sealed class EventRecordingGuestList() : Handler("event/recording_guest_list")
{
    public override Api.EventRecordingGuestList.Answer Answer(Call call) => new() { guest_list = RecordingGuestList.For(call, Studio.StageOfEvent(call)) };
}

internal sealed class EventRecordingSuccessList() : Handler("event/recording_success_list")
{
    public override Api.EventRecordingSuccessList.Answer Answer(Call call) =>
        new() { success_list = Colleagues.Successes(call.World.Master, Studio.StageOfEvent(call)) };
}

internal sealed class EventRecordingStart() : Handler("event/recording_start")
{
    public override Api.EventRecordingStart.Answer Answer(Call call)
    {
        var fair = Fair.ToPlay(call);
        var stage = Studio.StageOfEvent(call);
        var isAdded = stage.StageEventType == EventRecordingType.Add;
        // Without a boost the rate is 1. The same number multiplies the tickets taken and the base
        // points, so that price and gain stay in step.
        var times = Studio.BoostOf(call, stage)?.rate ?? 1;
        var ticket = call.Account.Get<Purse>().Take(ItemType.EventRecordingTicket, fair.Row.Id, times * fair.Rule.Tickets);
        // The company comes out of the recording because its cast decides the bonus rates in Earn.
        var recording = RecordingStart.Record(call, stage, out var company);
        var rank = recording.start.result_log.clear_rank;
        var (result, coins) = Earn(call, fair, company, times, stage.Level, rank);
        result.ticket = ticket;
        // AddRecording changes the player's part, so the order of the conditions matters: it is
        // called only after a normal recording with the best rank. An added recording can't open
        // another.
        result.is_add_recording = !isAdded && rank == Studio.BestRank && fair.AddRecording();
        // Playing the added recording uses it up, whatever the rank.
        if (isAdded)
            fair.Part.added_until = 0;
        // Of coins for boxes the client hears with the points. What can be exchanged is found like anything else.
        if (fair.IsRanking)
            recording.start.result_info.reward_list = [.. recording.start.result_info.reward_list, Some(fair.Coin, 1, coins)];
        return new()
        {
            start = recording.start, unlock_showing_info = recording.unlock_showing_info, point_result = result,
            add_recording_product = result.is_add_recording ? Studio.ProductOfEvent(call, fair.Row.Id, EventRecordingType.Add) : new(),
        };
    }

    /// <summary>Gives points and coins for a recording, and all that the points bring.</summary>
    private static (CommonEvent.PointResultData Result, int Coins) Earn(Call call, Fair fair, Company company, int times, LevelType level, int rank)
    {
        // The points from before are kept here, as AddPoints changes them and Tell needs both ends
        // to find newly opened stories.
        var (rule, rates, before) = (fair.Rule, fair.RatesOf(company), fair.Points);
        // Each bonus works on the result of the one before. With 2 times 100 points, a level rate
        // of 100 two levels above Beginner, a rank rate of 50 at rank 3 and a cast rate of 200,
        // the points go 200, 240, 276, 331. At 10 points a coin that is 33 coins, and a coin rate
        // of 100 makes 36.
        var byLevel = Raise(times * rule.Points, rule.LevelRate * (level - LevelType.Beginner));
        var byRank = Raise(byLevel.after_point, rule.RankRate * rank);
        var byCast = Raise(byRank.after_point, rates.Points);
        var coins = Raise(byCast.after_point / rule.PointsForCoin, rates.Coins).after_point;
        call.Account.Get<Purse>().Change((int)fair.Coin, 1, coins);
        var rewards = fair.AddPoints(byCast.after_point);
        // Has to follow AddPoints, or the totals would be old and no story would count as opened.
        var result = Tell(call, fair, before);
        (result.get_point, result.result_bonus_point, result.proper_bonus_point, result.get_reward_list) = (byLevel, byRank, byCast, rewards);
        return (result, coins);

        // Rates are in thousandths, and the division drops the fraction. It comes after the
        // multiplication to lose less, so the product has to fit an int: at a rate of 500, points
        // may reach about 1.43 million.
        static CommonEvent.BonusData Raise(int points, int rate) => new() { before_point = points, after_point = points * (1000 + rate) / 1000, rate = rate };
    }

    /// <summary>Tells how far the player is now, and which stories the last points have opened.</summary>
    private static CommonEvent.PointResultData Tell(Call call, Fair fair, int before)
    {
        var now = fair.Points;
        // Stories whose asset is absent are left out here, and so from the counts, the next story
        // and the unlocked list alike.
        var stories = fair.Stories.Where(story => Content.Has(call.World, story.Address.AssetPath)).ToArray();
        // Finds the nearest reward only if the rows come in rising order of points. After the last
        // one it is null, told as 0 points and an empty item.
        var next = Array.Find(call.World.Master.PointRewards(fair.Row.Id), reward => reward.Point > now);
        // A story is newly opened when its points lie above the old total and not above the new
        // one: going from 900 to 1200 opens those at 1000 and 1200, but not one at 900. When none
        // is left to open, DefaultIfEmpty makes the distance to the next story 0 where Min alone
        // would throw.
        return new()
        {
            total_point = now, next_reward_point = next is null ? 0 : next.Point - now, next_reward_item = next?.Reward.Item ?? new(),
            next_story_point = stories.Where(story => story.UnlockPoint > now).Select(story => story.UnlockPoint - now).DefaultIfEmpty().Min(),
            now_story_count = stories.Count(story => story.UnlockPoint <= now), max_story_count = stories.Length,
            unlock_story_list =
            [
                .. from story in stories
                   where story.UnlockPoint > before && story.UnlockPoint <= now
                   select new CommonEvent.PointResultData.UnlockStoryData { id = story.Id, story_id = story.ScenarioId },
            ],
            scout_coin = call.Account.Get<Purse>().Find(ItemType.EventGachaCoin, 1),
        };
    }
}
