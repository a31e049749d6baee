namespace Zorvane.Core;

/// <summary>
/// Keeps the level as large on the screen as the interface, whatever the window's shape, so that each slot stays under its
/// column: narrow windows show all of the width, wide ones all of the height.
/// </summary>
public sealed class GameCameraAspectFitter : Component
{
    /// <summary>Degrees from left to right that are always in view.</summary>
    public float horizontalFOV = 25;

    /// <summary>Degrees from the lowest to the highest point that are always in view.</summary>
    public float verticalFOV = calcVertivalFOV(25, Display.Reference.X / Display.Reference.Y);

    VirtualCamera _camera = null!;

    protected override void OnCreated()
    {
        _camera = Object.Get<VirtualCamera>()!;
        OnFrame();
    }

    protected override void OnFrame() =>
        _camera.FieldOfView = MathF.Max(calcVertivalFOV(horizontalFOV, World.Display.Aspect), verticalFOV);

    /// <summary>The vertical angle of a view that is this wide and has this shape.</summary>
    public static float calcVertivalFOV(float horizontalFOV, float aspect) =>
        float.RadiansToDegrees(2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(horizontalFOV) / 2) / aspect));
}
