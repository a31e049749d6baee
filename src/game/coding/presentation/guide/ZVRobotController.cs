namespace Zorvane;

/// <summary>
/// The guide robot that shows the player what to press. It isn't implemented yet, so its methods do nothing.
/// </summary>
public static class ZVRobotController
{
    /// <summary>Asks the robot to appear, tap a button and leave.</summary>
    public static void TapOn(AbstractButton? button) { }

    public static void Hide() { }
}
