using System.Numerics;

namespace Engine.Tests;

/// <summary>A world for one test: no window, a clock that the test moves, and every error in the log fails it.</summary>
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

    /// <summary>Errors that the world has logged. A test that expects some takes them out.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>What happened, in its order; components of the tests write it.</summary>
    public List<string> Events { get; } = [];

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            World.Step();
    }

    /// <summary>The events since the last call, joined with blanks.</summary>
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

    public static void Near(Vector3 expected, Vector3 actual, float tolerance = 0.001f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"expected {expected}, got {actual}");

    public void Dispose()
    {
        World.Dispose();
        Assert.Empty(Errors);
    }
}

/// <summary>Writes down each of its hooks.</summary>
public sealed class Witness : Component
{
    public List<string> Events = [];

    /// <summary>Run inside the hook of that name.</summary>
    public Dictionary<string, Action> During { get; } = [];

    void Note(string hook)
    {
        Events.Add($"{Name}.{hook}");
        if (During.TryGetValue(hook, out var action))
            action();
    }

    protected override void OnCreated() => Note("created");

    protected override void OnEnabled() => Note("enabled");

    protected override void OnStarted() => Note("started");

    protected override void OnStep() => Note("step");

    protected override void OnAnimate() => Note("animate");

    protected override void OnFrame() => Note("frame");

    protected override void OnLate() => Note("late");

    protected override void OnDisabled() => Note("disabled");

    protected override void OnDestroyed() => Note("destroyed");
}
