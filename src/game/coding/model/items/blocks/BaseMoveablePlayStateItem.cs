using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>An item that moves back and forth between two positions.</summary>
public abstract class BaseMoveablePlayStateItem : PlayStateItem
{
    /// <summary>Vertical distance to move, in cells; positive is up.</summary>
    [LevelEditorVariable]
    public int MoveY = 1;

    /// <summary>Horizontal distance to move, in cells; positive is right.</summary>
    [LevelEditorVariable]
    public int MoveX;

    /// <summary>Duration of one move, in seconds.</summary>
    public float MoveSpeed = 0.2f;

    /// <summary>Seconds between a tick and the start of the move.</summary>
    public float PauseTime = 0.3f;

    protected Vector3 _startPosition;

    /// <summary>World position of the far end of the item's path.</summary>
    protected Vector3 _targetPosition;

    protected override void OnCreated()
    {
        _startPosition = Object.Position;
        _targetPosition = _startPosition + Object.LocalScale * new Vector3(MoveX, MoveY, 0);
        base.OnCreated();
    }

    /// <summary>The world position at which the item will next come to rest.</summary>
    public Vector3 TargetPosition => GetTargetPosition();

    protected virtual Vector3 GetTargetPosition() => Object.Position;

    public override void SetInActive()
    {
        Object.Position = _startPosition;
        base.SetInActive();
    }
}
