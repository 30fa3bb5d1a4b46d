/*
 * Holds one set of rules for stamina, support cards and bonuses, which the player command sends to
 * the client as its master and from which Samples takes the largest card limit.
 */
namespace LocalServer;

/// <summary>The values that the server sets in place of master tables.</summary>
internal static class ServerMaster
{
    /// <summary>
    /// The support card limit has seven steps: 3 from rank 1, 4 from rank 11, up to 9 from rank 61.
    /// The proper effect grows by 50 with each match, from 50 to 200.
    /// </summary>
    public static readonly Common.MasterData Values = new()
    {
        stamina_list = [Kind(StaminaKind.Lesson, 180), Kind(StaminaKind.Recording, 1800)],
        recording_sub_card_limit_list = [.. Enumerable.Range(0, 7).Select(static i => new Common.MasterData.RecordingSubCardLimitData
        {
            user_rank = 1 + 10 * i,
            support_card_limit = 3 + i,
        })],
        recording_proper_effect_list = [.. Enumerable.Range(1, 4).Select(static count => new Common.MasterData.RecordingProperEffectData
        {
            match_count = count,
            effect_value = 50 * count,
        })],
        recording_link_bonus_rate = 1500,
        card_max = 50, // more room than there are cards is good for nothing
        card_max_cost = 10,
        portal_over_exp_change_rate = 10_000,
        training_coefficient = 1000,
    };

    private static Common.MasterData.StaminaData Kind(StaminaKind kind, int seconds) => new()
    {
        type = (int)kind,
        recovery_seconds = seconds,
        recovery_limit = 2 * Stamina.MaxOf(kind),
        recovery_progressive_list = [Step(kind, 1, 50), Step(kind, 3, 100), Step(kind, 6, 200)],
    };

    /// <summary>
    /// Each step gives back one full stamina; only the cost rises, from 50 to 100 at count 3 and
    /// 200 at count 6.
    /// </summary>
    private static Common.MasterData.StaminaData.RecoveryProgressiveData Step(StaminaKind kind, int count, int cost) =>
        new() { recovery_count = count, recovery_value = Stamina.MaxOf(kind), recovery_cost = cost };
}
