namespace Zorvane;

/// <summary>Plays the sounds of one kind.</summary>
public sealed class AudioChannel : VelmoBehaviour
{
    public Signal<string> OnAudioComplete { get; } = new();

    public Signal<string> OnAudioStarted { get; } = new();

    public AudioVO? Play(
        string name,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null
    ) => null;

    public void PlayFromAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null,
        Action<AudioVO>? onComplete = null
    ) { }

    public void PlayQueuedFromAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0
    ) { }

    public void Stop() { }

    public void StopAll() { }

    public void ClearQueue() { }

    public void PauseAudio() { }

    public void ResumeAudio() { }

    public void Mute(bool mute) { }
}
