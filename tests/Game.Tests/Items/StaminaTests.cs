/*
 * Checks how a StaminaModel fills up with time, what a recovery by gems costs and how much an item
 * may refill. The tests build the model from server data with times relative to Now. Offer returns
 * the two answers that the later tests compare.
 */
using BRIO;
using Game.Tests.Data;
using Xunit;

namespace Game.Tests.Items;

public sealed class StaminaTests : PlayerTest
{
    private static long Now => TimeManager.Instance.GetCurrentTime();

    [Theory]
    [InlineData(0, 1000, 96)]
    [InlineData(0, 901, 96)]
    [InlineData(0, 900, 97)]
    [InlineData(0, -5, 100)]
    [InlineData(100, 1000, 100)]
    [InlineData(150, -5, 150)]
    public void Time_brings_a_point_at_each_interval_up_to_the_maximum(int current, int left, int expected)
    {
        // recovery_at is when the stamina is full, so points are counted back from the maximum:
        // 901 seconds left are four begun intervals of 300 and give 96, 900 are three and give 97.
        var stamina = new StaminaModel(new() { type = 1, current = current, max = 100, recovery_at = Now + left });
        stamina.Update();
        Assert.Equal(expected, stamina.Current);
    }

    /// <summary>
    /// Once the reset time has passed the count no longer matters, so seven recoveries cost 50
    /// again.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 50)]
    [InlineData(1, 10, 100)]
    [InlineData(7, 10, 100)]
    [InlineData(7, -1, 50)]
    public void Gems_buy_less_with_each_recovery_of_the_day(int count, int resetIn, int cost) =>
        Assert.Equal(cost, new StaminaModel(new() { type = 1, recovery_count = count, recovery_reset_at = Now + resetIn }).GetGemRecoveryCost());

    [Theory]
    [InlineData(150, 5, 2, true)]
    [InlineData(150, 1, 1, true)]
    [InlineData(150, 0, 0, false)]
    [InlineData(180, 5, 1, true)]
    [InlineData(181, 5, 0, false)]
    [InlineData(250, 5, 0, false)]
    public void Items_recover_as_far_as_the_limit(int current, int owned, int count, bool fits)
    {
        var (stamina, drink) = (new StaminaModel(new() { type = 1, current = current }), new ItemModel(ItemTypeId.StaminaLP50, owned));
        Assert.Equal((count, fits), Offer(stamina, drink));
    }

    [Fact]
    public void A_gem_recovery_is_offered_even_to_those_who_can_not_pay()
    {
        var stamina = new StaminaModel(new() { type = 1, current = 100 });
        int[] gems = [0, 49, 50, 5000];
        // Gems buy one recovery at a time, so 5000 offer no more than 50 do.
        Assert.Equal([(0, true), (0, true), (1, true), (1, true)], gems.Select(count => Offer(stamina, new(ItemTypeId.GemTotal, count))));
    }

    [Fact]
    public void A_kind_that_the_server_says_nothing_about_neither_refills_nor_recovers()
    {
        Master.SetMaster(new() { stamina_list = [new() { type = 2 }] });
        foreach (var type in new[] { 1, 2 })
        {
            // Type 2 has a row with nothing but its type, type 1 has none. Since recovery_at is
            // already reached, a known kind would be full here.
            var (stamina, gems) = (new StaminaModel(new() { type = type, max = 10, recovery_at = Now }), new ItemModel(ItemTypeId.GemTotal, 100));
            stamina.Update();
            Assert.Equal((0, (0, false)), (stamina.Current, Offer(stamina, gems)));
        }
    }

    /// <summary>How many of an item a player can use, and whether one would fit.</summary>
    private static (int Most, bool Fits) Offer(StaminaModel stamina, ItemModel item) =>
        (stamina.GetMaxRecoveryCount(item, item.StaminaCostType), stamina.IsNotMaxRecovery(item, item.StaminaCostType));
}
