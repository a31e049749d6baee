namespace Zorvane;

/// <summary>The stand-in for devices without haptics: records the requested pulses.</summary>
public sealed class RecordingHaptics : IHaptics
{
    public List<HapticImpact> Impacts { get; } = [];

    public void Impact(HapticImpact strength) => Impacts.Add(strength);
}
