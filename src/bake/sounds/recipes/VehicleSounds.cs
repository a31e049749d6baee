/*
 * Gives each vehicle a one-shot rev, an engine loop and a skid loop. Revs come from Putter or
 * Whirr, whose pitch rises with time. Loops are mostly rendered for two periods and then passed
 * through Loop(Period), so each wobble, beat and tone must fit a whole number of times into Period
 * or the seam is heard. That is why Squeal rounds its note: E5 becomes 659 Hz, 1318 cycles in 2
 * seconds.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for the racing vehicles: a clockwork car, a tub with a paddle wheel, and a marrow that flies.</summary>
static class VehicleSounds
{
    const string Car = "bundles/racing_vehicle_renniccar";
    const string Tub = "bundles/racing_vehicle_tavishtub";
    const string Marrow = "bundles/racing_vehicle_sorvelmarrow";

    /// <summary>The seconds of one loop. Every rate in a loop is a whole number of cycles in it.</summary>
    const double Period = 2;

    // The race plays an engine at less than half its volume, so those are rendered louder than other loops.
    public static readonly Recipe[] All =
    [
        new("CarRev", Level.Play, WindUp) { Bundle = Car },
        new("CarEngine", Level.Touch, Clockwork, Loops: true) { Bundle = Car },
        new("CarSkid", Level.Under, () => Squeal("E5", 9) + 0.5 * Hiss(1900, 1.5, 401), Loops: true) { Bundle = Car },
        new("TubRev", Level.Play, Churn) { Bundle = Tub },
        new("TubEngine", Level.Touch, Paddles, Loops: true) { Bundle = Tub },
        new("TubSkid", Level.Under, () => 0.35 * Squeal("B4", 6) + Hiss(1100, 0.8, 402), Loops: true) { Bundle = Tub },
        new("MarrowRev", Level.Play, () => Whirr(196, 392, 0.9)) { Bundle = Marrow },
        new("MarrowEngine", Level.Touch, Propeller, Loops: true) { Bundle = Marrow },
        new("MarrowSkid", Level.Under, () => Hiss(Curve.Wobble(1.5, 0.25) * 950, 4, 403), Loops: true)
        {
            Bundle = Marrow,
        },
        new("RivalRev", Level.Under, () => Putter(150, 520, 12, 0.6, 404)) { Bundle = "bundles/shared" },
    ];

    /// <summary>Returns the times of beats that come faster and faster.</summary>
    static IEnumerable<double> Quickening(int count, double seconds) =>
        Enumerable.Range(0, count).Select(beat => seconds * Math.Pow((double)beat / count, 0.6));

    /// <summary>
    /// Covers two periods, as the loops are rendered that long. With 12 per period, beat 0 falls at
    /// 0.017 s and beat 12 at 2.017, exactly one period later.
    /// </summary>
    static IEnumerable<double> Steady(int perPeriod) =>
        Enumerable.Range(0, 2 * perPeriod).Select(beat => (beat + 0.1) * Period / perPeriod);

    /// <summary>
    /// The time of a bang also raises its pitch, so a longer rev climbs higher. With a pipe of 150,
    /// 12 bangs and 0.6 s, the first thump is at 150 Hz and the last, at about 0.57 s, near 235.
    /// </summary>
    static Wave Putter(double pipe, double body, int bangs, double seconds, uint seed) =>
        Wave.Sum(
                Quickening(bangs, seconds)
                    .Select(time =>
                        (
                            Thump(pipe * (1 + time), 0.07)
                            + 0.6 * Noise.White(0.05, seed).BandPass(body * (1 + time), 2.5).Envelope(Curve.Decay(0.05))
                        ).At(time)
                    )
            )
            .Envelope(Curve.Swell(0.02, seconds * 0.7, seconds * 0.4));

    static Wave Whirr(double from, double to, double seconds)
    {
        // The pitch peaks at 55% of the length and then sags to three quarters of the peak: 196 to
        // 392 to 294 Hz for the marrow.
        var pitch = Curve.Through((0, from), (seconds * 0.55, to), (seconds, to * 0.75));
        return (Tone.Reed(pitch, seconds, 1.6) + 0.6 * Noise.White(seconds, 405).BandPass(pitch * 3, 2))
            .LowPass(2400)
            .Envelope(Curve.Swell(0.06, seconds * 0.5, seconds * 0.4) * Curve.Wobble(24, 0.45));
    }

    /// <summary>Returns a key being wound, and the spring letting go.</summary>
    static Wave WindUp() => 0.8 * Ratchet(Quickening(9, 0.3), 1100) + 0.6 * Whirr(147, 330, 0.7).At(0.24);

    /// <summary>
    /// The 22 clicks per period are 11 a second, the same rate as the reed's wobble, so the two
    /// stay in step. Engine takes Period itself and needs no Loop here.
    /// </summary>
    static Wave Clockwork() =>
        MachineSounds.Engine(Period, 44, 196, 780, 0.35, 406)
        + 0.22 * Ratchet(Steady(22), 1320).Loop(Period)
        + 0.1 * Tone.Reed(Curve.Wobble(11, 0.01) * 196, 2 * Period, 1.6).LowPass(1400).Loop(Period);

    static Wave Churn() => Putter(110, 420, 10, 0.7, 407) + 0.7 * Noise.Bubbles(0.9, 30, 300, 1100, 408);

    static Wave Paddles()
    {
        // The seed repeats after 12 beats, from 409 to 420 and round again, so the second period
        // has the same slaps as the first. Changing the beats per period means changing this 12
        // too.
        var slaps = Wave.Sum(
            Steady(12).Select((time, beat) => Noise.Bubbles(0.15, 3, 320, 900, 409 + (uint)beat % 12).At(time))
        );
        return MachineSounds.Engine(Period, 24, 123, 420, 0.05, 410) + 0.45 * slaps.Loop(Period);
    }

    static Wave Propeller()
    {
        // One slow cycle per loop, which moves the pitch by 1.5% around 147 Hz.
        var pitch = Curve.Wobble(1 / Period, 0.015) * 147;
        // The envelope's 19 beats a second make 38 in a period. It is applied before Loop, so the
        // seam covers the beating as well.
        return (
            Tone.Reed(pitch, 2 * Period, 1.7).LowPass(1200)
            + 0.4 * Tone.Flute(pitch * 2, 2 * Period)
            + 0.9 * Noise.White(2 * Period, 411, Period).BandPass(700, 1.5)
        )
            .Envelope(Curve.Wobble(19, 0.5))
            .Loop(Period);
    }

    /// <summary>Returns a soft rubbery squeak.</summary>
    static Wave Squeal(string note, double wobbles) =>
        0.25 * Tone.Flute(Curve.Wobble(wobbles, 0.03) * Math.Round(Note.Hertz(note)), 2 * Period).Loop(Period);

    /// <summary>
    /// A plain number also serves as the pitch, as in the car's skid, while the marrow passes a
    /// curve that sways 3 times per loop.
    /// </summary>
    static Wave Hiss(Curve hertz, double q, uint seed) =>
        Noise.White(2 * Period, seed, Period).BandPass(hertz, q).Envelope(Curve.Wobble(7, 0.25)).Loop(Period);
}
