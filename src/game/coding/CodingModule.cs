/*
 * Adds the coding mode's content to the world it is given, keeping no state itself, and leaves the
 * objects that level files name to LevelTemplates.
 */
using Zorvane.Core;

namespace Zorvane;

/// <summary>Registers the coding mode's scene, views and level templates.</summary>
public static class CodingModule
{
    public static void Register(World world)
    {
        // The cameras are created when the world invokes the lambda, not while the arguments are
        // evaluated.
        world.AddScene<GameEngineView>(TWScene.GameScene, () => [CodingScene.Cameras()]);

        world.AddView<DifficultyChangePopup>(DifficultyChangePopup.Template);
        world.AddView<GameEngineView>(GameEngineView.Template);
        world.AddView<LevelCompleteOverlay>(LevelCompleteOverlay.Template);
        world.AddView<StageCompleteOverlay>(StageCompleteOverlay.Template);

        LevelTemplates.Register(world);
    }
}
