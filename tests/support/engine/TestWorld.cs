using System.Numerics;

namespace Engine.Tests;

/// <summary>
/// A world for one test: it has no window, the test steps its frames, and any logged error fails the test.
/// </summary>
public sealed class TestWorld : IDisposable
{
    public TestWorld(Device? device = null)
    {
        World = new World
        {
            Random = new Random(1),
            Device = device ?? new Device(),
            ChecksCopies = true,
        };
        World.Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error)
                Errors.Add(text);
        };
    }

    public World World { get; }

    /// <summary>The errors logged so far. A test that expects errors must remove them.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>A list in which test components record events in order.</summary>
    public List<string> Events { get; } = [];

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            World.Step();
    }

    /// <summary>Steps frames, at least one, until a condition holds. It must do so within this much game time.</summary>
    public void Until(Func<bool> condition, double seconds)
    {
        var end = World.Time.RealNow + seconds;
        do
        {
            Assert.True(World.Time.RealNow < end, $"Timed out after {seconds} game seconds.");
            World.Step();
        } while (!condition());
    }

    /// <summary>Returns the recorded events joined by spaces, and clears them.</summary>
    public string TakeEvents()
    {
        var taken = string.Join(" ", Events);
        Events.Clear();
        return taken;
    }

    public string TakeError()
    {
        var error = Assert.Single(Errors);
        Errors.Clear();
        return error;
    }

    public static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.001f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"expected {expected}, got {actual}");

    public void Dispose()
    {
        World.Dispose();
        Assert.Empty(Errors);
    }
}

/// <summary>Records each call of its hooks.</summary>
public sealed class HookRecorder : Component
{
    public List<string> Events = [];

    /// <summary>Actions to run inside hooks, by the name under which the hook is recorded.</summary>
    public Dictionary<string, Action> During { get; } = [];

    void Record(string hook)
    {
        Events.Add($"{Name}.{hook}");
        if (During.TryGetValue(hook, out var action))
            action();
    }

    protected override void OnCreated() => Record("created");

    protected override void OnEnabled() => Record("enabled");

    protected override void OnStarted() => Record("started");

    protected override void OnStep() => Record("step");

    protected override void OnAnimate() => Record("animate");

    protected override void OnFrame() => Record("frame");

    protected override void OnLate() => Record("late");

    protected override void OnDisabled() => Record("disabled");

    protected override void OnDestroyed() => Record("destroyed");
}
