namespace Zorvane;

/// <summary>Registers the loader scene and the empty scene that every scene change passes through.</summary>
public static class AppModule
{
    public static void Register(World world)
    {
        world.Scenes.Add(TWScene.Loader, () => [GameScenes.Cameras(), new SceneObject("Loader") { new AppLoader() }]);
        world.Scenes.Add(
            TWScene.EmptyScene,
            () => [GameScenes.Cameras(), new SceneObject("EmptyScene") { new EmptyScene() }]
        );
    }
}
