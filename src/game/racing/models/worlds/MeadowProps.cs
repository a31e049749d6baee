/*
 * Draws plants, creatures and a few objects with a Pen, mostly standing on y = 0 at the pen's
 * origin. Details hang on the pen that a shape returns, so eyes, fruit and flowers follow the ball
 * that they sit on. Tree hands its crown's pens back for that purpose, and FruitTree hangs fruit
 * on them. Where things look scattered, the angles come from the loop's index, so a model is the
 * same each time it is drawn.
 */
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.Props;

namespace Zorvane.Racing;

/// <summary>The meadow's single plants and creatures.</summary>
static class MeadowProps
{
    /// <summary>Adds a tree and returns the balls of its crown.</summary>
    public static List<Pen> Tree(Pen pen, Paint top, Paint below)
    {
        Shade(pen, 1.8);
        pen.Lathe(Clay.Matt, (0, 0), (0.55, 0), (0.28, 0.4), (0.24, 1.4), (0.45, 2.3), (0, 2.3));
        List<Pen> balls = [pen.At(0, 3.9, 0).Ball(top, 1.25)];
        foreach (var bough in pen.Around(4))
        {
            // The crown's top ball is already in the list, so the count is 1 at the first bough,
            // which is high; the next is low, and so on. Another ball added before the loop would
            // swap them.
            var isHigh = balls.Count % 2 == 1;
            balls.Add(
                bough.At(0, isHigh ? 2.95 : 2.7, 0.95).Ball(isHigh ? below.Mixed(top, 0.5f) : below, 1.1, 1, 1.1)
            );
        }
        return balls;
    }

    public static void FruitTree(Pen pen)
    {
        // Puts three fruits on each of the five balls. The + 60 keeps the value before % positive,
        // as C# would otherwise return a negative remainder, so heights stay between -20 and 29
        // degrees. On the first ball they are 0, 15 and -20.
        foreach (var (i, ball) in Tree(pen, Leaf, Bush).Index())
        foreach (var angle in new[] { -40, 75, 190 })
            ball.OnSurface(angle + i * 25, (i * 37 + angle + 60) % 50 - 20).Ball(Ember, 0.2);
    }

    public static void Poplar(Pen pen)
    {
        pen.Pole(Clay.Matt, 1.4, 0.2);
        // The crown starts at 0.9 and the trunk ends at 1.4, so the trunk's top is hidden.
        pen.Lathe(Moss.Mixed(Bush, 0.5f), (0, 0.9), (1.3, 1), (1.2, 3), (0.4, 5.4), (0, 5.6));
    }

    public static void Shrub(Pen pen)
    {
        Shade(pen, 1.4);
        var top = pen.At(0, 0.55, 0).Ball(Leaf, 0.85);
        foreach (var side in pen.Rotate(0, 80, 0).Mirrored)
            side.At(0.8, 0.3, 0).Ball(Bush, 0.62);
        // Steps of 103 degrees scatter the seven flowers round the ball, and the remainder keeps
        // them on its upper half: 12, 41, 25 and so on, at most 56 degrees up.
        for (var i = 0; i < 7; i++)
            top.OnSurface(i * 103, 12 + i * 29 % 45).Ball(Coral, 0.1);
    }

    public static void Fern(Pen pen)
    {
        Shade(pen, 1);
        pen.Rotate(0, 20, 0).Curl(Leaf.Matt, 2, 0.5, 0.1);
        pen.Rotate(0, 170, -14).Curl(Leaf.Matt, 1.3, 0.38, 0.085);
        // Each leaf leans first and then moves 0.7 along its own axis, about half its length, so
        // that all of them spring from the middle.
        foreach (var leaf in pen.Around(5))
            leaf.Rotate(34, 0, 0).At(0, 0.7, 0).Pillow(Bush.Matt, Outlines.Blade, 1.5, 0.07);
    }

    public static void Tuft(Pen pen)
    {
        foreach (var (lean, height) in new[] { (-32, 0.3), (0, 0.42), (30, 0.34) })
            pen.Rotate(0, 20, lean).Tube(Leaf.Mixed(Leaf.Shaded, 0.5f).Flat, (0, 0, 0, 0.055), (0, height, 0, 0.025));
    }

    /// <summary>Its head is two crossed blooms, so that it reads from every side.</summary>
    public static void Daisy(Pen pen, Paint petals)
    {
        const string head =
            "M-12-17C-32-62 32-62 12-17C50-50 69 11 20 6C63 32 11 69 0 21C-11 69-63 32-20 6C-69 11-50-50-12-17Z";
        pen.Pole(Moss.Flat, 0.7, 0.04);
        pen.Rotate(0, 0, -50).At(0, 0.22, 0).Pillow(Bush.Flat, Outlines.Blade, 0.45, 0.02);
        foreach (var angle in new[] { 0, 90 })
            pen.At(0, 0.82, 0).Rotate(0, angle, 0).Pillow(petals.Flat, head, 0.62, 0.02);
        pen.At(0, 0.82, 0).Ball(Sun.Flat, 0.12);
    }

    public static void Boulders(Pen pen)
    {
        Shade(pen, 1.5);
        pen.At(-0.3, 0.3, 0).Box(Stone.Mixed(White, 0.25f), 1, 0.75, 0.85, 0.8);
        pen.At(0.85, 0.15, -0.3).Ball(Stone.Mixed(White, 0.25f), 0.6, 0.45, 0.55);
    }

    public static void Pumpkin(Pen pen)
    {
        // The ribs' centres are about 0.52 apart and each is 1.2 wide, so they merge into one body
        // with grooves.
        foreach (var rib in pen.Around(7))
            rib.At(0, 0.8, 0.6).Ball(Ember.Mixed(Sun, 0.35f), 0.6, 0.85, 0.72);
        pen.At(0, 1.4, 0).Curl(Bush.Matt, 0.55, 0.26, 0.08);
    }

    /// <summary>Ten units of fence along x.</summary>
    public static void Fence(Pen pen)
    {
        for (var i = 0; i < 4; i++)
        {
            // The posts stand at -3.75, -1.25, 1.25 and 3.75. Half a gap is left at each end, so
            // stretches set end to end keep the spacing of 2.5.
            var post = pen.At(i * 2.5 - 3.75, 0, 0);
            post.Pole(Wood.Matt, 1.2, 0.15);
            if (pen.Theme == RaceTheme.Snow)
                post.At(0, 1.35, 0).Ball(Snow, 0.26, 0.18, 0.26);
        }
        // The rails run the full ten units and so meet those of the next stretch.
        foreach (var y in new[] { 0.45, 0.95 })
            pen.Tube(Wood.Matt, (-5, y, 0, 0.09), (5, y, 0, 0.09));
    }

    public static void Duck(Pen pen)
    {
        pen.At(0, 0.3, 0).Ball(Sun, 0.5, 0.4, 0.65).At(0, 0.25, -0.6).Ball(Sun, 0.2, 0.25, 0.2);
        var head = pen.At(0, 0.92, 0.35).Ball(Sun, 0.36);
        head.OnSurface(0, -12).Ball(Ember.Matt, 0.2, 0.08, 0.22);
        foreach (var side in head.Mirrored)
        {
            side.OnSurface(40, 18).Ink(0).Ball(Night, 0.06);
            // The wings are placed from the head's pen, not the body's: 0.55 below it and 0.4
            // behind. Moving the head moves them too.
            side.At(0.42, -0.55, -0.4).Ball(Sun.Mixed(Ember, 0.3f).Matt, 0.12, 0.22, 0.36);
        }
    }

    public static void Mole(Pen pen)
    {
        // The body reaches from -0.8 to 1.6, so a mole placed on the ground is sunk into it by a
        // third.
        var body = pen.At(0, 0.4, 0).Ball(Slate.Mixed(Lilac, 0.35f), 0.62, 1.2, 0.62);
        body.OnSurface(0, 26).Ball(Pink, 0.19, 0.15, 0.22);
        foreach (var side in body.Mirrored)
        {
            DriverParts.Eye(side.OnSurface(28, 42), 0.15);
            side.OnSurface(48, 4).Ball(Pink.Matt, 0.2, 0.16, 0.14);
        }
    }

    public static void Snail(Pen pen)
    {
        pen.Tube(Sand, (0, 0.15, -1.5, 0.12), (0, 0.3, 0.9, 0.4), (0, 1.3, 1.1, 0.38));
        var shell = pen.At(0, 1.15, -0.25).Ball(Lilac, 0.55, 0.95, 0.95);
        foreach (var side in shell.Mirrored)
        {
            side.At(0.5, 0, 0.5).Rotate(0, 90, 0).Curl(Grape.Matt, 0, 0.55, 0.1);
            // The eye stalks are given relative to the shell at (0, 1.15, -0.25), so they start at
            // y 1.55 and z 1.1, inside the head's end of the body tube.
            side.Tube(Sand.Matt, (0.15, 0.4, 1.35, 0.08), (0.3, 0.95, 1.45, 0.07));
            side.At(0.3, 1, 1.45).Ball(White, 0.2).OnSurface(20, 0).Ball(Night, 0.1);
        }
    }

    public static void ButterflyBody(Pen pen) => pen.Tube(Grape.Flat, (0, 0, -0.16, 0.04), (0, 0, 0.16, 0.06));

    /// <summary>
    /// Draws one wing, on the +x side, with its root at the origin, so it can be turned there. The
    /// first turn raises it by 35 degrees and the second lays the outlines flat.
    /// </summary>
    public static void ButterflyWing(Pen pen)
    {
        pen = pen.Rotate(0, 0, 35).Rotate(90, 0, 0);
        pen.At(0.22, 0.12, 0).Pillow(Sun.Flat, Outlines.Wing, 0.5, 0.02);
        pen.Rotate(0, 0, -70).At(0.17, 0.08, 0).Pillow(Coral.Flat, Outlines.Wing, 0.36, 0.02);
    }

    public static void Balloon(Pen pen)
    {
        pen.Lathe(Ember, Cream, 12, (0, 1.4), (0.7, 1.4), (2.6, 4), (2.7, 6), (1.4, 7.2), (0, 7.3));
        // The origin is the basket's middle, so the basket hangs 0.45 below the height at which a
        // balloon is placed. The ropes run from inside it to just within the envelope's mouth at
        // 1.4.
        pen.Box(Clay.Matt, 0.6, 0.45, 0.6, 0.5);
        foreach (var rope in pen.Around(4))
            rope.Tube(Clay.Flat, (0.45, 0.3, 0, 0.08), (0.7, 1.7, 0, 0.08));
    }
}
