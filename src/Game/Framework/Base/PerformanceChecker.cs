using System.Globalization;
using System.Text.RegularExpressions;

namespace Quill;

/// <summary>Judges the device by its graphics.</summary>
public static partial class PerformanceChecker
{
    /// <summary>Graphics built into a processor often have no model number; the memory that they share stands in for it.</summary>
    public static Spec GetSpec() =>
        CheckGpu($"{Run.Platform.Device.Graphics} {Run.Platform.Device.Memory}", BasicConfig.Instance?.AndroidGpuList ?? []);

    public static int GetSpecCount() => (int)GetSpec() + 1;

    /// <summary>The best class of all entries that fit the name and do not ask for a higher number than its first.</summary>
    public static Spec CheckGpu(string deviceName, GpuData[] gpuList)
    {
        var best = Spec.Low;
        foreach (var gpu in gpuList)
        {
            if (!Regex.IsMatch(deviceName, "^" + gpu.gpuName))
                continue;
            if (!int.TryParse(Digits().Match(deviceName).Value, NumberStyles.None, CultureInfo.InvariantCulture, out var model))
                return Spec.Low;
            if (model >= gpu.modelNumber && gpu.spec > best)
                best = gpu.spec;
        }
        return best;
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Digits();
}
