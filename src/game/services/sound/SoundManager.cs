namespace Tarnwick;

/// <summary>The service that owns the five channels through which all of the game's sounds are played.</summary>
public sealed class SoundManager : AbstractService
{
    /// <summary>
    /// The volume of <see cref="BGChannel"/> for all looping tracks, which are rendered to sound alike at it.
    /// </summary>
    public const float MusicVolume = 0.8f;

    /// <summary>
    /// The decibels by which music and effects are turned down while the guide speaks, so that small children can tell
    /// his words from everything else.
    /// </summary>
    const float DuckingUnderVoice = 13;

    string? _bgMusic;

    public AudioChannel VOChannel { get; private set; } = null!;

    /// <summary>The voice-over channel of the help popup, which speaks while the game is paused.</summary>
    public AudioChannel HelpVOChannel { get; private set; } = null!;
    public AudioChannel SFXChannel { get; private set; } = null!;
    public AudioChannel UIChannel { get; private set; } = null!;
    public AudioChannel BGChannel { get; private set; } = null!;

    /// <summary>True while a line on <see cref="VOChannel"/> is playing or waiting to start.</summary>
    public bool VoiceIsPlaying => VOChannel.HasWaitingSound || VOChannel.GetNextAvailableAudioSource().Voice.IsPlaying;

    public override void Setup()
    {
        var voices = World.Sound.AddGroup("Master/Voice Over", "voVolume");
        var effects = World.Sound.AddGroup("Master/SFX", "sfxVolume");
        var music = World.Sound.AddGroup("Master/Background Music", "bgVolume");
        World.Sound.Duck(music, under: voices, by: DuckingUnderVoice);
        World.Sound.Duck(effects, under: voices, by: DuckingUnderVoice);
        VOChannel = Add("VO GROUP", voices, new AudioChannel { IsVoice = true });
        HelpVOChannel = Add("HELP VO GROUP", voices, new AudioChannel());
        SFXChannel = Add("SFX GROUP", effects, new AudioChannel { AmountOfSources = 15 });
        UIChannel = Add("UI GROUP", effects, new AudioChannel { AmountOfSources = 15 });
        BGChannel = Add("BG GROUP", music, new AudioChannel { AmountOfSources = 2, ResumesLoops = true });
    }

    AudioChannel Add(string name, MixerGroup group, AudioChannel channel)
    {
        Object.Add(new SceneObject(name) { channel });
        channel.Setup(group);
        return channel;
    }

    /// <summary>Fades over from any other music to a looping track. If that is playing already, it goes on.</summary>
    public void PlayMusic(string name, float fadeSeconds)
    {
        BGChannel.SetVolume(MusicVolume, seconds: 1);
        BGChannel.FadeOutAndStopExcept(name, fadeSeconds);
        // This also rescues a track that is still fading out.
        BGChannel.FadeInAndPlay(name, fadeSeconds, loop: true);
    }

    /// <summary>Plays a short piece in place of the music, and louder.</summary>
    /// <param name="delay">Seconds of silence before it.</param>
    public void PlayJingle(string name, float delay = 0)
    {
        BGChannel.StopAll();
        BGChannel.SetVolume(1);
        BGChannel.Play(name, delay: delay);
    }

    public bool SfxIsPlaying(string name) => SFXChannel.IsPlaying(name);

    /// <summary>Keeps the name of a music track for a later scene. It doesn't play the track.</summary>
    public void SetPersistentBackgroundMusic(string? name) => _bgMusic = name;

    public string? GetPersistentBackgroundMusic() => _bgMusic;
}
