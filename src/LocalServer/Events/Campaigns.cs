using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Recording;

namespace LocalServer;

/// <summary>The campaigns that are on. The server goes by what it tells, so that players get what they read and pay what they see.</summary>
internal static class Campaigns
{
    private const int Quantity = 1; // what an effect raises
    private const int Week = 7;

    /// <summary>A campaign, and when it ends in Unix seconds.</summary>
    private sealed record Running(CampaignMasterModel Row, long EndAt);

    /// <summary>All campaigns, as a player hears of them at home.</summary>
    public static Common.CampaignData At(World world) => Tell(world, [.. Now(world)]);

    /// <summary>Only the campaigns for one kind of lessons or recordings. Clients know these by their numbers, which other kinds have too.</summary>
    public static Common.CampaignData At(World world, CampaignContentsType target) => Tell(world, [.. Now(world).Where(now => now.Row.Target == target)]);

    /// <summary>The rate by which campaigns raise something now, in thousandths.</summary>
    public static int RateOf(World world, CampaignKind kind, CampaignContentsType target) =>
        Now(world).Where(now => (now.Row.Kind, now.Row.Target) == (kind, target)).Select(static now => now.Row.Rate).FirstOrDefault(1000);

    public static bool IsOpen(World world, CampaignKind kind) => Now(world).Any(now => now.Row.Kind == kind);

    /// <summary>The stamina that a lesson costs now.</summary>
    public static int StaminaFor(World world, LessonStageMasterModel stage) =>
        Reduce(world, TargetOf(stage), stage.LessonId % LessonPlay.OfEvents, stage.Stamina);

    /// <summary>The stamina that a recording costs now.</summary>
    public static int StaminaFor(World world, RecordingStageMasterModel stage) => Reduce(world, TargetOf(stage), stage.Id, Studio.Cost(world, stage));

    private static int Reduce(World world, CampaignContentsType target, int id, int cost)
    {
        var cheaper = Array.Find(At(world, target).stamina_reduce_campaign_list, reduce => reduce.contents_id == id);
        return cheaper is null ? cost : (int)MathF.Round(cheaper.stamina_rate / 1000f * cost);
    }

    public static CampaignContentsType TargetOf(LessonStageMasterModel stage) => LessonPlay.TypeOf(stage) switch
    {
        LessonType.Event => CampaignContentsType.EventLesson,
        LessonType.Week => CampaignContentsType.WeekLesson,
        _ => CampaignContentsType.NormalLesson,
    };

    public static CampaignContentsType TargetOf(RecordingStageMasterModel stage) => stage.RecordingType switch
    {
        RecordingType.Event => CampaignContentsType.EventRecording,
        RecordingType.GradeFes => CampaignContentsType.GradefesRecording,
        _ => CampaignContentsType.NormalRecording,
    };

    /// <summary>
    /// The factor of a campaign for trainings, 1 without any. Both sides must agree on that, or the player paid for something else
    /// than they read.
    /// </summary>
    public static float Agreed(int isExpected, int rate)
    {
        if (isExpected != 0 != rate > 0)
            throw new Refusal(NetworkResultCode.EventCampaignMismatch, "キャンペーンの内容がかわりました。\nもう一度お試しください。");
        return rate > 0 ? rate / 1000f : 1;
    }

    private static IEnumerable<Running> Now(World world)
    {
        foreach (var row in world.Master.CampaignMasterAsset.ModelList)
            if (row.EventId == 0)
            {
                if (IsOn(row, days: 0))
                    yield return new(row, World.StartOf(world.Day + DaysLeft(row)));
            }
            else if (Array.Find(world.Events, round => round.Id == row.EventId && round.IsHeld(world)) is { } round)
                yield return new(row, round.EndAt);

        bool IsOn(CampaignMasterModel row, int days) => row.Weekdays.Contains(world.Weekday(days));

        // Days that follow each other are one campaign.
        int DaysLeft(CampaignMasterModel row) => Enumerable.Range(1, Week).First(days => days == Week || !IsOn(row, days));
    }

    private static Common.CampaignData Tell(World world, Running[] now) => new()
    {
        drop_campaign_list =
        [
            .. from drop in now
               where drop.Row.Kind is CampaignKind.Coin or CampaignKind.TypePiece or CampaignKind.DropUp
               group Tell(drop.Row) by (drop.Row.Target, drop.EndAt) into drops
               select new Common.DropCampaignData { end_at = drops.Key.EndAt, effect_list = [.. drops] },
        ],
        stamina_reduce_campaign_list =
        [
            .. from reduce in now
               where reduce.Row.Kind == CampaignKind.StaminaReduce
               from id in Contents(world, reduce.Row.Target)
               select new Common.StaminaReduceCampaignData
               {
                   event_id = reduce.Row.EventId, name = reduce.Row.Name, description = reduce.Row.Description, type = (int)reduce.Row.Target,
                   contents_id = id, stamina_rate = reduce.Row.Rate, end_at = reduce.EndAt,
               },
        ],
        week_lesson_open_campaign_list =
        [
            .. from open in now
               where open.Row.Kind == CampaignKind.WeekLessonOpen
               select new Common.WeekLessonOpenCampaignData
               {
                   event_id = open.Row.EventId, name = open.Row.Name, description = open.Row.Description, type = (int)open.Row.Target, end_at = open.EndAt,
               },
        ],
        exp_campaign_list =
        [
            .. from exp in now
               where exp.Row.Kind == CampaignKind.Exp
               select new Common.ExpCampaignData
               {
                   event_id = exp.Row.EventId, name = exp.Row.Name, description = exp.Row.Description, type = (int)exp.Row.Target,
                   exp_rate = exp.Row.Rate / 100, end_at = exp.EndAt,
               },
        ],
        training_campaign = Array.Find(now, static one => one.Row.Kind == CampaignKind.Training) is { } training
            ? new() { name = training.Row.Name, description = training.Row.Description, exp_rate = training.Row.Rate, end_at = training.EndAt } : new(),
        skill_campaign = Array.Find(now, static one => one.Row.Kind == CampaignKind.Skill) is { } skill
            ? new() { name = skill.Row.Name, description = skill.Row.Description, exp_rate = skill.Row.Rate, end_at = skill.EndAt } : new(),
    };

    private static Common.DropCampaignData.EffectData Tell(CampaignMasterModel drop) => new()
    {
        event_id = drop.EventId, name = drop.Name, description = drop.Description, contents_type = (int)drop.Target,
        target_type = drop.Kind - CampaignKind.Coin + 1, target_param = Quantity, value = drop.Rate / 10,
    };

    /// <summary>The lessons or recordings of a kind, by their numbers.</summary>
    private static IEnumerable<int> Contents(World world, CampaignContentsType target) => target switch
    {
        CampaignContentsType.NormalLesson or CampaignContentsType.WeekLesson =>
            world.Master.LessonStageMasterAsset.ModelList.Where(stage => TargetOf(stage) == target).Select(static stage => stage.LessonId).Distinct(),
        CampaignContentsType.NormalRecording => world.Master.RecordingMasterAsset.ModelList.Select(static row => row.Id),
        CampaignContentsType.GradefesRecording => [Season.Now(world).Stage(world.Master).Id],
        CampaignContentsType.EventLesson or CampaignContentsType.EventRecording => world.Events.Select(static round => round.Id),
        _ => [],
    };
}
