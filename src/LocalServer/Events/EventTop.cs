using BRIO;

namespace LocalServer;

internal sealed class EventEventList() : Handler("event/event_list")
{
    public override Api.EventEventList.Answer Answer(Call call)
    {
        var (book, library) = (Fair.BookOf(call), new Library(call).Events);
        var answer = new Api.EventEventList.Answer
        {
            event_list = Array.ConvertAll(call.World.HeldEvents, row => Events.Fill(new Api.EventEventList.Answer.EventData
            {
                is_new = !book.seen.Contains(row.Id), is_scenario_read = library.FirstOrDefault(story => story.Chapter == row.Id) is { } first ? first.Story.is_unread ? 0 : 1 : 2,
            }, call.World, row)),
        };
        book.seen = [.. call.World.HeldEvents.Select(static row => row.Id)];
        return answer;
    }
}

internal sealed class EventTop() : Handler("event/top")
{
    private const int ExchangeOfEvents = 5;

    public override Api.EventTop.Answer Answer(Call call)
    {
        var (fair, world) = (Fair.Of(call), call.World);
        fair.Reach();
        var stories = new Library(call).Events;
        return new()
        {
            event_info = Events.Info(world, fair.Row), product_id = fair.Row.Id, total_point = fair.Points, rank = fair.IsRanking ? FairRanking.PlaceOf(call, fair) : 0,
            ticket = fair.Own(ItemType.EventRecordingTicket, fair.Row.Id),
            scout_coin = fair.IsRanking ? new() : fair.Own(ItemType.EventGachaCoin, 1), exchange = fair.IsRanking ? fair.Own(ItemType.EventExchangePoint, 1) : new(),
            exchange_id = ExchangeOfEvents,
            achieve_reward_list = Array.ConvertAll(FairTable.Rewards, reward => new Api.EventTop.Answer.AchieveRewardData
            {
                achieve_point = reward.Points, item = reward.Item, is_completed = reward.Points <= fair.Points,
            }),
            rank_reward_list = fair.IsRanking ? FairRanking.Bands(call, fair) : [],
            story_info_list =
            [
                .. from story in fair.Stories
                   join told in stories on story equals told.Row
                   select new Api.EventTop.Answer.StoryInfoData { achieve_point = story.UnlockPoint, story_id = story.Id, story = told.Story },
            ],
            manual = Manuals.Of(world, fair.IsRanking ? ManualId.EventRanking : ManualId.EventMarathon, 2),
            scout_banner = fair.IsRanking ? new() : Pictures.Banner(world, $"event_{fair.Row.Id}", LinkType.Gacha, $"{GachaTable.All[0].Id}"),
            is_unlock_recording = fair.Part.is_recording_open, is_add_recording = fair.HasAddedRecording, campaign = Campaigns.At(world), mission = new Missions(call).Of(fair.Row.Id),
        };
    }
}
