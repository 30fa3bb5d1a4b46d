/*
 * Answers the commands by which a player draws cards. Most handlers let Draw.Asked find the gacha
 * and offer for the kind they serve, call Play, and answer with its result and what the purse then
 * holds. Two pairs of commands work through the player's GachaBook: cards waiting in its open
 * field are handed over by gacha/default_reload_complete, and gacha/panel_reset must choose a card
 * before gacha/panel_play can open panels above it. The choice ticket goes another way, for the
 * player names the card and nothing is left to chance.
 */
using BRIO;
using BRIO.Menu.Gacha;

namespace LocalServer;

internal sealed class GachaDefaultPlay() : Handler<Api.GachaDefaultPlay.RequestBody>("gacha/default_play")
{
    protected override Api.GachaDefaultPlay.Answer Answer(Call call, Api.GachaDefaultPlay.RequestBody asked)
    {
        var draw = Draw.Asked(call, asked.gacha_id, asked.package_id, GachaType.Default);
        // The initializer runs from left to right, so Play comes before the purse is read and the
        // answer tells the gems as they are after the draw. The other handlers here keep the same
        // order.
        return new() { result = draw.Play(), player = new() { charge_gem = draw.Purse.charge_gem, free_gem = draw.Purse.free_gem } };
    }
}

/// <summary>
/// Asks for the same kind of gacha as gacha/default_play, but answers with PlayOpen in place of
/// Play. Cards that wait in GachaBook.open are given by gacha/default_reload_complete.
/// </summary>
internal sealed class GachaDefaultReloadPlay() : Handler<Api.GachaDefaultReloadPlay.RequestBody>("gacha/default_reload_play")
{
    protected override Api.GachaDefaultReloadPlay.Answer Answer(Call call, Api.GachaDefaultReloadPlay.RequestBody asked) =>
        Draw.Asked(call, asked.gacha_id, asked.package_id, GachaType.Default).PlayOpen();
}

internal sealed class GachaDefaultReloadComplete() : Handler("gacha/default_reload_complete")
{
    public override Api.GachaDefaultReloadComplete.Answer Answer(Call call)
    {
        var book = call.Account.Get<GachaBook>();
        var open = book.open;
        // A gacha id of 0 marks an empty Repeatable, so accepting twice ends here the second time.
        if (open.gacha == 0)
            throw new Refusal(NetworkResultCode.GachaReloadTimeLimited, "確定していないスカウトはありません");
        // Only the book gets a fresh object; the local variable still holds the old one, whose
        // gacha, offer and cards are needed below.
        book.open = new();
        var gacha = call.World.Master.Gachas().Get(row => row.Id == open.gacha);
        // The waiting cards are paid for already, hence Give with the stored cards and not Play,
        // which would draw others.
        return new() { result = new Draw(call, gacha, call.World.Master.Offers(gacha).Get(row => row.Id == open.offer)).Give(open.cards) };
    }
}

internal sealed class GachaPointPlay() : Handler<Api.GachaPointPlay.RequestBody>("gacha/point_play")
{
    protected override Api.GachaPointPlay.Answer Answer(Call call, Api.GachaPointPlay.RequestBody asked)
    {
        var draw = Draw.Asked(call, asked.gacha_id, asked.package_id, GachaType.Normal);
        return new() { result = draw.Play(), player = new() { friend_point = draw.Purse.friend_point } };
    }
}

internal sealed class GachaTicketPlay() : Handler<Api.GachaTicketPlay.RequestBody>("gacha/ticket_play")
{
    protected override Api.GachaTicketPlay.Answer Answer(Call call, Api.GachaTicketPlay.RequestBody asked)
    {
        var draw = Draw.Asked(call, asked.gacha_id, asked.package_id, GachaType.Ticket);
        // Offers may cost different tickets, so the count returned is that of the ticket which
        // this offer takes.
        return new() { result = draw.Play(), player = new() { gacha_ticket = draw.Purse.Find(ItemType.GachaTicket, draw.Offer.Ticket) } };
    }
}

internal sealed class GachaStepupPlay() : Handler<Api.GachaStepupPlay.RequestBody>("gacha/stepup_play")
{
    protected override Api.GachaStepupPlay.Answer Answer(Call call, Api.GachaStepupPlay.RequestBody asked)
    {
        var draw = Draw.Asked(call, asked.gacha_id, asked.package_id, GachaType.Stepup);
        return new() { result = draw.Play(), player = new() { charge_gem = draw.Purse.charge_gem, free_gem = draw.Purse.free_gem } };
    }
}

internal sealed class GachaStampPlay() : Handler<Api.GachaStampPlay.RequestBody>("gacha/stamp_play")
{
    protected override Api.GachaStampPlay.Answer Answer(Call call, Api.GachaStampPlay.RequestBody asked)
    {
        var draw = Draw.Asked(call, asked.gacha_id, asked.package_id, GachaType.Stamp);
        return new()
        {
            result = draw.Play(),
            player = new() { charge_gem = draw.Purse.charge_gem, free_gem = draw.Purse.free_gem, ticket = draw.Purse.Find(ItemType.GachaTicket, 1) },
        };
    }
}

/// <summary>Beside its cards a draw opens panels. The last one brings the card below them all.</summary>
internal sealed class GachaPanelPlay() : Handler<Api.GachaPanelPlay.RequestBody>("gacha/panel_play")
{
    protected override Api.GachaPanelPlay.Answer Answer(Call call, Api.GachaPanelPlay.RequestBody asked)
    {
        var (draw, book, world) = (Draw.Asked(call, asked.gacha_id, asked.package_id, GachaType.Panel), call.Account.Get<GachaBook>(), call.World);
        // Refuses before Play, so that no draw is made while there is no card below the panels.
        if (book.panel_card == 0)
            throw new Refusal(NetworkResultCode.GachaChoiceCardIdEmpty, "先に、パネルの声優をえらんでください");
        var result = draw.Play();
        // Panels have ids above 0. The row with id 0 is no panel but holds the reward for opening
        // them all, and must exist for rewards[0] below.
        var rewards = world.Master.GachaPanelMasterAsset.ModelList.ToDictionary(static panel => panel.Id, static panel => panel.Reward.Item);
        var closed = rewards.Keys.Where(static panel => panel > 0).Except(book.panels).ToList();
        // The lot may exceed what is still closed: with 2 panels closed and a lot of 3, only 2
        // open.
        var opened = new int[Math.Min(closed.Count, Lot(world))];
        for (var i = 0; i < opened.Length; i++)
        {
            opened[i] = closed[world.Random.Range(0, closed.Count)];
            // Taking the panel out of the list keeps it from being opened twice, and lets the
            // count reach 0 when the last one opens.
            closed.Remove(opened[i]);
            call.Give(rewards[opened[i]], "パネルスカウトのごほうび");
        }
        book.panels.AddRange(opened);
        // The card is copied here because the book forgets it once the board is whole. Setting
        // panel_card to 0 then makes the player choose a new card before the next panel draw.
        var (isWhole, card, gift) = (closed.Count == 0, book.panel_card, new Common.ItemData());
        if (isWhole)
        {
            gift = draw.Uncover(card);
            result.add_card_list = draw.Received;
            call.Give(rewards[0], "パネルを、ぜんぶ開きました");
            (book.panel_card, book.panels) = (0, []);
        }
        // Read last, after the rewards for the panels and for the whole board have been given.
        result.present_count = call.PresentCount;
        return new()
        {
            result = result,
            player = new() { charge_gem = draw.Purse.charge_gem, free_gem = draw.Purse.free_gem },
            panel_result = new() { unlock_panel_id_list = opened, card_master_id = isWhole ? card : 0, gift_item = gift },
        };
    }

    /// <summary>The number of panels that open.</summary>
    private static int Lot(World world)
    {
        var chances = world.Master.GachaPanelChanceMasterAsset.ModelList;
        // Rates are weights and need not add up to a fixed sum. With rates 70 and 30, a value of
        // 75 falls to 5 after the first row and to -25 after the second, so the second row's
        // number of panels is returned.
        var at = world.Random.Range(0, chances.Sum(static chance => chance.Rate));
        foreach (var (panels, rate) in chances)
            if ((at -= rate) < 0)
                return panels;
        return 1;
    }
}

/// <summary>Chooses the card below the panels and closes them all.</summary>
internal sealed class GachaPanelReset() : Handler<Api.GachaPanelReset.RequestBody>("gacha/panel_reset")
{
    /// <summary>
    /// Any card from PanelCards may be chosen at any time, but panels opened so far are closed
    /// again even if the same card is chosen.
    /// </summary>
    protected override Api.GachaPanelReset.Answer Answer(Call call, Api.GachaPanelReset.RequestBody asked)
    {
        var (book, card) = (call.Account.Get<GachaBook>(), asked.select_card_master_id);
        if (!Gachas.PanelCards(call.World).Contains(card))
            throw new Refusal(NetworkResultCode.GachaChoiceCardInvalid, "このカードは、えらべません");
        (book.panel_card, book.panels) = (card, []);
        return new() { panel = new Gachas(call).Panel };
    }
}

internal sealed class GachaChoiceList() : Handler("gacha/choice_list")
{
    public override bool OnlyLooks => true;

    public override Api.GachaChoiceList.Answer Answer(Call call) => new() { choice_card_master_ids = Gachas.ChoiceCards(call.World) };
}

internal sealed class GachaChoiceSelect() : Handler<Api.GachaChoiceSelect.RequestBody>("gacha/choice_select")
{
    protected override Api.GachaChoiceSelect.Answer Answer(Call call, Api.GachaChoiceSelect.RequestBody asked)
    {
        var (world, card) = (call.World, asked.select_card_master_id);
        // Checked before the ticket is taken, so a refused card costs nothing.
        if (!Gachas.ChoiceCards(world).Contains(card))
            throw new Refusal(NetworkResultCode.GachaChoiceCardInvalid, "このカードは、えらべません");
        var ticket = call.Account.Get<Purse>().Take(ItemType.GachaChoice, GachaTable.ChoiceTicket, 1);
        var gacha = world.Master.Gachas().Get(static row => row.Kind == GachaType.Choice);
        // The first offer of the choice gacha stands for the draw, so that gacha needs at least
        // one. Give receives a single card, which is why the answer looks only at the first entry
        // of get_card_list.
        var result = new Draw(call, gacha, world.Master.Offers(gacha)[0]).Give([card]);
        return new()
        {
            player = new() { choice_ticket = ticket }, is_new_card = result.get_card_list[0].is_new, gift_item_list = result.gift_item_list,
            present_count = call.PresentCount,
        };
    }
}
