using System.Numerics;

namespace Zorvane;

/// <summary>Rotates its object in proportion to the distance it moves, like a wheel.</summary>
public sealed class RotateWithParentMovement : Component
{
    public bool RotateXAxis;
    public bool RotateYAxis;
    public bool RotateZAxis;

    /// <summary>Degrees of rotation per world unit moved.</summary>
    public float RotationAmount;

    Vector3 _prevPosition;

    protected override void OnCreated() => _prevPosition = Object.Position;

    protected override void OnFrame()
    {
        var axes = new Vector3(RotateXAxis ? 1 : 0, RotateYAxis ? 1 : 0, RotateZAxis ? 1 : 0);
        Object.LocalAngles += axes * Vector3.Distance(Object.Position, _prevPosition) * RotationAmount;
        _prevPosition = Object.Position;
    }
}
