/*
 * Draws the meadow's scenery from simple shapes and lists it in three tables that SceneryLooks
 * reads. Each entry names a method that draws the still model with a Pen and, where something
 * moves, a function that creates the moving parts. SceneryLooks.Create runs both and adds the
 * moving parts to the model, so the two halves meet only through matching coordinates. The Pieces
 * can be built under any theme, which is why Clearing, Shade and Pool take their colours from the
 * pen's theme.
 */
using System.Numerics;
using static Zorvane.Racing.MeadowProps;
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.Props;

namespace Zorvane.Racing;

/// <summary>The meadow's pieces of scenery and its borders.</summary>
static class MeadowScenery
{
    /// <summary>
    /// SceneryLooks.Filler picks an entry by index % length, so the order and number of entries
    /// decide which filler an index gets: with five, index 7 gives the Molehill.
    /// </summary>
    public static SceneryPiece[] Fillers =>
        [
            new("Lawn", Lawn, () => [Butterfly()]),
            new("Sapling", Sapling),
            new("Molehill", Molehill, () => [Mole()]),
            new("Poplars", Poplars),
            new("SnailTrail", Clearing, () => [Circling(Toy.Part("Snail", Snail, ToyRole.Scenery), 2, 10)]),
        ];

    /// <summary>
    /// The cottage's smoke starts at 4.7 because House puts the top of its chimney at 3.9 + 0.7 =
    /// 4.6, over the same x and z. The lake is modelled about the middle of its 2 by 2 cells, and
    /// SceneryLooks.Create moves it there.
    /// </summary>
    public static SceneryPiece[] Pieces =>
        [
            new("Orchard", Orchard),
            new("Blossom", Blossom),
            new("Ferns", Ferns, () => [Butterfly()]),
            new("Pumpkins", Pumpkins),
            new("Pond", Pond, () => [SwimmingDuck(1.6f)]),
            new("Cottage", Cottage, () => [Puffs(new Vector3(1.2f, 4.7f, 0.6f))]),
            new("Tent", Tent, () => [TentFlag()]),
            new("Mill", Mill, () => [Sails()]),
            new("Lake", Lake, () => [SwimmingDuck(5.2f).Scaled(1.1f), Butterfly()]) { Cells = 2 },
        ];

    /// <summary>
    /// SceneryLooks.All asks for indices 0 to 2, so with fewer than three entries creating a border
    /// would fail.
    /// </summary>
    public static SceneryPiece[] Borders => [new("Hedge", Hedge), new("Bank", Bank), new("Paddock", Paddock)];

    static void Lawn(Pen pen)
    {
        Clearing(pen);
        Shrub(pen.At(2.2, 0, 1.8).Scale(0.9));
        Daisies(pen.At(-1, 0, -1), 4);
        Tuft(pen.At(-3, 0, 2.6).Scale(1.6));
        Tuft(pen.At(2.8, 0, -3).Scale(1.4));
    }

    static void Sapling(Pen pen)
    {
        Tree(pen.At(-1.2, 0, 1).Scale(0.8), Leaf.Mixed(Sun, 0.25f), Leaf);
        Tuft(pen.At(2.4, 0, -2).Scale(1.6));
    }

    static void Poplars(Pen pen)
    {
        foreach (var (x, z, size) in new[] { (1.0, -0.8, 0.85), (-0.9, 1, 0.6) })
        {
            Shade(pen.At(x, 0, z), size * 1.3);
            Poplar(pen.At(x, 0, z).Scale(size));
        }
        Daisy(pen.At(-2.6, 0, -2.4).Rotate(0, 45, 0).Scale(1.4), Sky);
    }

    static void Molehill(Pen pen)
    {
        Clearing(pen);
        pen.Ring(Clay.Mixed(Sand, 0.25f).Matt, 0.95, 0.45);
        pen.At(0, 0.1, 0).Patch(Clay.Shaded, 0.8, 0.8);
        pen.At(2.2, 0, 1.6).Ball(Clay.Mixed(Sand, 0.25f), 0.7, 0.5, 0.7);
    }

    /// <summary>
    /// The mole rests 0.35 under the ground in the middle of Molehill's ring, and its bob of 0.65
    /// is greater than that depth. The model needs the MeadowProps prefix, since this method hides
    /// the imported one of the same name.
    /// </summary>
    static SceneObject Mole() =>
        Toy.Part("Mole", MeadowProps.Mole, ToyRole.Scenery, new Vector3(0, -0.35f, 0))
            .With(
                new IdleMotion
                {
                    Spin = new Vector3(0, 35, 0),
                    Bob = new Vector3(0, 0.65f, 0),
                    Period = 2.6f,
                }
            );

    /// <summary>
    /// Sets daisies along a spiral, each 137 degrees on and 0.45 further out than the last. The
    /// second turn takes the 137 back out, which leaves a yaw of 45 + 90 * i, so each stands
    /// diagonally. For i = 2 the place is 274 degrees round at 1.9, the yaw 274 + 45 - 94 = 225,
    /// the scale 1.5 and the colour pink.
    /// </summary>
    static void Daisies(Pen pen, int count)
    {
        for (var i = 0; i < count; i++)
            Daisy(
                pen.Rotate(0, i * 137, 0)
                    .At(0, 0, 1 + i * 0.45)
                    .Rotate(0, 45 + i * (90 - 137), 0)
                    .Scale(1.1 + i % 3 * 0.2),
                i % 3 == 2 ? Pink : White
            );
    }

    static void Orchard(Pen pen)
    {
        FruitTree(pen.At(-1, 0, 1).Scale(1.25));
        Shrub(pen.At(2.4, 0, -2));
        Daisies(pen.At(-1.5, 0, -2), 2);
        pen.At(0.9, 0.2, 0.2).Ball(Ember, 0.24);
    }

    static void Blossom(Pen pen)
    {
        Tree(pen.At(1, 0, 0.5).Scale(1.15), Pink, Pink.Mixed(Pink.Shaded, 0.3f));
        for (var i = 0; i < 9; i++)
            pen.At(1, 0.05, 0.5).Rotate(0, i * 137, 0).At(0, 0, 1 + i * 0.24).Patch(Pink, 0.14, 0.2);
        Boulders(pen.At(-2.6, 0, -2.2).Scale(0.6));
    }

    static void Ferns(Pen pen)
    {
        Clearing(pen);
        Fern(pen.At(-1.8, 0, -1.3).Scale(1.4));
        Fern(pen.At(-1, 0, 2.4).Rotate(0, 100, 0).Scale(0.8));
        Boulders(pen.At(2.2, 0, 1.4));
        Daisies(pen.At(1.5, 0, -1.8), 3);
    }

    static void Pumpkins(Pen pen)
    {
        Clearing(pen);
        foreach (var (x, z, size) in new[] { (-1.6, 1, 1.2), (1.6, -0.6, 0.8), (-0.6, -2.4, 0.5) })
        {
            var pumpkin = pen.At(x, 0, z).Scale(size);
            // The scaled pen shrinks the shadow's height too: at size 0.5 it lies at 0.015, still
            // above the Clearing's 0.01. A size of a third or less would sink it into that patch.
            Shade(pumpkin, 1.45);
            Pumpkin(pumpkin);
            pumpkin
                .Rotate(0, x * 90, 0)
                .At(0, 0.3, 1.7)
                .Rotate(70, 0, 0)
                .Pillow(Bush.Matt, Outlines.BroadLeaf, 1.2, 0.06);
        }
    }

    static void Pond(Pen pen)
    {
        Pool(pen, 3.5, 3);
        Fern(pen.At(3, 0, 2.7));
        Boulders(pen.At(-2.9, 0, -2.6).Scale(0.8));
        LilyPad(pen.At(0.1, 0, 0.2));
    }

    static void Lake(Pen pen)
    {
        Pool(pen, 7.4, 7.1);
        pen.At(0, -0.2, 0).Ball(Grass.Matt, 2.8, 0.9, 2.6);
        // The island's top is at 0.9 - 0.2 = 0.7, so a foot at 0.6 buries the trunk a little and
        // leaves no gap.
        Tree(pen.At(0, 0.6, 0).Scale(0.9), Pink, Pink.Mixed(Pink.Shaded, 0.3f));
        foreach (var (i, shore) in pen.Rotate(0, 40, 0).Around(4).Index())
        {
            LilyPad(shore.At(2, 0, 3.2));
            if (i % 2 == 0)
                Fern(shore.At(0, 0, 8).Scale(1.2));
            else
                Boulders(shore.At(0, 0, 7.8));
        }
    }

    static void LilyPad(Pen pen)
    {
        pen.At(0, 0.065, 0).Patch(Leaf, 0.6, 0.55);
        pen.At(0.1, 0.2, 0).Ball(Pink, 0.22, 0.18, 0.22);
    }

    static void Cottage(Pen pen)
    {
        Clearing(pen);
        House(pen, Cream, Ember, Sky, Sky);
        Shrub(pen.At(3, 0, -2.2).Scale(0.8));
        Daisy(pen.At(-2.8, 0, 2.6).Scale(1.6), Sun);
    }

    static void Tent(Pen pen)
    {
        Shade(pen, 3.5);
        pen.Lathe(Cream.Matt, Sky.Matt, 16, (0, 0), (2.9, 0), (2.9, 0.3), (2.7, 2.3), (0, 2.3));
        pen.Lathe(Sky.Matt, Cream.Matt, 16, (0, 2), (3.3, 1.9), (3.2, 2.6), (1, 3.6), (0.2, 4.9), (0, 5));
        foreach (var side in pen.Around(2))
            side.At(0, 0.3, 2.7).Ball(Slate.Shaded, 0.8, 1.4, 0.3);
    }

    static SceneObject TentFlag() =>
        Toy.Part("Flag", pen => Pennant(pen, Coral), ToyRole.Scenery, new Vector3(0, 4.2f, 0))
            .With(new IdleMotion { Sway = new Vector3(0, 30, 0), Period = 1.6f });

    static void Mill(Pen pen)
    {
        Clearing(pen);
        Shade(pen, 2.6);
        pen.Lathe(Cream.Matt, (0, 0), (2.2, 0), (2.1, 0.8), (1.4, 6.4), (0, 6.4));
        pen.Lathe(Coral, (0, 6), (2, 5.9), (1.7, 7), (0.4, 8.3), (0, 8.6));
        pen.At(0, 0.6, -1.98).Box(Clay.Matt, 0.6, 1.1, 0.25, 0.6);
        pen.At(0, 2.2, 0).Ring(Wood.Matt, 1.95, 0.16);
        foreach (var side in pen.Around(4))
            Window(side.At(0, 3.7, -1.72), Sky);
        Shrub(pen.At(2.8, 0, -1.6));
    }

    // The sails stand diagonally, so that no straight road sees them edge on.
    static SceneObject Sails() =>
        Toy.Part("Sails", MillSails, ToyRole.Scenery, new Vector3(-1.65f, 6.2f, -1.65f))
            .Rotated(0, 45, 0)
            .With(new IdleMotion { Spin = new Vector3(0, 0, 35) });

    /// <summary>
    /// Draws the sails about their hub. The axle runs towards +z, which the yaw in Sails turns back
    /// to the tower: the hub is 2.33 from the tower's axis, so the axle ends 1.53 from it, inside
    /// the cap.
    /// </summary>
    static void MillSails(Pen pen)
    {
        pen.Ball(Clay, 0.4).Tube(Clay.Matt, (0, 0, 0, 0.2), (0, 0, 0.8, 0.2));
        // Around turns about y, so the pen is first tipped by 90 degrees to make the arms circle
        // the axle instead of lying flat.
        foreach (var arm in pen.Rotate(90, 0, 0).Around(4))
        {
            arm.Tube(Clay.Matt, (0, 0, 0, 0.13), (0, 0, 4, 0.11));
            arm.At(0.55, 0, 2.5).Box(Cream.Flat, 0.55, 0.06, 1.4, 0.3);
            for (var i = 0; i < 3; i++)
                arm.At(0.55, 0, 1.7 + i * 0.8).Box(Coral.Mixed(Cream, 0.3f).Flat, 0.55, 0.09, 0.18, 0.3);
        }
    }

    /// <summary>
    /// Dividing by the radius keeps the swimming speed the same on any circle, about 0.79 a second:
    /// 28 degrees a second at 1.6 and 8.7 at 5.2. The radius must not be 0.
    /// </summary>
    static SceneObject SwimmingDuck(float radius) =>
        Circling(Toy.Part("Duck", Duck, ToyRole.Scenery), radius, 45 / radius);

    static SceneObject Butterfly() =>
        Circling(
            Flapping(ButterflyBody, ButterflyWing, pen => ButterflyWing(pen.Mirrored[1]), 0.3f),
            3.2f,
            40,
            new Vector3(0, 2.2f, 0)
        );

    static void Hedge(Pen pen)
    {
        Fence(pen.At(0, 0, 4));
        Tree(pen.At(-2.4, 0, -1).Scale(1.5), Leaf, Bush);
        Shrub(pen.At(2.6, 0, 1.4).Scale(1.5));
    }

    static void Bank(Pen pen)
    {
        Fence(pen.At(0, 0, 4));
        // The mound is about 2.1 high where the poplars stand, so their feet at 1.6 are well
        // buried in its curve.
        pen.At(0, -0.6, -2).Ball(Leaf.Mixed(Grass, 0.5f).Matt, 6.5, 2.8, 4.5);
        Poplar(pen.At(1.5, 1.6, -1.6));
        Poplar(pen.At(-1.2, 1.6, -2.4).Scale(0.75));
    }

    static void Paddock(Pen pen)
    {
        Fence(pen.At(0, 0, 4));
        var stack = pen.At(1.8, 0, -0.5);
        Shade(stack, 2.2);
        var straw = Sun.Mixed(Sand, 0.5f).Matt;
        stack.Lathe(straw, straw.Mixed(Ember, 0.14f), 18, (0, 0), (1.9, 0), (1.9, 1.4), (1.2, 2.4), (0, 2.4));
        stack.Lathe(straw.Mixed(Ember, 0.2f), straw, 18, (0, 1.8), (2.1, 1.5), (1.1, 2.9), (0.2, 3.5), (0, 3.6));
        Pennant(stack.At(0, 2.4, 0), Coral);
        for (var i = 0; i < 3; i++)
            Daisy(pen.At(-3.4 + i * 1.3, 0, 2.4 - i % 2).Scale(2.6 + i % 2 * 0.8), Sun.Lit);
    }
}
