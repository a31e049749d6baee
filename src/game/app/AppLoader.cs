namespace Tarnwick;

/// <summary>The first thing that runs: settles what depends on the device, then opens the splash scene.</summary>
public sealed class AppLoader : Component
{
    protected override void OnCreated()
    {
        RenderingPlatform.Current = GetPlatform();
        World.Scenes.Load(TWScene.SplashScene);
    }

    string GetPlatform()
    {
        var width = (int)World.Display.Pixels.X;
        var memory = World.Device.GraphicsMegabytes;
        if (memory > 120)
            World.Log.Info($"Screen.width: {width} SystemInfo.graphicsMemorySize: {memory}");
        return width > 1024 && memory > 256 ? RenderingPlatform.High : RenderingPlatform.Low;
    }
}
