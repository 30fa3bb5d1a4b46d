using BRIO;
using BRIO.Menu.Gacha;

namespace LocalServer;

/// <summary>One draw from a gacha: what it costs, which cards come, and what comes with them. It is carried out as a whole or not at all.</summary>
internal sealed class Draw
{
    private readonly World world;
    private readonly GachaBook book;
    private readonly PresentBox presents;
    private readonly CardBox box;
    private readonly Gachas gachas;
    private readonly HashSet<Common.CardData> changed = [];

    public Draw(Call call, GachaMasterModel gacha, GachaOfferMasterModel offer)
    {
        (world, gachas, Purse, Gacha, Offer) = (call.World, new Gachas(call), call.Account.Get<Purse>(), gacha, offer);
        (book, presents, box) = (call.Account.Get<GachaBook>(), call.Account.Get<PresentBox>(), call.Account.Get<CardBox>());
    }

    /// <summary>The draw that a command asks for, if the player can have it.</summary>
    public static Draw Asked(Call call, int gachaId, int offerId, GachaType kind)
    {
        var gacha = Array.Find(call.World.Master.Gachas(), row => row.Id == gachaId);
        var offer = gacha is null || gacha.Kind != kind ? null : Array.Find(call.World.Master.Offers(gacha), row => row.Id == offerId);
        var draw = new Draw(call, gacha!, offer ?? throw new Refusal(NetworkResultCode.GachaTimeLimited, "このスカウトは終了しました"));
        if (draw.gachas.Left(gacha!, offer) == 0 || kind == GachaType.Stepup && draw.gachas.Step(gacha!) != offer)
            throw new Refusal(NetworkResultCode.GachaCountLimited, "いまは、このスカウトはできません");
        return draw;
    }

    public GachaMasterModel Gacha { get; }
    public GachaOfferMasterModel Offer { get; }
    public Purse Purse { get; }

    /// <summary>The cards that this draw has brought or given a further copy, as they are now.</summary>
    public Common.CardData[] Received => [.. changed];

    public void Pay()
    {
        var price = gachas.PriceOf(Gacha, Offer);
        switch (Offer.Cost)
        {
            case GachaCostType.Gem: Purse.TakeGems(price); break;
            case GachaCostType.ChargeGemOnly when Purse.charge_gem >= price: Purse.charge_gem -= price; break;
            case GachaCostType.FriendPoint when Purse.friend_point >= price: Purse.friend_point -= price; break;
            case GachaCostType.Ticket: Purse.Take(ItemType.GachaTicket, Offer.Ticket, price); break;
            default: throw new Refusal(NetworkResultCode.GachaShortPayment, "スカウトに必要なものが足りません");
        }
    }

    /// <summary>The cards that are drawn.</summary>
    public int[] Choose()
    {
        var (odds, last) = (Odds.Of(Gacha, Offer.Cards == 1 ? Offer.Sure : 0, world.Master), Odds.Of(Gacha, Offer.Sure, world.Master));
        return [.. Enumerable.Range(1, Offer.Cards).Select(number => Odds.Draw(number == Offer.Cards ? last : odds, world).Id)];
    }

    /// <summary>Pays, draws and gives.</summary>
    public CommonGacha.ResultData Play()
    {
        Settle();
        Pay();
        return Give(Choose());
    }

    /// <summary>Cards that were never accepted are the player's all the same.</summary>
    private void Settle()
    {
        foreach (var card in book.open.cards)
            Receive(card);
        book.open = new();
    }

    /// <summary>
    /// Gives one more card than was drawn: the one below the panels. Answers with the gift for it, which there is only if she is
    /// new in the album.
    /// </summary>
    public Common.ItemData Uncover(int card)
    {
        Common.ItemData[] gifts = IsKnown(card) ? [] : [GiftFor(card)];
        Receive(card);
        book.Remember([card], Gacha.Name, world.Time);
        WelcomeThem(gifts);
        return gifts is [var gift] ? gift : new();
    }

    /// <summary>A new card waits in the present box while there is no room for it. So does a chosen one, which the answer has no place for.</summary>
    private void Receive(int card)
    {
        if (Gacha.Kind != GachaType.Choice && box.HasRoomFor(card))
            changed.Add(box.Receive(Master(card), world.Time));
        else
            presents.Put(Some(ItemType.Card, card, 1), $"「{Gacha.Name}」でスカウトしました", world.Time);
    }

    private bool IsKnown(int card) => box.cards.Exists(own => own.master_id == card)
        || presents.waiting.Exists(present => (ItemType)present.item.type == ItemType.Card && present.item.id == card);

    public CommonGacha.ResultData Give(int[] cards)
    {
        var isNew = cards.Select((card, i) => !IsKnown(card) && Array.IndexOf(cards, card) == i).ToArray();
        foreach (var card in cards)
            Receive(card);
        book.Remember(cards, Gacha.Name, world.Time);
        if (Offer.Limit != GachaLimitType.NoLimit)
            book.Count(Offer.Id, gachas.RunOf(Gacha, Offer));
        if (gachas.NextStamp(Gacha) is { } stamp)
            presents.Put(stamp, "スタンプスカウトのごほうび", world.Time);
        if (Gacha.Kind is GachaType.Stepup or GachaType.Stamp)
            book.Count(Gacha.Id, Gacha.RunAt(world.Day));
        Common.ItemData[] extras = Offer.Bonus.Items();
        foreach (var bonus in extras)
            presents.Put(bonus, $"{Gacha.Name}のおまけ", world.Time);
        var gifts = cards.Where((_, i) => isNew[i]).Select(GiftFor).ToArray();
        WelcomeThem(gifts);
        var best = Master(cards.MaxBy(card => Master(card).Rarity));
        var name = world.Master.Heroine(best.HeroineId).FullName;
        return new()
        {
            update_package = gachas.Describe(Gacha, Gacha.Kind == GachaType.Stepup ? gachas.Step(Gacha) : Offer),
            get_card_list = [.. cards.Select((card, i) => new CommonGacha.ResultData.GetCardData { card_master_id = card, is_new = isNew[i] })],
            add_card_list = Received, gift_item_list = gifts, bonus_item_list = extras, present_count = presents.CountAt(world.Time),
            twitter = new() { message = $"「{Gacha.Name}」で、{best.Alias}{name}をスカウトしました！ #こだまボイス", in_image_message = $"{name}が来てくれました！" },
        };
    }

    /// <summary>The gift for a card that is new in the album.</summary>
    private Common.ItemData GiftFor(int card) =>
        Some(ItemType.Gem, 1, world.Master.CardGiftMasterAsset.ModelList.Get(row => row.Rarity == Master(card).Rarity).Gems);

    private void WelcomeThem(Common.ItemData[] gifts)
    {
        if (gifts.Length > 0)
            presents.Put(Some(ItemType.Gem, 1, gifts.Sum(static gift => gift.quantity)), "声優アルバムに登録しました", world.Time);
    }

    private CardMasterModel Master(int card) => world.Master.Card(card);

    // Cards that can be drawn again

    /// <summary>The first time it is paid for, then each time with a ticket.</summary>
    public Api.GachaDefaultReloadPlay.Answer PlayOpen()
    {
        if (!Offer.CanRepeat)
            throw new Refusal(NetworkResultCode.GachaCountLimited, "このスカウトは、引き直せません");
        if (book.open.gacha == Gacha.Id && book.open.offer == Offer.Id)
            Purse.Take(ItemType.GachaReloadTicket, 1, 1);
        else
        {
            Settle();
            Pay();
        }
        var cards = Choose();
        book.open = new() { gacha = Gacha.Id, offer = Offer.Id, cards = cards };
        return new()
        {
            player = new() { charge_gem = Purse.charge_gem, free_gem = Purse.free_gem, reload_ticket = Purse.Find(ItemType.GachaReloadTicket, 1) },
            get_card_list = [.. cards.Select((card, i) => new Api.GachaDefaultReloadPlay.Answer.GetCardData
            {
                card_master_id = card, is_new = !IsKnown(card) && Array.IndexOf(cards, card) == i,
            })],
        };
    }
}
