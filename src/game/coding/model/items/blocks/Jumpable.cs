namespace Zorvane.Core.Items;

/// <summary>An obstacle that repeatedly jumps up and down in its column.</summary>
public sealed partial class Jumpable : PlayStateItem
{
    /// <summary>Height of a jump, in cells.</summary>
    [LevelEditorVariable]
    public int JumpHeight = 1;

    /// <summary>Seconds between the starts of two jumps; 0 disables jumping.</summary>
    [LevelEditorVariable]
    public float JumpRate = 1;

    /// <summary>Duration of a jump, up and down, in seconds.</summary>
    [LevelEditorVariable]
    public float JumpSpeed = 1;

    /// <summary>Seconds since the last jump started.</summary>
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

    public override void Stop()
    {
        World.Tweens.Stop(Object);
        Enabled = false;
    }

    public override void Reset()
    {
        _time = JumpRate;
        World.Tweens.Stop(Object);
        Object.Position = Object.Position with { Y = _startY };
    }
}
