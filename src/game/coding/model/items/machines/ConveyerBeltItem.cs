namespace Zorvane.Core.Items;

/// <summary>A conveyor belt whose speed is set by the building machine on it.</summary>
public sealed class ConveyerBeltItem : VelmoBehaviour
{
    /// <summary>Name of the animator parameter that controls the clips' speed.</summary>
    const string PARAM_SPEED = "Speed";

    List<Animator>? _anims;
    Tween? _speedTween;

    /// <summary>The belt's speed, from 0 (stopped) to 1.</summary>
    float _speed;

    protected override void OnCreated()
    {
        base.OnCreated();
        Reset();
    }

    public void Reset() => SetSpeed(0);

    public void SetSpeed(float speed)
    {
        _speedTween?.Stop();
        Apply(speed);
    }

    public void TweenSpeed(float speed, float time, float delay)
    {
        _speedTween?.Stop();
        _speedTween = World.Tweens.Start(
            this,
            static belt => belt._speed,
            static (belt, value) => belt.Apply(value),
            speed,
            new Motion(time) { Delay = delay }
        );
    }

    void Apply(float speed)
    {
        _speed = speed;
        _anims ??= Object.GetAllInChildren<Animator>(includeInactive: true);
        foreach (var animator in _anims)
            animator.Set(PARAM_SPEED, speed);
    }
}
