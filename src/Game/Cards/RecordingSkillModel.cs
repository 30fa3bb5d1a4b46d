/*
 * Gives a recording skill its level, rate and texts from master data, and knows which limit break
 * unlocks it. The constructors share a private one that loads the master and level table before
 * any level is set. A preview starts at MaxLevel or, if not maximal, at 1, or at 0 and so locked
 * when a limit break is needed.
 */
namespace BRIO;

/// <summary>A card's skill in recordings.</summary>
public sealed class RecordingSkillModel : SkillModelBase
{
    /// <summary>
    /// A negative number is stored as 0, so the test for 0 covers it as well.
    /// </summary>
    private RecordingSkillModel(int id, RecordingSkillMasterModel master, int unlockOverlimit) : base(id, master.ExpTableId) =>
        (Master, UnlockOverlimit) = (master, Math.Max(0, unlockOverlimit));

    public RecordingSkillModel(int id, Api.Common.CardData.ActorSkillData data, int unlockOverlimit)
        : this(id, MasterModelManager.Instance.GetRecordingSkill(id)!, unlockOverlimit) => (Level, LimitLevel) = (data.level, data.limit_level);

    /// <summary>The skill of a preview.</summary>
    public RecordingSkillModel(int id, bool isMax, int unlockOverlimit) : this(id, MasterModelManager.Instance.GetRecordingSkill(id)!, unlockOverlimit) =>
        (Level, LimitLevel) = (isMax ? MaxLevel : UnlockOverlimit == 0 ? 1 : 0, MaxLevel);

    public RecordingSkillMasterModel Master { get; }

    /// <summary>The limit break that unlocks it; 0 if it needs none.</summary>
    public int UnlockOverlimit { get; }

    /// <summary>The rate at which the skill fires, in thousandths.</summary>
    public int TriggerRate => Master.GetTriggerRate(Level);

    public override SkillType Type => SkillType.Recording;
    public override string Name => Master.Name;
    public override string Description => Master.GetDescription(Level);
    public override string NextLevelDescription => GetNextDescription(Level);
    public override string LockMessage => $"限界突破{UnlockOverlimit}回目で解放";
    public override ResourceCommand<Sprite> IconResourceCmd => new(ResourceType.RecordingSkill, Master.IconId);

    public string GetNextDescription(int level)
    {
        // Clamping makes both levels 1 for a locked skill and both MaxLevel at the top, so nothing
        // is painted as a change.
        var (now, next) = (Clamped(level), Clamped(level + 1));
        // The order must match the placeholders: trigger rate, then the rates of all effects, then
        // all their options. With two effects, {1} and {2} are rates, {3} and {4} options. Options
        // are compared as text, with the same colour flag on both sides so that only their content
        // can differ.
        return string.Format(Master.Description,
        [
            Next(Master.GetTriggerRateString, Master.GetTriggerRate(now) == Master.GetTriggerRate(next), next),
            .. Master.EffectList.Select(effect => Next(effect.GetEffectRateString, effect.GetEffectRate(now) == effect.GetEffectRate(next), next)),
            .. Master.EffectList.Select(effect => Next(effect.GetOptionEffectRateString,
                effect.GetOptionEffectRateString(now, true) == effect.GetOptionEffectRateString(next, true), next)),
        ]);
    }
}
