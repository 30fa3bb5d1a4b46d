/*
 * Plays a lesson's cut-ins and its link bonus at a chosen moment. Begin starts a lesson and
 * returns the run for chaining; Show waits for the first turn to pass and then plays a cut-in from
 * its template. Gather goes through Show for cut-ins that also need the students on stage. The
 * stage is looked up by its scene root, so it can be used only after Begin.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;
using LocalServer;
using Quill.AssetBundle;
using Quill.Network;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace Looks;

/// <summary>Cut-ins and effects that fill the screen in a lesson, each at its best moment.</summary>
public static class LessonHud
{
    /// <summary>
    /// Stops 18 frames into the lesson's opening, without waiting for a turn as Show does.
    /// </summary>
    [Look("Lesson/Cutin/Title")] public static void Title(Run run) => Begin(run).Frames(18);
    [Look("Lesson/Cutin/Start")] public static void Start(Run run) => Show<LessonActionStartCutin>(run, "Start");
    [Look("Lesson/Cutin/GoingGreat")] public static void GoingGreat(Run run) => Show<LessonActionGoingGreatCutin>(run, "GoingGreat");
    [Look("Lesson/Cutin/Hot")] public static void Hot(Run run) => Show<LessonActionHot03Cutin>(run, "Hot", static cutin => cutin.Init(102));
    [Look("Lesson/Cutin/End")] public static void End(Run run) => Show<LessonActionEndCutin>(run, "End");

    [Look("Lesson/Cutin/TrainingStart")]
    public static void Training(Run run) =>
        Gather<LessonActionTrainingStartCutin>(run, "TrainingStart", static (cutin, students) => cutin.Init(students, 102, false, Nothing));

    [Look("Lesson/Cutin/TrainingEnd")] public static void TrainingEnd(Run run) => Show<LessonActionTrainingEndCutin>(run, "TrainingEnd");

    [Look("Lesson/Cutin/TrainingJudgment")]
    public static void Judgment(Run run) =>
        Show<LessonActionTrainingJudgmentCutin>(run, "TrainingJudgment", static cutin => cutin.DebugInit(DebugLessonCutInType.TrainingJudgmentC));

    [Look("Lesson/Cutin/FeverStart")]
    public static void Fever(Run run) =>
        Gather<LessonActionFeverStartCutin>(run, "FeverStart", static (cutin, students) => cutin.InitStart(students, 103, false, Nothing));

    /// <summary>
    /// Uses the same template as Fever; only InitContinue in place of InitStart makes it the
    /// repeated one.
    /// </summary>
    [Look("Lesson/Cutin/FeverAgain")]
    public static void FeverAgain(Run run) =>
        Gather<LessonActionFeverStartCutin>(run, "FeverStart", static (cutin, students) => cutin.InitContinue(students, 101, false, Nothing));

    [Look("Lesson/Cutin/FeverKeep")]
    public static void FeverKeep(Run run) => Show<LessonActionFeverKeepCutin>(run, "FeverKeep", static cutin => cutin.Init(101));

    [Look("Lesson/Cutin/FeverEnd")] public static void FeverEnd(Run run) => Show<LessonActionFeverEndCutin>(run, "FeverEnd");

    [Look("Lesson/Cutin/FeverResult")]
    public static void FeverResult(Run run) => Show<LessonActionFeverResultCutin>(run, "FeverResult", static cutin => cutin.Init(25));

    [Look("Lesson/LinkBonus")]
    public static void LinkBonus(Run run)
    {
        // The link bonus belongs to the HUD view and is no cut-in, so it does not go through Show
        // and plays during the turn.
        Begin(run).Until(static () => LessonStage.HasPlayed(0.5f), seconds: 60);
        var before = new LinkBonusModel(new Common.LinkBonusData { id = 1, level = 1, exp = 100 });
        // Made from before and then given 60 more exp, so that the gain is all that sets them
        // apart. PlayLinkBonus takes after first; both have the same type, so a swap would still
        // compile.
        var after = new LinkBonusModel(before);
        after.AddExp(60);
        Stage.GetBelow<LessonActionHUDView>()!.PlayLinkBonus(after, before, isHigh: true);
    }

    /// <summary>
    /// Looked up anew at each use, because every look starts the lesson again.
    /// </summary>
    private static SceneObject Stage => Look.Root("LessonAction");

    /// <summary>Up to the title of a lesson.</summary>
    private static Run Begin(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        LessonStage.Begin(run);
        LessonStage.Open(run);
        return run;
    }

    /// <summary>Plays a cut-in after the first turn.</summary>
    private static void Show<T>(Run run, string name, Action<T>? init = null) where T : LessonActionCutinBase
    {
        // Two waits are needed: first until the turn is under way, then until nothing of it plays.
        // The second alone could be met before the turn has begun.
        Begin(run).Until(static () => LessonStage.HasPlayed(0.5f), seconds: 60);
        run.Until(static () => !LessonStage.HasPlayed(0));
        // The name is that of a template under Lesson/Hud/, and T must be the component on its
        // root. Without an init the cut-in plays as the template has it.
        LessonActionCutinManager.Instance.Play(Run.Assets.Find<Template>($"Lesson/Hud/{name}")!.Root.Get<T>()!, init, null);
        run.Frames(1);
    }

    /// <summary>
    /// The students are gathered inside the callback, which runs after Begin has brought up the
    /// stage. Gathered before the call to Show, they would be looked for in a scene not yet loaded.
    /// </summary>
    private static void Gather<T>(Run run, string name, Action<T, LessonActionStudentCharaController[]> init) where T : LessonActionCutinBase =>
        Show<T>(run, name, cutin => init(cutin, [.. Stage.GetAllBelow<LessonActionStudentCharaController>()]));

    /// <summary>
    /// Fills the callback that the training and fever starts ask for, where nothing has to follow.
    /// </summary>
    private static void Nothing() { }
}
