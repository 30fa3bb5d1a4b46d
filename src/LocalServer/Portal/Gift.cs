/*
 * Handles gifts to a heroine and the skills that her bonds level pays for. A gift raises her
 * experience, from which her level is found again, and each new level adds skill points. No
 * balance of points is stored: BondsRules.SkillPoints works it out from her level and the levels
 * of her skills, so raising a skill spends points and setting it to 0 gives them back.
 */
using BRIO;

namespace LocalServer;

/// <summary>Gifts become experience, and beyond the last level coins. After some of them she gives something back.</summary>
internal sealed class PortalGift() : Handler<Api.PortalGift.RequestBody>("portal/gift")
{
    private const int Thanks = 1; // what she says to it

    protected override Api.PortalGift.Answer Answer(Call call, Api.PortalGift.RequestBody asked)
    {
        var (heroine, world, purse) = (Bonds.Heroine(call, asked.heroine_id), call.World, call.Account.Get<Purse>());
        var (id, quantity, bonds) = (asked.item_id, asked.item_quantity, call.Account.Get<Bonds>());
        // Checked before the purse is touched, so a refused gift costs nothing.
        if (quantity < 1 || BondsRules.IsForAnother(heroine.id, id) || world.Master.Item(ItemType.PortalGift, id) is not { } gift)
            throw new Refusal(Refusal.BadInput, "この差し入れはわたせません");
        var left = purse.Take(ItemType.PortalGift, id, quantity);

        var (rule, isFavorite) = (world.Master.BondsRule(), BondsRules.IsFavorite(heroine.id, id));
        // The rate is in thousandths: at 1500, three favourites worth 10 each give 1.5 * 30 = 45.
        // The cast drops any fraction.
        var exp = (int)((isFavorite ? rule.FavoriteRate / 1000f : 1) * (gift.EffectValue * quantity));
        var (levels, before) = (world.Master.HeroineBondsLevelMasterAsset.ModelList, heroine.bonds_level);
        // With a last threshold of 1000, 50 points on top of 980 leave 30 over, and her experience
        // stops at 1000.
        var over = Math.Max(0, heroine.bonds_exp + exp - levels[^1].NextExp);
        heroine.bonds_exp += exp - over;
        // NextExp is read as the experience at which a row's level is reached, so the rows must be
        // in rising order.
        heroine.bonds_level = levels.Last(row => row.NextExp <= heroine.bonds_exp).Level;
        // The month gets the full points, also those beyond the last level, so the ranking still
        // moves when her level no longer can.
        bonds.Count(heroine.id, Bonds.MonthAt(world), exp);

        var heart = bonds.Open(heroine.id);
        heart.favorites += isFavorite ? quantity : 0;
        // Counts the multiples of GiftsForThanks that are passed: with 10, going from 8 gifts to
        // 23 gives 2 - 0 = 2. It needs the old count, so it comes before the addition.
        var returned = (heart.gifts + quantity) / rule.GiftsForThanks - heart.gifts / rule.GiftsForThanks;
        heart.gifts += quantity;

        // Each level passed brings its own reward: from 3 to 5, those of 4 and 5.
        Common.ItemData[] rewards =
        [
            .. Enumerable.Range(before + 1, heroine.bonds_level - before)
                .Select(level => Give(BondsRules.RewardOf(level, world.Master), $"絆レベル{level}の報酬")),
        ];
        var coins = (int)(ServerMaster.Values.portal_over_exp_change_rate / 1000f * over);
        // Initializers run in order, so PresentCount stays last, after every Give.
        return new()
        {
            level = heroine.bonds_level, get_exp = exp, total_exp = heroine.bonds_exp, get_bonds_point = exp, total_bonds_point = heart.Points,
            get_skill_point = rule.MoreSkillPoints * (heroine.bonds_level - before), skill_point = BondsRules.SkillPoints(heroine, world.Master),
            gift_item_list = [left], bonds_reward_list = rewards,
            get_item = coins > 0 ? Give(Some(ItemType.Currency, 1, coins), "差し入れのおつり") : new(),
            return_gift = returned > 0 ? new() { voice_id = Thanks, item_list = [Give(ThanksFor(returned), "差し入れのお礼")] } : new(),
            present_count = call.PresentCount,
        };

        Common.ItemData ThanksFor(int times) => Some(rule.Thanks.Type, rule.Thanks.Id, times * rule.Thanks.Quantity);

        Common.ItemData Give(Common.ItemData item, string reason)
        {
            call.Give(item, reason);
            return item;
        }
    }
}

internal sealed class PortalSkillUpdate() : Handler<Api.PortalSkillUpdate.RequestBody>("portal/skill_update")
{
    protected override Api.PortalSkillUpdate.Answer Answer(Call call, Api.PortalSkillUpdate.RequestBody asked)
    {
        var (heroine, master) = (Bonds.Heroine(call, asked.heroine_id), call.World.Master);
        var points = BondsRules.SkillPoints(heroine, master);
        List<Api.PortalSkillUpdate.Answer.UpdateSkillData> raised = [];
        // The levels asked for are steps to add, not targets. Zip ends with the shorter list.
        foreach (var (id, levels) in asked.skill_ids.Zip(asked.skill_level_list))
        {
            var skill = Array.Find(heroine.bonds_skill_list, skill => skill.id == id);
            // Subtracting from MaxLevel keeps a huge number from overflowing, as adding it to the
            // level could.
            if (skill is null || levels < 1 || levels > master.BondsSkill(id).MaxLevel - skill.level)
                throw new Refusal(NetworkResultCode.PortalNotSkillLevelOver, "このスキルは、これ以上あげられません");
            // Pays only for the new levels, so it must run before the level is raised: two steps
            // from 2 cost levels 3 and 4.
            points -= BondsRules.CostOf(id, skill.level, skill.level + levels, master);
            if (points < 0)
                throw new Refusal(NetworkResultCode.PortalShortSkillPoint, "スキルポイントが足りません");
            skill.level += levels;
            raised.Add(new() { id = id, level = skill.level });
        }
        return new() { bonds_point = points, update_skill_list = [.. raised] };
    }
}

internal sealed class PortalSkillReset() : Handler<Api.PortalSkillReset.RequestBody>("portal/skill_reset")
{
    protected override Api.PortalSkillReset.Answer Answer(Call call, Api.PortalSkillReset.RequestBody asked)
    {
        var heroine = Bonds.Heroine(call, asked.heroine_id);
        var left = Portal.Reset(call.Account.Get<Purse>());
        foreach (var skill in heroine.bonds_skill_list)
            skill.level = 0;
        // Worked out after the levels are 0, so nothing is subtracted for skills any more.
        return new() { update_item = left, skill_point = BondsRules.SkillPoints(heroine, call.World.Master) };
    }
}
