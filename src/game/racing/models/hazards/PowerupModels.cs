using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>
/// The power-ups' emblems, each about 1 across, about its middle. Pads turn them, so each reads from every side: what
/// is flat lies round a body, or is crossed with its copy.
/// </summary>
static class PowerupModels
{
    const string Lightning = "M14-66Q24-70 22-58L12-14L34-14Q44-12 37-3L-14 66Q-24 70-22 58L-12 14L-34 14Q-44 12-37 3Z";
    const string Arch = "M-36 50Q-40 50-40 44V-14C-40-66 40-66 40-14V44Q40 50 36 50Z";

    public static void FurBall(Pen pen)
    {
        var ball = pen.Ink(0.7).Ball(Ember.Matt, 0.34);
        const int tufts = 22;
        for (var i = 0; i < tufts; i++)
        {
            var tuft = ball.OnSurface(i * 137.5, Math.Asin(2 * (i + 0.5) / tufts - 1) * 180 / Math.PI).Ink(0.3);
            tuft.Rotate(0, 0, i * 70).Ball(i % 4 == 0 ? Ember.Mixed(Sun, 0.45f).Matt : Ember.Matt, 0.2, 0.15, 0.14);
        }
        pen.At(0, 0.42, 0).Ink(0.4).Curl(Ember.Matt, 0.1, 0.1, 0.045);
    }

    public static void Bolt(Pen pen)
    {
        pen.Ink(0.7).Ball(Lagoon, 0.46);
        foreach (var face in pen.Around(4))
            face.At(0, 0, 0.4).Ink(0.5).Pillow(Sun, Lightning, 0.66, 0.13);
    }

    public static void StarMagnet(Pen pen)
    {
        foreach (var side in (Pen[])[pen, pen.Rotate(0, 90, 0)])
        {
            Horseshoe(side.At(0, -0.16, 0).Scale(0.8), Sky);
            side.At(0, 0.46, 0).Ink(0.6).Pillow(Sun, Outlines.Star, 0.5, 0.14);
        }
    }

    /// <summary>A magnet whose poles point up.</summary>
    public static void Horseshoe(Pen pen, Paint paint)
    {
        const double r = 0.16;
        pen = pen.Ink(0.7);
        pen.Tube(paint, (-0.36, 0.25, 0, r), (-0.46, -0.4, 0, r), (0.46, -0.4, 0, r), (0.36, 0.25, 0, r));
        foreach (var side in pen.Mirrored)
            side.At(0.36, 0.33, 0).Box(Tin, 0.18, 0.15, 0.18, 0.45);
    }

    public static void Potion(Pen pen)
    {
        pen = pen.Ink(0.7).Rotate(0, 0, 12);
        var flask = pen.At(0, -0.16, 0).Ball(Leaf, 0.42);
        pen.At(0, 0.15, 0).Pole(Foam.Matt, 0.2, 0.14);
        pen.At(0, 0.39, 0).Ink(0.5).Ring(Foam, 0.15, 0.055);
        pen.At(0, 0.5, 0).Ink(0.5).Box(Clay, 0.11, 0.1, 0.11, 0.5);
        foreach (var face in flask.Around(3))
            face.At(0, 0, 0.39).Rotate(0, 0, 180).Ink(0.3).Pillow(Cream.Flat, Outlines.Arrow, 0.4, 0.08);
    }

    /// <summary>A round hut with three doors.</summary>
    public static void Door(Pen pen)
    {
        pen = pen.Ink(0.7);
        pen.Lathe(Cream, (0, -0.55), (0.4, -0.55), (0.42, 0.1), (0, 0.1));
        pen.At(0, 0.1, 0).Ball(Grape, 0.5, 0.38, 0.5);
        pen.At(0, 0.54, 0).Ink(0.6).Pillow(Sun, Outlines.Star, 0.34, 0.1);
        foreach (var face in pen.Around(3))
        {
            face.At(0, -0.24, 0.37).Ink(0.4).Pillow(Lagoon, Arch, 0.56, 0.09);
            face.At(0.11, -0.28, 0.47).Ink(0.3).Ball(Sun, 0.045);
        }
    }

    public static void Sponge(Pen pen)
    {
        pen = pen.Ink(0.6).Rotate(0, 0, 10);
        pen.Box(Sun.Matt, 0.52, 0.3, 0.36, 0.45);
        pen.At(0, -0.3, 0).Box(Lagoon.Matt, 0.53, 0.1, 0.37, 0.4);
        foreach (var face in pen.Ink(0).Around(2))
        foreach (
            var (x, y, size) in new[]
            {
                (-0.3, 0.08, 0.07),
                (0.02, -0.05, 0.05),
                (0.27, 0.1, 0.08),
                (-0.08, 0.16, 0.04),
            }
        )
            face.At(x, y, 0.35).Ball(Sun.Shaded, size, size, 0.025);
        foreach (
            var (x, y, size) in new[]
            {
                (-0.32, 0.36, 0.15),
                (-0.08, 0.42, 0.19),
                (0.16, 0.36, 0.12),
                (0.36, 0.56, 0.08),
            }
        )
            pen.At(x, y, 0).Ink(0.35).Ball(Foam, size);
    }

    public static void Pinwheel(Pen pen)
    {
        pen = pen.Ink(0.6);
        pen.At(0, -0.62, 0).Pole(Wood.Matt, 0.65, 0.04);
        var hub = pen.At(0, 0.1, 0);
        for (var i = 0; i < 6; i++)
            hub.Rotate(0, 0, i * 60)
                .At(0.17, 0.22, 0)
                .Rotate(14, 0, 0)
                .Pillow(i % 2 == 0 ? Grape : Pink, Outlines.Wing, 0.42, 0.06);
        hub.Ball(Sun, 0.11, 0.11, 0.15);
    }

    /// <summary>Three drops that whirl round.</summary>
    public static void Splash(Pen pen)
    {
        for (var i = 0; i < 3; i++)
            pen.Ink(0.6)
                .Rotate(0, 0, i * 120)
                .At(0.3, 0, 0)
                .Rotate(0, 0, -20)
                .Pillow(i == 0 ? Sky : Lagoon, Outlines.Drop, 0.6, 0.15);
    }

    /// <summary>A pad's disc, with a radius of 1.</summary>
    public static void PadRing(Pen pen)
    {
        pen.At(0, 0.055, 0).Patch(Cream.Flat, 1, 1);
        pen.At(0, 0.07, 0).Patch(Lagoon.Flat, 0.82, 0.82);
        pen.At(0, 0.085, 0).Patch(Lagoon.Lit, 0.45, 0.45);
        pen.At(0, 0.08, 0).Ink(0.5).Ring(Sun.Matt, 1, 0.05);
        foreach (var spoke in pen.Around(6))
            spoke.At(0, 0.12, 1).Ink(0.4).Ball(White, 0.085);
    }

    /// <summary>A mat that is driven along z.</summary>
    public static void BoostMat(Pen pen)
    {
        pen.At(0, 0.07, 0).Ink(0.7).Box(Sun.Matt, 1.4, 0.06, 2.9, 0.25);
        pen.At(0, 0.11, 0).Box(Lagoon.Flat, 1.22, 0.04, 2.7, 0.25);
    }

    public static void BoostArrow(Pen pen) =>
        pen.Rotate(74, 0, 0).Scale(1.35, 1, 1).Ink(0.5).Pillow(Cream.Matt, Outlines.Arrow, 1.45, 0.07);
}
