using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>The few calls to Linux's window system that the graphics library doesn't offer.</summary>
static unsafe partial class X11
{
    public const int RawButtonPress = 15;
    public const int RawButtonRelease = 16;
    const int GenericEvent = 35;
    const int EventSize = 192;

    /// <summary>A connection to the screen; 0 when there is none.</summary>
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

    /// <summary>
    /// Has somebody called, on the thread that notices it, when a connection breaks or somebody else has destroyed the
    /// window. The system's own answer is to end the program there and then.
    /// </summary>
    public static void WhenLost(delegate* unmanaged[Cdecl]<nint, nint, int> call)
    {
        SetLossHandler(call);
        SetErrorHandler(call);
    }

    /// <summary>Ends the program without the libraries' own farewells, which need the screen.</summary>
    [LibraryImport("libc", EntryPoint = "_exit")]
    public static partial void EndProgram(int status);

    /// <summary>Lets a connection hear of every mouse button on the screen; gives the number of its events, or 0.</summary>
    public static int ListenToButtons(nint display)
    {
        // Before 2.1 releases only reach the window that was pressed.
        var (major, minor) = (2, 2);
        if (
            FindExtension(display, "XInputExtension", out var extension, out _, out _) == 0
            || AskVersion(display, ref major, ref minor) != 0
        )
            return 0;
        uint wanted = (1u << RawButtonPress) | (1u << RawButtonRelease);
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

    /// <summary>Waits for the next button and tells what happened to which: 1 is the left one, 3 the right one.</summary>
    public static (int What, int Button) NextButton(nint display, int extension)
    {
        var space = stackalloc byte[EventSize];
        while (true)
        {
            NextEvent(display, space);
            var cookie = (Cookie*)space;
            if (cookie->Type != GenericEvent || cookie->Extension != extension || GetEventData(display, cookie) == 0)
                continue;
            var button = (cookie->What, cookie->Data->Button);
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
        public int What;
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
        public int What;
        public nuint Time;
        public int Device;
        public int Source;
        public int Button;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? name);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetLossHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint SetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
    private static partial nuint RootWindow(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XFlush")]
    private static partial int Flush(nint display);

    [LibraryImport("libX11.so.6", EntryPoint = "XNextEvent")]
    private static partial int NextEvent(nint display, byte* found);

    [LibraryImport("libX11.so.6", EntryPoint = "XGetEventData")]
    private static partial int GetEventData(nint display, Cookie* cookie);

    [LibraryImport("libX11.so.6", EntryPoint = "XFreeEventData")]
    private static partial void FreeEventData(nint display, Cookie* cookie);

    [LibraryImport("libX11.so.6", EntryPoint = "XQueryExtension", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int FindExtension(
        nint display,
        string name,
        out int code,
        out int firstEvent,
        out int firstError
    );

    [LibraryImport("libXi.so.6", EntryPoint = "XIQueryVersion")]
    private static partial int AskVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6", EntryPoint = "XISelectEvents")]
    private static partial int SelectEvents(nint display, nuint window, EventMask* masks, int count);
}
