using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Pictures that native code has released. After the first few, the C library of Linux begins to keep their room for the next
/// ones, and whatever small thing comes to lie in between holds on to it for good.
/// </summary>
internal static partial class LargeBlocks
{
    private const int MapFrom = -3;

    /// <summary>In bytes. More than one of the bands in which a frame is drawn.</summary>
    private const int Size = 256 << 10;

    /// <summary>Gives each one back to the system at once, from now on.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(MapFrom, Size);
        }
        catch (TypeLoadException)
        {
            // Another C library, with ways of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
