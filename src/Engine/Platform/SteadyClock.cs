using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A clock that is set by the computer's once, and then goes by itself. Nobody puts it forward or back, and it does not stand
/// still while the machine sleeps.
/// </summary>
public sealed partial class SteadyClock
{
    // Of the clocks of Linux and macOS, the one that counts sleep. The stopwatch does so on Windows only.
    private const int BootTime = 7, ContinuousTime = 4;

    private readonly DateTime start = DateTime.UtcNow;
    private readonly TimeSpan first = SinceBoot;

    public TimeSpan Elapsed => SinceBoot - first;

    /// <summary>The time in UTC.</summary>
    public DateTime Read() => start + Elapsed;

    private static TimeSpan SinceBoot
    {
        get
        {
            if (OperatingSystem.IsWindows() || ReadClock(OperatingSystem.IsMacOS() ? ContinuousTime : BootTime, out var time) != 0)
                return Stopwatch.GetElapsedTime(0);
            return TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromMicroseconds(time.Nanoseconds / 1000.0);
        }
    }

    private struct TimeSpec { public nint Seconds, Nanoseconds; }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out TimeSpec time);
}
