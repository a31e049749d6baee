namespace Zorvane;

/// <summary>What the camera does when a level fails.</summary>
public enum CameraFXType
{
    None = 0,
    Glitch = 1,
}
