/*
 * Pairs a bonds skill's id and level with its master row and works out the effect on each read, so
 * a level set later counts at once.
 */
namespace BRIO;

/// <summary>Raises a parameter of all the player's cards of a heroine.</summary>
public sealed class BondsSkillModel(Api.Player.Answer.HeroineData.BondsSkillData data)
{
    public int Id { get; private set; } = data.id;
    public int Level { get; private set; } = data.level;
    public HeroineBondsSkillMasterModel Master { get; } = MasterModelManager.Instance.GetHeroineBondsSkill(data.id)!;

    public bool IsLevelMax => Level == Master.MaxLevel;
    public AttributeType AttributeType => (AttributeType)Master.EffectId;
    /// <summary>
    /// Linear in the level: a rate of 20 gives 60 at level 3. CardModel adds it to the parameter
    /// that AttributeType picks.
    /// </summary>
    public int EffectValue => Master.InitialEffectRate * Level;

    public void SetData(Api.PortalSkillUpdate.Answer.UpdateSkillData data) => (Id, Level) = (data.id, data.level);
    public void SetLevel(int level) => Level = level;
}
