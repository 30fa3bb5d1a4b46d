/*
 * Plays lessons on the screen with taps and the back key, and checks what is shown and what stays
 * behind. A test calls Open, which begins a lesson with a fixed seed and opens its scene, and then
 * lets frames pass until a turn, a cut-in or a button is reached. The LessonModel singleton holds
 * the running lesson and save slot 0 its stored state, so tests that leave a lesson check or clear
 * both. ComeBack releases the first and enters again from the second.
 */
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using BRIO.Sound;
using Engine;
using Game.Tests.Framework;
using LocalServer;
using Looks;
using Quill.Network;
using Xunit;

namespace Game.Tests.Lesson;

/// <summary>Lessons as they are watched, from the start to the result and back.</summary>
public sealed class LessonSceneTests : LessonScreenTest
{
    /// <summary>
    /// Two lessons can be compared draw by draw because they begin with the same number.
    /// </summary>
    private const int Seed = 7;

    /// <summary>The next draws of the lesson's own chance: they tell how often it was asked.</summary>
    private static (int, int) NextDraws => (Session.LogicRandom.Range(0, int.MaxValue), Session.AnimationRandom.Range(0, int.MaxValue));

    /// <summary>
    /// The action prepare runs after the lesson has begun and before its scene opens, so the scene
    /// finds what it set on Session. It cannot choose IsHighSpeedLesson, which is overwritten right
    /// after it. Triple speed is set for hurried and unhurried lessons alike.
    /// </summary>
    private void Open(bool isHurried, Action? prepare = null)
    {
        LessonStage.Begin(Run, Seed);
        prepare?.Invoke();
        Session.IsHighSpeedLesson = isHurried;
        GameManager.Instance.SaveData.LessonActionOption.SetLessonSpeedSettings(LessonActionOption.LessonSpeedSettings.TripleSpeed);
        LessonStage.Open(Run);
    }

    [Fact]
    public void A_lesson_is_watched_repeated_and_closed_and_leaves_nothing_behind()
    {
        Open(isHurried: true);
        AwaitTurn(10);
        TapThrough("retryButton");
        // The turn is asked for as well as the count: while the old lesson's turn 10 still stands,
        // the next AwaitTurn(10) would return at once.
        Run.Until(static () => Session.Lesson.RepeatCount == 2 && Stage.TurnIndex < 10);
        Assert.True(Run.Screen.KeepAwake);
        AwaitTurn(10);
        End();
        Playing.Await(Run, SceneType.LessonSelect);
        AssertClean();
        Assert.False(LessonSaveData.IsExist(0));
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_stops_holds_a_lesson_only_until_it_is_there_again(bool standsStill)
    {
        Open(isHurried: true);
        StopServer(standsStill, "lesson/result");
        AwaitTurn(10);
        AnswerTrouble();
        StopServer(standsStill, "lesson/retry");
        TapThrough("retryButton");
        AnswerTrouble();
        Run.Until(static () => Session.Lesson.RepeatCount == 2 && Stage.TurnIndex < 10);
        // The request is stopped once more, and this time the trouble is answered after End, since
        // the way out of a lesson sends it too.
        StopServer(standsStill, "lesson/retry");
        AwaitTurn(10);
        End();
        AnswerTrouble();
        Playing.Await(Run, SceneType.LessonSelect);
        AssertClean();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_leaves_a_lesson_in_the_midst_leaves_nothing_behind(bool isInCutIn)
    {
        // The flag makes the lesson open with the training cut-in, so the back key is pressed
        // during it in one case and during ordinary turns in the other.
        Open(isHurried: false, () => Session.IsTrainingModeStart = isInCutIn);
        if (isInCutIn)
            Run.Until(static () => Scene.GetBelow<LessonActionTrainingStartCutin>().Exists(), seconds: 120);
        else
            AwaitTurn(2);
        Hand.Press(Key.Back);
        foreach (var button in (string[])["endButton", "lessonEndButton"])
        {
            // The buttons lie in two popups that follow one another, and the frames give each of
            // them time to appear before the tap.
            Run.Frames(20);
            Hand.Tap(button);
        }
        Playing.Await(Run, SceneType.LessonSelect);
        AssertClean();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Who_can_get_back_to_no_lesson_gets_home()
    {
        Open(isHurried: false);
        AwaitTurn(2);
        Hand.Press(Key.Back);
        Run.Frames(20);
        Tap("endButton");
        // Queued only now, with the pause popup open, so that it meets the request sent by the
        // last tap and none before it.
        World.Refusals.Enqueue(new Refusal(303501, "…"));
        Tap("lessonEndButton", "OK");
        Playing.Await(Run, SceneType.Home);
    }

    [Fact]
    public void A_pause_also_holds_a_cut_in_which_then_ends_at_its_own_pace()
    {
        Open(isHurried: false, static () => Session.IsTrainingModeStart = true);
        Run.Until(static () => Scene.GetBelow<LessonActionTrainingStartCutin>().Exists(), seconds: 120);
        Hand.Press(Key.Back);
        // Ninety frames at a clock scale of 0 must not bring the cut-in any nearer to its end.
        Run.Frames(90);
        Assert.True(Scene.GetBelow<LessonActionTrainingStartCutin>().Exists());
        Assert.Equal(0, Run.Clock.Scale);
        Hand.Press(Key.Back);
        Run.Until(static () => !Popups.IsOpenPopup);
        // The cut-in goes on at scale 1 although triple speed is chosen; the 3 comes back only
        // when it has gone.
        Assert.Equal(1, Run.Clock.Scale);
        Run.Until(static () => !Scene.GetBelow<LessonActionTrainingStartCutin>().Exists());
        Assert.Equal(3, Run.Clock.Scale);
    }

    [Fact]
    public void Who_rests_is_told_what_they_have_seen_and_no_more()
    {
        Open(isHurried: false);
        AwaitTurn(3);
        // Index 2 is the third turn, the last one that has been watched when TurnIndex reaches 3.
        // The list also holds later turns, which the popup must not give away.
        var seen = Stage.Logic.LessonPlayModelList[2];
        Hand.Press(Key.Back);
        Run.Frames(20);
        // The division drops the fraction: 3 turns of 40 would be shown as 7%, not 7.5%.
        Hand.See($"{seen.StageModel.TurnTotal * 100 / seen.StageModel.ClearTurn}%");
        var texts = Popups.Object.GetAllBelow<LessonDropItems>()[0].Object.GetAllBelow<Label>().Select(static label => label.Text);
        // Labels that begin with × hold quantities; the sign is cut off before the number is read,
        // and other labels are passed over.
        var pieces = texts.Where(static text => text.StartsWith('×')).Sum(static text => int.Parse(text[1..]));
        Assert.Equal(seen.ObtainPieceList.Sum(static piece => piece.Quantity), pieces);
    }

    [Fact]
    public void What_a_link_learns_can_be_read()
    {
        Open(isHurried: false);
        Run.Until(static () => Scene.GetBelow<LessonActionLinkBonusCutIn>().Exists(), seconds: 120);
        Run.Frames(20);
        // Existence is asked for again because the cut-in might have closed during the 20 frames;
        // an alpha of 1 means that it is fully faded in.
        Assert.True(Scene.GetBelow<LessonActionLinkBonusCutIn>() is var link && link.Exists() && link.Get<Group>()!.Alpha == 1);
    }

    private static void AssertClean()
    {
        Run.Current.Frames(5);
        Assert.Equal((1, 0, true, false), (Run.Clock.Scale, UI.BlockCount, UI.IsBackButtonEnable, Run.Screen.KeepAwake));
        Assert.False(CriSoundManager.Instance.GetSceneSoundManager<LessonActionSceneSoundManager>().Exists());
        Assert.Empty(Session.SpineList);
        // Inactive objects count too, since a character that is merely hidden would still be left
        // over.
        Assert.Empty(Live2DManager.Instance.Object.GetAllBelow<Live2DCharaController>(inactiveToo: true));
    }

    /// <summary>Frames of 2 seconds pass over cut-ins, jumps and parts of timelines.</summary>
    [Fact]
    public void However_fast_it_is_played_a_lesson_looks_the_same()
    {
        var draws = new List<(int, int)>();
        foreach (var isHurried in (bool[])[true, false])
        {
            Open(isHurried);
            AwaitTurn(10);
            // One draw more or less in either run shifts both sequences, so equal next numbers
            // mean that chance was asked equally often.
            draws.Add(NextDraws);
            SequenceManager.Instance.ReturnTitle();
            Playing.Await(Run, SceneType.Title);
            Playing.Enter(Run);
            // The lesson was left for the title and not ended, so its save is still there and has
            // to go before the next one begins.
            LessonSaveData.Delete(0);
        }
        Assert.Equal(draws[0], draws[1]);
    }

    [Fact]
    public void A_lesson_and_its_result_outlast_the_program()
    {
        Open(isHurried: true);
        var turns = Turns();
        AwaitTurn(3);
        // Chosen between turns 3 and 4, so the save has to take up a choice made while the lesson
        // was already running.
        Session.Lesson.RepeatMode = LessonModel.RepeatType.Repeat;
        AwaitTurn(4);
        ComeBack();
        Assert.Equal(turns, Turns());
        Run.Until(static () => Scene.GetBelow<TimelinePlayer>()!.IsPlaying, seconds: 60);
        Assert.Equal((4, LessonModel.RepeatType.Repeat), (Stage.TurnIndex, Session.Lesson.RepeatMode));
        // Without repeating, the lesson stops at its result, which the second half of the test
        // needs.
        Session.Lesson.RepeatMode = LessonModel.RepeatType.None;

        // ComeBack has released the session, so the speed asked for in Open has to be set again.
        Session.IsHighSpeedLesson = true;
        AwaitTurn(10);
        // The save stops being a lesson once the result has been reported; leaving earlier would
        // bring back turns instead of the result.
        Run.Until(static () => !LessonSaveData.Load(0).IsLesson, seconds: 60);
        // The program that begins anew knows of no choice.
        var (work, heroine) = (Session.Lesson.ProductId, Session.Lesson.HeroineId);
        // Another choice is put in place, so the check of work and heroine below can pass only if
        // coming back restores them from the save.
        LessonSelectSceneModel.Choose(LessonType.Main, 4, 2);
        ComeBack();
        End();
        // Turn 0 shows that the scene went straight to the result and played nothing again.
        Assert.Equal(0, Stage.TurnIndex);
        Playing.Await(Run, SceneType.LessonSelect);
        Assert.Equal((work, heroine), new LessonSelectSceneModel() is var choice ? (choice.ProductId, choice.HeroineId) : default);
        Assert.False(LessonSaveData.IsExist(0));

        static string[] Turns() => [.. Stage.Logic.LessonPlayModelList.SelectMany(static turn => turn.StartLessonLogStrList.Concat(turn.EndLessonLogStrList))];
    }

    /// <summary>The player starts the game again, which knows of the lesson only what was saved.</summary>
    private void ComeBack()
    {
        // The title is awaited before Session.Release, so that the lesson scene is gone when its
        // model is emptied.
        SequenceManager.Instance.ReturnTitle();
        Playing.Await(Run, SceneType.Title);
        Session.Release();
        Playing.Enter(Run);
        Run.Until(static () => Popups.IsOpenPopup);
        Hand.Tap("backToLessonButton");
        Playing.Await(Run, SceneType.LessonAction);
    }
}
