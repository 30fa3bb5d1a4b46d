/*
 * Plays lessons with fixed seeds through LessonActionLogic and checks the draws, the change of
 * modes and the report to the server. Play starts a lesson and returns its turns, and Tell turns
 * them into lines of text, so that whole lessons can be compared with a stored file or with each
 * other. One test repeats the draws of a turn with a second generator of the same seed, which
 * makes the number and order of draws part of what is checked. The tests of the report set the
 * drops, cards and link bonuses of a lesson against the strings that are sent.
 */
using System.Globalization;
using BRIO;
using BRIO.Menu.Lesson;
using BRIO.Menu.Lesson.LessonAction;
using Engine;
using Quill.Network;
using Xunit;
using static BRIO.Menu.Lesson.LessonAction.LessonActionConfig;

namespace Game.Tests.Lesson;

public class LessonActionLogicTests : LessonTest
{
    /// <summary>
    /// The turns of a seed, as players got them ever since. Whoever changes them on purpose lets old and new clients disagree
    /// about a lesson that is under way.
    /// </summary>
    [Fact]
    public void A_seed_gives_the_turns_that_it_always_gave()
    {
        Run.Random.Range(0, 5); // others draw as they like
        var actual = Tell(Play(seed: 12345, turns: 60)).ToArray();
        // The file is compared line by line with what Tell writes. A change to that format, to the
        // names of the enum values in it or to the lesson data fails here just as a changed draw
        // does.
        var expected = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Lesson", "turns.txt"));
        Assert.Equal(expected, actual);
    }

    [Fact]
    public void The_same_lesson_comes_again_and_leaves_the_shared_generator_alone()
    {
        var first = Tell(Play(seed: 7, turns: 300)).ToArray();
        // Taken after the first play, so the comparison below covers one whole lesson including
        // its start.
        var state = Run.Random.State;
        Assert.Equal(first, Tell(Play(seed: 7, turns: 300)));
        Assert.Equal(state, Run.Random.State);
        Assert.NotEqual(first, Tell(Play(seed: 8, turns: 300)));
    }

    /// <summary>Draws a first turn a second time, by the book, up to the beginning of the next one.</summary>
    [Fact]
    public void A_turn_draws_in_the_agreed_order()
    {
        // Some draws happen only if a card came, a skill fired or a drop hit. Many seeds are
        // needed to pass through these branches.
        for (var seed = 1; seed <= 300; seed++)
        {
            var random = new ObjectiveRandom(seed);
            // The second turn is needed because the draws for its subject close the first one.
            var turns = Play(seed, turns: 2);
            var turn = turns[0];
            CheckSubject(turn.StageModel.TurnList[0]);

            // These numbers repeat the rates of the lesson data from Start and have to change
            // together with them.
            int[] joinRates = [800, 700, 600, 600], triggerRates = [300, 500, 200, 300];
            // The upper bound is excluded, so a rate of 800 is met by 800 of the 999 numbers from
            // 1 to 999. A lesson is never without a card: if nobody came, one further draw picks
            // who does.
            var came = Array.ConvertAll(joinRates, rate => rate >= random.Range(1, 1000));
            if (!came.Contains(true))
                came[random.Range(0, 4)] = true;
            // A card that did not come takes no draw, because && stops before Range. This draw
            // starts at 0, unlike the others, so a rate of 300 is met by 301 of 1000 numbers.
            // ToArray makes the draws happen here, before those for great.
            var fired = came.Select((came, i) => came && triggerRates[i] >= random.Range(0, 1000)).ToArray();
            // The fourth card's own skill raises her rate from 300 to 400, so the skills have to
            // be known first.
            var great = came.Select((came, i) => came && (i == 3 && fired[3] ? 400 : 300) >= random.Range(1, 1000)).ToArray();
            Assert.Equal(came, turn.LessonActionCardModelList.Select(static card => card.IsSuccess));
            Assert.Equal(great, turn.LessonActionCardModelList.Select(static card => card.IsGreat));

            // With a base of 3 and the second card's skill, pieces is 5 while the turn holds 11.
            // The other 6 take no draw and are subtracted in the comparison below.
            var pieces = random.Range(2, 6) + (fired[1] ? 2 : 0);
            var (rewards, eventRewards, requests) = (new List<int>(), new List<int>(), new List<int>());
            // Which reward it is gets drawn only after a hit, so a miss takes one number and a hit
            // two.
            for (var i = 0; i < 2; i++)
                if (300 >= random.Range(1, 1000))
                    rewards.Add(1 + Reward());
            if (300 >= random.Range(1, 1000))
                eventRewards.Add(31 + Reward());
            if (300 >= random.Range(1, 1000))
                requests.Add(random.Range(0, 20) < 10 ? 1 : 2);
            // The third card's skill gives two more drops without a roll for the rate. A draw
            // first chooses the table, then Reward the entry.
            for (var i = 0; i < (fired[2] ? 2 : 0); i++)
                if (random.Range(0, 600) < 300)
                    rewards.Add(1 + Reward());
                else
                    eventRewards.Add(31 + Reward());
            Assert.Equal(pieces, turn.ObtainPieceList.Sum(static piece => piece.Quantity) - (fired[1] ? 6 : 0));
            Assert.Equal(rewards, turn.DropItemList.Select(static drop => drop.Id));
            Assert.Equal(eventRewards, turn.DropEventItemList.Select(static drop => drop.Id));
            Assert.Equal(requests, turn.DropRequestList.Select(static drop => drop.Id));

            // Of the numbers 1 to 60, ten give Low, twenty Middle and thirty High.
            var grade = random.Range(1, 61);
            Assert.Equal(grade <= 10 ? ModeType.Low : grade <= 30 ? ModeType.Middle : ModeType.High, turn.NextModeType);

            // Texts with two versions
            if (came.Count(static came => came) > 2)
                random.Range(0, 2);
            // The results of these draws are not compared, but they must be taken: one too few or
            // too many would shift the subject of the next turn, which is checked last.
            if (great.Contains(true))
                random.Range(0, 2);
            random.Range(0, 2);
            random.Range(0, 2);
            CheckSubject(turn.StageModel.TurnList[1]);

            // The steps are weights of 40, 30, 20 and 10 for four entries. Callers add 1 or 31 to
            // get the id in their table.
            int Reward() => random.Range(0, 100) switch { < 40 => 0, < 70 => 1, < 90 => 2, _ => 3 };

            // Attribute comes before category. GetValues sorts by value, and the index runs from 2
            // to 8, so the first two categories are not drawn.
            void CheckSubject(LessonActionTurnModel subject)
            {
                var attribute = random.Range(1, 101) switch { <= 10 => 1, <= 30 => 2, <= 60 => 3, _ => 4 };
                var category = Enum.GetValues<TurnCategory>()[1 + random.Range(1, 8)];
                Assert.Equal((attribute, category), (subject.AttributeId, subject.Category));
            }
        }
    }

    [Fact]
    public void Modes_follow_each_other_by_their_rules()
    {
        var seen = new HashSet<string>();
        var turns = Play(seed: 3, turns: 3000);
        foreach (var (now, next) in turns.Zip(turns.Skip(1)))
        {
            // The first arm that fits wins. Points above 1 keep a mode going; at 1 the turn is the
            // last, and what was drawn for the time after it decides. The arms without a mode are
            // reached in a fever only.
            var (rule, expected) = (now.LessonMode, now) switch
            {
                (LessonMode.Normal, { Tension: >= TensionMax }) => ("tension", LessonMode.Training),
                (LessonMode.Normal, _) => ("normal", LessonMode.Normal),
                (LessonMode.Training, { TrainingPoint: > 1 }) => ("training", LessonMode.Training),
                (LessonMode.Training, { NextFeverType: FeverType.None }) => ("no fever", LessonMode.Normal),
                (LessonMode.Training, _) => ("fever begins", LessonMode.Fever),
                (_, { FeverGamePoint: > 1 }) => ("fever", LessonMode.Fever),
                (_, { NextLessonMode: LessonMode.Fever }) => ("fever goes on", LessonMode.Fever),
                _ => ("fever ends", LessonMode.Normal),
            };
            seen.Add(rule);
            // The rule stands on both sides so that a failure names it.
            Assert.Equal((rule, expected), (rule, next.LessonMode));
            switch (rule)
            {
                case "tension":
                    // A training starts with five points and empties the tension. The turn before
                    // it has drawn no mode.
                    Assert.Equal((5, 0, (ModeType)0), (next.TrainingPoint, next.Tension, now.NextModeType));
                    Assert.Equal(TurnCategory.Running, next.StageModel.NowTurnModel.Category);
                    break;
                case "normal":
                    Assert.Equal(now.NextModeType, next.ModeType);
                    break;
                case "no fever" or "fever begins":
                    Assert.Equal((0, now.NextFeverType), (next.FeverRatePoint, next.FeverType));
                    break;
                case "fever ends":
                    Assert.Equal((FeverType.None, 0), (next.FeverType, next.NowFeverCount));
                    Assert.True(now.FeverTotalCount >= 5);
                    break;
                case "fever goes on":
                    // The new turn begins with the points carried over plus those it adds itself.
                    Assert.Equal((now.FeverType, now.NextFeverGamePoint + next.AddFeverGamePoint), (next.FeverType, next.FeverGamePoint));
                    break;
            }
        }
        // Eight is the number of arms above. If the data or the seed changes and one of them no
        // longer occurs, its checks would otherwise be skipped unnoticed.
        Assert.Equal(8, seen.Count);
        Assert.Equal(turns.Max(static turn => turn.FeverTotalCount), turns.FindLast(static turn => turn.FeverTotalCount > 0)!.Counts.LongestFever);

        // A long fever has the music of its work.
        var music = turns.Select(static turn => turn.BgmType).Distinct().Order();
        // Order sorts by enum value, so the expected list has to stand in that order too.
        Assert.Equal([LessonBgm.Normal, LessonBgm.Special, LessonBgm.BgmFever, LessonBgm.Product1], music);
    }

    /// <summary>What the server hears is what the player saw.</summary>
    [Fact]
    public void The_outcome_sums_up_the_turns()
    {
        var state = StateOf(Begin(Start(seed: 5)));
        var logic = LessonActionLogic.Execute(state, 50);
        var (last, outcome) = (logic.LessonPlayModelList[^1], state.ResultRequestModel);

        // The last turn alone is compared with the whole outcome, so its lists have to hold what
        // the turns before it brought.
        Assert.Equal(last.ObtainPieceList.Select(static piece => piece.Quantity), outcome.DropPieces);
        Assert.Equal(last.DropItemList.Select(static drop => $"{drop.Id},1"), outcome.DropItemStringList);
        Assert.Equal(3, outcome.DropRequestStringList.Distinct().Count()); // each request once, whatever tables it stands in
        Assert.Equal(3, outcome.DropRequestStringList.Length);
        Assert.Equal(last.LessonActionCardModelList.Select(card => (card.BaseCardModel.Id, card.TargetExp)),
            outcome.CardResultList.Values.Select(static card => (card.Id, card.Exp)));
        Assert.StartsWith($"1001,{last.LessonActionCardModelList[0].TargetExp},", outcome.CardResultStringList[0], StringComparison.Ordinal);
        // A link bonus counts as used once for each turn that has one. Both sides are sorted as
        // text, so their order does not matter.
        Assert.Equal(logic.LessonPlayModelList.Where(static turn => turn.BeforeLinkBonus is not null).CountBy(static turn => turn.BeforeLinkBonus!.Id)
                .Select(static link => $"{link.Key} {link.Value}").Order(),
            outcome.LinkBonusResultList.Values.Where(static link => link.UsedCount > 0).Select(static link => $"{link.Id} {link.UsedCount}").Order());
        // FindIndex returns the first match, so this also says that no turn before the fiftieth
        // ends the stage.
        Assert.Equal(49, logic.LessonPlayModelList.FindIndex(static turn => turn.StageModel.IsStageEnd));
        Assert.Equal(30, last.StageModel.TurnTotal); // no further than the chapter goes
    }

    [Fact]
    public void A_table_without_weights_drops_nothing()
    {
        // At a rate of 1000 the roll, at most 999, cannot miss. The empty list below is therefore
        // due to the weights, and the event table, which keeps its own, shows that drops do
        // happen.
        var start = Start(seed: 1, rate: 1000);
        foreach (var reward in start.drop_reward_list)
            reward.weight = 0;
        var turn = LessonActionLogic.Execute(StateOf(Begin(start)), 1).LessonPlayModelList[0];
        Assert.Empty(turn.DropItemList);
        Assert.NotEmpty(turn.DropEventItemList);
    }

    /// <summary>Lessons that were computed from the same are one group: 1 and 2, and then 3.</summary>
    [Fact]
    public void Several_lessons_are_reported_as_one()
    {
        var session = Begin(Start(seed: 5));
        var lessons = new List<LessonActionResultRequestModel>();
        foreach (var (first, last, drops) in new[] { (1, 2, 1), (1, 2, 1), (3, 3, 2) })
        {
            var lesson = new LessonActionSceneModel();
            lesson.Init(session, first, last);
            lesson.DropItemList.AddRange(Enumerable.Repeat(new LessonRewardItemModel(5, 1, 1), drops));
            lesson.DropRequestList.Add(new LessonDropRequestModel(9, 6001, 1));
            lesson.ResultRequestModel.AddCardExp(1001, 10);
            lesson.ResultRequestModel.AddLinkBonusExp(1, 20);
            // Reads the lesson, so the drops and requests have to be in it by now.
            lesson.ResultRequestModel.SetResultData(lesson);
            lessons.Add(lesson.ResultRequestModel);
        }
        var report = Assert.IsType<LessonAutoResult.RequestBody>(LessonAutoReport.Of(lessons).Request);
        // Id, quantity, first and last lesson: the two lessons over 1 and 2 add up to 2, the third
        // brings 2 by itself. Requests below carry no quantity, so the one that came twice still
        // makes a single entry.
        Assert.Equal(["5,2,1,2", "5,2,3,3"], report.drop_item_list);
        Assert.Equal(["9,1,2", "9,3,3"], report.drop_request_list);
        // Experience is summed over all three lessons, 3 times 10 here and 3 times 20 for the link
        // bonus, which also counts its three uses. Cards that gained nothing are listed with
        // zeros.
        Assert.Equal(["1001,30,0,0", "1002,0,0,0", "1003,0,0,0", "1005,0,0,0"], report.card_result_list);
        Assert.Equal(["1,60,3"], report.link_bonus_result_list);
    }

    private static List<LessonActionPlayModel> Play(int seed, int turns) =>
        LessonActionLogic.Execute(StateOf(Begin(Start(seed))), turns).LessonPlayModelList;

    /// <summary>
    /// Written with the invariant culture, so that the lines match the stored file on any machine.
    /// </summary>
    private static IEnumerable<string> Tell(List<LessonActionPlayModel> turns) => turns.Select(static (turn, i) => string.Create(CultureInfo.InvariantCulture,
        $"{i + 1}: {turn.LessonMode} {turn.ModeType} {turn.FeverType} {turn.BgmType} {turn.StageModel.NowTurnModel.Category}, tension {turn.Tension}, "
        + $"training {turn.TrainingPoint}/{turn.FeverRatePoint}, fever {turn.FeverGamePoint}+{turn.AddFeverGamePoint}/{turn.NowFeverCount}, "
        + $"pieces {string.Join(' ', turn.ObtainPieceList.Select(static piece => piece.Quantity))}, "
        + $"drops {string.Join(' ', DropsOf(turn))}, cards {string.Join(' ', turn.LessonActionCardModelList.Select(Gains))}, "
        + $"link {turn.BeforeLinkBonus?.Id} {turn.BeforeLinkBonus?.Exp}>{turn.AfterLinkBonus?.Exp}, "
        + $"skills {string.Join(' ', turn.IsTriggerSkillList.Select(static skill => $"{skill.UniqueId}{skill.MasterModel.Id}{skill.TurnCount}"))}, "
        + $"{turn.ProductionType}{string.Join(' ', turn.StartLessonLogStrList)} | {string.Join(' ', turn.EndLessonLogStrList)}"));

    private static IEnumerable<int> DropsOf(LessonActionPlayModel turn) =>
        turn.DropItemList.Concat(turn.DropEventItemList).Select(static drop => drop.Id).Concat(turn.DropRequestList.Select(static drop => drop.Id));

    /// <summary>
    /// A great card reads 10/2!, one that merely came 10/2 and one that stayed away 10/2-. IsGreat
    /// is asked first because a great card is a success too.
    /// </summary>
    private static string Gains(LessonActionCardModel card) => $"{card.TargetExp}/{card.TargetIntimacy}{(card.IsGreat ? "!" : card.IsSuccess ? "" : "-")}";
}
