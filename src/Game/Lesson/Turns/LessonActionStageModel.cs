using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The stage in play: how far it is, its turns, and what they can bring.</summary>
public sealed class LessonActionStageModel
{
    private readonly LessonLogicParameterModel parameters;

    /// <summary>Requests that have fallen in this lesson, by their numbers. A request may stand in the tables of several modes.</summary>
    private readonly HashSet<int> fallen = [];

    public LessonActionStageModel(Api.LessonSaveData lesson)
    {
        var stage = lesson.LessonStageModel;
        (parameters, TurnTotal, ClearTurn, TurnMax) = (lesson.LessonLogicParameter, lesson.TurnTotal, stage.ClearProgress, stage.StepProgress);
        IsComplete = TurnTotal >= ClearTurn;
    }

    /// <summary>The index of the present turn, from 0.</summary>
    public int TurnIndex { get; private set; }

    /// <summary>Turns done on this stage, over all lessons, as far as they count.</summary>
    public int TurnTotal { get; private set; }

    /// <summary>The number of turns that clears the stage.</summary>
    public int ClearTurn { get; }

    /// <summary>Turns of one lesson.</summary>
    public int TurnMax { get; }

    /// <summary>The chapter was cleared before the lesson began.</summary>
    public bool IsComplete { get; }

    /// <summary>The lesson's turns so far. Copies share the list: by its end they know the last turn.</summary>
    public List<LessonActionTurnModel> TurnList { get; } = [];

    public LessonActionTurnModel NowTurnModel => TurnList[TurnIndex];
    public bool IsStageEnd => TurnIndex + 1 >= TurnList.Count;

    public int MinPieceQuantity => parameters.MinPieceQuantity;
    public int MaxPieceQuantity => parameters.MaxPieceQuantity;
    public int BaseCardExp => parameters.CardExp;
    public int BaseIntimacy => parameters.Favor;

    /// <summary>A copy of the stage as it is now, with the same turn list behind it.</summary>
    public LessonActionStageModel Copy() => (LessonActionStageModel)MemberwiseClone();

    public void AddTurnTotal() => TurnTotal = Math.Min(TurnTotal + 1, ClearTurn);
    public void ProceedTurn() => TurnIndex++;

    public int GetDropRewardRate(LessonMode mode, bool isEvent) => (mode, isEvent) switch
    {
        (LessonMode.Fever, false) => parameters.ExtraRewardRate,
        (LessonMode.Fever, true) => parameters.EventExtraRewardRate,
        (LessonMode.Training, false) => parameters.TrainingRewardRate,
        (LessonMode.Training, true) => parameters.EventTrainingRewardRate,
        (LessonMode.Normal, true) => parameters.EventRewardRate,
        _ => parameters.RewardRate,
    };

    public LessonLogicParameterModel.DropRewardData[] GetDropRewardList(LessonMode mode, bool isEvent) => (mode, isEvent) switch
    {
        (LessonMode.Fever, false) => parameters.ExtraDropRewardList,
        (LessonMode.Fever, true) => parameters.EventExtraDropRewardList,
        (LessonMode.Training, false) => parameters.TrainingDropRewardList,
        (LessonMode.Training, true) => parameters.EventTrainingDropRewardList,
        (LessonMode.Normal, true) => parameters.EventDropRewardList,
        _ => parameters.DropRewardList,
    };

    public int GetDropRequestRate(LessonMode mode) => mode switch
    {
        LessonMode.Fever => parameters.ExtraRequestRate,
        LessonMode.Training => parameters.TrainingRequestRate,
        _ => parameters.RequestRate,
    };

    /// <summary>The requests that the player does not have yet.</summary>
    public LessonLogicParameterModel.DropRequestData[] GetDropRequestList(LessonMode mode) =>
        Array.FindAll(GetAllRequestList(mode), request => !request.IsGet && !fallen.Contains(request.Id));

    public LessonLogicParameterModel.DropRequestData[] GetAllRequestList(LessonMode mode) => mode switch
    {
        LessonMode.Fever => parameters.ExtraDropRequestList,
        LessonMode.Training => parameters.TrainingDropRequestList,
        _ => parameters.DropRequestList,
    };

    public void SetRequestGetFlg(LessonLogicParameterModel.DropRequestData data) => fallen.Add(data.Id);
}
