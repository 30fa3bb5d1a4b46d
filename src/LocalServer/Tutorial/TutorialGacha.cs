using BRIO;

namespace LocalServer;

/// <summary>Somebody whom the player has drawn. She stands among their cards at once, and leaves when they draw again.</summary>
internal static class Newcomer
{
    public static void Scout(Call call, TutorialBook book)
    {
        var (box, world, gacha) = (call.Account.Get<CardBox>(), call.World, call.World.Master.Welcoming());
        box.cards.RemoveAll(card => card.id == book.target);
        book.target = box.Add(Odds.Draw(Odds.Of(gacha, world.Master.Offers(gacha)[0].Sure, world.Master), world), world.Time).id;
    }

    public static Common.CardData Find(Call call, TutorialBook book) => call.Account.Get<CardBox>().Find(book.target);
}

internal sealed class TutorialGacha() : TutorialStep("tutorial/gacha")
{
    protected override Api.TutorialGacha.Answer Answer(Call call, TutorialBook book) =>
        new() { gacha = new Gachas(call).Describe(call.World.Master.Welcoming()) };
}

/// <summary>The first draw, which can be repeated until the player is content.</summary>
internal sealed class TutorialGachaPlay() : TutorialStep("tutorial/gacha_play")
{
    protected override Api.TutorialGachaPlay.Answer Answer(Call call, TutorialBook book)
    {
        if (book.Has(TutorialProgress.Prologue4_1))
            throw new Refusal(Refusal.BadInput, "もう、むかえにいきました");
        Newcomer.Scout(call, book);
        var card = Newcomer.Find(call, book);
        return new() { get_card_list = [new() { card_master_id = card.master_id, is_new = true }], add_card_list = [card], target_card_id = card.id };
    }
}

/// <summary>The last draw once more, for who was torn away from it.</summary>
internal sealed class TutorialGachaResult() : TutorialStep("tutorial/gacha_result")
{
    protected override Api.TutorialGachaResult.Answer Answer(Call call, TutorialBook book)
    {
        if (book.target == 0)
            Newcomer.Scout(call, book);
        var card = Newcomer.Find(call, book);
        return new()
        {
            gacha = new Gachas(call).Describe(call.World.Master.Welcoming()),
            get_card_list = [new() { card_master_id = card.master_id, is_new = true }], add_card_list = [card], target_card_id = card.id,
        };
    }
}
