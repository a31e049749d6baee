using Newtonsoft.Json;

namespace Engine;

/// <summary>
/// A keyframe animation of named parts. Values are relative to each part's rest pose, so one clip fits several
/// characters. Channels without keys are left alone, and tracks for missing parts are skipped.
/// </summary>
public sealed record AnimationClip
{
    [JsonIgnore]
    public string Name { get; init; } = "";

    /// <summary>Duration in seconds. Never 0, so that a looping clip can advance.</summary>
    public float Length
    {
        get;
        init => field = MathF.Max(value, 0.001f);
    } = 1;

    /// <summary>
    /// If true, the clip repeats. The last key leads into the first, so the first needn't be repeated at the end.
    /// </summary>
    public bool Loop { get; init; }

    /// <summary>
    /// Tracks by part: a name ("near-arm") matches any descendant of the animated object, a path ("Panel/Play") starts
    /// at that object, and "" is the object itself.
    /// </summary>
    public Dictionary<string, ClipTrack> Tracks { get; init; } = [];

    public ClipEvent[] Events { get; init; } = [];
}

/// <summary>
/// The animated channels of one part. X and Y are offsets in the parent's units, rotation is an offset in degrees, and
/// scale, stretch and alpha are multipliers.
/// </summary>
public sealed record ClipTrack
{
    public ClipKey[]? X { get; init; }
    public ClipKey[]? Y { get; init; }

    public ClipKey[]? Rotation { get; init; }
    public ClipKey[]? Scale { get; init; }

    /// <summary>Squash and stretch: multiplies the height and divides the width. Values below 1 squash.</summary>
    public ClipKey[]? Stretch { get; init; }
    public ClipKey[]? Alpha { get; init; }

    /// <summary>Keys that activate one child of the part and deactivate the others.</summary>
    public ActiveChildKey[]? ActiveChild { get; init; }
}

/// <summary>A keyframe, written in JSON as [0.3, 12, "OutBack"].</summary>
/// <param name="Ease">The easing from the previous key to this one, or null for a smooth spline.</param>
[JsonConverter(typeof(RowConverter))]
public readonly record struct ClipKey(float Time, float Value, Ease? Ease = null);

/// <summary>A keyframe that activates the named child from its time on; "" deactivates all children.</summary>
[JsonConverter(typeof(RowConverter))]
public readonly record struct ActiveChildKey(float Time, string Child);

/// <summary>
/// An animation event. Calls the named public method of a component on the animated object, passing the argument if the
/// method takes a string.
/// </summary>
[JsonConverter(typeof(RowConverter))]
public readonly record struct ClipEvent(float Time, string Method, string Argument = "");
