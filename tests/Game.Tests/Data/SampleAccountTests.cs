/*
 * Logs in to sample accounts on the local server and checks that their data agrees with what the
 * client computes. LogIn starts a server run, gives the client the same tables, and loads the
 * player into the shared UserModelManager. The tests then compare stored values with derived ones,
 * such as level with experience. The run is disposed at the end of each test, and commands can be
 * played on it until then.
 */
using BRIO;
using LocalServer;
using Quill.Network;
using Xunit;

namespace Game.Tests.Data;

public class SampleAccountTests
{
    private static UserModelManager User => UserModelManager.Instance;

    /// <summary>What the server made up must fit what the game computes from the same tables.</summary>
    [Theory]
    [InlineData(SampleAccount.New, 8)]
    [InlineData(SampleAccount.Weeks, 28)]
    [InlineData(SampleAccount.Everything, 48)]
    public void The_game_can_work_with_all_that_a_sample_account_owns(SampleAccount account, int cards)
    {
        using var run = LogIn(account);

        Assert.Equal(cards, User.CardCount);
        Assert.All(User.CardList, static card =>
        {
            Assert.InRange(card.Level, 1, card.LimitLevel);
            // Level and experience are sent separately, so they could contradict each other. The
            // game's own table must lead from one to the other.
            Assert.Equal(card.Level, card.RarityMaster.GetLevelFromExp(card.Exp));
            Assert.Equal(card.Overlimit >= 3, card.IsBlooming);
            Assert.All(card.RecordingSkillList, skill => Assert.Equal(skill.UnlockOverlimit <= card.Overlimit, skill.IsUnlock));
            // Append with the base type puts the lesson skill into one sequence with the recording
            // skills. Level 0 is allowed.
            Assert.All(card.RecordingSkillList.Append<SkillModelBase>(card.LessonSkill), static skill => Assert.InRange(skill.Level, 0, skill.LimitLevel));
        });
        // Reserve copies have ids of their own. Eight cards with two copies between them must give
        // ten different ids, so an id used twice makes the right side too small.
        Assert.Equal(cards + User.CardList.Sum(static card => card.ReserveCount),
            User.CardList.SelectMany(static card => card.GetReserveCardIdList(-1).Append(card.Id)).Distinct().Count());

        Assert.Equal([1, 2, 3, 4], User.HomeHeroineDeckList.Select(static deck => deck.HeroineCount));
        Assert.True(User.LessonDeckList[0].IsPossible);
        Assert.All(User.RecordingDeckList.Concat(User.GradeFesDeckList), static deck =>
        {
            Assert.True(deck.IsPossible);
            // A heroine may stand only once in the main deck, even with different cards.
            Assert.Distinct(deck.MainDeck.GetHeroineIdList(0));
            Assert.Distinct(deck.CardList);
            Assert.InRange(deck.SubDeck.CurrentCardLength, 3, deck.SubDeck.CardLimit);
        });
        Assert.All(User.LinkBonusList, static bonus => Assert.InRange(bonus.Exp01, 0, 1));
    }

    [Fact]
    public void Who_owns_everything_has_nothing_left_to_train()
    {
        using var run = LogIn(SampleAccount.Everything);

        Assert.All(User.CardList, static card =>
        {
            // A model built straight at its maximum is the yardstick: training step by step must
            // end at the same parameters.
            Assert.Equal(new CardModel(card.CardMasterId, 0, isMax: true, isReserve: false).Parameter, card.Parameter);
            Assert.True(card.IsLevelMax && card.IsOverlimitMax && card.IsStepMax && card.IsIntimacyMax);
            Assert.All(card.ProperList, static proper => Assert.True(proper.IsUnlock));
            Assert.All(card.RecordingSkillList.Append<SkillModelBase>(card.LessonSkill), static skill => Assert.True(skill.IsLevelMax));
        });
        Assert.All(User.LinkBonusList, static bonus => Assert.True(bonus.IsLevelMax));
    }

    [Fact]
    public void A_sample_account_holds_what_runs_out_next()
    {
        using var run = LogIn(SampleAccount.Weeks);

        var items = run.Play(new Item()).ResponseData.item_list.Select(static item => new ItemModel(item)).ToArray();

        // There must be one entry for each type and id, with the quantity in it, rather than
        // several entries for the same item.
        Assert.Distinct(items.Select(static item => item.TypeId));
        var daysLeft = items.Where(static item => item.IsExpiredDateValid)
            .Select(static item => (item.Type, TimeManager.Instance.GetTimeToTargetTime(item.ExpireAt).Days));
        // Days is the whole days only, so 14 days and some hours still give 14. The comparison
        // also says that these two are the only items with an end.
        Assert.Equal([(ItemType.StaminaRecovery, 14), (ItemType.CoinGet, 14)], daysLeft);
    }

    private static ServerRun LogIn(SampleAccount account)
    {
        var run = new ServerRun(account: account);
        GameManager.CreateInstance();
        // The client takes the tables of the server's world, so a difference found by a test comes
        // from the account and not from other tables. They must be there before the player's data,
        // whose cards look up their rows.
        MasterModelManager.Instance.Setup(run.World.Master);
        GameModel.IsTutorialEnd = true;
        run.LogIn();
        User.SetPlayerData(run.Play(new Player()).ResponseData);
        return run;
    }
}
