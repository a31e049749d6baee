namespace Zorvane;

/// <summary>Lets the device be felt.</summary>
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
