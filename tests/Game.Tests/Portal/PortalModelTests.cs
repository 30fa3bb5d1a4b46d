/*
 * Tests the portal's models without a server: a model sends its request, Succeed supplies the
 * answer as JSON, and the test reads the model and the shared User. The constructor sets up five
 * heroines and answers the index request, and Visit enters a room, which loads the bonds and gift
 * data most tests need. The order counts, as an answer can only go to a request that is already
 * waiting. Expected numbers follow from 100 points a gift and 100 a level, with rates in
 * thousandths.
 */
using BRIO;
using BRIO.Menu.Portal;
using Game.Tests.Data;
using Quill.Network;
using Xunit;
using Portals = Quill.Network.Portal;

namespace Game.Tests.Portal;

/// <summary>Gift 1 is for heroine 1 alone, gift 2 is heroine 2's favourite, gift 3 nobody's. A level takes 100.</summary>
public sealed class PortalModelTests : PlayerTest
{
    /// <summary>
    /// Heroine 4 is missing though the player data has her, and gift 4 has no quantity, so neither
    /// may show up. The order of heroines and gifts is deliberate, since the lists are checked
    /// against it.
    /// </summary>
    private const string Index = """
        {"heroine_list":[{"heroine_id":3},{"heroine_id":5,"has_new_voice":true},{"heroine_id":1},{"heroine_id":2}],
         "gift_item_list":[{"type":18,"id":3,"quantity":9},{"type":18,"id":1,"quantity":2},{"type":18,"id":2,"quantity":3},{"type":18,"id":4}],
         "favorite_master_list":[{"item_id":1,"favorite_type":1,"heroine_id":1},{"item_id":2,"favorite_type":2,"heroine_id":2}]}
        """;

    private readonly PortalSceneModel model = new();

    public PortalModelTests()
    {
        var values = ServerValues;
        // In thousandths: 50 points beyond the last level become 75 coins.
        values.portal_over_exp_change_rate = 1500;
        // Each heroine starts with skill 1 unbought and skill 2 at level 3, which gives a reset
        // something to return.
        User.SetPlayerData(new Player.Answer
        {
            master = values,
            heroine_list = [.. Enumerable.Range(1, 5).Select(static id => new Player.Answer.HeroineData
            {
                id = id, bonds_level = 1, bonds_skill_list = [new() { id = 1 }, new() { id = 2, level = 3 }],
            })],
        });
        // The task is not awaited, because it can only finish once the next line has answered it.
        _ = model.RequestIndex();
        Succeed(Index);
    }

    /// <summary>
    /// Hides the inherited method to add two frames, in which the waiting model code takes up the
    /// answer.
    /// </summary>
    private new void Succeed(string data)
    {
        PlayerTest.Succeed(data);
        Run.Frames(2);
    }

    /// <summary>Enters a heroine's room.</summary>
    private PortalHeroineModel Visit(int id, int exp = 0)
    {
        var heroine = Array.Find(model.HeroineList, heroine => heroine.Id == id)!;
        model.SelectHeroine(heroine);
        // True asks the server even if the room is already known, so the answer below always finds
        // a waiting request.
        _ = heroine.RequestHeroineInfo(true);
        Succeed($$"""{"bonds":{"level":1,"total_exp":{{exp}},"skill_point":11},"gift":{"favorite_point_rate":1333},"costume_id":1}""");
        return heroine;
    }

    [Fact]
    public void Heroines_come_by_unit_and_the_room_opens_for_the_last_one()
    {
        Assert.Equal([1, 2], model.UnitList.Select(static unit => unit.Id));
        // Within a unit the order of the server stays: 3, 1, 2.
        Assert.Equal([[3, 1, 2], [5]], model.UnitList.Select(static unit => unit.HeroineList.Select(static heroine => heroine.Id)));
        Assert.Equal(1, model.CurrentHeroine!.Id);
        Visit(5);
        // A new model still opens at heroine 5, so the last choice is kept outside the model.
        var next = new PortalSceneModel();
        _ = next.RequestIndex();
        Succeed(Index);
        Assert.Equal((5, true), (next.CurrentHeroine!.Id, next.CurrentHeroine.HasBadge));

        // Who is here already needs not be asked about again.
        _ = model.CurrentHeroine!.RequestHeroineInfo(false);
        Assert.Empty(Waiting);
    }

    [Fact]
    public void Each_heroine_gets_what_may_be_hers_with_her_favourites_first()
    {
        // Her personal gift moves to the front and the rest keep the server's order. Gift 1 is
        // missing for the other two because it is for heroine 1 alone.
        Assert.Equal([1, 3, 2], Visit(1).Gift.GiftList.Select(static gift => gift.Id));
        Assert.Equal([2, 3], Visit(2).Gift.GiftList.Select(static gift => gift.Id));
        Assert.Equal([3, 2], Visit(3).Gift.GiftList.Select(static gift => gift.Id));
    }

    /// <summary>
    /// The rate of 1333 applies only to a generic favourite of the heroine herself: 100 becomes
    /// 133, cut down. Gift 1 stays at 3 x 100 although it is a favourite, and gift 2 counts plainly
    /// for heroine 1.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 3, PortalGiftFavoriteType.Personal, 300)]
    [InlineData(2, 2, 1, PortalGiftFavoriteType.Generic, 133)]
    [InlineData(1, 2, 1, PortalGiftFavoriteType.Generic, 100)]
    [InlineData(2, 3, 2, PortalGiftFavoriteType.None, 200)]
    public void Only_what_others_can_have_too_counts_more_for_who_loves_it(int heroine, int gift, int count, PortalGiftFavoriteType type, int exp)
    {
        var gifts = Visit(heroine).Gift;
        Assert.Equal((type, exp), (gifts.GetFavoriteType(gift), gifts.GetExp(new ItemModel(ItemType.PortalGift, gift, count))));
    }

    /// <summary>
    /// With 250 points, one gift makes 350: level 4, with 50 to go. Two make 450, which is 50 past
    /// the 400 where level 5, the last, begins; so nothing is left to reach, the rate is 0 and 50 x
    /// 1.5 gives 75 coins. In the last row 3 x 1.5 = 4.5 is cut to 4.
    /// </summary>
    [Theory]
    [InlineData(99, 0, 1, 1, 0.99f, 0)]
    [InlineData(100, 0, 2, 100, 0, 0)]
    [InlineData(250, 1, 4, 50, 0.5f, 0)]
    [InlineData(250, 2, 5, 0, 0, 75)]
    [InlineData(403, 0, 5, 0, 0, 4)]
    public void A_gift_can_be_tried_before_it_is_given(int exp, int count, int level, int next, float rate, int coins)
    {
        var heroine = Visit(3, exp);
        var (bonds, gifts, gift) = (heroine.Bonds!, heroine.Gift, new ItemModel(ItemType.PortalGift, 3, count));
        Assert.Equal((level, next), (bonds.GetLevel(gift, gifts), bonds.GetNextExp(gift, gifts)));
        Assert.Equal((rate, coins), (bonds.GetNextExpRate(gift, gifts), bonds.GetChangeCurrency(gift, gifts)));
    }

    [Fact]
    public void A_gift_changes_everything_at_once_and_its_news_wait()
    {
        var heroine = Visit(1);
        PortalGiftResultModel? result = null;
        // Runs up to the request and waits there; result is set only after the answer and its
        // frames.
        _ = Give();
        Assert.Equal("""{"heroine_id":1,"item_id":1,"item_quantity":2}""", RequestOf(Sent<PortalGift>()));
        Succeed("""
            {"level":3,"total_exp":200,"skill_point":25,"gift_item_list":[{"type":18,"id":1}],"get_item":{},"return_gift":{"voice_id":0,"item_list":[]},
             "bonds_reward_list":[{"type":1,"id":1,"quantity":5}],"present_count":7,"app_notification":{"notification_list":[{"type":1,"message":"!"}]}}
            """);
        // An empty get_item and a voice_id of 0 mean that there was none, and the model turns both
        // into null.
        Assert.True(result is { IsLevelup: true, IsFavorite: true, ReturnGift: null, GetItemModel: null, BondsRewardList.Length: 1 });
        // The new level has to reach the room's model and the shared User alike.
        Assert.Equal((3, 3, 25, 7), (heroine.BondsLevel, User.GetHeroine(1)!.BondsLevel, heroine.Bonds!.CurrentSkillPoint, User.PresentCount));
        // The answer names gift 1 without a quantity, so it is used up and leaves the list.
        Assert.DoesNotContain(heroine.Gift.GiftList, static gift => gift.Id == 1);
        // The notification from the answer is held back until Present is called, so that it does
        // not show by itself.
        Assert.False(AppNotificationModel.HasNotification);
        AppNotificationModel.Present();
        Assert.True(AppNotificationModel.HasNotification);

        async Task Give() => result = await heroine.RequestGift(new ItemModel(ItemType.PortalGift, 1, 2));
    }

    [Fact]
    public void Skills_are_planned_within_the_points_and_bought_together()
    {
        var heroine = Visit(1);
        var (bonds, skill) = (heroine.Bonds!, heroine.Bonds!.BondsSkillList[0]);
        // Skill 2 has levels to give back and nothing is planned yet; an open plan blocks the
        // reset in the next check.
        Assert.True(bonds.IsResetOk());
        bonds.AddLevel(skill, true);
        // The first level took 4 of the 11 points, and CostPoint now shows the price of the next
        // one.
        Assert.Equal((7, 7, false), (bonds.CurrentSkillPoint, skill.CostMaster!.CostPoint, bonds.IsResetOk()));
        bonds.AddLevel(skill, true);
        // False takes the planned level back and returns its 7 points. Level stays 0 throughout,
        // since planning moves only TargetLevel.
        bonds.AddLevel(skill, false);
        Assert.Equal((7, 0, 1), (bonds.CurrentSkillPoint, skill.Level, skill.TargetLevel));
        bonds.AddLevel(skill, true);

        _ = heroine.RequestSkillUpdate();
        // Sends the level to reach, not the number of steps, and leaves out skill 2, which was not
        // planned.
        Assert.Equal("""{"heroine_id":1,"skill_ids":[1],"skill_level_list":[2]}""", RequestOf(Sent<PortalSkillUpdate>()));
        Succeed("""{"update_skill_list":[{"id":1,"level":2}]}""");
        // Only the answer makes the plan real: SkillPoint drops to the planned remainder and Level
        // catches up.
        Assert.Equal((0, 0, 2, "声野1+40"), (bonds.SkillPoint, bonds.CurrentSkillPoint, skill.Level, skill.GetTargetDescription("声野1")));

        _ = heroine.RequestSkillReset();
        Succeed("""{"skill_point":20}""");
        // The points come from the server. With every level back at 0, there is nothing left to
        // reset.
        Assert.Equal((20, 0, false), (bonds.CurrentSkillPoint, User.GetHeroine(1)!.BondsSkillList.Sum(static own => own.Level), bonds.IsResetOk()));
    }

    [Fact]
    public void Presents_that_are_taken_in_a_room_change_neither_plans_nor_what_favourites_count()
    {
        var other = Visit(2);
        var heroine = Visit(1);
        var (bonds, skill) = (heroine.Bonds!, heroine.Bonds!.BondsSkillList[0]);
        bonds.AddLevel(skill, true);
        // Loads the index again and re-enters the room in the middle of a plan. The plan must
        // survive, with 7 points left of the server's 11.
        _ = model.RequestIndex();
        Succeed(Index);
        Visit(1);
        Assert.Equal((7, 11, 1), (heroine.Bonds!.CurrentSkillPoint, heroine.Bonds.SkillPoint, heroine.Bonds.BondsSkillList[0].TargetLevel));
        // 133 shows that the room of heroine 2 keeps its rate of 1333, which only her own visit
        // had brought.
        Assert.Equal(133, other.Gift.GetExp(new ItemModel(ItemType.PortalGift, 2, 1)));

        _ = heroine.RequestSkillUpdate();
        Assert.Equal("""{"heroine_id":1,"skill_ids":[1],"skill_level_list":[1]}""", RequestOf(Sent<PortalSkillUpdate>()));
        Succeed("""{"update_skill_list":[{"id":1,"level":1}]}""");
        // Read through the variables from before the reload, so those objects must still be the
        // ones in use.
        Assert.Equal((7, 1), (bonds.CurrentSkillPoint, skill.Level));
    }

    [Fact]
    public void Months_of_the_ranking_pass_over_the_new_year()
    {
        // First month, last month and current month as year and month in one number. Both ends
        // belong to the range, and the step after 202012 is 202101, not 202013.
        var date = new PortalBondsRankingDateModel(202011, 202102, 202012);
        Assert.Equal([202101, 202012], new[] { date.Next(), date.Next().Prev() }.Select(static month => month.CurrentAt));
        Assert.True(date is { HasNext: true, HasPrev: true } && !date.Next().Next().HasNext && !date.Prev().HasPrev);
    }

    /// <summary>
    /// Only level 3 has an entry; the others are left out instead of appearing empty.
    /// </summary>
    [Fact]
    public void The_bonus_list_tells_only_of_levels_that_bring_something() =>
        Assert.Equal([(3, "セリフ追加\nレッスン出席率0.5%アップ!")], PortalBondsBonusPopup.EntriesOf(Master.HeroineBondsLevelMasterList));

    /// <summary>The fields of a request that are its own.</summary>
    private static string RequestOf(CommandBase command)
    {
        // Fields not named here are removed before the comparison, so a new field of a portal
        // request must be added or no test will see it.
        string[] own = ["heroine_id", "item_id", "item_quantity", "skill_ids", "skill_level_list"];
        var request = System.Text.Json.Nodes.JsonNode.Parse(command.RequestJson)!.AsObject();
        // The names are copied first, since the object may not change while it is being
        // enumerated.
        foreach (var common in request.Select(static field => field.Key).Except(own).ToArray())
            request.Remove(common);
        return request.ToJsonString();
    }
}
