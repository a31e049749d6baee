using System.Numerics;

namespace Zorvane;

/// <summary>One request to play a sound on a channel, and its playback state.</summary>
public sealed class AudioVO
{
    /// <param name="delay">
    /// The seconds before the sound starts. A negative value starts it at once, that far into the clip.
    /// </param>
    internal AudioVO(string name, float volume, bool loop, float delay, float pitch = 1, Action? onPlay = null)
    {
        (ClipName, Volume, Loop, Pitch) = (name, volume, loop, pitch);
        (Delay, From) = (Math.Max(0, delay), Math.Max(0, -delay));
        if (onPlay is not null)
            OnPlayEvent.Add(onPlay);
    }

    public string ClipName { get; }

    /// <summary>The bundle to load the clip from, or null if the clip was supplied with the request.</summary>
    public string? AssetBundle { get; init; }
    public string Variant { get; init; } = "";

    /// <summary>The sound's volume, from 0 to 1.</summary>
    public float Volume { get; }

    /// <summary>Seconds over which the sound fades in from silence.</summary>
    public float FadeTime { get; init; }

    /// <summary>Seconds before the sound starts.</summary>
    public float Delay { get; }

    /// <summary>The seconds into the clip at which the sound starts.</summary>
    internal double From { get; set; }
    public float Pitch { get; }
    public bool Loop { get; }

    /// <summary>Raised once, shortly after the sound has started.</summary>
    public Signal OnPlayEvent { get; } = new();

    /// <summary>The source that holds the sound. Null before the start, and once stopped or replaced.</summary>
    public AudioSource? Source { get; internal set; }

    /// <summary>The object whose position the sound's source follows, if any.</summary>
    public SceneObject? WorldTransform { get; private set; }

    internal SoundClip? Clip { get; set; }

    /// <summary>The routine that runs the sound from request to end.</summary>
    internal Routine? AudioTimer { get; set; }

    /// <summary>True while the sound is paused by <see cref="AudioChannel.PauseAudio"/>.</summary>
    internal bool WasPlaying { get; set; }

    /// <summary>True if the sound stops when its fade ends. Fading it in again clears the flag.</summary>
    internal bool StopsAfterFade { get; set; }

    /// <summary>
    /// True until the sound is stopped or finishes. <see cref="AudioTimer"/> is still null during the routine's first
    /// step, which counts as active.
    /// </summary>
    internal bool IsActive => AudioTimer is null or { IsRunning: true };

    public override string ToString() =>
        string.Create(
            GameCulture.Culture,
            $"ClipName: {ClipName}, Volume: {Volume}, Delay: {Delay}, FadeTime: {FadeTime}, Loop: {Loop}, Available: {!IsActive}"
        );

    public void OnPlay(Action callback) => OnPlayEvent.Add(callback);

    public void SetInWorldSpace(Vector3 position) => Source?.Object.Position = position;

    public void SetInWorldSpace(SceneObject target)
    {
        WorldTransform = target;
        UpdateSource();
    }

    internal void UpdateSource()
    {
        if (WorldTransform.Exists())
            SetInWorldSpace(WorldTransform.Position);
    }
}
