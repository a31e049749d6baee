/*
 * Builds short sound events from filtered noise, tones and struck materials, and returns each as a
 * new Wave. Pieces, Run and Ratchet place many strikes on a timeline with `At` and add them up,
 * and Splat builds on Thump. No state is kept between calls.
 */
namespace Bake.Sounds;

/// <summary>Small events that several recipes are made of.</summary>
static class Gestures
{
    /// <summary>The very first moment of a touch.</summary>
    public static Wave Tap(double hertz = 2500) => Noise.Hiss(0.014, 3).Band(hertz, 1).Shape(Curve.Ring(0.014, 0.0005));

    /// <summary>Air that passes.</summary>
    public static Wave Whoosh(Curve hertz, Curve loudness, double seconds, uint seed = 1, double edge = 1.6) =>
        1.5 * Noise.Hiss(seconds, seed).Band(hertz, edge).Band(hertz, edge * 0.7).Low(hertz * 3).Shape(loudness);

    /// <summary>Something heavy and soft meets the ground.</summary>
    public static Wave Thump(double hertz, double seconds = 0.12) =>
        Tone.Of(Curve.Slide(hertz * 1.8, hertz, seconds * 0.4), seconds, 1, 0.45, 0.25, 0.12)
            .Shape(Curve.Ring(seconds, 0.002));

    /// <summary>A spring that swings out.</summary>
    public static Wave Boing(double hertz, double seconds, double swing = 0.22, double perSecond = 13)
    {
        // The sine is zero at the start, so the spring begins on its true pitch. The swing fades
        // to about 2% of its size (e to the power of -4) by the end, whatever the length.
        var bend = new Curve(time =>
            1 + swing * Math.Exp(-4 * time / seconds) * Math.Sin(2 * Math.PI * perSecond * time)
        );
        // The filter follows the cube of the bend, so brightness swings further than pitch: 10% up
        // in pitch opens it by 33%.
        return Tone.Of(bend * hertz, seconds, 1, 0.5, 0.4, 0.2, 0.14, 0.08)
            .Low(bend * bend * bend * (hertz * 4))
            .Shape(Curve.Ring(seconds, 0.004));
    }

    /// <summary>Pieces of something that broke, fewer and fewer.</summary>
    public static Wave Pieces(Struck material, int count, double lowest, double highest, double seconds, uint seed)
    {
        // One generator serves all the pieces, so an added or reordered draw changes every piece
        // after it.
        var dice = new Dice(seed);
        return Wave.Sum(
            Enumerable
                .Range(0, count)
                .Select(number =>
                {
                    // The power crowds the starts towards the beginning: a draw of 0.5 lands at
                    // about 0.22 of the time.
                    var start = seconds * Math.Pow(dice.Next(0, 1), 2.2);
                    // Equal draws cover equal musical intervals: between 400 and 1600 Hz, 0.5
                    // gives 800. `lowest` must be above zero.
                    var pitch = lowest * Math.Pow(highest / lowest, dice.Next(0, 1));
                    var loudness = dice.Next(0.3, 1) * (1 - 0.75 * start / seconds);
                    return loudness * material.Play(pitch, dice.Next(0.3, 0.7), dice.Next(0.6, 1.1)).At(start);
                })
        );
    }

    /// <summary>Notes one after the other.</summary>
    public static Wave Run(Struck material, double step, string notes, double hardness = 0.5, double ring = 1) =>
        Wave.Sum(notes.Split(' ').Select((note, number) => material.Play(note, hardness, ring).At(number * step)));

    /// <summary>Cogs that click, at the given times.</summary>
    public static Wave Ratchet(IEnumerable<double> times, double hertz) =>
        Wave.Sum(
            times.Select((time, number) => Struck.Block.Play(hertz * (number % 2 == 0 ? 1 : 1.12), 0.6, 0.5).At(time))
        );

    /// <summary>Mud, fruit or dough against a wall.</summary>
    public static Wave Splat(double size, uint seed)
    {
        // Size 2 halves the pitches and doubles the durations; `size` must be above zero.
        var pitch = 1 / size;
        return Noise
                .Hiss(0.16 * size, seed)
                .Low(Curve.Slide(3200 * pitch, 380 * pitch, 0.07 * size), 1.2)
                .Shape(Curve.Ring(0.15 * size, 0.002))
            + 0.9 * Thump(130 * pitch, 0.11 * size)
            + 0.5 * Noise.Bubbles(0.16 * size, 16, 420 * pitch, 1900 * pitch, seed);
    }
}
