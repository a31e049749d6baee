namespace Zorvane;

/// <summary>The camera effect that plays when a run fails.</summary>
public enum CameraFXType
{
    None = 0,
    Glitch = 1,
}
