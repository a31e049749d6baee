/*
 * Draws the snowy world's single things, mostly from a Pen at the thing's foot; the lantern hangs
 * below its pen and the twig arm starts at the shoulder. Faces and the sledge's nose point along
 * +z, so callers turn the pen to aim them. SnowScenery arranges several of them into pieces.
 * LampPost and LampGlow work as a pair through _lampHook: one draws the lantern, and the other
 * creates the light that belongs in it.
 */
using System.Numerics;
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.Props;

namespace Zorvane.Racing;

/// <summary>The snowy world's single things.</summary>
static class SnowProps
{
    /// <summary>
    /// LampPost's tube ends at these same numbers, so the two have to change together. LampPost
    /// passes 0 for z, so Z has to stay 0 for the glow to match.
    /// </summary>
    static readonly Vector3 _lampHook = new(0.9f, 3.3f, 0);

    /// <summary>Hangs from the pen; its middle is 0.5 below.</summary>
    public static void Lantern(Pen pen, Paint paint)
    {
        pen.At(0, -0.5, 0).Lathe(paint.Flat, paint.Lit, 8, (0, -0.32), (0.3, -0.32), (0.4, 0), (0.3, 0.32), (0, 0.32));
        pen.At(0, -0.17, 0).Ball(Slate.Matt, 0.16, 0.07, 0.16);
        pen.At(0, -0.2, 0).Pole(Slate.Flat, 0.2, 0.03);
    }

    /// <summary>Its lantern hangs towards +x.</summary>
    public static void LampPost(Pen pen)
    {
        pen.Tube(
            Slate.Mixed(Grape, 0.4f).Matt,
            (0, 0, 0, 0.11),
            (0, 3, 0, 0.08),
            (0.1, 3.8, 0, 0.08),
            (0.9, 3.8, 0, 0.07),
            (0.9, 3.3, 0, 0.05)
        );
        pen.Ball(Snow, 0.45, 0.3, 0.45);
        Lantern(pen.At(_lampHook.X, _lampHook.Y, 0), Lamplight);
    }

    /// <summary>Creates the glow of a <see cref="LampPost"/> that stands at a point, turned about y.</summary>
    public static SceneObject LampGlow(Vector3 foot, float yaw) =>
        Toy.Glow(Lamplight, 2.6f, foot + Vector3.Transform(_lampHook, Space.Yaw(yaw)) - Vector3.UnitY * 0.55f);

    public static void Drift(Pen pen)
    {
        pen.Ball(Snow, 1.2, 0.85, 1.5);
        pen.At(0.3, 0, 1.4).Ball(Snow, 0.8, 0.5, 0.9);
    }

    /// <summary>6.3 high.</summary>
    public static void FirTree(Pen pen)
    {
        Shade(pen, 2);
        pen.Pole(Clay.Matt, 1.2, 0.3);
        // Width shrinks with the size but height only half as fast: the top tier, at 0.56, keeps
        // 0.78 of its height, which puts its tip at 4 + 2.95 * 0.78 = 6.3.
        foreach (var (y, size) in new[] { (0.9, 1.0), (2.5, 0.78), (4.0, 0.56) })
        {
            var tier = pen.At(0, y, 0).Scale(size, 0.5 + size / 2, size);
            tier.Lathe(Fir, (0, 0), (2.5, -0.1), (1.5, 1.1), (0, 2.4));
            tier.Lathe(Snow.Matt, (0, 1.1), (1.75, 0.95), (1, 1.8), (0.15, 2.9), (0, 2.95));
        }
    }

    /// <summary>
    /// The foot starts at -0.3 so that a leaning crystal stays buried: at 36 degrees, the steepest
    /// lean in SnowScenery, its raised edge is at 0.4 * sin 36 - 0.3 * cos 36, just under 0.
    /// </summary>
    public static void Crystal(Pen pen, Paint paint, double height) =>
        pen.Lathe(
            paint,
            paint.Mixed(White, 0.45f),
            6,
            (0, -0.3),
            (0.4, -0.3),
            (0.65, height * 0.7),
            (0.65, height * 0.76),
            (0, height),
            (0, height)
        );

    /// <summary>4.6 high.</summary>
    public static void SnowmanBody(Pen pen)
    {
        pen.At(0, 1, 0).Ball(Snow, 1.45, 1.25, 1.45);
        var chest = pen.At(0, 2.6, 0).Ball(Snow, 1.05, 0.95, 1.05);
        var head = pen.At(0, 3.9, 0).Ball(Snow, 0.8);
        pen.At(0, 3.3, 0).Ring(Coral.Matt, 0.7, 0.2);
        pen.Tube(Coral.Matt, (0.5, 3.3, 0.6, 0.2), (0.7, 2.9, 0.9, 0.2), (0.65, 2.3, 0.95, 0.22));
        head.Tube(Ember, (0, -0.05, 0.7, 0.16), (0, -0.1, 1.4, 0.04));
        head.Lathe(Lagoon, Mint, 10, (0, 0.4), (0.85, 0.35), (0.6, 1), (0, 1.2));
        head.At(0, 1.3, 0).Ball(Sun, 0.25);
        // The square lifts the ends of the mouth into a smile: the upward angles are -20, -29,
        // -32, -29 and -20.
        for (var i = -2; i <= 2; i++)
            head.OnSurface(i * 13, -32 + i * i * 3).Ball(Slate.Shaded, 0.06);
        foreach (var up in new[] { -20, 10 })
            chest.OnSurface(0, up).Ball(Grape, 0.13);
        foreach (var side in head.Mirrored)
            side.OnSurface(22, 12).Ball(Night, 0.1);
    }

    /// <summary>Reaches from the shoulder towards +x.</summary>
    public static void TwigArm(Pen pen)
    {
        pen.Tube(Clay.Matt, (0, 0, 0, 0.1), (0.8, 0.2, 0, 0.09), (1.3, 0.9, 0, 0.08));
        pen.At(1.38, 1.1, 0).Ball(Coral, 0.27, 0.33, 0.2);
    }

    public static void Penguin(Pen pen)
    {
        var body = pen.At(0, 0.95, 0).Ball(Slate, 0.62, 0.9, 0.58);
        // The belly reaches 0.25 + 0.42 = 0.67 forwards, past the body's 0.58, so it shows as a
        // white front.
        pen.Ink(0).At(0, 0.8, 0.25).Ball(White.Matt, 0.44, 0.58, 0.42);
        body.OnSurface(0, 27).Ball(Ember.Matt, 0.15, 0.08, 0.24);
        pen.At(0, 1.72, 0).Lathe(Coral, (0, -0.1), (0.45, -0.1), (0.25, 0.35), (0, 0.5));
        foreach (var side in body.Mirrored)
        {
            DriverParts.Eye(side.OnSurface(27, 39), 0.13);
            side.At(0.75, 0, 0).Rotate(0, 0, 60).Ball(Slate.Matt, 0.1, 0.42, 0.2);
            side.At(0.25, -0.85, 0.2).Ball(Ember.Matt, 0.17, 0.08, 0.32);
        }
    }

    public static void Sledge(Pen pen)
    {
        pen.At(0, 0.5, 0).Box(Coral.Matt, 0.55, 0.1, 1);
        // The runners curl up and back at +z, which makes that end the front.
        foreach (var side in pen.Mirrored)
            side.Tube(
                Sun.Matt,
                (0.5, 0.1, -1.1, 0.08),
                (0.5, 0.05, 1.2, 0.08),
                (0.5, 0.5, 1.5, 0.08),
                (0.5, 0.7, 1, 0.08)
            );
    }
}
