/*
 * Layers struck instruments into short rewards, from a single collected note to full fanfares. The
 * collect recipes share Collect and differ only in pitch, while RaceComplete and Celebrate are
 * passed as methods and run when their recipe is made. Reverb comes last in each, over the whole
 * mix, so the layers share one room.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>
/// Recipes for collecting and celebrating. The collect sounds climb a scale that fits all of the music.
/// </summary>
static class TreasureSounds
{
    /// <summary>
    /// The position in the string gives the file number: G5 becomes SndCollect1 and A6 SndCollect7.
    /// A note put in at the front would shift every later name.
    /// </summary>
    public static readonly Recipe[] All =
    [
        .. "G5 A5 B5 D6 E6 G6 A6"
            .Split(' ')
            .Select(
                (note, number) => new Recipe($"SFX/General/SndCollect{number + 1}", Level.Play, () => Collect(note))
            ),
        // A race has rows of stars, so theirs is lighter than the other collect sounds.
        new(
            "SndStar",
            Level.Under,
            () =>
                (Percussion.Glass.Play("D6", 0.25, 0.35) + 0.3 * Percussion.Tongue.Play("D7", 0.2, 0.3)).Reverb(
                    0.05,
                    0.3
                )
        )
        {
            Bundle = "bundles/shared",
        },
        new("SFX/Driving/SndRaceComplete", Level.Big, RaceComplete),
        new("SFX/General/CelebrateWithKick", Level.Big, Celebrate),
    ];

    /// <summary>Returns the note followed by a sparkle an octave higher.</summary>
    static Wave Collect(string note)
    {
        // Taken as a number because the layers are multiples of it. A5, 880 Hz, gets a marimba at
        // 440, a sparkle at 1760 after 0.065 s and a faint chime at 2640.
        var pitch = Note.Hertz(note);
        return (
            Percussion.Tongue.Play(pitch, 0.55, 0.8)
            + 0.35 * Percussion.Marimba.Play(pitch / 2, 0.4, 0.5)
            + 0.35 * Percussion.Glass.Play(pitch, 0.4, 0.7)
            + 0.5
                * (Percussion.Tongue.Play(pitch * 2, 0.4, 0.6) + 0.5 * Percussion.Glass.Play(pitch * 2, 0.4, 0.6)).At(
                    0.065
                )
            + 0.12 * Percussion.Chime.Play(pitch * 3, 0.4, 0.3).At(0.12)
        ).Reverb(0.09);
    }

    /// <summary>
    /// Nine quick chimes, the last at 8 * 0.045 = 0.36 s, and a rising run lead into the chord. The
    /// chord and the thump share the start 0.56, so they must move together to land as one hit.
    /// </summary>
    static Wave RaceComplete() =>
        (
            0.5
                * Wave.Sum(
                    Enumerable.Range(0, 9).Select(number => Percussion.Chime.Play("G6", 0.3, 0.25).At(number * 0.045))
                )
            + Arpeggio(Percussion.Marimba, 0.07, "D5 E5 G5 A5 B5 D6", 0.6).At(0.12)
            + Wave.Sum(
                    "G4 D5 G5 B5 G6"
                        .Split(' ')
                        .Select(note =>
                            0.8 * Percussion.Marimba.Play(note, 0.6, 1.3) + 0.25 * Percussion.Chime.Play(note, 0.3, 0.6)
                        )
                )
                .At(0.56)
            + 1.2 * Thump(75, 0.3).At(0.56)
        ).Reverb(0.12, 0.9);

    /// <summary>
    /// The chord, thump and noise burst all start at 0.3, just after the three-note run, and the
    /// debris follows at 0.36 so that it doesn't blur the hit.
    /// </summary>
    static Wave Celebrate() =>
        (
            Arpeggio(Percussion.Marimba, 0.09, "D5 G5 B5", 0.6, 0.6)
            + Wave.Sum(
                    "G4 G5 B5 D6"
                        .Split(' ')
                        .Select(note => Percussion.Marimba.Play(note, 0.6, 1.2) + 0.2 * Percussion.Tongue.Play(note))
                )
                .At(0.3)
            + 1.4 * Thump(70, 0.25).At(0.3)
            + 0.5 * Noise.White(0.2, 21).BandPass(5000, 0.8).Envelope(Curve.Decay(0.2)).At(0.3)
            + 0.3 * Debris(Percussion.Chime, 12, 1500, 4200, 0.6, 4).At(0.36)
        ).Reverb(0.1, 0.7);
}
