namespace Zorvane;

/// <summary>How a kind of actor moves, acts and sounds, from a data file. All times are in seconds.</summary>
public sealed record ActorConfiguration
{
    /// <summary>How a jump goes forward, and how it goes up.</summary>
    public Ease JumpCurveX { get; init; }
    public Ease JumpCurveY { get; init; }

    /// <summary>Grid steps that the model waits for an attack.</summary>
    public int AttackLengthTimeSteps { get; init; }

    /// <summary>Until the attacked block breaks.</summary>
    public float AttackDelayBeforeComplete { get; init; }

    /// <summary>Also for the effect of a jump over two rows.</summary>
    public float AttackDelayBeforeVFXStarts { get; init; }

    /// <summary>Until the lunge, which is when the attack is heard.</summary>
    public float AttackDelayBeforeMovingIntoAttack { get; init; }

    public float DelayBeforeTeleportVFXStarts { get; init; }

    public List<ActorAnimationStates> ActorAnimationStates { get; init; } = [];

    /// <summary>What builders do.</summary>
    public List<ActorAnimationData> InstructionAnimations { get; init; } = [];

    public ActorSFXConfiguration SFXData { get; init; } = new();

    /// <summary>What the state is called in the animator, one of the variants by chance; "" for none.</summary>
    public string GetActorAnimation(ActorState state)
    {
        foreach (var row in ActorAnimationStates)
            if (row.ActorState == state)
                return row.AnimationStateVariant is { Count: > 0 } variants ? variants.Random() : row.AnimationState;
        return "";
    }

    /// <param name="instructionName">With or without the word "Instruction".</param>
    public ActorAnimationData? GetInstructionAnimationData(string instructionName)
    {
        var name = instructionName.Replace("Instruction", "");
        return InstructionAnimations.Find(row => row.AnimationName == name);
    }
}

/// <summary>The first row of a state counts; where there are variants, its own name doesn't.</summary>
public sealed record ActorAnimationStates(
    ActorState ActorState,
    string AnimationState = "",
    List<string>? AnimationStateVariant = null
);

/// <param name="AnimationName">That of an instruction without the word "Instruction".</param>
/// <param name="TimeStepsForAnimation">Grid steps that the model waits for it.</param>
public sealed record ActorAnimationData(string AnimationName, int TimeStepsForAnimation);
