/*
 * Books what a turn yields: tension, gauge or extra fever games depending on the mode, then
 * pieces, card experience and intimacy, and drops. ExecuteTurnProcess drives all but the drops,
 * which JudgeDropReward makes through the weighted draws of JudgeProbability. Tension, pieces and
 * card gains pass through CalculateSkillLogic with the skills active in CurrentLessonPlayModel, so
 * attendance, skills and great successes must be settled before.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

// Gains of a turn for the lesson, for the cards and for the player
partial class LessonActionLogic
{
    private LessonActionPlaySkillModel[] Skills(EffectType effect) => CurrentLessonPlayModel.GetLessonSkillList(effect);
    private LessonActionPlaySkillModel[] Skills(EffectType effect, LessonActionCardModel card) => CurrentLessonPlayModel.GetLessonSkillList(effect, card);

    private int CalculateSkillLogic(float beforeParam, LessonActionPlaySkillModel[] skillList)
    {
        var after = LessonSkillLogic.CalculateSkillLogic(beforeParam, skillList);
        if (notes is not null && skillList.Length > 0)
            notes.Append($"{string.Join(", ", skillList.Select(static skill => skill.SkillName))} : {beforeParam} → {after}\n");
        return after;
    }

    private void ExecuteTurnProcess()
    {
        var stage = model.StageModel;
        stage.AddTurnTotal();
        notes?.Append($"\n-----Turn {stage.TurnIndex}-----\nAttribute {stage.NowTurnModel.AttributeId}\n");
        notes?.Append($"Progress {stage.TurnTotal * 100f / stage.ClearTurn}%\n");
        switch (model.LessonMode)
        {
            case LessonMode.Normal:
                // Each card's points go through its own skills before they are summed; the gauge
                // of a training takes the bare points.
                model.AddTension(Attending.Sum(card => CalculateSkillLogic(PointOf(card), Skills(EffectType.GetTension, card))));
                notes?.Append($"Tension {model.Tension}\n");
                break;
            case LessonMode.Training:
                model.AddFeverRatePoint(Attending.Sum(PointOf));
                notes?.Append($"FeverRatePoint {model.FeverRatePoint} 残り特訓回数:{model.TrainingPoint}\n");
                break;
            case LessonMode.Fever:
                AddFeverGames();
                break;
        }
        GetPiece();
        // Absent cards are copied too, and present ones only after their gains, so the copies show
        // the state at the end of this turn. LessonActionLog counts absences from them.
        foreach (var card in model.CardModelList)
        {
            ExecuteCardTurnProcess(card);
            CurrentLessonPlayModel.LessonActionCardModelList.Add(card.Copy());
        }
    }

    /// <summary>
    /// A great success earns SuccessPoint instead of JoinPoint, not on top of it: with 30 and 10, a
    /// great card brings 30.
    /// </summary>
    private int PointOf(LessonActionCardModel card) =>
        GetLessonSuccessRate(card) is var rate && card.IsGreat ? rate.SuccessPoint : rate.JoinPoint;

    /// <summary>A fever that skills lengthen does without those that would make it go on.</summary>
    private void AddFeverGames()
    {
        var skills = Skills(EffectType.PlusFeverGame);
        foreach (var skill in skills)
            model.AddFeverGameCount(skill.EffectRate);
        // With FeverContinue gone from the active skills, only the rate in the table can prolong
        // the fever should its games run out in this turn.
        if (skills.Length > 0)
            CurrentLessonPlayModel.RemoveTriggerSkill(EffectType.FeverContinue);
    }

    private void GetPiece()
    {
        var (stage, pieces, skills) = (model.StageModel, model.StageModel.NowTurnModel.ObtainPieceModelList, Skills(EffectType.GetPiece));
        // SetQuantity overwrites, so this loop must come before the extras are added. The + 1 lets
        // the maximum itself be drawn.
        foreach (var piece in pieces)
            piece.SetQuantity(CalculateSkillLogic(model.LogicRandom.Range(stage.MinPieceQuantity, stage.MaxPieceQuantity + 1), skills));
        foreach (var extra in Skills(EffectType.AddPiece))
        {
            // For AddPiece, TargetParam is the id of the piece and EffectRate the amount, to which
            // the GetPiece skills apply as well.
            var (id, quantity) = (extra.MasterModel.TargetParam, CalculateSkillLogic(extra.EffectRate, skills));
            // Keeps one entry per id: 3 drawn and 2 extra make a single entry of 5.
            if (pieces.Find(piece => piece.Id == id) is { } same)
                same.AddQuantity(quantity);
            else
                pieces.Add(new ItemModel(ItemType.ActPiece, id, quantity));
        }
        model.AddPiece(pieces);
        notes?.Append($" Piece {string.Join(", ", pieces.Select(static piece => $"{piece.Id} (+{piece.Quantity})"))}\n");
    }

    private void ExecuteCardTurnProcess(LessonActionCardModel cardModel)
    {
        if (!cardModel.IsSuccess)
            return;
        var id = cardModel.BaseCardModel.Id;
        var exp = Gain(model.StageModel.BaseCardExp, EffectType.GetCardExp);
        // The card cuts this gain at its limit, while ResultRequestModel is given it uncut.
        cardModel.AddExp(exp);
        model.ResultRequestModel.AddCardExp(id, exp);
        var intimacy = Gain(model.StageModel.BaseIntimacy, EffectType.GetIntimacy);
        cardModel.AddIntimacy(intimacy);
        model.ResultRequestModel.AddCardIntimacy(id, intimacy);
        notes?.Append($"{id} {cardModel.BaseCardModel.FullName} Exp (+{exp}) Intimacy (+{intimacy})\n");

        int Gain(int start, EffectType effect)
        {
            // Skills come first, then the factor: 20 raised to 25 by skills gives 75 for a great
            // success.
            var gain = CalculateSkillLogic(start, Skills(effect, cardModel));
            return cardModel.IsGreat ? (int)(gain * GrateSuccessMagnification) : gain;
        }
    }

    private void JudgeDropReward()
    {
        var (stage, mode) = (model.StageModel, model.LessonMode);
        // Each round is a lottery of its own, so one turn can drop several ordinary rewards; the
        // event reward and the request get one try each.
        for (var i = 0; i < model.Lesson.LessonLogicParameter.RewardLotteryCount; i++)
            if (Hits(stage.GetDropRewardRate(mode, isEvent: false)))
                DropReward(isEvent: false);
        if (Hits(stage.GetDropRewardRate(mode, isEvent: true)))
            DropReward(isEvent: true);
        if (Hits(stage.GetDropRequestRate(mode)))
            DropRequest();
        // These boxes need no hit. The two rates serve as weights instead: index 0 is an ordinary
        // reward, index 1 an event reward.
        foreach (var skill in Skills(EffectType.AddPresentBox))
            for (var i = 0; i < skill.EffectRate; i++)
                DropReward(isEvent: JudgeProbability([stage.GetDropRewardRate(mode, false), stage.GetDropRewardRate(mode, true)]) != 0);

        bool Hits(int rate) => rate >= model.LogicRandom.Range(1, 1000);
    }

    /// <summary>
    /// Draws an index by weight. It is negative, with a warning in the log, when Find has no match,
    /// so it must be checked before it is used on an array.
    /// </summary>
    private int JudgeProbability(int[] probabilityTable)
    {
        var all = probabilityTable.Sum();
        var drawn = model.LogicRandom.Range(0, all);
        var index = Find(probabilityTable, drawn + 1);
        if (index < 0)
            Run.Log.Warning($"確率範囲外です 抽選値 {drawn} : テーブル最大値 {all}");
        return index;
    }

    private void DropReward(bool isEvent)
    {
        var rewards = model.StageModel.GetDropRewardList(model.LessonMode, isEvent);
        if (rewards.Length > 0 && JudgeProbability(Array.ConvertAll(rewards, static reward => reward.Weight)) is >= 0 and var index)
            (isEvent ? model.DropEventItemList : model.DropItemList).Add(new LessonRewardItemModel(rewards[index].Id, rewards[index].DropRank, 1));
    }

    private void DropRequest()
    {
        var requests = model.StageModel.GetDropRequestList(model.LessonMode);
        // An empty list returns before any draw is made; past this line index is set and not
        // negative.
        if (requests.Length == 0 || JudgeProbability(Array.ConvertAll(requests, static request => request.Weight)) is not (>= 0 and var index))
            return;
        var request = requests[index];
        model.DropRequestList.Add(new LessonDropRequestModel(request.Id, request.EventId, request.DropRank));
        model.StageModel.SetRequestGetFlg(request);
    }

    /// <summary>
    /// Relies on the three lists only growing at their ends: with 4 items before and 6 now, Skip
    /// leaves the ranks of the last two.
    /// </summary>
    private int[] DropRanksSince(LessonActionPlayModel before) =>
    [
        .. model.DropItemList.Skip(before.DropItemList.Length).Select(static drop => drop.DropRank),
        .. model.DropEventItemList.Skip(before.DropEventItemList.Length).Select(static drop => drop.DropRank),
        .. model.DropRequestList.Skip(before.DropRequestList.Length).Select(static drop => drop.DropRank),
    ];
}
