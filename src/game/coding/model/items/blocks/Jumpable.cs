namespace Zorvane.Core.Items;

/// <summary>Hops up and down on the spot, in the way of whoever comes by.</summary>
public sealed partial class Jumpable : PlayStateItem
{
    /// <summary>Cells.</summary>
    [LevelEditorVariable]
    public int JumpHeight = 1;

    /// <summary>Seconds from one jump to the next; at 0 it stays on the ground.</summary>
    [LevelEditorVariable]
    public float JumpRate = 1;

    /// <summary>Seconds that a jump takes, up and down.</summary>
    [LevelEditorVariable]
    public float JumpSpeed = 1;

    /// <summary>Since the last jump.</summary>
    double _time;
    float _startY;

    protected override void OnCreated()
    {
        _time = JumpRate;
        _startY = Object.Position.Y;
        base.OnCreated();
    }

    public override void UpdateLoop()
    {
        if (JumpRate <= 0)
            return;
        if (_time > JumpRate + Clock.Tolerance)
        {
            _time -= JumpRate;
            Jump();
        }
        _time += World.Time.FrameTime;
    }

    void Jump()
    {
        var half = JumpSpeed / 2;
        Object.MoveYTo(Object.Position.Y + Object.LocalScale.Y * JumpHeight, new Motion(half, Ease.OutQuad));
        Object.MoveYTo(_startY, new Motion(half, Ease.InQuad) { Delay = half });
    }

    public override void Reset()
    {
        _time = JumpRate;
        World.Tweens.Stop(Object);
        Object.Position = Object.Position with { Y = _startY };
    }
}
