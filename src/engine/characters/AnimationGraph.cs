namespace Engine;

/// <summary>The state machine of an <see cref="Animator"/>. The first state is the initial one.</summary>
public sealed record AnimationGraph(params AnimationState[] States)
{
    /// <summary>Transitions that apply in every state. They are checked before the current state's own.</summary>
    public AnimationTransition[] AnyStateTransitions { get; init; } = [];
}

/// <summary>A state of an <see cref="AnimationGraph"/>, which plays one clip until a transition is taken.</summary>
public sealed record AnimationState(string Name, params AnimationTransition[] Transitions)
{
    /// <summary>The name of the clip to play, or null to use the state's name.</summary>
    public string? Clip { get; init; }

    /// <summary>The name of an animator number that multiplies the clip's speed, if any.</summary>
    public string? SpeedParameter { get; init; }
}

/// <summary>A transition to another animation state, taken when all of its conditions hold.</summary>
/// <param name="To">The target state.</param>
/// <param name="When">A flag that must be set, or a trigger, which the transition consumes.</param>
/// <param name="Unless">A flag that must not be set.</param>
/// <param name="AtEnd">If true, the clip must have ended or just completed a loop.</param>
/// <param name="Blend">Duration of the cross-fade, in seconds.</param>
public sealed record AnimationTransition(
    string To,
    string? When = null,
    string? Unless = null,
    bool AtEnd = false,
    float Blend = 0.12f
);
