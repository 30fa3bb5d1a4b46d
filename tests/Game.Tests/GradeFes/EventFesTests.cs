/*
 * Checks the requests, borders and levels of the festival's event, first as calculations on
 * hand-made data and then through commands played against a local server. The first two classes
 * need no server: a fixed cast is asked whether it fulfils a request, and models are built
 * straight from response data. In the server class the constructor logs in, clears the account of
 * free requests and goes to the event; the tests then write into the account's books, play
 * commands and compare the answers with the presents left waiting. The commands change that
 * account, so the order of calls within a test matters.
 */
using BRIO;
using BRIO.Menu.Recording;
using LocalServer;
using Quill.Network;
using Xunit;
using Request = BRIO.EventFesRequestModel.EffectType;

namespace Game.Tests.GradeFes;

/// <summary>The requests of the audience, and how they are judged.</summary>
public sealed class EventFesTests
{
    // Four roles and one who cheers, the second place empty; two who support them.
    private static readonly EventFesCast Cast = new(
        [
            Card(1, unit: 1, AttributeType.Voice, 5, 9), null, Card(2, unit: 1, AttributeType.Technic, 5), Card(3, unit: 2, AttributeType.Voice),
            Card(4, unit: 3, AttributeType.Mental, 9),
        ],
        [Card(8, unit: 4, AttributeType.Charisma), Card(9, unit: 4, AttributeType.Voice)], [[5, 9], [5], [5, 1], [7], [9]], [101]);

    /// <summary>
    /// Several values follow from the heroine's number, so a count can be read off the cast:
    /// heroine 3 is card 103 with bonds 3, step 2 and overlimit 1, heroine 4 is card 104 with bonds
    /// 4, step 3 and overlimit 0.
    /// </summary>
    private static EventFesCard Card(int heroine, int unit, AttributeType attribute, params int[] propers) =>
        new(100 + heroine, heroine, unit, attribute, propers, Bonds: heroine, Step: heroine - 1, Overlimit: heroine % 2);

    /// <summary>
    /// Bonds of 3 are reached by heroines 3 and 4, so two are enough and three are not, although
    /// the supporters have 8 and 9. ProperMoreThanN adds up the matches between a card's propers
    /// and those of its role: 5 and 9 in the first place and 5 in the third make 3, and the 9 in
    /// the last place is not the fourth. ProperMoreThanNHeroine counts cards instead: two have a
    /// match, but only the first has two.
    /// </summary>
    [Theory]
    [InlineData(Request.SpecificHeroinInDeck, 4, 0, true)]
    [InlineData(Request.SpecificHeroinInDeck, 8, 0, false)]
    [InlineData(Request.SpecificCardInDeck, 103, 0, true)]
    [InlineData(Request.SpecificTeamMemberInDeck, 1, 2, true)]
    [InlineData(Request.SpecificTeamMemberInDeck, 1, 3, false)]
    [InlineData(Request.SpecificAttributeCardInDeck, 1, 2, true)]
    [InlineData(Request.SpecificAttributeCardInDeck, 1, 3, false)]
    [InlineData(Request.SpecificLinkBonusApplied, 101, 0, true)]
    [InlineData(Request.SpecificLinkBonusApplied, 102, 0, false)]
    [InlineData(Request.SpecificProperCardInDeck, 9, 2, true)]
    [InlineData(Request.BondsLvHeroineInDeck, 3, 2, true)]
    [InlineData(Request.BondsLvHeroineInDeck, 3, 3, false)]
    [InlineData(Request.StepUpCardInDeck, 1, 3, true)]
    [InlineData(Request.OverLimitCardInDeck, 1, 2, true)]
    [InlineData(Request.ProperMoreThanN, 3, 0, true)]
    [InlineData(Request.ProperMoreThanN, 4, 0, false)] // who cheers has no role
    [InlineData(Request.ProperMoreThanNHeroine, 1, 2, true)]
    [InlineData(Request.ProperMoreThanNHeroine, 2, 2, false)]
    [InlineData(Request.LinkBonusMoreThanN, 1, 0, true)]
    [InlineData(Request.LinkBonusMoreThanN, 2, 0, false)]
    [InlineData(Request.SpecificTeamMemberInSubCast, 4, 2, true)]
    [InlineData(Request.SpecificTeamMemberInSubCast, 1, 1, false)]
    [InlineData(Request.SpecificAttributeCardInSubCast, 1, 1, true)]
    [InlineData(Request.None, 0, 0, false)]
    public void A_request_looks_at_the_right_part_of_the_cast(Request request, int param1, int param2, bool isFulfilled) =>
        Assert.Equal(isFulfilled, Cast.Fulfils(request, param1, param2));

    /// <summary>
    /// The current border is given by its id, and 0 means that none is left, so all three are
    /// passed. With 2 the next border is worth 3000: 1000 lies below it, while the third, also
    /// 3000, is not passed.
    /// </summary>
    [Theory]
    [InlineData(0, true, true, true)]
    [InlineData(1, false, false, false)]
    [InlineData(2, true, false, false)]
    public void Only_what_lies_below_the_next_border_is_passed(int current, params bool[] isCleared)
    {
        int[] values = [1000, 3000, 3000];
        var info = new EventFesInfoModel(new()
        {
            eventfes_request_list = [], eventfes_current_border = current,
            eventfes_border_list =
                [.. values.Select(static (value, i) => new CommonEvent.EventfesBorderData { id = i + 1, border_value = value, reward_list = [] })],
        });
        Assert.Equal(isCleared, info.EventFesBorderModelList.Select(static border => border.IsCleared));
    }
}

/// <summary>The gauge of the event's level, which may run through several in one frame.</summary>
public sealed class EventFesLevelTests
{
    private static readonly RecordingGradeFesEventResultModel Result = new(new()
    {
        before_level = 3, before_point = 300, after_level = 5, after_point = 45, level_up_count = 2, reward_list = [],
        border_list = [new() { level = 3, border = 350 }, new() { level = 4, border = 400 }, new() { level = 5, border = 450 }],
    });

    /// <summary>
    /// Progress runs evenly over level plus rate, not over points. The start is 3 + 300/350 = 3.857
    /// and the end 5 + 45/450 = 5.1, so halfway is 4.479, level 4 at 0.479. Counted in points,
    /// halfway would be 197.5 of 400, or 0.494.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 0.857f)]
    [InlineData(0.5f, 4, 0.479f)]
    [InlineData(1, 5, 0.1f)]
    public void No_frame_is_too_slow_for_two_levels(float progress, int level, float rate)
    {
        var shown = Result.At(progress);
        Assert.Equal((level, rate), (shown.Level, MathF.Round(shown.Rate, 3)));
    }
}

/// <summary>Somebody who is some weeks in takes part in the festival's event.</summary>
public sealed class EventFesServerTests : IDisposable
{
    private const int Spring = 4, Day = 24 * 3600;

    private readonly ServerRun run = new(account: SampleAccount.Weeks);
    private readonly Account account;

    public EventFesServerTests()
    {
        account = run.World.Accounts.Find(long.Parse(run.LogIn().ResponseData.user_code))!;
        // Free requests left on the sample account would be turned into requests by the first Top
        // and upset the counts in the tests.
        account.Get<Purse>().items.RemoveAll(static item => item.type == (int)ItemType.EventFesFreeRequest);
        run.World.GoTo(Spring);
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// More than a look: it spends free requests and moves on what has been told of the missions,
    /// so the number of calls matters.
    /// </summary>
    private EventGradefesTop.Answer Top() => run.Play(new EventGradefesTop(Spring)).ResponseData;

    /// <summary>
    /// Fills the stamina up first, so that several recordings fit into one test. The season's id is
    /// asked of the server, as the clock may have moved since the last recording.
    /// </summary>
    private GradefesStart.Answer Record()
    {
        account.Get<Purse>().staminas[1] = new() { type = 2, current = 5, max = 5 };
        return run.Play(new GradefesStart(run.Play(new Gradefes()).ResponseData.season.season_id, 1)).ResponseData;
    }

    private int Presents(string reason) => account.Get<PresentBox>().waiting.Count(present => present.description.EndsWith(reason, StringComparison.Ordinal));

    [Fact]
    public void Fulfilled_requests_raise_the_points_for_the_borders_and_are_rewarded_once()
    {
        Assert.DoesNotContain(Top().eventfes_info.eventfes_request_list, static request => request.status != 0);
        var plain = Record();
        Assert.Equal(plain.start.result_log.total_point, plain.grade_fes_event_result.total_border_score);
        Assert.Equal(0, plain.grade_fes_event_result.request_bonus_score);

        // Every deck has somebody of some unit and attribute.
        account.Get<FestivalEventBook>().requests.AddRange([1, 2, 3, 4, 6, 8, 9, 10]);
        // The tuple is evaluated from left to right, so the first recording is the one that can
        // still achieve something.
        var (first, second) = (Record(), Record());
        var result = first.grade_fes_event_result;
        Assert.NotEmpty(result.applied_request_list);
        var effect = result.applied_request_list.Sum(static request => request.effect_value);
        // The effects are percentages, added up before they are applied, and the division drops
        // the fraction: 1234 points at 15 percent in all give 185.
        Assert.Equal(first.start.result_log.total_point * effect / 100, result.request_bonus_score);
        Assert.Equal(result.applied_request_list.Length, result.achieved_request_list.Length);
        Assert.Empty(second.grade_fes_event_result.achieved_request_list);
        Assert.Equal(result.achieved_request_list.Length, Presents("リクエスト達成報酬"));

        var info = Top().eventfes_info;
        var best = new[] { plain, first, second }.Max(static take => take.grade_fes_event_result.total_border_score);
        // The best single recording counts for the borders, not the sum of the three.
        Assert.Equal(best, info.eventfes_border_score);
        // First throws if no border lies above the best score, so the check needs the last border
        // to be still out of reach.
        Assert.Equal(info.eventfes_border_list.First(border => border.border_value > best).id, info.eventfes_current_border);
        var passed = info.eventfes_border_list.Where(border => border.border_value <= best);
        // Presents are counted by reward, not by border: a border with two rewards leaves two.
        Assert.Equal(passed.Sum(static border => border.reward_list.Length), Presents("ボーダー達成報酬"));
    }

    [Fact]
    public void Every_request_says_in_plain_words_what_it_needs() =>
        Assert.All(Top().eventfes_info.eventfes_request_list,
            static request => Assert.False(string.IsNullOrWhiteSpace(request.description) || request.description == request.name));

    [Fact]
    public void Levels_go_on_beyond_the_last_reward_and_begin_anew_next_year()
    {
        // Time is in seconds. The end is put fourteen days ahead, and the jump of twenty days
        // further down passes it.
        account.Get<FestivalEventBook>().end = run.World.Time + 14 * Day;
        account.Get<FestivalEventBook>().points = 240;
        var result = Record().grade_fes_event_result;
        Assert.Equal((1, 240, 2, 1), (result.before_level, result.before_point, result.after_level, result.level_up_count));
        // The list holds the level that is left as well as the one that is reached, because the
        // gauge needs the border of both.
        Assert.Equal([1, 2], result.border_list.Select(static border => border.level));
        Assert.Single(result.reward_list);

        account.Get<FestivalEventBook>().points = 1_000_000;
        var top = Top();
        // Beyond the last reward there is still a border for the next level, and the points shown
        // are only those within the level.
        Assert.True(top.progress.level > top.reward_list.Max(static reward => reward.level) && top.progress.point < top.progress.border);
        run.World.TimeOffset += 20 * Day;
        run.World.GoTo(Spring);
        Assert.Equal((1, 0), (Top().progress.level, Top().progress.point));
    }

    [Fact]
    public void Letters_of_favour_and_missions_bring_requests_and_rewards_once()
    {
        account.Get<Purse>().Change((int)ItemType.EventFesFreeRequest, 1, 2);
        Assert.Equal(2, Top().eventfes_info.eventfes_request_list.Count(static request => request is { status: 1, request_type: 2 }));
        // Top itself has spent the two letters, one for each request, so the purse has to be read
        // after it.
        Assert.Equal(0, account.Get<Purse>().Find(ItemType.EventFesFreeRequest, 1).quantity);

        for (var i = 0; i < 3; i++)
            Record();
        var top = Top();
        Assert.Equal((1, 1), (top.mission_clear_count, top.get_mission_clear_reward_list.Length));
        // Whoever closes the game before the end of it hears it again.
        run.Play(new UserLogin());
        // A login makes the reward be told once more. The next Top, with no login in between, has
        // nothing left to tell.
        Assert.Single(Top().get_mission_clear_reward_list);
        Assert.Empty(Top().get_mission_clear_reward_list);

        // Nobody is asked for what can't be done any more.
        run.World.TimeOffset += 14 * Day;
        // Once the time is over no mission is offered, but the one that was cleared stays in the
        // count.
        Assert.Equal((0, 1), (Top().mission.mission_count, Top().mission_clear_count));
    }

    [Fact]
    public void Lessons_bring_what_is_asked_for_on_that_day()
    {
        // Days are counted from 1, so four days on is day 5.
        run.World.TimeOffset += 4 * Day;
        var lessons = run.Play(new Quill.Network.Lesson((int)LessonType.Main)).ResponseData;
        Assert.Equal([5], lessons.request_list.Select(static request => request.day_count));
        var played = 0;
        // One lesson need not bring the request, so they are repeated until the book holds it. The
        // limit of 60 lets the loop end, and the check after it fails if that was not enough.
        for (; played < 60 && !account.Get<FestivalEventBook>().requests.Contains(5); played++)
        {
            account.Get<Purse>().staminas[0] = new() { type = 1, current = 100, max = 100 };
            run.Play(new LessonStart(1, 1, 1, 1));
            run.Play(new LessonResult(1, 1, 1, [0, 0, 0, 0], [], [], [], 0, [], [], 1, 0, new(), 0, new(), 0, [], 0));
        }
        Assert.Contains(5, account.Get<FestivalEventBook>().requests);
    }
}
