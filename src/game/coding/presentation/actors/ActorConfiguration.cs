namespace Zorvane;

/// <summary>
/// Timings, animations and sounds of one kind of actor, loaded from a data file. Delays are in seconds.
/// </summary>
public sealed record ActorConfiguration
{
    /// <summary>Easing of a jump's horizontal movement.</summary>
    public Ease JumpCurveX { get; init; }

    /// <summary>Easing of the vertical movement of a jump or a change of row.</summary>
    public Ease JumpCurveY { get; init; }

    /// <summary>Easing of the return to upright after a change of row.</summary>
    public Ease RotationCurve { get; init; }

    /// <summary>Delay of the vertical movement of a change of row.</summary>
    public float MoveUpDelay { get; init; }

    /// <summary>Delay of the horizontal movement of a change of row.</summary>
    public float MoveAcrossDelay { get; init; }

    /// <summary>Degrees of tilt for each world unit that a change of row rises.</summary>
    public float RotationAngleDamper { get; init; }

    /// <summary>Seconds that the tilt takes, and again the return.</summary>
    public float RotationSpeed { get; init; }

    /// <summary>Duration of an attack, in ticks.</summary>
    public int AttackLengthTimeSteps { get; init; }

    /// <summary>Seconds from the start of an attack until the block is hit.</summary>
    public float AttackDelayBeforeComplete { get; init; }

    /// <summary>Seconds before the effect of an attack, or of a two-row jump, starts.</summary>
    public float AttackDelayBeforeVFXStarts { get; init; }

    /// <summary>Seconds from the start of an attack until the lunge, when the attack's sound plays.</summary>
    public float AttackDelayBeforeMovingIntoAttack { get; init; }

    /// <summary>Delay of a maze character's attack sound; -1 to play it with the lunge.</summary>
    public float AttackSFXDelay { get; init; } = -1;

    public float DelayBeforeTeleportVFXStarts { get; init; }

    /// <summary>Duration of a building machine's failure animation, in seconds despite the name.</summary>
    public float TimeStepsForFailAnimation { get; init; }

    public List<ActorAnimationStates> ActorAnimationStates { get; init; } = [];

    /// <summary>The animations of a building machine, one per building instruction.</summary>
    public List<ActorAnimationData> InstructionAnimations { get; init; } = [];

    public ActorSFXConfiguration SFXData { get; init; } = new();

    /// <summary>
    /// Returns the animator name for a state, picking at random if it has variants; "" if it has no entry.
    /// </summary>
    public string GetActorAnimation(ActorState state)
    {
        foreach (var row in ActorAnimationStates)
            if (row.ActorState == state)
                return row.AnimationStateVariant is { Count: > 0 } variants ? variants.Random() : row.AnimationState;
        return "";
    }

    /// <summary>Returns the animation entry for a building instruction, or null if there is none.</summary>
    /// <param name="instructionName">The instruction's name, with or without the suffix "Instruction".</param>
    public ActorAnimationData? GetInstructionAnimationData(string instructionName)
    {
        var name = instructionName.Replace("Instruction", "", StringComparison.Ordinal);
        return InstructionAnimations.Find(row => row.AnimationName == name);
    }
}

/// <summary>
/// Maps an actor state to an animator name, or to variants that replace that name. Only the first entry for a state is
/// used.
/// </summary>
public sealed record ActorAnimationStates(
    ActorState ActorState,
    string AnimationState = "",
    List<string>? AnimationStateVariant = null
);
