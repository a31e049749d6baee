namespace Zorvane;

/// <summary>
/// What a building machine shows for one instruction, and when that instruction is missed. Objects and effects are
/// named descendants of the machine, "" for none. Delays and times are in seconds.
/// </summary>
/// <param name="AnimationName">The instruction's name without the suffix "Instruction".</param>
/// <param name="TimeStepsForAnimation">Duration of the animation, in ticks.</param>
public sealed record ActorAnimationData(string AnimationName, int TimeStepsForAnimation)
{
    public string VFXName { get; init; } = "";
    public float VFXDelay { get; init; }
    public string ObjectToEnable { get; init; } = "";
    public float ObjectToEnableDelay { get; init; }

    /// <summary>The name of the material value that fades from the starting value to <see cref="MaterialItemValue"/>.</summary>
    public string MaterialItemToAnimate { get; init; } = "";
    public float MaterialItemAnimationTime { get; init; }
    public float MaterialItemValue { get; init; }
    public float MaterialStartingValue { get; init; }
    public float MaterialAnimateDelay { get; init; }

    /// <summary>Animator trigger for a run that fails where this instruction was required.</summary>
    public string FailAnimation { get; init; } = "";
    public string ObjectToEnableOnFail { get; init; } = "";
    public float ObjectToEnableDelayOnFail { get; init; }
    public List<string> FailVFXName { get; init; } = [];

    /// <summary>One delay for each entry of <see cref="FailVFXName"/>.</summary>
    public List<float> FailVFXDelay { get; init; } = [];
}
