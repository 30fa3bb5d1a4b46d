using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Memory that native code has released. The C library of Linux keeps the room of pictures for the next ones, in a heap for each thread,
/// and gives none of it back by itself while some small thing lies behind it.
/// </summary>
internal static partial class ReleasedMemory
{
    private const int MapFrom = -3;

    /// <summary>In bytes, and more than any frame takes and gives back: mapping room anew costs time.</summary>
    private const int Large = 2 << 20;

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(10);

    private static Timer? timer;

    /// <summary>From now on large blocks go back to the system at once, and what else is free now and then.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux() || timer is not null)
            return;
        try
        {
            SetOption(MapFrom, Large);
            Trim(0);
            timer = new Timer(static _ => Trim(0), null, Pause, Pause);
        }
        catch (TypeLoadException)
        {
            // This is another C library, with ways of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    internal static partial int Trim(nint kept);
}
