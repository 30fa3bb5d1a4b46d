using BRIO;

namespace LocalServer;

/// <summary>Whom a player follows.</summary>
public sealed class Friends
{
    public List<string> follows = [];
}

/// <summary>The manager of another agency, who lends cards. The better their company is trained, the fewer of them there are.</summary>
internal sealed record Colleague(int Number, string Name, string Message, int Rank)
{
    private const long FirstCode = 99_999_000_000, FirstCard = 1_000_000_000_000;
    private const int Highest = 120, Lead = 10, Friendly = 30, Polite = 10;

    public string Code => $"{FirstCode + Number}";

    public bool IsFollowed(Call call) => call.Account.Get<Friends>().follows.Contains(Code);
    public int FriendPoint(Call call) => IsFollowed(call) ? Friendly : Polite;

    /// <summary>One for each attribute. It is trained no further than suits whoever asks for it.</summary>
    public Common.CardData CardFor(AttributeType attribute, Call call)
    {
        var (master, rank) = (call.World.Master, Math.Min(Rank, call.Account.Get<Standing>().rank + Lead));
        var rows = Array.FindAll(master.CardMasterAsset.ModelList, row => row.Attribute == attribute && row.Rarity <= 2 + rank / 20);
        return Raise(rows[(Number * 5 + (int)attribute) % rows.Length], (int)attribute, rank, master);
    }

    /// <summary>A whole deck, the best for an attribute first.</summary>
    public Common.CardData[] Deck(AttributeType attribute, int count, MasterAssets master) =>
    [
        .. master.CardMasterAsset.ModelList.Where(row => row.Rarity <= 2 + Rank / 20).OrderByDescending(row => row.FinalParameter.GetAttributeParam(attribute) + 10 * (row.Id * Number % 97))
            .DistinctBy(static row => row.HeroineId).Take(count).Select((row, i) => Raise(row, 10 + i, Rank, master)),
    ];

    private Common.CardData Raise(CardMasterModel row, int place, int rank, MasterAssets master)
    {
        var card = new CardBox().Add(row, 0);
        CardGrowth.Raise(card, row, Math.Min(1, (double)rank / Highest), master);
        card.id = FirstCard + 100 * Number + place;
        return card;
    }

    public CommonFriend.FriendData Tell(Call call) => new()
    {
        user_code = Code, player_name = Name, player_message = Message, rank = Rank, card_master_id = CardFor(AttributeType.Voice, call).master_id,
        degree_list = [new() { id = 1 + Number % 12 }], last_login_at = call.World.Time - 600 * Number, is_follow = IsFollowed(call), is_follower = Number % 4 == 0, is_followable = true,
    };
}

/// <summary>Who else is in the business. Nobody else plays in this world, so they are made up.</summary>
internal static class Colleagues
{
    public const int UnknownPlayer = 301001, TooMany = 301002, AlreadyFollowed = 301004;
    private const int Offers = 10;

    private static readonly Colleague[] All =
    [
        new(1, "坂の上プロ", "坂が急です。でも、いい声が育ちます。", 8), new(2, "ほうじ茶事務所", "お茶だけは一流です。", 12), new(3, "まつり囃子", "声が大きいのはうちです。すみません。", 20),
        new(4, "ねこの手企画", "貸すほうの手もあります。", 26), new(5, "七時のラジオ", "おはようございます、毎朝です。", 33), new(6, "すみっこ声優部", "すみっこから失礼します。", 38),
        new(7, "オフィス雨やどり", "雨の日ほど収録がはかどります。", 45), new(8, "メガホン堂", "聞こえますか？ 聞こえますね！", 52), new(9, "喫茶ブース", "収録のあとはナポリタン。", 60),
        new(10, "たいやき座", "しっぽまで声がつまってます。", 70), new(11, "星くず放送局", "深夜二時に会いましょう。", 85), new(12, "老舗こえや", "創業以来、のど飴ひとすじ。", 110),
    ];

    /// <summary>Some who are at hand: first those whom the player follows.</summary>
    public static Colleague[] Offer(Call call) =>
        [.. All.OrderByDescending(colleague => colleague.IsFollowed(call)).ThenBy(_ => call.World.Random.Range(0, 1000)).Take(Offers)];

    public static Colleague Find(string? code) => Array.Find(All, colleague => colleague.Code == code) ?? throw new Refusal(UnknownPlayer, "このマネージャーは見つかりません");

    /// <summary>Who lends the card that a recording begins with.</summary>
    public static Colleague Guest(Call call)
    {
        var guest = Find(call["guest_user_code"].GetString());
        return guest.CardFor(Studio.Stage(call).AttributeType, call).id == call["guest_card_id"].GetInt64() ? guest : throw new Refusal(Refusal.BadInput, "このゲストは呼べません");
    }

    /// <summary>Recordings of this stage that others were proud of, the best first.</summary>
    public static CommonRecording.SuccessInfoData[] Successes(Call call, RecordingStageMasterModel stage)
    {
        const int cast = 4, supporters = 6, most = 5;
        var master = call.World.Master;
        return
        [
            .. All.Select(colleague =>
            {
                var cards = colleague.Deck(stage.AttributeType, cast + 1 + supporters, master);
                var company = new Company(master, stage, cards[..cast], cards[(cast + 1)..], cards[cast], [], null);
                // They recorded it once, so it comes out the same whenever somebody asks.
                var take = new RecordingTake(company, stage, new(100 * colleague.Number + (int)stage.Level));
                return new CommonRecording.SuccessInfoData { user_code = colleague.Code, deck_name = $"{colleague.Name}のデッキ", result_log = take.Log };
            }).Where(static success => success.result_log.clear_rank > 0).OrderByDescending(static success => success.result_log.total_point).Take(most),
        ];
    }
}

internal sealed class RecordingGuestList() : Handler("recording/guest_list")
{
    public override Api.RecordingGuestList.Answer Answer(Call call)
    {
        var stage = Studio.Stage(call);
        return new()
        {
            guest_list = Array.ConvertAll(Colleagues.Offer(call), colleague =>
            {
                var card = colleague.CardFor(stage.AttributeType, call);
                return new CommonRecording.GuestData
                {
                    guest_info = colleague.Tell(call), guest_card = card, friend_point = colleague.FriendPoint(call),
                    total_point = stage.TurnAttributeTypes.Sum(attribute => CardGrowth.Of(card.parameters, (int)attribute)),
                };
            }),
        };
    }
}

internal sealed class RecordingSuccessList() : Handler("recording/success_list")
{
    public override bool OnlyLooks => true;

    public override Api.RecordingSuccessList.Answer Answer(Call call) => new() { success_list = Colleagues.Successes(call, Studio.Stage(call)) };
}

internal sealed class FriendFollow() : Handler("friend/follow")
{
    public override Api.FriendFollow.Answer Answer(Call call)
    {
        var (friends, colleague) = (call.Account.Get<Friends>(), Colleagues.Find(call["user_code"].GetString()));
        if (colleague.IsFollowed(call))
            throw new Refusal(Colleagues.AlreadyFollowed, "すでにフォローしています");
        if (friends.follows.Count >= LessonGains.FollowMax)
            throw new Refusal(Colleagues.TooMany, "フォロー数が最大です");
        friends.follows.Add(colleague.Code);
        return new();
    }
}
