namespace Zorvane;

/// <summary>The robot that shows the child what to press. It has no body yet, so nobody comes when a screen calls it.</summary>
public static class ZVRobotController
{
    /// <summary>Comes, taps on a button and goes.</summary>
    public static void TapOn(AbstractButton? button) { }

    public static void Hide() { }
}
