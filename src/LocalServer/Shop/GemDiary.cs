/*
 * Keeps a history of gems by comparing balances. The static Note subtracts the balance remembered
 * in the diary from the purse's and then remembers the new one, so each difference is entered
 * once. Gains are split into free and bought gems, while spending is one entry named after the
 * command.
 */
using Engine;

namespace LocalServer;

/// <summary>When gems came and went. It looks into the purse before and after each command, so that nothing has to be told.</summary>
[SavedAs("GemDiary")]
public sealed class GemDiary
{
    private const int Most = 100;
    private const int ForFree = 1, Bought = 2;

    /// <summary>The uses of gems, by the commands that take them.</summary>
    private static readonly Dictionary<string, string> Uses = new(Paths.Draws.Select(static draw => KeyValuePair.Create(draw, "スカウト")))
    {
        [Paths.Of<Api.PlayerStaminaRecovery>()] = "LP・RPの回復",
        [Paths.Of<Api.PlayerCardMax>()] = "カード枠の拡張",
        [Paths.Of<Api.ShopSpecialBuy>()] = "スペシャルショップ",
        [Paths.Of<Api.ShopCostumeBuy>()] = "衣装の仕立て",
    };

    /// <summary>
    /// The balance at the last note. Both start at 0, so the first note enters all gems then held
    /// as gains.
    /// </summary>
    public int free, charge;
    public List<Api.ShopGemHistory.Answer.AcquisitionData> gains = [];
    public List<Api.ShopGemHistory.Answer.ExpenditureData> uses = [];

    internal static void Note(string command, Call call)
    {
        var (diary, purse) = (call.Account.Get<GemDiary>(), call.Account.Get<Purse>());
        diary.Note(purse.free_gem - diary.free, purse.charge_gem - diary.charge, command, call.World.Time);
        (diary.free, diary.charge) = (purse.free_gem, purse.charge_gem);
    }

    private void Note(int free, int charge, string command, long now)
    {
        // In this shop one pays with toy money.
        if (charge > 0)
            Add(gains, new() { get_at = now, type = Bought, price = 0, quantity = charge });
        if (free > 0)
            Add(gains, new() { get_at = now, type = ForFree, quantity = free });
        // Adds up only what went down: free -50 and charge -20 give one entry of 70, free -30 and
        // charge +100 one of 30.
        if (Math.Min(0, free) + Math.Min(0, charge) is < 0 and var spent)
            Add(uses, new() { cost_at = now, use_type = Uses.GetValueOrDefault(command, "そのほか"), quantity = -spent });
    }

    private static void Add<T>(List<T> list, T entry)
    {
        // Newest first. One entry is added at a time, so removing one keeps the limit.
        list.Insert(0, entry);
        if (list.Count > Most)
            list.RemoveAt(Most);
    }
}

internal sealed class ShopGemHistory() : Handler("shop/gem_history")
{
    public override Api.ShopGemHistory.Answer Answer(Call call)
    {
        var diary = call.Account.Get<GemDiary>();
        return new() { acquisition_list = [.. diary.gains], expenditure_list = [.. diary.uses] };
    }
}
