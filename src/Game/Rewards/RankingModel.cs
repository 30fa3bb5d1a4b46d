using System.Diagnostics.CodeAnalysis;

namespace BRIO.Menu;

/// <summary>The kinds of rankings.</summary>
public enum RankingType { Invalid, Bonds, Event, Broadcast, GradeFes, CyBRIOling = 90 }

/// <summary>Which part of a ranking: its top, or the places around the player.</summary>
public enum RankingRequestType { Invalid, Top, Player }

/// <summary>Players by their points, the best first. Each kind of ranking knows what to ask the server.</summary>
/// <param name="logoCmd">The picture of what is ranked.</param>
/// <param name="logoSprite">The same picture where it is at hand already.</param>
public abstract class RankingModel(ResourceCommand<Sprite>? logoCmd = null, Sprite? logoSprite = null)
{
    public abstract RankingType Type { get; }
    public ResourceCommand<Sprite>? LogoCmd => logoCmd;
    public virtual Sprite? LogoSprite => logoSprite;

    public RankingUserModel[] UserList { get; private set; } = [];

    /// <summary>None for who has no place yet.</summary>
    public RankingUserModel? PlayerRanking { get; private set; }

    /// <summary>The part that is listed.</summary>
    public RankingRequestType LoadedType { get; private set; }

    public bool HasRanking => UserList.Length > 0;

    [MemberNotNullWhen(true, nameof(PlayerRanking))]
    public bool HasPlayerRanking => PlayerRanking is not null;

    /// <summary>Gets a part of the ranking. The part that is listed is asked for again only where the ranking changes under the player's eyes.</summary>
    public virtual Task RequestRanking(RankingRequestType type) => type == LoadedType ? Task.CompletedTask : RequestAnew(type);

    protected async Task RequestAnew(RankingRequestType type)
    {
        SetData(await OnRequestRanking(type));
        LoadedType = type;
    }

    protected abstract Task<Api.Common.RankingData> OnRequestRanking(RankingRequestType type);

    private void SetData(Api.Common.RankingData data)
    {
        UserList = Array.ConvertAll(data.user_list, static user => new RankingUserModel(user));
        PlayerRanking = data.player is { ranking: > 0 } player ? new RankingUserModel(player) : null;
    }

    /// <summary>Where the player stands in the list; -1 if they are not in it.</summary>
    public int GetPlayerIndex() => Array.FindIndex(UserList, user => user.UserCode == PlayerRanking?.UserCode);
}

public sealed class RankingUserModel(Api.Common.RankingUserData data) : FriendModel(data)
{
    public int Ranking { get; } = data.ranking;
    public int Point { get; } = data.point;
}
