using Zorvane.Racing;

namespace Zorvane;

/// <summary>Registers the racing mode's pack screen, its level tile, My Tracks and the show room.</summary>
public static class RacingMenusModule
{
    public static void Register(World world)
    {
        world.AddScene<SandboxLevelSelectView>(TWScene.SandboxMenu, () => [GameScenes.Cameras()]);
        world.AddScene<RacingVehicleSelectionView>(TWScene.VehicleSelector, ShowRoomStage.Cameras);

        world.AddView<RacingVehicleSelectionView>(RacingVehicleSelectionView.Template);
        world.AddView<RacingPackSelectView>(RacingPackSelectView.Template);
        world.AddView<SandboxLevelSelectView>(SandboxLevelSelectView.Template);

        Exhibits.Register(world.Templates);
    }
}
