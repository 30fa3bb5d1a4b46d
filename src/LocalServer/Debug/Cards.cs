/*
 * Sets the growth of a player's own cards on request, for debugging. Both handlers get their cards
 * from DebugCards.Named, which pairs each with its master row or refuses the whole request, and
 * then change the card records in place.
 */
namespace LocalServer;

internal sealed class DebugCardIntimacy() : Handler("debug/card_intimacy")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        // The limit is that of each card's rarity, so one request may leave different values.
        foreach (var (card, row) in DebugCards.Named(call))
            card.intimacy = Math.Clamp(call["intimacy"].GetInt32(), 0, call.World.Master.Rarity(row.Rarity).MaxIntimacy);
        return null;
    }
}

/// <summary>Takes cards as far as they go, in each way that is asked for. Answers with the last of them.</summary>
internal sealed class DebugCardMax() : Handler("debug/card_max")
{
    public override Api.DebugCardMax.Answer Answer(Call call)
    {
        var master = call.World.Master;
        var cards = DebugCards.Named(call);
        foreach (var (card, row) in cards)
        {
            var rarity = master.Rarity(row.Rarity);
            // Overlimit goes first, because the level limit below is worked out from it.
            if (Is(call, "is_overlimit"))
                (card.overlimit, card.is_blooming) = (rarity.MaxOverlimit, true);
            if (Is(call, "is_training"))
            {
                card.level = rarity.GetLevelLimit(card.overlimit);
                // The list starts with level 1 at index 0.
                card.exp = rarity.TotalExpList[card.level - 1];
            }
            if (Is(call, "is_step"))
            {
                card.tree_step = master.Board(row.StepId).MaxStep + 1;
                call.Account.Get<CardBox>().SetPanels(card, []);
            }
            // Runs after the level and panels are set, since it is given both.
            CardGrowth.Compute(card, row, call.Account.Get<CardBox>().PanelsOf(card), master);
            if (Is(call, "is_skill"))
                CardGrowth.TrainSkills(card, 1);
        }
        // The last in the order of the box, not of the request. Named never returns an empty
        // array.
        return new() { card = cards[^1].Card };
    }

    private static bool Is(Call call, string field) => call[field].GetInt32() != 0;
}

internal static class DebugCards
{
    public static (Common.CardData Card, BRIO.CardMasterModel Row)[] Named(Call call)
    {
        var own = call.Account.Get<CardBox>().cards;
        var ids = call["card_id_list"].EnumerateArray().Select(static id => id.GetInt64()).ToArray();
        // Fewer cards than ids means that one is missing or named twice: 5, 5 finds one card for
        // two ids and is refused.
        var cards = own.FindAll(card => ids.Contains(card.id));
        return cards.Count == 0 || cards.Count != ids.Length
            ? throw new Refusal(Refusal.BadInput, "カードが見つかりません")
            : [.. cards.Select(card => (card, call.World.Master.Card(card.master_id)))];
    }
}
