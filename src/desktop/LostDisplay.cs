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

    /// <summary>The game's X11 window, once it can be drawn to; until then, any error ends the game.</summary>
    public static nuint Window { private get; set; }

    /// <summary>Call this after the display has been opened, because that sets handlers too.</summary>
    public static void Watch(World world)
    {
        (_world, Window) = (world, 0);
        if (!OperatingSystem.IsLinux())
            return;
        SetIOErrorHandler(&OnConnectionLost);
        SetErrorHandler(&OnError);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnConnectionLost(nint display) => SaveAndExit(WindowIsGone);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnError(nint display, XError* error)
    {
        // Some drivers fail with an X11 error before the window can be drawn to.
        if (Window == 0)
            return SaveAndExit(Desktop.Window.NoOpenGl);
        if (error->Resource == Window)
            return SaveAndExit(WindowIsGone);
        // Such as one about the window of another program, which had dragged a file and is closed.
        _world!.Log.Warning($"X11 reports error {error->Code} of request {error->Request}.{error->MinorRequest}.");
        return 0;
    }

    /// <summary>What X11 calls an XErrorEvent.</summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly struct XError
    {
        readonly int _type;
        readonly nint _display;
        public readonly nuint Resource;
        readonly nuint _serial;
        public readonly byte Code;
        public readonly byte Request;
        public readonly byte MinorRequest;
    }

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
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, XError*, int> handler);

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void Exit(int status);
}
