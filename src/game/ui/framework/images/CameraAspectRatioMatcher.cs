namespace Tarnwick.UI;

/// <summary>
/// Adjusts the half height of the camera on its object to the window's aspect ratio, so that content laid out for 4:3
/// (3:4 in portrait) fits other shapes.
/// </summary>
public sealed class CameraAspectRatioMatcher : Component
{
    const float REF_SIZE = 2.62f;
    const float PORTRAIT_REF_SIZE = 3.38f;

    /// <summary>The smallest half height of the camera, reached in wide windows.</summary>
    const float WIDTH_MAX = 1.95f;

    protected override void OnFrame()
    {
        if (Object.Get<Camera>() is { } camera)
            camera.HalfHeight = HalfHeight(World.Display.Aspect);
    }

    static float HalfHeight(float aspect)
    {
        var isLandscape = aspect > 1;
        var toReference = aspect * (isLandscape ? 3 / 4f : 4 / 3f);
        return toReference switch
        {
            > 1 => MathF.Max(REF_SIZE / toReference, WIDTH_MAX),
            >= 0.8f when !isLandscape => PORTRAIT_REF_SIZE,
            _ => REF_SIZE / toReference,
        };
    }
}
