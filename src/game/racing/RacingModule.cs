using Zorvane.Racing;

namespace Zorvane;

/// <summary>Registers the race's scene, views and templates.</summary>
public static class RacingModule
{
    public static void Register(World world)
    {
        // The race brings its own main camera.
        world.AddScene<RacingSceneView>(
            TWScene.RacingScene,
            () => [new SceneObject("GameCamera") { GameScenes.UiCamera() }]
        );

        world.AddView<RacingSceneView>(RacingSceneView.Template);
        world.AddView<RacingUIOverlay>(RacingUIOverlay.Template);
        world.AddView<RacingCountdownOverlay>(RacingCountdownOverlay.Template);
        world.AddView<RacingCompleteOverlay>(RacingCompleteOverlay.Template);
        world.AddView<RacingReplayPopup>(RacingReplayPopup.Template);
        world.AddView<SimpleHelpOverlay>(SimpleHelpOverlay.Template);
        world.AddView<SandboxRewardOverlay>(SandboxRewardOverlay.Template);

        world.Layers[nameof(RaceLayers.Road)] = RaceLayers.Road;
        TrackTemplates.Register(world.Templates);
        VehicleTemplates.Register(world.Templates);
        ObstacleTemplates.Register(world.Templates);
        PowerupTemplates.Register(world.Templates);
        DriverDisplay.Register(world.Templates);
    }
}
