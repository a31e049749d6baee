using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Zorvane.Play.Tests;

/// <summary>A virtual display on which a test drives the real program with mouse and keys.</summary>
sealed partial class XScreen : IDisposable
{
    readonly Process _server;
    readonly Process _manager;

    public XScreen(int width = 1400, int height = 900)
    {
        _server = Process.Start(
            new ProcessStartInfo(
                "Xvfb",
                // A server resets when its last client leaves, which would drop a manager that is just connecting.
                ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp", "-noreset"]
            )
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        Name = $":{_server.StandardOutput.ReadLine()}";
        _manager = Start("openbox");
        // A window that opens while the manager is still starting may never be shown.
        while (Run("get_num_desktops") != 0)
            Thread.Sleep(20);
    }

    public string Name { get; }

    /// <summary>Runs xdotool commands, which must succeed.</summary>
    public void Do(string arguments) => Assert.Equal(0, Run(arguments));

    /// <summary>Runs xdotool commands and returns their output.</summary>
    public string Query(string arguments)
    {
        using var tool = Start("xdotool", arguments.Split(' '));
        return tool.StandardOutput.ReadToEnd().Trim();
    }

    /// <summary>Waits for the game's window and returns its id.</summary>
    public string WaitForWindow(Process game)
    {
        // xdotool can't be left to wait, because it fails if any other window closes while it searches.
        var window = "";
        Assert.True(
            SpinWait.SpinUntil(
                () => (window = Query($"search --all --onlyvisible --pid {game.Id} --name Zorvane")) != "",
                60_000
            )
        );
        return window;
    }

    /// <summary>Tells a window that a file is dragged over it, from a window that no longer exists.</summary>
    public void DragFromClosedWindow(string target)
    {
        const int ClientMessage = 33;
        const int MoreThanThreeTypes = 1;
        const int ProtocolVersion = 5;
        var display = OpenDisplay(Name);
        var window = nint.Parse(target, CultureInfo.InvariantCulture);
        // An XClientMessageEvent, padded to the size of an XEvent.
        var message = new nint[24];
        message[0] = ClientMessage;
        (message[4], message[5], message[6]) = (window, InternAtom(display, "XdndEnter", false), 32);
        (message[7], message[8]) = (0x7fffff, ProtocolVersion << 24 | MoreThanThreeTypes);
        Assert.NotEqual(0, SendEvent(display, window, false, 0, message));
        CloseDisplay(display);
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenDisplay(string name);

    [LibraryImport("libX11.so.6", EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint InternAtom(nint display, string name, [MarshalAs(UnmanagedType.Bool)] bool mustExist);

    [LibraryImport("libX11.so.6", EntryPoint = "XSendEvent")]
    private static partial int SendEvent(
        nint display,
        nint window,
        [MarshalAs(UnmanagedType.Bool)] bool propagate,
        nint mask,
        nint[] message
    );

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);

    int Run(string arguments)
    {
        using var tool = Start("xdotool", arguments.Split(' '));
        tool.WaitForExit();
        return tool.ExitCode;
    }

    public Process Start(string program, params string[] arguments) =>
        Process.Start(
            new ProcessStartInfo(program, arguments)
            {
                Environment = { ["DISPLAY"] = Name },
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;

    public void Dispose()
    {
        _manager.Kill();
        _manager.Dispose();
        _server.Kill();
        _server.WaitForExit();
        _server.Dispose();
    }
}
