using System.ComponentModel;
using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Engine;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>
/// The game's window. Steps a world in real time until the window is closed, pauses the world while the window is
/// minimised, and quits it at the end.
/// </summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>
    /// The most frames that run for one rendered frame. On an even slower machine game time slows down.
    /// </summary>
    const int MaxFramesPerRender = 5;

    internal const string NoOpenGl = "The game needs graphics with OpenGL 3.3, and this computer has none.";

    static readonly string[] _softwareRenderers = ["llvmpipe", "softpipe", "software", "basic render"];

    readonly World _world;
    readonly SDL_Window* _window;
    readonly SDL_GLContextState* _context;
    readonly Graphics _graphics;
    readonly InputEvents _input;

    /// <summary>The time in which frames run. It stops while the window is minimised.</summary>
    readonly Stopwatch _clock = new();
    AudioOutput? _audio;
    bool _isClosing;

    /// <summary>Opens the window.</summary>
    /// <exception cref="PlatformNotSupportedException">There is no display, or no OpenGL 3.3.</exception>
    public Window(World world, string title, int width, int height)
    {
        NativeMemory.ReturnLargeBlocks();
        SDL_SetAppMetadata(title, null, title);
        if (OperatingSystem.IsLinux())
        {
            // X11 comes first, because Wayland doesn't report when a window is minimised. Wayland's library would print
            // an error without XDG_RUNTIME_DIR, which holds the sockets of its desktops.
            var mayHaveWayland = !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR"));
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, mayHaveWayland ? "x11,wayland"u8 : "x11"u8);
            // With XInput 2 a quick click can be reported twice, because the events of the mouse itself arrive before
            // those of the pointer that it moves, which a window manager may hold back.
            SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8);
        }
        // Otherwise the click that brings the window to the front is lost, and clicks in a slow frame after it too.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // Otherwise fingers are reported as the mouse too.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw Failure("The game needs a screen, and no display is available.");
        LostDisplay.Watch(world);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        _window = SDL_CreateWindow(
            title,
            width,
            height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL
                | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
                | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
        );
        _context = _window is null ? null : SDL_GL_CreateContext(_window);
        if (_context is null)
            throw Failure(NoOpenGl);
        // On Wayland, which never tears, SDL itself waits for the next frame, and for ever if the desktop has ended.
        SDL_GL_SetSwapInterval(IsWayland ? 0 : 1);
        SDL_SetWindowMinimumSize(_window, 480, 270);
        SDL_StartTextInput(_window);

        var gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        var renderer = gl.GetStringS(StringName.Renderer);
        _world = world;
        _graphics = new Graphics(this, gl, world.Log);
        _input = new InputEvents(world, this);
        world.RenderBackend = _graphics;
        LostDisplay.Window = (nuint)SDL_GetNumberProperty(
            SDL_GetWindowProperties(_window),
            SDL_PROP_WINDOW_X11_WINDOW_NUMBER,
            0
        );
        world.RunsInRealTime = true;
        world.MinimiseRequested.Add(Minimise);
        world.BrowserRequested.Add(OpenInBrowser);
        world.Rendering.IsSoftware = _softwareRenderers.Any(known =>
            renderer.Contains(known, StringComparison.OrdinalIgnoreCase)
        );
        var monitor = SDL_GetDesktopDisplayMode(SDL_GetDisplayForWindow(_window));
        world.Display.MonitorWidth = monitor is null ? 0 : (int)(monitor->w * monitor->pixel_density);
        world.Display.FitWindow(PixelSize.Width, PixelSize.Height);
    }

    static bool IsWayland => SDL_GetCurrentVideoDriver() == "wayland";

    static PlatformNotSupportedException Failure(string message)
    {
        var reason = SDL_GetError();
        SDL_Quit();
        return new PlatformNotSupportedException($"{message} ({reason})");
    }

    internal (int Width, int Height) PixelSize
    {
        get
        {
            int width,
                height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>The pixels in a unit of mouse positions.</summary>
    internal float PixelDensity => SDL_GetWindowPixelDensity(_window);

    public void Run()
    {
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, OnSignal);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, OnSignal);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, OnSignal);
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;

        var nextFrameTime = 0.0;
        _clock.Start();
        while (!_isClosing && !_world.CloseRequested)
        {
            var secondsLeft = Math.Max(0, nextFrameTime - _clock.Elapsed.TotalSeconds);
            // Sleeps until there is an event or the next frame is due. While minimised, no frame is.
            var timeout = _clock.IsRunning ? (int)Math.Ceiling(secondsLeft * 1000) : Timeout.Infinite;
            SDL_Event report;
            if (SDL_WaitEventTimeout(&report, timeout))
                Handle(report);
            else if (timeout == 0)
                nextFrameTime = RunFrames(nextFrameTime);
        }
        _world.Quit();
    }

    /// <summary>Runs the frames that are due and renders the last one. Returns when the next one is due.</summary>
    double RunFrames(double due)
    {
        var (now, interval) = (_clock.Elapsed.TotalSeconds, _world.Time.FrameInterval);
        var frames = (int)Math.Min((now - due) / interval + 1, MaxFramesPerRender);
        for (var i = 1; i <= frames; i++)
            _world.Step(draw: i == frames);
        Present();
        // Opened after the first frame, so that start-up doesn't wait for the audio device.
        _audio ??= new AudioOutput(_world);
        // Frames beyond the limit are dropped, not caught up later.
        return Math.Max(due + frames * interval, now);
    }

    void Handle(in SDL_Event report)
    {
        switch (report.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                _isClosing = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                _world.Display.FitWindow(report.window.data1, report.window.data2);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                _clock.Stop();
                _input.ReleaseAll();
                SetFocused(false);
                _world.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                _clock.Start();
                _world.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                SetFocused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                SetFocused(false);
                break;
            // From BringToFront.
            case SDL_EventType.SDL_EVENT_USER:
                // Otherwise a maximised window would shrink.
                if (SDL_GetWindowFlags(_window).HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
                    SDL_RestoreWindow(_window);
                SDL_RaiseWindow(_window);
                break;
            default:
                _input.Handle(report);
                break;
        }
    }

    void SetFocused(bool focused)
    {
        // A child may watch or listen for minutes, but a game in the background needn't keep the screen on.
        if (focused)
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver();
        _world.SetFocused(focused);
    }

    /// <summary>Shows the last rendered frame.</summary>
    public void Present() => SDL_GL_SwapWindow(_window);

    /// <summary>Restores and focuses the window before the next frame. Safe to call from any thread.</summary>
    public void BringToFront() => Send(SDL_EventType.SDL_EVENT_USER);

    static void Send(SDL_EventType type)
    {
        var report = new SDL_Event { type = (uint)type };
        SDL_PushEvent(&report);
    }

    static void OnSignal(PosixSignalContext context)
    {
        context.Cancel = true;
        Send(SDL_EventType.SDL_EVENT_QUIT);
    }

    void Minimise()
    {
        // On Wayland the game would stay paused, because nothing reports when its window is back.
        if (!IsWayland)
            SDL_MinimizeWindow(_window);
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

    public void Dispose()
    {
        _audio?.Dispose();
        _world.RenderBackend = null;
        _graphics.Dispose();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
