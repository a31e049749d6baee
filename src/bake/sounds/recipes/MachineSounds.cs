using static Bake.Sounds.Gestures;

namespace Bake.Sounds;

/// <summary>Toy motors, cranks and vehicles of wood and tin.</summary>
static class MachineSounds
{
    /// <summary>Where the first cog of a loop clicks, so that the loop is cut before and not in it.</summary>
    const double Start = 0.004;

    public static readonly Recipe[] All =
    [
        new("SFX/General/TavishMobile", Level.Under, () => Engine(2, 26, 175, 980, 0.8, 111), Loops: true),
        new("SFX/General/GenericEngine", Level.Under, () => Engine(2, 56, 140, 460, 0.06, 112), Loops: true),
        new("SFX/General/engineFX2", Level.Under, ElectricMotor, Loops: true),
        new("SFX/General/SndMirelHoverLoop1", Level.Under, Hover, Loops: true),
        new("SFX/Tavish/tavish_mobile_jet", Level.Play, Jet),
        new("SFX/UI/machinery_01", Level.Touch, Machinery, Loops: true),
        new("SFX/General/GrabberDown", Level.Play, () => GrabberDown(1)),
        new(
            "SFX/General/GrabberDownSpray",
            Level.Play,
            () =>
                GrabberDown(1.2)
                + 0.6
                    * Noise
                        .Hiss(0.95, 113)
                        .Band(Curve.Slide(2200, 3400, 0.9), 0.9)
                        .Shape(Curve.Swell(0.04, 0.5, 0.4))
                        .At(0.3)
        ),
        new("SFX/General/SndMagnet1", Level.Play, Magnet),
        new("SFX/General/SndZap1", Level.Play, Zap),
        new(
            "SFX/Driving/SndVehicleJump1",
            Level.Play,
            () =>
                0.8 * Boing(196, 0.4)
                + 0.6 * Whoosh(Curve.Slide(500, 1800, 0.35), Curve.Swell(0.06, 0.1, 0.25), 0.41, 114)
        ),
        new(
            "SFX/Driving/SndVehicleJump2",
            Level.Play,
            () =>
                0.8 * Boing(247, 0.35)
                + 0.35 * Tone.Flute(Curve.Slide(330, 740, 0.3), 0.35).Shape(Curve.Swell(0.03, 0.1, 0.2))
                + 0.3 * Struck.Tin.Play(700, 0.3, 0.3)
        ),
        new(
            "SFX/Driving/SndVehicleLand1",
            Level.Play,
            () =>
                Thump(110, 0.18)
                + 0.3 * Pieces(Struck.Tin, 4, 480, 1100, 0.15, 115)
                + 0.35 * Boing(150, 0.3, 0.12, 10).At(0.03)
        ),
        new(
            "SFX/Driving/SndVehicleLand2",
            Level.Play,
            () => Thump(95, 0.2) + 0.5 * Thump(120, 0.14).At(0.12) + 0.35 * Pieces(Struck.Plank, 4, 260, 700, 0.16, 116)
        ),
    ];

    /// <summary>Small bangs in a pipe, each a little different, the same in each round.</summary>
    static Wave Engine(double round, int bangs, double pipe, double body, double rattle, uint seed)
    {
        var dice = new Dice(seed);
        var once = Wave.Sum(
            Enumerable
                .Range(0, bangs)
                .Select(number =>
                {
                    var pitch = dice.Next(0.97, 1.03) * (number % 2 == 0 ? 1 : 1.07);
                    var bang =
                        Thump(pipe * pitch, 0.08)
                        + 0.7
                            * Noise
                                .Hiss(0.06, seed + (uint)number)
                                .Band(body * pitch, 2.5)
                                .Shape(Curve.Ring(0.06, 0.003))
                        + rattle * dice.Next(0.2, 1) * Struck.Tin.Play(body * 2.3 * pitch, 0.1, 0.15);
                    return (number % 2 == 0 ? 1 : 0.8)
                        * bang.At(round * (number + dice.Next(-0.03, 0.03) + 0.05) / bangs);
                })
        );
        return (once + once.At(round)).Low(2200).Loop(round);
    }

    static Wave ElectricMotor()
    {
        const double Round = 2;
        var pitch = Curve.Wobble(1 / Round, 0.015) * Curve.Wobble(12, 0.006) * 185;
        var cogs = Ratchet(Enumerable.Range(0, 64).Select(number => number * Round / 32 + Start), 1250);
        return (
            Tone.Reed(pitch, Round * 2, 1.2).Band(Curve.Wobble(2 / Round, 0.2) * 620, 1.2)
            + 0.4 * Tone.Flute(pitch * 0.5, Round * 2)
            + 0.13 * cogs
        )
            .Low(2600)
            .Loop(Round);
    }

    static Wave Hover()
    {
        const double Round = 3;
        var sway = Curve.Wobble(2 / Round, 0.012) * Curve.Wobble(15 / Round, 0.006);
        return (
            Tone.Flute(sway * 196, Round * 2).Shape(Curve.Wobble(15 / Round, 0.3))
            + 0.55 * Tone.Flute(sway * 294, Round * 2).Shape(Curve.Wobble(15 / Round, 0.35, 0.33))
            + 0.25 * Tone.Flute(sway * 392, Round * 2).Shape(Curve.Wobble(4 / Round, 0.5, 0.5))
            + 0.35 * Noise.Hiss(Round * 2, 117, Round).Band(sway * 800, 2).Shape(Curve.Wobble(15 / Round, 0.4))
        ).Loop(Round);
    }

    static Wave Jet() =>
        Noise
            .Hiss(1.1, 118)
            .Band(Curve.Through((0, 400), (0.15, 1500), (1.1, 600)), 0.9)
            .Shape(Curve.Swell(0.03, 0.35, 0.7) * Curve.Wobble(27, 0.3))
        + 0.7 * Thump(95, 0.25)
        + 0.5 * Noise.Bubbles(0.8, 36, 300, 1300, 119, 1.1).At(0.06);

    static Wave Machinery()
    {
        const double Round = 0.96;
        var cogs = Ratchet(Enumerable.Range(0, 16).Select(number => number * Round / 8 + Start), 620);
        var rods = Wave.Sum(
            Enumerable
                .Range(0, 4)
                .Select(number => Struck.Plank.Play(number % 2 == 0 ? 230 : 290, 0.3).At(number * Round / 2 + Start))
        );
        return (0.6 * cogs + rods).Loop(Round);
    }

    static Wave GrabberDown(double pitch) =>
        0.4
            * Tone.Reed(Curve.Through((0, 230), (0.08, 330), (0.7, 190)) * pitch, 0.75, 1.5)
                .Band(900 * pitch, 1)
                .Shape(Curve.Swell(0.02, 0.6, 0.12))
        + 0.35 * Ratchet(Enumerable.Range(0, 15).Select(number => number * 0.048), 830 * pitch)
        + (0.9 * Struck.Plank.Play(210, 0.4) + 0.35 * Struck.Tin.Play(520, 0.4, 0.5) + 0.7 * Thump(110)).At(0.74);

    /// <summary>It pulls, and something sticks to it.</summary>
    static Wave Magnet()
    {
        var pull = Curve.Slide(170, 390, 0.7);
        return Tone.Of(pull * Curve.Wobble(13, 0.03), 0.72, 1, 0.5, 0.3, 0.15, 0.08)
                .Low(pull * 4)
                .Shape(Curve.Swell(0.05, 0.6, 0.06) * Curve.Wobble(13, 0.45))
            + (0.7 * Struck.Tin.Play(880, 0.4, 0.5) + 0.6 * Struck.Block.Play(560, 0.4)).At(0.71);
    }

    /// <summary>A spark of a toy: it tickles.</summary>
    static Wave Zap() =>
        (
            Tone.Shaken(Curve.Slide(1300, 260, 0.26) * Curve.Wobble(38, 0.12), 1.5, Curve.Slide(2.2, 0.3, 0.26), 0.3)
                .Shape(Curve.Ring(0.34, 0.003))
            + 0.4 * Noise.Rustle(0.25, Curve.Slide(5000, 300, 0.25), 120).Band(2800, 1)
        ).Low(4200);
}
