namespace Zorvane;

/// <summary>Passes the path of an effect below the display's object.</summary>
public sealed class VFXAnimationEvent : Signal<string>;

/// <summary>Receives the events in the clips of a <see cref="BuildableActorDisplay"/>'s model.</summary>
public sealed class BuildableActorAnimationEventHandler : Component
{
    public VFXAnimationEvent VFXTriggered { get; } = new();
    public Signal ResetAfterFailEvent { get; } = new();

    public void VFXAnimation(string vfx) => VFXTriggered.Raise(vfx);

    public void ResetAfterFail() => ResetAfterFailEvent.Raise();

    public void PlaySFX(string sfx) => Services.Sound.SFXChannel.Play(sfx);
}
