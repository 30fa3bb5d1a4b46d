/*
 * Counts the stamina that a player spends during a campaign, gives the rewards it earns and tells
 * of them. The player's part in the event holds the total and two marks: how far rewards were
 * given, and how far they were told. Count moves the first mark and Tell the second, so Count has
 * to run before Tell for fresh rewards to show.
 */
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
        var (part, name) = (Fair.PartOf(call, round), kind == StaminaKind.Lesson ? "LP" : "RP");
        part.spent += spent;
        // The lower bound is left out and the upper one is in: going from 90 to 130 gives a reward
        // at 100, and going on from 100 does not give it again.
        foreach (var reward in call.World.Master.PointRewards(round.Id).Between(part.reached, part.spent))
            call.Give(reward.Reward.Item, $"「{round.Row.Name}」{name}を{reward.Point:#,0}使ったごほうび");
        part.reached = part.spent;
    }

    /// <summary>Tells after a lesson or a recording how far the player is. Each reward is told once.</summary>
    public static Common.StaminaCampaignData Tell(Call call, StaminaKind kind)
    {
        if (Find(call.World, kind) is not { } round)
            return new();
        var (part, rewards) = (Fair.PartOf(call, round), call.World.Master.PointRewards(round.Id));
        // Takes the first row above the total, so the rows must rise by points for it to be the
        // nearest. At 130 spent with a row at 200, 70 are left.
        var (news, next) = (rewards.Between(part.told, part.spent), Array.Find(rewards, reward => reward.Point > part.spent));
        part.told = part.spent;
        return new()
        {
            stamina_campaign_total_point = part.spent, stamina_campaign_item_list = Array.ConvertAll(news, static reward => reward.Reward.Item),
            next_stamina_campaign = next is null ? new() : new() { stamina_campaign_point = next.Point - part.spent, stamina_campaign_item = next.Reward.Item },
        };
    }

    /// <summary>
    /// The cast needs both enums to number their kinds alike.
    /// </summary>
    private static Round? Find(World world, StaminaKind kind) =>
        Array.Find(world.Events, round => round.Row.EventType == EventType.StaminaCampaign && round.Row.Stamina == (StaminaType)kind && round.IsHeld(world));
}

internal sealed class EventCampaignTop() : Handler<Api.EventCampaignTop.RequestBody>("event/campaign_top")
{
    protected override Api.EventCampaignTop.Answer Answer(Call call, Api.EventCampaignTop.RequestBody asked)
    {
        var (world, round) = (call.World, Calendar.Find(call, asked.event_id, EventType.StaminaCampaign));
        // Leaves the told mark alone, so opening this page takes no news from Tell.
        return new()
        {
            banner = Pictures.Banner(world, $"event_{round.Id}"), stamina_type = (int)round.Row.Stamina,
            total_point = Fair.PartOf(call, round).spent, end_at = round.EndAt,
            reward_list = Array.ConvertAll(world.Master.PointRewards(round.Id), static reward => new Api.EventCampaignTop.Answer.RewardData
            {
                point = reward.Point, reward = reward.Reward.Item,
            }),
        };
    }
}
