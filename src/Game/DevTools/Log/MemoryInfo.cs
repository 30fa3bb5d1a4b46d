namespace BRIO;

/// <summary>The memory that the program takes of the machine, as of the last update.</summary>
public sealed class MemoryInfo
{
    public string JsonText { get; private set; } = "";

    /// <summary>All that the machine has, in megabytes.</summary>
    public long DeviceRam { get; private set; }

    public float UsedMemoryMB { get; private set; }
    public bool IsLowMemory { get; private set; }

    public void UpdateMemoryInfo()
    {
        var device = Run.Platform.Device;
        (DeviceRam, UsedMemoryMB, IsLowMemory) = (device.Memory, device.MemoryInUse, device.IsMemoryLow);
        JsonText = $$"""{"usageMemory":{{UsedMemoryMB:0}},"lowMemory":{{(IsLowMemory ? "true" : "false")}},"deviceRam":{{DeviceRam}}}""";
    }

    /// <summary>Frees what nobody holds any more: what lies outside the runtime goes in the second round, a frame later.</summary>
    public static IDisposable Unload(Component owner)
    {
        GC.Collect();
        return owner.AfterFrames(1, GC.Collect);
    }
}
