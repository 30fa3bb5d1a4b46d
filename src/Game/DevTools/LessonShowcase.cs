/*
 * Simulates a lesson from a chosen stage, deck and seed, and writes the result as text. Activated
 * builds the list of stages, fills both pickers and plays once. Play then runs SampleLesson and
 * makes a summary over all turns and a log, in which Tell describes a turn by comparing it with
 * the one before. The pickers' values index the stages and the player's decks directly, so options
 * and lists must keep the same order.
 */
using BRIO.Menu.Lesson.LessonAction;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO;

/// <summary>The gallery's lesson: a seed, a chapter and a deck of the player's give the turns that players would see, told in words.</summary>
public sealed class LessonShowcase : Component
{
    /// <summary>
    /// Limits only the turns told one by one; the summary and the closing report still take in all
    /// of them.
    /// </summary>
    private const int TurnsTold = 100;

    [Authored] private Dropdown chapters = null!;
    [Authored] private Dropdown decks = null!;
    [Authored] private TextInput seed = null!;
    [Authored] private Label summary = null!;
    [Authored] private Label log = null!;
    [Authored] private ScrollView sheet = null!;

    private LessonStageMasterModel[] stages = [];
    private int turns = 10;

    protected override void Activated()
    {
        var master = MasterModelManager.Instance;
        // Tries each lesson with each heroine and keeps the pairs that have a stage.
        stages = [.. from lesson in master.LessonMasterList
                     from heroine in master.HeroineMasterList
                     let stage = master.GetLessonStage(lesson.Id, heroine.Id, 1)
                     where stage is not null
                     select stage];
        chapters.Options = Array.ConvertAll(stages, stage => $"{stage.ProductMaster?.Name}　{master.GetHeroine(stage.CharacterId)?.LastName}");
        decks.Options = Array.ConvertAll(UserModelManager.Instance.LessonDeckList, static deck => deck.Name);
        Play();
    }

    private void Last(int count)
    {
        // Kept in the field, so later plays use the same number of turns.
        turns = count;
        Play();
    }

    private void Play()
    {
        var deck = UserModelManager.Instance.LessonDeckList.ElementAtOrDefault(decks.Value);
        // A missing deck, one that isn't possible, or an empty list of stages ends here, before
        // the lookups below could fail.
        if (stages.Length == 0 || deck is not { IsPossible: true })
        {
            (summary.Text, log.Text) = ("このデッキには空きがあります", "");
            return;
        }
        // A seed that is no whole number counts as 0.
        var logic = SampleLesson.Play(stages[chapters.Value], deck, int.TryParse(seed.Text, out var number) ? number : 0, turns);
        var all = logic.LessonPlayModelList;
        summary.Text = string.Join('\n',
            all.CountBy(static turn => turn.LessonMode).Select(static mode => $"{NameOf(mode.Key)}　{mode.Value}ターン")
                .Append($"かけら　{string.Join("・", all[^1].ObtainPieceList.Select(static piece => piece.Quantity))}")
                .Append($"ドロップ　{all[^1].DropItemList.Length}個"));
        // The first turn has none before it, so it is compared with the lesson's initial state.
        log.Text = string.Join("\n\n", all.Take(TurnsTold).Select((turn, i) => Tell(turn, i == 0 ? logic.InitLessonPlayModel : all[i - 1])))
            + Readable(LessonActionLog.Report(all, logic.InitLessonPlayModel));
        // A new log is read from the top, wherever the last one was scrolled to.
        sheet.Content.Place.Position = sheet.Content.Place.Position with { Y = 0 };
    }

    private void Close() => Object.Active = false;

    private static string Tell(LessonActionPlayModel turn, LessonActionPlayModel before)
    {
        var mode = $"{NameOf(turn.LessonMode)}{GradeOf(turn)}";
        var subject = turn.StageModel.NowTurnModel.GetTurnCategoryString();
        var gauge = turn.LessonMode switch
        {
            LessonMode.Normal => $"テンション{turn.Tension}",
            LessonMode.Training => $"ゲージ{turn.FeverRatePoint}",
            _ => $"のこり{turn.FeverGamePoint}",
        };
        // Drops build up over the lesson, so skipping as many as the previous turn had leaves the
        // new ones: 2 before and 3 now tells just the third.
        var drops = turn.DropItemList.Skip(before.DropItemList.Length).Select(static drop => $"{drop.Id}（ランク{drop.DropRank}）").ToArray();
        return $"<color=#0B7A7B>{turn.StageModel.TurnIndex + 1}　{mode}　{subject}　{gauge}　曲{(int)turn.BgmType}</color>"
            + string.Concat(turn.StartLessonLogStrList.Skip(1).Concat(turn.EndLessonLogStrList).Select(static line => $"\n{line}"))
            + (drops.Length > 0 ? $"\nドロップ　{string.Join("、", drops)}" : "");
    }

    private static string NameOf(LessonMode mode) => mode switch { LessonMode.Normal => "通常", LessonMode.Training => "特訓", _ => "超!特訓" };
    /// <summary>
    /// The type's number picks the letter: 0 is a blank, 1 to 3 are A to C, and any other would
    /// throw. Fever turns are graded by FeverType, the others by ModeType.
    /// </summary>
    private static char GradeOf(LessonActionPlayModel turn) => " ABC"[turn.LessonMode == LessonMode.Fever ? (int)turn.FeverType : (int)turn.ModeType];

    /// <summary>The report is made for a dark ground.</summary>
    private static string Readable(string report) => "\n" + report.Replace("<color=white>", "<color=#0B7A7B>").Replace("<color=yellow>", "<color=#B4530A>");
}
