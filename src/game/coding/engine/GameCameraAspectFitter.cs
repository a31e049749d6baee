namespace Zorvane.Core;

/// <summary>
/// Adjusts a virtual camera's field of view so that the level scales like the UI at any aspect ratio, which keeps each
/// slot under its column. Narrow windows show the full width, wide windows the full height.
/// </summary>
public sealed class GameCameraAspectFitter : Component
{
    /// <summary>Minimum horizontal field of view, in degrees.</summary>
    public float horizontalFOV = 25;

    /// <summary>Minimum vertical field of view, in degrees.</summary>
    public float verticalFOV = calcVertivalFOV(25, Display.ReferenceSize.X / Display.ReferenceSize.Y);

    VirtualCamera _camera = null!;

    protected override void OnCreated()
    {
        _camera = Object.Require<VirtualCamera>();
        OnFrame();
    }

    protected override void OnFrame() =>
        _camera.FieldOfView = MathF.Max(calcVertivalFOV(horizontalFOV, World.Display.Aspect), verticalFOV);

    /// <summary>Converts a horizontal field of view to the vertical one at an aspect ratio, in degrees.</summary>
    public static float calcVertivalFOV(float horizontalFOV, float aspect) =>
        float.RadiansToDegrees(2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(horizontalFOV) / 2) / aspect));
}
