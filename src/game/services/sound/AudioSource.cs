namespace Zorvane;

/// <summary>A voice of a channel, on an object of its own. It plays one sound at a time.</summary>
public sealed class AudioSource : Component
{
    public Voice Voice { get; private set; } = null!;

    /// <summary>The last sound that it was given, also when that is over; none after it was stopped.</summary>
    public AudioVO? Sound { get; internal set; }

    internal bool IsFree => Sound is not { IsLive: true };

    /// <summary>It can be heard, or could if its channel weren't paused.</summary>
    internal bool IsPlaying => Voice.IsPlaying || Sound is { WasPlaying: true };

    protected override void OnCreated() => Voice = World.Sound.AddVoice();

    protected override void OnDestroyed() => Voice.Destroy();
}
