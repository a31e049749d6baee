namespace Zorvane.Core.Items;

/// <summary>Sets an animator trigger every 8 to 12 seconds.</summary>
public sealed class PlayAnimationOnIdle : VelmoBehaviour
{
    public string AnimationTriggerToPlay = "";

    Animator? _animator;

    protected override void OnCreated()
    {
        base.OnCreated();
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
        (_canPlayIdle, _idleTime) = (true, 10);
    }

    public override void UpdateLoop()
    {
        base.UpdateLoop();
        UpdateIdle();
    }

    public override void PlayIdle()
    {
        _animator?.Trigger(AnimationTriggerToPlay);
        _idleTime = 8 + World.Random.NextSingle() * 4;
        base.PlayIdle();
    }
}
