using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

internal sealed class EventEventList() : Handler("event/event_list")
{
    public override Api.EventEventList.Answer Answer(Call call)
    {
        var library = new Library(call).Events;
        return new()
        {
            event_list = Array.ConvertAll(Array.FindAll(call.World.Events, static round => round.IsListed), round =>
            {
                var part = Fair.PartOf(call, round);
                var told = Events.Fill(new Api.EventEventList.Answer.EventData
                {
                    is_new = !part.is_seen, is_scenario_read = library.FirstOrDefault(story => story.Chapter == round.Id) is { } first ? first.Story.is_unread ? 0 : 1 : 2,
                }, call.World, round);
                part.is_seen = true;
                return told;
            }),
        };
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
            event_info = Events.Info(world, fair.Round), product_id = fair.Row.ProductId, total_point = fair.Points, rank = fair.IsRanking ? FairRanking.PlaceOf(call, fair.Round) : 0,
            ticket = fair.Own(ItemType.EventRecordingTicket, fair.Row.Id),
            scout_coin = fair.HasBoxes ? fair.Own(ItemType.EventGachaCoin, 1) : new(), exchange = fair.HasExchange ? fair.Own(ItemType.EventExchangePoint, 1) : new(),
            exchange_id = ExchangeOfEvents,
            achieve_reward_list = Array.ConvertAll(world.Master.PointRewards(fair.Row.Id), reward => new Api.EventTop.Answer.AchieveRewardData
            {
                achieve_point = reward.Point, item = reward.Reward.Item, is_completed = reward.Point <= fair.Points,
            }),
            rank_reward_list = fair.IsRanking ? FairRanking.Bands(call, fair.Round) : [],
            story_info_list =
            [
                .. from story in fair.Stories
                   join told in stories on story equals told.Row
                   select new Api.EventTop.Answer.StoryInfoData { achieve_point = story.UnlockPoint, story_id = story.Id, story = told.Story },
            ],
            manual = fair.Row.EventType switch
            {
                EventType.Ranking => Manuals.Of(world, ManualId.EventRanking, 2),
                EventType.Scenarioless => Manuals.Of(world, ManualId.EventMarathon, 1, "lessons"),
                _ => Manuals.Of(world, ManualId.EventMarathon, 2),
            },
            scout_banner = fair.IsRanking ? new() : Pictures.Banner(world, $"event_{fair.Row.Id}", LinkType.Gacha, $"{call.World.Master.Gachas()[0].Id}"),
            is_unlock_recording = fair.Part.is_recording_open, is_add_recording = fair.HasAddedRecording, campaign = Campaigns.At(world), mission = new Missions(call).Of(fair.Row.Id),
        };
    }
}
