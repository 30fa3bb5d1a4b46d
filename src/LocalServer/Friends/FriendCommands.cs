namespace LocalServer;

internal sealed class FriendFollowList() : Handler("friend/follow_list")
{
    public const int PageSize = 10;

    public override bool OnlyLooks => true;

    public override Api.FriendFollowList.Answer Answer(Call call)
    {
        var follows = call.Account.Get<Friends>().follows;
        return new()
        {
            follow_count = follows.Count, follow_max = Friends.FollowMax(call.Account.Get<Standing>().rank),
            follow_list = [.. Page(call, follows).Select(bond => Colleagues.Find(bond.code).Tell<Api.FriendFollowList.Answer.FollowData>(call))],
        };
    }

    /// <summary>The latest first.</summary>
    public static IEnumerable<Friends.Bond> Page(Call call, IEnumerable<Friends.Bond> bonds) =>
        bonds.Reverse().Skip(Math.Max(0, call["start_number"].GetInt32() - 1)).Take(PageSize);
}

internal sealed class FriendFollowerList() : Handler("friend/follower_list")
{
    public override Api.FriendFollowerList.Answer Answer(Call call)
    {
        var friends = call.Account.Get<Friends>();
        friends.Meet(call);
        return new()
        {
            follower_count = friends.followers.Count, follower_max = Friends.FollowerMax,
            follower_list = [.. FriendFollowList.Page(call, friends.followers).Select(bond =>
            {
                var data = Colleagues.Find(bond.code).Tell<Api.FriendFollowerList.Answer.FollowerData>(call);
                (data.is_new, bond.is_seen) = (!bond.is_seen, true);
                return data;
            })],
        };
    }
}

/// <summary>Some whom the player does not follow yet.</summary>
internal sealed class FriendSearchRandom() : Handler("friend/search_random")
{
    private const int Offers = 8;

    public override Api.FriendSearchRandom.Answer Answer(Call call) => new()
    {
        search_friend_list = [.. Colleagues.All.Where(colleague => !colleague.IsFollowed(call)).OrderBy(_ => call.World.Random.Range(0, 1_000_000)).Take(Offers).Select(colleague => colleague.Tell(call))],
    };
}

internal sealed class FriendSearch() : Handler("friend/search")
{
    public override bool OnlyLooks => true;

    public override Api.FriendSearch.Answer Answer(Call call)
    {
        var colleague = Colleagues.Look(call["user_code"].GetString())
            ?? throw new Refusal((int)NetworkResultCode.FriendSearchInvalid, "このIDのマネージャーは\n見つかりませんでした。");
        var data = colleague.Tell<Api.FriendSearch.Answer.SearchFriendData>(call);
        data.friend_detail = colleague.Detail(call);
        return new() { search_friend = data };
    }
}

/// <summary>Players stand in rankings too, so they can ask for themselves.</summary>
internal sealed class FriendDetail() : Handler("friend/detail")
{
    public override bool OnlyLooks => true;

    public override Api.FriendDetail.Answer Answer(Call call)
    {
        var code = call["user_code"].GetString();
        return new() { friend_detail = code == $"{call.Account.Id}" ? Career.Detail(call) : Colleagues.Find(code).Detail(call) };
    }
}

internal sealed class FriendFollow() : Handler("friend/follow")
{
    public override Api.FriendFollow.Answer Answer(Call call)
    {
        var (follows, colleague) = (call.Account.Get<Friends>().follows, Colleagues.Find(call["user_code"].GetString()));
        if (colleague.IsFollowed(call))
            throw new Refusal((int)NetworkResultCode.FriendIsFriendFollower, "すでにフォローしています");
        if (follows.Count >= Friends.FollowMax(call.Account.Get<Standing>().rank))
            throw new Refusal((int)NetworkResultCode.FriendFollowMaxLimit, "フォロー数が最大です");
        follows.Add(new() { code = colleague.Code, at = call.World.Time });
        return new();
    }
}

internal sealed class FriendFollowCancel() : Handler("friend/follow_cancel")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var code = call["user_code"].GetString();
        return call.Account.Get<Friends>().follows.RemoveAll(bond => bond.code == code) > 0 ? null
            : throw new Refusal((int)NetworkResultCode.FriendNotFriendFollow, "もうフォローしていません");
    }
}

/// <summary>Only who has been away for long can be taken out.</summary>
internal sealed class FriendFollowerRemove() : Handler("friend/follower_remove")
{
    public override CommandBase.ResponseDataBase? Answer(Call call)
    {
        var (friends, colleague) = (call.Account.Get<Friends>(), Colleagues.Find(call["user_code"].GetString()));
        if (!colleague.IsFollower(call))
            throw new Refusal((int)NetworkResultCode.FriendNotFriendFollower, "もうフォロワーではありません");
        if (call.World.Time - colleague.LastLoginAt(call.World) < TimeSpan.FromDays(BRIO.FriendModel.FollowerRemovableDays).TotalSeconds)
            throw new Refusal((int)NetworkResultCode.FriendNotFollowerRemove, "まだフォロワーから外せません");
        friends.followers.RemoveAll(bond => bond.code == colleague.Code);
        friends.removed.Add(colleague.Code);
        return null;
    }
}
