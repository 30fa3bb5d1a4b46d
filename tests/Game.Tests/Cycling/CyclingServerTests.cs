/*
 * Checks the server's side of the cycling event by sending requests directly, without screens.
 * Finish posts one result and returns the answer, and since the account keeps its records, the
 * order of calls within a test matters.
 */
using BRIO;
using BRIO.Menu.Cycling;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Cycling;

public sealed class CyclingServerTests : IDisposable
{
    private const int Held = CyclingModel.DefaultEventId;

    private readonly ServerRun run = new(account: SampleAccount.Weeks);

    public CyclingServerTests() => run.LogIn();

    public void Dispose() => run.Dispose();

    private CyclingResult.Answer Finish(int score, int height) => run.Play(new CyclingResult(Held, score, height)).ResponseData;

    [Fact]
    public void Each_reward_comes_once_and_a_best_stays()
    {
        // Before the first result the player has no rank, which is given as 0.
        Assert.Equal(0, run.Play(new Quill.Network.Cycling(Held)).ResponseData.rank);
        var first = Finish(700, 512);
        (int, int)[] rewards = [((int)ItemType.Degree, 100), ((int)ItemType.StaminaRecovery, 500)];
        // 700 points pass the thresholds 100 and 500, so two rewards come.
        Assert.Equal(rewards, first.get_item_list.Select(static item => (item.type, item.score_threshold)));
        Assert.True(first is { is_score_new_record: true, is_height_new_record: true, before_ranking: 0, after_ranking: > 0 });
        var again = Finish(700, 512);
        Assert.True(again is { is_score_new_record: false, is_height_new_record: false, get_item_list: [] } && again.after_ranking == first.after_ranking);
        // More points bring the four rewards not yet given, while a height of 60 leaves the best
        // at 512.
        Assert.True(Finish(20_000, 60) is { is_score_new_record: true, is_height_new_record: false, after_ranking: 1, get_item_list.Length: 4 });
        Assert.True(run.Play(new CyclingStart(Held)).ResponseData is { best_score: 20_000, best_height: 512 });
        var ranking = run.Play(new CyclingRanking(Held, 1)).ResponseData.ranking;
        Assert.Equal((1, 20_000), (ranking.player.ranking, ranking.user_list[0].point));
    }

    /// <summary>
    /// A negative score, a negative height and one too great are each refused with an error.
    /// </summary>
    [Theory, InlineData(-1, 0), InlineData(0, -5), InlineData(0, 400_000)]
    public void No_one_is_told_what_cannot_be(int score, int height) => Assert.ThrowsAny<Exception>(() => Finish(score, height));
}
