using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>The X11 calls that the graphics library doesn't offer.</summary>
static unsafe partial class X11
{
    public const int RawButtonPress = 15;
    public const int RawButtonRelease = 16;
    const int GenericEvent = 35;
    const int EventSize = 192;

    /// <summary>Opens a connection to the display. Returns 0 if there is none.</summary>
    public static nint Connect()
    {
        try
        {
            return Open(null);
        }
        catch (DllNotFoundException)
        {
            return 0;
        }
    }

    /// <summary>Restarts the desktop's idle timer, as a key press would, so that the screen stays on.</summary>
    public static void KeepScreenOn(nint display)
    {
        if (display == 0)
            return;
        ResetScreenSaver(display);
        Flush(display);
    }

    /// <summary>
    /// Sets the handler for a broken connection or a window destroyed from outside. It runs on whichever thread notices
    /// the error, and replaces X11's default handler, which exits at once.
    /// </summary>
    public static void SetConnectionLostHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler)
    {
        SetIOErrorHandler(handler);
        SetErrorHandler(handler);
    }

    /// <summary>Exits the process without the libraries' clean-up code, which needs the display.</summary>
    [LibraryImport("libc", EntryPoint = "_exit")]
    public static partial void Exit(int status);

    /// <summary>
    /// Subscribes to all mouse button events on the screen. Returns the input extension's opcode, or 0 on failure.
    /// </summary>
    public static int ListenToButtons(nint display)
    {
        // Before XInput 2.1, a release reaches only the window that got the press.
        var (major, minor) = (2, 2);
        if (
            QueryExtension(display, "XInputExtension", out var extension, out _, out _) == 0
            || QueryVersion(display, ref major, ref minor) != 0
        )
            return 0;
        var wanted = (1u << RawButtonPress) | (1u << RawButtonRelease);
        var mask = new EventMask
        {
            Device = AllMasterDevices,
            Length = sizeof(uint),
            Mask = (byte*)&wanted,
        };
        SelectEvents(display, RootWindow(display), &mask, 1);
        Flush(display);
        return extension;
    }

    /// <summary>Blocks until the next button event, and returns its type and button (1 is left, 3 is right).</summary>
    public static (int EventType, int Button) NextButton(nint display, int extension)
    {
        var buffer = stackalloc byte[EventSize];
        while (true)
        {
            NextEvent(display, buffer);
            var cookie = (Cookie*)buffer;
            if (cookie->Type != GenericEvent || cookie->Extension != extension || GetEventData(display, cookie) == 0)
                continue;
            var button = (cookie->EventType, cookie->Data->Button);
            FreeEventData(display, cookie);
            return button;
        }
    }

    const int AllMasterDevices = 1;

    [StructLayout(LayoutKind.Sequential)]
    struct EventMask
    {
        public int Device;
        public int Length;
        public byte* Mask;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Cookie
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int EventType;
        public uint Number;
        public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct RawEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int EventType;
        public nuint Time;
        public int Device;
        public int Source;
        public int Button;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? name);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nuint RootWindow(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XResetScreenSaver")]
    private static partial int ResetScreenSaver(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XFlush")]
    private static partial int Flush(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XNextEvent")]
    private static partial int NextEvent(nint display, byte* found);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetEventData")]
    private static partial int GetEventData(nint display, Cookie* cookie);

    [LibraryImport("libX11.so.6", EntryPoint = "XFreeEventData")]
    private static partial void FreeEventData(nint display, Cookie* cookie);

    [LibraryImport("libX11.so.6", EntryPoint = "XQueryExtension", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int QueryExtension(
        nint display,
        string name,
        out int code,
        out int firstEvent,
        out int firstError
    );

    [LibraryImport("libXi.so.6", EntryPoint = "XIQueryVersion")]
    private static partial int QueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6", EntryPoint = "XISelectEvents")]
    private static partial int SelectEvents(nint display, nuint window, EventMask* masks, int count);
}
