namespace Engine;

/// <summary>
/// One running game with all its state: objects, clock, tweens, sound, files. Worlds stand side by side, each on its
/// own thread; whatever a world starts, worker threads included, finds it again as <see cref="Current"/>.
/// </summary>
public sealed partial class World : IDisposable
{
    static readonly AsyncLocal<World?> _current = new();

    public World()
    {
        _current.Value = this;
    }

    /// <summary>The world that the running code belongs to.</summary>
    public static World Current =>
        _current.Value ?? throw new InvalidOperationException("No world is running on this thread.");

    public Log Log { get; } = new();

    /// <summary>Makes this world the current one of the calling thread.</summary>
    public void Enter() => _current.Value = this;

    public void Dispose()
    {
        if (_current.Value == this)
            _current.Value = null;
    }
}
