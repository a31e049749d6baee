namespace Zorvane.Racing;

/// <summary>How hard the player's car has touched something, which decides how much the camera shakes.</summary>
public enum ImpactType
{
    Light = 0,
    Normal = 1,
    Heavy = 2,
}
