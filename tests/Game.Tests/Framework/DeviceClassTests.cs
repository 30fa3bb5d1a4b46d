/*
 * Checks how a graphics device's name is matched against a table of patterns and lowest model
 * numbers to find its performance class.
 */
using Quill;
using Xunit;

namespace Game.Tests.Framework;

public sealed class DeviceClassTests
{
    /// <summary>
    /// 540 reaches 530 and is High, 510 reaches only 500 and is Medium, 430 reaches neither. A
    /// missing number, one too large for an int or a name that starts differently gives Low. Orion
    /// 7 fits two rows, and the better one counts.
    /// </summary>
    [Theory]
    [InlineData("Vega 540", Spec.High)]
    [InlineData("Vega (TM) 510", Spec.Medium)]
    [InlineData("Vega 430", Spec.Low)]
    [InlineData("Vega", Spec.Low)]
    [InlineData("A Vega 540", Spec.Low)]
    [InlineData("Vega 99999999999", Spec.Low)]
    [InlineData("Orion 7", Spec.High)]
    public void The_best_class_that_the_model_number_reaches_counts(string device, Spec expected) =>
        Assert.Equal(expected, PerformanceChecker.CheckGpu(device,
        [
            new GpuData(Spec.High, "Vega", 530), new GpuData(Spec.Medium, "Vega", 500), new GpuData(Spec.Medium, "Orion", 1), new GpuData(Spec.High, "O.*n", 7),
        ]));
}
