using BRIO;
using BRIO.Menu.Event;
using BRIO.Menu.Recording;

namespace LocalServer;

/// <summary>The campaigns that are on. The server goes by what it tells, so that players get what they read and pay what they see.</summary>
internal static class Campaigns
{
    private const int Quantity = 1; // what an effect raises

    /// <summary>All that a player hears of at home.</summary>
    public static Common.CampaignData At(World world) => Tell(world, Now(world).ToArray());

    /// <summary>Only what concerns one kind of lessons or recordings. Clients know these by their numbers alone, and those of other kinds have the same.</summary>
    public static Common.CampaignData At(World world, CampaignContentsType target) => Tell(world, Now(world).Where(now => now.Row.Target == target).ToArray());

    /// <summary>The rate by which campaigns raise something now, in thousandths.</summary>
    public static int RateOf(World world, CampaignKind kind, CampaignContentsType target) =>
        Now(world).Where(now => (now.Row.Kind, now.Row.Target) == (kind, target)).Select(static now => now.Row.Rate).FirstOrDefault(1000);

    public static bool IsOpen(World world, CampaignKind kind) => Now(world).Any(now => now.Row.Kind == kind);

    /// <summary>The stamina that a lesson costs now.</summary>
    public static int StaminaFor(World world, LessonStageMasterModel stage) => Reduce(world, TargetOf(stage), stage.LessonId % LessonPlay.OfEvents, stage.Stamina);

    /// <summary>The stamina that a recording costs now.</summary>
    public static int StaminaFor(World world, RecordingStageMasterModel stage) => Reduce(world, TargetOf(stage), stage.Id, Studio.Cost(stage));

    private static int Reduce(World world, CampaignContentsType target, int id, int cost) =>
        Array.Find(At(world, target).stamina_reduce_campaign_list, reduce => reduce.contents_id == id) is { } cheaper ? (int)MathF.Round(cheaper.stamina_rate / 1000f * cost) : cost;

    public static CampaignContentsType TargetOf(LessonStageMasterModel stage) =>
        LessonPlay.IsOfEvent(stage) ? CampaignContentsType.EventLesson : LessonPlay.IsTeachers(stage) ? CampaignContentsType.WeekLesson : CampaignContentsType.NormalLesson;

    public static CampaignContentsType TargetOf(RecordingStageMasterModel stage) => stage.RecordingType switch
    {
        RecordingType.Event => CampaignContentsType.EventRecording,
        RecordingType.GradeFes => CampaignContentsType.GradefesRecording,
        _ => CampaignContentsType.NormalRecording,
    };

    /// <summary>By how much it is easier now. Both sides must agree on that, or the player paid for something else than they read.</summary>
    public static float Agreed(int isExpected, int rate)
    {
        if (isExpected != 0 != rate > 0)
            throw new Refusal(NetworkResultCode.EventCampaignMismatch, "キャンペーンの内容がかわりました。\nもう一度お試しください。");
        return rate > 0 ? rate / 1000f : 1;
    }

    private static IEnumerable<(CampaignMasterModel Row, long EndAt)> Now(World world)
    {
        foreach (var row in world.Master.CampaignMasterAsset.ModelList)
            if (row.EventId != 0)
            {
                if (Array.Find(world.Events, round => round.Id == row.EventId && round.IsHeld(world)) is { } round)
                    yield return (row, round.EndAt);
            }
            else if (row.Weekdays.Contains(world.Weekday(0)))
                // Days that follow each other are one campaign.
                yield return (row, World.StartOf(world.Day + Enumerable.Range(1, 7).First(days => days == 7 || !row.Weekdays.Contains(world.Weekday(days)))));
    }

    private static Common.CampaignData Tell(World world, (CampaignMasterModel Row, long EndAt)[] now)
    {
        return new()
        {
            drop_campaign_list = [.. Of(CampaignKind.Coin, CampaignKind.TypePiece, CampaignKind.DropUp).GroupBy(static drop => (drop.Row.Target, drop.EndAt)).Select(static drops => new Common.DropCampaignData
            {
                end_at = drops.Key.EndAt, effect_list = [.. drops.Select(static drop => new Common.DropCampaignData.EffectData
                {
                    event_id = drop.Row.EventId, name = drop.Row.Name, description = drop.Row.Description, contents_type = (int)drop.Row.Target,
                    target_type = drop.Row.Kind - CampaignKind.Coin + 1, target_param = Quantity, value = drop.Row.Rate / 10,
                })],
            })],
            stamina_reduce_campaign_list = [.. from reduce in Of(CampaignKind.StaminaReduce)
                                               from id in Contents(world, reduce.Row.Target)
                                               select new Common.StaminaReduceCampaignData
                                               {
                                                   event_id = reduce.Row.EventId, name = reduce.Row.Name, description = reduce.Row.Description, type = (int)reduce.Row.Target,
                                                   contents_id = id, stamina_rate = reduce.Row.Rate, end_at = reduce.EndAt,
                                               }],
            week_lesson_open_campaign_list = [.. Of(CampaignKind.WeekLessonOpen).Select(static open => new Common.WeekLessonOpenCampaignData
            {
                event_id = open.Row.EventId, name = open.Row.Name, description = open.Row.Description, type = (int)open.Row.Target, end_at = open.EndAt,
            })],
            exp_campaign_list = [.. Of(CampaignKind.Exp).Select(static exp => new Common.ExpCampaignData
            {
                event_id = exp.Row.EventId, name = exp.Row.Name, description = exp.Row.Description, type = (int)exp.Row.Target, exp_rate = exp.Row.Rate / 100, end_at = exp.EndAt,
            })],
            training_campaign = Of(CampaignKind.Training).Select(static training => new Common.TrainingCampaignData
                { name = training.Row.Name, description = training.Row.Description, exp_rate = training.Row.Rate, end_at = training.EndAt }).FirstOrDefault(new Common.TrainingCampaignData()),
            skill_campaign = Of(CampaignKind.Skill).Select(static skill => new Common.SkillCampaignData
                { name = skill.Row.Name, description = skill.Row.Description, exp_rate = skill.Row.Rate, end_at = skill.EndAt }).FirstOrDefault(new Common.SkillCampaignData()),
        };

        IEnumerable<(CampaignMasterModel Row, long EndAt)> Of(params CampaignKind[] kinds) => now.Where(one => kinds.Contains(one.Row.Kind));
    }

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
