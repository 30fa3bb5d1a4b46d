/*
 * Plays the festival's commands against a local server and checks how a season runs, ends and is
 * settled for one account. The constructor logs in, jumps to the start of the next season and then
 * three days into it, so a test begins amid a season without a recording. Index fetches the state
 * of the festival and also settles a season that has ended, so a test moves the clock first and
 * calls it afterwards. Record plays a recording that is accepted, and Refuse a command that must
 * be turned down.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.GradeFes;

/// <summary>Somebody who is some weeks in takes part in the festival. A season begins on Monday.</summary>
public sealed class FestivalServerTests : IDisposable
{
    private const int Hour = 3600, Day = 24 * Hour, Week = 7 * Day;

    private readonly ServerRun run = new(account: SampleAccount.Weeks);
    private readonly Account account;

    public FestivalServerTests()
    {
        account = run.World.Accounts.Find(long.Parse(run.LogIn().ResponseData.user_code))!;
        GoToNextSeason();
        run.World.TimeOffset += 3 * Day;
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Adds the time that is left, in seconds, and so lands on the very start of the next season. A
    /// jump by Week keeps the day within the season instead.
    /// </summary>
    private void GoToNextSeason() => run.World.TimeOffset += Index().next_season.start_at - run.World.Time;

    private Gradefes.Answer Index() => run.Play(new Gradefes()).ResponseData;

    private GradefesStart.Answer Record(int deck = 1)
    {
        account.Get<Purse>().staminas[1] = new() { type = 2, current = 5, max = 5 };
        return run.Play(new GradefesStart(Index().season.season_id, deck)).ResponseData;
    }

    /// <summary>
    /// Play hands a failure to its second callback, where the error's id is caught while the run
    /// goes on. A command that succeeds leaves the number at 0 and does not end the wait, so a
    /// refusal must be due.
    /// </summary>
    private int Refuse(CommandBase command)
    {
        var refused = 0;
        command.Play(static () => { }, exception => refused = exception.ErrorId);
        run.Run.Until(() => refused != 0);
        return refused;
    }

    /// <summary>
    /// The box is read again at each use, so the length can be compared before and after a step.
    /// </summary>
    private string[] Presents =>
    [
        .. from present in account.Get<PresentBox>().waiting
           where present.description.StartsWith("演技祭", StringComparison.Ordinal)
           select present.description,
    ];

    [Fact]
    public void There_is_a_place_to_win_from_the_first_minute()
    {
        GoToNextSeason();
        Assert.Equal(1, Index().border.worst_rank);
    }

    [Fact]
    public void The_best_recording_is_the_score_that_everybody_sees()
    {
        Assert.Equal((0, 0), (Index().player.score, Index().player.ranking));
        var medals = Index().player.fes_point.quantity;
        // The takes are recorded in this order, on which the next check relies: the score that one
        // leaves is the score with which the next begins, whether or not it was better.
        GradefesStart.Answer[] takes = [Record(1), Record(2), Record(3)];
        var best = takes.Max(static take => take.start.result_log.total_point);
        Assert.All(takes.Zip(takes.Skip(1)), static pair => Assert.Equal(pair.First.grade_fes_result.after_score, pair.Second.grade_fes_result.before_score));

        var index = Index();
        var ranking = run.Play(new GradefesRanking(index.season.season_id, index.player.grade, 2)).ResponseData.ranking;
        // The last take knows the final place, even if an earlier one was the best.
        var place = takes[^1].grade_fes_result.after_ranking;
        Assert.Equal((best, place), (index.player.score, index.player.ranking));
        Assert.Equal((best, place), (ranking.player.point, ranking.player.ranking));
        // The sort is stable, so players with equal points keep their order, and the check only
        // asks that points don't rise further down the list.
        Assert.Equal(ranking.user_list.OrderByDescending(static user => user.point), ranking.user_list);
        Assert.Contains(ranking.user_list, user => user.user_code == $"{account.Id}" && user.ranking == place);
        // Medals are earned with all three takes, whereas the score is only the best of them.
        Assert.Equal(medals + takes.Sum(static take => take.start.result_info.reward_list[0].quantity), index.player.fes_point.quantity);

        // The others go on, and can be looked up.
        var top = Top();
        run.World.TimeOffset += 2 * Day;
        Assert.True(Top().Sum(static user => user.point) > top.Sum(static user => user.point));
        Assert.NotEmpty(run.Play(new FriendDetail(Top().First(user => user.user_code != $"{account.Id}").user_code)).ResponseData.friend_detail.degree_list);

        Common.RankingUserData[] Top() => run.Play(new GradefesRanking(index.season.season_id, index.player.grade, 1)).ResponseData.ranking.user_list;
    }

    /// <summary>
    /// After one week the player goes straight to the festival, after three weeks by way of the
    /// home screen. In both cases the one recorded season is settled, and Index still tells of it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_season_is_settled_once_however_the_player_comes_back(bool isByHome)
    {
        Record(2);
        var (before, weeks) = (Index().player.grade, isByHome ? 3 : 1);
        run.World.TimeOffset += weeks * Week;
        if (isByHome)
            run.Play(new Home());
        var index = Index();
        var (result, grade) = (index.result, account.Get<Career>().grade);
        Assert.Equal((before, grade, grade), (result.before_grade, result.after_grade, index.player.grade));
        // A reward is a present of its own. The whole box is counted, so this also needs it to
        // have held no present of the festival before.
        Assert.Equal(result.grade_reward_list.Length + result.grade_up_reward_list.Length, Presents.Length);
        Assert.NotEmpty(result.grade_reward_list);

        // Who closes the game before the end of it hears it again, and nobody hears it twice.
        run.Play(new UserLogin());
        // An after_grade of 0 means that there is nothing to tell. The login brings the result
        // back for one Index, and the next one has 0 again.
        Assert.Equal(grade, Index().result.after_grade);

        // Who stays away neither falls nor earns anything.
        Assert.Equal(0, Index().result.after_grade);
        run.World.TimeOffset += Week;
        Assert.Equal((0, grade), (Index().result.after_grade, Index().player.grade));
        Assert.Equal(result.grade_reward_list.Length + result.grade_up_reward_list.Length, Presents.Length);
    }

    [Fact]
    public void Whoever_has_not_recorded_is_reminded_on_the_last_days()
    {
        GoToNextSeason();
        Assert.False(IsReminded());
        // From the first second of the season, six days lead to its last day.
        run.World.TimeOffset += 6 * Day;
        Assert.True(IsReminded());
        Record();
        Assert.False(IsReminded());

        bool IsReminded() => run.Play(new Home()).ResponseData.notice_id_list.Contains((int)NoticeId.GradeFesEnding);
    }

    /// <summary>
    /// Grade and best grade are both set to 6. The later rise from 5 to 6 then reaches nothing new,
    /// so it brings no rewards for the grade.
    /// </summary>
    [Fact]
    public void The_last_go_down_and_to_come_up_again_is_not_rewarded_as_the_first_time()
    {
        (account.Get<Career>().grade, account.Get<FestivalBook>().best_grade) = (6, 6);
        Record();
        run.World.TimeOffset += Week;
        // The operands run from left to right: Index settles the season first, and only then is
        // the new grade read from the account.
        Assert.Equal((6, 5), (Index() is { result: var down } ? down.before_grade : 0, account.Get<Career>().grade));

        // Written into the book in place of a recording, with a score high enough for the first
        // place.
        account.Get<FestivalBook>().now = new() { season = Index().season.season_id, grade = 5, score = 1_000_000 };
        run.World.TimeOffset += Week;
        var up = Index().result;
        Assert.Equal((1, 5, 6, 0), (up.ranking, up.before_grade, up.after_grade, up.grade_up_reward_list.Length));
    }

    [Fact]
    public void What_comes_too_late_counts_nowhere_and_costs_nothing()
    {
        Record();
        var season = Index().season;
        var (score, rp) = (Index().player.score, account.Get<Purse>().staminas[1].current);
        // From this second the points are being counted, and three hours later the next season is
        // open. The old season is refused in both states, but with different codes.
        run.World.TimeOffset += season.end_at - run.World.Time;
        Assert.Equal((int)NetworkResultCode.GradefesAggregating, Refuse(new GradefesStart(season.season_id, 1)));
        Assert.Equal((int)NetworkResultCode.GradefesAggregating, Refuse(new GradefesRanking(season.season_id, 3, 1)));
        // While the points are counted the score can still be seen, and nothing is settled yet.
        Assert.Equal((2, score, 0), (Index().open_status, Index().player.score, Index().result.after_grade));

        run.World.TimeOffset += 3 * Hour;
        Assert.Equal((int)NetworkResultCode.GradefesClose, Refuse(new GradefesStart(season.season_id, 1)));
        Assert.Equal(rp, account.Get<Purse>().staminas[1].current);
        Assert.Equal((1, season.season_id, 0), (Index().open_status, Index().prev_season.season_id, Index().player.score));
        // The ranking that was refused during the count can be read again, now as that of the
        // season before.
        Assert.Equal(score, run.Play(new GradefesRanking(season.season_id, 3, 1)).ResponseData.ranking.player.point);
    }

    [Fact]
    public void Decks_of_the_festival_are_kept_and_can_record_only_when_they_are_whole()
    {
        // Decks are numbered from 1 but the list begins at 0, so this is deck 2.
        var deck = account.Get<CardBox>().gradefes_decks[1];
        // Moves the first card to the end: the same cards in an order that differs from the one
        // stored.
        long[] cast = [.. deck.main_card_ids[1..], deck.main_card_ids[0]];
        Assert.Equal(cast, run.Play(new DeckGradefesUpdate(2, cast, deck.sub_card_ids)).ResponseData.grade_fes_deck.main_card_ids);
        Assert.Equal("主役ぞろい", run.Play(new DeckGradefesRename(2, "主役ぞろい")).ResponseData.deck_name);
        Assert.Equal(2, run.Play(new DeckGradefesMain(2, 1)).ResponseData.main_deck_id);
        Assert.Equal([false, true, false, false], run.Play(new Player()).ResponseData.grade_fes_deck_list.Select(static deck => deck.is_main));

        // A 0 stands for an empty place. Such a deck can be saved, but it is refused as the main
        // deck and for a recording.
        run.Play(new DeckGradefesUpdate(2, [0, .. cast[1..]], deck.sub_card_ids));
        Assert.Equal(390003, Refuse(new DeckGradefesMain(2, 1)));
        // Here cast[0] is named twice, which is refused on saving. The deck with the empty place
        // therefore stays as it is for the last check.
        Assert.Equal(390003, Refuse(new DeckGradefesUpdate(2, [cast[0], .. cast[..4]], deck.sub_card_ids)));
        Assert.Equal(302702, Refuse(new GradefesStart(Index().season.season_id, 2)));
    }
}
