namespace BRIO.Menu;

/// <summary>Players by their points, the best first.</summary>
public class RankingModel(Api.Common.RankingData data)
{
    public RankingUserModel[] UserList { get; } = Array.ConvertAll(data.user_list, static user => new RankingUserModel(user));

    /// <summary>None for who has no place yet.</summary>
    public RankingUserModel? PlayerRanking { get; } = data.player is { ranking: > 0 } player ? new RankingUserModel(player) : null;
}

public sealed class RankingUserModel(Api.Common.RankingUserData data) : FriendModel(data)
{
    public int Ranking { get; } = data.ranking;
    public int Point { get; } = data.point;
}
