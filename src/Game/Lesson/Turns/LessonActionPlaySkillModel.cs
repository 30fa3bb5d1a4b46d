namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>An effect of a card's skill while it lasts.</summary>
/// <param name="SkillId">The skill.</param>
/// <param name="SkillName">Its name.</param>
/// <param name="UniqueId">The card that it belongs to.</param>
/// <param name="SkillLevel">The skill's level.</param>
/// <param name="MasterModel">The effect.</param>
/// <param name="TurnCount">Turns that it lasts, this one included.</param>
public sealed record LessonActionPlaySkillModel(
    int SkillId, string SkillName, long UniqueId, int SkillLevel, LessonSkillEffectMasterModel MasterModel, int TurnCount)
{
    public int EffectRate => MasterModel.GetEffectRate(SkillLevel);

    public bool Reaches(LessonActionCardModel card) => card.IsMine && MasterModel.TargetType switch
    {
        TargetType.Self => UniqueId == card.BaseCardModel.Id,
        TargetType.All => true,
        TargetType.UnitId => card.BaseCardModel.HeroineMaster.UnitId == MasterModel.TargetParam,
        TargetType.HeroineId => card.HeroineId == MasterModel.TargetParam,
        _ => false,
    };
}
