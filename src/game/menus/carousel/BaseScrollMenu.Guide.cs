namespace Zorvane;

// The robot guide.
public partial class BaseScrollMenu
{
    /// <summary>Has the robot point at the centred item, unless that is locked.</summary>
    public void PulseSelected()
    {
        if (Selection is { Unlocked: true } item)
            ZVRobotController.InScene().TapOn(item.Object);
    }

    public void HideZV() => World.Find<ZVRobotController>()?.Hide();
}
