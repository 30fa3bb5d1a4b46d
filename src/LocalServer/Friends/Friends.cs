using BRIO;
using Engine;

namespace LocalServer;

/// <summary>Whom a player follows, and who follows them; the latest come last.</summary>
[SavedAs("Friends")]
public sealed class Friends
{
    public const int FollowerMax = 100;
    private const int Day = 24 * 3600;

    public List<Bond> follows = [], followers = [];
    public List<string> removed = []; // followers whom the player did not want
    public int days; // for how many of them somebody new has heard of the player

    // Recordings of others with a guest card of the player's, since the last visit home
    public int lent, lent_points;
    public long lent_until; // the day up to which those of the made-up managers are counted

    public sealed class Bond
    {
        public string code = "";
        public long at;
        public bool is_seen; // in the list
    }

    public bool HasNew => followers.Exists(static bond => !bond.is_seen);

    /// <summary>The number of managers that one can follow at this rank.</summary>
    public static int FollowMax(int rank) => 10 + rank / 5;

    /// <summary>Adds those who follow the player by now: most whom the player follows, and each day somebody who has heard of them.</summary>
    internal void Meet(Call call)
    {
        var now = call.World.Time;
        foreach (var bond in follows)
            if (Colleagues.Look(bond.code)?.FollowsBackAfter is { } delay && bond.at + delay <= now)
                Come(bond.code, bond.at + delay);
        var start = call.Account.Get<Career>().started_at;
        for (; start + (days + 1L) * Day <= now && days < Colleagues.All.Length; days++)
            Come(Colleagues.All[(int)((call.Account.Id + days * 5) % Colleagues.All.Length)].Code, start + (days + 1L) * Day);
    }

    /// <summary>Answers whether they follow the player now.</summary>
    internal bool Come(string code, long at)
    {
        if (followers.Exists(bond => bond.code == code))
            return true;
        if (followers.Count >= FollowerMax || removed.Contains(code))
            return false;
        followers.Add(new() { code = code, at = at });
        return true;
    }

    /// <summary>Counts a recording of somebody with a guest card of the player's.</summary>
    internal void Lend(int points) => (lent, lent_points) = (lent + 1, lent_points + points);

    /// <summary>Pays for the recordings in which the player's guest cards have taken part. Followers ask for one now and then.</summary>
    internal Api.Home.Answer.FriendResultData SettleLoans(Call call)
    {
        const int rhythm = 6, mostDays = 7;
        var today = call.World.Day;
        for (var day = lent_until == 0 || !call.World.Welcome.HasFlag(Welcome.Loans) ? today : Math.Max(lent_until, today - mostDays); day < today; day++)
            foreach (var colleague in Colleagues.All)
                if ((day + colleague.Number) % rhythm == 0 && colleague.IsFollower(call))
                    Lend(Colleagues.FriendPoint(call, colleague));
        var paid = new Api.Home.Answer.FriendResultData { request_count = lent, get_friend_point = lent_points };
        call.Account.Get<Purse>().Add(Some(ItemType.Currency, 2, lent_points));
        (lent, lent_points, lent_until) = (0, 0, today);
        return paid;
    }

    /// <summary>Drops all ties to accounts that are gone.</summary>
    internal void Forget(Predicate<Bond> isGone)
    {
        follows.RemoveAll(isGone);
        followers.RemoveAll(isGone);
    }

    /// <summary>Lets some weeks among colleagues pass.</summary>
    internal static void Advance(Account account, World world, bool isAll)
    {
        var friends = account.Get<Friends>();
        var codes = Colleagues.All.Select(static colleague => colleague.Code).ToArray();
        friends.follows = [.. codes.Where((_, i) => i % (isAll ? 2 : 5) == 0).Select(code => New(code, isSeen: true))];
        friends.followers = [.. codes.Where((_, i) => isAll || i % 3 == 0 || i % 5 == 0).Select((code, i) => New(code, isSeen: isAll || i > 0))];
        friends.days = (int)((world.Time - account.Get<Career>().started_at) / Day);

        Bond New(string code, bool isSeen) => new() { code = code, at = world.Time - Day, is_seen = isSeen };
    }
}
