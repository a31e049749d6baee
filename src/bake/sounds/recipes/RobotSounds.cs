/*
 * Builds the robot's sounds as a table of recipes, each with a lambda that does the synthesis, so
 * filling the table renders nothing. Chirp is the basic voice; Beep adds glass to a Chirp that
 * starts and ends on one note, and most moving recipes mix chirps over Motor. A plus overlays
 * waves, and At delays one by a number of seconds, so the last At and its length decide how long a
 * recipe sounds.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for the guide robot: music-box chirps and a humming motor.</summary>
static class RobotSounds
{
    /// <summary>
    /// The last two recipes mirror each other: moving_05_a climbs from 260 to 880 Hz, moving_05_b
    /// falls from 820 to 270.
    /// </summary>
    public static readonly Recipe[] All =
    [
        new("SFX/ZVRobot/ZVRobot_07", Level.Play, () => Chirp("D5", "G5", 0.1) + Chirp("E5", "B5", 0.16).At(0.13)),
        new(
            "SFX/ZVRobot/ZVRobot_08",
            Level.Play,
            () => Chirp("B5", "E5", 0.11) + Chirp("D5", "D6", 0.13).At(0.14) + Chirp("B5", "B5", 0.1).At(0.28)
        ),
        new(
            "SFX/ZVRobot/ZVRobot_beeping_04",
            Level.Play,
            () => (Beep("G5") + Beep("G5").At(0.16) + Beep("D6").At(0.32)).Reverb(0.05)
        ),
        new(
            "SFX/ZVRobot/ZVRobot_moving_03",
            Level.Play,
            () =>
                (
                    0.7 * Motor(Curve.Through((0, 240), (0.25, 420), (0.5, 300), (0.8, 520)), 0.9)
                    + 0.5 * Arpeggio(Percussion.Tongue, 0.075, "G5 B5 D6 G6 D6 G6 B6", 0.4, 0.6)
                    + 0.5 * Chirp("G5", "D6", 0.2).At(0.6)
                ).Reverb(0.08)
        ),
        new(
            "SFX/ZVRobot/ZVRobot_moving_05",
            Level.Play,
            () => Motor(Curve.Through((0, 230), (0.2, 390), (0.5, 360), (0.7, 220)), 0.7)
        ),
        new(
            "SFX/ZVRobot/ZVRobot_moving_05_a",
            Level.Play,
            () =>
                Motor(Curve.Through((0, 260), (0.25, 330), (1.2, 880)), 1.2)
                + 0.5 * Whoosh(Curve.Slide(600, 2600, 1.1), Curve.Swell(0.3, 0.2, 0.7), 1.2, 121)
                + 0.4 * Chirp("E5", "B5", 0.14)
        ),
        new(
            "SFX/ZVRobot/ZVRobot_moving_05_b",
            Level.Play,
            () =>
                Motor(Curve.Through((0, 820), (0.85, 330), (1.1, 270)), 1.15)
                + 0.5 * Whoosh(Curve.Slide(2400, 600, 0.9), Curve.Swell(0.2, 0.2, 0.6), 1, 122)
                + 0.5 * Chirp("D5", "G5", 0.14).At(0.95)
        ),
    ];

    /// <summary>
    /// The filter follows the motor at three times its pitch, so 240 Hz is filtered around 720. The
    /// swell takes 0.03 s plus 95% of the length, which fits inside the wave only from 0.6 s
    /// upwards.
    /// </summary>
    static Wave Motor(Curve hertz, double seconds) =>
        (
            Tone.Reed(hertz * Curve.Wobble(9, 0.012), seconds, 1.4).BandPass(hertz * 3, 1.4)
            + 0.5 * Tone.Flute(hertz, seconds)
        )
            .LowPass(2600)
            .Envelope(Curve.Swell(0.03, seconds * 0.55, seconds * 0.4) * Curve.Wobble(24, 0.18));

    /// <summary>
    /// The tone runs 20% past the given seconds to leave room for the fade. For 0.1 the slide ends
    /// at 0.08, the swell at 0.118 and the wave at 0.12.
    /// </summary>
    static Wave Chirp(string from, string to, double seconds) =>
        Tone.Fm(
                Curve.Slide(Note.Hertz(from), Note.Hertz(to), seconds * 0.8) * Curve.Wobble(28, 0.01),
                2,
                0.7,
                seconds * 1.2
            )
            .Envelope(Curve.Swell(0.008, seconds * 0.6, seconds * 0.5))
            .LowPass(5000);

    static Wave Beep(string note) => Chirp(note, note, 0.09) + 0.5 * Percussion.Glass.Play(note, 0.4, 0.4);
}
