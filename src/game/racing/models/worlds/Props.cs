using System.Numerics;
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>Models that every world uses. Scenery has no ink, and its shadows are painted on the ground.</summary>
static class Props
{
    public static void Shade(Pen pen, double radius) =>
        pen.At(0, 0.03, 0).Patch(ThemeStyle.Of(pen.Theme).Ground.Shaded, radius, radius);

    /// <summary>A paler patch of ground that gathers a cell's things.</summary>
    public static void Clearing(Pen pen) =>
        pen.At(0, 0.01, 0).Patch(ThemeStyle.Of(pen.Theme).Ground.Lit, 3.8, 3.4, 0.08);

    public static void Pool(Pen pen, double x, double z)
    {
        var isFrozen = pen.Theme == RaceTheme.Snow;
        pen.At(0, 0.02, 0).Scale(1.12, 1, 1.12).Patch(isFrozen ? Snow : Sand, x, z, 0.05);
        pen.At(0, 0.035, 0).Patch(isFrozen ? Ice.Mixed(Sky, 0.4f) : Sky, x, z, 0.05);
        foreach (var (a, b) in new[] { (-0.6, 0.3), (0.2, -0.5), (0.7, 0.2) })
            pen.At(b * x, 0.05, -a * z * 0.8).Patch(isFrozen ? White : Sky.Lit, 0.6, 0.1);
    }

    /// <summary>The land under a piece of scenery in the harbour.</summary>
    public static void Islet(Pen pen)
    {
        const double sea = ThemeStyle.SeaLevel - ThemeStyle.LandLevel;
        var sand = ThemeStyle.Of(pen.Theme).Ground;
        pen.At(0, sea + 0.03, 0).Patch(Foam, 5, 5, 0.02);
        pen.Lathe(sand.Matt, (0, -1.5), (5.1, -1.5), (4.6, -0.4), (4.3, 0), (3.6, 0), (0, 0));
    }

    public static void Pennant(Pen pen, Paint paint)
    {
        pen = pen.Ink(0);
        pen.Pole(Cream.Matt, 2.3, 0.06);
        pen.At(0, 2.38, 0).Ball(Sun, 0.11);
        pen.At(0.3, 1.95, 0).Pillow(paint.Matt, Outlines.Pennant, 0.95, 0.06);
    }

    /// <summary>A house about 4 wide and 4.6 high, with a door in each gable.</summary>
    public static void House(Pen pen, Paint wall, Paint roof, Paint door, Paint glass)
    {
        Shade(pen, 3);
        pen.At(0, 1, 0).Box(wall.Matt, 2.1, 1.5, 1.9, 0.25);
        pen.At(0, 2.3, 0).Rotate(0, 0, 45).Box(wall.Matt, 1.45, 1.45, 1.85, 0.25);
        pen.At(1.2, 3.9, 0.6).Box(Stone.Matt, 0.3, 0.7, 0.3);
        foreach (var gable in pen.Around(2))
        {
            gable.At(-0.7, 0.7, 1.85).Box(door.Matt, 0.5, 1, 0.2, 0.6);
            Window(gable.At(0.9, 1.2, 1.86), glass);
            Window(gable.At(0, 2.8, 1.83), glass);
            gable.At(1.2, 3.25, 0).Rotate(0, 0, -43).Box(roof.Matt, 1.95, 0.28, 2.3, 0.3);
            Window(gable.Rotate(0, 90, 0).At(0, 1.2, 2.08), glass);
        }
    }

    public static void Window(Pen pen, Paint glass) =>
        pen.Ball(Cream.Matt, 0.5, 0.5, 0.14).Ball(glass, 0.38, 0.38, 0.22);

    /// <summary>Creates puffs that rise from a chimney or spout for ever.</summary>
    public static SceneObject Puffs(Vector3 at, float scale = 1)
    {
        const int count = 3;
        var smoke = new SceneObject("Smoke", at, scale: scale);
        for (var i = 0; i < count; i++)
            smoke.Add(
                Toy.Part("Puff", Puff, ToyRole.Scenery)
                    .With(new IdleMotion { Drift = new Vector3(0.6f, 2.6f, 0.2f), Phase = (float)i / count })
            );
        return smoke;
    }

    /// <summary>Creates a carrier that takes a part round a circle, nose first.</summary>
    public static SceneObject Circling(
        SceneObject part,
        float radius,
        float degreesPerSecond,
        Vector3 center = default
    ) =>
        new("Circle", center)
        {
            new IdleMotion { Spin = new Vector3(0, degreesPerSecond, 0) },
            new SceneObject("Arm", new Vector3(-radius * MathF.Sign(degreesPerSecond), 0, 0)) { part },
        };

    /// <summary>Creates a creature with a flapping wing on each side. The models hold a right and a left wing.</summary>
    public static SceneObject Flapping(Action<Pen> body, Action<Pen> rightWing, Action<Pen> leftWing, float period)
    {
        return Toy.Part("Flier", body, ToyRole.Scenery)
            .With(new IdleMotion { Bob = new Vector3(0, 0.35f, 0), Period = 2.3f })
            .With(Wing(rightWing, 32), Wing(leftWing, -32));

        SceneObject Wing(Action<Pen> model, float angle) =>
            Toy.Part("Wing", model, ToyRole.Scenery)
                .With(
                    new IdleMotion
                    {
                        Sway = new Vector3(0, 0, angle),
                        Period = period,
                        Phase = 0,
                    }
                );
    }

    static void Puff(Pen pen) => pen.Ball(White, 0.5).At(0.4, -0.1, 0.1).Ball(White, 0.32);
}
