/*
 * Chooses the staging of a computed turn and writes its log lines into CurrentLessonPlayModel.
 * ExecuteOneTurn calls ProductionTypeCalc first and SetLessonLog after it, once the turn's
 * successes, drops and next modes are on the model. Staging and absence texts are picked with
 * AnimationRandom, but the versions of the log texts come from LogicRandom, which also decides
 * what happens in later turns. The number and order of Line calls are therefore part of the
 * lesson's outcome: one call more or less shifts the draws that follow.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

// Staging and texts of a turn
partial class LessonActionLogic
{
    /// <summary>The first of the mode's events that happened decides. Nothing else depends on it.</summary>
    private void ProductionTypeCalc(int[] dropRanks)
    {
        var (turn, cards) = (CurrentLessonPlayModel, CurrentLessonPlayModel.LessonActionCardModelList);
        // The lowest Order wins. A row with trigger None matches every turn, so rows sorted behind
        // it are never reached.
        var first = Master.GetLessonProduction(turn.LessonMode).OrderBy(static row => row.Order).FirstOrDefault(row => Happened(row.TriggerType));
        // Without a matching row, or with None, nothing is drawn from AnimationRandom.
        turn.ProductionType = first is null or { TriggerType: LessonProductionTriggerType.None } ? LessonProductionType.ProductionNone
            : GetProductionType(first);
        notes?.Append($"汎用演出 : {first?.TriggerType} {turn.ProductionType}\n");
        // The forced type replaces the result only after the draw, so AnimationRandom moves on
        // just as it would without it.
        if (Quill.QuillDebug.IsActiveLog && Session.DebugLessonProductionType != LessonProductionType.ProductionNone)
            turn.ProductionType = Session.DebugLessonProductionType;

        // Where no grade was drawn the next one is 0, which counts as lower.
        bool Happened(LessonProductionTriggerType trigger) => trigger switch
        {
            LessonProductionTriggerType.None => true,
            LessonProductionTriggerType.TrainingModeStart => turn is { LessonMode: LessonMode.Normal, NextLessonMode: LessonMode.Training },
            LessonProductionTriggerType.LinkGrateSuccess => turn.BeforeLinkBonus is not null && cards.Exists(static card => card.IsGreat),
            LessonProductionTriggerType.RareItemDrop => Array.Exists(dropRanks, static rank => rank > 2),
            LessonProductionTriggerType.LessonGrateSuccess => cards.Exists(static card => card.IsGreat),
            LessonProductionTriggerType.LinkSuccess => turn.BeforeLinkBonus is not null,
            LessonProductionTriggerType.NormalItemDrop => dropRanks.Length > 0,
            LessonProductionTriggerType.ModeGratePromotion => turn is { ModeType: ModeType.Low, NextModeType: ModeType.High },
            LessonProductionTriggerType.ModePromotion => turn.ModeType < turn.NextModeType,
            LessonProductionTriggerType.LessonSuccess => cards.Exists(static card => card.IsSuccess),
            LessonProductionTriggerType.ModeDemotion => turn.NextModeType < turn.ModeType,
            LessonProductionTriggerType.SuperRareItemDrop => Array.Exists(dropRanks, static rank => rank > 3),
            _ => false,
        };
    }

    private LessonProductionType GetProductionType(LessonProductionMasterModel row)
    {
        // The position of a weight is cast to LessonProductionType below, so this order must match
        // the enum's values.
        int[] weights = [row.ProductionNoneWeight, row.ProductionAWeight, row.ProductionBWeight, row.ProductionCWeight, row.ProductionCutInWeight];
        // With weights 2, 0, 3, 0, 0 the values 0, 1 and 2 give index 0, and 3 and 4 give index 2.
        // If no weight is above 0, Find returns -1 and the cut-in is taken.
        return Find(weights, model.AnimationRandom.Range(0, row.GetWeightSum)) is >= 0 and var index
            ? (LessonProductionType)index
            : LessonProductionType.ProductionCutIn;
    }

    private string GetLessonAbsenceLog(int heroineId)
    {
        var row = Master.GetLessonAbsenceLog(heroineId);
        int[] weights = [row.AbsenceRate1, row.AbsenceRate2, row.AbsenceRate3, row.AbsenceRate4];
        // The last arm also takes -1, when no weight is reached.
        return Find(weights, model.AnimationRandom.Range(0, row.GetWeightSum)) switch
        {
            0 => row.AbsenceStr1,
            1 => row.AbsenceStr2,
            2 => row.AbsenceStr3,
            _ => row.AbsenceStr4,
        };
    }

    private void SetLessonLog(LessonActionPlayModel before, int dropRank)
    {
        var turn = CurrentLessonPlayModel;
        var cards = turn.LessonActionCardModelList;
        var (present, absent) = (cards.FindAll(static card => card.IsSuccess), cards.FindAll(static card => !card.IsSuccess));
        var greats = cards.FindAll(static card => card.IsGreat);

        var start = turn.StartLessonLogStrList;
        start.Add("");
        AddJoinLine(start, present, absent);
        if (greats.Count is >= 1 and <= 4)
            start.Add(Line(LessonLogType.GrateSuccess, 5 - greats.Count, greats.Count == 4 ? [] : Names(greats)));
        if (turn is { BeforeLinkBonus: { } link, AfterLinkBonus: { } raised } && link.Master.HeroineIds.Length is >= 2 and <= 4 and var members)
        {
            // Three numbers belong to each kind, the largest group first: 1 to 3 for a bonus that
            // was at level 0, 4 to 6 for a higher level, 7 to 9 for an unchanged one. Level 1 to 2
            // with three members gives 4 + 4 - 3 = 5.
            var kind = raised.Level == link.Level ? 7 : link.Level == 0 ? 1 : 4;
            // A missing heroine becomes an empty name, so the names after her keep their places in
            // the text.
            var names = link.Master.HeroineList.Select(static heroine => heroine?.LastName ?? "");
            start.Add(Line(LessonLogType.LinkBonus, kind + 4 - members, members == 4 ? [] : names));
        }
        if (present.Count is >= 1 and <= 4)
            start.Add(Line(LessonLogType.Message, 5 - present.Count, []));

        var end = turn.EndLessonLogStrList;
        // Ranks 1 and 2 share text 3. Rank 0, a turn without drops, adds no line and draws
        // nothing.
        if (dropRank is >= 1 and <= 4)
            end.Add(Line(LessonLogType.DropItem, dropRank switch { 4 => 1, 3 => 2, _ => 3 }, []));
        end.Add(Line(LessonLogType.ModeChange, ModeNumber(turn), []));
        // Pairs by position, which works because both lists keep the order of piece ids set up in
        // Init. Going from 3 to 5 pieces reports 2.
        foreach (var (piece, old) in turn.ObtainPieceList.Zip(before.ObtainPieceList))
        {
            if (piece.Quantity <= old.Quantity)
                continue;
            end.Add(Line(LessonLogType.PieceDrop, 1, [piece.Name, $"{piece.Quantity - old.Quantity}"]));
            // Only the first kind that grew gets a line.
            break;
        }
        end.Add(Line(LessonLogType.ManagerMessage, 1, []));
        notes?.Append($"{string.Join('\n', start)}\n{string.Join('\n', end)}\n");
    }

    private void AddJoinLine(List<string> lines, List<LessonActionCardModel> present, List<LessonActionCardModel> absent)
    {
        // Four present give text 1, one alone gives text 4, and nobody gives no line. With two or
        // three present, the text receives a name and an excuse in turn for each absent card, in
        // deck order.
        if (present.Count is >= 1 and <= 4)
            lines.Add(Line(LessonLogType.Join, 5 - present.Count, present.Count switch
            {
                1 => Names(present),
                2 or 3 => absent.SelectMany(card => new[] { NameOf(card), GetLessonAbsenceLog(card.HeroineId) }),
                _ => [],
            }));
    }

    /// <summary>Draws the version of the text first, and only then looks at what is to stand in it.</summary>
    private string Line(LessonLogType type, int number, IEnumerable<string> names)
    {
        var text = Master.GetLessonLog(type, number).GetStr(model.LogicRandom);
        // The names are enumerated here, once; for absent cards this is the moment their excuses
        // are drawn, so a second pass would draw again. Surplus names are ignored, but a
        // placeholder without a name throws.
        return string.Format(text, [.. names]);
    }

    /// <summary>
    /// The first match wins: a change from normal to training gives 1 even if the mode type rises
    /// as well. Mode type changes count only in normal mode; a turn that goes on in training or
    /// fever gives 7.
    /// </summary>
    private static int ModeNumber(LessonActionPlayModel turn) => (turn.LessonMode, turn.NextLessonMode) switch
    {
        (LessonMode.Normal, LessonMode.Training) => 1,
        (LessonMode.Training, LessonMode.Fever) => 2,
        (LessonMode.Training, LessonMode.Normal) => 3,
        (LessonMode.Fever, LessonMode.Normal) => 4,
        (LessonMode.Normal, _) when turn.ModeType < turn.NextModeType => 5,
        (LessonMode.Normal, _) when turn.NextModeType < turn.ModeType => 6,
        _ => 7,
    };

    private static string NameOf(LessonActionCardModel card) => card.BaseCardModel.HeroineMaster.LastName;
    private static IEnumerable<string> Names(List<LessonActionCardModel> cards) => cards.Select(NameOf);
}
