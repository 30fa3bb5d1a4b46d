namespace LocalServer;

internal sealed class DebugCardIntimacy() : Handler("debug/card_intimacy")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        foreach (var (card, row) in DebugCards.Named(call))
            card.intimacy = Math.Clamp(call["intimacy"].GetInt32(), 0, Array.Find(call.World.Master.CardRarityMasterAsset.ModelList, rarity => rarity.Id == row.Rarity)!.MaxIntimacy);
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
            var rarity = Array.Find(master.CardRarityMasterAsset.ModelList, rarity => rarity.Id == row.Rarity)!;
            if (Is(call, "is_overlimit"))
                (card.overlimit, card.is_blooming) = (rarity.MaxOverlimit, true);
            if (Is(call, "is_training"))
            {
                card.level = rarity.GetLevelLimit(card.overlimit);
                card.exp = rarity.TotalExpList[card.level - 1];
            }
            if (Is(call, "is_step"))
            {
                card.tree_step = Array.Find(master.StepupMasterAsset.ModelList, board => board.Id == row.StepId)!.MaxStep + 1;
                call.Account.Get<CardBox>().SetPanels(card, []);
            }
            CardGrowth.Compute(card, row, call.Account.Get<CardBox>().PanelsOf(card), master);
            if (Is(call, "is_skill"))
                CardGrowth.TrainSkills(card, 1);
        }
        return new() { card = cards[^1].Card };
    }

    private static bool Is(Call call, string field) => call[field].GetInt32() != 0;
}

internal static class DebugCards
{
    public static (Common.CardData Card, BRIO.CardMasterModel Row)[] Named(Call call)
    {
        var (own, rows) = (call.Account.Get<CardBox>().cards, call.World.Master.CardMasterAsset.ModelList);
        var ids = call["card_id_list"].EnumerateArray().Select(static id => id.GetInt64()).ToArray();
        var cards = own.FindAll(card => ids.Contains(card.id));
        return cards.Count == 0 || cards.Count != ids.Length
            ? throw new Refusal(Refusal.BadInput, "カードが見つかりません")
            : [.. cards.Select(card => (card, Array.Find(rows, row => row.Id == card.master_id)!))];
    }
}
