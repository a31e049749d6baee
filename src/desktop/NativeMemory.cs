using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>Configures the C library's allocator, from which the graphics library and driver take their memory.</summary>
static partial class NativeMemory
{
    const int MmapThreshold = -3;
    const int LargeBlockBytes = 1 << 20;

    /// <summary>
    /// Returns large blocks, such as a scene's textures, to the system as soon as they are freed. By default the
    /// allocator soon keeps blocks of up to 32 MB, and the process grows from scene to scene as they fragment.
    /// </summary>
    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(MmapThreshold, LargeBlockBytes);
        }
        catch (EntryPointNotFoundException)
        {
            // Only glibc's allocator has this option, and needs it.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
