namespace Zorvane;

partial class StateCompleteTransitionOverlay
{
    /// <summary>A layer used only by the cover, so that its camera renders nothing else.</summary>
    const int Layer = 31;

    internal static SceneObject Template()
    {
        var camera = new Camera
        {
            Order = ViewLayers.CoverCamera,
            ClearMode = ClearMode.Depth,
            LayerMask = 1u << Layer,
        };
        return new SceneObject
        {
            new StateCompleteTransitionOverlay { _camera = camera },
            new SceneObject("Camera") { camera },
            new SceneObject("UICanvas", layer: Layer)
            {
                UiRect.Fill(),
                new Canvas { Camera = camera },
                new SceneObject("Image", layer: Layer) { UiRect.Fill(), new RawImage() },
            },
            new SceneObject("Video Player") { new VideoPlayer { MaskBelow = true } },
        };
    }
}
