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

    /// <summary>Seconds that a move takes.</summary>
    public float MoveSpeed = 0.2f;

    /// <summary>Seconds between a tick and the move.</summary>
    public float PauseTime = 0.3f;

    protected Vector3 _startPosition;

    /// <summary>The other end of its way.</summary>
    protected Vector3 _targetPosition;

    protected override void OnCreated()
    {
        _startPosition = Object.Position;
        _targetPosition = _startPosition + Object.LocalScale * new Vector3(MoveX, MoveY, 0);
        base.OnCreated();
    }

    /// <summary>Where it will rest.</summary>
    public Vector3 TargetPosition => GetTargetPosition();

    protected virtual Vector3 GetTargetPosition() => Object.Position;

    public override void SetInActive()
    {
        Object.Position = _startPosition;
        base.SetInActive();
    }
}
