namespace Tarnwick;

/// <summary>
/// The first component to run: chooses the rendering platform and log level, then loads the splash scene.
/// </summary>
public sealed class AppLoader : Component
{
    protected override void OnCreated()
    {
        // A release build logs only errors.
        World.Log.Verbose = World.Device.Development;
        RenderingPlatform.Current = GetPlatform();
        var store =
            TW_Globals.PLATFORM_ID is TW_BuildPlatforms.GooglePlay ? "Google Play" : $"{TW_Globals.PLATFORM_ID}";
        World.Log.Info($"<color=orange>** Platform = {store}</color>");
        StartGame();
    }

    string GetPlatform()
    {
        // The choice holds for the whole run, during which a small window may be enlarged.
        var width = World.Display.MonitorWidth;
        var memory = World.Device.GraphicsMegabytes;
        if (memory > 120)
            World.Log.Info($"Screen.width: {width} SystemInfo.graphicsMemorySize: {memory}");
        return width > 1024 && memory > 256 ? RenderingPlatform.High : RenderingPlatform.Low;
    }

    void StartGame()
    {
        World.Log.Info("Starting app loader 5");
        World.Scenes.Load(TWScene.SplashScene);
    }
}
