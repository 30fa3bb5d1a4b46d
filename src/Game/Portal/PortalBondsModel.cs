namespace BRIO.Menu.Portal;

/// <summary>
/// The bonds with a heroine: experience and its level, points to be ranked by, and skills to spend on. Most questions can be
/// asked about a gift that is still in the player's hands.
/// </summary>
public sealed class PortalBondsModel
{
    private readonly HeroineModel heroineModel;

    public PortalBondsModel(int heroineId, Api.PortalHeroineInfo.Answer.BondsData data)
    {
        HeroineId = heroineId;
        heroineModel = UserModelManager.Instance.GetHeroine(heroineId)!;
        BondsRewardList = Array.ConvertAll(data.bonds_reward_list, static reward =>
            new PortalBondsRewardModel(reward.achieve_level, new ItemModel(reward.item)));
        BondsSkillList = Array.ConvertAll(heroineModel.BondsSkillList, static skill => new PortalBondsSkillModel(skill));
        SetData(data);
    }

    public int HeroineId { get; }
    public int TotalExp { get; private set; }
    public int TotalPoint { get; private set; }

    /// <summary>The skill points, as the server last told them.</summary>
    public int SkillPoint { get; private set; }

    /// <summary>The skill points that are left besides the levels that are only planned.</summary>
    public int CurrentSkillPoint { get; private set; }

    public PortalBondsRewardModel[] BondsRewardList { get; }
    public PortalBondsSkillModel[] BondsSkillList { get; }

    /// <summary>Begins with the last month.</summary>
    public PortalBondsRankingDateModel RankingDate { get; private set; } = null!;

    public int Level => heroineModel.BondsLevel;
    public static int MaxLevel => Levels.Length;
    public bool IsLevelMax => Level == MaxLevel;

    /// <summary>The rank of the lines that she dares to say.</summary>
    public int VoiceRank => MasterModelManager.Instance.GetHeroineBondsLevel(Level)?.VoiceRank ?? 1;

    private static HeroineBondsLevelMasterModel[] Levels => MasterModelManager.Instance.HeroineBondsLevelMasterList;

    private static int ExpOf(int level) => MasterModelManager.Instance.GetHeroineBondsLevel(level)!.NextExp;

    // With a gift, or as it is

    public static int GetExp(ItemModel? selectedItem, PortalGiftModel? gift) => selectedItem is null || gift is null ? 0 : gift.GetExp(selectedItem);

    private int ExpWith(ItemModel? selectedItem, PortalGiftModel? gift) => TotalExp + GetExp(selectedItem, gift);

    public int GetLevel(ItemModel? selectedItem = null, PortalGiftModel? gift = null)
    {
        var exp = ExpWith(selectedItem, gift);
        return Array.FindLast(Levels, row => row.NextExp <= exp)?.Level ?? MaxLevel;
    }

    /// <summary>The experience that is missing for the level after that.</summary>
    public int GetNextExp(ItemModel? selectedItem = null, PortalGiftModel? gift = null) =>
        GetLevel(selectedItem, gift) is var level && level == MaxLevel ? 0 : ExpOf(level + 1) - ExpWith(selectedItem, gift);

    /// <summary>From 0 where the level begins towards 1.</summary>
    public float GetNextExpRate(ItemModel? selectedItem = null, PortalGiftModel? gift = null)
    {
        var level = GetLevel(selectedItem, gift);
        return level == MaxLevel ? 0 : (float)(ExpWith(selectedItem, gift) - ExpOf(level)) / (ExpOf(level + 1) - ExpOf(level));
    }

    /// <summary>The experience that the last level has no use for.</summary>
    public int GetOverExp(ItemModel? selectedItem = null, PortalGiftModel? gift = null) => Math.Max(0, ExpWith(selectedItem, gift) - ExpOf(MaxLevel));

    /// <summary>The coins for that.</summary>
    public int GetChangeCurrency(ItemModel? selectedItem = null, PortalGiftModel? gift = null) =>
        (int)(MasterModelManager.Instance.PortalOverExpChangeRate * GetOverExp(selectedItem, gift));

    /// <summary>Takes over the state of the bonds. What the player plans for the skills stays.</summary>
    public void SetData(Api.PortalHeroineInfo.Answer.BondsData data)
    {
        (TotalExp, TotalPoint) = (data.total_exp, data.total_bonds_point);
        CurrentSkillPoint += data.skill_point - SkillPoint;
        SkillPoint = data.skill_point;
        RankingDate = new PortalBondsRankingDateModel(data.ranking_begin_at, data.ranking_end_at, data.ranking_end_at);
    }

    public void SetData(Api.PortalGift.Answer data)
    {
        heroineModel.SetBondsLevel(data.level, data.total_exp);
        (TotalPoint, TotalExp) = (data.total_bonds_point, data.total_exp);
        SkillPoint = CurrentSkillPoint = data.skill_point;
    }

    /// <summary>The ranking of a month like 202604, or of all time with 0.</summary>
    public async Task<PortalBondsRankingModel> RequestRanking(int yearMonth)
    {
        var ranking = new PortalBondsRankingModel(HeroineId, yearMonth);
        await ranking.RequestRanking(RankingRequestType.Top);
        return ranking;
    }

    // Skills

    /// <summary>Plans one level more or less.</summary>
    public void AddLevel(PortalBondsSkillModel skill, bool isAdd) => CurrentSkillPoint -= skill.AddTargetLevel(isAdd);

    public void SetData(Api.PortalSkillUpdate.Answer data)
    {
        SkillPoint = CurrentSkillPoint;
        foreach (var update in data.update_skill_list)
            Array.Find(BondsSkillList, skill => skill.Skill.Id == update.id)?.UpdateLevel(update);
    }

    /// <summary>Drops the plan.</summary>
    public void ClearSkill()
    {
        Array.ForEach(BondsSkillList, static skill => skill.ResetTargetLevel());
        CurrentSkillPoint = SkillPoint;
    }

    public void ResetSkill(int skillPoint)
    {
        Array.ForEach(BondsSkillList, static skill => skill.ResetLevel());
        SkillPoint = CurrentSkillPoint = skillPoint;
    }

    /// <summary>Whether there is something to take back, and no plan in the way.</summary>
    public bool IsResetOk() =>
        Array.TrueForAll(BondsSkillList, static skill => skill.TargetLevel == skill.Level) && Array.Exists(BondsSkillList, static skill => skill.Level > 0);
}

/// <summary>The reward of a level of the bonds.</summary>
public sealed record PortalBondsRewardModel(int AchieveLevel, ItemModel Item);

/// <summary>A bonds skill with the level that the player plans for it.</summary>
public sealed class PortalBondsSkillModel
{
    public PortalBondsSkillModel(BondsSkillModel data)
    {
        Skill = data;
        ResetTargetLevel();
    }

    /// <summary>The player's own, so that their cards feel it.</summary>
    public BondsSkillModel Skill { get; }
    public int TargetLevel { get; private set; }

    public int Level => Skill.Level;

    /// <summary>Whether the plan goes as far as it can.</summary>
    public bool IsLevelMax => TargetLevel == Skill.Master.MaxLevel;

    /// <summary>The price of the level after the planned one; none at the end.</summary>
    public HeroineBondsSkillCostMasterModel? CostMaster => TargetLevel < Skill.Master.MaxLevel ? CostOf(TargetLevel + 1) : null;

    private HeroineBondsSkillCostMasterModel CostOf(int level) => MasterModelManager.Instance.GetHeroineBondsSkillCost(Skill.Master.SkillCostId, level)!;

    public void ResetTargetLevel() => TargetLevel = Skill.Level;

    /// <summary>Answers what that costs, which is less than nothing for a level less.</summary>
    public int AddTargetLevel(bool isAdd)
    {
        var cost = isAdd ? CostOf(TargetLevel + 1).CostPoint : -CostOf(TargetLevel).CostPoint;
        TargetLevel += isAdd ? 1 : -1;
        return cost;
    }

    public void UpdateLevel(Api.PortalSkillUpdate.Answer.UpdateSkillData data)
    {
        Skill.SetData(data);
        ResetTargetLevel();
    }

    public void ResetLevel()
    {
        Skill.SetLevel(0);
        ResetTargetLevel();
    }

    public bool IsLevelupable(int point) => !Skill.IsLevelMax && point >= CostOf(Level + 1).CostPoint;

    public string GetTargetDescription(string heroineName)
    {
        var value = TargetLevel * Skill.Master.InitialEffectRate;
        return string.Format(Skill.Master.Description, heroineName,
            TargetLevel == Level ? value : UIManager.Instance.ColorPresetList.Paint(value, ColorPresetType.Addition));
    }
}
