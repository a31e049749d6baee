using System.Numerics;

namespace Zorvane;

/// <summary>One sound that a channel was asked for, from then until it has ended.</summary>
public sealed class AudioVO
{
    internal AudioVO(string name, float volume, bool loop, float delay, float pitch = 1, Action? onPlay = null)
    {
        (ClipName, Volume, Loop, Delay, Pitch) = (name, volume, loop, delay, pitch);
        if (onPlay is not null)
            OnPlayEvent.Add(onPlay);
    }

    public string ClipName { get; }

    /// <summary>Where the clip comes from, unless it is known from the start.</summary>
    public string? AssetBundle { get; init; }
    public string Variant { get; init; } = "";

    /// <summary>From 0 to 1.</summary>
    public float Volume { get; }

    /// <summary>Seconds in which it rises from silence.</summary>
    public float FadeTime { get; init; }

    /// <summary>Seconds until it begins. A negative one is how far into the clip to begin.</summary>
    public float Delay { get; }
    public float Pitch { get; }
    public bool Loop { get; }

    /// <summary>Raised once, when it has begun.</summary>
    public Signal OnPlayEvent { get; } = new();

    /// <summary>None before it begins, and once it has been stopped or another sound has taken its place.</summary>
    public AudioSource? Source { get; internal set; }

    /// <summary>An object that it moves along with.</summary>
    public SceneObject? WorldTransform { get; private set; }

    internal SoundClip? Clip { get; set; }

    /// <summary>Its whole course, from the request to the end.</summary>
    internal Routine? AudioTimer { get; set; }

    /// <summary>The channel's pause holds it.</summary>
    internal bool WasPlaying { get; set; }

    /// <summary>It stops when it has been faded out, unless somebody fades it in again before.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>Neither stopped nor over. While it is just being started, its course isn't known yet.</summary>
    internal bool IsLive => AudioTimer is null or { IsRunning: true };

    public void OnPlay(Action callback) => OnPlayEvent.Add(callback);

    public void SetInWorldSpace(Vector3 position) => Source?.Object.Position = position;

    public void SetInWorldSpace(SceneObject thing)
    {
        WorldTransform = thing;
        UpdateSource();
    }

    internal void UpdateSource()
    {
        if (WorldTransform.Exists())
            SetInWorldSpace(WorldTransform.Position);
    }
}
