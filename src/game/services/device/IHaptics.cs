namespace Zorvane;

/// <summary>Plays haptic pulses on the device.</summary>
public interface IHaptics
{
    void Impact(HapticImpact strength);
}

public enum HapticImpact
{
    Light,
    Medium,
    Heavy,
}
