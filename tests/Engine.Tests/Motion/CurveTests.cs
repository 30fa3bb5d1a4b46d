/*
 * The text form of Curve is checked by sampling what Curve.Read returns with At, to within 0.0003,
 * and by the null it gives for a text that is no curve.
 */
using Xunit;

namespace Engine.Tests.Motion;

public class CurveTests
{
    [Theory]
    [InlineData("linear", 0.25f, 0.25f)]
    [InlineData("smooth", 0.5f, 0.75f)]
    [InlineData("quartOut", 0.3f, 0.7599f)]
    [InlineData("expoOut", 0.3f, 0.875f)]
    [InlineData("bounceOut", 0.5f, 0.765625f)]
    [InlineData("bounceOut", 0.8f, 0.94f)]
    [InlineData("step", 0.99f, 0)]
    [InlineData("0 1, 1 3 linear", 0.5f, 2)]
    [InlineData("0 1, 1 3 linear", -7, 1)]
    [InlineData("0 1, 1 3 linear", 7, 3)]
    [InlineData("0 0, 1 1", 0.5f, 0.5f)]
    [InlineData("0 0 1, 1 1 1", 0.3f, 0.3f)]
    [InlineData("0 5, 0.5 7 step, 1 8 step", 0.6f, 7)]
    public void A_text_gives_a_curve(string text, float time, float value) => Assert.Equal(value, Curve.Read(text)!.At(time), 3e-4f);

    [Fact]
    public void Points_without_an_easing_are_never_shot_past()
    {
        // From 0.3 to 0.6 the value rests at 1 before a steep climb to 3, where a smooth curve
        // through the points could dip below 1.
        var curve = Curve.Read("0 0.8, 0.2 1.05, 0.3 1, 0.6 1, 0.7 3, 0.71 3.1")!;
        for (var time = 0f; time < 0.8f; time += 0.001f)
        {
            Assert.InRange(curve.At(time), 0.8f, 3.1f);
            if (time is > 0.2f and < 0.6f)
                Assert.InRange(curve.At(time), 1, 1.05f);
        }
    }

    /// <summary>
    /// An unknown name, two points at one time and a value that is no number are refused alike.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("bounce")]
    [InlineData("0 0, 0 1")]
    [InlineData("0 0, 1 x")]
    public void A_text_that_is_none_is_refused(string text) => Assert.Null(Curve.Read(text));
}
