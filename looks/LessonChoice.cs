/*
 * Takes the game to the choice of a lesson and to its preparation. Open starts an account, loads
 * the LessonSelect scene and returns a Hand, with which most looks tap their way on. Popups that
 * depend on a server's answer or on bad timing are opened directly, with data made up here.
 * LessonModel.Instance carries the lessons between the scenes, so it is read only after Open.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonPreparation;
using Engine;
using LocalServer;
using Quill.AssetBundle;
using Quill.Network;

namespace Looks;

/// <summary>The way to a lesson: choosing it, and preparing it.</summary>
public static class LessonChoice
{
    [Look("LessonSelect")] public static void Select(Run run) => Open(run);
    /// <summary>
    /// The new account has something to close before the choice can be tapped; so do Closed and
    /// PrepareFirst.
    /// </summary>
    [Look("LessonSelect/New")] public static void New(Run run) => Open(run, SampleAccount.New).Tap(run, "とじる");
    [Look("LessonSelect/Closed")] public static void Closed(Run run) => Open(run, SampleAccount.New).Tap(run, "とじる", "weekTab");
    [Look("LessonSelect/Week")] public static void Week(Run run) => Open(run).Tap(run, "weekTab");
    [Look("LessonSelect/Drops")] public static void Drops(Run run) => Open(run).Tap(run, "ドロップ");

    [Look("LessonSelect/Requests")]
    public static void Requests(Run run)
    {
        Open(run);
        // One number serves as both id and effect value, and one text as both name and
        // description: Some(5, …, 1) has id 5, value 5 and status 1.
        CommonEvent.EventfesRequestData Some(int effect, string name, int status) =>
            new() { id = effect, name = name, description = name, effect_value = effect, status = status };
        // The answer is made here and not asked of the server. Its list holds statuses 0, 1 and 2,
        // and the other two lists are empty but not null.
        var requests = new LessonRequestModel(new Lesson.Answer
        {
            request_list = [Some(5, "陽だまり組を2人以上", 1), Some(12, "ボイスの高い声優を中央に", 2), Some(25, "", 0), Some(60, "同じ作品の4人で", 1)],
            training_request_list = [], extra_request_list = [],
        });
        Cards.Open<LessonSelectRequestListPopup>("Lesson/Select/RequestListPopup").Init(requests);
        run.Frames(30);
    }

    [Look("LessonSelect/Request")]
    public static void Request(Run run)
    {
        // Needs the popup of Requests, whose rows hold the detailButton.
        Requests(run);
        new Hand(run).Tap(run, "detailButton");
    }

    [Look("LessonSelect/Opened")]
    public static void Opened(Run run)
    {
        Open(run);
        var screen = Look.Root("LessonSelect").GetBelow<LessonSelectPresenter>()!;
        // Made below the presenter's object, so that it belongs to the screen already showing.
        var news = Run.Assets.Find<Template>("Lesson/Select/Opened")!.Make<LessonSelectContentsRelease>(screen.Object);
        // Announces the fourth lesson of the list, so the account must have at least four.
        news.Init(LessonModel.Instance.LessonDataList[3], static () => { });
    }

    [Look("LessonPreparation")] public static void Prepare(Run run) => Open(run).Tap(run, "Chapter 3");
    [Look("LessonPreparation/Orders")] public static void Orders(Run run) => Open(run).Tap(run, "Chapter 3", "オーダー");
    [Look("LessonPreparation/Links")] public static void Links(Run run) => Open(run).Tap(run, "Chapter 3", "リンクボーナス");
    [Look("LessonPreparation/New")] public static void PrepareFirst(Run run) => Open(run, SampleAccount.New).Tap(run, "とじる", "Chapter 1");

    [Look("LessonPreparation/TooTired")]
    public static void TooTired(Run run)
    {
        var hand = Open(run);
        hand.Tap(run, "Chapter 3");
        var stamina = UserModelManager.Instance.GetStamina(StaminaType.Lesson)!;
        // Stamina drops to 3 of 100 in the client's model, after the preparation has opened and
        // before the start is tapped. Lowered earlier, it could be replaced while the scenes load.
        stamina.UpdateStamina(new() { type = (int)StaminaType.Lesson, current = 3, max = 100, recovery_at = 1 });
        hand.Tap(run, "startLessonButton");
    }

    [Look("LessonPreparation/Closed")]
    public static void ClosedMeanwhile(Run run)
    {
        Open(run);
        // Opened directly, since the period would otherwise have to end while the player is
        // choosing.
        Cards.Open<LessonOutOfPeriodPopup>("Lesson/Select/OutOfPeriodPopup").Init(null);
        run.Frames(30);
    }

    [Look("LessonPreparation/Debug")]
    public static void Debug(Run run)
    {
        Open(run).Tap(run, "Chapter 3");
        // The panel works on the shared lesson model, so a lesson is chosen first. Both callbacks
        // do nothing.
        Cards.Open<LessonPreparationDebugPanel>("Lesson/Preparation/DebugPanel").Init(LessonModel.Instance, static () => { }, static () => { });
        run.Frames(30);
    }

    /// <summary>
    /// The scene comes additively on top of the entered game. The 20 frames after its arrival let
    /// it settle before a caller's first tap.
    /// </summary>
    internal static Hand Open(Run run, SampleAccount account = SampleAccount.Weeks)
    {
        Playing.Start(run, SceneType.Title, account);
        Playing.Enter(run);
        SequenceManager.Instance.ChangeScene(SceneType.LessonSelect, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(run, SceneType.LessonSelect);
        run.Frames(20);
        return new Hand(run);
    }
}
