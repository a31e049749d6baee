namespace Zorvane.Core.Items;

/// <summary>A decoration that answers when something is zapped.</summary>
public sealed class ZappableBackgroundItem : Component
{
    public string AnimationTriggerToPlay = "";

    Animator? _animtor;

    protected override void OnStarted()
    {
        _animtor = Object.Get<Animator>();
        // They go together with the section, so nobody has to stop listening.
        World.Find<Zapper>()?.OnZap.Add(Answer);
    }

    void Answer() => _animtor?.Trigger(AnimationTriggerToPlay);
}
