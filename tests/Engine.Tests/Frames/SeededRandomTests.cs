/*
 * Pins down the numbers SeededRandom draws and how its State behaves: the same seed must give the
 * same stream, and a stream must go on from a State that was put back. The edges of Range are
 * checked too, where it is empty, reversed or as wide as int allows.
 */
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Xunit;

namespace Engine.Tests.Frames;

public class SeededRandomTests
{
    /// <summary>Saved games are computed again from their seeds: these streams may never change.</summary>
    [Theory]
    [InlineData(0, 0x714AC516, "D6C98DD0B7E02FD0")]
    [InlineData(1, 0xDBFFF5AA, "D74E453A28299A67")]
    [InlineData(-1, 0x0695A888, "8F834C3C3ACCB971")]
    [InlineData(20180401, 0x9E9A0013, "7DEFC4D81C2D2A8E")]
    public void The_first_hundred_values_of_a_seed_are_frozen(int seed, uint first, string hashOfHundred)
    {
        var random = new SeededRandom(seed);
        var values = Enumerable.Range(0, 100).Select(_ => random.Next()).ToArray();
        Assert.Equal(first, values[0]);
        // The hash covers the values as they lie in memory, and its first 16 hex digits stand for
        // 8 bytes. A change to any one of the hundred values shows here, though the row names just
        // the first.
        var hash = SHA256.HashData(MemoryMarshal.AsBytes(values.AsSpan()));
        Assert.Equal(hashOfHundred, Convert.ToHexString(hash)[..16]);
    }

    [Fact]
    public void A_stream_continues_from_its_saved_words()
    {
        var random = new SeededRandom(7);
        random.Next();
        var saved = random.State;
        var first = random.Next();
        random.State = saved;
        Assert.Equal(first, random.Next());
    }

    [Theory]
    [InlineData(5, 5)]
    [InlineData(5, 2)]
    public void An_empty_range_gives_its_lower_bound_and_draws_nothing(int low, int high)
    {
        var random = new SeededRandom(1);
        // An equal State afterwards is the proof that no number was drawn, so an empty range
        // doesn't shift the values that follow it.
        var before = random.State;
        Assert.Equal(low, random.Range(low, high));
        Assert.Equal(before, random.State);
    }

    [Fact]
    public void The_widest_range_does_not_overflow()
    {
        var random = new SeededRandom(3);
        // The upper bound is exclusive, and the width of 2^32 - 1 doesn't fit into an int.
        for (var i = 0; i < 1000; i++)
            Assert.InRange(random.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);
    }
}
