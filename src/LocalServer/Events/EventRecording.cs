using BRIO;

namespace LocalServer;

/// <summary>The recordings of an event, which bring its points.</summary>
internal sealed class EventRecordingSelectList() : Handler("event/recording_select_list")
{
    public override Api.EventRecordingSelectList.Answer Answer(Call call)
    {
        var fair = Fair.Of(call);
        return new()
        {
            recording_list = fair.HasAddedRecording ? [Tell(EventRecordingType.Normal), Tell(EventRecordingType.Add)] : [Tell(EventRecordingType.Normal)],
            campaign = Campaigns.At(call.World), boost = new() { prev_boost_id = Math.Max(1, call.Account.Get<RecordingBook>().boost_id), setting_list = Studio.Boosts },
        };

        Api.EventRecordingSelectList.Answer.RecordingData Tell(EventRecordingType type) => new()
        {
            recording_product = Studio.ProductOfEvent(call, fair, type), recording_type = (int)type, end_at = type == EventRecordingType.Add ? fair.Part.added_until : 0,
        };
    }
}

internal sealed class EventRecordingDetail() : Handler("event/recording_detail")
{
    public override Api.EventRecordingDetail.Answer Answer(Call call) => new() { cost = Studio.Cost(Studio.StageOfEvent(call, Fair.Of(call))), ticket_consume = FairTable.Tickets };
}

internal sealed class EventRecordingGuestList() : Handler("event/recording_guest_list")
{
    public override Api.EventRecordingGuestList.Answer Answer(Call call) => new() { guest_list = RecordingGuestList.For(call, Studio.StageOfEvent(call, Fair.Of(call))) };
}

internal sealed class EventRecordingSuccessList() : Handler("event/recording_success_list")
{
    public override Api.EventRecordingSuccessList.Answer Answer(Call call) => new() { success_list = Colleagues.Successes(call.World.Master, Studio.StageOfEvent(call, Fair.Of(call))) };
}

internal sealed class EventRecordingStart() : Handler("event/recording_start")
{
    private const int RankBonus = 250, StagePoints = 200; // the bonus in tenths of a per cent for each rank

    public override Api.EventRecordingStart.Answer Answer(Call call)
    {
        var fair = Fair.Of(call);
        var stage = Studio.StageOfEvent(call, fair);
        var isAdded = stage.StageEventType == EventRecordingType.Add;
        if (isAdded && !fair.HasAddedRecording)
            throw new Refusal((int)NetworkResultCode.EventNotOpenBonusRecording, "特別収録は終了しました");
        var times = Array.Find(Studio.Boosts, boost => boost.boost_id == call["boost_id"].GetInt32())?.rate ?? 1;
        var ticket = call.Account.Get<Purse>().Take(ItemType.EventRecordingTicket, fair.Row.Id, times * FairTable.Tickets);
        var recording = RecordingStart.Record(call, stage);
        var rank = recording.start.result_log.clear_rank;
        var points = Earn(call, fair, times * StagePoints * (int)stage.Level, rank, ticket);
        points.is_add_recording = !isAdded && rank == Studio.BestRank && fair.AddRecording();
        if (isAdded)
            fair.Part.added_until = 0;
        return new() { start = recording.start, point_result = points };
    }

    private static CommonEvent.PointResultData Earn(Call call, Fair fair, int points, int rank, Common.ItemData ticket)
    {
        var (before, all) = (fair.Points, points * (1000 + RankBonus * rank) / 1000);
        var stories = fair.Stories.Where(story => Content.Has(call.World, story.Address.AssetPath)).ToArray();
        var rewards = fair.AddPoints(all);
        call.Account.Get<Purse>().Change((int)ItemType.EventGachaCoin, 1, all / 20);
        var (now, next) = (fair.Points, FairTable.Rewards.FirstOrDefault(reward => reward.Points > fair.Points));
        return new()
        {
            get_point = new() { before_point = points, after_point = points }, result_bonus_point = new() { before_point = points, after_point = all, rate = RankBonus * rank },
            proper_bonus_point = new() { before_point = all, after_point = all }, total_point = now,
            next_reward_point = next.Item is null ? 0 : next.Points - now, next_reward_item = next.Item ?? new(), get_reward_list = rewards,
            next_story_point = stories.Where(story => story.UnlockPoint > now).Select(story => story.UnlockPoint - now).DefaultIfEmpty().Min(),
            now_story_count = stories.Count(story => story.UnlockPoint <= now), max_story_count = stories.Length,
            unlock_story_list = [.. stories.Where(story => story.UnlockPoint > before && story.UnlockPoint <= now)
                .Select(static story => new CommonEvent.PointResultData.UnlockStoryData { id = story.Id, story_id = story.ScenarioId })],
            ticket = ticket, scout_coin = call.Account.Get<Purse>().Find(ItemType.EventGachaCoin, 1),
        };
    }
}
