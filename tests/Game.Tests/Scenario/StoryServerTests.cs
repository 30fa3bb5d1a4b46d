/*
 * Asks the local server directly, without the screens of the game, what reading a story brings and
 * what opens it. Commands sent with run.Play give the server's answer, while ErrorOf is for those
 * expected to be refused. Where a test needs a state that would take long to reach, it writes into
 * the server's account or moves its clock. Two tests send no commands and compare the master data
 * with itself or with the written stories.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Scenario;

/// <summary>The rewards of reading, as the server decides them.</summary>
public sealed class StoryServerTests
{
    /// <summary>Heroine 1's third story brings gems, a gift and a costume of her own.</summary>
    [Fact]
    public void A_story_of_a_card_is_rewarded_once_and_only_who_knows_her_may_read_it()
    {
        using var run = new ServerRun(account: SampleAccount.Everything);
        run.LogIn();
        // The count before reading, for comparison with the one in the answer.
        var presents = run.Play(new Present(1, 0, 0, [])).ResponseData.present_count;
        var answer = run.Play(Read()).ResponseData;
        Assert.Equal([ItemType.Gem, ItemType.PortalGift, ItemType.Costume], answer.get_reward_list.Select(static item => (ItemType)item.type));
        // Three rewards are listed, but the count of presents grows by two.
        Assert.Equal(presents + 2, answer.present_count);
        // The same command a second time is refused, so the reward can't be fetched again.
        Assert.Equal(302802, ErrorOf(run, Read()));

        using var stranger = new ServerRun(account: SampleAccount.New);
        stranger.LogIn();
        Assert.Equal((int)NetworkResultCode.StoryCardNotReleased, ErrorOf(stranger, Read()));

        // Makes a new command for each request, so none is sent twice.
        static StoryCardClear Read() => new(1, 3, 0, 1, 0, 95, 0, 0);
    }

    [Fact]
    public void Who_has_read_the_last_story_may_see_the_credits_from_then_on()
    {
        using var run = new ServerRun(account: SampleAccount.Weeks);
        // The rank is raised in the server's own account, which is found by the user code that
        // logging in returned.
        run.World.Accounts.Find(long.Parse(run.LogIn().ResponseData.user_code))!.Get<Standing>().rank = 99;
        Assert.False(run.Play(new Quill.Network.Home()).ResponseData.contents_unlock.is_unlock_credit);
        run.Play(new StoryMainClear(1, 3, 5, 0, 1, 0, 95, 0, 0));
        Assert.True(run.Play(new Quill.Network.Home()).ResponseData.contents_unlock.is_unlock_credit);
    }

    [Fact]
    public void A_picture_joins_the_album_when_its_story_has_been_read()
    {
        using var run = new ServerRun(account: SampleAccount.Weeks);
        var player = long.Parse(run.LogIn().ResponseData.user_code);
        // Asked before the story is read, as otherwise a picture that was there from the start
        // would pass too.
        Assert.False(HasCurtainCall());
        run.World.Accounts.Find(player)!.Get<Standing>().rank = 99;
        run.Play(new StoryMainClear(1, 3, 5, 0, 1, 0, 95, 0, 0));
        Assert.True(HasCurtainCall());

        bool HasCurtainCall() => run.Play(new AlbumStillList()).ResponseData.still_list.Single(static still => still.still_master_id == 12).is_acquisition;
    }

    [Fact]
    public void Each_picture_of_the_album_is_shown_by_the_story_that_brings_it()
    {
        using var run = new ServerRun();
        var stories = Path.Combine(AppContext.BaseDirectory, "../../../../../content/Scenario/Stories");
        // The space behind the number belongs to the search: without it, picture 1 would also be
        // found in "scene picture 12".
        Assert.All(run.World.Master.StoryStillMasterAsset.ModelList, still =>
            Assert.Contains($"scene picture {still.Id} ", File.ReadAllText(Path.Combine(stories, $"{still.Story}.scenario"))));
    }

    [Fact]
    public void Who_was_there_while_an_event_was_on_reads_its_story_later()
    {
        using var run = new ServerRun();
        run.LogIn();
        run.Play(new Quill.Network.Home());
        var events = Array.FindAll([1, 2, 3, 4, 5], IsOpen);
        // The check further down would pass on an empty list without proving anything.
        Assert.NotEmpty(events);
        // Moves the server 40 days ahead, that is 3456000 seconds.
        run.World.TimeOffset += 40 * 24 * 3600;
        Assert.All(events, held => Assert.True(IsOpen(held)));

        // Looks at the first story of the event only.
        bool IsOpen(int held) => run.Play(new StoryEventList(held)).ResponseData.story_list[0].story.is_unlock;
    }

    [Fact]
    public void What_opens_a_story_can_be_reached()
    {
        using var run = new ServerRun();
        var master = run.World.Master;
        // The highest friendship that each card can reach, by its rarity. A story that asks for
        // more could never be opened.
        var highest = (from card in master.CardMasterAsset.ModelList
                       join rarity in master.CardRarityMasterAsset.ModelList on card.Rarity equals rarity.Id
                       select (card.Id, rarity.MaxIntimacyRank)).ToDictionary();
        Assert.All(master.StoryCardMasterAsset.ModelList, story => Assert.InRange(story.Friendship, 1, highest[story.CardMasterId]));
        var stages = master.LessonStageMasterAsset.ModelList;
        // The larger set comes first: each lesson story must have a stage with the same lesson,
        // heroine and chapter, but stages without a story are allowed.
        Assert.Subset(
            stages.Select(static stage => (stage.LessonId, stage.CharacterId, stage.ChapterId)).ToHashSet(),
            master.StoryLessonMasterAsset.ModelList.Select(static story => (story.ProductId, story.HeroineId, story.LessonChapterId)).ToHashSet());
        Assert.All(master.StoryLinkMasterAsset.ModelList, story => Assert.Contains(stages, stage => stage.UnlockableLinkBonusId == story.LinkBonusId));
        // The join keeps just the events that have a time in the calendar.
        var held = from stories in master.StoryEventManagerMasterAsset.ModelList
                   join time in master.CalendarMasterAsset.ModelList on stories.EventId equals time.EventId
                   select stories.Id;
        Assert.Subset(held.ToHashSet(), master.StoryEventMasterAsset.ModelList.Select(static story => story.Id).ToHashSet());
    }

    /// <summary>
    /// Sends a command that should fail and returns the id of its error. It doesn't use run.Play,
    /// which throws on a refusal. Success is ignored, so a command that is accepted after all
    /// leaves error at 0 and the wait runs on to its limit.
    /// </summary>
    private static int ErrorOf(ServerRun run, CommandBase command)
    {
        var error = 0;
        command.Play(static () => { }, exception => error = exception.ErrorId);
        run.Run.Until(() => error != 0);
        return error;
    }
}
