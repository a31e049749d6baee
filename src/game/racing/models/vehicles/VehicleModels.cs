/*
 * Draws car bodies, wheels and turning extras with a Pen, each call moving or turning the pen and
 * then adding a shape in that local space. The moves leave the pen they start from untouched, so a
 * method can branch many parts off one pen and hand it on to Headlamp, Cockpit or SteeringWheel. A
 * pen returned by a shape sits at that shape, which is how details are set on a surface. Nothing
 * is stored between calls. Heights and offsets are plain numbers that must agree across a body and
 * the helpers it calls.
 */
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>
/// Vehicle bodies, about 1 wide and 1.5 long, with the ground at y = 0 and the nose at +z. A wheel has a radius of
/// <see cref="WheelRadius"/>, turns about x and looks the same from both sides.
/// </summary>
static class VehicleModels
{
    public const float WheelRadius = 0.25f;

    public static void TinRacer(Pen pen)
    {
        pen = pen.Ink(0.5);
        // Box takes half sizes: centred at y 0.37, the hull spans 0.15 to 0.59 and its nose ends
        // at z 0.74. The grille tubes start at 0.745 and the cockpit's heights rely on that top,
        // so move them together.
        var hull = pen.At(0, 0.37, 0.04).Box(Sky, 0.39, 0.22, 0.7, 0.72);
        hull.At(0, -0.06, 0).Ink(0.45).Box(Cream.Matt, 0.42, 0.05, 0.75, 0.72);
        Cockpit(pen, Cream);
        foreach (var x in new[] { -0.07, 0, 0.07 })
            pen.At(x, 0, 0)
                .Ink(0)
                .Tube(Coral.Matt, (0, 0.38, 0.745, 0.022), (0, 0.49, 0.715, 0.022), (0, 0.535, 0.6, 0.022));
        foreach (var side in pen.Mirrored)
        {
            Headlamp(side.At(0.25, 0.46, 0.6));
            side.At(0.26, 0.43, -0.54).Rotate(0, -30, 0).Ink(0.3).Ball(Coral, 0.06, 0.06, 0.045);
        }
    }

    public static void WindingKey(Pen pen)
    {
        pen = pen.Ink(0.45);
        pen.Tube(Sun, (0, 0, 0.05, 0.035), (0, 0, -0.17, 0.04));
        // A ring lies in its local xz plane, so the quarter turn about x stands the key's two
        // loops upright.
        foreach (var side in pen.Mirrored)
            side.At(0.11, 0, -0.17).Rotate(90, 0, 0).Ring(Sun, 0.072, 0.032);
    }

    /// <summary>A washtub between one front wheel and a paddle wheel.</summary>
    public static void Washtub(Pen pen)
    {
        pen = pen.Ink(0.5);
        // The tub's hoops, water and bubbles use this stretched pen, so they follow its oval. The
        // lamp and the tubes use the plain pen and need finished coordinates.
        var tub = pen.At(0, 0.08, 0.02).Scale(1, 1, 1.15);
        var staves = Wood.Mixed(Clay, 0.3f).Matt;
        tub.Lathe(Wood.Matt, staves, 16, (0, 0.14), (0.27, 0.14), (0.32, 0.18), (0.41, 0.5), (0.41, 0.57), (0, 0.55));
        tub.At(0, 0.57, 0).Ring(Clay.Matt, 0.41, 0.05);
        tub.At(0, 0.32, 0).Ink(0).Ring(Slate.Matt, 0.362, 0.024);
        tub.At(0, 0.575, 0).Patch(Sky, 0.37, 0.37);
        // Each bubble turns first and then moves out 0.37, so its angle alone places it along the
        // rim, and the tub's stretch carries the far ones to 0.37 * 1.15 = 0.43 in z.
        foreach (
            var (angle, size) in new[] { (55, 0.08), (75, 0.06), (140, 0.095), (215, 0.085), (236, 0.06), (300, 0.07) }
        )
            tub.Rotate(0, angle, 0).At(0, 0.63, 0.37).Ink(0.3).Ball(White, size);
        Headlamp(pen.At(0, 0.68, 0.58));
        foreach (var side in pen.Ink(0.4).Mirrored)
        {
            side.Tube(
                Coral.Matt,
                (0.14, 0.24, 0.7, 0.03),
                (0.12, 0.62, 0.5, 0.03),
                (0.02, 0.72, 0.46, 0.03),
                (0.22, 0.75, 0.33, 0.03)
            );
            side.Tube(Clay.Matt, (0.24, 0.42, -0.3, 0.035), (0.23, 0.28, -0.64, 0.04));
        }
    }

    public static void PaddleWheel(Pen pen)
    {
        // Lathes, rings and Around work about local y, so this turn lays that axis along x, about
        // which wheels roll.
        var axle = pen.Ink(0.4).Rotate(0, 0, 90);
        axle.Ball(Clay.Matt, 0.11, 0.22, 0.11);
        // Six blades let the two paints alternate all the way round; an odd number would put two
        // coral ones side by side. A blade reaches 0.16 + 0.085 = 0.245, just inside WheelRadius.
        foreach (var (i, blade) in axle.Around(6).Index())
            blade.At(0, 0, 0.16).Box((i % 2 == 0 ? Coral : Cream).Matt, 0.025, 0.16, 0.085);
        foreach (var y in new[] { -0.17, 0.17 })
            axle.At(0, y, 0).Ring(Coral.Matt, 0.215, 0.032);
    }

    /// <summary>A marrow that flies on two leaves.</summary>
    public static void Marrow(Pen pen)
    {
        pen = pen.Ink(0.5);
        var stripes = Leaf.Mixed(Leaf.Lit, 0.55f).Matt;
        // The turn lays the lathe's height along z with its 0.8 end at the nose, so the scale on
        // local z squashes the marrow's height, not its length: half of it is 0.43 * 0.62 = 0.27.
        pen.At(0, 0.37, 0.04)
            .Rotate(90, 0, 0)
            .Scale(1, 1, 0.62)
            .Lathe(Leaf.Matt, stripes, 10, (0, -0.76), (0.12, -0.7), (0.42, -0.4), (0.43, 0.25), (0.2, 0.68), (0, 0.8));
        Cockpit(pen, Moss);
        Headlamp(pen.At(0, 0.36, 0.78));
        pen.At(0, 0.5, 0.56).Rotate(0, 90, 0).Rotate(0, 0, 25).Ink(0.4).Curl(Grass.Matt, 0.14, 0.09, 0.028);
    }

    public static void LeafWing(Pen pen)
    {
        // The order matters: the wing tilts by 14 degrees first and then moves out along its
        // tilted x, so its root stays near the pen's origin. The last two turns only lay the
        // leaf's outline flat and point it outwards.
        var leaf = pen.Rotate(0, 0, 14).At(0.24, 0, 0).Rotate(68, 0, 0).Rotate(0, 0, -100);
        leaf.Ink(0.45).Pillow(Bush, Outlines.BroadLeaf, 0.62, 0.04);
        leaf.Tube(Leaf.Lit, (0, -0.26, -0.025, 0.014), (0, 0, -0.05, 0.012), (0, 0.26, -0.022, 0.008));
    }

    public static void DaisyPropeller(Pen pen)
    {
        var hub = pen.Rotate(-90, 0, 0).Ink(0.35);
        hub.Ball(Sun, 0.09, 0.08, 0.09);
        foreach (var petal in hub.Around(6))
            petal.At(0, 0, 0.17).Ball(White.Matt, 0.06, 0.02, 0.115);
    }

    /// <summary>Filcha's: a golden slipper, set with what she has pinched.</summary>
    public static void Slipper(Pen pen)
    {
        pen = pen.Ink(0.5);
        pen.At(0, 0.37, -0.05).Box(Sun, 0.37, 0.22, 0.6, 0.75);
        // The toe starts at z 0.3, inside the hull that ends at 0.55, so the joint is hidden, and
        // its last point comes back from 0.95 to 0.82 to curl the tip.
        pen.Tube(Sun, (0, 0.36, 0.3, 0.22), (0, 0.3, 0.75, 0.15), (0, 0.5, 0.95, 0.07), (0, 0.68, 0.82, 0.035));
        pen.At(0, 0.7, 0.8).Ink(0.35).Ball(Berry, 0.075);
        pen.At(0, 0.24, 0).Ink(0.45).Box(Cream.Matt, 0.39, 0.05, 0.7, 0.75);
        Cockpit(pen, Berry);
        // The x * x term follows the rounded stern: the middle jewel sits at z -0.64 and the outer
        // ones at -0.64 + 0.04 * 1.2 = -0.592.
        foreach (var (x, paint) in new[] { (-0.2, Sky), (0, Coral), (0.2, Lagoon) })
            pen.At(x, 0.4, -0.64 + x * x * 1.2).Ink(0.3).Ball(paint, 0.07, 0.08, 0.05);
    }

    /// <summary>Dumplock's: a stew pot with a ladle.</summary>
    public static void StewPot(Pen pen)
    {
        var pot = pen.Ink(0.5).Scale(1, 1, 1.35);
        pot.Lathe(Sky.Mixed(Grape, 0.3f), (0, 0.14), (0.36, 0.14), (0.47, 0.3), (0.42, 0.56), (0, 0.56));
        pot.At(0, 0.55, 0).Ring(Cream.Matt, 0.41, 0.05);
        pot.At(0, 0.57, 0).Patch(Ember, 0.38, 0.38);
        // The handles use the unscaled pen to keep their own shape, so their 0.62 must match the
        // stretched pot, whose side is at about 0.45 * 1.35 = 0.6 at this height.
        foreach (var end in pen.Ink(0.4).Around(2))
            end.At(0, 0.42, 0.62).Scale(1.3, 1, 1).Ring(Berry.Matt, 0.12, 0.035);
        var ladle = pen.Ink(0.4).At(-0.24, 0.55, -0.38).Rotate(-22, 0, 16);
        ladle.Pole(Wood.Matt, 0.42, 0.028);
        ladle.At(0, 0.5, 0).Ball(Wood, 0.085, 0.12, 0.04);
        // The pot has its own rim and filling, so it takes the steering wheel alone instead of the
        // whole Cockpit.
        SteeringWheel(pen, Slate);
    }

    /// <summary>Tupwick's: the teapot that goes with his hat.</summary>
    public static void Teapot(Pen pen)
    {
        pen = pen.Ink(0.5);
        var pot = pen.At(0, 0.36, 0).Box(Lagoon, 0.42, 0.25, 0.56, 0.85);
        pen.Tube(Lagoon, (0, 0.3, 0.45, 0.14), (0, 0.3, 0.75, 0.1), (0, 0.62, 0.75, 0.065), (0, 0.68, 0.9, 0.055));
        pen.Tube(
            Cream.Matt,
            (0, 0.5, -0.45, 0.05),
            (0, 0.68, -0.8, 0.055),
            (0, 0.3, -0.88, 0.055),
            (0, 0.24, -0.5, 0.05)
        );
        Cockpit(pen, Cream);
        // The dots are 60 degrees apart but start at 30, which leaves 0 and 180 free for the spout
        // and the handle.
        foreach (var angle in new[] { 30, 90, 150, 210, 270, 330 })
            pot.OnSurface(angle, 14).At(0, 0, 0.018).Ink(0).Ball(Cream.Flat, 0.06, 0.055, 0.03);
    }

    public static void TinWheel(Pen pen) => Wheel(pen, Slate, Cream, Coral);

    public static void TubWheel(Pen pen) => Wheel(pen, Lagoon.Mixed(Slate, 0.35f), Sand, Coral);

    public static void RivalWheel(Pen pen) => Wheel(pen, Slate.Mixed(Berry, 0.3f), Wood, Berry);

    /// <summary>
    /// Works in units of the wheel's radius, so the tyre's 1.02 comes out as 0.255 and its half
    /// width of 0.44 as 0.11.
    /// </summary>
    static void Wheel(Pen pen, Paint tyre, Paint disc, Paint hub)
    {
        var axle = pen.Scale(WheelRadius).Rotate(0, 0, 90);
        // The tread shows from behind that the wheel turns.
        var tread = tyre.Mixed(tyre.Lit, 0.3f);
        axle.Ink(0.5)
            .Lathe(tyre, tread, 8, (0, -0.44), (0.6, -0.46), (1.02, -0.44), (1.02, 0.44), (0.6, 0.46), (0, 0.44));
        // The discs start from the unturned pen because Mirrored flips x, which on the axle pen
        // points up or down. The turn about y then makes local z face outwards on each side.
        foreach (var side in pen.Scale(WheelRadius).Mirrored)
            side.At(0.36, 0, 0)
                .Rotate(0, 90, 0)
                .Ink(0.3)
                .Ball(disc.Matt, 0.6, 0.6, 0.2)
                .At(0, 0, 0.16)
                .Ball(hub, 0.24, 0.24, 0.14);
    }

    /// <summary>
    /// The lens is sunk by 0.015 but is 0.04 deep, so it still stands 0.025 out of the lamp's
    /// front.
    /// </summary>
    static void Headlamp(Pen pen) =>
        pen.Ball(Cream.Matt, 0.1).OnSurface(0, 0).At(0, 0, -0.015).Ink(0.3).Ball(Sun, 0.075, 0.075, 0.04);

    /// <summary>
    /// Its heights are fixed, so a body must fit them: the dark patch at 0.612 clears the tops of
    /// the boxes in TinRacer (0.59) and Teapot (0.61). A taller box would cover it.
    /// </summary>
    static void Cockpit(Pen pen, Paint rim)
    {
        pen.At(0, 0.57, -0.06).Scale(1, 1, 1.1).Ring(rim, 0.3, 0.042);
        pen.At(0, 0.612, -0.06).Patch(Night, 0.29, 0.32);
        SteeringWheel(pen, Slate);
    }

    static void SteeringWheel(Pen pen, Paint paint) =>
        pen.At(0, 0.6, 0.31).Rotate(-62, 0, 0).Ink(0.3).Ring(paint, 0.125, 0.022);
}
