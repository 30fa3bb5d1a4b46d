/*
 * Turns the played turns of a lesson into a text of tallies: turns per mode, moves between grades,
 * entries into fever, successes, drops, and tension and gauge gained. Report walks the list once,
 * compares each turn with the one before it (the first with initPlayModel) and fills arrays
 * indexed by mode and grade, then prints them section by section. The list must be in playing
 * order, since moves and gains come from neighbouring turns. Nothing is kept between calls.
 */
using System.Text;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

/// <summary>Counts, for who balances lessons, what happened in one. The letters are the grades of the modes.</summary>
public static class LessonActionLog
{
    private const int Grades = 3;
    private const int FeverLevels = 5;
    /// <summary>
    /// Indexed by LessonMode minus 1, so the order must stay normal, training, fever.
    /// </summary>
    private static readonly string[] Modes = ["通常", "特訓", "超!特訓"];
    /// <summary>
    /// Only these game counts are tallied. The labels 5G, 10G and 50G in the report repeat them by
    /// hand, so both must change together.
    /// </summary>
    private static readonly int[] Stretches = [5, 10, 50];

    /// <summary>Writes the report into the lesson log, where there is one.</summary>
    public static void UpdateParam(List<LessonActionPlayModel> playModelList, LessonActionPlayModel initPlayModel)
    {
        if (Quill.QuillDebug.IsActiveLog)
            LessonLog.Add(Report(playModelList, initPlayModel));
    }

    public static string Report(List<LessonActionPlayModel> playModelList, LessonActionPlayModel initPlayModel)
    {
        var turns = new int[Modes.Length];
        var moves = new int[Grades, Grades];
        var fevers = new int[Grades, Grades + 1, FeverLevels]; // from a grade of training to a fever, or at the end of the list to none
        var stretches = new int[Grades, Stretches.Length];
        // The last index is 0 for absent, 1 for success and 2 for great success.
        var successes = new int[Modes.Length, Grades, 3];
        var (tension, gauge) = (new int[Grades], new int[Grades]);

        var before = initPlayModel;
        foreach (var turn in playModelList)
        {
            // from is the ModeType of the turn before, even when that turn was a training or a
            // fever, while grade is the FeverType if this turn is a fever.
            var (mode, grade, from) = ((int)turn.LessonMode - 1, GradeOf(turn), LetterOf((int)before.ModeType));
            turns[mode]++;
            foreach (var card in turn.LessonActionCardModelList)
                successes[mode, grade, card.IsGreat ? 2 : card.IsSuccess ? 1 : 0]++;

            switch (before.LessonMode, turn.LessonMode)
            {
                case (LessonMode.Training, LessonMode.Fever):
                    // LevelOf gives nothing below the first threshold or from the last one up.
                    // Both go to the last level, the row that GetFeverMaster picks for such a
                    // gauge.
                    fevers[from, grade, LevelOf(before) ?? LevelsOf(before).Length - 1]++;
                    break;
                case (LessonMode.Training, LessonMode.Normal) when LevelOf(before) is { } level:
                    // Index 3 (Grades) stands for a training that ended without a fever.
                    fevers[from, Grades, level]++;
                    break;
                case (LessonMode.Normal, LessonMode.Normal):
                    // Only two normal turns in a row are compared, since the tension starts anew
                    // when a training begins. A rise from 120 to 150 adds 30 to the grade of the
                    // later turn.
                    tension[grade] += turn.Tension - before.Tension;
                    break;
                case (LessonMode.Training, LessonMode.Training):
                    gauge[grade] += turn.FeverRatePoint - before.FeverRatePoint;
                    break;
            }
            if (turn.LessonMode == LessonMode.Normal)
                moves[from, grade]++;
            // With fewer than two games left in the turn before, this turn's number is taken as
            // newly drawn: 1 then 10 goes into the second column, while 6 then 5 is mere
            // countdown.
            if (turn.LessonMode == LessonMode.Fever && before.FeverGamePoint < 2 && Array.IndexOf(Stretches, turn.FeverGamePoint) is >= 0 and var stretch)
                stretches[grade, stretch]++;
            before = turn;
        }

        var text = new StringBuilder();
        Title("モード回数");
        for (var mode = 0; mode < Modes.Length; mode++)
            text.Append($"{Modes[mode]} : {turns[mode]}回\n");
        Title("超!特訓突入回数");
        for (var fever = 0; fever < Grades; fever++)
            text.Append($"{Letter(fever)} : {Enumerable.Range(0, Grades * FeverLevels).Sum(i => fevers[i / FeverLevels, fever, i % FeverLevels])}回\n");
        Title("通常時のステート移行の内訳");
        for (var i = 0; i < Grades * Grades; i++)
            text.Append($"{Letter(i / Grades)} → {Letter(i % Grades)} : {moves[i / Grades, i % Grades]}回\n");

        Title("ステート別超!特訓突入回数");
        for (var i = 0; i < Grades * (Grades + 1); i++)
        {
            // Four targets for each grade of training: i = 7 gives from 1 and to 3, the row for a
            // return to normal.
            var (from, to) = (i / (Grades + 1), i % (Grades + 1));
            var levels = Enumerable.Range(0, FeverLevels).Select(level => $" 段階{level + 1}[{Bright(fevers[from, to, level])}回]");
            text.Append($"特訓{Letter(from)} → {(to < Grades ? $"超!特訓{Letter(to)}" : "通常　　　　")} :{string.Concat(levels)}\n");
        }
        Title("ステート別超!特訓継続回数（ゲーム数別）");
        for (var fever = 0; fever < Grades; fever++)
            text.Append($"超!特訓{Letter(fever)} : 5G継続[{stretches[fever, 0]}回] 10G継続[{stretches[fever, 1]}回] 50G継続[{stretches[fever, 2]}回]\n");
        Title("各モード/ステートでの成功・大成功発生回数");
        for (var i = 0; i < Modes.Length * Grades; i++)
        {
            var (mode, grade) = (i / Grades, i % Grades);
            var (none, usual, great) = (successes[mode, grade, 0], successes[mode, grade, 1], successes[mode, grade, 2]);
            text.Append($"{Modes[mode]}{Letter(grade)} : 無し[{none}回] 成功[{usual}回] 大成功[{great}回]\n");
        }

        // before is now the last turn, or initPlayModel if the list was empty, and its drop lists
        // are read as those of the whole lesson.
        AddDrops("ドロップアイテム", "総ドロップ数", "ドロップID", [.. before.DropItemList.Select(static drop => drop.Id)],
            mode => before.StageModel.GetDropRewardList(mode, isEvent: false).Select(static row => row.Id));
        AddDrops("イベントドロップアイテム", "総ドロップ数", "ドロップID", [.. before.DropEventItemList.Select(static drop => drop.Id)],
            mode => before.StageModel.GetDropRewardList(mode, isEvent: true).Select(static row => row.Id));
        AddDrops("ドロップリクエスト", "リクエストドロップ数", "リクエストID", [.. before.DropRequestList.Select(static drop => drop.Id)],
            mode => before.StageModel.GetAllRequestList(mode).Select(static row => row.Id));

        Title("ステート別テンション取得量");
        for (var grade = 0; grade < Grades; grade++)
            text.Append($"通常{Letter(grade)} : テンション取得量[{tension[grade]}]\n");
        Title("ステート別特訓ゲージ取得量");
        for (var grade = 0; grade < Grades; grade++)
            text.Append($"特訓{Letter(grade)} : 特訓ゲージ取得量[{gauge[grade]}]\n");
        return text.ToString();

        void Title(string title) => text.Append($"\n<color=white>↓{title}↓</color>\n");

        // Counts an id over all drops, not per mode, so an id in the tables of two modes shows the
        // same number in both.
        void AddDrops(string title, string sum, string name, int[] drops, Func<LessonMode, IEnumerable<int>> table)
        {
            Title($"通常時/特訓時/超!特訓時の{title}の内訳");
            text.Append($"{sum}[{drops.Length}]\n");
            for (var mode = 0; mode < Modes.Length; mode++)
                foreach (var id in table((LessonMode)(mode + 1)))
                    text.Append($"{Modes[mode]} : {name}[{id}] 取得数[{drops.Count(drop => drop == id)}]\n");
        }
    }

    private static char Letter(int grade) => "ABC"[grade];
    private static string Bright(int count) => count == 0 ? "0" : $"<color=yellow>{count}</color>";
    /// <summary>
    /// Anything but 1 and 2 ends at index 2, which keeps the arrays in range: High and FeverC are 3
    /// and give C.
    /// </summary>
    private static int LetterOf(int grade) => grade is 1 or 2 ? grade - 1 : 2;
    private static int GradeOf(LessonActionPlayModel turn) => LetterOf(turn.LessonMode == LessonMode.Fever ? (int)turn.FeverType : (int)turn.ModeType);

    private static LessonFeverMasterModel[] LevelsOf(LessonActionPlayModel turn) =>
        [.. MasterModelManager.Instance.GetLessonFever().Where(row => row.Id == (int)turn.ModeType).OrderBy(static row => row.Level)];

    /// <summary>Which level of the table the gauge had reached; none above its last threshold.</summary>
    private static int? LevelOf(LessonActionPlayModel turn)
    {
        // With thresholds 0, 100 and 200, a gauge of 150 gives 1, and 200 gives none, because the
        // last row has no upper neighbour.
        var levels = LevelsOf(turn);
        for (var i = 0; i < levels.Length - 1; i++)
            if (levels[i].Threshold <= turn.FeverRatePoint && turn.FeverRatePoint < levels[i + 1].Threshold)
                return i;
        return null;
    }
}
