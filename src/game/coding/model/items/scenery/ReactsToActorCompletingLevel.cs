namespace Zorvane.Core.Items;

/// <summary>Scenery that plays an animation when the hero reaches the exit.</summary>
public sealed class ReactsToActorCompletingLevel : PlayStateItem
{
    const string IdleTrigger = "Idle";

    public string AnimationTriggerToPlay = "";

    Animator? _animator;

    protected override void OnCreated()
    {
        base.OnCreated();
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
        World.Find<GameEngine>()?.GameCelebrate.Add(ActorCompleted);
    }

    void ActorCompleted() => _animator?.Trigger(AnimationTriggerToPlay);

    public override void Reset()
    {
        base.Reset();
        _animator?.Trigger(IdleTrigger);
    }
}
