using Newtonsoft.Json;

namespace Engine;

/// <summary>
/// A motion of named parts, told relative to how each part rests, so that one clip fits several characters. It holds
/// only the channels that it has keys for; parts that a character lacks are passed over.
/// </summary>
public sealed record AnimationClip
{
    [JsonIgnore]
    public string Name { get; init; } = "";

    /// <summary>In seconds; never 0, so that a round motion gets on.</summary>
    public float Length
    {
        get;
        init => field = MathF.Max(value, 0.001f);
    } = 1;

    /// <summary>Runs round and round; its keys need no copy of the first one at the end.</summary>
    public bool Loop { get; init; }

    /// <summary>
    /// By part: "near-arm" stands anywhere below the animated object, "Panel/Play" is a path from there, "" the object
    /// itself.
    /// </summary>
    public Dictionary<string, ClipTrack> Tracks { get; init; } = [];

    public ClipEvent[] Events { get; init; } = [];
}

/// <summary>What moves on one part. Places are in its parent's units, turns in degrees, the others are factors.</summary>
public sealed record ClipTrack
{
    public ClipKey[]? X { get; init; }
    public ClipKey[]? Y { get; init; }
    public ClipKey[]? Turn { get; init; }
    public ClipKey[]? Scale { get; init; }

    /// <summary>Higher and as much narrower; below 1 it is squashed.</summary>
    public ClipKey[]? Stretch { get; init; }
    public ClipKey[]? Alpha { get; init; }

    /// <summary>Which of its children shows, all others being hidden.</summary>
    public ShownKey[]? Shown { get; init; }
}

/// <summary>A value at a time. Without an ease the motion flows smoothly through it. In files: [0.3, 12, "OutBack"].</summary>
/// <param name="Ease">How the value is reached from the key before.</param>
[JsonConverter(typeof(RowConverter))]
public readonly record struct ClipKey(float Time, float Value, Ease? Ease = null);

/// <summary>From this time on that child shows, or none for "".</summary>
[JsonConverter(typeof(RowConverter))]
public readonly record struct ShownKey(float Time, string Child);

/// <summary>Calls a public method of a component on the animated object, with the text if it takes one.</summary>
[JsonConverter(typeof(RowConverter))]
public readonly record struct ClipEvent(float Time, string Call, string Text = "");
