namespace Zorvane;

/// <summary>Registers the popup that stands in for the device's native dialogs.</summary>
public static class ServicesModule
{
    public static void Register(World world) => world.AddView<DevicePopup>(DevicePopup.Template);
}
