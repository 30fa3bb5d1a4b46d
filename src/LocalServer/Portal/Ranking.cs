using BRIO;

namespace LocalServer;

/// <summary>The player among the other managers, who are fond of the heroines too.</summary>
internal sealed class PortalRanking() : Handler("portal/ranking")
{
    private const int Listed = 30;

    public override Api.PortalRanking.Answer Answer(Call call)
    {
        var (heroine, at) = (Bonds.Find(call), call["ranking_at"].GetInt32());
        var months = Months(BondsRules.FirstRanking, Math.Max(BondsRules.FirstRanking, Bonds.MonthAt(call.World))).Where(month => at == 0 || month == at).ToArray();
        if (months.Length == 0)
            throw new Refusal(Refusal.BadInput, "この月のランキングはありません");
        var own = Own(call, call.Account.Get<Bonds>().Of(heroine.id).PointsIn(at));
        var all = Colleagues.All.Select(colleague => Of(colleague, months.Sum(month => PointsOf(colleague, heroine.id, month)), call))
            .Append(own).Where(static user => user.point > 0).OrderByDescending(static user => user.point).ToArray();
        for (var i = 0; i < all.Length; i++)
            all[i].ranking = i + 1;
        return new() { ranking = new() { user_list = [.. all.Take(Listed)], player = own } };
    }

    private static IEnumerable<int> Months(int first, int last)
    {
        for (var month = first; month <= last; month += month % 100 == 12 ? 89 : 1)
            yield return month;
    }

    /// <summary>Everybody has favourites, and some months are busier than others.</summary>
    private static int PointsOf(Colleague colleague, int heroine, int month) =>
        (colleague.Number * 7 + heroine * 5) % 4 == 0 ? 0 : (20 + colleague.Rank) * ((colleague.Number * 13 + heroine * 29 + month * 17) % 40);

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
        var card = box.Find(box.home_deck.card_ids[0]);
        return new()
        {
            user_code = $"{call.Account.Id}", player_name = standing.name, rank = standing.rank, card_master_id = card.master_id,
            is_blooming = card.is_blooming, is_change_image = card.is_change_image, degree = new() { id = call.Account.Get<Titles>().worn[0], level = 1 }, point = points,
        };
    }
}
