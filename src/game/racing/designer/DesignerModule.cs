namespace Zorvane;

/// <summary>Registers the scenes and views of the track designer and the racing menus. There are none yet.</summary>
public static class DesignerModule
{
    public static void Register(World world) { }
}
