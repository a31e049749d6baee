using System.Numerics;

namespace Lattix;

/// <summary>Puts an object that isn't on a canvas at a corner, an edge or the centre of a camera's view.</summary>
public sealed class PositionItem : Component
{
    public enum ScreenPosition
    {
        None,
        UpperLeft,
        UpperMiddle,
        UpperRight,
        Left,
        Middle,
        Right,
        LowerLeft,
        LowerMiddle,
        LowerRight,
    }

    public ScreenPosition screenPosition;

    /// <summary>The margin from the edges in screen points. From the middle it leads right and down.</summary>
    public Vector2 edgeBuffer;

    /// <summary>The name of the camera's object. An unknown name means the main camera; null leaves the object alone.</summary>
    public string? renderingCamera;

    /// <summary>Moves the object, keeping its depth. Its view calls this when it is set up.</summary>
    public void SetPosition()
    {
        if (renderingCamera is null || screenPosition == ScreenPosition.None)
            return;
        var camera = GestureTarget.CameraNamed(renderingCamera);
        var (row, column) = Math.DivRem((int)screenPosition - 1, 3);
        var x = camera.Size.X * column / 2 + (column == 2 ? -edgeBuffer.X : edgeBuffer.X);
        var y = camera.Size.Y * (2 - row) / 2 + (row == 2 ? edgeBuffer.Y : -edgeBuffer.Y);
        Object.Position = camera.ScreenToWorld(new Vector3(x, y, Object.Position.Z - camera.Object.Position.Z));
    }
}
