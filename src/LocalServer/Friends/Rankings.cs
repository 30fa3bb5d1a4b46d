namespace LocalServer;

/// <summary>The player among the other managers.</summary>
internal static class Rankings
{
    private const int Listed = 30, Around = 10;

    /// <summary>Without a colleague it is the player's own.</summary>
    private readonly record struct Place(Colleague? Colleague, int Points);

    /// <summary>Who has no points has no place. Of equals the player comes first.</summary>
    /// <param name="call">The player's.</param>
    /// <param name="ownPoints">What the player has.</param>
    /// <param name="pointsOf">What another has.</param>
    /// <param name="isAroundPlayer">Lists not the first ones, but those around the player.</param>
    /// <param name="others">Who takes part; without it, those whom everybody knows.</param>
    public static Common.RankingData Of(Call call, int ownPoints, Func<Colleague, int> pointsOf, bool isAroundPlayer = false, IEnumerable<Colleague>? others = null)
    {
        var all = (others ?? Colleagues.All).Select(colleague => new Place(colleague, pointsOf(colleague)))
            .Prepend(new Place(null, ownPoints)).Where(static user => user.Points > 0).OrderByDescending(static user => user.Points).ToArray();
        var own = Own(call, ownPoints);
        own.ranking = 1 + Array.FindIndex(all, static user => user.Colleague is null);
        var (first, count) = isAroundPlayer ? (Math.Max(0, own.ranking - 1 - Around), Math.Min(Around, own.ranking - 1) + 1 + Around) : (0, Listed);
        return new() { player = own, user_list = [.. all.Skip(first).Take(count).Select((user, i) => user.Colleague is null ? own : Tell(user.Colleague, first + i + 1, user.Points, call))] };
    }

    private static Common.RankingUserData Tell(Colleague colleague, int place, int points, Call call)
    {
        var friend = colleague.Tell(call);
        return new()
        {
            user_code = friend.user_code, player_name = friend.player_name, rank = friend.rank, card_master_id = friend.card_master_id, ranking = place,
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
