namespace Zorvane;

/// <summary>
/// Assigns the scene's UI camera to the canvas on its object, and again after every scene load, because views can
/// outlive scenes.
/// </summary>
public sealed class AttachUICamera : Component
{
    public string PathToCamera = "GameCamera/UICamera";

    protected override void OnCreated()
    {
        World.Scenes.SceneLoaded.Add(HandleSceneLoaded);
        Attach();
    }

    void HandleSceneLoaded(Scene scene) => Attach();

    public void Attach()
    {
        if (World.Find(PathToCamera)?.Get<Camera>() is not { } camera)
            World.Log.Warning($"Cannot find {PathToCamera} in the scene.");
        else if (Object.Get<Canvas>() is { } canvas)
            canvas.Camera = camera;
    }
}
