using static Bake.Sounds.Gestures;

namespace Bake.Sounds;

/// <summary>Stars, emblems and other joys. What is collected climbs a scale that fits into all of the music.</summary>
static class TreasureSounds
{
    public static readonly Recipe[] All =
    [
        .. "G5 A5 B5 D6 E6 G6 A6"
            .Split(' ')
            .Select(
                (note, number) => new Recipe($"SFX/General/SndCollect{number + 1}", Level.Play, () => Collect(note))
            ),
        new("SFX/Driving/SndRaceComplete", Level.Big, RaceComplete),
        new("SFX/General/CelebrateWithKick", Level.Big, Celebrate),
    ];

    /// <summary>The note, and a glint of it an octave above.</summary>
    static Wave Collect(string note)
    {
        var pitch = Note.Hertz(note);
        return (
            Struck.Tongue.Play(pitch, 0.55, 0.8)
            + 0.35 * Struck.Marimba.Play(pitch / 2, 0.4, 0.5)
            + 0.35 * Struck.Glass.Play(pitch, 0.4, 0.7)
            + 0.5 * (Struck.Tongue.Play(pitch * 2, 0.4, 0.6) + 0.5 * Struck.Glass.Play(pitch * 2, 0.4, 0.6)).At(0.065)
            + 0.12 * Struck.Chime.Play(pitch * 3, 0.4, 0.3).At(0.12)
        ).Room(0.09);
    }

    static Wave RaceComplete() =>
        (
            0.5
                * Wave.Sum(
                    Enumerable.Range(0, 9).Select(number => Struck.Chime.Play("G6", 0.3, 0.25).At(number * 0.045))
                )
            + Run(Struck.Marimba, 0.07, "D5 E5 G5 A5 B5 D6", 0.6).At(0.12)
            + Wave.Sum(
                    "G4 D5 G5 B5 G6"
                        .Split(' ')
                        .Select(note =>
                            0.8 * Struck.Marimba.Play(note, 0.6, 1.3) + 0.25 * Struck.Chime.Play(note, 0.3, 0.6)
                        )
                )
                .At(0.56)
            + 1.2 * Thump(75, 0.3).At(0.56)
        ).Room(0.12, 0.9);

    static Wave Celebrate() =>
        (
            Run(Struck.Marimba, 0.09, "D5 G5 B5", 0.6, 0.6)
            + Wave.Sum(
                    "G4 G5 B5 D6"
                        .Split(' ')
                        .Select(note => Struck.Marimba.Play(note, 0.6, 1.2) + 0.2 * Struck.Tongue.Play(note))
                )
                .At(0.3)
            + 1.4 * Thump(70, 0.25).At(0.3)
            + 0.5 * Noise.Hiss(0.2, 21).Band(5000, 0.8).Shape(Curve.Ring(0.2)).At(0.3)
            + 0.3 * Pieces(Struck.Chime, 12, 1500, 4200, 0.6, 4).At(0.36)
        ).Room(0.1, 0.7);
}
