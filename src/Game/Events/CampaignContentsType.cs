/*
 * Answers straight from the server's campaign data, without building a CampaignModel, whether
 * something runs for a kind of content. CheckActive joins HasDrop and HasMore with its own tests
 * for stamina, skill and training. The lists must not be null, since Array.Exists throws on null.
 */
namespace BRIO.Menu.Event;

/// <summary>What a campaign makes easier.</summary>
public enum CampaignContentsType { Invalid, NormalLesson, WeekLesson, EventLesson, NormalRecording, EventRecording, GradefesRecording, Training, Skill }

public static class CampaignExtension
{
    /// <summary>Whether any campaign for it is running.</summary>
    public static bool CheckActive(this Api.Common.CampaignData campaign, CampaignContentsType type)
    {
        // Read once, so that all tests judge the same moment.
        var now = TimeManager.Instance.GetCurrentTime();
        // Skill and training run through their last second, the others don't: with now and end_at
        // both 100, a stamina campaign is over while a training campaign still runs. An empty name
        // means that there is no such campaign.
        return campaign.HasDrop(type, now)
            || Array.Exists(campaign.stamina_reduce_campaign_list, reduce => reduce.type == (int)type && reduce.end_at > now)
            || campaign.HasMore(type, now)
            || type == CampaignContentsType.Skill && campaign.skill_campaign is { name.Length: > 0 } skill && skill.end_at >= now
            || type == CampaignContentsType.Training && campaign.training_campaign is { name.Length: > 0 } training && training.end_at >= now;
    }

    /// <summary>More falls there.</summary>
    public static bool HasDrop(this Api.Common.CampaignData campaign, CampaignContentsType type, long now) =>
        Array.Exists(campaign.drop_campaign_list, drop => drop.end_at > now && Array.Exists(drop.effect_list, effect => effect.contents_type == (int)type));

    /// <summary>It is open every day, or teaches more. What teaches more may do so for ever.</summary>
    public static bool HasMore(this Api.Common.CampaignData campaign, CampaignContentsType type, long now) =>
        Array.Exists(campaign.week_lesson_open_campaign_list, open => open.type == (int)type && open.end_at > now)
        || Array.Exists(campaign.exp_campaign_list, exp => exp.type == (int)type && (exp.end_at == 0 || exp.end_at > now));
}
