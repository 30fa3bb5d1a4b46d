/*
 * Answers two requests: the list of events on show, and the page of one event of points. The list
 * reads the player's part in each event and marks it as seen. The page goes through Fair, which
 * refuses an event that it cannot find, and hands out what is owed before it reads the figures.
 * Both take shared event data from Events.
 */
using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

internal sealed class EventEventList() : Handler("event/event_list")
{
    private const int Unread = 0, Read = 1, None = 2; // the first story of an event

    public override Api.EventEventList.Answer Answer(Call call)
    {
        var stories = new Library(call).Events;
        return new() { event_list = [.. call.World.Events.Where(static round => round.IsListed).Select(Tell)] };

        Api.EventEventList.Answer.EventData Tell(Round round)
        {
            // An event without a story under its id in the library is told as None, neither read
            // nor unread.
            var (part, opening) = (Fair.PartOf(call, round), Array.Find(stories, story => story.Chapter == round.Id));
            var told = new Api.EventEventList.Answer.EventData
            {
                is_new = !part.is_seen, is_scenario_read = opening is null ? None : opening.Story.is_unread ? Unread : Read,
            };
            // Set only after is_new was read, so the first list shows the event as new and later
            // ones do not.
            part.is_seen = true;
            return Events.Fill(told, call.World, round);
        }
    }
}

internal sealed class EventTop() : Handler("event/top")
{
    public override Api.EventTop.Answer Answer(Call call)
    {
        var (fair, world) = (Fair.Of(call), call.World);
        // Has to come first: it opens the stories that the points have reached, and the library
        // below is made after that.
        fair.Reach();
        var (held, stories) = (fair.Row.Id, new Library(call).Events);
        // With 3,450 points, a reward at 3,450 is completed and one at 3,451 is not, the same
        // bound by which Reach gives them. Stories that the library lacks drop out in the join.
        return new()
        {
            event_info = Events.Info(world, fair.Round), product_id = fair.Row.ProductId, total_point = fair.Points,
            rank = fair.IsRanking ? FairRanking.PlaceOf(call, fair.Round) : 0,
            rank_reward_list = fair.IsRanking ? FairRanking.Bands(call, fair.Round) : [],
            ticket = fair.Own(ItemType.EventRecordingTicket, held), scout_coin = fair.HasBoxes ? fair.Own(ItemType.EventGachaCoin, 1) : new(),
            exchange = fair.HasExchange ? fair.Own(ItemType.EventExchangePoint, 1) : new(),
            exchange_id = world.Master.CounterFor(ItemType.EventExchangePoint).Id,
            achieve_reward_list = Array.ConvertAll(world.Master.PointRewards(held), reward => new Api.EventTop.Answer.AchieveRewardData
            {
                achieve_point = reward.Point, item = reward.Reward.Item, is_completed = reward.Point <= fair.Points,
            }),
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
            scout_banner = fair.IsRanking ? new() : Pictures.Banner(world, $"event_{held}", LinkType.Gacha, $"{world.Master.Gachas()[0].Id}"),
            is_unlock_recording = fair.Part.is_recording_open, is_add_recording = fair.HasAddedRecording,
            campaign = Campaigns.At(world), mission = new Missions(call).Of(held),
        };
    }
}
