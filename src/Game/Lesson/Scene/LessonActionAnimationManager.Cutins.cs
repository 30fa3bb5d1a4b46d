/*
 * Picks the full-screen cut-ins around a turn from the state computed for it and plays them one at
 * a time. ChangeTurn awaits PlayAnnouncements before the turn's timeline, and PlayTurnResult
 * awaits PlayModeChange after the results; both keep touches away meanwhile. Each reads Now and
 * Teacher, so turnIndex must already point to the turn being played. Every cut-in goes through
 * LessonActionCutinManager, and the turn waits until either the manager or the cut-in itself calls
 * done.
 */
using Quill;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace BRIO.Menu.Lesson.LessonAction;

// Cut-ins that fill the screen before a turn and after it
partial class LessonActionAnimationManager
{
    /// <summary>
    /// The draw runs from 0 to 999 and passes when it is not above the weight: with a weight of
    /// 300, the draws 0 to 300 pass, 301 of 1000.
    /// </summary>
    private const int FeverKeepRange = 1000;

    /// <summary>
    /// Played by Begin on the first turn that is seen; only when it has ended are speed and pausing
    /// set up.
    /// </summary>
    [Authored] private LessonActionStartCutin startCutIn;
    [Authored] private LessonActionTrainingStartCutin trainingStartCutIn;
    [Authored] private LessonActionTrainingEndCutin trainingEndCutIn;
    [Authored] private LessonActionTrainingJudgmentCutin trainingJudgmentCutIn;
    [Authored] private LessonActionFeverStartCutin feverStartCutIn;
    [Authored] private LessonActionFeverKeepCutin feverKeepCutIn;
    [Authored] private LessonActionFeverEndCutin feverEndCutIn;
    [Authored] private LessonActionFeverResultCutin feverResultCutIn;
    [Authored] private LessonActionHot03Cutin effectCutIn;
    [Authored] private LessonActionGoingGreatCutin goingGreatCutinCutIn;

    /// <summary>Announces what the turn will decide or bring.</summary>
    private async Task PlayAnnouncements()
    {
        // A chosen debug cut-in replaces the judgment, the fever cut-in and the fever chance sign,
        // and their random draw is not taken. The production cut-in further down still follows.
        if (BasicConfig.Instance.IsDebugMode && Session.DebugLessonCutInType != DebugLessonCutInType.None)
        {
            await PlayDebugCutIn(Session.DebugLessonCutInType);
        }
        else
        {
            if (Now.TrainingPoint == 1)
            {
                Tell(LessonSe.lesson_023, 2, Teacher);
                await Play(trainingJudgmentCutIn, cutin => cutin.Init(Now.NextFeverType));
            }
            // The draw comes last, so a number is taken only in a fever whose points rise.
            // Reordering these conditions would shift the later draws from AnimationRandom, and a
            // resumed lesson would look different.
            if (Now.LessonMode == LessonMode.Fever && Now.FeverGamePoint < Now.NextFeverGamePoint
                && MasterModelManager.Instance.GetLessonFeverContinueEffect(Now.NextFeverGamePoint).Weight >= model.AnimationRandom.Range(0, FeverKeepRange))
            {
                Tell(LessonSe.lesson_010);
                await Play(feverKeepCutIn, cutin => cutin.Init(Teacher));
            }
            if (Now.TrainingPoint == 1 || Now.FeverGamePoint == 1)
            {
                // Remembered until PlayTurnResult, which plays "end" only if this is set and then
                // clears it.
                isFeverChance = true;
                feverChanceAnim.Play("start");
            }
        }
        if (Now.ProductionType != LessonProductionType.ProductionCutIn)
            return;
        Tell(LessonSe.lesson_010);
        if (Now.LessonMode == LessonMode.Training)
            await Play(goingGreatCutinCutIn);
        else
            await Play(effectCutIn, cutin => cutin.Init(Teacher));
    }

    /// <summary>Shows the mode to which the turn has led.</summary>
    private async Task PlayModeChange()
    {
        var next = GetNpcId(Now, isNext: true);
        var isLast = Now.StageModel.IsStageEnd;
        // Pairs without a case, such as Normal to Normal, show nothing.
        switch (Now.LessonMode, Now.NextLessonMode)
        {
            case (LessonMode.Normal, LessonMode.Training):
                Tell(LessonSe.lesson_008, 1, Teacher);
                // The view is given the mode being left, not the one being entered, and before the
                // cut-in starts.
                hudPresenter.LessonModeViewInit(LessonMode.Normal);
                // The cut-in receives done itself and must call it, or the turn never goes on.
                await Awaited(done => Show(trainingStartCutIn, cutin => cutin.Init(charaControllerList, Teacher, isLast, done)));
                break;
            case (LessonMode.Training, LessonMode.Normal):
                Tell(LessonSe.lesson_011);
                hudPresenter.LessonModeViewInit(LessonMode.Training);
                await Play(trainingEndCutIn);
                break;
            case (LessonMode.Training, LessonMode.Fever):
                Tell(LessonSe.lesson_009, 3, next);
                hudPresenter.LessonModeViewInit(LessonMode.Training);
                await Awaited(done => Show(feverStartCutIn, cutin => cutin.InitStart(charaControllerList, next, isLast, done)));
                break;
            case (LessonMode.Fever, LessonMode.Normal):
                Tell(LessonSe.lesson_011);
                hudPresenter.LessonModeViewInit(LessonMode.Fever);
                await Play(feverEndCutIn);
                // Waits for the end cut-in first, so the voice and the total don't overlap it.
                Tell(LessonSe.lesson_012, 4, Teacher);
                await Play(feverResultCutIn, cutin => cutin.Init(Now.FeverTotalCount));
                break;
            // Fever to Normal is caught above, so this sees only fevers that don't end there.
            // Points going from 1 to 2 play it; from 2 to 2 nothing plays.
            case (LessonMode.Fever, _) when Now.FeverGamePoint < Now.NextFeverGamePoint:
                Tell(LessonSe.lesson_009, 5, Teacher);
                await Awaited(done => Show(feverStartCutIn, cutin => cutin.InitContinue(charaControllerList, next, isLast, done)));
                break;
        }
    }

    private async Task PlayDebugCutIn(DebugLessonCutInType type)
    {
        var (students, isLast) = (charaControllerList, Now.StageModel.IsStageEnd);
        // Three of a kind follow each other, one for each teacher.
        int Of(DebugLessonCutInType first) => 103 - (type - first);
        // The cases lean on the order of the enum's values: each "<=" takes whatever the cases
        // above left over. A new value has to fit that order here too.
        switch (type)
        {
            case <= DebugLessonCutInType.TrainingJudgmentC: await Play(trainingJudgmentCutIn, cutin => cutin.DebugInit(type)); break;
            case <= DebugLessonCutInType.TrainingStartC:
                // The first of the three gives teacher 103, the second 102 and the third 101.
                await Awaited(done => Show(trainingStartCutIn, cutin => cutin.Init(students, Of(DebugLessonCutInType.TrainingStartA), isLast, done)));
                break;
            case DebugLessonCutInType.TrainingEnd: await Play(trainingEndCutIn); break;
            case <= DebugLessonCutInType.FeverStartC:
                await Awaited(done => Show(feverStartCutIn, cutin => cutin.InitStart(students, Of(DebugLessonCutInType.FeverStartA), isLast, done)));
                break;
            case <= DebugLessonCutInType.FeverKeepC: await Play(feverKeepCutIn, cutin => cutin.Init(Of(DebugLessonCutInType.FeverKeepA))); break;
            case DebugLessonCutInType.FeverEnd: await Play(feverEndCutIn); break;
            case DebugLessonCutInType.FeverResult: await Play(feverResultCutIn, static cutin => cutin.Init(999)); break;
        }
    }

    /// <summary>
    /// Waits for nothing, so the sound runs along with the cut-in started next. With voice 0 only
    /// the effect is heard and teacher is ignored.
    /// </summary>
    private static void Tell(LessonSe effect, int voice = 0, int teacher = 0)
    {
        Sound.PlaySe(effect);
        if (voice > 0)
            Sound.PlayNpcVoice(voice, teacher);
    }

    /// <summary>Ends with the cut-in.</summary>
    private Task Play<T>(T cutin, Action<T>? init = null) where T : LessonActionCutinBase =>
        Awaited(done => LessonActionCutinManager.Instance.Play(cutin, init, done));

    /// <summary>Plays a cut-in that says by itself when the turn may go on.</summary>
    private static void Show<T>(T cutin, Action<T> init) where T : LessonActionCutinBase => LessonActionCutinManager.Instance.Play(cutin, init, null);
}
