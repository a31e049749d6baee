namespace Engine;

/// <summary>Which clip an animator plays when. It begins with the first state.</summary>
public sealed record AnimationGraph(params AnimationState[] States)
{
    /// <summary>Changes that are open in every state, and come before the state's own.</summary>
    public AnimationChange[] Always { get; init; } = [];
}

/// <summary>A clip that plays until a change leads on; it is named after the clip unless it says otherwise.</summary>
public sealed record AnimationState(string Name, params AnimationChange[] Changes)
{
    public string? Clip { get; init; }

    /// <summary>A number of the animator that the clip's pace follows.</summary>
    public string? Pace { get; init; }
}

/// <summary>A way to another state, open when all that it names is so.</summary>
/// <param name="To">The state that it leads to.</param>
/// <param name="When">A trigger that was pulled, which this uses up, or a flag that is set.</param>
/// <param name="Unless">A flag that isn't set.</param>
/// <param name="AtEnd">Only when the clip has ended or come round.</param>
/// <param name="Blend">Seconds in which the old pose becomes the new one.</param>
public sealed record AnimationChange(
    string To,
    string? When = null,
    string? Unless = null,
    bool AtEnd = false,
    float Blend = 0.12f
);
