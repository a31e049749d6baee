using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;

namespace Desktop;

/// <summary>
/// Saves and exits when the X11 display goes away or the window is destroyed from outside. X11 itself would exit at once.
/// </summary>
static unsafe partial class LostDisplay
{
    const string WindowIsGone = "The game's window is gone, so the game ends.";

    // The native callbacks can reach only static state.
    static World? _world;

    /// <summary>Call this after the display has been opened, because that sets handlers too.</summary>
    public static void Watch(World world)
    {
        _world = world;
        if (!OperatingSystem.IsLinux())
            return;
        SetIOErrorHandler(&OnConnectionLost);
        SetErrorHandler(&OnError);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnConnectionLost(nint display) => SaveAndExit(WindowIsGone);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnError(nint display, nint error) =>
        // Some drivers fail with an X11 error before the window can be drawn to.
        SaveAndExit(_world!.RenderBackend is null ? Window.NoOpenGl : WindowIsGone);

    /// <summary>Runs on the window's thread between two frames, where saving is safe.</summary>
    static int SaveAndExit(string reason)
    {
        _world!.Log.Error(reason);
        _world.Quit();
        // Skips the libraries' clean-up code, which needs the display.
        Exit(1);
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void Exit(int status);
}
