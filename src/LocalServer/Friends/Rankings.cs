using BRIO;
using BRIO.Menu;

namespace LocalServer;

/// <summary>The player among the other managers.</summary>
internal static class Rankings
{
    private const int Listed = 30, Around = 10;

    private readonly record struct Place(IManager Manager, int Points);

    /// <summary>A ranking. Without points nobody has a place in it, and of equals the player comes first.</summary>
    /// <param name="call">The player's.</param>
    /// <param name="pointsOf">The points of a player.</param>
    /// <param name="pointsOfOthers">The points of a manager who is made up.</param>
    /// <param name="part">Lists the first ones, or those around the player.</param>
    /// <param name="others">The managers who are made up and take part; without it, those whom everybody knows.</param>
    public static Common.RankingData Of(
        Call call, Func<Account, int> pointsOf, Func<Colleague, int> pointsOfOthers,
        RankingRequestType part = RankingRequestType.Top, IEnumerable<Colleague>? others = null)
    {
        var player = new Place(new Fellow(call.Account), pointsOf(call.Account));
        var players = Managers.Players(call).Select(fellow => new Place(fellow, pointsOf(fellow.Account)));
        var colleagues = (others ?? Colleagues.All).Select(colleague => new Place(colleague, pointsOfOthers(colleague)));
        Place[] all = [.. players.Concat(colleagues).Prepend(player).Where(static user => user.Points > 0).OrderByDescending(static user => user.Points)];
        var own = 1 + Array.IndexOf(all, player);
        var (first, count) = part == RankingRequestType.Player ? (Math.Max(0, own - 1 - Around), Math.Min(Around, own - 1) + 1 + Around) : (0, Listed);
        return new()
        {
            player = Tell(call, player, own),
            user_list = [.. all.Skip(first).Take(count).Select((user, i) => Tell(call, user, first + i + 1))],
        };
    }

    private static Common.RankingUserData Tell(Call call, Place user, int place)
    {
        var friend = user.Manager.Tell<CommonFriend.FriendData>(call);
        return new()
        {
            ranking = place, point = user.Points, user_code = friend.user_code, player_name = friend.player_name, rank = friend.rank,
            card_master_id = friend.card_master_id, is_blooming = friend.is_blooming, is_change_image = friend.is_change_image,
            degree = friend.degree_list.FirstOrDefault() ?? new(),
        };
    }
}
