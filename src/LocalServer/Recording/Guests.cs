using BRIO;

namespace LocalServer;

// Other managers in recordings: they lend cards, and record themselves.

partial record Colleague
{
    private const int Lead = 10, GrownAt = 60; // ranks

    /// <summary>
    /// The card that they lend, trained no further than suits whoever asks for it. Every third manager has one that is good at
    /// something else, so that there is a guest for any cast.
    /// </summary>
    public Common.CardData Lend(Call call, RecordingStageMasterModel stage)
    {
        var attribute = Number % 3 == 0 ? (AttributeType)(1 + ((int)stage.AttributeType + Number / 3) % 4) : stage.AttributeType;
        return (this with { Rank = Math.Min(Rank, call.Account.Get<Standing>().rank + Lead) }).CardFor(attribute, call.World.Master, GrownAt);
    }

    /// <summary>A whole deck, the best for an attribute first.</summary>
    public Common.CardData[] Deck(AttributeType attribute, int count, MasterAssets master)
    {
        var cards = from row in master.CardMasterAsset.ModelList
                    where row.Rarity <= 2 + Rank / 20
                    let taste = 10 * (row.Id * Number % 97)
                    orderby row.FinalParameter.GetAttributeParam(attribute) + taste descending
                    select row;
        return [.. cards.DistinctBy(static row => row.HeroineId).Take(count).Select((row, i) => Raise(row, 10 + i, master))];
    }
}

partial class Colleagues
{
    /// <summary>All managers who are at hand: first those whom the player follows, then other players.</summary>
    public static IEnumerable<IManager> Offer(Call call) =>
        from manager in Managers.Players(call).Concat<IManager>(All)
        orderby manager.IsFollowed(call) descending, manager is Fellow descending, call.World.Random.Range(0, 1000)
        select manager;

    /// <summary>The manager who lends the card that a recording begins with.</summary>
    public static IManager Guest(Call call, RecordingStageMasterModel stage)
    {
        var guest = Managers.Find(call, call["guest_user_code"].GetString());
        return guest.Lend(call, stage)?.id == call["guest_card_id"].GetInt64() ? guest : throw new Refusal(Refusal.BadInput, "このゲストは呼べません");
    }

    /// <summary>The friend points for asking them.</summary>
    public static int FriendPoint(Call call, IManager guest)
    {
        var rule = call.World.Master.GuestRule();
        return guest.IsFollowed(call) ? rule.FollowedPoints : rule.OtherPoints;
    }

    /// <summary>Recordings of this stage that others were proud of, the best first.</summary>
    public static CommonRecording.SuccessInfoData[] Successes(MasterAssets master, RecordingStageMasterModel stage)
    {
        const int cast = 4, supporters = 6, most = 5;
        return
        [
            .. All.Select(colleague =>
            {
                var cards = colleague.Deck(stage.AttributeType, cast + 1 + supporters, master);
                var links = master.LinkBonusMasterAsset.ModelList.Select(row => Samples.Link(row, Math.Min(1, colleague.Rank / 100.0), master));
                var company = new Company(master, stage, cards[..cast], cards[(cast + 1)..], cards[cast], links, null);
                // Managers record a stage once, so it comes out the same whenever somebody asks.
                var take = new RecordingTake(company, stage, new(100 * colleague.Number + (int)stage.Level));
                return new CommonRecording.SuccessInfoData { user_code = colleague.Code, deck_name = $"{colleague.Name}のデッキ", result_log = take.Log };
            }).Where(static success => success.result_log.clear_rank > 0).OrderByDescending(static success => success.result_log.total_point).Take(most),
        ];
    }
}

internal sealed class RecordingGuestList() : Handler("recording/guest_list")
{
    private const int Offers = 10;

    public override Api.RecordingGuestList.Answer Answer(Call call) => new() { guest_list = For(call, Studio.Stage(call)) };

    /// <summary>The guests for a stage. Half of them are different heroines, for nobody who is in the cast can be a guest.</summary>
    public static CommonRecording.GuestData[] For(Call call, RecordingStageMasterModel stage)
    {
        (IManager Manager, Common.CardData Card)[] all =
        [
            .. from manager in Colleagues.Offer(call)
               let card = manager.Lend(call, stage)
               where card is not null
               select (manager, card),
        ];
        var different = all.DistinctBy(guest => call.World.Master.Card(guest.Card.master_id).HeroineId).Take(Offers / 2);
        return [.. different.Concat(all).Distinct().Take(Offers).Select(guest => Tell(call, stage, guest.Manager, guest.Card))];
    }

    public static CommonRecording.GuestData Tell(Call call, RecordingStageMasterModel stage, IManager manager, Common.CardData card) => new()
    {
        guest_info = manager.Tell<CommonFriend.FriendData>(call), guest_card = card, friend_point = Colleagues.FriendPoint(call, manager),
        total_point = stage.TurnAttributeTypes.Sum(attribute => CardGrowth.Of(card.parameters, (int)attribute)),
    };
}

internal sealed class RecordingSuccessList() : Handler("recording/success_list")
{
    public override bool OnlyLooks => true;

    public override Api.RecordingSuccessList.Answer Answer(Call call) => new() { success_list = Colleagues.Successes(call.World.Master, Studio.Stage(call)) };
}
