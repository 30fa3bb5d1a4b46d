/*
 * Makes the draws of a turn that concern cards: attendance, lesson skills, great success, and the
 * one link bonus that gains experience. The steps build on each other in that order: JudgeJoinTurn
 * marks who is present, JudgeLessonSkill fills the active skills, JudgeGrate applies them, and
 * JudgeLinkBonus weighs the great successes. Results go onto the cards, into
 * CurrentLessonPlayModel and into ResultRequestModel. The notes are optional and have no influence
 * on the draws.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

// Cards in a turn: who comes, whose skill fires, who shines, and which link learns something
partial class LessonActionLogic
{
    private LessonSuccessRateMasterModel GetLessonSuccessRate(LessonActionCardModel cardModel)
    {
        var affinity = GetAffinity(cardModel.BaseCardModel.HeroineMaster, model.Lesson.HeroineId);
        return MasterModelManager.Instance.GetLessonSuccessRate(model.LessonMode, affinity)
            ?? throw new KeyNotFoundException($"No success rate for {model.LessonMode} and {affinity}");
    }

    private void JudgeJoinTurn()
    {
        notes?.Append("\n----- 出席判定 -----\n");
        foreach (var card in model.CardModelList)
        {
            var rate = GetJoinRate(card);
            // Rates are in thousandths: 255 means 25.5% and hits on a draw of 255 or less.
            if (rate >= model.LogicRandom.Range(1, 1000))
                card.SetSuccess();
            notes?.Append($"{card.BaseCardModel.Id} {card.BaseCardModel.FullName} {rate / 10f}% {(card.IsSuccess ? "出席" : "欠席")}\n");
        }
        // With nobody present the turn would bring no tension, gauge or card gains, so one card is
        // made to come. The fixed bound needs a list of at least four cards.
        if (!Attending.Any())
            model.CardModelList[model.LogicRandom.Range(0, 4)].SetSuccess();
    }

    private int GetJoinRate(LessonActionCardModel card) => Session.GetJoinRate(GetLessonSuccessRate(card), card.HeroineId);

    private void JudgeLessonSkill()
    {
        var now = CurrentLessonPlayModel;
        // Running skills are carried over first, so that the test below finds them and the same
        // skill of the same card does not fire again on top.
        now.SetTriggerSkill(Previous.IsTriggerSkillList);
        foreach (var card in Attending)
        {
            var (id, skill) = (card.BaseCardModel.Id, card.BaseCardModel.LessonSkill);
            if (now.IsTriggerSkillList.Exists(active => active.UniqueId == id && active.SkillId == skill.Id) || !CanFire(skill.Master)
                || skill.TriggerRate < model.LogicRandom.Range(0, 1000))
                continue;
            now.AddTriggerSkill(id, skill);
            model.ResultRequestModel.LessonSkillCountUp(id);
            notes?.Append($"<color=blue>レッスンスキル発動 「{skill.Name}」</color>\n");
        }
        if (notes is not null)
            foreach (var active in now.IsTriggerSkillList)
                notes.Append($"<color=red>(発動中){active.SkillName} : 残り{active.TurnCount}ターン</color>\n");
    }

    /// <summary>
    /// Unit and heroine conditions look at all cards of the lesson, absent ones too. FeverContinue
    /// waits for the last game, since EndFeverTurn asks for it only when the games run out.
    /// </summary>
    private bool CanFire(LessonSkillMasterModel skill) => skill.FunctionType switch
    {
        FunctionType.LessonMode => (int)model.LessonMode == skill.FunctionParam,
        FunctionType.UnitId => Array.Exists(model.CardModelList, card => card.BaseCardModel.HeroineMaster.UnitId == skill.FunctionParam),
        FunctionType.HeroineId => Array.Exists(model.CardModelList, card => card.HeroineId == skill.FunctionParam),
        FunctionType.FeverContinue => model is { LessonMode: LessonMode.Fever, FeverGamePoint: 1 },
        _ => true,
    };

    private void JudgeGrate()
    {
        notes?.Append("\n----- 絶好調判定 -----\n");
        foreach (var card in Attending)
        {
            var rate = CalculateSkillLogic(GetLessonSuccessRate(card).SuccessRate, Skills(EffectType.GreatSuccessRate, card));
            if (rate >= model.LogicRandom.Range(1, 1000))
                card.SetGreat();
            notes?.Append($"{card.BaseCardModel.Id} {card.BaseCardModel.FullName} {rate / 10f}% {(card.IsGreat ? "絶好調" : "絶好調ではない")}\n");
        }
    }

    /// <summary>One link bonus at most learns something in a turn. A new one comes first, then the most brilliant, then the largest.</summary>
    private void JudgeLinkBonus()
    {
        // Two cards of one heroine count once, with the better state; Max relies on the order of
        // JoinState.
        var present = Attending.GroupBy(static card => card.HeroineId)
            .ToDictionary(static cards => cards.Key, static cards => cards.Max(static card => card.IsGreat ? JoinState.Great : JoinState.Join));
        // The test that all heroines are present also keeps present[heroine] in the next step from
        // throwing.
        var complete = model.LinkBonusList
            .Where(bonus => !bonus.IsLevelMax && Array.TrueForAll(bonus.Master.HeroineIds, present.ContainsKey))
            .Select(bonus => (Bonus: bonus, Greats: bonus.Master.HeroineIds.Count(heroine => present[heroine] == JoinState.Great)))
            .ToArray();
        if (complete.Length == 0)
        {
            CurrentLessonPlayModel.RemoveTriggerSkill(EffectType.LinkBonusExpUp);
            return;
        }

        // The first link at level 0 in the list wins without a draw. If there is none, Find
        // returns a default tuple, whose Bonus is null.
        var (chosen, greats) = Array.Find(complete, static link => link.Bonus.Level == 0);
        if (chosen is null)
        {
            // From links with (greats, heroines) of (2, 3), (2, 2) and (1, 4), the inner filter
            // keeps the first two and the outer one (2, 3). Only a remaining tie costs a draw.
            var best = Best(Best(complete, static link => link.Greats), static link => link.Bonus.Master.HeroineIds.Length);
            (chosen, greats) = best[best.Length > 1 ? model.LogicRandom.Range(0, best.Length) : 0];
        }

        var exp = CalculateSkillLogic(MasterModelManager.Instance.GetLessonLinkBonusExp(greats).Exp, Skills(EffectType.LinkBonusExpUp));
        CurrentLessonPlayModel.SetBeforeLinkBonus(chosen);
        chosen.AddExp(exp);
        CurrentLessonPlayModel.SetAfterLinkBonus(chosen);
        model.ResultRequestModel.AddLinkBonusExp(chosen.Id, exp);

        static (LinkBonusModel Bonus, int Greats)[] Best((LinkBonusModel Bonus, int Greats)[] links, Func<(LinkBonusModel Bonus, int Greats), int> value)
        {
            // Keeps all ties. Max throws on an empty array, which the early return above rules
            // out.
            var top = links.Max(value);
            return Array.FindAll(links, link => value(link) == top);
        }
    }
}
