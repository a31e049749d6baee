namespace Tarnwick;

/// <summary>The service that owns the five channels through which all of the game's sounds are played.</summary>
public sealed class SoundManager : AbstractService
{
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
        VOChannel = Add("VO GROUP", voices, new AudioChannel { IsVoice = true });
        HelpVOChannel = Add("HELP VO GROUP", voices, new AudioChannel());
        SFXChannel = Add("SFX GROUP", effects, new AudioChannel { AmountOfSources = 15 });
        UIChannel = Add("UI GROUP", effects, new AudioChannel { AmountOfSources = 15 });
        BGChannel = Add("BG GROUP", music, new AudioChannel { AmountOfSources = 2 });
    }

    AudioChannel Add(string name, MixerGroup group, AudioChannel channel)
    {
        Object.Add(new SceneObject(name) { channel });
        channel.Setup(group);
        return channel;
    }

    public bool SfxIsPlaying(string name) => SFXChannel.IsPlaying(name);

    /// <summary>Keeps the name of a music track for a later scene. It doesn't play the track.</summary>
    public void SetPersistentBackgroundMusic(string? name) => _bgMusic = name;

    public string? GetPersistentBackgroundMusic() => _bgMusic;
}
