/*
 * Builds the sounds of buttons, dragged tiles, popups and warnings, which are short struck notes
 * with quieter layers of taps, air or glass. Struck materials are played either by note name or by
 * a frequency in hertz. Bubble, Dull and Ring are small voices for pickups, refusals and the
 * alarm, whereas Rewind and Oops compose whole sounds. Rewind is the one loop here, so its length
 * has to stay a whole number of steps.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for buttons, tiles and popups: wooden sounds, with some glass for opening and success.</summary>
static class InterfaceSounds
{
    /// <summary>
    /// Times inside an entry depend on each other. SndButton4's clicks come 45, 35 and 28
    /// milliseconds apart, so they speed up towards the note at 0.13. LoopRun's seven notes start
    /// 0.07 seconds apart, the last at 0.42, and its whoosh of 0.57 seconds equals its swell (0.12
    /// + 0.2 + 0.25), so the air fades out under the last note.
    /// </summary>
    public static readonly Recipe[] All =
    [
        new(
            "SFX/UI/Click",
            Level.Touch,
            () => Percussion.Block.Play("G5", 0.55) + 0.3 * Tap() + 0.14 * Percussion.Glass.Play("D6", 0.3, 0.3)
        ),
        // Up to a dozen of these play within a second, when a race's stars reach the score.
        new("Pop", Level.Under, () => Bubble(330, 780)),
        new("SFX/General/SndButton1", Level.Touch, () => Percussion.Marimba.Play("D5", 0.5, 0.4) + 0.35 * Tap()),
        new("SFX/General/SndButton2", Level.Touch, () => Percussion.Marimba.Play("A4", 0.45, 0.4) + 0.35 * Tap(1800)),
        new(
            "SFX/General/SndButton3",
            Level.Touch,
            () => Arpeggio(Percussion.Tongue, 0.085, "D5 G5", 0.5, 0.6) + 0.4 * Tap()
        ),
        new(
            "SFX/General/SndButton4",
            Level.Touch,
            () => 0.5 * Ratchet([0, 0.045, 0.08, 0.108], 900) + Percussion.Tongue.Play("B5", 0.4, 0.5).At(0.13)
        ),
        new(
            "SFX/UI/UI_Tick",
            Level.Touch,
            () => 0.8 * Percussion.Block.Play("G5", 0.4) + Percussion.Marimba.Play("G5", 0.3, 0.45)
        ),
        new(
            "SFX/UI/UI_PickUp",
            Level.Touch,
            () =>
                0.7 * Bubble(300, 640)
                + 0.5 * Percussion.Block.Play(700, 0.5, 0.7)
                + 0.35 * Percussion.Tongue.Play("G5", 0.4, 0.35).At(0.035)
        ),
        new(
            "SFX/UI/UI_Drop",
            Level.Touch,
            () =>
                0.8 * Percussion.Plank.Play(290, 0.35, 0.7)
                + 0.5 * Percussion.Block.Play(560, 0.4, 0.7).At(0.016)
                + 0.6 * Percussion.Marimba.Play("G4", 0.3, 0.35)
        ),
        // It is also heard when something is put back on purpose, so it settles on one note and doesn't scold.
        new("SFX/UI/UI_Drop_Error", Level.Under, () => Dull("G4") + 0.45 * Dull("G4").At(0.11)),
        new(
            "SFX/UI/LoopRun",
            Level.Touch,
            () =>
                Arpeggio(Percussion.Tongue, 0.07, "G5 B5 D6 E6 D6 B5 G5", 0.35, 0.45)
                + 0.5 * Whoosh(Curve.Wobble(3.5, 0.5) * 1300, Curve.Swell(0.12, 0.2, 0.25), 0.57)
        ),
        new("SFX/UI/Rewind", Level.Under, Rewind, Loops: true),
        new(
            "SFX/UI/swipe_in",
            Level.Touch,
            () =>
                Whoosh(Curve.Slide(500, 2600, 0.2), Curve.Swell(0.05, 0.05, 0.14), 0.24, 11)
                + 0.1 * Percussion.Glass.Play("D6", 0.3, 0.4).At(0.1)
        ),
        new(
            "SFX/UI/swipe_out",
            Level.Touch,
            () =>
                Whoosh(Curve.Slide(2300, 480, 0.2), Curve.Swell(0.03, 0.02, 0.18), 0.23, 12)
                + 0.1 * Percussion.Glass.Play("G5", 0.2, 0.3)
        ),
        // It accompanies everything that a car collects.
        new(
            "SFX/UI/swoosh_03",
            Level.Touch,
            () => Whoosh(Curve.Through((0, 350), (0.12, 1100), (0.3, 400)), Curve.Swell(0.1, 0.02, 0.18), 0.3, 13, 2.2)
        ),
        new(
            "SFX/General/SndUIOpen1",
            Level.Touch,
            () =>
                Arpeggio(Percussion.Tongue, 0.06, "G4 D5 G5", 0.4, 0.7)
                + 0.35 * Whoosh(Curve.Slide(500, 1900, 0.2), Curve.Swell(0.08, 0.02, 0.15), 0.25, 14)
        ),
        new(
            "SFX/Driving/SndCarouselSelect1",
            Level.Play,
            () =>
                (
                    Arpeggio(Percussion.Marimba, 0.045, "G4 B4 D5 G5", 0.5, 0.8)
                    + 0.3 * Percussion.Chime.Play("G6", 0.3, 0.5).At(0.14)
                    + 0.4 * Tap()
                ).Reverb(0.08)
        ),
        new("SFX/General/SndError1", Level.Touch, () => Dull("D4") + 0.5 * Percussion.Plank.Play(190, 0.3)),
        new("SFX/General/SndError2", Level.Touch, () => Dull("B4") + Dull("A4").At(0.1) + Dull("E4").At(0.2)),
        new(
            "SFX/General/SndError3",
            Level.Touch,
            () => Boing(165, 0.45, 0.16, 9) + 0.4 * Percussion.Block.Play(420, 0.3)
        ),
        new("SFX/oops_01", Level.Play, () => Oops().Reverb(0.06, 0.3)),
        new(
            "SFX/General/SndAlarm1",
            Level.Play,
            () => (Ring("B5") + Ring("G5").At(0.17) + Ring("B5").At(0.34) + Ring("G5").At(0.51)).Reverb(0.06)
        ),
    ];

    /// <summary>
    /// The slide takes 0.06 of the 0.1 seconds, so the rise is over before the sound is. The weak
    /// second partial keeps it round.
    /// </summary>
    static Wave Bubble(double from, double to) =>
        Tone.Of(Curve.Slide(from, to, 0.06), 0.1, 1, 0.08).Envelope(Curve.Decay(0.1, 0.003));

    /// <summary>Returns a muted marimba note.</summary>
    static Wave Dull(string note) =>
        Percussion.Marimba.Play(note, 0.12, 0.22) + 0.25 * Percussion.Plank.Play(Note.Hertz(note) * 0.75, 0.1, 0.5);

    /// <summary>
    /// Chime and tin strike the same note, and the quieter tin only adds an edge.
    /// </summary>
    static Wave Ring(string note) => Percussion.Chime.Play(note, 0.45, 0.4) + 0.3 * Percussion.Tin.Play(note, 0.2, 0.3);

    /// <summary>Returns the loop of a tune that runs backwards at high speed.</summary>
    static Wave Rewind()
    {
        const double Step = 0.075;
        // The tune is reversed at the end, so it is heard as B5 D6 B5 E5 G5 D5 B4 G4.
        const string Notes = "G4 B4 D5 G5 E5 B5 D6 B5";
        // The 8 is the number of notes above and must change with them. The period is 0.6 seconds.
        var period = Step * 8;
        // The tune runs twice, so that the last notes of the first pass still ring into the
        // second, as they must in a loop.
        var tune = Arpeggio(Percussion.Tongue, Step, $"{Notes} {Notes}", 0.5, 0.3);
        // The wobble makes four whole swings per period, so its loudness is the same at both ends
        // of the loop.
        var tape = Noise.White(period * 2, 15, period).BandPass(1500, 1.5).Envelope(Curve.Wobble(4 / period, 0.6));
        // Reversing comes last: the notes ring forwards while the loop is made, and then each one
        // swells up to its strike instead of fading from it.
        return (tune + 0.12 * tape).Loop(period).Backwards();
    }

    /// <summary>
    /// Two sung syllables, the second at 0.22 seconds, after the first has ended at 0.17. The
    /// marimba's step is also 0.22, so B4 and G4 fall on the syllables; move one and the other must
    /// follow. The second syllable drops from 410 to 310 Hz, which gives the sigh.
    /// </summary>
    static Wave Oops() =>
        Formants
            .Sing(Curve.Slide(500, 470, 0.15), Curve.Slide(480, 620, 0.1), 1050, 0.17)
            .Envelope(Curve.Swell(0.03, 0.07, 0.07))
        + Formants
            .Sing(
                Curve.Through((0, 410), (0.1, 392), (0.34, 310)),
                Curve.Slide(620, 420, 0.3),
                Curve.Slide(1100, 850, 0.3),
                0.36
            )
            .Envelope(Curve.Swell(0.03, 0.12, 0.2))
            .At(0.22)
        + 0.12 * Arpeggio(Percussion.Marimba, 0.22, "B4 G4", 0.2, 0.4);
}
