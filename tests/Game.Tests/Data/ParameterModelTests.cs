/*
 * Checks the arithmetic on the four parameters, where the operators round up but MultiAttr cuts
 * the fraction off.
 */
using BRIO;
using Xunit;

namespace Game.Tests.Data;

public class ParameterModelTests
{
    [Fact]
    public void Operators_round_up()
    {
        var value = new ParameterModel(3, 5, 7, 9);

        // 3 * 0.5 is 1.5 and becomes 2.
        Assert.Equal(new ParameterModel(2, 3, 4, 5), value * 0.5f);
        Assert.Equal(new ParameterModel(3, 2, 1, 0), new ParameterModel(25, 20, 1, 0) / 10);
        Assert.Equal(new ParameterModel(3, 5, 7, 9), value);
    }

    [Theory]
    [InlineData(AttributeType.ALL, 0.5f, "1 2 3 4")]
    [InlineData(AttributeType.Voice, 1.5f, "4 5 7 9")]
    [InlineData(AttributeType.Unknown, 9, "3 5 7 9")]
    public void A_changed_attribute_is_cut(AttributeType attribute, float factor, string expected)
    {
        var value = new ParameterModel(3, 5, 7, 9);
        // The assignment makes a copy, so changing it must leave the first value alone. 3 * 1.5 is
        // 4.5 and is cut to 4, and an unknown attribute changes nothing.
        var other = value;

        other.MultiAttr(attribute, factor);

        Assert.Equal(expected, string.Join(' ', other.ToArray()));
        Assert.Equal(new ParameterModel(3, 5, 7, 9), value);
    }
}
