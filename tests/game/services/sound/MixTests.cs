/*
 * Plays the shipped music and a voice line in a running game and compares their levels in
 * decibels. Hear steps the game and renders the mix in turn, so game and sound advance together.
 */
namespace Zorvane.Tests;

/// <summary>Measures the mix of the shipped music and voice lines.</summary>
public sealed class MixTests : IDisposable
{
    readonly GameWorld _game = new();

    public MixTests() => _game.World.Sound.HasOutput = true;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_track_is_equally_loud_and_lets_the_guide_be_understood()
    {
        Services.Sound.PlayJingle(Sounds.zv_sting1);
        var levels = new Dictionary<string, double>();
        foreach (var track in new[] { Sounds.mainMusicLoop, Sounds.musicSoft, Sounds.GameplayGeneric })
        {
            Services.Sound.PlayMusic(track, fadeSeconds: 1);
            // Skips the fade-in of one second, which would lower the track's average.
            Hear(2);
            levels.Add(track, Hear(8));
        }
        Assert.True(levels.Values.Max() - levels.Values.Min() < 4, string.Join(" ", levels));

        var (music, voice) = (Services.Sound.BGChannel, Services.Sound.VOChannel);
        VoiceOver.Say("HelpVehicles_2");
        Hear(0.5);
        var both = Hear(1.5);
        music.Mute(true);
        var speech = Hear(1.5);
        // Adding the music changes the level by at most 2 dB, so the voice dominates the mix.
        Assert.InRange(both - speech, -2, 2);
        Assert.InRange(speech - levels.Values.Max(), 4, 12);
        // The line must outlast the 3.5 s since its start, or the last measurement would include
        // silence.
        Assert.True(voice.IsPlaying("HelpVehicles_2"));
    }

    /// <summary>Runs the game and returns the average level of the mix in decibels.</summary>
    double Hear(double seconds)
    {
        var power = 0.0;
        var frames = (int)(seconds * _game.World.Time.FrameRate);
        for (var i = 0; i < frames; i++)
        {
            _game.Frames(1);
            power += _game.World.Sound.RenderLeftChannel(1.0 / 60).Average(static value => value * value);
        }
        // The values are squared amplitudes, hence the factor 10 and not 20.
        return 10 * Math.Log10(power / frames);
    }
}
