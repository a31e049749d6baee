using System.ComponentModel;
using System.Diagnostics;
using System.Runtime;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The game's window. Steps a world in real time until the window is closed, pauses the world while the window is
/// minimised, and quits it at the end.
/// </summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>
    /// The most frames that run for one rendered frame. On an even slower machine game time slows down.
    /// </summary>
    const int MaxFramesPerRender = 5;

    /// <summary>Seconds between resets of the desktop's idle timer. A child may watch or listen for minutes.</summary>
    const double KeepScreenOnInterval = 30;

    readonly World _world;
    readonly Graphics _graphics;
    readonly InputPoller _input;
    AudioOutput? _audio;

    /// <summary>An X11 connection for the main thread, since the click watcher has its own; 0 if there is none.</summary>
    readonly nint _display = OperatingSystem.IsLinux() ? X11.Connect() : 0;

    // Set from other threads.
    volatile bool _exitRequested;
    volatile bool _focusRequested;

    // Native callbacks can reach only static state.
    static Log? _log;
    static World? _callbackWorld;
    static int _mainThreadId;

    Window(World world, ClickWatcher? watcher)
    {
        _world = world;
        _graphics = new Graphics(world.Log);
        _input = new InputPoller(world, watcher);
        world.RenderBackend = _graphics;
        world.RunsInRealTime = true;
        world.MinimiseRequested.Add(Raylib.MinimizeWindow);
        world.BrowserRequested.Add(OpenInBrowser);
        world.Rendering.IsSoftware = GlFunctions.IsSoftwareRenderer();
        world.Display.MonitorWidth = Raylib.GetMonitorWidth(Raylib.GetCurrentMonitor());
        world.Display.FitWindow(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Opens the window. Returns null if there is no display.</summary>
    public static Window? Open(World world, string title, int width, int height)
    {
        // Without a display the graphics library would crash instead of reporting an error.
        var display = OperatingSystem.IsLinux() ? X11.Connect() : 0;
        if (OperatingSystem.IsLinux() && display == 0)
            return null;
        NativeMemory.ReturnLargeBlocks();
        (_log, _callbackWorld, _mainThreadId) = (world.Log, world, Environment.CurrentManagedThreadId);
        if (display != 0)
            X11.SetConnectionLostHandler(&OnConnectionLost);
        Raylib.SetTraceLogCallback(&OnLibraryLog);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady())
            return null;
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(480, 270);
        return new Window(world, ClickWatcher.Start(display));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnLibraryLog(int level, sbyte* format, sbyte* values)
    {
        var text = Logging.GetLogMessage((IntPtr)format, (IntPtr)values);
        if (!Raylib.IsWindowReady() && NoOpenGlError().IsMatch(text))
        {
            // On return the library would crash, since it has no window.
            _log!.Error($"The game needs graphics with OpenGL 3.3, and this computer has none. ({text.Trim()})");
            X11.Exit(1);
        }
        if (!ShaderPrograms.CaptureLog((TraceLogLevel)level, text) && !AudioOutput.SuppressesLog(text))
            _log?.Warning(text);
    }

    /// <summary>
    /// Called when the display connection breaks or the window is destroyed. Saves, then exits the process.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnConnectionLost(nint display, nint error)
    {
        // The window's thread gets this callback too, between two frames, where saving is safe.
        if (Environment.CurrentManagedThreadId != _mainThreadId)
            Thread.Sleep(Timeout.Infinite);
        _log!.Error("The game's window is gone, so the game ends.");
        _callbackWorld!.Quit();
        X11.Exit(1);
        return 0;
    }

    /// <summary>Matches the errors for a missing or too old OpenGL, and for an unavailable pixel format.</summary>
    [GeneratedRegex("^GLFW: Error: (65542|65543|65545)")]
    private static partial Regex NoOpenGlError();

    public void Run()
    {
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, OnSignal);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, OnSignal);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, OnSignal);
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;

        var clock = Stopwatch.StartNew();
        var (nextFrameTime, nextKeepScreenOn) = (0.0, 0.0);
        while (!_input.IsClosing && !_exitRequested && !_world.CloseRequested)
        {
            _input.Poll();
            if (_focusRequested)
                RestoreAndFocus();
            if (Raylib.IsWindowMinimized())
            {
                WaitWhileMinimised();
                nextFrameTime = clock.Elapsed.TotalSeconds;
                continue;
            }
            _world.SetFocused(Raylib.IsWindowFocused());
            var frame = _world.Time.FrameInterval;
            var now = clock.Elapsed.TotalSeconds;
            if (now < nextFrameTime)
            {
                Thread.Sleep(1);
                continue;
            }
            if (now >= nextKeepScreenOn && Raylib.IsWindowFocused())
            {
                X11.KeepScreenOn(_display);
                nextKeepScreenOn = now + KeepScreenOnInterval;
            }
            var frames = (int)Math.Min((now - nextFrameTime) / frame + 1, MaxFramesPerRender);
            // Frames beyond the limit are dropped, not caught up later.
            nextFrameTime = Math.Max(nextFrameTime + frames * frame, now);
            _world.Display.FitWindow(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            for (var i = 1; i <= frames; i++)
                _world.Step(draw: i == frames);
            _input.Poll();
            Raylib.SwapScreenBuffer();
            // Opened after the first frame, so that start-up doesn't wait for the audio device.
            _audio ??= new AudioOutput(_world);
        }
        _world.Quit();
    }

    /// <summary>Restores and focuses the window before the next frame. Safe to call from any thread.</summary>
    public void BringToFront() => _focusRequested = true;

    void RestoreAndFocus()
    {
        _focusRequested = false;
        Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    void OpenInBrowser(Uri page)
    {
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Win32Exception failure)
        {
            _world.Log.Error($"No browser could open {page}: {failure.Message}");
        }
    }

    void OnSignal(PosixSignalContext context)
    {
        context.Cancel = true;
        _exitRequested = true;
    }

    /// <summary>Pauses the world and blocks until the window is restored or closed.</summary>
    void WaitWhileMinimised()
    {
        _world.Input.ReleaseAll();
        _world.SetFocused(false);
        _world.SetPaused(true);
        while (Raylib.IsWindowMinimized() && !_input.IsClosing && !_exitRequested && !_focusRequested)
        {
            Thread.Sleep(20);
            _input.Poll();
        }
        if (_focusRequested)
            RestoreAndFocus();
        if (!_input.IsClosing && !_exitRequested)
            _world.SetPaused(false);
    }

    public void Dispose()
    {
        _audio?.Dispose();
        _world.RenderBackend = null;
        _graphics.Dispose();
        Raylib.CloseWindow();
    }
}
