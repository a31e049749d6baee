namespace Engine;

/// <summary>
/// Base class of everything that the engine can destroy while references to it remain: objects, components, textures,
/// sound clips, bundles. Check <see cref="EngineObjectExtensions.Exists"/> before using one that may be destroyed.
/// </summary>
public class EngineObject
{
    static int _lastId;

    /// <summary>A number that is unique within the process and ascends in order of construction.</summary>
    public int Id { get; } = Interlocked.Increment(ref _lastId);

    [NotAuthored]
    public virtual string Name { get; set; } = "";

    /// <summary>
    /// True once destruction is complete. For objects and components that is normally at the end of the frame in which
    /// <c>Destroy</c> was called.
    /// </summary>
    public bool IsDestroyed { get; protected internal set; }

    /// <summary>
    /// True from the call of <c>Destroy</c> on. A marked object or component exists until the end of the frame, but
    /// searches skip it.
    /// </summary>
    internal bool IsMarkedForDestruction
    {
        get => field || IsDestroyed;
        set;
    }

    public override string ToString() => $"{GetType().Name} \"{Name}\"";
}

public static class EngineObjectExtensions
{
    /// <summary>Returns true if the object is neither null nor destroyed.</summary>
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this EngineObject? target) =>
        target is { IsDestroyed: false };

    /// <summary>Returns the object, or null if it is destroyed, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? target)
        where T : EngineObject => target is { IsDestroyed: false } ? target : null;
}
