using BRIO;

namespace LocalServer;

/// <summary>The manager of another agency. Whatever is not written about them follows from their number and rank.</summary>
internal sealed partial record Colleague(int Number, string Name, string Message, int Rank) : IManager
{
    private const long FirstCode = 41_000_000_000, FirstCard = 1_000_000_000_000;
    private const int HighestRank = 120, Grades = 7, Hour = 3600;

    /// <summary>Eleven digits, as players have them.</summary>
    public string Code => $"{FirstCode + Number * 7_368_787_619 % 50_000_000_000}";

    /// <summary>Most are in every day, some now and then, and a few have not been seen for weeks.</summary>
    public long LastLoginAt(World world)
    {
        var habit = Number % 6 == 1 ? 45 * 24 * Hour : Number % 3 == 0 ? 50 * Hour : 9 * Hour;
        return world.Time - (world.Time + Number * 2_654_435_761) % habit;
    }

    /// <summary>How long they take to follow back; never for those who don't.</summary>
    public long? FollowsBackAfter => Number % 4 == 3 ? null : Number % 5 * Hour / 2 + 60;

    /// <summary>The card that they lend for an attribute, always the same.</summary>
    /// <param name="attribute">The attribute that the card is best at.</param>
    /// <param name="master">All tables.</param>
    /// <param name="grownAt">The rank at which she has learnt everything.</param>
    public Common.CardData CardFor(AttributeType attribute, MasterAssets master, int grownAt = HighestRank)
    {
        var rows = Array.FindAll(master.CardMasterAsset.ModelList, row => row.Attribute == attribute && row.Rarity <= 2 + Rank / 20);
        return Raise(rows[(Number + (int)attribute) % rows.Length], (int)attribute, master, grownAt);
    }

    private Common.CardData Raise(CardMasterModel row, int place, MasterAssets master, int grownAt = HighestRank)
    {
        var card = new CardBox().Add(row, 0);
        CardGrowth.Raise(card, row, Math.Min(1, (double)Rank / grownAt), master);
        card.id = FirstCard + 100 * Number + place;
        return card;
    }

    private Common.DegreeData[] EarnedTitles(MasterAssets master) =>
    [
        .. from row in master.DegreeMasterAsset.ModelList
           where row.Id == Titles.First || (row.Id * 37 + Number * 11) % HighestRank < Rank
           select new Common.DegreeData { id = row.Id, level = 1 },
    ];

    /// <summary>Beginners wear one title, and a few managers none.</summary>
    private Common.DegreeData[] WornTitles(MasterAssets master)
    {
        var titles = EarnedTitles(master);
        Common.DegreeData main = titles[Number % titles.Length], sub = titles[(Number + titles.Length / 2) % titles.Length];
        return Number % 9 == 4 ? [] : main == sub ? [main] : [main, sub];
    }

    public T Tell<T>(Call call) where T : CommonFriend.FriendData, new()
    {
        var card = CardFor((AttributeType)(1 + Number % 4), call.World.Master);
        return new()
        {
            user_code = Code, player_name = Name, player_message = Message, rank = Rank,
            card_master_id = card.master_id, is_blooming = card.is_blooming, is_change_image = card.is_blooming,
            degree_list = WornTitles(call.World.Master), last_login_at = LastLoginAt(call.World),
            is_follow = this.IsFollowed(call), is_follower = this.IsFollower(call), is_followable = true,
        };
    }

    public CommonFriend.FriendDetailData Detail(Call call)
    {
        var titles = EarnedTitles(call.World.Master);
        return new()
        {
            gradefes_rank = Grade, player_message = Message,
            card_count = 12 + Rank * 3 / 2, card_scenario_count = Rank * 5 / 4, link_skill_count = Rank / 3,
            recording_count = Rank * 7 + Number, showing_count = Rank * 2 / 3, degree_count = titles.Length,
            guest_card_list = [.. Enumerable.Range(1, 4).Select(attribute => CardFor((AttributeType)attribute, call.World.Master))],
            degree_list = WornTitles(call.World.Master), possession_degree_list = titles,
            is_follow = this.IsFollowed(call), is_follower = this.IsFollower(call), last_login_at = LastLoginAt(call.World),
        };
    }
}
