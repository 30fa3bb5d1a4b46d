using BRIO;
using BRIO.Menu.Event;

namespace LocalServer;

/// <summary>Days on which something is easier: lessons of events on Tuesdays and Fridays, skills on Wednesdays, levels at the weekend.</summary>
internal static class Campaigns
{
    private const int Thursday = 4; // the first day of Unix time
    private const int TrainingRate = 1500, SkillRate = 1250, HalfPrice = 500;

    public static Common.CampaignData At(World world)
    {
        var endAt = (world.Day + 1) * 86400 - 9 * 3600;
        return (DayOfWeek)((world.Day + Thursday) % 7) switch
        {
            DayOfWeek.Tuesday or DayOfWeek.Friday => new()
            {
                stamina_reduce_campaign_list = [.. world.Events.Where(round => round is { IsFair: true, Row.EventType: not EventType.Scenarioless } && round.IsHeld(world)).Select(held => new Common.StaminaReduceCampaignData
                {
                    event_id = held.Id, name = "しこみの日", description = "イベントのレッスンが、半分のLPで受けられます。",
                    type = (int)CampaignContentsType.EventLesson, contents_id = held.Id, stamina_rate = HalfPrice, end_at = endAt,
                })],
            },
            DayOfWeek.Wednesday => new() { skill_campaign = new() { name = "早口ことばの水曜日", description = "スキルが上がりやすい日です。", exp_rate = SkillRate, end_at = endAt } },
            DayOfWeek.Saturday or DayOfWeek.Sunday => new() { training_campaign = new() { name = "週末こっそり自主練", description = "自主練の経験値が増える日です。", exp_rate = TrainingRate, end_at = endAt } },
            _ => new(),
        };
    }

    /// <summary>What a lesson costs today.</summary>
    public static int StaminaFor(World world, LessonStageMasterModel stage) =>
        Array.Find(At(world).stamina_reduce_campaign_list, reduce => reduce.contents_id + LessonPlay.OfEvents == stage.LessonId) is { } cheaper
            ? (int)MathF.Round(cheaper.stamina_rate / 1000f * stage.Stamina) : stage.Stamina;

    /// <summary>By how much it is easier now. Both sides must agree on that, or the player paid for something else than they read.</summary>
    public static float Agreed(Call call, int rate)
    {
        if (call["is_campaign"].GetInt32() != 0 != rate > 0)
            throw new Refusal((int)Quill.Network.NetworkResultCode.EventCampaignMismatch, "キャンペーンの内容がかわりました。\nもういちどおためしください。");
        return rate > 0 ? rate / 1000f : 1;
    }
}
