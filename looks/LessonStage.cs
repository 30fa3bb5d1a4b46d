/*
 * Finds a lesson whose second or third turn is worth looking at, then plays it up to that turn.
 * Play starts the game, begins a lesson and runs the game's own logic on throwaway scene models,
 * seed after seed, before anything is shown. The seed that fits goes to the server and the client
 * through Choose, and only then does the lesson's scene open. The steps share
 * LessonModel.Instance, so their order matters: Begin, Choose, the preparation, Open.
 * LessonResults builds on Begin, Choose and Open in the same order.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Menu.Lesson.LessonPreparation;
using Engine;
using LocalServer;
using Quill.AssetBundle;
using Quill.Network;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace Looks;

/// <summary>Lessons as they are played: each from a seed of its own, up to a turn worth seeing.</summary>
public static class LessonStage
{
    [Look("LessonAction")] public static void Running(Run run) => Play(run, TurnCategory.Running, BeginTraining);
    [Look("LessonAction/Voices")] public static void Voices(Run run) => Play(run, TurnCategory.VoiceTraining);
    [Look("LessonAction/Reading")] public static void Reading(Run run) => Play(run, TurnCategory.Reading);
    [Look("LessonAction/Singing")] public static void Singing(Run run) => Play(run, TurnCategory.Singing);
    [Look("LessonAction/Etude")] public static void Etude(Run run) => Play(run, TurnCategory.Etude);
    [Look("LessonAction/Breath")] public static void Breath(Run run) => Play(run, TurnCategory.Breath);
    [Look("LessonAction/Photos")] public static void Photos(Run run) => Play(run, TurnCategory.Gravure);
    [Look("LessonAction/Dancing")] public static void Dancing(Run run) => Play(run, TurnCategory.Dancing);
    [Look("LessonAction/Training")] public static void Training(Run run) => Play(run, LessonMode.Training, BeginTraining);
    [Look("LessonAction/Fever")] public static void Fever(Run run) => Play(run, LessonMode.Fever, static () => Session.IsFeverModeStart = true);

    /// <summary>
    /// The dates below are set before the player logs in, and always fall in the year after the
    /// world's present one.
    /// </summary>
    [Look("LessonAction/Summer")] public static void Summer(Run run) => Play(run, TurnCategory.Running, BeginTraining, date: (7, 20));
    [Look("LessonAction/Autumn")] public static void Autumn(Run run) => Play(run, TurnCategory.Breath, date: (11, 15));
    [Look("LessonAction/Winter")] public static void Winter(Run run) => Play(run, TurnCategory.Singing, date: (1, 15));
    [Look("LessonAction/Wishes")] public static void Wishes(Run run) => Play(run, TurnCategory.VoiceTraining, date: (7, 5));

    [Look("LessonAction/Pause")]
    public static void Pause(Run run)
    {
        Play(run, TurnCategory.VoiceTraining);
        new Hand(run).Tap("ひと休み");
        run.Frames(20);
    }

    private static LessonModel Session => LessonModel.Instance;

    private static void BeginTraining() => Session.IsTrainingModeStart = true;

    /// <summary>
    /// Wants a turn of this category in which at least three cards succeed.
    /// </summary>
    private static void Play(Run run, TurnCategory category, Action? prepare = null, (int Month, int Day)? date = null) =>
        Play(run, turn => turn.StageModel.NowTurnModel.Category == category && IsFine(turn), prepare, date);

    private static bool IsFine(LessonActionPlayModel turn) => turn.LessonActionCardModelList.Count(static card => card.IsSuccess) > 2;

    /// <summary>
    /// Here the mode alone decides; the number of successful cards does not matter.
    /// </summary>
    private static void Play(Run run, LessonMode mode, Action prepare) => Play(run, turn => turn.LessonMode == mode, prepare);

    /// <summary>Goes to the midst of the first turn that fits, which is to be the second or third of its lesson.</summary>
    private static void Play(Run run, Predicate<LessonActionPlayModel> isWanted, Action? prepare, (int Month, int Day)? date = null)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        // Comes before Enter, so that the login and the lesson already fall on the new day.
        if (date is { } day)
            Playing.SetDate(world, day);
        Playing.Enter(run);
        var start = Begin(run);
        int turn;
        do
        {
            // Begin leaves the seed at 0, so the first one tried is 1.
            start.random_seed++;
            // Only the client's session learns of the seeds that are tried. The preparation
            // follows, so that its flag is set on the session that the new state is made from.
            Session.SetLessonStartResponseData(start);
            prepare?.Invoke();
            var state = new LessonActionSceneModel();
            state.Init(Session);
            // Looks at the indexes 1 and 2 only, and answers -1 if neither fits: a wanted turn at
            // index 0 or 3 leads to the next seed. The list must hold at least three turns, or
            // FindIndex throws.
            turn = LessonActionLogic.Execute(state, 10).LessonPlayModelList.FindIndex(1, 2, isWanted);
        }
        while (turn < 0);
        // Until now the server still had the seed given to Begin. With different seeds the two
        // sides would not play the same lesson.
        Choose(start, start.random_seed);
        // Choose has set the session's start data anew, so the preparation is repeated to match
        // what the search found.
        prepare?.Invoke();
        Open(run);
        var stage = Look.Root("LessonAction").GetBelow<LessonActionInGame>()!;
        // The turns before the wanted one are played out first, hence the long limit. The turn's
        // index changes before there is much to see, so its timeline must also have passed 1.4
        // seconds.
        run.Until(() => stage.TurnIndex == turn && HasPlayed(1.4f), seconds: 200);
    }

    /// <summary>Whether the title or the turn that is being played has come so far.</summary>
    public static bool HasPlayed(float seconds)
    {
        // Looked up again at each call. While there is no timeline, or it stands still, the answer
        // is false, so this can be polled from the moment the scene is open.
        var timeline = Look.Root("LessonAction").GetBelow<TimelinePlayer>();
        return timeline.Exists() && timeline.IsPlaying && timeline.Time > seconds;
    }

    /// <summary>Lets the lesson that has begun be a certain one, for both sides.</summary>
    public static void Choose(CommonLesson.StartData start, int seed)
    {
        // Changes the caller's object too. The server must have a running lesson by now, so this
        // can only follow a LessonStart that was answered.
        start.random_seed = seed;
        Playing.Change(player => player.Get<LessonBook>().running.given.random_seed = seed);
        Session.SetLessonStartResponseData(start);
    }

    /// <summary>Begins the first chapter with the player's first deck.</summary>
    public static CommonLesson.StartData Begin(Run run, int seed = 0)
    {
        // Fills the list of lessons from which the next line takes the first.
        Playing.Await(run, Session.RequestLessonIndex(LessonType.Main));
        var lesson = Session.LessonDataList[0];
        Session.SetSelectLessonStageId(LessonType.Main, lesson.Id, lesson.LessonId, chapterId: 1, heroineId: 1);
        // The preparation is made from the session's selected stage, so the selection has to come
        // before it.
        var (preparation, deck) = (new LessonPreparationSceneModel(Session.Lesson.LessonStageModel), UserModelManager.Instance.LessonDeckList[0]);
        preparation.SetLessonableLinkBonusList(deck);
        preparation.SetDeck(deck);
        var command = new LessonStart(lesson.LessonId, 1, 1, deck.Id);
        Playing.Await(run, command.Send());
        // The response can be read only after the wait, which also throws here if the command
        // failed.
        var start = command.ResponseData.start;
        Choose(start, seed);
        return start;
    }

    /// <summary>
    /// Needs a session that has its start data. Returns once the lesson's scene is there and takes
    /// touches.
    /// </summary>
    public static void Open(Run run)
    {
        SequenceManager.Instance.ChangeScene(SceneType.LessonAction, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.LessonAction);
    }
}
