/*
 * Shows a real account to another player through the interface that made-up managers share. Facts
 * about the fellow come from their own account, by way of call.Of(Account) where a Call is needed,
 * while the follow flags come from the ties of whoever asks.
 */
using BRIO;
using Engine;

namespace LocalServer;

/// <summary>Another player of the same world.</summary>
internal sealed record Fellow(Account Account) : IManager
{
    private const long FirstCard = 2_000_000_000_000;
    private const int MostCards = 10_000;

    public string Code => $"{Account.Id}";

    public Friends Friends => Account.Get<Friends>();

    public long LastLoginAt(World world) => world.Accounts.LoginAt(Account);

    public T Tell<T>(Call call) where T : CommonFriend.FriendData, new()
    {
        var (own, standing, card) = (call.Of(Account), Account.Get<Standing>(), Account.Get<CardBox>().Front);
        return new()
        {
            user_code = Code, player_name = standing.name, player_message = Account.Get<Introduction>().greeting, rank = standing.rank,
            card_master_id = card.master_id, is_blooming = card.is_blooming, is_change_image = card.is_change_image,
            degree_list = Account.Get<Titles>().Worn(own), last_login_at = LastLoginAt(call.World),
            is_follow = this.IsFollowed(call), is_follower = this.IsFollower(call), is_followable = Friends.followers.Count < Friends.FollowerMax,
        };
    }

    public CommonFriend.FriendDetailData Detail(Call call)
    {
        var detail = Career.Detail(call.Of(Account));
        (detail.is_follow, detail.is_follower) = (this.IsFollowed(call), this.IsFollower(call));
        return detail;
    }

    /// <summary>Lends the best card of their guest deck. Its number keeps it apart from the cards of whoever asks.</summary>
    public Common.CardData? Lend(Call call, RecordingStageMasterModel stage)
    {
        var box = Account.Get<CardBox>();
        // An id in the deck without a card in the box gives null, which OfType drops.
        var cards = box.guest_deck.Select(id => box.cards.Find(card => card.id == id)).OfType<Common.CardData>();
        // MaxBy gives null for an empty deck, so nothing is lent then.
        if (cards.MaxBy(card => CardGrowth.Of(card.parameters, (int)stage.AttributeType)) is not { } best)
            return null;
        // The copy through JSON keeps the new id away from the card in the owner's box.
        var lent = Json.Read<Common.CardData>(Json.WriteBytes(best));
        // Account 3 lends card 25 as 2,000,000,030,025. Ranges of two accounts stay apart while
        // card ids are below MostCards.
        lent.id = FirstCard + Account.Id * MostCards + best.id;
        return lent;
    }
}
