/*
 * Supplies a fixed set of made-up managers whom a player can follow, with cards and profiles
 * worked out from their number and rank. Only the codes of those followed are stored, in the
 * account's Friends; the rest is computed anew for each request. FriendFollow looks a colleague up
 * by code and adds them.
 */
using BRIO;

namespace LocalServer;

/// <summary>Whom a player follows.</summary>
public sealed class Friends
{
    public List<string> follows = [];
}

/// <summary>The manager of another agency. The better their company is trained, the fewer of them there are.</summary>
internal sealed partial record Colleague(int Number, string Name, string Message, int Rank)
{
    /// <summary>
    /// Number is added to both: colleague 3 has the code 99999000003, and their card at place 2 has
    /// the id 1000000000302.
    /// </summary>
    private const long FirstCode = 99_999_000_000, FirstCard = 1_000_000_000_000;
    private const int HighestRank = 120;

    public string Code => $"{FirstCode + Number}";

    public bool IsFollowed(Call call) => call.Account.Get<Friends>().follows.Contains(Code);

    /// <summary>One for each attribute, always the same.</summary>
    public Common.CardData CardFor(AttributeType attribute, MasterAssets master)
    {
        // The division drops the remainder, so rank 45 allows rarities up to 4. The modulo below
        // keeps the choice within the rows found.
        var rows = Array.FindAll(master.CardMasterAsset.ModelList, row => row.Attribute == attribute && row.Rarity <= 2 + Rank / 20);
        return Raise(rows[(Number * 5 + (int)attribute) % rows.Length], (int)attribute, master);
    }

    /// <summary>
    /// The card is made in a throwaway CardBox, so the player's own cards stay untouched. Growth is
    /// a share of the highest rank, capped at 1: rank 45 gives 0.375.
    /// </summary>
    private Common.CardData Raise(CardMasterModel row, int place, MasterAssets master)
    {
        var card = new CardBox().Add(row, 0);
        CardGrowth.Raise(card, row, Math.Min(1, (double)Rank / HighestRank), master);
        card.id = FirstCard + 100 * Number + place;
        return card;
    }

    /// <summary>
    /// Varies the profile by Number alone: 4, 8 and 12 count as followers, and a higher number
    /// logged in longer ago.
    /// </summary>
    public CommonFriend.FriendData Tell(Call call) => new()
    {
        user_code = Code, player_name = Name, player_message = Message, rank = Rank, card_master_id = CardFor(AttributeType.Voice, call.World.Master).master_id,
        degree_list = [new() { id = 1 + Number % 12 }], last_login_at = call.World.Time - 600 * Number, is_follow = IsFollowed(call), is_follower = Number % 4 == 0, is_followable = true,
    };
}

/// <summary>Who else is in the business. Nobody else plays in this world, so they are made up.</summary>
internal static partial class Colleagues
{
    public static readonly Colleague[] All =
    [
        new(1, "坂の上プロ", "坂が急です。でも、いい声が育ちます。", 8), new(2, "ほうじ茶事務所", "お茶だけは一流です。", 12), new(3, "まつり囃子", "声が大きいのはうちです。すみません。", 20),
        new(4, "ねこの手企画", "貸すほうの手もあります。", 26), new(5, "七時のラジオ", "おはようございます、毎朝です。", 33), new(6, "すみっこ声優部", "すみっこから失礼します。", 38),
        new(7, "オフィス雨やどり", "雨の日ほど収録がはかどります。", 45), new(8, "メガホン堂", "聞こえますか？ 聞こえますね！", 52), new(9, "喫茶ブース", "収録のあとはナポリタン。", 60),
        new(10, "たいやき座", "しっぽまで声がつまってます。", 70), new(11, "星くず放送局", "深夜二時に会いましょう。", 85), new(12, "老舗こえや", "創業以来、のど飴ひとすじ。", 110),
    ];

    public static Colleague Find(string? code) =>
        Array.Find(All, colleague => colleague.Code == code) ?? throw new Refusal((int)NetworkResultCode.FriendStatusInvalid, "このマネージャーは見つかりません");
}

internal sealed class FriendFollow() : Handler("friend/follow")
{
    public override Api.FriendFollow.Answer Answer(Call call)
    {
        var (friends, colleague) = (call.Account.Get<Friends>(), Colleagues.Find(call["user_code"].GetString()));
        if (colleague.IsFollowed(call))
            throw new Refusal((int)NetworkResultCode.FriendIsFriendFollower, "すでにフォローしています");
        // Checked before adding, so the list stops growing at FollowMax.
        if (friends.follows.Count >= LessonGains.FollowMax)
            throw new Refusal((int)NetworkResultCode.FriendFollowMaxLimit, "フォロー数が最大です");
        friends.follows.Add(colleague.Code);
        return new();
    }
}
