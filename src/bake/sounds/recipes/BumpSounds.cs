/*
 * Builds the one-shot sounds for hits, falls and breakage as a table of asset paths, levels and
 * functions that return a Wave. A function layers its parts with `+`, sets their balance with a
 * leading factor and delays them in seconds with `At`. Bop, Clang, Smash, Throw and Explosion
 * supply the voices for this table, while Thump, Boing, Debris, Splat and Whoosh come in through
 * the static import. Noise and debris take explicit seeds, so a variant's texture is picked in its
 * own entry rather than drawn from shared state.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for punches, collisions and breakage. They should sound like toys, never painful.</summary>
static class BumpSounds
{
    /// <summary>
    /// The entries hold functions, so filling this array renders no sound. The splats are generated
    /// from a list of sizes: index 0 becomes SndSplat1 with size 1 and seed 81, index 5 becomes
    /// SndSplat6 with size 0.65 and seed 86. A seventh size would take seed 87, which throwSplat_1
    /// already uses. In the two throws the splat's delay follows the length of the throw:
    /// Throw(0.22, …) has a whoosh of 0.242 seconds and its splat starts at 0.24.
    /// </summary>
    public static readonly Recipe[] All =
    [
        new("SFX/General/SndPunch1", Level.Play, () => Bop(300, 61)),
        new("SFX/General/SndPunch2", Level.Play, () => Bop(360, 62) + 0.3 * Percussion.Block.Play(620, 0.4)),
        new("SFX/General/SndPunch3", Level.Play, () => Bop(250, 63) + 0.3 * Percussion.Plank.Play(330, 0.4)),
        new("SFX/General/SndPunch4", Level.Play, () => Bop(420, 64) + 0.25 * Boing(330, 0.2)),
        new("SFX/General/SndPunch5", Level.Play, () => Bop(210, 65) + 0.5 * Bop(340, 66).At(0.07)),
        new("SFX/General/SndCollide1", Level.Play, () => Thump(140) + 0.6 * Boing(185, 0.3, 0.15)),
        new("SFX/General/SndCollide2", Level.Play, () => Thump(165) + 0.45 * Percussion.Tin.Play(430, 0.35, 0.5)),
        new(
            "SFX/General/SndCollide3",
            Level.Play,
            () =>
                Thump(125) + 0.5 * Percussion.Plank.Play(260, 0.4) + 0.25 * Percussion.Tin.Play(610, 0.3, 0.4).At(0.05)
        ),
        new("SFX/General/SndCollide4", Level.Play, () => Thump(150) + 0.6 * Percussion.Clay.Play(520, 0.4, 1.2)),
        new(
            "SFX/General/SndCollide5",
            Level.Play,
            () =>
                0.8 * Thump(190)
                + 0.7 * Percussion.Block.Play(480, 0.4, 1.2)
                + 0.3 * Percussion.Block.Play(610, 0.3).At(0.07)
        ),
        new(
            "SFX/General/SndCollide6",
            Level.Play,
            () => Thump(95, 0.2) + 0.35 * Debris(Percussion.Tin, 7, 420, 1300, 0.3, 67) + 0.3 * Boing(140, 0.35, 0.15)
        ),
        new("SFX/General/SndClang2", Level.Play, () => Clang(520).Reverb(0.06)),
        new("SFX/General/SndClang3", Level.Play, () => (Clang(350) + 0.3 * Clang(760).At(0.09)).Reverb(0.08)),
        new("SFX/General/SndSmash1", Level.Play, () => Smash(Percussion.Plank, 240, 1100, 71)),
        new("SFX/General/SndSmash2", Level.Play, () => Smash(Percussion.Clay, 480, 2200, 72)),
        new("SFX/General/SndSmash3", Level.Play, () => Smash(Percussion.Ice, 1100, 4400, 73, 0.4)),
        new(
            "SFX/Tavish/smash_01",
            Level.Big,
            () => Smash(Percussion.Plank, 170, 800, 74) + 0.5 * Smash(Percussion.Tin, 380, 1500, 75, 0.4).At(0.05)
        ),
        .. new[] { 1, 0.8, 1.25, 0.9, 1.5, 0.65 }.Select(
            (size, number) =>
                new Recipe($"SFX/General/SndSplat{number + 1}", Level.Play, () => Splat(size, (uint)(81 + number)))
        ),
        new("SFX/General/throwSplat_1", Level.Play, () => Throw(0.22, 700) + 1.4 * Splat(0.9, 87).At(0.24)),
        new("SFX/General/throwSplat_2", Level.Play, () => Throw(0.32, 500) + 1.4 * Splat(1.3, 88).At(0.34)),
        new("SFX/General/explosion", Level.Big, Explosion),
    ];

    /// <summary>Returns a soft, padded punch.</summary>
    static Wave Bop(double hertz, uint seed) =>
        Tone.Of(Curve.Slide(hertz, hertz * 0.42, 0.08), 0.13, 1, 0.3, 0.12).Envelope(Curve.Decay(0.13))
        + 0.7 * Noise.White(0.08, seed).LowPass(Curve.Slide(2600, 500, 0.05)).Envelope(Curve.Decay(0.07, 0.001));

    /// <summary>Returns a metallic clang made of two slightly detuned strikes.</summary>
    static Wave Clang(double hertz) =>
        Percussion.Tin.Play(hertz, 0.4, 1.3)
        + 0.6 * Percussion.Tin.Play(hertz * 1.012, 0.3, 1.2)
        + 0.4 * Percussion.Block.Play(hertz * 0.8, 0.4);

    /// <summary>
    /// Four layers make the break: a burst of noise whose filter closes from 4200 to 700 Hz, a low
    /// thump, 26 pieces of the material spread over half a second, and a quiet rustle beneath them.
    /// `loudness` scales the pieces alone, so a brittle material can be turned down without
    /// weakening the blow. The one seed feeds the burst, the pieces and the rustle, so changing it
    /// changes all three.
    /// </summary>
    static Wave Smash(Percussion material, double lowest, double highest, uint seed, double loudness = 0.6) =>
        0.8 * Noise.White(0.2, seed).LowPass(Curve.Slide(4200, 700, 0.1)).Envelope(Curve.Decay(0.16, 0.001))
        + 0.8 * Thump(110, 0.15)
        + loudness * Debris(material, 26, lowest, highest, 0.5, seed)
        + 0.2 * Noise.Rustle(0.5, Curve.Slide(2500, 60, 0.5), seed).BandPass(2400, 0.7);

    /// <summary>
    /// Everything scales with `seconds`, and the three Swell times of the whoosh add up to its
    /// length (0.6 + 0 + 0.5 = 1.1 times `seconds`). Throw(0.22, 700) sweeps the air from 700 to
    /// 2100 Hz, while the flute goes from 630 Hz up to 910 at 0.088 seconds and down to 560. The
    /// whoosh has a fixed seed, so throws differ only by length and pitch.
    /// </summary>
    static Wave Throw(double seconds, double hertz) =>
        0.6
            * Whoosh(
                Curve.Slide(hertz, hertz * 3, seconds),
                Curve.Swell(seconds * 0.6, 0, seconds * 0.5),
                seconds * 1.1,
                89
            )
        + 0.25
            * Tone.Flute(Curve.Through((0, hertz * 0.9), (seconds * 0.4, hertz * 1.3), (seconds, hertz * 0.8)), seconds)
                .Envelope(Curve.Swell(0.03, seconds * 0.6, seconds * 0.3));

    /// <summary>Returns a soft boom followed by falling debris.</summary>
    static Wave Explosion() =>
        (
            Noise
                .White(1.1, 91)
                .LowPass(Curve.Through((0, 2600), (0.12, 700), (1, 160)), 0.9)
                .Envelope(Curve.Decay(1, 0.004))
            + 1.3 * Tone.Of(Curve.Slide(150, 52, 0.35), 0.6, 1, 0.4, 0.15).Envelope(Curve.Decay(0.55, 0.003))
        ).Saturate(1.5)
        + 0.16 * Debris(Percussion.Plank, 12, 260, 900, 0.7, 92).At(0.18);
}
