/*
 * Plays portal commands against the local server and checks its rules for gifts, skills, voices,
 * rankings and backgrounds. Each test logs in with a sample account, New or Everything, and gets a
 * server run of its own. State is compared by asking again after a change, and a refused command
 * shows as an InvalidOperationException from Play.
 */
using BRIO;
using BRIO.Menu.Portal;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Portal;

/// <summary>The rewards of gifts.</summary>
public class BondsServerTests
{
    /// <summary>
    /// The caller owns the run and has to dispose of it.
    /// </summary>
    private static ServerRun LogIn(SampleAccount account)
    {
        var run = new ServerRun(account: account);
        run.LogIn();
        return run;
    }

    [Fact]
    public void The_first_gifts_open_levels_skills_and_lines()
    {
        using var run = LogIn(SampleAccount.New);
        // Read before the gift, because levels and points below are checked as differences.
        var before = run.Play(new PortalHeroineInfo(1)).ResponseData.bonds;
        var gift = run.Play(new PortalGift(1, 1, 2)).ResponseData;
        // Two of what she loves most.
        Assert.Equal((300, 0), (gift.get_exp, gift.gift_item_list[0].quantity));
        // One reward for each level gained, so a jump over several levels skips none.
        Assert.Equal(gift.level - before.level, gift.bonds_reward_list.Length);
        Assert.Equal(before.skill_point + gift.get_skill_point, gift.skill_point);

        Assert.True(Heroine(run, 1).has_new_voice);
        // Fetching the list is also what marks the lines as seen. They still say is_new in this
        // answer, but the badge checked above is gone afterwards.
        var lines = run.Play(new PortalVoiceList(1)).ResponseData.voice_list;
        Assert.Contains(lines, static line => line is { situation_type: (int)SituationType.PortalGiftFavorite, is_unlocked: true, is_new: true });
        Assert.Contains(lines, static line => line is { situation_type: (int)SituationType.PortalRank2, is_unlocked: false });
        Assert.False(Heroine(run, 1).has_new_voice);

        Assert.Equal(1, Assert.Single(run.Play(new PortalSkillUpdate(1, [1], [1])).ResponseData.update_skill_list).level);
        Assert.Throws<InvalidOperationException>(() => run.Play(new PortalSkillUpdate(1, [2], [20])));
        // The first gift used up both pieces, as the quantity of 0 showed, so even one more is
        // refused.
        Assert.Throws<InvalidOperationException>(() => run.Play(new PortalGift(1, 1, 1)));
    }

    /// <summary>
    /// Asks the server anew at each call, so the result shows the state of that moment. The full
    /// name is needed because Portal alone means this namespace here.
    /// </summary>
    private static Quill.Network.Portal.Answer.HeroineData Heroine(ServerRun run, int id) =>
        Array.Find(run.Play(new Quill.Network.Portal()).ResponseData.heroine_list, heroine => heroine.heroine_id == id)!;

    [Fact]
    public void Beyond_the_last_level_gifts_become_coins_and_every_tenth_comes_back()
    {
        using var run = LogIn(SampleAccount.Everything);
        var presents = run.Play(new Player()).ResponseData.present_count;
        var gift = run.Play(new PortalGift(2, 21, 10)).ResponseData;
        // At level 50 the ten gifts turn into 3000 coins and bring one return gift.
        Assert.Equal((50, 3000, 1), (gift.level, gift.get_item.quantity, gift.return_gift.voice_id));
        Assert.Equal(presents + 2, gift.present_count);

        var spent = run.Play(new PortalHeroineInfo(2)).ResponseData.bonds.skill_point;
        var reset = run.Play(new PortalSkillReset(2)).ResponseData;
        // The variable holds the points that were left before the reset; the reset must add more
        // than 300 to them.
        Assert.True(reset.skill_point > spent + 300);
    }

    [Fact]
    public void Letters_are_only_for_whom_they_were_written()
    {
        using var run = LogIn(SampleAccount.Everything);
        // Item 101 belongs to heroine 1, so heroine 2 is refused it although the account owns it.
        Assert.Throws<InvalidOperationException>(() => run.Play(new PortalGift(2, 101, 1)));
        Assert.Equal(150, run.Play(new PortalGift(1, 101, 1)).ResponseData.get_exp);
    }

    [Fact]
    public void Who_gives_gifts_has_a_place_among_the_managers()
    {
        using var run = LogIn(SampleAccount.New);
        // Place 0 means that the player is not ranked yet.
        Assert.Equal(0, run.Play(new PortalRanking(1, 0)).ResponseData.ranking.player.ranking);
        run.Play(new PortalGift(1, 1, 2));
        // Month 0 and the month that the heroine's bonds name must both show the gift.
        foreach (var month in new[] { 0, run.Play(new PortalHeroineInfo(1)).ResponseData.bonds.ranking_end_at })
        {
            var ranking = run.Play(new PortalRanking(1, month)).ResponseData.ranking;
            // A place is one more than the number of users with more points, so equal points share
            // it: with two users above 300 the player is third.
            Assert.Equal((300, 1 + ranking.user_list.Count(static user => user.point > 300)), (ranking.player.point, ranking.player.ranking));
            Assert.Equal(ranking.user_list.OrderByDescending(static user => user.point), ranking.user_list);
        }
    }

    [Fact]
    public void What_is_switched_off_she_does_not_say_at_home()
    {
        using var run = LogIn(SampleAccount.New);
        var line = run.Play(new PortalVoiceList(1)).ResponseData.voice_list.First(static line => line.setting_type == (int)VoiceSettingType.On);
        // AtHome sends a new Home command each time, so the second call sees the change made in
        // between.
        Assert.Contains(line.id, AtHome());
        run.Play(new PortalVoiceChange(1, line.id, (int)VoiceSettingType.Off));
        Assert.DoesNotContain(line.id, AtHome());

        IEnumerable<int> AtHome() => run.Play(new Quill.Network.Home()).ResponseData.home_heroine_deck_list.SelectMany(static deck => deck.heroine_list)
            .Where(static heroine => heroine.id == 1).SelectMany(static heroine => heroine.voice_list).Select(static voice => voice.id);
    }

    [Fact]
    public void Heroines_receive_in_their_own_rooms_until_the_player_chooses_another_place()
    {
        using var run = LogIn(SampleAccount.New);
        Assert.Equal(107, run.Play(new PortalHeroineInfo(7)).ResponseData.background_detail.background_id);
        // The argument is not the background_id itself: 1 leads to 14. Asking again below shows
        // that the server kept the choice and did not merely echo it.
        Assert.Equal(14, run.Play(new PortalBackgroundUpdate(7, 1)).ResponseData.background_detail.background_id);
        Assert.Equal(14, run.Play(new PortalHeroineInfo(7)).ResponseData.background_detail.background_id);
        Assert.Throws<InvalidOperationException>(() => run.Play(new PortalBackgroundUpdate(7, 2)));
    }
}
