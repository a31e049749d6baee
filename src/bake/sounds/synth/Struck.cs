namespace Bake.Sounds;

/// <summary>
/// What a thing is made of and how it rings when something hits it: its partial tones as multiples of the lowest, with
/// their loudness and how long each rings compared to the lowest.
/// </summary>
sealed record Struck(double Seconds, params (double Ratio, double Loudness, double Ring)[] Partials)
{
    /// <summary>A bar of rosewood over a tube.</summary>
    public static readonly Struck Marimba = new(0.9, (1, 1, 1), (3.93, 0.22, 0.3), (9.2, 0.08, 0.12));

    /// <summary>A small hollow block.</summary>
    public static readonly Struck Block = new(0.14, (1, 1, 1), (1.52, 0.45, 0.8), (2.61, 0.3, 0.6), (4.1, 0.14, 0.4));

    /// <summary>Planks and crates.</summary>
    public static readonly Struck Plank = new(
        0.22,
        (1, 1, 1),
        (1.73, 0.8, 0.8),
        (2.42, 0.6, 0.7),
        (3.61, 0.5, 0.5),
        (4.87, 0.35, 0.4),
        (6.3, 0.2, 0.3)
    );

    /// <summary>A tongue of steel on a box, plucked with the thumb.</summary>
    public static readonly Struck Tongue = new(1.1, (1, 1, 1), (2, 0.1, 0.7), (5.4, 0.12, 0.16), (6.3, 0.1, 0.12));

    /// <summary>A glass that a spoon has touched.</summary>
    public static readonly Struck Glass = new(
        1.3,
        (1, 1, 1),
        (1.003, 0.5, 0.9),
        (2.32, 0.3, 0.6),
        (4.25, 0.16, 0.35),
        (6.63, 0.06, 0.2)
    );

    /// <summary>Icicles and thin panes.</summary>
    public static readonly Struck Ice = new(0.4, (1, 1, 1), (2.32, 0.5, 0.7), (3.1, 0.3, 0.5), (4.25, 0.2, 0.4));

    /// <summary>A small bar of steel.</summary>
    public static readonly Struck Chime = new(1.8, (1, 1, 1), (2.756, 0.35, 0.5), (5.404, 0.14, 0.25));

    /// <summary>A pot or a toy car.</summary>
    public static readonly Struck Tin = new(
        0.5,
        (1, 1, 1),
        (1.48, 0.7, 0.9),
        (2.09, 0.6, 0.8),
        (2.56, 0.5, 0.8),
        (3.39, 0.45, 0.6),
        (4.48, 0.3, 0.5),
        (5.61, 0.2, 0.4)
    );

    /// <summary>A flowerpot.</summary>
    public static readonly Struck Clay = new(
        0.18,
        (1, 1, 1),
        (1.21, 0.7, 0.9),
        (2.35, 0.6, 0.6),
        (3.05, 0.4, 0.5),
        (4.4, 0.25, 0.4)
    );

    /// <param name="hardness">Of the mallet, from 0 (wool) to 1 (wood): how much of the upper partials sounds.</param>
    /// <param name="ring">Longer or shorter than usual.</param>
    public Wave Play(double hertz, double hardness = 0.5, double ring = 1)
    {
        // High things ring shorter than low ones of the same kind.
        var length = Seconds * ring * Math.Pow(600 / Math.Max(hertz, 60), 0.35);
        var cut = 900 * Math.Pow(14, hardness);
        // What is hit gives way a little, so it begins too high.
        var bend = new Curve(time => 1 + 0.006 * Math.Exp(-time / 0.012));
        var touch = Noise.Hiss(0.012, 7).Band(Math.Min(hertz * 3, 5000), 0.8).Shape(Curve.Ring(0.011, 0.0005));
        return Wave.Sum(
                Partials
                    .Where(partial => partial.Ratio * hertz < 15000)
                    .Select(partial =>
                    {
                        var pitch = partial.Ratio * hertz;
                        var loudness = partial.Loudness / (1 + Math.Pow(pitch / Math.Max(cut, hertz), 2));
                        return loudness
                            * Tone.Sine(bend * pitch, length * partial.Ring)
                                .Shape(Curve.Ring(length * partial.Ring, 0.0015));
                    })
            )
            + 0.3 * hardness * touch;
    }

    public Wave Play(string note, double hardness = 0.5, double ring = 1) => Play(Note.Hertz(note), hardness, ring);
}
