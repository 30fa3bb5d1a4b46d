namespace BRIO;

/// <summary>A heroine as the player knows her: their bonds and, when asked for, what all her cards come to.</summary>
public sealed class HeroineModel
{
    public HeroineModel(Api.Player.Answer.HeroineData data)
    {
        (Id, BondsLevel, BondsExp) = (data.id, data.bonds_level, data.bonds_exp);
        BondsSkillList = Array.ConvertAll(data.bonds_skill_list, static skill => new BondsSkillModel(skill));
        RefreshMaster();
    }

    public int Id { get; }
    public int BondsLevel { get; private set; }
    public int BondsExp { get; private set; }
    public BondsSkillModel[] BondsSkillList { get; }

    /// <summary>The sums over her cards, as they were at the last <see cref="UpdateHeroineStatus"/>.</summary>
    public HeroineStatusModel? Status { get; private set; }

    public HeroineMasterModel? Master { get; private set; }
    public ResourceCommand<Sprite> UpperBodyResourceCommand => new(ResourceType.UpperBody, Id);

    public void RefreshMaster() => Master = MasterModelManager.Instance.GetHeroine(Id);
    public void SetBondsLevel(int level, int exp) => (BondsLevel, BondsExp) = (level, exp);
    public void UpdateHeroineStatus() => Status = new HeroineStatusModel(this);

    public void UpdateData(Api.PortalSkillUpdate.Answer data)
    {
        foreach (var update in data.update_skill_list)
            Array.Find(BondsSkillList, skill => skill.Id == update.id)?.SetData(update);
    }
}

/// <summary>The totals of the player's cards of a heroine at one moment.</summary>
public sealed class HeroineStatusModel
{
    public HeroineStatusModel(HeroineModel model)
    {
        foreach (var card in UserModelManager.Instance.CardList.Where(card => card.HeroineMaster.Id == model.Id))
        {
            TotalLevel += card.Level;
            TotalParam += card.Parameter;
            var skills = card.LessonSkill.Level + card.RecordingSkillList.Sum(static skill => skill.Level);
            TotalPower += (int)((skills / 100f + 1) * card.Parameter.Total);
        }
        TotalPower = (int)((model.BondsLevel / 50f + 1) * TotalPower);
    }

    /// <summary>The power by which heroines are ranked.</summary>
    public int TotalPower { get; }
    public int TotalLevel { get; }
    public ParameterModel TotalParam { get; } = new();
}
