using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>An item that goes to and fro between two places.</summary>
public abstract class BaseMoveablePlayStateItem : PlayStateItem
{
    /// <summary>Cells upwards.</summary>
    [LevelEditorVariable]
    public int MoveY = 1;

    /// <summary>Cells to the right.</summary>
    [LevelEditorVariable]
    public int MoveX;

    public float MoveSpeed = 0.2f;
    public float PauseTime = 0.3f;

    /// <summary>Where it will rest.</summary>
    public Vector3 TargetPosition => GetTargetPosition();

    protected virtual Vector3 GetTargetPosition() => Object.Position;
}
