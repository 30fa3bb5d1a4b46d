/*
 * Checks the server's side of the tutorial by sending its commands directly, without any screen.
 * Each test gets a new server run with a beginner's account, which the constructor logs in, and
 * then reports steps in the order in which the game would. Progress, cards and player data are
 * asked for again after each step, so that the tests see what was stored and not only what was
 * answered. Repeated, early and late commands are tried as well.
 */
using BRIO;
using BRIO.Menu.Scenario;
using LocalServer;
using Quill.Network;
using Xunit;
using Api = Quill.Network;

namespace Game.Tests.Tutorial;

/// <summary>What the server gives a beginner, step by step.</summary>
public sealed class TutorialServerTests : IDisposable
{
    private readonly ServerRun run = new(account: SampleAccount.Beginner);

    public TutorialServerTests() => Assert.False(run.LogIn().ResponseData.is_tutorial_end);

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Each reading sends a command, so the values in one assertion come from separate answers. It
    /// throws once the tutorial is over, which the last test makes use of.
    /// </summary>
    private Api.Tutorial.Answer Standing => run.Play(new Api.Tutorial()).ResponseData;

    private static int Number(TutorialProgress step) => (int)step;

    /// <summary>
    /// Plays the draw of the tutorial and returns its only card. It can be repeated until the story
    /// goes on.
    /// </summary>
    private Common.CardData Scout() => run.Play(new TutorialGachaPlay(Number(TutorialProgress.GachaResult))).ResponseData.add_card_list.Single();

    [Fact]
    public void Who_is_scouted_last_stays_and_the_others_never_came()
    {
        // A beginner stands at step 1 with 8 cards and no scouted one, for which the id is 0.
        Assert.Equal((1, 0, 8), (Standing.progress, Standing.target_card_id, Standing.card_list.Length));
        Assert.Equal(0, run.Play(new TutorialGacha(Number(TutorialProgress.Gacha))).ResponseData.gacha.package_list.Single().cost_item_quantity);
        // One draw could pass even if the server never drew anew, so five are made and at least
        // two different cards expected. That the count stays at 8 shows that none of them has been
        // added yet.
        var seen = Enumerable.Range(0, 5).Select(_ => Scout().master_id).ToArray();
        Assert.True(seen.Distinct().Count() > 1);
        Assert.Equal((6, 8), (Standing.progress, Standing.card_list.Length));
        Assert.Equal(seen[^1], run.Play(new TutorialGachaResult(Number(TutorialProgress.GachaResult))).ResponseData.get_card_list.Single().card_master_id);

        // Going on with the story settles the choice. The last card drawn becomes the ninth,
        // target_card_id points to it, and another draw is refused.
        run.Play(new TutorialUpdate(Number(TutorialProgress.Prologue4_1)));
        Assert.Equal(9, Standing.card_list.Length);
        Assert.Equal(seen[^1], Standing.card_list.Single(card => card.id == Standing.target_card_id).master_id);
        Assert.Throws<InvalidOperationException>(Scout);
    }

    [Fact]
    public void What_the_tutorial_brings_it_brings_once_and_for_good()
    {
        var target = Scout().id;
        var offered = run.Play(new Api.TutorialLesson(Number(TutorialProgress.Lesson))).ResponseData.lesson;
        Assert.Equal(0, offered.lesson_stage_list.Single().stamina);
        var lesson = run.Play(new TutorialLessonResult(Number(TutorialProgress.Lesson))).ResponseData;
        Assert.True(lesson.piece_list.Sum(static piece => piece.quantity) > 0);
        // The player's experience is compared with that of the answer, so that the reward is known
        // to be stored. The same command is then sent again, as a game would that never got the
        // answer, and must give the same pieces.
        Assert.Equal((9, lesson.exp), (Standing.progress, Standing.player.exp));
        // The answer got lost.
        Assert.Equal(Pieces(lesson), Pieces(run.Play(new TutorialLessonResult(Number(TutorialProgress.Lesson))).ResponseData));

        var trained = run.Play(new TutorialTraining(Number(TutorialProgress.Enhance))).ResponseData.card;
        Assert.Equal((target, 12), (trained.id, trained.level));
        // Training again leaves the card at level 12, so a repeated command does not raise it a
        // second time.
        Assert.Equal((12, 12), (Standing.progress, run.Play(new TutorialTraining(Number(TutorialProgress.Enhance))).ResponseData.card.level));

        var recording = run.Play(new Api.TutorialRecording(Number(TutorialProgress.Recording))).ResponseData;
        // The offered deck has its first main place empty, with 0 for no card. The start fills it
        // with the scouted card, which must appear in each turn.
        Assert.Equal(0, recording.player.recording_deck_list.Single().main_card_ids[0]);
        var take = run.Play(new TutorialRecordingStart(Number(TutorialProgress.Recording))).ResponseData;
        Assert.All(take.turn_list, turn => Assert.Contains(turn.main_cast_list, cast => cast.card_id == target));
        // The same start sent twice has to give the same points, so the result can't be drawn anew
        // by repeating it.
        Assert.Equal(take.result_log.total_point, run.Play(new TutorialRecordingStart(Number(TutorialProgress.Recording))).ResponseData.result_log.total_point);

        run.Play(new TutorialEnd("ひより"));
        Assert.Equal(("ひより", true), (run.Play(new UserLogin()).ResponseData.user_name, run.Play(new UserLogin()).ResponseData.is_tutorial_end));
        var player = run.Play(new Player()).ResponseData;
        // The end of the tutorial must keep what the steps brought: rank and experience from the
        // lesson, level 12 from the training, and below that the scouted card in the first
        // recording deck.
        Assert.Equal((lesson.rank, lesson.exp, 12), (player.player.rank, player.player.exp, player.card_list.Single(card => card.id == target).level));
        Assert.Equal((100, 5), (player.player.stamina_list[0].current, player.player.stamina_list[1].current));
        Assert.Equal(target, player.recording_deck_list[0].main_card_ids[0]);

        static int[] Pieces(TutorialLessonResult.Answer answer) => Array.ConvertAll(answer.piece_list, static piece => piece.quantity);
    }

    [Fact]
    public void What_was_read_in_the_prologue_counts_as_read_and_what_was_passed_over_stays_new()
    {
        // The draw has to come first, because the later steps of the prologue are refused without
        // a scouted card.
        Scout();
        TutorialProgress[] steps =
            [TutorialProgress.Prologue1, TutorialProgress.Prologue2, TutorialProgress.Prologue3, TutorialProgress.Prologue5_1, TutorialProgress.NameEdit];
        foreach (var step in steps)
            run.Play(new TutorialUpdate(Number(step)));
        run.Play(new TutorialEnd("ひより"));
        var read = run.World.Accounts.Find(long.Parse(run.Play(new UserLogin()).ResponseData.user_code))!.Get<StoryBook>();
        // Of the stories 1 to 8 just 1, 2 and 3 count as read. Prologue4_1 is not among the
        // reported steps, and reaching NameEdit must not mark what was passed over.
        Assert.Equal([1, 2, 3], Enumerable.Range(1, 8).Where(story => read.HasRead(new(ScenarioType.Main, 1, 0, story))));
        var presents = run.Play(new Present(1, 0, 0, [])).ResponseData.present_list;
        Assert.Equal(60, presents.Single(static present => present.description.Contains("プロローグ")).item.quantity);
    }

    [Fact]
    public void Nobody_gets_ahead_of_it_or_back_into_it()
    {
        // Nothing has been scouted yet, so this step is out of reach. The two commands after it
        // fail for a step that doesn't fit the command and for a name made only of a wide and a
        // normal space. Progress is still 1 after all three.
        Assert.Throws<InvalidOperationException>(() => run.Play(new TutorialUpdate(Number(TutorialProgress.Prologue4_1))));
        Assert.Throws<InvalidOperationException>(() => run.Play(new TutorialTraining(Number(TutorialProgress.Gacha))));
        Assert.Throws<InvalidOperationException>(() => run.Play(new TutorialEnd("　 ")));
        Assert.Equal(1, Standing.progress);
        // Ending is allowed straight from step 1, as long as there is a name. From then on the
        // commands of the tutorial are refused.
        run.Play(new TutorialEnd("マネージャー"));
        Assert.Throws<InvalidOperationException>(Scout);
        Assert.Throws<InvalidOperationException>(() => Standing);
    }
}
