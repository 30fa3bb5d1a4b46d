/*
 * Decides at the end of a turn how the lesson goes on: tension leads from normal to a training, a
 * training ends in a fever or back in normal, and a fever runs on or out. EndCalc picks the branch
 * by the current mode; the branch moves the shared model on and writes the Next values into
 * CurrentLessonPlayModel, leaving that turn's own mode alone. FeverBgmType is chosen along with
 * the number of games and kept until SetBgmType reads it.
 */
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

// How the end of a turn decides the mode of the next one
partial class LessonActionLogic
{
    private static MasterModelManager Master => MasterModelManager.Instance;

    private void EndCalc()
    {
        switch (model.LessonMode)
        {
            // A fever with no games left falls through to the default branch and becomes normal.
            case LessonMode.Fever when model.FeverGamePoint > 0:
                EndFeverTurn();
                // Set after EndFeverTurn, so that a fever that goes on shows its newly drawn
                // games.
                CurrentLessonPlayModel.NextFeverGamePoint = model.FeverGamePoint;
                break;
            case LessonMode.Training:
                EndTrainingTurn();
                break;
            default:
                model.LessonModeChange(LessonMode.Normal);
                EndNormalTurn();
                break;
        }
    }

    private void EndNormalTurn()
    {
        if (model.BecomeTensionMax)
        {
            // This branch returns before a new state is drawn, so ModeType stays as it is through
            // the training and then selects the rows in GetFeverMaster.
            model.SetTrainingPoint(TrainingPoint);
            model.InitTension();
            model.CountTraining();
            ChangeMode(LessonMode.Training);
            return;
        }
        var next = Draw(Master.GetLessonState(model.ModeType), static row => row.Rate).NextState;
        notes?.Append($"<color=red>通常モード遷移 : {model.ModeType} → {next}</color>\n");
        model.ModeTypeChange(next);
        CurrentLessonPlayModel.NextModeType = next;
    }

    private void EndTrainingTurn()
    {
        model.TrainingPointCountDown();
        if (model.TrainingPoint > 0)
            return;
        var fever = GetFeverType(GetFeverMaster());
        if (fever == FeverType.None)
            ChangeMode(LessonMode.Normal);
        else
        {
            model.ResultRequestModel.FeverModeCountUp();
            // Type and count come before SetFeverContinueGamePoint, which draws the games by
            // FeverType and chooses the music by FeverCount.
            model.SetFeverType(fever);
            model.ResetFeverCount();
            SetFeverContinueGamePoint();
            ChangeMode(LessonMode.Fever);
            CurrentLessonPlayModel.NextFeverType = fever;
            model.NowFeverCountUp();
        }
        // Cleared whether or not a fever follows, and only now, because GetFeverMaster reads the
        // gauge above.
        model.SetFeverRatePoint(0);
    }

    private void EndFeverTurn()
    {
        model.FeverGameCountCountDown();
        model.NowFeverCountUp();
        if (model.FeverGamePoint > 0)
            return;
        // FeverCount is not reset when the fever goes on, so a long one can reach the change of
        // music.
        if (FeverContinue(Master.GetLessonFeverContinue(model.FeverType)))
        {
            model.ResultRequestModel.FeverModeCountUp();
            SetFeverContinueGamePoint();
            (CurrentLessonPlayModel.NextLessonMode, CurrentLessonPlayModel.NextFeverType) = (LessonMode.Fever, model.FeverType);
            return;
        }
        CurrentLessonPlayModel.FeverTotalCount = model.FeverCount;
        model.ResetFeverCount();
        model.SetFeverType(FeverType.None);
        ChangeMode(LessonMode.Normal);
        model.SetNowFeverCount(0);
    }

    private void ChangeMode(LessonMode next)
    {
        // Noted before the change, while model.LessonMode is still the old mode.
        notes?.Append($"<color=red>{model.LessonMode} → {next}</color>\n");
        model.LessonModeChange(next);
        CurrentLessonPlayModel.NextLessonMode = next;
    }

    /// <summary>The highest level that the gauge has reached. A gauge below them all counts as the last.</summary>
    private LessonFeverMasterModel GetFeverMaster()
    {
        // With thresholds 100, 200 and 300, a gauge of 250 takes the second row and one of 50 the
        // third. A ModeType without rows would make levels[^1] throw.
        var levels = Master.GetLessonFever().Where(row => row.Id == (int)CurrentLessonPlayModel.ModeType).OrderBy(static row => row.Level).ToArray();
        return levels.LastOrDefault(level => level.Threshold <= model.FeverRatePoint) ?? levels[^1];
    }

    private FeverType GetFeverType(LessonFeverMasterModel master)
    {
        // The position is the value of the FeverType, so Fever0 is the weight of getting no fever.
        int[] weights = [master.Fever0, master.Fever1, master.Fever2, master.Fever3];
        return Draw(Enum.GetValues<FeverType>(), type => weights[(int)type]);
    }

    /// <summary>
    /// An active skill settles it without a draw; otherwise the rate, in thousandths, decides.
    /// </summary>
    private bool FeverContinue(LessonFeverContinueMasterModel master) =>
        Skills(EffectType.FeverContinue).Length > 0 || master.Rate >= model.LogicRandom.Range(1, 1000);

    /// <summary>Draws how many games follow, and with which music.</summary>
    private void SetFeverContinueGamePoint()
    {
        var games = Master.GetLessonFeverGameCount(Draw(Master.GetLessonFeverGame(model.FeverType), static row => row.Rate).ContinueType).Game;
        model.SetFeverGamePoint(games);
        FeverBgmType = model.FeverCount < FeverBgmChangeGamePoint ? LessonBgm.BgmFever : GetFeverBgmType(model.LessonData.HasWeekLesson);
    }

    /// <summary>
    /// Relies on consecutive numbers in LessonBgm: unit 3 gives UnitA + 2, which is UnitC. Units
    /// and products outside the ranges get BgmFever.
    /// </summary>
    private LessonBgm GetFeverBgmType(bool isWeekLesson) => (model.LessonStageModel.StateType, isWeekLesson) switch
    {
        (StateType.NonePartner, _) => LessonBgm.BgmFever,
        (_, true) => model.HeroineMaster.UnitId is >= 1 and <= 4 and var unit ? LessonBgm.UnitA + unit - 1 : LessonBgm.BgmFever,
        _ => model.Lesson.ProductId is >= 1 and <= 5 and var product ? LessonBgm.Product1 + product - 1 : LessonBgm.BgmFever,
    };

    /// <summary>
    /// Goes by the mode of the play model, not by model.LessonMode, which EndCalc moves on to the
    /// next turn.
    /// </summary>
    private void SetBgmType() => CurrentLessonPlayModel.BgmType = CurrentLessonPlayModel.LessonMode switch
    {
        LessonMode.Normal => LessonBgm.Normal,
        LessonMode.Training => LessonBgm.Special,
        LessonMode.Fever => FeverBgmType,
        _ => LessonBgm.None,
    };
}
