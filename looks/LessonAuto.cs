/*
 * Shows a lesson handed over to go on by itself, from the offer to the results after time away.
 * Open starts a lesson and brings up the offer in its first turn. Return accepts it, restarts the
 * game, moves the world's clock on and enters again, which leads back into the lesson. Open
 * returns the world for that purpose, as the clock belongs to it.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;
using LocalServer;
using Quill.Network;

namespace Looks;

/// <summary>Lessons that go on while the player is away.</summary>
public static class LessonAuto
{
    [Look("LessonAuto/Offer")] public static void Offer(Run run) => Open(run);

    [Look("LessonAuto/Leaving")]
    public static void Leaving(Run run)
    {
        Open(run);
        // This is the offer's own button, with the full-width mark; おまかせ without it is the one
        // that brings up the offer.
        new Hand(run).Tap("おまかせ！");
        run.Frames(50);
    }

    [Look("LessonAuto/ComingBack")]
    public static void ComingBack(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        LessonAutoPreparationViewManager.CreateInstance();
        // The progress is set by hand before Initialize, so that the resume view can open without
        // a lesson having been left.
        LessonAutoModel.Instance.LessonAutoProgress = 2;
        LessonAutoPreparationViewManager.Instance.Initialize(LessonAutoPreparationViewManager.Instance.OpenResumeView);
        run.Frames(30);
    }

    /// <summary>After some minutes, in the midst of a lesson.</summary>
    [Look("LessonAuto/Result")] public static void Result(Run run) => Return(run, 400);

    /// <summary>After a day.</summary>
    [Look("LessonAuto/End")] public static void End(Run run) => Return(run, 86400);

    [Look("Home/LessonReturn")]
    public static void LessonReturn(Run run)
    {
        Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        // The lesson is begun but not played, so the player who enters again from the title has
        // one unfinished.
        LessonStage.Begin(run);
        SequenceManager.Instance.ReturnTitle();
        Playing.Await(run, SceneType.Title);
        Playing.Enter(run);
        run.Frames(30);
    }

    /// <summary>Asks in the first turn of a lesson how long it could go on.</summary>
    public static World Open(Run run)
    {
        var world = Playing.Start(run, SceneType.Title, SampleAccount.Weeks);
        Playing.Enter(run);
        LessonStage.Begin(run);
        LessonStage.Open(run);
        var hand = new Hand(run);
        // おまかせ is tapped only once the turn is under way, with up to 60 seconds allowed for it.
        run.Until(static () => LessonStage.HasPlayed(0.5f), seconds: 60);
        hand.Tap("おまかせ");
        run.Frames(40);
        return world;
    }

    private static void Return(Run run, int seconds)
    {
        var world = Open(run);
        new Hand(run).Tap("おまかせ！");
        // The restart must wait until save slot 0 is marked as automatic, or the game could come
        // back without the handover.
        run.Until(static () => LessonSaveData.Load(0).IsAutoLesson);
        GameManager.Instance.Restart();
        Playing.Await(run, SceneType.Title);
        run.Frames(30);
        // Time moves on while the title is showing, so entering sees the whole absence at once:
        // 400 is 6 minutes 40 seconds, 86400 a day.
        world.TimeOffset += seconds;
        Playing.Enter(run, SceneType.LessonAction);
        run.Until(static () => PopupManager.Instance.IsOpenPopup, seconds: 60);
        run.Frames(80);
        // Results may come as several popups. Each OK is tapped and given 30 frames to bring the
        // next, until a popup has no label that reads exactly OK.
        while (PopupManager.Instance.Object.GetAllBelow<Label>().Exists(static label => label.Text == "OK"))
        {
            new Hand(run).Tap("OK");
            run.Frames(30);
        }
    }
}
