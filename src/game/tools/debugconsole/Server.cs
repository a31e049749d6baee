using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Tarnwick.debug.server;

/// <summary>
/// The HTTP server of development builds, through which a browser reaches the <see cref="Console"/>. It listens on
/// every address while the application isn't paused, and only if <see cref="Device.DebugPort"/> is set.
/// </summary>
public sealed class Server : AbstractService
{
    /// <summary>The port that "./play --dev" uses unless another is given.</summary>
    public const int Port = 55055;

    const float SecondsBetweenMeasurements = 0.5f;

    Route[] _routes = [];
    HttpListener? _listener;
    string _framesPerSecText = "0";

    public Console Console { get; } = new();

    /// <summary>The time in which a browser must have read an answer. Then the connection is cut.</summary>
    public double SecondsToSend { get; set; } = 30;

    public int FramesPerSec { get; private set; }

    public override void Setup()
    {
        if (World.Device.DebugPort == 0)
        {
            Enabled = false;
            return;
        }
        _routes =
        [
            .. new ConsoleRoutes(Console, World).All,
            .. new FileRoutes(Path.Combine(World.Files.ShippedFolder, "DebugServer")).All,
        ];
        World.Log.Written += OnLogWritten;
        World.PauseChanged.Add(OnPauseChanged);
        StartListening();
        Run(MeasureFrameRate());
    }

    protected override void OnFrame() => Console.Update(_framesPerSecText);

    protected override void OnDestroyed()
    {
        World.Log.Written -= OnLogWritten;
        World.PauseChanged.Remove(OnPauseChanged);
        StopListening();
    }

    // Any thread may log, but the console belongs to the main thread.
    void OnLogWritten(LogLevel level, string text) => World.Post(() => Console.LogCallback(LogEntry.Of(level, text)));

    void OnPauseChanged(bool paused)
    {
        if (paused)
            StopListening();
        else
            StartListening();
    }

    void StartListening()
    {
        var listener = new HttpListener();
        try
        {
            listener.Prefixes.Add($"http://*:{World.Device.DebugPort}/");
            listener.Start();
        }
        catch (Exception failure) when (failure is HttpListenerException or SocketException or ArgumentException)
        {
            World.Log.Warning($"The debug console can't use port {World.Device.DebugPort}: {failure.Message}");
            return;
        }
        _listener = listener;
        World.Log.Info($"The debug console is at http://localhost:{World.Device.DebugPort}/");
        new Thread(() => Listen(listener)) { IsBackground = true, Name = "Debug console" }.Start();
    }

    void StopListening()
    {
        _listener?.Close();
        _listener = null;
    }

    /// <summary>Accepts requests one at a time, on the listener's thread, until the listener is closed.</summary>
    void Listen(HttpListener listener)
    {
        while (listener.IsListening)
        {
            try
            {
                var request = new RequestContext(listener.GetContext(), World.Log, SecondsToSend);
                if (request.IsFromOtherSite)
                {
                    request.SetStatus(HttpStatusCode.Forbidden, "Forbidden");
                    request.WriteString("The debug console answers only its own pages, at localhost or an IP address.");
                    Send(request);
                }
                else
                    HandleRequest(request, onMainThread: false);
            }
            catch (Exception failure)
            {
                if (listener.IsListening)
                    World.Log.Warning($"The debug console dropped a request: {failure.Message}");
            }
        }
    }

    /// <summary>Tries the routes in order. A route for the main thread is resumed there at the end of a frame.</summary>
    void HandleRequest(RequestContext request, bool onMainThread)
    {
        try
        {
            for (; request.currentRoute < _routes.Length; request.currentRoute++)
            {
                var route = _routes[request.currentRoute];
                if (route.Match(request) is not { } match)
                    continue;
                if (route.RunOnMainThread && !onMainThread)
                {
                    World.Post(() => HandleRequest(request, onMainThread: true));
                    return;
                }
                request.match = match;
                request.pass = false;
                route.Callback(request);
                if (!request.pass)
                    break;
            }
            if (request.currentRoute == _routes.Length)
                request.SetStatus(HttpStatusCode.NotFound, "Not Found");
        }
        catch (Exception failure)
        {
            World.Log.Error($"Debug console, {request.path}", failure);
            request.WriteFailure(failure);
        }
        if (!request.selfDispose)
            Send(request);
    }

    // On a thread of its own, so that a browser that doesn't read stalls neither the game nor other requests.
    static void Send(RequestContext request) => ThreadPool.QueueUserWorkItem(_ => request.Send());

    IEnumerator<Wait> MeasureFrameRate()
    {
        while (true)
        {
            var frames = World.Time.Frame;
            var start = Stopwatch.GetTimestamp();
            yield return Wait.Seconds(SecondsBetweenMeasurements);
            FramesPerSec = (int)Math.Round((World.Time.Frame - frames) / Stopwatch.GetElapsedTime(start).TotalSeconds);
            _framesPerSecText = $"{FramesPerSec}";
        }
    }
}
