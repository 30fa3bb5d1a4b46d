using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>The values of the gauges and counts, and those that they are on their way to.</summary>
public sealed class LessonActionHUDModel(LessonActionSceneModel lesson)
{
    private const int DropRankMax = 4;
    private const int FireStepMax = 2;

    /// <param name="Progress">Turns done in the chapter.</param>
    /// <param name="Tension">The tension of the normal mode.</param>
    /// <param name="ItemCounts">Presents by their rank, from the lowest.</param>
    /// <param name="PieceCounts">The number of pieces, by their kind.</param>
    /// <param name="Run">The counts of this lesson and those before it.</param>
    public sealed record Values(int Progress, int Tension, int[] ItemCounts, int[] PieceCounts, LessonCounts Run);

    public Values Shown { get; set; } = AtFirst(lesson);
    public Values Target { get; private set; } = AtFirst(lesson);

    /// <summary>The turns that are left, with the present one.</summary>
    public int RemainTurn { get; private set; } = lesson.StageModel.TurnMax;

    private static Values AtFirst(LessonActionSceneModel lesson) =>
        new(lesson.StageModel.TurnTotal, lesson.Tension, new int[DropRankMax], new int[lesson.ObtainPieceList.Length], lesson.Counts);

    public void SetTarget(LessonActionPlayModel turn)
    {
        var items = new int[DropRankMax];
        foreach (var item in turn.DropItemList.Concat(turn.DropEventItemList))
            items[item.DropRank - 1] += item.Quantity;
        foreach (var request in turn.DropRequestList)
            items[request.DropRank - 1]++;
        var pieces = Array.ConvertAll(turn.ObtainPieceList, static piece => piece.Quantity);
        Target = new Values(turn.StageModel.TurnTotal, turn.Tension, items, pieces, turn.Counts);
        RemainTurn = turn.StageModel.TurnMax - turn.StageModel.TurnIndex;
    }

    /// <summary>The height of a training's fire, from 0 to 2: it rises with the levels that its points can reach.</summary>
    public static int GetFireStep(ModeType mode, int feverRatePoint)
    {
        var levels = Array.FindAll(MasterModelManager.Instance.GetLessonFever(), row => row.Id == (int)mode);
        var reached = levels.Count(row => row.Threshold <= feverRatePoint);
        return levels.Length > 1 ? Math.Max(0, reached - 1) * FireStepMax / (levels.Length - 1) : 0;
    }
}
