namespace Tarnwick.UI;

/// <summary>
/// Has the camera beside it see a little more or less with the window's shape, so that what was laid out for a screen of
/// 4:3, or 3:4 upright, fits all others.
/// </summary>
public sealed class CameraAspectRatioMatcher : Component
{
    const float REF_SIZE = 2.62f;
    const float PORTRAIT_REF_SIZE = 3.38f;

    /// <summary>Wide screens see no less than this.</summary>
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
