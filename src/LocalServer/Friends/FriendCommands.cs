/*
 * Answers the commands that list, find, follow and drop managers. Codes become managers through
 * Managers, so real players and made-up colleagues mostly take the same path, and a command that
 * cannot be done throws a Refusal. A tie between two real players is stored twice, in the follows
 * of one and the followers of the other, so commands that change ties write to both accounts. For
 * a colleague there is only the player's side.
 */
namespace LocalServer;

internal sealed class FriendFollowList() : Handler<Api.FriendFollowList.RequestBody>("friend/follow_list")
{
    /// <summary>
    /// Page counts start_number from 1: with 11 it skips ten bonds and gives the eleventh to
    /// twentieth latest. Zero and negative numbers act like 1, and a start past the end gives an
    /// empty page.
    /// </summary>
    public const int PageSize = 10;

    public override bool OnlyLooks => true;

    protected override Api.FriendFollowList.Answer Answer(Call call, Api.FriendFollowList.RequestBody asked)
    {
        // Each bond on the page must still lead to a manager, since Managers.Find throws and one
        // lost code would refuse the whole list. Friends.Forget drops such bonds.
        var follows = call.Account.Get<Friends>().follows;
        return new()
        {
            follow_count = follows.Count, follow_max = Friends.FollowMax(call.Account.Get<Standing>().rank),
            follow_list =
            [
                .. from bond in Page(follows, asked.start_number)
                   select Managers.Find(call, bond.code).Tell<Api.FriendFollowList.Answer.FollowData>(call),
            ],
        };
    }

    /// <summary>The latest first.</summary>
    public static IEnumerable<Friends.Bond> Page(IEnumerable<Friends.Bond> bonds, int start) =>
        bonds.Reverse().Skip(Math.Max(0, start - 1)).Take(PageSize);
}

internal sealed class FriendFollowerList() : Handler<Api.FriendFollowerList.RequestBody>("friend/follower_list")
{
    protected override Api.FriendFollowerList.Answer Answer(Call call, Api.FriendFollowerList.RequestBody asked)
    {
        var friends = call.Account.Get<Friends>();
        // Meet adds the followers who are due by now, so it has to run before they are counted and
        // paged.
        friends.Meet(call);
        return new()
        {
            follower_count = friends.followers.Count, follower_max = Friends.FollowerMax,
            follower_list = [.. FriendFollowList.Page(friends.followers, asked.start_number).Select(bond =>
            {
                // The tuple below reads is_seen before it sets it, so a follower is new in the
                // first answer that shows them and not after. Those on other pages stay unseen.
                var data = Managers.Find(call, bond.code).Tell<Api.FriendFollowerList.Answer.FollowerData>(call);
                (data.is_new, bond.is_seen) = (!bond.is_seen, true);
                return data;
            })],
        };
    }
}

/// <summary>Some managers whom the player does not follow yet.</summary>
internal sealed class FriendSearchRandom() : Handler("friend/search_random")
{
    private const int Offers = 8;

    /// <summary>
    /// With three players left to follow, five places remain for colleagues; with eight or more
    /// players, no colleague is offered.
    /// </summary>
    public override Api.FriendSearchRandom.Answer Answer(Call call)
    {
        // Players before the made-up ones.
        var managers = Mix(call, Managers.Players(call)).Concat(Mix(call, Colleagues.All));
        return new() { search_friend_list = [.. managers.Take(Offers).Select(manager => manager.Tell<CommonFriend.FriendData>(call))] };
    }

    /// <summary>
    /// Sorts by a random number for each manager. The two groups are mixed apart, because mixing
    /// them together would lose the order of players before colleagues.
    /// </summary>
    private static IEnumerable<IManager> Mix(Call call, IEnumerable<IManager> managers) =>
        managers.Where(manager => !manager.IsFollowed(call)).OrderBy(_ => call.World.Random.Range(0, 1_000_000));
}

internal sealed class FriendSearch() : Handler<Api.FriendSearch.RequestBody>("friend/search")
{
    public override bool OnlyLooks => true;

    protected override Api.FriendSearch.Answer Answer(Call call, Api.FriendSearch.RequestBody asked)
    {
        // Look, unlike Find, does not turn away the player's own code, and its null allows a
        // refusal that belongs to the search.
        var found = Managers.Look(call.World, asked.user_code)
            ?? throw new Refusal(NetworkResultCode.FriendSearchInvalid, "このIDのマネージャーは\n見つかりませんでした。");
        var data = found.Tell<Api.FriendSearch.Answer.SearchFriendData>(call);
        data.friend_detail = found.Detail(call);
        return new() { search_friend = data };
    }
}

/// <summary>Players stand in rankings too, so they can ask for themselves.</summary>
internal sealed class FriendDetail() : Handler<Api.FriendDetail.RequestBody>("friend/detail")
{
    public override bool OnlyLooks => true;

    protected override Api.FriendDetail.Answer Answer(Call call, Api.FriendDetail.RequestBody asked)
    {
        var code = asked.user_code;
        // The own code must be caught first, as Managers.Find refuses it.
        return new() { friend_detail = code == $"{call.Account.Id}" ? Career.Detail(call) : Managers.Find(call, code).Detail(call) };
    }
}

internal sealed class FriendFollow() : Handler<Api.FriendFollow.RequestBody>("friend/follow")
{
    protected override Api.FriendFollow.Answer Answer(Call call, Api.FriendFollow.RequestBody asked)
    {
        // Find throws for an unknown code or the player's own, before anything is changed.
        var (follows, manager) = (call.Account.Get<Friends>().follows, Managers.Find(call, asked.user_code));
        if (manager.IsFollowed(call))
            throw new Refusal(NetworkResultCode.FriendIsFriendFollower, "すでにフォローしています");
        // At rank 23 the limit is 10 + 23 / 5 = 14, so the fifteenth follow is refused.
        if (follows.Count >= Friends.FollowMax(call.Account.Get<Standing>().rank))
            throw new Refusal(NetworkResultCode.FriendFollowMaxLimit, "フォロー数が最大です");
        // Come is the last check because it also writes: it adds the player to the other's
        // followers. A refusal after it would leave half a tie. It answers false if their list is
        // full or the player's code is among their removed ones.
        if (manager is Fellow { Friends: var theirs } && !theirs.Come($"{call.Account.Id}", call.World.Time))
            throw new Refusal(NetworkResultCode.FriendFollowerMaxLimit, "相手のフォロワー数が最大です");
        // For a colleague this is all that is stored; Friends.Meet later uses the time to decide
        // when they follow back.
        follows.Add(new() { code = manager.Code, at = call.World.Time });
        return new();
    }
}

internal sealed class FriendFollowCancel() : Handler<Api.FriendFollowCancel.RequestBody>("friend/follow_cancel")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.FriendFollowCancel.RequestBody asked)
    {
        var code = asked.user_code;
        if (call.Account.Get<Friends>().follows.RemoveAll(bond => bond.code == code) == 0)
            throw new Refusal(NetworkResultCode.FriendNotFriendFollow, "もうフォローしていません");
        // Look gives null where Find would throw, so a follow of somebody who can no longer be
        // found can still be cancelled.
        if (Managers.Look(call.World, code) is Fellow fellow)
            fellow.Friends.followers.RemoveAll(bond => bond.code == $"{call.Account.Id}");
        return null;
    }
}

/// <summary>Only who has been away for long can be taken out.</summary>
internal sealed class FriendFollowerRemove() : Handler<Api.FriendFollowerRemove.RequestBody>("friend/follower_remove")
{
    protected override CommandBase.ResponseDataBase? Answer(Call call, Api.FriendFollowerRemove.RequestBody asked)
    {
        var (friends, manager) = (call.Account.Get<Friends>(), Managers.Find(call, asked.user_code));
        if (!manager.IsFollower(call))
            throw new Refusal(NetworkResultCode.FriendNotFriendFollower, "もうフォロワーではありません");
        // World time is in seconds, hence TotalSeconds. Who last logged in exactly the limit ago
        // can already be taken out.
        if (call.World.Time - manager.LastLoginAt(call.World) < TimeSpan.FromDays(BRIO.FriendModel.FollowerRemovableDays).TotalSeconds)
            throw new Refusal(NetworkResultCode.FriendNotFollowerRemove, "まだフォロワーから外せません");
        // Both sides of a tie with a fellow go, and they may follow again. A colleague's code is
        // put in removed instead, as Meet would otherwise bring them back through Come.
        friends.followers.RemoveAll(bond => bond.code == manager.Code);
        if (manager is Fellow fellow)
            fellow.Friends.follows.RemoveAll(bond => bond.code == $"{call.Account.Id}");
        else
            friends.removed.Add(manager.Code);
        return null;
    }
}
