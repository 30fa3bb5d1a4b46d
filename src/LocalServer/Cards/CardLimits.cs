/*
 * Breaks a card's limit, teaches panels of its board, sells spare copies and switches the picture
 * of a bloomed card. Limit breaks and panels work through a Growing, the other two straight on the
 * CardBox. The copies inside a card, reserve_card_ids, link two of the handlers: a limit break
 * uses them up, and only a card at its highest limit may have them sold. Learnt panels are kept in
 * the box until their step is full; then tree_step moves on and the list starts empty again.
 */
using BRIO;

namespace LocalServer;

/// <summary>Raises a card's limit, for copies inside of it or for bells. With the third time it blooms, and shows that.</summary>
internal sealed class CardOverlimit() : Handler<Api.CardOverlimit.RequestBody>("card/overlimit")
{
    protected override Api.CardOverlimit.Answer Answer(Call call, Api.CardOverlimit.RequestBody asked)
    {
        var growing = new Growing(call, asked.card_id);
        var (card, rarity) = (growing.Card, growing.Rarity);
        var (copies, bells) = (asked.material_card_ids, asked.material_item_ids);
        // The price row is found by the limit breaks already done, so going from 2 to 3 uses the
        // row with an OverlimitCount of 2.
        var price = Array.Find(rarity.OverlimitMasterList, row => row.OverlimitCount == card.overlimit);
        // Copies and bells may be mixed, but together they must make exactly NeedCount. Each copy
        // has to lie inside this very card and be named once: [7, 7] would count as two but remove
        // only one, as Except works on sets.
        if (price is null || card.overlimit >= rarity.MaxOverlimit || copies.Length + bells.Length != price.NeedCount
            || copies.Distinct().Count() != copies.Length || copies.Except(card.reserve_card_ids).Any())
            throw new Refusal(NetworkResultCode.CardOverlimitInvalidMaterial, "この素材では限界突破できません");

        var items = growing.Take(ItemType.Overlimit, bells);
        growing.Purse.Pay(price.Currency);
        card.reserve_card_ids = [.. card.reserve_card_ids.Except(copies)];
        // Comes before the two checks below, which both work with the new count.
        card.overlimit++;
        // Runs only on the break that makes the card bloom, so later ones leave alone the picture
        // that the player has chosen since.
        if (!card.is_blooming && card.overlimit >= CardGrowth.BloomsAt)
            card.is_blooming = card.is_change_image = true;
        // Index of the skill that this break opens: the first break gives 2 + 1 - 1 = 2, the third
        // skill. A card with fewer skills opens none, and Max keeps a level that is already
        // higher.
        if (CardBox.FirstSkills + card.overlimit - 1 is var opened && opened < card.actor_skill_list.Length)
            card.actor_skill_list[opened].level = Math.Max(1, card.actor_skill_list[opened].level);
        return new() { card = card, delete_card_ids = copies, item_list = items, currency = growing.Purse.currency };
    }
}

/// <summary>Learns panels of the present step, for their costs or all that are left for one thing instead.</summary>
internal sealed class CardStepPanel() : Handler<Api.CardStepPanel.RequestBody>("card/step_panel")
{
    protected override Api.CardStepPanel.Answer Answer(Call call, Api.CardStepPanel.RequestBody asked)
    {
        var growing = new Growing(call, asked.card_id);
        var (card, master, board) = (growing.Card, growing.Master, growing.Board);
        var (panels, known) = (asked.panel_ids, growing.Panels);
        // A request for another step than the present one is refused. Panels must be in range,
        // named once and not yet known; the count that decides below whether the step is full
        // relies on this.
        if (growing.IsBoardDone || asked.step != growing.Step || panels.Length == 0 || panels.Distinct().Count() != panels.Length
            || Array.Exists(panels, id => id < 1 || id > board.PanelCount || known.Contains(id)))
            throw new Refusal(NetworkResultCode.CardStepInvalidData, "このパネルは、いまは習得できません");

        var isSubstitute = asked.is_substitute != 0;
        // Both ways of paying need the step as it still is, so this must run before tree_step
        // moves on. The substitute costs as many pieces as the step's number. Otherwise the spread
        // runs Pay to its end for each panel, and Distinct drops repeated entries.
        Common.ItemData[] items = isSubstitute
            ? [growing.Purse.Take(ItemType.StepupSubsusitute, growing.Substitute.id, growing.Substitute.quantity)]
            : [.. panels.SelectMany(id => Pay(growing, id)).Distinct()];
        // The substitute teaches the whole step, whichever panels were named.
        int[] learnt = isSubstitute ? [.. Enumerable.Range(1, board.PanelCount)] : [.. known, .. panels];
        // Comparing lengths is enough, since no panel is in the list twice. With 8 panels, 5 known
        // and 3 new ones finish the step.
        if (learnt.Length == board.PanelCount)
            (card.tree_step, learnt) = (card.tree_step + 1, []);
        // Must come before Compute, which reads the panels back from the box. An empty list
        // removes the card's entry.
        growing.Box.SetPanels(card, learnt);
        growing.Compute();
        // The substitute's cost is worked out anew here, so after a full step it is that of the
        // next one, or an empty item once the board is done.
        return new()
        {
            card = card, item_list = items, currency = growing.Purse.currency, step_substitute_cost = growing.Substitute,
        };
    }

    /// <summary>
    /// Being an iterator, it pays nothing until it is enumerated, and would pay again if enumerated
    /// twice.
    /// </summary>
    private static IEnumerable<Common.ItemData> Pay(Growing growing, int position)
    {
        var (master, place) = (growing.Master, (growing.Board.Id, growing.Step, position));
        var panel = master.StepPanelMasterAsset.ModelList.Get(panel => (panel.StepupId, panel.StepNumber, panel.PositionNumber) == place);
        var cost = master.StepPanelCostMasterAsset.ModelList.Get(cost => cost.Id == panel.CostId);
        var unit = master.Heroine(growing.Row.HeroineId).UnitId;
        growing.Purse.Pay(cost.CostCoin);
        foreach (var part in cost.CostItemModels)
        {
            // The same cost part stands for different items depending on the heroine's unit, hence
            // the key of both.
            var item = master.StepPanelCostItemMasterAsset.ModelList.Get(item => (item.Id, item.TeamId) == (part.CostItemId, unit));
            yield return growing.Purse.Take(item.ItemType, item.ItemId, part.CostItemQuantity);
        }
    }
}

/// <summary>Lets copies go, each for what its card's rarity brings. Only what no limit break needs any more can be sold.</summary>
internal sealed class CardSell() : Handler<Api.CardSell.RequestBody>("card/sell")
{
    protected override Api.CardSell.Answer Answer(Call call, Api.CardSell.RequestBody asked)
    {
        var (box, purse, master, ids) = (call.Account.Get<CardBox>(), call.Account.Get<Purse>(), call.World.Master, asked.card_ids);
        if (ids.Length == 0 || ids.Distinct().Count() != ids.Length)
            throw new Refusal(Refusal.BadInput, "退所させるカードがありません");

        // Coins are in the list from the start, because each sale brings them even when it brings
        // no item.
        List<(ItemType, int)> gained = [(ItemType.Currency, 1)];
        foreach (var id in ids)
        {
            // Looks only at copies inside cards, so the id of a card itself is refused and the
            // card can't be sold.
            var card = box.cards.Find(card => card.reserve_card_ids.Contains(id)) ?? throw new Refusal(NetworkResultCode.CardNotHave, "カードが見つかりません");
            var row = master.Card(card.master_id);
            var rarity = master.Rarity(row.Rarity);
            if (card.overlimit < rarity.MaxOverlimit || rarity.GetSell(row.SellType) is not { } sale)
                throw new Refusal(Refusal.BadInput, "退所させるには\n最大まで限界突破する必要があります。");
            card.reserve_card_ids = [.. card.reserve_card_ids.Where(copy => copy != id)];
            purse.Add(new() { type = (int)ItemType.Currency, id = 1, quantity = sale.Currency });
            if (!sale.HasItem)
                continue;
            purse.Change((int)sale.ItemType, sale.ItemId, sale.ItemQuantity);
            gained.Add((sale.ItemType, sale.ItemId));
        }
        // Answers the purse's entries for what was gained, not the amounts of this sale. An item
        // gained several times appears once for each entry.
        return new()
        {
            item_list = [.. purse.AllItems.Where(item => gained.Contains(((ItemType)item.type, item.id)))],
            present_count = call.PresentCount,
        };
    }
}

/// <summary>
/// Turns the changed picture of a card on or off. It needs is_blooming, which is set from the third
/// limit break on and which this switch leaves as it is.
/// </summary>
internal sealed class CardChangeImage() : Handler<Api.CardChangeImage.RequestBody>("card/change_image")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.CardChangeImage.RequestBody asked)
    {
        var card = call.Account.Get<CardBox>().Find(asked.card_id);
        if (!card.is_blooming)
            throw new Refusal(NetworkResultCode.CardNotBlooming, "このカードの絵は、3回限界突破すると、かえられます");
        card.is_change_image = asked.is_change_image != 0;
        return null;
    }
}
