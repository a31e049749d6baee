namespace Bake.Sounds;

/// <summary>Models a struck object as a sum of decaying sine partials.</summary>
/// <param name="Seconds">Decay time of the fundamental at 600 Hz.</param>
/// <param name="Partials">Frequency, gain and decay time of each partial, relative to the fundamental.</param>
sealed record Percussion(double Seconds, params (double Ratio, double Loudness, double Decay)[] Partials)
{
    /// <summary>A rosewood bar over a resonator tube.</summary>
    public static readonly Percussion Marimba = new(0.9, (1, 1, 1), (3.93, 0.22, 0.3), (9.2, 0.08, 0.12));

    /// <summary>A small wood block.</summary>
    public static readonly Percussion Block = new(
        0.14,
        (1, 1, 1),
        (1.52, 0.45, 0.8),
        (2.61, 0.3, 0.6),
        (4.1, 0.14, 0.4)
    );

    /// <summary>Planks and crates.</summary>
    public static readonly Percussion Plank = new(
        0.22,
        (1, 1, 1),
        (1.73, 0.8, 0.8),
        (2.42, 0.6, 0.7),
        (3.61, 0.5, 0.5),
        (4.87, 0.35, 0.4),
        (6.3, 0.2, 0.3)
    );

    /// <summary>A plucked steel tine, as on a thumb piano.</summary>
    public static readonly Percussion Tongue = new(1.1, (1, 1, 1), (2, 0.1, 0.7), (5.4, 0.12, 0.16), (6.3, 0.1, 0.12));

    /// <summary>A drinking glass tapped with a spoon.</summary>
    public static readonly Percussion Glass = new(
        1.3,
        (1, 1, 1),
        (1.003, 0.5, 0.9),
        (2.32, 0.3, 0.6),
        (4.25, 0.16, 0.35),
        (6.63, 0.06, 0.2)
    );

    /// <summary>Icicles and thin panes.</summary>
    public static readonly Percussion Ice = new(0.4, (1, 1, 1), (2.32, 0.5, 0.7), (3.1, 0.3, 0.5), (4.25, 0.2, 0.4));

    /// <summary>A small steel bar.</summary>
    public static readonly Percussion Chime = new(1.8, (1, 1, 1), (2.756, 0.35, 0.5), (5.404, 0.14, 0.25));

    /// <summary>A pot or a toy car.</summary>
    public static readonly Percussion Tin = new(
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
    public static readonly Percussion Clay = new(
        0.18,
        (1, 1, 1),
        (1.21, 0.7, 0.9),
        (2.35, 0.6, 0.6),
        (3.05, 0.4, 0.5),
        (4.4, 0.25, 0.4)
    );

    /// <summary>Returns the sound of one strike at the given pitch.</summary>
    /// <param name="hardness">
    /// Mallet hardness from 0 (wool) to 1 (wood). Harder strikes have louder upper partials.
    /// </param>
    /// <param name="decay">Multiplier for the decay time.</param>
    public Wave Play(double hertz, double hardness = 0.5, double decay = 1)
    {
        // Higher pitches decay faster.
        var length = Seconds * decay * Math.Pow(600 / Math.Max(hertz, 60), 0.35);
        var cutoff = 900 * Math.Pow(14, hardness);
        // The strike deforms the object, so the pitch starts slightly sharp.
        var bend = new Curve(time => 1 + 0.006 * Math.Exp(-time / 0.012));
        var click = Noise.White(0.012, 7).BandPass(Math.Min(hertz * 3, 5000), 0.8).Envelope(Curve.Decay(0.011, 0.0005));
        return Wave.Sum(
                Partials
                    .Where(partial => partial.Ratio * hertz < 15000)
                    .Select(partial =>
                    {
                        var pitch = partial.Ratio * hertz;
                        var loudness = partial.Loudness / (1 + Math.Pow(pitch / Math.Max(cutoff, hertz), 2));
                        return loudness
                            * Tone.Sine(bend * pitch, length * partial.Decay)
                                .Envelope(Curve.Decay(length * partial.Decay, 0.0015));
                    })
            )
            + 0.3 * hardness * click;
    }

    public Wave Play(string note, double hardness = 0.5, double decay = 1) => Play(Note.Hertz(note), hardness, decay);
}
