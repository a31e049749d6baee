/*
 * Draws the meshes of the obstacles with a Pen, a few solids and outlines at a time. Drawing calls
 * and moves such as At and Rotate return a pen, so a part drawn from another part's pen follows
 * its position and tilt. Around and Mirrored repeat a detail about the upright axis or on both
 * sides. Pieces that move by themselves, such as OilDrop, Arrows or Whirl, are separate methods,
 * because ObstacleLooks makes each a scene object of its own; where two pieces must meet, their
 * positions there depend on the sizes here.
 */
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The obstacles, about their foot. Cars come from -z. Each has some berry on it, the colour of danger.</summary>
static class ObstacleModels
{
    /// <summary>A puddle with an outline, and two drops beside it.</summary>
    static Pen Pool(Pen pen, Paint paint, double size)
    {
        foreach (var (x, z, radius) in new[] { (0, 0, size), (size, -size * 0.95, 0.17), (-size * 0.9, -size, 0.12) })
        {
            // The dark patch is a little larger and lies 0.015 lower than the coloured one, so
            // just its rim shows as an outline and the two surfaces do not flicker through each
            // other.
            pen.At(x, 0.01, z).Patch(Night, radius + 0.06, radius * 1.25 + 0.08, 0.1);
            pen.At(x, 0.025, z).Patch(paint.Flat, radius, radius * 1.25, 0.1);
        }
        // Returns a pen just above the surface, on which callers lay further patches.
        return pen.At(0, 0.04, 0);
    }

    public static void OilCan(Pen pen)
    {
        var oil = Pool(pen, Grape.Shaded, 0.95);
        // Each patch is 0.012 higher and 0.1 narrower than the one before, from 0.66 down to 0.36,
        // so that the lower colours remain visible as bands of a rainbow film.
        foreach (var (i, paint) in new[] { Pink, Sun, Lagoon, Grape }.Index())
            oil.At(-0.1, i * 0.012, -0.2).Patch(paint.Flat, 0.66 - i * 0.1, 0.8 - i * 0.13, 0.1);
        // Everything drawn from this pen shares the can's tilt. The fall of the drop in
        // ObstacleLooks.OilCan starts at the spout's tip, so a change here has to be carried over.
        var can = pen.Ink(0.7).At(0.42, 0.2, 0.6).Rotate(0, -15, 32);
        // The profile is a list of radius and height, and starts and ends at radius 0 to close the
        // bottom and the top.
        can.Lathe(Berry, (0, 0), (0.46, 0), (0.46, 0.1), (0.42, 0.55), (0.12, 0.75), (0, 0.75));
        can.At(0, 0.1, 0).Ink(0.4).Ring(Sun.Matt, 0.44, 0.05);
        can.Tube(Tin.Matt, (0, 0.7, 0, 0.1), (0, 1.15, 0, 0.07), (-0.5, 1.2, 0, 0.05));
        can.At(0.5, 0.42, 0).Rotate(90, 0, 0).Ink(0.5).Ring(Tin.Matt, 0.2, 0.05);
        can.At(0, 0.36, -0.41).Ink(0.3).Pillow(Cream, Outlines.Drop, 0.3, 0.06);
    }

    public static void OilDrop(Pen pen) => pen.Ink(0.5).Pillow(Grape, Outlines.Drop, 0.26, 0.1);

    public static void TrestleLeg(Pen pen)
    {
        foreach (var z in new[] { -0.3, 0.3 })
            pen.Ink(0.6).Tube(Wood.Matt, (0, 0.1, z, 0.08), (0, 1.15, 0, 0.08));
        // The ball reaches down to 1.27 - 0.14 = 1.13, and so covers the joint where the two
        // struts meet at 1.15.
        pen.At(0, 1.27, 0).Ink(0.6).Ball(Berry, 0.14);
    }

    public static void TrestlePlank(Pen pen)
    {
        // The blocks are 0.37 apart and reach 0.2 to either side, so neighbours overlap by 0.03
        // and leave no gap. Counting from -2 puts berry at both ends and in the middle.
        for (var i = -2; i <= 2; i++)
            pen.Ink(0.6).At(i * 0.37, 0, 0).Box(i % 2 == 0 ? Berry.Matt : White.Matt, 0.2, 0.18, 0.07, 0.25);
    }

    public static void AppleCrate(Pen pen)
    {
        var middle = pen.Rotate(0, 20, 0).At(0, 0.58, 0).Ink(0.7).Box(Clay.Matt, 0.54, 0.52, 0.54, 0.2);
        // One side is drawn and repeated four times about the crate: a corner post, two slats, a
        // slanting brace and an apple. A single post per side is enough, since the next side
        // supplies the other corner.
        foreach (var side in middle.Ink(0.45).Around(4))
        {
            side.At(0.53, 0, 0.53).Box(Wood.Matt, 0.1, 0.55, 0.1, 0.3);
            foreach (var y in new[] { -0.43, 0.43 })
                side.At(0, y, 0.55).Box(Wood.Matt, 0.52, 0.11, 0.06, 0.3);
            side.At(0, 0, 0.54).Rotate(0, 0, 38).Box(Berry.Matt, 0.58, 0.1, 0.045, 0.3);
            side.At(0.24, 0.62, 0.2).Ball(Coral, 0.21);
        }
        // The fifth apple lies on top of the other four, in the middle, and is the one with a
        // stalk.
        var top = middle.At(0, 0.85, 0).Ink(0.45).Ball(Leaf, 0.21);
        top.At(0, 0.17, 0).Ink(0.3).Tube(Clay.Matt, (0, 0, 0, 0.025), (0.05, 0.14, 0, 0.03));
    }

    /// <summary>A puddle in which somebody has lost a boot.</summary>
    public static void Puddle(Pen pen)
    {
        Pool(pen, Clay.Shaded, 1).Patch(Clay.Flat, 0.86, 1.08, 0.1);
        // The remainders by 2 and 3 vary the lumps without randomness, so the mesh is the same
        // each time. Lump 2 is 0.24 wide and 0.17 high, and lump 3 is 0.34 wide and 0.11 high.
        foreach (var (i, spoke) in pen.Around(7).Index())
            spoke.At(0, 0.06, 0.9).Ink(0.45).Ball(Clay, 0.24 + i % 2 * 0.1, 0.11 + i % 3 * 0.03, 0.17);
        var boot = pen.Ink(0.7).At(0.15, 0.05, 0.25).Rotate(0, 0, -16);
        boot.Lathe(Berry, (0, 0), (0.22, 0), (0.22, 0.4), (0.27, 0.9), (0, 0.9));
        boot.At(-0.24, 0.12, 0).Box(Berry, 0.36, 0.19, 0.22, 0.7);
        boot.At(0, 0.88, 0).Ink(0.5).Ring(Sun, 0.25, 0.07);
    }

    public static void MudBubble(Pen pen) => pen.Ink(0.4).Ball(Clay, 0.17);

    public static void Gum(Pen pen)
    {
        var gum = Pink.Mixed(Berry, 0.35f);
        pen = pen.Ink(0.7);
        pen.At(0, 0.12, 0).Ball(gum, 0.62, 0.26, 0.62);
        // Strands end at 0.8 or 1.0 from the middle by turns, and thin out to 0.09 on the way
        // before swelling into a blob.
        foreach (var (i, spoke) in pen.Around(7).Index())
            spoke
                .Scale(1, 0.7, 1)
                .Tube(gum, (0, 0.18, 0.3, 0.16), (0, 0.14, 0.7, 0.09), (0, 0.22, 0.8 + i % 2 * 0.2, 0.18));
    }

    /// <summary>
    /// The ball's centre is 0.5 above the origin and its radius 0.56, so the sway from
    /// ObstacleLooks swings it from its foot instead of rolling it on the spot.
    /// </summary>
    public static void GumBubble(Pen pen) => pen.Ink(0.7).At(0, 0.5, 0).Ball(Pink, 0.56);

    /// <summary>A steamer's funnel on a lifebuoy.</summary>
    public static void Funnel(Pen pen)
    {
        pen = pen.Ink(0.7);
        pen.At(0, 0.18, 0).Ring(White, 0.55, 0.16);
        pen.Lathe(Berry, (0, 0.05), (0.46, 0.05), (0.42, 0.6), (0.44, 1.15), (0, 1.15));
        pen.At(0, 0.68, 0).Ink(0.4).Lathe(Cream.Matt, (0, -0.12), (0.48, -0.12), (0.48, 0.12), (0, 0.12));
        pen.At(0, 1.16, 0).Ring(Slate, 0.4, 0.12);
        // The funnel is closed at 1.15. This dark disc inside the rim makes it look hollow.
        pen.At(0, 1.2, 0).Patch(Night, 0.36, 0.36);
        pen.Ink(0.5).Tube(Sun.Matt, (0.4, 0.45, 0, 0.05), (0.68, 0.45, 0, 0.05), (0.66, 0.95, 0, 0.1));
    }

    public static void SmokePuff(Pen pen)
    {
        pen.Ink(0.4).Ball(Tin, 0.27);
        foreach (var side in pen.Mirrored)
            side.At(0.25, -0.06, 0).Ink(0.4).Ball(Tin, 0.18);
    }

    public static void Bollard(Pen pen)
    {
        pen.Ink(0.7).Lathe(Slate, (0, 0.03), (0.5, 0.03), (0.5, 0.16), (0.2, 0.22), (0.18, 0.7), (0, 0.7));
        foreach (var y in new[] { 0.32, 0.45 })
            pen.At(0, y, 0).Ink(0.4).Ring(Sand.Matt, 0.23, 0.07);
    }

    /// <summary>The poles point along z, and upwards enough for the horseshoe to show from the road.</summary>
    public static void Magnet(Pen pen) =>
        PowerupModels.Horseshoe(pen.Rotate(40, 0, 0).At(0, 0.45, 0).Scale(1.4), Berry);

    public static void Post(Pen pen)
    {
        pen = pen.Ink(0.7);
        pen.At(0, 0.14, 0).Ball(Slate, 0.45, 0.16, 0.45);
        pen.Pole(White.Matt, 1.7, 0.08);
        pen.At(0, 1.8, 0).Ball(Berry, 0.14);
    }

    /// <summary>Two arrows that disagree.</summary>
    public static void Arrows(Pen pen)
    {
        // The angles 96 and -84 are half a turn apart, so the arrows point in opposite directions,
        // both 6 degrees off level. The scale follows the rotation and therefore stretches each
        // arrow in its own frame.
        pen.At(0, 1.35, 0).Rotate(0, 0, 96).Scale(0.75, 1.35, 1).Ink(0.7).Pillow(Sun, Outlines.Arrow, 1, 0.16);
        pen.At(0, 0.68, 0).Rotate(0, 0, -84).Scale(0.75, 1.35, 1).Ink(0.7).Pillow(Berry, Outlines.Arrow, 1, 0.16);
    }

    public static void IcePatch(Pen pen)
    {
        Pool(pen, Ice, 0.8);
        // The crystals lean outwards by 24 degrees, and their tips alternate between 0.45 and 0.6.
        foreach (var (i, spoke) in pen.Around(5).Index())
            spoke
                .At(0, 0, 0.5)
                .Rotate(24, 0, 0)
                .Ink(0.5)
                .Lathe(Ice, (0, 0), (0.14, 0), (0.17, 0.25), (0, 0.45 + i % 2 * 0.15));
    }

    public static void Snowflake(Pen pen)
    {
        // The arms lie in the xy plane, 60 degrees apart, so the spin about z in ObstacleLooks
        // turns the flake like a wheel.
        for (var i = 0; i < 6; i++)
        {
            var arm = pen.Ink(0.6).Rotate(0, 0, i * 60);
            arm.Pole(Sky.Matt, 0.66, 0.075);
            foreach (var side in arm.Mirrored)
                side.At(0, 0.38, 0).Rotate(0, 0, 50).Pole(Sky.Matt, 0.2, 0.055);
            arm.At(0, 0.7, 0).Ball(White, 0.1);
        }
        pen.Ink(0.6).Ball(Berry, 0.2);
    }

    /// <summary>A cube of size 1 whose top is low enough for the driver to look out.</summary>
    public static void IceBlock(Pen pen)
    {
        pen.At(0, -0.12, 0).Ink(0.6).Box(Ice, 0.62, 0.27, 0.6, 0.25);
        foreach (var side in pen.Around(4))
        {
            side.At(0.46, 0.16, 0.44).Ink(0.4).Ball(Snow, 0.17, 0.08, 0.15);
            // Two slanting glints for each side. At 0.61 and 0.012 thick they reach 0.622, just
            // clear of the block's faces at 0.6 and 0.62.
            foreach (var x in new[] { -0.3, -0.14 })
                side.At(x, -0.1, 0.61).Rotate(0, 0, -30).Box(White.Flat, 0.025, 0.15, 0.012);
        }
    }

    /// <summary>A sleepy snail that crosses the road along x.</summary>
    public static void Snail(Pen pen)
    {
        pen = pen.Ink(0.7);
        pen.Tube(Leaf, (0.85, 0.1, 0, 0.07), (0.2, 0.2, 0, 0.26), (-0.62, 0.1, 0, 0.24), (-0.62, 0.62, 0, 0.22));
        var shell = pen.At(0.18, 0.76, 0).Ball(Berry, 0.56, 0.56, 0.36);
        // Draws the spiral on both flat sides of the shell. The ball is drawn again with the same
        // radii and no ink, because the points of the spiral are asked from the pen that Ball
        // returns.
        foreach (var face in shell.Around(2))
        {
            var ball = face.Ink(0).Ball(Berry, 0.56, 0.56, 0.36);
            // The reach grows in step with the angle, which keeps the windings evenly spaced. The
            // last of the 30 points has an angle of 14.5 radians, about 2.3 turns, and a reach of
            // 60.9.
            var turns = Enumerable.Range(0, 30).Select(i => (Reach: i * 2.1, Angle: i * 0.5));
            ball.Tube(
                Sun.Matt,
                0.045,
                turns.Select(at => ball.OnSurface(at.Reach * Math.Cos(at.Angle), at.Reach * Math.Sin(at.Angle)))
            );
        }
        // Turning by 190 degrees brings the face round towards -z, where the cars come from, and a
        // little to one side.
        var head = pen.At(-0.64, 0.7, -0.04).Rotate(0, 190, 0).Ball(Leaf, 0.28);
        head.OnSurface(0, -10).Ink(0).Pillow(Night, Outlines.Grin, 0.24, 0.03);
        foreach (var side in head.Mirrored)
        {
            side.Ink(0.5).Tube(Leaf.Matt, (0.1, 0.2, 0, 0.045), (0.18, 0.5, 0, 0.04));
            DriverParts.Eye(side.At(0.19, 0.55, 0.04), 0.13);
            side.At(0.19, 0.62, 0.04).Ink(0.3).Ball(Leaf, 0.15, 0.1, 0.1);
        }
    }

    /// <summary>The ball of wool on which the moths live, with its knitting needles.</summary>
    public static void Woolball(Pen pen)
    {
        var ball = pen.At(0, 0.55, 0).Ink(0.7).Ball(Berry, 0.48);
        // Two bundles of three strands cross at different tilts. The term i * i * 0.035 narrows
        // the outer strands to follow the ball: the pink ones have radius 0.5 in the middle and
        // 0.465 at either side.
        foreach (var tilt in new[] { 35, -50 })
            for (var i = -1; i <= 1; i++)
                ball.Rotate(tilt < 0 ? 25 : 0, 0, tilt)
                    .At(0, i * 0.17, 0)
                    .Ink(0.3)
                    .Ring(tilt < 0 ? Pink.Matt : Berry.Lit, (tilt < 0 ? 0.5 : 0.47) - i * i * 0.035, 0.055);
        // The needles start at the ball's centre and lean 24 degrees to either side, so they cross
        // inside the wool.
        foreach (var side in ball.Ink(0.5).Mirrored)
        {
            side.Rotate(0, 0, 24).Pole(Wood.Matt, 0.95, 0.035);
            side.Rotate(0, 0, 24).At(0, 0.98, 0).Ball(Sun, 0.09);
        }
        pen.Ink(0.4)
            .Tube(
                Pink.Matt,
                (0, 0.1, -0.2, 0.05),
                (-0.9, 0.08, -0.3, 0.05),
                (0.3, 0.08, -0.8, 0.05),
                (-0.6, 0.08, -1.1, 0.05)
            );
    }

    public static void Gate(Pen pen)
    {
        // The ring is turned upright about a centre at 0.95. It reaches 0.78 + 0.12 = 0.9 from
        // there, which leaves its lowest point 0.05 above the road.
        var middle = pen.Ink(0.7).At(0, 0.95, 0);
        middle.Rotate(90, 0, 0).Ring(Berry, 0.78, 0.12);
        middle.Ink(0).Ball(Grape.Shaded, 0.76, 0.76, 0.03);
        foreach (var side in pen.Mirrored)
            side.At(0.5, 0.16, 0).Ink(0.7).Box(Slate, 0.22, 0.14, 0.3, 0.5);
    }

    public static void Whirl(Pen pen)
    {
        // Three spiral arms, 120 degrees apart. Each has ten points that turn by 28 degrees and
        // move out by 0.066, ending 0.644 from the middle and so inside the gate's disc of 0.76.
        // The tube's radius of 0.06 lets it stand out from the disc, which is 0.03 deep.
        for (var arm = 0; arm < 3; arm++)
            pen.Tube(
                (arm == 0 ? White : Lilac).Flat,
                0.06,
                Enumerable.Range(0, 10).Select(i => pen.Rotate(0, 0, arm * 120 + i * 28).At(0, 0.05 + i * 0.066, 0))
            );
    }

    public static void Orbit(Pen pen)
    {
        // The balls stand 120 degrees apart at heights 0.5, 1 and 1.5. Their distance of 1.05 from
        // the upright axis takes them clear of the ring, which ends at 0.9.
        foreach (var (i, spoke) in pen.Around(3).Index())
            spoke.At(0, 0.5 + i * 0.5, 1.05).Ink(0.4).Ball(Lilac, 0.12);
    }
}
