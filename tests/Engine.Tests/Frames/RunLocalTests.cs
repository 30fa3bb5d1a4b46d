/*
 * Checks that a RunLocal gives the same instance at every read, though its factory creates and
 * reads another RunLocal on the way.
 */
using Xunit;

namespace Engine.Tests.Frames;

public sealed class RunLocalTests
{
    [Fact]
    public void A_value_is_made_once_even_if_it_needs_others_that_are_new()
    {
        using var run = new Run();
        var outer = new RunLocal<object>(static () =>
        {
            _ = new RunLocal<object>(static () => new object()).Value;
            return new object();
        });
        Assert.Same(outer.Value, outer.Value);
    }
}
