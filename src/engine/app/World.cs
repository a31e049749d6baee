using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// One running game with all its state: objects, clock, tweens, sound, files. Worlds stand side by side, each on its
/// own thread; whatever a world starts, worker threads included, finds it again as <see cref="Current"/>.
/// </summary>
public sealed partial class World : IDisposable
{
    static readonly AsyncLocal<World?> _current = new();

    // The one that made it, when a game runs another beside itself, as to try out a level.
    readonly World? _outer = _current.Value;

    readonly ConcurrentDictionary<Type, object> _own = new();
    readonly Lock _callsLock = new();
    readonly List<Task> _beside = [];
    List<Action> _calls = [];
    List<Action> _callsToRun = [];

    public World()
    {
        _current.Value = this;
        Life = new Life(this);
        Routines = new Routines(this);
        Tweens = new Tweens(this);
        Scenes = new Scenes(this);
        Drawing = new Drawing(this);
        Physics = new Physics(this);
        Interface = new Interface(this);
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

    public Drawing Drawing { get; }

    public Physics Physics { get; }

    public Interface Interface { get; }

    public Input Input { get; } = new();

    public Mixer Sound { get; } = new();

    /// <summary>None when nobody watches.</summary>
    public IScreen? Screen { get; set; }

    /// <summary>Chance in the game; a test gives it a seed.</summary>
    public Random Random { get; set; } = new();

    internal Life Life { get; }

    internal Routines Routines { get; }

    /// <summary>
    /// The one <typeparamref name="T"/> of this world, made when it is first asked for. Here a class keeps what would
    /// else be static, so that worlds stay apart.
    /// </summary>
    public T Of<T>()
        where T : class, new() => (T)_own.GetOrAdd(typeof(T), static _ => new T());

    /// <summary>Makes this world the current one of the calling thread.</summary>
    public void Enter() => _current.Value = this;

    /// <summary>Work on another thread that mustn't be cut short, such as writing a file: the world's end waits for it.</summary>
    public Task RunBeside(Action work)
    {
        _beside.RemoveAll(static task => task.IsCompleted);
        _beside.Add(Task.Run(work));
        return _beside[^1];
    }

    /// <summary>Has the world call back at the end of a frame; worker threads hand over their results so.</summary>
    public void Post(Action call)
    {
        lock (_callsLock)
            _calls.Add(call);
    }

    /// <summary>Runs one frame. Everything that the game does happens in here, in this order.</summary>
    /// <param name="draw">Off when a slow machine skips this picture.</param>
    public void Step(bool draw = true)
    {
        if (_current.Value is var running && running != this)
        {
            Enter();
            Step(draw);
            _current.Value = running;
            return;
        }
        Time.NextFrame();
        Sound.Follow(Time.Interval);
        Input.Sample();
        Scenes.BringAlive();
        Life.Start();

        if (Time.Scale > 0)
        {
            Life.Step();
            Tweens.Advance(TweenStage.PhysicsStep);
            Physics.Step();
        }
        Life.Animate();
        Interface.Process();
        Tweens.Advance(TweenStage.Frame);
        Life.Frame();
        Routines.Continue(atFrameEnd: false);

        Life.Start();
        Life.Late();
        Tweens.Advance(TweenStage.Late);
        Life.Bury();

        Interface.Layout();
        if (draw)
            Screen?.Draw(this, Drawing.Paint());

        Routines.Continue(atFrameEnd: true);
        RunPosted();
        Life.Bury();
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
        Enter();
        foreach (var root in Roots.ToArray())
            root.Destroy(atOnce: true);
        // A failure is the business of whoever began the work.
        Task.WhenAll(_beside).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        _current.Value = running == this ? _outer : running;
    }
}
