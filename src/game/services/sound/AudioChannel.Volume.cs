namespace Zorvane;

// How loud the channel and its sounds are, and its pause.
public sealed partial class AudioChannel
{
    /// <summary>Of the channel, in decibels.</summary>
    public const float LOWEST_VOLUME = MixerGroup.Silence;
    public const float HIGHEST_VOLUME = 0;

    bool _muted;

    /// <summary>Begins a sound silently, unless it is on already, and makes it louder up to this volume.</summary>
    public void FadeInAndPlay(string name, float fadeTime, float volume = 1, bool loop = false, float delay = 0)
    {
        if (PlayingSource(name) is not { } source)
        {
            var sound = new AudioVO(name, volume, loop, delay) { FadeTime = fadeTime };
            if (FindClip(sound))
                Begin(sound);
            return;
        }
        source.Sound!.IsLeaving = false;
        World.Tweens.Stop(source.Voice);
        if (volume > source.Voice.Volume)
            Fade(source, volume, fadeTime, delay);
    }

    public void FadeOutAndStop(string name, float fadeTime, float volume = 0, float delay = 0) =>
        FadeAndStop(sound => sound.ClipName == name, fadeTime, volume, delay);

    public void FadeOutAndStop(float fadeTime, float volume = 0, float delay = 0) =>
        FadeAndStop(static _ => true, fadeTime, volume, delay);

    public void FadeOutAndStopExcept(string clipToKeep, float fadeTime, float volume = 0, float delay = 0) =>
        FadeAndStop(sound => sound.ClipName != clipToKeep, fadeTime, volume, delay);

    public void FadeOut(string name, float fadeTime, float volume = 0, float delay = 0) =>
        FadeAll(sound => sound.ClipName == name, fadeTime, volume, delay);

    public void FadeOutExcept(string name, float fadeTime, float volume = 0, float delay = 0) =>
        FadeAll(sound => sound.ClipName != name, fadeTime, volume, delay);

    void FadeAndStop(Predicate<AudioVO> filter, float seconds, float volume, float delay)
    {
        CancelWaiting(filter);
        FadeAll(filter, seconds, volume, delay, stop: true);
    }

    void FadeAll(Predicate<AudioVO> which, float seconds, float volume, float delay, bool stop = false)
    {
        foreach (var source in _audioSources)
        {
            if (source.Sound is not { } sound || !which(sound))
                continue;
            sound.IsLeaving |= stop;
            Fade(source, volume, seconds, delay);
        }
    }

    /// <summary>The latest fade decides.</summary>
    void Fade(AudioSource source, float volume, float seconds, float delay)
    {
        World.Tweens.Stop(source.Voice);
        World.Tweens.Start(
            source.Voice,
            static voice => voice.Volume,
            static (voice, value) => voice.Volume = value,
            volume,
            new Motion(seconds, Ease.Linear)
            {
                Delay = delay,
                Done = () =>
                {
                    if (source.Sound is { IsLeaving: true })
                        Stop(source);
                },
            }
        );
    }

    public void Mute(bool mute)
    {
        _muted = mute;
        foreach (var source in _audioSources)
            source.Voice.Mute = mute;
    }

    public bool IsMuted() => _muted;

    public void PauseAudio()
    {
        foreach (var source in _audioSources)
        {
            if (!source.Voice.IsPlaying)
                continue;
            source.Voice.Pause();
            source.Sound!.WasPlaying = true;
        }
    }

    /// <summary>What the pause has stopped goes on where it was.</summary>
    public void ResumeAudio()
    {
        foreach (var source in _audioSources)
        {
            if (source.Sound is not { WasPlaying: true } sound)
                continue;
            sound.WasPlaying = false;
            source.Voice.Play();
        }
    }

    /// <summary>Of the whole group, which two channels can share.</summary>
    /// <param name="volume">From 0 to 1; half as much is 40 decibels less.</param>
    /// <param name="seconds">In which it gets there, also while the game is paused.</param>
    public void SetVolume(float volume, float seconds = 0)
    {
        World.Tweens.Stop(_audioMixer);
        World.Tweens.Start(
            _audioMixer,
            static group => group.Level,
            static (group, value) => group.Level = value,
            float.Lerp(LOWEST_VOLUME, HIGHEST_VOLUME, Math.Clamp(volume, 0, 1)),
            new Motion(seconds, Ease.Linear) { RealTime = true },
            owner: this
        );
    }

    public void SetVolume(string name, float volume)
    {
        foreach (var source in SourcesOf(name))
            source.Voice.Volume = volume;
    }

    /// <summary>Of the whole group, in decibels.</summary>
    public float GetVolume() => _audioMixer.Level;
}
