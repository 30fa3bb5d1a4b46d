using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Facts about the machine, for support mails and the developer tools.</summary>
public sealed class Device
{
    public string Model => $"Desktop ({RuntimeInformation.OSArchitecture})";
    public string System => RuntimeInformation.OSDescription;

    /// <summary>The name of what draws.</summary>
    public string Graphics { get; internal set; } = $"Processor with {Environment.ProcessorCount} cores";

    /// <summary>In megabytes.</summary>
    public int Memory => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The memory that the program takes of the machine, in megabytes.</summary>
    public int MemoryInUse => (int)(Environment.WorkingSet >> 20);

    public bool IsMemoryLow => GC.GetGCMemoryInfo() is var now && now.MemoryLoadBytes > now.HighMemoryLoadThresholdBytes;
}
