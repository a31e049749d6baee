namespace Zorvane;

/// <summary>
/// Blurs the image on its object as the object's canvas group fades in. Weak devices, and the stores that are mostly
/// used on them, get no blur.
/// </summary>
public sealed class BlurController : Component
{
    const int MinGraphicsMegabytes = 512;

    Material? _blurMaterial;

    protected override void OnCreated()
    {
        var blurs =
            RenderingPlatform.Current != RenderingPlatform.Low
            && World.Device.GraphicsMegabytes >= MinGraphicsMegabytes
            && TW_Globals.PLATFORM_ID is not (TW_BuildPlatforms.GooglePlay or TW_BuildPlatforms.Amazon);
        _blurMaterial = blurs ? new Material { Shader = World.Resource<Shader>("Unlit/Blur") } : null;
        Object.Require<UiElement>().Material = _blurMaterial;
    }

    protected override void OnLate() => _blurMaterial?.Set("_Size", 2 * Object.Require<CanvasGroup>().Alpha);
}
