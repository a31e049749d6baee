namespace Engine;

/// <summary>
/// Whatever the engine can take away while others still hold it: objects, components, pictures, sounds, bundles.
/// Ask with <see cref="Existence.Exists"/> before using one that may be gone.
/// </summary>
public class Thing
{
    static int _lastId;

    /// <summary>Unique for the run of the program, in order of making.</summary>
    public int Id { get; } = Interlocked.Increment(ref _lastId);

    [NotAuthored]
    public virtual string Name { get; set; } = "";

    /// <summary>True once it is gone: for objects and components at the end of the frame that destroyed them.</summary>
    public bool IsDestroyed { get; protected internal set; }

    /// <summary>Doomed objects and components live on until the frame's end, but searches no longer find them.</summary>
    internal bool IsDoomed
    {
        get => field || IsDestroyed;
        set;
    }

    public override string ToString() => $"{GetType().Name} \"{Name}\"";
}

public static class Existence
{
    /// <summary>False for null and for what has been destroyed.</summary>
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Thing? thing) =>
        thing is { IsDestroyed: false };

    /// <summary>The thing itself, or null when it has been destroyed: lets "?." and "??" see it as absent.</summary>
    public static T? OrNull<T>(this T? thing)
        where T : Thing => thing is { IsDestroyed: false } ? thing : null;
}
