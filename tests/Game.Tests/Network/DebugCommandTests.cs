/*
 * Sends the debug commands to a local server and checks their effect through ordinary commands or
 * through the books of the account. The constructor logs in and keeps the server's own object for
 * that player, so tests can also read and set what no answer tells. Play waits for the answer and
 * throws InvalidOperationException when the server refuses. DebugCopyUser takes a SampleAccount
 * value plus one and fills the same account anew, so the reference stays good while the contents
 * change.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Network;

public sealed class DebugCommandTests : IDisposable
{
    private readonly ServerRun run = new();
    private readonly Account account;

    public DebugCommandTests() => account = run.World.Accounts.Find(long.Parse(run.LogIn().ResponseData.user_code))!;

    public void Dispose() => run.Dispose();

    [Fact]
    public void Cards_are_taken_as_far_as_a_finished_player_has_them()
    {
        var card = run.Play(new Player()).ResponseData!.card_list[0];
        // Only the first switch is on, so the level and its parameters rise while the limit and
        // the tree stay as they were.
        var level = run.Play(new DebugCardMax([card.id], 1, 0, 0, 0)).ResponseData!.card;
        Assert.True(level.level > card.level && level.parameters.vital > card.parameters.vital);
        Assert.Equal((0, card.tree_step), (level.overlimit, level.tree_step));
        // Far more than a card can hold. The comparison with the finished player's card below
        // shows that it is cut off at the same value.
        run.Play(new DebugCardIntimacy([card.id], int.MaxValue));
        var done = run.Play(new DebugCardMax([card.id], 1, 1, 1, 1)).ResponseData!.card;

        // Replaces the player's cards, so the result above has to be taken first. The sample's
        // card with the same master_id is the measure for it.
        run.Play(new DebugCopyUser((int)SampleAccount.Everything + 1));
        var all = run.Play(new Player()).ResponseData!;
        var finished = Assert.Single(all.card_list, other => other.master_id == card.master_id);
        Assert.Equal((finished.level, finished.exp, finished.overlimit), (done.level, done.exp, done.overlimit));
        Assert.Equal((finished.tree_step, finished.intimacy), (done.tree_step, done.intimacy));
        // Compared as JSON, so that the contents count and not the references.
        Assert.Equal(Engine.Json.Write(finished.parameters), Engine.Json.Write(done.parameters));
        Assert.Equal(Engine.Json.Write(finished.actor_skill_list), Engine.Json.Write(done.actor_skill_list));
        Assert.Equal(4, all.lesson_deck_list.Length);
    }

    [Fact]
    public void Bonds_and_links_get_the_level_that_their_experience_is_worth()
    {
        // More points than the last level needs; the level stops at 50.
        run.Play(new DebugBondsPoint(1, 100_000_000));
        run.Play(new DebugLinkBonus(1, 3, 0));
        // Experience is added on top of level 3 from the line before. Of the 100,000 points only
        // 3000 are kept, which is level 10.
        run.Play(new DebugLinkBonus(1, 0, 100_000));
        var player = run.Play(new Player()).ResponseData!;
        Assert.Equal(50, player.heroine_list.Single(static heroine => heroine.id == 1).bonds_level);
        Assert.Equal((10, 3000), player.link_bonus_list.Where(static link => link.id == 1).Select(static link => (link.level, link.exp)).Single());
    }

    [Fact]
    public void Presents_and_event_items_arrive_and_the_clock_can_be_put_ahead()
    {
        var before = run.Play(new Player()).ResponseData!;
        run.Play(new DebugPresent((int)ItemType.Gem, 1, 7));
        // The gems are in the purse at once, without a present having to be accepted.
        Assert.Equal(before.player.free_gem + 7, run.Play(new Player()).ResponseData!.player.free_gem);
        Assert.Throws<InvalidOperationException>(() => run.Play(new DebugPresent((int)ItemType.Card, 1, 1)));
        run.Play(new DebugEventPoint(3, 5));
        // Points add up: 5 from before and 7 now make 12.
        Assert.Equal(12, run.Play(new DebugEventPoint(3, 7)).ResponseData!.total_point);
        Assert.Equal(2, run.Play(new DebugEventTicket(1, 2)).ResponseData!.ticket.quantity);

        var time = run.World.Time;
        run.Play(new DebugTimeOffset(1, 2, 3));
        // One day, two hours and three minutes are 86,400 + 7,200 + 180 = 93,780 seconds. The
        // range leaves ten more because the clock runs on meanwhile.
        Assert.InRange(run.World.Time - time, 93_780, 93_790);
    }

    [Fact]
    public void A_copy_has_nothing_of_the_player_who_was_there_before()
    {
        run.Play(new DebugCopyUser((int)SampleAccount.New + 1));
        var fresh = State();
        run.Play(new DebugCopyUser((int)SampleAccount.Weeks + 1));
        // Without this the last comparison would prove nothing, as two samples with equal counts
        // would pass even if nothing were copied.
        Assert.NotEqual(fresh, State());
        run.Play(new DebugCopyUser((int)SampleAccount.New + 1));
        Assert.Equal(fresh, State());

        // Gets the books from the account at each call, so it sees the contents after the latest
        // copy. Only sizes are compared, not entries.
        string State() => string.Join(' ', (int[])
        [
            account.Get<LocalServer.Friends>().follows.Count, account.Get<StoryBook>().read.Count, account.Get<RecordingBook>().stages.Count,
            account.Get<Career>().done.Length, account.Get<PresentBox>().waiting.Count,
        ]);
    }

    [Fact]
    public void A_clock_that_is_put_back_takes_no_stamina_away()
    {
        run.Play(new DebugCopyUser((int)SampleAccount.Weeks + 1));
        var before = run.Play(new Player()).ResponseData!.player.stamina_list;
        run.Play(new DebugTimeOffset(-7, 0, 0));
        var after = run.Play(new Player()).ResponseData!.player.stamina_list;
        Assert.Equal(before.Select(static stamina => stamina.current), after.Select(static stamina => stamina.current));
        // The recovery times move back along with the clock. Otherwise they would lie a week ahead
        // and the player would wait that long for stamina.
        Assert.All(after, stamina => Assert.InRange(stamina.recovery_at - run.World.Time, 1, 86400));
    }

    [Fact]
    public void All_stories_and_works_open()
    {
        run.Play(new DebugProductFullopen());
        run.Play(new DebugStoryFullopen(0));
        var stories = run.Play(new Story()).ResponseData!;
        var chapters = stories.main_part_list.SelectMany(static part => part.chapter_list);
        Assert.All([.. chapters, .. stories.card_list, .. stories.lesson_list, .. stories.event_list], static chapter => Assert.True(chapter.is_unlock));
        var works = run.Play(new Quill.Network.Recording()).ResponseData!.product_list;
        // Looks at the first level of each chapter only.
        Assert.All(works.SelectMany(static work => work.chapter_list), static chapter => Assert.True(chapter.level_list[0].is_unlock));
        Assert.All(run.Play(new Quill.Network.Lesson(1)).ResponseData!.lesson_list, static lesson => Assert.True(lesson.is_unlock));
        // One unknown id is enough for the whole command to be refused.
        Assert.Throws<InvalidOperationException>(() => run.Play(new DebugProductOpen([1], [], [99])));
    }

    [Fact]
    public void Missions_are_done_and_links_grow_under_either_name()
    {
        var missions = run.Play(new Mission()).ResponseData!.mission_group_list.SelectMany(static group => group.mission_list);
        // A mission that is not finished yet, or the command would have nothing to change.
        var mission = missions.First(static mission => mission.progress < mission.progress_max);
        run.Play(new DebugMissionClear([mission.id]));
        // Read from a new answer, since the earlier list is only a picture of the time before.
        var after = run.Play(new Mission()).ResponseData!.mission_group_list.SelectMany(static group => group.mission_list).Single(one => one.id == mission.id);
        Assert.Equal(after.progress_max, after.progress);
        run.Play(new DebugLinkSkill(1, 2, 0));
        // DebugLinkSkill changes the same link_bonuses that DebugLinkBonus does; the server's book
        // is read directly here.
        Assert.Equal(2, account.Get<CardBox>().link_bonuses.Find(static link => link.id == 1)!.level);
        Assert.Throws<InvalidOperationException>(() => run.Play(new DebugMissionClear([1])));
    }

    [Fact]
    public void The_festivals_requests_and_borders_can_be_set()
    {
        // The event comes from the master data and the clock is moved to it, so the test does not
        // depend on a fixed id or on today's date.
        var held = run.World.Master.EventFesRequestMasterAsset.ModelList[0].EventId;
        run.World.GoTo(held);
        // Neither another event than the one given nor a state of 9 is accepted.
        Assert.Throws<InvalidOperationException>(() => run.Play(new DebugEventfesRequestEdit(held + 1, 1)));
        Assert.Throws<InvalidOperationException>(() => run.Play(new DebugEventfesRequestEdit(held, 9)));
        run.Play(new DebugEventfesRequestEdit(held, 1));
        // The argument is not the status itself: 1 leads to status 1, and 2 leads back to status
        // 0.
        Assert.All(Free(), static request => Assert.Equal(1, request.status));
        run.Play(new DebugEventfesRequestEdit(held, 2));
        Assert.All(Free(), static request => Assert.Equal(0, request.status));

        // Set directly, so that the reset has something to clear.
        account.Get<FestivalEventBook>().best = 12_345;
        run.Play(new DebugEventfesBorderReset(held));
        Assert.Equal(0, run.Play(new EventGradefesTop(held)).ResponseData!.eventfes_info.eventfes_border_score);

        // Fetches the festival anew at each call and keeps the requests that belong to no
        // particular day, which are the ones that the edit is checked on.
        CommonEvent.EventfesRequestData[] Free()
        {
            var festival = run.Play(new EventGradefesTop(held)).ResponseData!.eventfes_info;
            return Array.FindAll(festival.eventfes_request_list, static request => request.day_count == 0);
        }
    }
}
