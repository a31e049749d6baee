using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// One running game with all its state: objects, clock, tweens, sound, files. Several worlds can run at once on
/// different threads. Code that a world starts, worker threads included, finds it as <see cref="Current"/>.
/// </summary>
public sealed partial class World : IDisposable
{
    static readonly AsyncLocal<World?> _current = new();

    // The world that was current when this one was created, as in a level check. It becomes current again on Dispose.
    readonly World? _outer = _current.Value;

    readonly ConcurrentDictionary<Type, object> _singletons = new();
    readonly Lock _callsLock = new();
    readonly List<Task> _backgroundTasks = [];
    List<Action> _calls = [];
    List<Action> _callsToRun = [];

    public World()
    {
        _current.Value = this;
        Lifecycle = new Lifecycle(this);
        Routines = new Routines(this);
        Tweens = new Tweens(this);
        Scenes = new Scenes(this);
        Rendering = new RenderSystem(this);
        Physics = new Physics(this);
        Ui = new UiSystem(this);
    }

    /// <summary>The world that the running code belongs to.</summary>
    public static World Current =>
        _current.Value ?? throw new InvalidOperationException("No world is running on this thread.");

    internal static World? CurrentOrNull => _current.Value;

    /// <summary>
    /// Whether <see cref="SceneObject.Copy"/> logs an error for data that a copy loses. Always true in development
    /// builds; tests turn it on for any device.
    /// </summary>
    public bool ChecksCopies
    {
        get => field || Device.Development;
        init;
    }

    public Log Log { get; } = new();

    public Device Device { get; init; } = new();

    public Clock Time { get; } = new();

    public Tweens Tweens { get; }

    public Scenes Scenes { get; }

    public Templates Templates { get; } = new();

    public Display Display { get; } = new();

    public RenderSystem Rendering { get; }

    public Physics Physics { get; }

    public UiSystem Ui { get; }

    public Input Input { get; } = new();

    public Mixer Sound { get; } = new();

    /// <summary>Receives each rendered frame; null when the world runs without a window.</summary>
    public IRenderBackend? RenderBackend { get; set; }

    /// <summary>
    /// True in a window: files, scenes and web pages then load beside the frames. Otherwise whatever is asked for in one
    /// frame is there in the next, so a run depends on its input and seed alone and not on the machine's speed.
    /// </summary>
    public bool RunsInRealTime { get; set; }

    /// <summary>The game's source of random numbers; tests seed it.</summary>
    public Random Random { get; set; } = new();

    internal Lifecycle Lifecycle { get; }

    internal Routines Routines { get; }

    /// <summary>
    /// Returns this world's single instance of a class, creating it on first use. Use it instead of static state, so
    /// that worlds stay independent.
    /// </summary>
    public T Singleton<T>()
        where T : class, new() => (T)_singletons.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>Makes this world the current one of the calling thread.</summary>
    public void MakeCurrent() => _current.Value = this;

    /// <summary>
    /// Runs work on a worker thread, or at once unless the world <see cref="RunsInRealTime"/>. The task keeps an
    /// exception. Disposing the world waits for the work, so a file being written isn't cut short.
    /// </summary>
    public Task RunInBackground(Action work)
    {
        var task = new Task(work);
        if (!RunsInRealTime)
        {
            task.RunSynchronously(TaskScheduler.Default);
            return task;
        }
        _backgroundTasks.RemoveAll(static task => task.IsCompleted);
        _backgroundTasks.Add(task);
        task.Start(TaskScheduler.Default);
        return task;
    }

    /// <summary>
    /// Queues a call for the end of a frame. Thread-safe: worker threads hand over their results this way.
    /// </summary>
    public void Post(Action call)
    {
        lock (_callsLock)
            _calls.Add(call);
    }

    /// <summary>Runs one frame. The game relies on the order of the stages.</summary>
    /// <param name="draw">False skips rendering, so that a slow machine can catch up.</param>
    public void Step(bool draw = true)
    {
        if (_current.Value is var running && running != this)
        {
            MakeCurrent();
            Step(draw);
            _current.Value = running;
            return;
        }
        Time.NextFrame();
        Sound.OnWorldFrame(Time.FrameInterval);
        Input.Sample();
        Scenes.ProcessLoads();
        Lifecycle.RunStartHooks();

        if (Time.Scale > 0)
        {
            Lifecycle.RunStepHooks();
            Tweens.Advance(TweenStage.PhysicsStep);
            Physics.Step(Time.FrameTime);
        }
        Lifecycle.RunAnimateHooks();
        Ui.Process();
        Tweens.Advance(TweenStage.Frame);
        Lifecycle.RunFrameHooks();
        Routines.Continue(atFrameEnd: false);

        Lifecycle.RunStartHooks();
        Lifecycle.RunLateHooks();
        Tweens.Advance(TweenStage.Late);
        Lifecycle.RemoveDestroyed();

        Ui.UpdateLayout();
        if (draw)
            RenderBackend?.Draw(this, Rendering.BuildDrawList());

        Routines.Continue(atFrameEnd: true);
        RunPosted();
        Lifecycle.RemoveDestroyed();
    }

    void RunPosted()
    {
        lock (_callsLock)
            (_calls, _callsToRun) = (_callsToRun, _calls);
        foreach (var call in _callsToRun)
        {
            try
            {
                call();
            }
            catch (Exception failure)
            {
                Log.Error("Posted call", failure);
            }
        }
        _callsToRun.Clear();
    }

    public void Dispose()
    {
        var running = _current.Value;
        MakeCurrent();
        foreach (var root in Roots.ToArray())
            root.Destroy(immediately: true);
        Task.WhenAll(_backgroundTasks).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        _current.Value = running == this ? _outer : running;
    }
}
