using System.Text;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>
/// Computes the turns of a lesson, all of them before the first is shown. The same seed, parameters, tables, cards and link
/// bonuses always give the same lesson: so every step draws what it drew ever, in the same order, and calculates in single
/// precision in the order in which it is written.
/// </summary>
public sealed partial class LessonActionLogic
{
    private readonly LessonActionSceneModel model;

    // Notes on a turn for developers. Nobody else pays for them.
    private readonly StringBuilder? notes = Quill.QuillDebug.IsActiveLog && !LessonModel.Instance.IsThousandLessonStart ? new() : null;

    public LessonActionLogic(LessonActionSceneModel sceneModel)
    {
        model = sceneModel;
        InitLessonPlayModel.SetLessonSceneModel(model);
        if (model.LessonMode == LessonMode.Fever)
            FeverBgmType = model.FeverBgmType;
        SetTurn();
    }

    /// <summary>The state of the lesson before its first turn.</summary>
    public LessonActionPlayModel InitLessonPlayModel { get; } = new();

    public List<LessonActionPlayModel> LessonPlayModelList { get; } = [];
    public LessonActionPlayModel CurrentLessonPlayModel { get; private set; } = new();
    public LessonBgm FeverBgmType { get; private set; } = LessonBgm.None;

    private static LessonModel Session => LessonModel.Instance;
    private LessonActionPlayModel Previous => LessonPlayModelList.LastOrDefault() ?? InitLessonPlayModel;
    private IEnumerable<LessonActionCardModel> Attending => model.CardModelList.Where(static card => card.IsSuccess);

    /// <summary>Computes a whole lesson. Its outcome is in the state's result.</summary>
    public static LessonActionLogic Execute(LessonActionSceneModel sceneModel, int turnCount)
    {
        var logic = new LessonActionLogic(sceneModel);
        logic.Execute(turnCount);
        return logic;
    }

    /// <summary>Computes the turns, for a caller who had to see the lesson's beginning first.</summary>
    public void Execute(int turnCount)
    {
        ExecuteOneTurn();
        for (var turn = 1; turn < turnCount; turn++)
        {
            SetTurn();
            ExecuteOneTurn();
        }
        model.FeverBgmType = FeverBgmType;
        model.ResultRequestModel.SetResultData(model);
        LessonActionLog.UpdateParam(LessonPlayModelList, InitLessonPlayModel);
    }

    /// <summary>Draws what the next turn is about.</summary>
    private void SetTurn()
    {
        var rows = Array.FindAll(model.AttributeMasterList, row => row.LessonMode == model.LessonMode);
        model.StageModel.TurnList.Add(LessonActionTurnModel.SetModel(Draw(rows, static row => row.Weight), model.LessonMode));
    }

    private void ExecuteOneTurn()
    {
        notes?.Clear().Append($"<color=yellow>----- {model.StageModel.TurnIndex + 1}ターン目 Logic判定開始 -----</color>\n\n");
        var before = Previous;
        CurrentLessonPlayModel = new LessonActionPlayModel();

        JudgeJoinTurn();
        JudgeLessonSkill();
        JudgeGrate();
        JudgeLinkBonus();
        ExecuteTurnProcess();
        JudgeDropReward();
        CurrentLessonPlayModel.SetLessonSceneModel(model);
        SetBgmType();

        model.StageModel.ProceedTurn();
        foreach (var card in model.CardModelList)
            card.ProceedTurn();

        EndCalc();
        CurrentLessonPlayModel.Counts = model.Counts;
        var dropRanks = DropRanksSince(before);
        ProductionTypeCalc(dropRanks);
        SetLessonLog(before, dropRanks.DefaultIfEmpty().Max());

        LessonPlayModelList.Add(CurrentLessonPlayModel);
        if (notes is not null)
            LessonLog.Add(notes.ToString());
    }

    /// <summary>A row by its weight, from the stream that decides what happens.</summary>
    private T Draw<T>(T[] rows, Converter<T, int> weight)
    {
        var weights = Array.ConvertAll(rows, weight);
        var index = Find(weights, model.LogicRandom.Range(1, weights.Sum() + 1));
        return index >= 0 ? rows[index] : throw new InvalidOperationException($"No {typeof(T).Name} can be drawn in {model.LessonMode} {model.ModeType}");
    }

    /// <summary>Walks along weights until their sum reaches a value; -1 if it never does. What weighs nothing is passed over.</summary>
    /// <remarks>
    /// Fair with values from 1 to the sum. Some tables are drawn from with 0 as the first value and without the last one: there
    /// the first entry gets one share more, and the last one less. Lessons depend on it.
    /// </remarks>
    private static int Find(int[] weights, int value)
    {
        var sum = 0;
        return Array.FindIndex(weights, weight => weight > 0 && (sum += weight) >= value);
    }
}
