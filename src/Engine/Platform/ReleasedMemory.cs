using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What native code has released. The C library of Linux keeps the room of pictures for the next ones, in a heap for each thread,
/// and gives none of it back by itself while some small thing lies behind it.
/// </summary>
internal static partial class ReleasedMemory
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(10);

    private static Timer? timer;

    /// <summary>Gives it back to the system now and then, from now on.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux() || timer is not null)
            return;
        try
        {
            Trim(0);
            timer = new Timer(static _ => Trim(0), null, Pause, Pause);
        }
        catch (TypeLoadException)
        {
            // Another C library, with ways of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    internal static partial int Trim(nint kept);
}
