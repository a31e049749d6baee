/*
 * Records a played level and a race to files, one for each sound channel, with a table of the
 * clips' starts and ends. AssertClear then reads them back and checks that the voice stands out
 * from music and effects, and that its lines neither repeat at once nor follow too closely. The
 * recording has to be disposed before the files are read, so each test closes it in an inner
 * block.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Records a level and a race as a child would hear them, and checks that the guide can be followed.</summary>
public sealed class RecordedGameTests : IDisposable
{
    readonly TemporaryFolder _folder = new();

    [Fact]
    public void The_guide_can_be_followed_in_a_level()
    {
        using var screen = new GameScreen(4, Difficulty.Easy);
        using (new SoundRecording(screen.World.Sound, _folder.Path))
        {
            screen.Game.Seconds(60);
            screen.SolveLevel();
            screen.Game.Seconds(15);
        }
        AssertClear();
    }

    [Fact]
    public void The_guide_can_be_followed_in_a_race()
    {
        using var race = new RaceScreen();
        using (new SoundRecording(race.World.Sound, _folder.Path))
        {
            race.UntilDriving();
            race.DriveUntil<RacingCompleteOverlay>();
            race.Seconds(60);
        }
        AssertClear();
    }

    void AssertClear()
    {
        var (voice, music, effects) = (Powers("Voice Over"), Powers("Background Music"), Powers("SFX"));
        const double Audible = 1e-4;
        // Compares voice and background in each tenth of a second in which the voice has more than
        // -40 dB of power. The small constant prevents a division by zero where the background is
        // silent. The three files share one index, so they must cover the same time.
        var distances = voice
            .Select((power, i) => (power, rest: music[i] + effects[i] + 1e-9))
            .Where(static each => each.power > Audible)
            .Select(static each => 10 * Math.Log10(each.power / each.rest))
            .Order()
            .ToList();
        // The median is used, so a few loud effects don't decide the result.
        Assert.InRange(distances[distances.Count / 2], 12, 40);

        var lines = File.ReadLines(_folder["Sounds.tsv"]).Select(static line => line.Split('\t'));
        // Negative infinity makes the gap before the first line infinite, so that line passes.
        var (lastClip, lastEnd) = ("", double.NegativeInfinity);
        foreach (var line in lines.Where(static line => line[2] == "Voice Over"))
        {
            var (time, clip) = (double.Parse(line[0], CultureInfo.InvariantCulture), line[3]);
            if (line[1] == "starts")
            {
                Assert.NotEqual(lastClip, clip);
                Assert.True(time - lastEnd > 0.3, $"{clip} begins {time - lastEnd:0.00} s after {lastClip}");
                lastClip = clip;
            }
            else if (line[4] == line[5])
            {
                lastEnd = time;
            }
        }
    }

    /// <summary>Returns the average power of each tenth of a second of a recorded file.</summary>
    double[] Powers(string name)
    {
        const int Header = 44;
        var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(_folder[name + ".wav"]).AsSpan(Header));
        return
        [
            .. samples
                .ToArray()
                .Chunk(Mixer.SampleRate / 10 * 2)
                .Select(static part => part.Average(static value => value / 32768.0 * (value / 32768.0))),
        ];
    }

    public void Dispose() => _folder.Dispose();
}
