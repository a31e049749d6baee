/*
 * Draws harbour objects with a Pen, each around its own origin, for scenery code to place, turn
 * and scale. Larger things are built from smaller ones: SailingBoat stands on Hull, Rock lays a
 * Ripple around itself and StandingGull adds legs and folded wings to GullBody. GullBody and
 * GullWing are separate so that a flying gull can move its wings. No state is kept, so the result
 * depends on the pen and paints passed in.
 */
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The harbour's single things. What floats has its waterline at y = 0.</summary>
static class HarbourProps
{
    /// <summary>
    /// Lifted to 0.06 so that the foam lies above the water. The lift scales with the pen: at 0.55
    /// it is only 0.033.
    /// </summary>
    public static void Ripple(Pen pen, double x, double z) => pen.At(0, 0.06, 0).Patch(Foam, x, z, 0.04);

    /// <summary>A mooring post beside the quay, whose surface is at y = 0.</summary>
    public static void Pile(Pen pen)
    {
        // The foot is at -1.2 and the post is 2.4 long, so it ends at 1.2, where the cap hides the
        // edge.
        pen.At(0, -1.2, 0).Lathe(Clay.Mixed(Wood, 0.35f).Matt, (0, 0), (0.3, 0), (0.28, 2.2), (0.28, 2.4), (0, 2.4));
        pen.At(0, 1.18, 0).Ball(White.Matt, 0.33, 0.16, 0.33);
        pen.At(0, 0.55, 0).Ring(Sand.Matt, 0.3, 0.07);
    }

    /// <summary>1.2 high.</summary>
    public static void Barrel(Pen pen)
    {
        var staves = Wood.Mixed(Clay, 0.25f).Matt;
        pen.Lathe(Wood.Matt, staves, 12, (0, 0), (0.4, 0), (0.44, 0.1), (0.58, 0.6), (0.44, 1.1), (0.4, 1.2), (0, 1.2));
        // The hoops sit at equal distances from both ends, since 1.2 - 0.28 = 0.92. The side is
        // about 0.49 wide there, so a ring of 0.485 is half sunk in it; a new profile needs a new
        // radius.
        foreach (var y in new[] { 0.28, 0.92 })
            pen.Ink(0).At(0, y, 0).Ring(Clay.Matt, 0.485, 0.055);
    }

    public static void Crate(Pen pen, Paint paint)
    {
        // A half size of 0.6 at y 0.6 stands the crate on y = 0 and makes it 1.2 high, the step
        // that stacked crates rely on.
        pen.At(0, 0.6, 0).Box(paint.Matt, 0.6, 0.6, 0.6, 0.2);
        // Each brace is centred at 0.58 with a half depth of 0.06, so it stands 0.04 proud of the
        // crate's face.
        foreach (var side in pen.Ink(0).Around(4))
            side.At(0, 0.6, 0.58).Rotate(0, 0, 45).Box(paint.Mixed(Cream, 0.6f).Matt, 0.62, 0.1, 0.06, 0.3);
    }

    /// <summary>Lies flat.</summary>
    public static void LifeBelt(Pen pen) =>
        pen.Lathe(Coral, White, 8, (0.4, 0.14), (0.56, 0.14), (0.56, -0.14), (0.26, -0.14), (0.26, 0.14), (0.4, 0.14));

    public static void Rock(Pen pen)
    {
        Ripple(pen, 2, 1.7);
        pen.Lathe(Stone, (0, -0.3), (1.3, -0.3), (1.25, 1), (0.6, 2.3), (0, 2.4));
        pen.At(1.1, 0.3, 0.5).Ball(Stone.Mixed(White, 0.2f), 0.8, 0.85, 0.75);
        pen.At(0, 0.1, 0).Ring(Leaf.Matt, 1.17, 0.2);
    }

    public static void GullBody(Pen pen)
    {
        pen.Tube(White, (0, 0.05, -0.65, 0.06), (0, -0.03, -0.1, 0.3), (0, 0, 0.25, 0.22));
        // Beak and eyes hang on the pen that the head returns, so they follow when the head is
        // moved.
        var head = pen.At(0, 0.28, 0.36).Ball(White, 0.21);
        head.Tube(Ember.Matt, (0, -0.02, 0.16, 0.08), (0, -0.06, 0.45, 0.02));
        foreach (var side in head.Mirrored)
            side.OnSurface(50, 15).Ink(0).Ball(Night, 0.045);
    }

    public static void GullWing(Pen pen) =>
        pen.Rotate(0, 0, 12).At(0.7, 0.05, 0).Rotate(90, 100, 0).Pillow(White, Outlines.Blade, 1.4, 0.09);

    public static void StandingGull(Pen pen)
    {
        GullBody(pen.At(0, 0.55, 0));
        foreach (var side in pen.Mirrored)
        {
            // The legs start at y = 0 and are 0.35 high, while the belly comes down to about 0.22,
            // so their tops are hidden in it.
            side.At(0.09, 0, 0).Pole(Ember.Flat, 0.35, 0.035);
            side.At(0.2, 0.6, -0.18).Ball(Tin.Matt, 0.08, 0.16, 0.38);
        }
    }

    public static void Fish(Pen pen)
    {
        var body = pen.Ball(Ember, 0.22, 0.38, 0.6);
        pen.At(0, 0, -0.78).Rotate(0, 90, 0).Rotate(0, 0, -90).Pillow(Coral.Matt, Outlines.Bunting, 0.75, 0.06);
        // The pupil is deeper than the white, 0.08 against 0.05, and so shows through its front.
        foreach (var side in body.Mirrored)
            side.OnSurface(42, 14).Ball(White.Flat, 0.11, 0.11, 0.05).Ball(Night, 0.06, 0.06, 0.08);
    }

    /// <summary>A hull 2 wide and 5 long.</summary>
    public static void Hull(Pen pen, Paint paint)
    {
        // Only z is stretched: the round hull of radius 1.1 becomes 2.2 wide and about 5 long. Its
        // keel is at -0.5, under the waterline.
        var hull = pen.Scale(1, 1, 2.3);
        hull.Lathe(paint.Matt, (0, -0.5), (0.7, -0.5), (1.05, 0.3), (1.1, 0.9), (0, 0.8));
        hull.At(0, 0.85, 0).Ring(Cream.Matt, 1, 0.11);
        hull.At(0, 0.88, 0).Patch(Wood, 0.95, 0.95);
    }

    public static void SailingBoat(Pen pen, Paint hull, Paint sail)
    {
        const string cloth = "M-22-78Q26-36 46 30Q10 38-22 32Z";
        Hull(pen, hull);
        pen.At(0, 0.8, 0.4).Pole(Clay.Matt, 5, 0.11);
        // The turn of 65 degrees lays the sails mostly along the hull. The smaller one uses the
        // mirrored pen to stand on the mast's other side.
        var rig = pen.At(0, 2.9, 0.4).Rotate(0, 65, 0);
        rig.At(0.95, 0, 0).Pillow(Cream.Matt, cloth, 3.7, 0.22);
        rig.Mirrored[1].At(0.7, -0.4, 0).Pillow(sail.Matt, cloth, 2.6, 0.16);
        rig.At(0.3, 3.1, 0).Pillow(hull.Flat, Outlines.Pennant, 0.9, 0.05);
    }

    public static void Parasol(Pen pen, Paint paint)
    {
        Props.Shade(pen, 1.4);
        pen.Pole(Cream.Matt, 2.6, 0.08);
        pen.Lathe(paint.Matt, Cream.Matt, 10, (0, 2.2), (1.7, 2), (1.3, 2.7), (0, 3));
    }

    public static void Palm(Pen pen)
    {
        Props.Shade(pen.At(0.5, 0, 0), 1.4);
        // The trunk leans to x 0.8 at its top, so the shade, the fronds and the nuts have matching
        // offsets and must move with it.
        pen.Tube(Wood.Matt, (0, 0, 0, 0.34), (0, 2.4, 0, 0.24), (0.8, 4.6, 0, 0.2));
        foreach (var (i, frond) in pen.At(0.8, 4.7, 0).Around(6).Index())
            frond
                .Scale(1, 0.6, 1)
                .Tube(
                    i % 2 == 0 ? Leaf : Bush,
                    (0, 0, 0, 0.1),
                    (0, 1.1, 1, 0.5),
                    (0, 0.2, 2, 0.35),
                    (0, -1.2, 2.3, 0.08)
                );
        pen.At(0.6, 4.4, 0.3).Ball(Clay, 0.28).At(0.4, 0, -0.5).Ball(Clay, 0.28);
    }
}
