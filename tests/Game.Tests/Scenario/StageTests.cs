/*
 * Checks what surrounds the lines of a story: popups, the menu, heroines, effects, movies,
 * subtitles and the staff roll. Most tests write a short script, start it with Play and let a
 * counted number of frames pass before they look at the stage through Stage and Find. Those counts
 * matter, because many checks ask whether something has happened already or is still being held
 * back. The effect test calls the stage directly, and the staff roll is reached by changing scenes
 * without a story.
 */
using BRIO;
using BRIO.Menu.EndRoll;
using BRIO.Menu.Scenario;
using Engine;
using Looks;
using Quill.AssetBundle;
using Xunit;

namespace Game.Tests.Scenario;

/// <summary>Heroines, places and effects around the lines of a story.</summary>
public sealed class StageTests : StoryTest
{
    [Fact]
    public void The_log_and_the_question_to_skip_hold_the_story_and_let_it_go_on()
    {
        Play("""
            ひより: いち
            wait 2
            : に
            end
            """);
        // The tap leads into the wait. The two popups then stay open for 180 frames together,
        // while 75 frames suffice for the second line once they are gone, so a wait that ran on
        // behind them would show in Said.
        Tap();
        TapMenu("logButton");
        Run.Frames(90);
        Hand.Press(Key.Back);
        Run.Until(static () => !Popups.IsOpenPopup && UI.IsTouchEnabled);
        Hand.Tap("skipButton");
        Run.Frames(90);
        Assert.Single(Said);
        Hand.Tap("つづきを読む");
        Run.Frames(75);
        Assert.Equal(2, Said.Length);
        // Opening the log is counted, but a question to skip that was answered with no is not.
        Assert.Equal((1, 0), (ScenarioModel.Instance.KpiModel.LogParam, ScenarioModel.Instance.KpiModel.SkipParam));
    }

    /// <summary>The wait ends in the midst of these moments: before, while and after the popup opens.</summary>
    [Theory]
    [InlineData("skipButton")]
    [InlineData("logButton")]
    public void A_choice_that_is_due_waits_for_the_popup_that_was_opened_just_before(string button)
    {
        Play("""
            label again
            : いち
            wait 0.5
            choose
              - もう一度 > again
              - おわり > last
            label last
            : に
            end
            """);
        // The menu is opened once and its buttons serve all the rounds.
        Hand.Tap("menuButton");
        Run.Frames(10);
        // Each round taps the button one frame later than the last, from 0 to 13 frames after the
        // wait began. The choice leads back to the first line, so one story is enough for all of
        // them.
        for (var moment = 0; moment < 14; moment++)
        {
            Hand.Tap("nextButton");
            Run.Frames(moment);
            Hand.Tap(button);
            Run.Frames(30);
            // Either the choice came first and is already there, or the other popup is in front
            // and the choice must follow once it is closed.
            if (!IsAsked)
            {
                Hand.Press(Key.Back);
                Run.Until(static () => IsAsked);
            }
            Run.Until(static () => UI.IsTouchEnabled);
            // The first 13 rounds go back to the label, and the last one leaves the loop.
            Hand.Tap(moment < 13 ? "もう一度" : "おわり");
            Run.Until(static () => !Popups.IsOpenPopup && UI.IsTouchEnabled, seconds: 5);
        }
        Assert.Equal("に", Said[^1]);
    }

    private static bool IsAsked => Popups.Object.GetBelow<ScenarioSelectPopup>().Exists();

    [Fact]
    public void The_first_tap_only_brings_back_what_was_hidden_and_the_back_key_closes_the_menu()
    {
        Play(": いち\n: に\nend");
        TapMenu("hideButton");
        // This tap is used up by bringing the screen back, so the log stays at one line.
        Tap();
        Assert.Single(Said);
        Hand.Press(Key.Back);
        Run.Frames(10);
        // Without patience the hand gives up at once on a button that is not there, and the
        // exception proves that the menu is closed.
        Assert.Throws<HandException>(() => new Hand(Run) { Patience = 0 }.See("hideButton"));
        // With the menu closed already, the back key must not leave the story.
        Hand.Press(Key.Back);
        Run.Frames(10);
        Assert.True(ScenarioManager.IsValid);
        Tap();
        Assert.Equal(2, Said.Length);
        Assert.Equal(1, ScenarioModel.Instance.KpiModel.HideParam);
    }

    [Fact]
    public void Who_speaks_comes_nearer_and_who_listens_stands_in_the_shade()
    {
        Play("""
            enter ひより -300
            enter 澪 300
            ひより: いち
            : に
            end
            """);
        Run.Frames(45);
        // The values are compared exactly, so the 45 frames have to be enough for both changes to
        // finish.
        Assert.Equal((1.03f, 1f), (Find("ひより").Image.Place.Scale.X, Find("ひより").Image.Color.G));
        Assert.Equal((1f, 0.9f), (Find("澪").Image.Place.Scale.X, Find("澪").Image.Color.G));
        Tap();
        Run.Frames(15);
        // The second line has no speaker: ひより goes back to her size and 澪 comes out of the shade.
        Assert.Equal((1f, 1f), (Find("ひより").Image.Place.Scale.X, Find("澪").Image.Color.G));
    }

    /// <summary>Fast readers reach her next entrance before she has gone.</summary>
    [Theory]
    [InlineData("leave ひより outside in 1")]
    [InlineData("leave all in 1")]
    public void Whoever_is_called_back_on_her_way_out_stays(string leave)
    {
        // She is called back 0.3 into a leave that takes 1. If the rest of it went on, she would
        // be hidden or faded after the 60 frames; instead she is fully visible at 300, the place
        // called right.
        Play($"""
            enter ひより left
            : いち
            {leave}
            wait 0.3
            enter ひより right
            : に
            end
            """);
        Tap();
        Run.Frames(60);
        Assert.Equal((true, 1f, 300f), (Find("ひより").IsShow, Find("ひより").Image.Color.A, Find("ひより").Image.Place.Offset.X));
    }

    /// <summary>Two degrees for each centimetre that the others are taller.</summary>
    [Fact]
    public void Heroines_look_at_those_to_whom_they_turn()
    {
        Play("""
            enter ひより -300
            enter 澪 0 facing left
            enter 鈴 300 facing left
            : いち
            end
            """);
        Run.Frames(10);
        var heights = Array.ConvertAll((string[])["ひより", "澪", "鈴"], static name => Find(name).Model.Master!.Height);
        // With heights of 150, 160 and 170, ひより looks at the middle of the other two, 15 above her
        // own: 90 - 2 * 15 = 60.
        Assert.Equal(90 - 2 * ((heights[1] + heights[2]) / 2 - heights[0]), AngleOf("ひより"), 0.1f);
        // Facing left turns towards the higher positions here. 澪 at 0 looks at 鈴 at 300, and 鈴 has
        // nobody beyond her and therefore no target.
        Assert.Equal(90 - 2 * (heights[2] - heights[1]), AngleOf("澪"), 0.1f);
        Assert.False(Find("鈴").Model.Controller.LookTarget.Exists());

        // A target at eye level has Y = 0 and gives 90; the higher it lies, the smaller the angle.
        static float AngleOf(string name) =>
            Find(name).Model.Controller.LookTarget!.Place.Position is var point ? 90 - MathF.Atan2(point.Y, point.X) * 180 / MathF.PI : 0;
    }

    [Fact]
    public void An_effect_gives_way_to_the_next_of_its_kind_and_leaves_the_others_alone()
    {
        Play(": いち\nend");
        var (effect, done) = (Stage.Effect, new List<string>());
        effect.PlayEffect(ViewEffectLoopType.Sepia, true, 2, () => done.Add("in"));
        effect.PlayEffect(ViewEffectLoopType.BlackOut, true, 1.4f, () => done.Add("black"));
        Run.Frames(15);
        effect.PlayEffect(ViewEffectLoopType.Sepia, false, 0.5f, () => done.Add("out"));
        // The clock stands still for these frames, so effects that followed the scaled time would
        // never finish.
        Run.Clock.Scale = 0;
        Run.Frames(50);
        Run.Clock.Scale = 1;
        // The second sepia effect replaced the first, whose "in" must not be reported any more.
        // The blackout is of another kind and ends in its own time.
        Assert.Equal(["out", "black"], done);
        // No frame passes before the check, so the colour filter has to report back at once in
        // spite of its length of 5.
        effect.PlayEffect(ViewEffectLoopType.ColorFilter, true, 5, () => done.Add("green"));
        effect.SetOverlayEffect(true, 99);
        effect.SetOverlayEffect(true, 2);
        Assert.Equal(("green", true), (done[^1], effect.IsOverlayEffect));
        // The number differs from the one shown last, and the overlay goes off all the same.
        effect.SetOverlayEffect(false, 1);
        Assert.False(effect.IsOverlayEffect);
    }

    [Fact]
    public void A_movie_plays_between_its_covers_and_one_that_is_missing_holds_nobody_up()
    {
        Play("""
            movie logo behind black in 0.2
            effect black off
            movie nothing
            : いち
            end
            """);
        Run.Until(static () => Stage.Movie.CurrentState == MovieState.MoviePlay, seconds: 10);
        // Reaching the line is the whole proof: a missing movie that was waited for would run into
        // the limit.
        Run.Until(static () => Said.Length == 1, seconds: 30);
    }

    [Fact]
    public void A_performance_goes_on_by_itself_with_subtitles()
    {
        Play("""
            enter ひより left
            ひより: いちにいさん
            ひより+つばさ: よんごおろく
            end
            """, type: ScenarioType.RealEvent, scene: SceneType.LiveScenario);
        Run.Until(static () => Stage.Object.GetBelow<LiveScenarioSubTitle>().Exists(), seconds: 20);
        Hand.See("いちにいさん");
        AwaitHome();
        // The performance needs no taps, yet it must not leave the player's own automatic mode
        // switched on.
        Assert.False(GameManager.Instance.SaveData.IsAutoMode);
    }

    [Fact]
    public void The_staff_roll_ends_once_and_leads_where_the_story_said()
    {
        SequenceManager.Instance.ChangeScene(new EndRoll.To(SceneType.BeginnerMission));
        Playing.Await(Run, SceneType.EndRoll);
        Hand.Tap("skipButton");
        Run.Frames(20);
        // Saying no has to leave the roll running with its button still usable, so the question
        // can be asked again.
        Hand.Tap("いいえ");
        Run.Frames(20);
        Hand.Tap("skipButton");
        Run.Frames(20);
        Hand.Tap("はい");
        Playing.Await(Run, SceneType.BeginnerMission);
        Assert.True(UserModelManager.Instance.ContentsLock.IsUnlockCredit);
        SequenceManager.Instance.ChangeScene(SceneType.EndRoll, SceneLoadMode.Additive, LoadType.Auto, null);
        Playing.Await(Run, SceneType.EndRoll);
        // Without a word of a story, it leads back, and by itself.
        Run.Until(static () => SequenceManager.Instance.IsScene(SceneType.Home), seconds: 120);
    }
}
