using BRIO;

namespace LocalServer;

/// <summary>The values of a card after its training.</summary>
internal static class CardGrowth
{
    public const int BloomsAt = 3;

    /// <summary>Trains a card so far that it has reached this share of everything.</summary>
    public static void Raise(Common.CardData card, CardMasterModel row, double share, MasterAssets master)
    {
        var rarity = master.Rarity(row.Rarity);
        card.overlimit = (int)(share * rarity.MaxOverlimit);
        card.level = Math.Max(1, (int)(share * rarity.GetLevelLimit(card.overlimit)));
        card.exp = rarity.TotalExpList[card.level - 1];
        card.intimacy = (int)(share * rarity.MaxIntimacy);
        card.is_blooming = card.overlimit >= BloomsAt;

        var board = master.Board(row.StepId);
        card.tree_step = (int)(share * board.MaxStep) + 1;
        Compute(card, row, [], master);
        TrainSkills(card, share);
    }

    /// <summary>Gives experience, up to the highest level for now.</summary>
    public static void Learn(Common.CardData card, long exp, CardBox box, MasterAssets master)
    {
        var row = master.Card(card.master_id);
        var rarity = master.Rarity(row.Rarity);
        var limit = rarity.GetLevelLimit(card.overlimit);
        card.exp = (int)Math.Min(card.exp + exp, rarity.TotalExpList[limit - 1]);
        card.level = Math.Min(rarity.GetLevelFromExp(card.exp), limit);
        Compute(card, row, box.PanelsOf(card), master);
    }

    /// <summary>Computes the values that follow from a card's level and from the panels of its board.</summary>
    /// <param name="card">The card, with its level and the steps that are done.</param>
    /// <param name="row">The card's row.</param>
    /// <param name="panels">The panels of the present step that it has learnt.</param>
    /// <param name="master">All tables.</param>
    public static void Compute(Common.CardData card, CardMasterModel row, int[] panels, MasterAssets master)
    {
        var rarity = master.Rarity(row.Rarity);
        var board = master.Board(row.StepId);
        var steps = card.tree_step - 1;
        var parameters = row.GetParameter(card.level, rarity.MaxLevel, ServerMaster.Values.training_coefficient / 1000f);
        foreach (var step in board.StepList.Take(steps))
            parameters += step.Parameter;
        var skillLimit = CardBox.SkillLimit;
        foreach (var panel in master.StepPanelMasterAsset.ModelList.Where(panel => panel.StepupId == board.Id
            && (panel.StepNumber <= steps || panel.StepNumber == steps + 1 && panels.Contains(panel.PositionNumber))))
        {
            var effect = master.StepPanelEffectMasterAsset.ModelList.Get(effect => effect.Id == panel.EffectId);
            if (effect.PanelType == StepPanelType.Skill)
                skillLimit += effect.AttributeParam;
            else if (effect.PanelType == StepPanelType.Proper)
                card.proper_unlock_list[effect.AttributeParam - 1] = true;
            else
                parameters.AddAttr(effect.AttributeType, effect.AttributeParam);
        }
        card.parameters = new() { vital = parameters.Voice, unique = parameters.Technic, mental = parameters.Mental, talent = parameters.Charisma };

        card.lesson_actor_skill.limit = skillLimit;
        foreach (var skill in card.actor_skill_list)
            skill.limit_level = skillLimit;
    }

    public static void TrainSkills(Common.CardData card, double share)
    {
        var level = Math.Max(1, (int)(share * card.lesson_actor_skill.limit));
        card.lesson_actor_skill.level = level;
        for (var i = 0; i < card.actor_skill_list.Length; i++)
            card.actor_skill_list[i].level = i < CardBox.FirstSkills + card.overlimit ? level : 0;
    }

    public static int Total(Common.ParametersData parameters) => parameters.vital + parameters.unique + parameters.mental + parameters.talent;

    /// <summary>The parameter of an attribute, 1 to 4.</summary>
    public static int Of(Common.ParametersData parameters, int attribute) => new ParameterModel(parameters).GetAttributeParam((AttributeType)attribute);
}
