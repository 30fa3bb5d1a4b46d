using BRIO;

namespace LocalServer;

/// <summary>The rows of an event of points. Where an event has none of its own, it takes them from those of event 0.</summary>
internal static class FairTable
{
    public static EventRuleMasterModel EventRule(this MasterAssets master, int held) =>
        Own(master.EventRuleMasterAsset.ModelList, static row => row.EventId, held)[0];

    public static EventPointRewardMasterModel[] PointRewards(this MasterAssets master, int held) =>
        Own(master.EventPointRewardMasterAsset.ModelList, static row => row.EventId, held);

    /// <summary>The rewards that somebody gets who had so many points and has more now.</summary>
    public static EventPointRewardMasterModel[] Between(this EventPointRewardMasterModel[] rewards, int before, int now) =>
        Array.FindAll(rewards, reward => reward.Point > before && reward.Point <= now);

    public static EventPlaceRewardMasterModel[] PlaceRewards(this MasterAssets master, int held) =>
        Own(master.EventPlaceRewardMasterAsset.ModelList, static row => row.EventId, held);

    /// <summary>The boxes of an event, one after the other.</summary>
    public static EventBoxMasterModel[][] Boxes(this MasterAssets master, int held) =>
        [.. Own(master.EventBoxMasterAsset.ModelList, static row => row.EventId, held).GroupBy(static row => row.Box, static (_, rows) => rows.ToArray())];

    private static TRow[] Own<TRow>(TRow[] rows, Func<TRow, int> eventOf, int held) =>
        Array.FindAll(rows, row => eventOf(row) == held) is { Length: > 0 } own ? own : Array.FindAll(rows, row => eventOf(row) == 0);
}
