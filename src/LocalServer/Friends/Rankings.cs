namespace LocalServer;

/// <summary>The player among the other managers.</summary>
internal static class Rankings
{
    private const int Listed = 30, Around = 10;

    /// <summary>Who has no points has no place.</summary>
    public static Common.RankingData Of(Call call, int ownPoints, Func<Colleague, int> pointsOf, bool isAroundPlayer = false)
    {
        var own = Own(call, ownPoints);
        var all = Colleagues.All.Select(colleague => Of(colleague, pointsOf(colleague), call))
            .Append(own).Where(static user => user.point > 0).OrderByDescending(static user => user.point).ToArray();
        for (var i = 0; i < all.Length; i++)
            all[i].ranking = i + 1;
        return new() { user_list = isAroundPlayer ? Array.FindAll(all, user => Math.Abs(user.ranking - own.ranking) <= Around) : [.. all.Take(Listed)], player = own };
    }

    private static Common.RankingUserData Of(Colleague colleague, int points, Call call)
    {
        var friend = colleague.Tell(call);
        return new()
        {
            user_code = friend.user_code, player_name = friend.player_name, rank = friend.rank, card_master_id = friend.card_master_id,
            is_blooming = friend.is_blooming, is_change_image = friend.is_change_image, degree = friend.degree_list.FirstOrDefault() ?? new(), point = points,
        };
    }

    private static Common.RankingUserData Own(Call call, int points)
    {
        var (standing, box) = (call.Account.Get<Standing>(), call.Account.Get<CardBox>());
        var card = box.Find(Array.Find(box.home_deck.card_ids, static id => id != 0));
        return new()
        {
            user_code = $"{call.Account.Id}", player_name = standing.name, rank = standing.rank, card_master_id = card.master_id,
            is_blooming = card.is_blooming, is_change_image = card.is_change_image, degree = new() { id = call.Account.Get<Titles>().worn[0], level = 1 }, point = points,
        };
    }
}
