/*
 * Plays the tutorial from its start with an automatic beginner and checks where it leads. The
 * tests cover a player who skips the stories, the way on to recordings and the theatre, a refused
 * step, and a game closed at each step. Runs are started on a temporary data folder that belongs
 * to the test, so that a later run can go on from what an earlier one saved. Each run is disposed
 * before the folder is deleted.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Recording;
using Engine;
using LocalServer;
using Looks;
using Xunit;

namespace Game.Tests.Tutorial;

/// <summary>The first hour, played by somebody who taps whatever leads on.</summary>
public sealed class FirstHourTests : IDisposable
{
    /// <summary>
    /// Entry and End themselves are left out, as the comparison is strict on both sides. The order
    /// is that of the enum's values, which the last test relies on.
    /// </summary>
    private static readonly TutorialProgress[] Steps =
        [.. Enum.GetValues<TutorialProgress>().Where(static step => step is > TutorialProgress.Entry and < TutorialProgress.End)];

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Runs that follow each other in one test share the folder, and with it whatever the game has
    /// saved.
    /// </summary>
    private Run Start()
    {
        var run = new Run(new RunOptions { ContentFolder = Path.Combine(AppContext.BaseDirectory, "../../../../..", Look.Content), DataFolder = folder });
        Run.Log.Printer = static _ => { };
        return run;
    }

    [Fact]
    public void Who_skips_all_stories_is_at_home_within_two_minutes_and_nothing_of_the_tutorial_is_left()
    {
        using var run = Start();
        var beginner = new Beginner(run);
        beginner.ComeHome();
        // The time is read from the run's clock in seconds. The lower bound catches a tutorial
        // that was passed over instead of played.
        Assert.InRange(Run.Clock.Time, 30, 120);
        Assert.Equal("たかはし", UserModelManager.Instance.UserName);
        beginner.PlayUntil(static () => SequenceManager.Instance.IsScene(SceneType.LessonPreparation));
        run.Frames(60);
        // The guide goes on with the lesson of the tutorial.
        Assert.Equal((1, 1), (LessonModel.Instance.Lesson.ProductId, LessonModel.Instance.Lesson.HeroineId));
        Assert.False(TutorialManager.IsValid);
        Assert.False(Run.Bundles.IsOpen("tutorial/tutorialmanager"));
        Playing.Change(static account => Assert.DoesNotContain((int)NavigationId.Lesson, account.Get<Standing>().navigations));
    }

    [Fact]
    public void After_the_first_chapter_that_is_mastered_the_way_leads_to_a_recording_that_can_be_made()
    {
        using var run = Start();
        var beginner = new Beginner(run);
        var world = beginner.ComeHome();
        Assert.False(UserModelManager.Instance.ContentsLock.IsUnlockRecording);
        // Each stage of chapter 1 is set one short of its goal: with a ClearProgress of 10 it
        // would stand at 9. A single lesson can then finish the chapter, and the test needn't play
        // it through. Recordings are still locked at this point, as asserted just before.
        Playing.Change(account =>
        {
            foreach (var chapter in world.Master.LessonStageMasterAsset.ModelList.Where(static chapter => chapter.ChapterId == 1))
                account.Get<LessonBook>().Find(chapter, 0).progress = chapter.ClearProgress - 1;
        });
        beginner.PlayUntil(static () => SequenceManager.Instance.IsScene(SceneType.LessonPreparation));
        new Hand(run).Tap("レッスン開始");
        beginner.PlayUntil(static () => SequenceManager.Instance.IsScene(SceneType.RecordingSelect), seconds: 180);
        Playing.Await(run, SceneType.RecordingSelect);
        new Hand(run).Tap("とじる");
        new Hand(run).Tap("キャスティングへ");
        Playing.Await(run, SceneType.RecordingPreparation);
        // The player's own recording is no harder than the one that went well in the tutorial.
        Assert.Equal(LevelType.Beginner, RecordingModel.Instance.SelectStage!.Level);

        // After that, the way leads on to the theatre.
        new Hand(run).Tap(run, "guestIcon", "呼ぶ", "収録スタート", "結果へ");
        beginner.PlayUntil(static () => SequenceManager.Instance.IsScene(SceneType.RecordingSelect));
        Playing.Await(run, SceneType.RecordingSelect);
        new Hand(run).Tap("homeButton");
        run.Until(static () => TutorialManager.IsPlaying && Target == "subMenuButton");
    }

    [Fact]
    public void A_step_that_was_refused_is_pointed_at_again()
    {
        using var run = Start();
        var beginner = new Beginner(run) { Reads = true };
        var (world, hand) = (beginner.Come(TutorialProgress.Lesson), new Hand(run));
        // Target joins the names of all buttons pointed at, so two pointers at once would give a
        // longer name and not match. Waiting for the exact name therefore also checks that just
        // this button is shown.
        run.Until(static () => Target == "recommendedButton");
        hand.Tap("recommendedButton");
        run.Until(static () => Target == "okButton");
        // The refusal is queued only now, right before the tap, so that it meets the command of
        // this step and not an earlier one.
        world.Refusals.Enqueue(new Refusal(Refusal.BadInput, "いまは、だめです"));
        hand.Tap("okButton");
        hand.See("いまは、だめです");
        hand.Tap("OK");
        // After the refusal either button will do, as the guide may resume at the confirmation or
        // at the choice before it. What counts is that it points somewhere and that the step can
        // then be finished.
        run.Until(static () => Target is "okButton" or "recommendedButton");
        beginner.PlayUntil(static () => TutorialModel.Instance.NextProgress > TutorialProgress.Lesson);
    }

    /// <summary>The button that the player is to tap.</summary>
    private static string Target => string.Concat(TutorialManager.Instance.Object.GetAllBelow<TutorialObjectHighlight>()
        .Where(static pointer => pointer.Target.Exists()).Select(static pointer => pointer.Target!.Name));

    [Fact]
    public void Who_closes_the_game_at_any_step_goes_on_there()
    {
        // booked is the progress that the game had reached when it was last closed, and the next
        // run must not fall behind it. seen gathers the step at which each run stopped.
        var (seen, booked) = (new List<TutorialProgress>(), TutorialProgress.Invalid);
        foreach (var step in Steps)
        {
            // The run is disposed at the end of each pass, which is the closing of the game, and
            // the next pass opens it again on the same folder.
            using var run = Start();
            Playing.Start(run, SceneType.Title, SampleAccount.Beginner);
            var beginner = new Beginner(run) { Reads = true };
            // Invalid is what Progress holds until the game knows where the player stands, so
            // comparing it with booked any earlier would fail for no reason.
            beginner.PlayUntil(static () => TutorialModel.Instance.Progress != TutorialProgress.Invalid);
            Assert.True(TutorialModel.Instance.Progress >= booked, $"{booked} was lost: {TutorialModel.Instance.Progress}");
            beginner.PlayUntil(() => TutorialModel.Instance.NextProgress >= step);
            run.Frames(30);
            booked = TutorialModel.Instance.Progress;
            seen.Add(TutorialModel.Instance.NextProgress);
        }
        // Waiting for NextProgress with >= would also accept a jump over a step. Equality with
        // Steps rules that out: each run has to stop at exactly its own step.
        Assert.Equal(Steps, seen);
    }
}
