namespace Tarnwick;

/// <summary>The game's five channels of sound.</summary>
public sealed class SoundManager : AbstractService
{
    public AudioChannel VOChannel { get; private set; } = null!;
    public AudioChannel HelpVOChannel { get; private set; } = null!;
    public AudioChannel SFXChannel { get; private set; } = null!;
    public AudioChannel UIChannel { get; private set; } = null!;
    public AudioChannel BGChannel { get; private set; } = null!;

    public bool VoiceIsPlaying => false;

    public override void Setup()
    {
        VOChannel = Object.Add<AudioChannel>();
        HelpVOChannel = Object.Add<AudioChannel>();
        SFXChannel = Object.Add<AudioChannel>();
        UIChannel = Object.Add<AudioChannel>();
        BGChannel = Object.Add<AudioChannel>();
    }
}
