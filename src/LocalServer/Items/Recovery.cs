/*
 * Shows the items that refill stamina, and refills it for items or gems. The list joins the item
 * master with the player's stock. A refill first brings the gauge up to the present, then takes
 * the payment, which tells how many points it buys, and lastly checks the limit and stores the new
 * record in the purse.
 */
using BRIO;

namespace LocalServer;

/// <summary>The player's stock of each item that refills a kind of stamina. Those of a season come only while they last.</summary>
internal sealed class PlayerRecoveryItemList() : Handler<Api.PlayerRecoveryItemList.RequestBody>("player/recovery_item_list")
{
    public override bool OnlyLooks => true;

    protected override Api.PlayerRecoveryItemList.Answer Answer(Call call, Api.PlayerRecoveryItemList.RequestBody asked)
    {
        // Items without an expiry are listed even when the player has none, with a fresh record of
        // quantity 0. A missing record makes the test for stock false, so a seasonal item is then
        // left out.
        var items = call.Account.Get<Purse>().items;
        return new()
        {
            recovery_item_list =
            [
                .. call.World.Master.ItemMasterAsset.ModelList
                    .Where(row => row.Type == ItemType.StaminaRecovery && row.EffectType == asked.list_type)
                    .Select(row => (Row: row, Own: items.Find(item => item.type == (int)row.Type && item.id == row.Id)))
                    .Where(item => !item.Row.IsExpirationValid || item.Own?.quantity > 0 && item.Row.ExpireAt > call.World.Time)
                    .Select(static item => new Api.PlayerRecoveryItemList.Answer.RecoveryItemData
                    {
                        item = item.Own ?? new() { type = (int)item.Row.Type, id = item.Row.Id },
                    }),
            ],
        };
    }
}

/// <summary>Refills stamina for items, or once for gems, which cost more with each time of the day.</summary>
internal sealed class PlayerStaminaRecovery() : Handler<Api.PlayerStaminaRecovery.RequestBody>("player/stamina_recovery")
{
    private const int SecondsOfDay = 24 * 3600, Japan = 9 * 3600;

    protected override Api.PlayerStaminaRecovery.Answer Answer(Call call, Api.PlayerStaminaRecovery.RequestBody asked)
    {
        var (purse, now, count) = (call.Account.Get<Purse>(), call.World.Time, asked.recovery_count);
        var isForGems = (StaminaRecoveryCostType)asked.consume_type == StaminaRecoveryCostType.Gem;
        var place = Array.FindIndex(purse.staminas, stamina => stamina.type == asked.recovery_type);
        // Gems buy one refill per request, and an unknown kind of stamina leaves place at -1.
        if (place < 0 || count < 1 || isForGems && count > 1)
            throw new Refusal(NetworkResultCode.ItemInvalidUse, "回復できませんでした");
        // The same index serves both lists, so the purse and stamina_list must hold the kinds in
        // the same order.
        var rules = ServerMaster.Values.stamina_list[place];
        // Points that came back since the last change must count before the limit is tested.
        var stamina = Stamina.At(purse.staminas[place], now);
        var used = isForGems ? null : TakeItems(call, purse, stamina.type, asked);
        var points = used is null ? PayGems(purse, stamina, rules, call.World) : used.Value.Points;
        // Reaching the limit exactly is allowed: with a limit of 200, 100 + 100 passes and 101 +
        // 100 is refused.
        if (stamina.current + (long)points > rules.recovery_limit)
            throw new Refusal(NetworkResultCode.ItemStaminaLimited, $"{rules.recovery_limit}を超える場合は回復できません");
        purse.staminas[place] = Stamina.Add(stamina, points);
        return new() { stamina = purse.staminas[place], charge_gem = purse.charge_gem, free_gem = purse.free_gem, update_item = used?.Item ?? new() };
    }

    private static (Common.ItemData Item, int Points)? TakeItems(Call call, Purse purse, int kind, Api.PlayerStaminaRecovery.RequestBody asked)
    {
        var (type, id, count) = (asked.item_type, asked.item_id, asked.recovery_count);
        var row = call.World.Master.Item((ItemType)type, id);
        // EffectType names the kind of stamina, so an item for lessons cannot refill recordings.
        if (row is not { Type: ItemType.StaminaRecovery } || row.EffectType != kind || row.IsExpirationValid && row.ExpireAt <= call.World.Time)
            throw new Refusal(NetworkResultCode.ItemInvalidUse, "回復できませんでした");
        if (purse.items.Find(item => item.type == type && item.id == id) is not { } item || item.quantity < count)
            throw new Refusal(NetworkResultCode.ItemShortEmpty, $"{row.Name}が足りません");
        item.quantity -= count;
        // A product too large for an int throws instead of wrapping round to a wrong number of
        // points.
        return (item, checked(row.EffectValue * count));
    }

    private static int PayGems(Purse purse, Common.StaminaData stamina, Common.MasterData.StaminaData rules, World world)
    {
        // The count starts afresh once the reset time has passed, and the next reset is a midnight
        // in Japan: day 0 gives 86,400 - 32,400 = 54,000, which is 15:00 UTC.
        if (stamina.recovery_reset_at < world.Time)
            (stamina.recovery_count, stamina.recovery_reset_at) = (0, (world.Day + 1) * SecondsOfDay - Japan);
        // Takes the first step whose bound lies above the refills already made, so the steps must
        // ascend. With bounds 1, 3 and 6, the first refill uses step one, the second and third
        // step two, and from the seventh on the last step stays in force.
        var step = Array.Find(rules.recovery_progressive_list, step => step.recovery_count > stamina.recovery_count) ?? rules.recovery_progressive_list[^1];
        purse.TakeGems(step.recovery_cost);
        // Raised only after TakeGems has not refused. Stamina.Add carries the count over into the
        // record that is stored.
        stamina.recovery_count++;
        return step.recovery_value;
    }
}
