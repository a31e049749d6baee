using System.Diagnostics;
using System.Runtime;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The game's window: runs a world in it at the world's own pace until somebody closes it, and tells the world when it
/// is put away, taken up again and left.
/// </summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>A slow machine skips pictures, not frames, up to this many; past it game time stretches.</summary>
    const int MostFramesAPicture = 5;

    readonly World _world;
    readonly Graphics _graphics;
    readonly Controls _controls;
    Speaker? _speaker;

    // Set by an end signal, which comes on a thread of its own.
    volatile bool _isToldToEnd;
    volatile bool _isWanted;

    // The libraries' callbacks know nothing but statics.
    static Log? _log;
    static World? _shown;
    static int _thread;

    Window(World world, TapWatcher? watcher)
    {
        _world = world;
        _graphics = new Graphics(world.Log);
        _controls = new Controls(world, watcher);
        world.RenderBackend = _graphics;
        world.Display.MonitorWidth = Raylib.GetMonitorWidth(Raylib.GetCurrentMonitor());
        world.Display.FitWindow(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Opens the window, or gives none when there is no display to open it on.</summary>
    public static Window? Open(World world, string title, int width, int height)
    {
        // Without a screen the graphics library would crash instead of saying so.
        var display = OperatingSystem.IsLinux() ? X11.Connect() : 0;
        if (OperatingSystem.IsLinux() && display == 0)
            return null;
        (_log, _shown, _thread) = (world.Log, world, Environment.CurrentManagedThreadId);
        if (display != 0)
            X11.WhenLost(&LoseWindow);
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady())
            return null;
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(480, 270);
        return new Window(world, TapWatcher.Start(display));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* format, sbyte* values)
    {
        var text = Logging.GetLogMessage((IntPtr)format, (IntPtr)values);
        if (!Raylib.IsWindowReady() && NoGraphics().IsMatch(text))
        {
            // The library would now crash on the window that it didn't get.
            _log!.Error($"The game needs graphics with OpenGL 3.3, and this computer has none. ({text.Trim()})");
            X11.EndProgram(1);
        }
        if (!ShaderPrograms.Hear((TraceLogLevel)level, text) && !Speaker.Hear(text))
            _log?.Warning(text);
    }

    /// <summary>The session has ended or the window was destroyed: there is just time to save.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int LoseWindow(nint display, nint error)
    {
        // The window's own thread hears of it as well, between two frames.
        if (Environment.CurrentManagedThreadId != _thread)
            Thread.Sleep(Timeout.Infinite);
        _log!.Error("The game's window is gone, so the game ends.");
        _shown!.Quit();
        X11.EndProgram(1);
        return 0;
    }

    /// <summary>OpenGL is missing, too old, or has no fitting format.</summary>
    [GeneratedRegex("^GLFW: Error: (65542|65543|65545)")]
    private static partial Regex NoGraphics();

    public void Run()
    {
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;

        var clock = Stopwatch.StartNew();
        var due = 0.0;
        while (!_controls.IsClosing && !_isToldToEnd && !_world.CloseRequested)
        {
            _controls.Poll();
            if (_isWanted)
                Raise();
            if (Raylib.IsWindowMinimized())
            {
                PutAway();
                due = clock.Elapsed.TotalSeconds;
                continue;
            }
            var frame = _world.Time.FrameInterval;
            var now = clock.Elapsed.TotalSeconds;
            if (now < due)
            {
                Thread.Sleep(1);
                continue;
            }
            var frames = (int)Math.Min((now - due) / frame + 1, MostFramesAPicture);
            // What is over the limit isn't made up for.
            due = Math.Max(due + frames * frame, now);
            _world.Display.FitWindow(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            for (var i = 1; i <= frames; i++)
                _world.Step(draw: i == frames);
            _controls.Poll();
            Raylib.SwapScreenBuffer();
            // Only now, so that the first picture doesn't wait for it.
            _speaker ??= new Speaker(_world);
        }
        _world.Quit();
    }

    /// <summary>Shows the window above all others. Any thread may ask for it.</summary>
    public void ComeForward() => _isWanted = true;

    void Raise()
    {
        _isWanted = false;
        Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    void End(PosixSignalContext context)
    {
        context.Cancel = true;
        _isToldToEnd = true;
    }

    /// <summary>Nothing moves or sounds until the window is back.</summary>
    void PutAway()
    {
        _world.Input.ReleaseAll();
        _world.SetPaused(true);
        while (Raylib.IsWindowMinimized() && !_controls.IsClosing && !_isToldToEnd && !_isWanted)
        {
            Thread.Sleep(20);
            _controls.Poll();
        }
        if (_isWanted)
            Raise();
        if (!_controls.IsClosing && !_isToldToEnd)
            _world.SetPaused(false);
    }

    public void Dispose()
    {
        _speaker?.Dispose();
        _world.RenderBackend = null;
        _graphics.Dispose();
        Raylib.CloseWindow();
    }
}
