using BRIO;

namespace LocalServer;

/// <summary>Somebody whom a player can find, follow and ask as a guest.</summary>
internal interface IManager
{
    string Code { get; }

    long LastLoginAt(World world);

    T Tell<T>(Call call) where T : CommonFriend.FriendData, new();

    CommonFriend.FriendDetailData Detail(Call call);

    /// <summary>The card that they lend for a stage, if they have one for it.</summary>
    Common.CardData? Lend(Call call, RecordingStageMasterModel stage);
}

/// <summary>All managers of the business: the other players, and those who are made up.</summary>
internal static class Managers
{
    private const int Latest = 20;

    /// <summary>The other players who were here last.</summary>
    public static IEnumerable<Fellow> Players(Call call) =>
        call.World.Accounts.LatestBut(call.Account, Latest).Where(IsIn).Select(static account => new Fellow(account));

    public static IManager? Look(World world, string? code) => Colleagues.Look(code) as IManager
        ?? (long.TryParse(code, out var id) && world.Accounts.Find(id) is { } account && IsIn(account) ? new Fellow(account) : null);

    /// <summary>Anybody but the player.</summary>
    public static IManager Find(Call call, string? code) => (code == $"{call.Account.Id}" ? null : Look(call.World, code))
        ?? throw new Refusal(string.IsNullOrEmpty(code) ? Refusal.BadInput : (int)NetworkResultCode.FriendStatusInvalid, "このマネージャーは見つかりません");

    public static bool IsFollowed(this IManager manager, Call call) => call.Account.Get<Friends>().follows.Exists(bond => bond.code == manager.Code);
    public static bool IsFollower(this IManager manager, Call call) => call.Account.Get<Friends>().followers.Exists(bond => bond.code == manager.Code);

    /// <summary>Whether the account takes part: nobody hears of players who are still in the tutorial.</summary>
    private static bool IsIn(Account account) => account.Get<Standing>().is_tutorial_end;
}
