namespace Zorvane.Core.Items;

/// <summary>A decoration that plays an animation when the section's first <see cref="Zapper"/> fires.</summary>
public sealed class ZappableBackgroundItem : Component
{
    public string AnimationTriggerToPlay = "";

    Animator? _animtor;

    protected override void OnStarted()
    {
        _animtor = Object.Get<Animator>();
        // No need to unsubscribe: both objects are destroyed with the section.
        World.Find<Zapper>()?.OnZap.Add(HandleZap);
    }

    void HandleZap() => _animtor?.Trigger(AnimationTriggerToPlay);
}
