namespace Zorvane;

/// <summary>For devices that can't be felt: keeps what was asked of them.</summary>
public sealed class HapticRecord : IHaptics
{
    public List<HapticImpact> Impacts { get; } = [];

    public void Impact(HapticImpact strength) => Impacts.Add(strength);
}
