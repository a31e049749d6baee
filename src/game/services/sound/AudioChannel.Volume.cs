namespace Zorvane;

// Fades, volume, muting and pausing.
public sealed partial class AudioChannel
{
    /// <summary>The level of a silent channel, in decibels.</summary>
    public const float LOWEST_VOLUME = MixerGroup.Silence;
    public const float HIGHEST_VOLUME = 0;

    bool _muted;

    /// <summary>
    /// Fades the named sound up to <paramref name="volume"/>. Starts it from silence unless a source is already playing
    /// it, in which case a fade-out in progress is cancelled. See also <see cref="ResumesLoops"/>.
    /// </summary>
    public void FadeInAndPlay(string name, float fadeTime, float volume = 1, bool loop = false, float delay = 0)
    {
        if (PlayingSource(name) is not { } source)
        {
            var sound = new AudioVO(name, volume, loop, delay) { FadeTime = fadeTime };
            if (loop && delay == 0)
                sound.From = _stoppedAt.GetValueOrDefault(name);
            if (FindClip(sound))
                StartSound(sound);
            return;
        }
        source.Sound!.StopsAfterFade = false;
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

    /// <summary>Fades the first sound that is playing.</summary>
    public void FadeOut(float fadeTime, float volume = 0, float delay = 0)
    {
        var first = _audioSources.Select(static source => source.Sound).OfType<AudioVO>().FirstOrDefault();
        FadeAll(sound => sound == first, fadeTime, volume, delay);
    }

    public void FadeOutExcept(string name, float fadeTime, float volume = 0, float delay = 0) =>
        FadeAll(sound => sound.ClipName != name, fadeTime, volume, delay);

    /// <summary>Fades out and stops the matching sounds. Any that wait to start are cancelled at once.</summary>
    void FadeAndStop(Predicate<AudioVO> filter, float seconds, float volume, float delay)
    {
        CancelWaiting(filter);
        FadeAll(filter, seconds, volume, delay, stop: true);
    }

    void FadeAll(Predicate<AudioVO> filter, float seconds, float volume, float delay, bool stop = false)
    {
        foreach (var source in _audioSources)
        {
            if (source.Sound is not { } sound || !filter(sound))
                continue;
            sound.StopsAfterFade |= stop;
            Fade(source, volume, seconds, delay);
        }
    }

    /// <summary>Tweens a source's volume, replacing any fade in progress.</summary>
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
                    if (source.Sound is { StopsAfterFade: true })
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

    /// <summary>Resumes the sounds that <see cref="PauseAudio"/> paused.</summary>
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

    /// <summary>Sets the volume of the channel's mixer group, which another channel may share.</summary>
    /// <param name="volume">From 0 to 1, linear in decibels: 0.5 is -40 dB.</param>
    /// <param name="seconds">The fade's duration in real time, so it also runs while the game is paused.</param>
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

    /// <summary>Returns the level of the channel's mixer group, in decibels.</summary>
    public float GetVolume() => _audioMixer.Level;
}
