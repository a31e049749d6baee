namespace Zorvane;

/// <summary>
/// Scales its canvas once, to 1.5 times the window's aspect ratio in points per UI unit; to 1 in a development build.
/// </summary>
public sealed class ScaleCanvasToAspectRatio : Component
{
    protected override void OnCreated()
    {
        var size = World.Display.Size;
        var factor = World.Device.Development ? 1 : size.X / size.Y * 1.5f;
        World.Log.Info($"Canvas scale factor: {factor}");
        Object.Require<Canvas>().ReferenceSize = size / factor;
    }
}
