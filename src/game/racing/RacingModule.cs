namespace Zorvane;

/// <summary>Registers the race's scene, views and templates. There are none yet.</summary>
public static class RacingModule
{
    public static void Register(World world) { }
}
