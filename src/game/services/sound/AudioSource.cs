namespace Zorvane;

/// <summary>One of a channel's mixer voices, on its own scene object. Plays one sound at a time.</summary>
public sealed class AudioSource : Component
{
    public Voice Voice { get; private set; } = null!;

    /// <summary>The source's latest sound, even if it has finished. Null after the source is stopped.</summary>
    public AudioVO? Sound { get; internal set; }

    internal bool IsFree => Sound is not { IsActive: true };

    /// <summary>True while the source is playing, or is paused by its channel.</summary>
    internal bool IsPlaying => Voice.IsPlaying || Sound is { WasPlaying: true };

    protected override void OnCreated() => Voice = World.Sound.AddVoice();

    protected override void OnDestroyed() => Voice.Destroy();
}
