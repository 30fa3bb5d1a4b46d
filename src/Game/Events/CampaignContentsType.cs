namespace BRIO.Menu.Event;

/// <summary>What a campaign makes easier.</summary>
public enum CampaignContentsType { Invalid, NormalLesson, WeekLesson, EventLesson, NormalRecording, EventRecording, GradefesRecording, Training, Skill }

public static class CampaignExtension
{
    /// <summary>Whether any campaign for it is running.</summary>
    public static bool CheckActive(this Api.Common.CampaignData campaign, CampaignContentsType type)
    {
        return Array.Exists(campaign.drop_campaign_list, drop => IsRunning(drop.end_at) && Array.Exists(drop.effect_list, effect => effect.contents_type == (int)type))
            || Array.Exists(campaign.stamina_reduce_campaign_list, reduce => reduce.type == (int)type && IsRunning(reduce.end_at))
            || Array.Exists(campaign.week_lesson_open_campaign_list, open => open.type == (int)type && IsRunning(open.end_at))
            || Array.Exists(campaign.exp_campaign_list, exp => exp.type == (int)type && IsRunning(exp.end_at))
            || type == CampaignContentsType.Skill && campaign.skill_campaign is { name.Length: > 0 } skill && IsRunning(skill.end_at)
            || type == CampaignContentsType.Training && campaign.training_campaign is { name.Length: > 0 } training && IsRunning(training.end_at);

        static bool IsRunning(long endAt) => endAt > TimeManager.Instance.GetCurrentTime();
    }
}
