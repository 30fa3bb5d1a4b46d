using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Menu.Lesson.LessonPreparation;
using Engine;
using LocalServer;
using Quill.AssetBundle;
using Quill.Network;

namespace Looks;

/// <summary>Lessons as they are played: each from a seed of its own, up to a turn worth seeing.</summary>
public static class LessonStage
{
    [Look("LessonAction")] public static void Running(Run run) => Play(run, TurnCategory.Running);
    [Look("LessonAction/Voices")] public static void Voices(Run run) => Play(run, TurnCategory.VoiceTraining);
    [Look("LessonAction/Reading")] public static void Reading(Run run) => Play(run, TurnCategory.Reading);
    [Look("LessonAction/Singing")] public static void Singing(Run run) => Play(run, TurnCategory.Singing);
    [Look("LessonAction/Etude")] public static void Etude(Run run) => Play(run, TurnCategory.Etude);
    [Look("LessonAction/Breath")] public static void Breath(Run run) => Play(run, TurnCategory.Breath);
    [Look("LessonAction/Photos")] public static void Photos(Run run) => Play(run, TurnCategory.Gravure);
    [Look("LessonAction/Dancing")] public static void Dancing(Run run) => Play(run, TurnCategory.Dancing);
    [Look("LessonAction/Training")] public static void Training(Run run) => Play(run, LessonActionConfig.LessonMode.Training);
    [Look("LessonAction/Fever")] public static void Fever(Run run) => Play(run, LessonActionConfig.LessonMode.Fever);

    [Look("LessonAction/Pause")]
    public static void Pause(Run run)
    {
        Play(run, TurnCategory.VoiceTraining);
        new Hand(run).Tap("ひと休み");
        run.Frames(20);
    }

    private static LessonModel Session => LessonModel.Instance;

    private static void Play(Run run, TurnCategory category) => Play(run, turn => turn.StageModel.NowTurnModel.Category == category && turn.LessonActionCardModelList.Count(static card => card.IsSuccess) > 2);
    private static void Play(Run run, LessonActionConfig.LessonMode mode) => Play(run, turn => turn.LessonMode == mode);

    /// <summary>Goes to the midst of the first turn that fits, which is to be the second or third of its lesson.</summary>
    private static void Play(Run run, Predicate<LessonActionPlayModel> isWanted)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        for (var seed = 1; ; seed++)
        {
            Begin(run, seed);
            var state = new LessonActionSceneModel();
            state.Init(Session);
            var turn = LessonActionLogic.Execute(state, 10).LessonPlayModelList.FindIndex(isWanted);
            if (turn is < 1 or > 2)
                continue;
            Begin(run, seed);
            Open(run);
            Await(run, turn);
            return;
        }
    }

    /// <summary>Begins the first chapter with the player's first deck.</summary>
    public static void Begin(Run run, int seed)
    {
        var isDone = false;
        Session.RequestLessonIndex(LessonType.Main, () => isDone = true, Fail);
        run.Until(() => isDone);
        var lesson = Session.LessonDataList[0];
        Session.SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapterId: 1, heroineId: 1);
        Session.SelectStageData = lesson.FindStage(1, 1);
        var (preparation, deck) = (new LessonPreparationSceneModel(Session.SelectStageData!), UserModelManager.Instance.LessonDeckList[0]);
        preparation.SetLessonableLinkBonusList(deck);
        preparation.SetDeck(deck);
        var start = new LessonStart(lesson.LessonId, 1, 1, deck.Id);
        isDone = false;
        start.Play(() =>
        {
            start.ResponseData.start.random_seed = seed;
            Session.SetLessonStartResponseData(start.ResponseData.start);
            isDone = true;
        }, Fail);
        run.Until(() => isDone);

        static void Fail(NetworkException error) => throw error;
    }

    public static void Open(Run run)
    {
        SequenceManager.Instance.ChangeScene(SceneType.LessonAction, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.LessonAction);
    }

    /// <summary>Until everybody is busy with the turn.</summary>
    private static void Await(Run run, int turn)
    {
        var stage = Run.Scenes.Find("LessonAction")!.Roots[0].GetBelow<LessonActionInGame>()!;
        run.Until(() => stage.TurnIndex == turn && stage.Get<TimelinePlayer>()!.Time > 1, seconds: 200);
    }
}
