using Zorvane.Racing;

namespace Zorvane;

/// <summary>Registers the racing mode's pack screen, its level tile, My Tracks and the show room.</summary>
public static class RacingMenusModule
{
    public static void Register(World world)
    {
        world.AddScene<SandboxLevelSelectView>(TWScene.SandboxMenu, () => [GameScenes.Cameras()]);

        world.AddView<RacingPackSelectView>(RacingPackSelectView.Template);
        world.AddView<SandboxLevelSelectView>(SandboxLevelSelectView.Template);
    }
}
