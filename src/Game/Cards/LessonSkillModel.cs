/*
 * Gives a lesson skill its level, rate and texts from master data. Both public constructors run
 * the private one first, because MaxLevel depends on the level table that the base loads. Each
 * description fills Master.Description with the trigger rate first and then one value per effect,
 * so its placeholders must keep that order.
 */
namespace BRIO;

/// <summary>A card's skill in lessons.</summary>
public sealed class LessonSkillModel : SkillModelBase
{
    private LessonSkillModel(int id, LessonSkillMasterModel master) : base(id, master.ExpTableId) => Master = master;

    public LessonSkillModel(int id, Api.Common.CardData.LessonActorSkillData data) : this(id, MasterModelManager.Instance.GetLessonSkill(id)!) =>
        (Level, LimitLevel) = (data.level, data.limit);

    /// <summary>The skill of a preview.</summary>
    public LessonSkillModel(int id, bool isMax) : this(id, MasterModelManager.Instance.GetLessonSkill(id)!) =>
        (Level, LimitLevel) = (isMax ? MaxLevel : 1, MaxLevel);

    public LessonSkillMasterModel Master { get; }

    /// <summary>The rate at which the skill fires, in thousandths.</summary>
    public int TriggerRate => Master.GetTriggerRate(Level);

    public override SkillType Type => SkillType.Lesson;
    public override string Name => Master.Name;
    /// <summary>
    /// Clamping lets a locked skill, at level 0, show the numbers of level 1.
    /// </summary>
    public override string Description => GetDescription(Clamped(Level));
    public override string NextLevelDescription => GetNextDescription(Level);
    public override ResourceCommand<Sprite> IconResourceCmd => new(ResourceType.LessonSkill, Master.IconId);

    /// <summary>
    /// Turns thousandths into per cent: 125 becomes 12.5.
    /// </summary>
    public string GetTriggerRateString(int level, bool isColorChange) => SkillRate.Wrap($"{Master.GetTriggerRate(level) / 10f}", isColorChange);

    /// <summary>
    /// Uses the level as given, so callers keep it within 1 and MaxLevel.
    /// </summary>
    public string GetDescription(int level) => string.Format(Master.Description,
        [GetTriggerRateString(level, true), .. Master.EffectList.Select(effect => effect.GetEffectRateString(level, true))]);

    public string GetNextDescription(int level)
    {
        // At MaxLevel both are equal, so no number is painted. Level 0 gives 1 and 1, with the
        // same result.
        var (now, next) = (Clamped(level), Clamped(level + 1));
        return string.Format(Master.Description,
        [
            Next(GetTriggerRateString, Master.GetTriggerRate(now) == Master.GetTriggerRate(next), next),
            .. Master.EffectList.Select(effect => Next(effect.GetEffectRateString, effect.GetEffectRate(now) == effect.GetEffectRate(next), next)),
        ]);
    }
}
