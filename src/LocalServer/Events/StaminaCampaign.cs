using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>Rewards players for the stamina that they spend while it runs.</summary>
internal static class StaminaCampaign
{
    /// <summary>Counts what was spent, and puts into the box what that has earned.</summary>
    public static void Count(Call call, StaminaKind kind, int spent)
    {
        if (Find(call.World, kind) is not { } round)
            return;
        var part = Fair.PartOf(call, round);
        part.spent += spent;
        foreach (var reward in call.World.Master.PointRewards(round.Id).Where(reward => reward.Point > part.reached && reward.Point <= part.spent))
            call.Account.Get<PresentBox>().Put(reward.Reward.Item, $"「{round.Row.Name}」{(kind == StaminaKind.Lesson ? "LP" : "RP")}を{reward.Point:#,0}使ったごほうび", call.World.Time);
        part.reached = part.spent;
    }

    /// <summary>Tells after a lesson or a recording how far the player is. Each reward is told once.</summary>
    public static Common.StaminaCampaignData Tell(Call call, StaminaKind kind)
    {
        if (Find(call.World, kind) is not { } round)
            return new();
        var (part, rewards) = (Fair.PartOf(call, round), call.World.Master.PointRewards(round.Id));
        var news = rewards.Where(reward => reward.Point > part.told && reward.Point <= part.spent).Select(static reward => reward.Reward.Item).ToArray();
        part.told = part.spent;
        return new()
        {
            stamina_campaign_total_point = part.spent, stamina_campaign_item_list = news,
            next_stamina_campaign = Array.Find(rewards, reward => reward.Point > part.spent) is { } next
                ? new() { stamina_campaign_point = next.Point - part.spent, stamina_campaign_item = next.Reward.Item } : new(),
        };
    }

    private static Round? Find(World world, StaminaKind kind) =>
        Array.Find(world.Events, round => round.Row.EventType == EventType.StaminaCampaign && round.Row.Stamina == (StaminaType)kind && round.IsHeld(world));
}

internal sealed class EventCampaignTop() : Handler<Api.EventCampaignTop.RequestBody>("event/campaign_top")
{
    protected override Api.EventCampaignTop.Answer Answer(Call call, Api.EventCampaignTop.RequestBody asked)
    {
        var round = Calendar.Find(call, asked.event_id, EventType.StaminaCampaign);
        return new()
        {
            banner = Pictures.Banner(call.World, $"event_{round.Id}"), stamina_type = (int)round.Row.Stamina, total_point = Fair.PartOf(call, round).spent, end_at = round.EndAt,
            reward_list = Array.ConvertAll(call.World.Master.PointRewards(round.Id), static reward => new Api.EventCampaignTop.Answer.RewardData { point = reward.Point, reward = reward.Reward.Item }),
        };
    }
}
