namespace Zorvane.Core.Items;

/// <summary>A belt that runs as fast as the building machine on it tells it to.</summary>
public sealed class ConveyerBeltItem : VelmoBehaviour
{
    /// <summary>The number that the animators' clips follow.</summary>
    const string PARAM_SPEED = "Speed";

    List<Animator>? _anims;
    Tween? _speedTween;

    /// <summary>From 0, standing, to 1.</summary>
    float _speed;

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
        _anims ??= Object.GetAllBelow<Animator>(inactiveToo: true);
        foreach (var animator in _anims)
            animator.Set(PARAM_SPEED, speed);
    }
}
