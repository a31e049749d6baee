using System.IO.Compression;
using System.Text;
using Tones = Engine.Tests.TestSounds;

namespace Zorvane.Tests;

/// <summary>
/// A game whose sound clips are sine tones, each at its own pitch, so that a test can tell them apart in the mix.
/// </summary>
sealed class SoundStage : IDisposable
{
    /// <summary>The amplitude of a tone at full volume.</summary>
    public const double Loud = 0.5;

    static readonly Dictionary<string, (double Seconds, int Pitch)> _tones = new()
    {
        [Sounds.Click] = (0.1, 1000),
        [Sounds.swoosh] = (1.5, 400),
        [Sounds.swoosh_2] = (1.5, 600),
        [Sounds.mainMusicLoop] = (1, 300),
        [Sounds.musicSoft] = (1, 500),
        [Sounds.zv_sting1] = (1, 700),
        [Sounds.zv_sting2] = (1, 800),
        [Sounds.zv_sting3] = (1, 900),
    };

    readonly TemporaryFolder _shipped = new();

    public SoundStage()
    {
        Pack("resources", _tones.Select(tone => (SoundPaths.Paths[tone.Key], tone.Value.Seconds, tone.Value.Pitch)));
        TestPaths.LinkBakedFiles(_shipped.Path);
        World.Files = new GameFiles(_shipped.Path, Game.Data);
        World.Scenes.Add("Elsewhere", () => []);
        Services.Scene.PreviousScene = "Elsewhere";
        World.Sound.HasOutput = true;
        foreach (var channel in new[] { Sound.VOChannel, Sound.HelpVOChannel, Sound.SFXChannel, Sound.BGChannel })
        {
            channel.OnAudioStarted.Add(name => Events.Add($"{name} begins"));
            channel.OnAudioComplete.Add(name => Events.Add($"{name} ends"));
        }
    }

    public GameWorld Game { get; } = new();

    public World World => Game.World;

    public SoundManager Sound => Services.Sound;

    /// <summary>The start and completion events raised by all channels except the UI channel.</summary>
    public List<string> Events { get; } = [];

    /// <summary>Runs the game and returns the left channel of the mix for that time.</summary>
    public float[] Hear(double seconds)
    {
        var heard = new List<float>();
        for (var frames = (int)Math.Round(seconds * World.Time.FrameRate); frames > 0; frames--)
        {
            World.Step();
            heard.AddRange(World.Sound.RenderLeftChannel(1.0 / World.Time.FrameRate));
        }
        return [.. heard];
    }

    /// <summary>Runs the game and returns each audible tone's amplitude in hundredths, such as "swoosh 50".</summary>
    public string Loudness(double seconds)
    {
        var heard = Hear(seconds);
        return string.Join(
            ' ',
            _tones
                .Select(tone => (tone.Key, Level: (int)Math.Round(heard.AmplitudeAt(tone.Value.Pitch) * 100)))
                .Where(tone => tone.Level > 1)
                .Select(tone => $"{tone.Key} {tone.Level}")
        );
    }

    /// <summary>Adds a bundle of tones to the shipped files.</summary>
    public void Pack(string bundle, IEnumerable<(string Name, double Seconds, int Pitch)> tones)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_shipped[bundle])!);
        // This removes only the link to the baked bundle of that name.
        File.Delete(_shipped[bundle]);
        using var archive = ZipFile.Open(_shipped[bundle], ZipArchiveMode.Create);
        var assets = tones.Select(tone => new BundleAsset(tone.Name, "sound", "", tone.Name)).ToArray();
        Write(BundleIndex.File, Encoding.UTF8.GetBytes(Json.Write(new BundleIndex(assets))));
        foreach (var (name, seconds, pitch) in tones)
            Write(name, Tones.Wav(seconds, pitch, Loud));

        void Write(string name, byte[] bytes)
        {
            using var stream = archive.CreateEntry(name).Open();
            stream.Write(bytes);
        }
    }

    public void Dispose()
    {
        Game.Dispose();
        _shipped.Dispose();
    }
}
