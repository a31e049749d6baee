/*
 * Lists and draws the snowy world's fillers, pieces and borders, arranging things from SnowProps
 * and Props and adding shapes of its own. SceneryLooks.Create draws an entry's still model with a
 * Pen, then adds what the entry's function creates: glows, smoke and whatever moves. The two
 * halves meet only through matching numbers, such as the snowman's shoulder, the cabin's chimney,
 * and the bough tips that LanternTree and HangingLanterns share. Moving one half means moving the
 * other.
 */
using System.Numerics;
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.Props;
using static Zorvane.Racing.SnowProps;

namespace Zorvane.Racing;

/// <summary>The snowy world's pieces of scenery and its borders.</summary>
static class SnowScenery
{
    const int Boughs = 4;
    /// <summary>
    /// The end of the bough that points to +z. LanternTree turns it with Around and HangingLanterns
    /// with Space.Rotation, so both have to go round in steps of 360 / Boughs.
    /// </summary>
    static readonly Vector3 _boughTip = new(0, 4.7f, 2.9f);

    public static SceneryPiece[] Fillers =>
        [
            new("Drifts", Drifts),
            new("Fir", pen => FirTree(pen.At(-1, 0, 1).Scale(0.8))),
            new("Snowballs", Snowballs, () => [Toy.Glow(Lamplight, 4.5f, new Vector3(0, 0.9f, 0))]),
            new("Waddle", Clearing, () => [WaddlingPenguin()]),
            new("Sledge", Sledging),
        ];

    public static SceneryPiece[] Pieces =>
        [
            new("Firs", Firs),
            new("Crystals", Crystals, () => [Toy.Glow(Ice.Lit, 7, new Vector3(0, 2, 0), 0.5f)]),
            new("Snowman", Snowman, () => [WavingArm()]),
            new("LanternTree", LanternTree, HangingLanterns),
            new("Igloo", Igloo, () => [WaddlingPenguin()]),
            new("Campfire", Campfire, Fire),
            new("Cabin", Cabin, () => [Puffs(new Vector3(1.2f, 4.7f, 0.6f))]),
            new("IceRink", IceRink, () => [Skater(2.2f, 55), Skater(1, -80).Scaled(0.7f)]),
        ];

    public static SceneryPiece[] Borders => [new("Forest", Forest), new("Slope", Slope), new("Hamlet", Hamlet)];

    static void Drifts(Pen pen)
    {
        Clearing(pen);
        Drift(pen.At(-1.8, 0, -1.8).Rotate(0, 40, 0));
        FirTree(pen.At(2, 0, 1.6).Scale(0.5));
        Crystal(pen.At(-2, 0, 2.4).Rotate(0, 0, 12).Scale(0.5), Ice, 2.6);
    }

    /// <summary>A lantern of snowballs with a candle inside.</summary>
    static void Snowballs(Pen pen)
    {
        pen.At(0, 0.02, 0).Patch(Lamplight.Mixed(White, 0.55f), 2.2, 2.2, 0.05);
        // Rings of 6, 4 and 1 balls make a cone, and the single ball has a radius of 0 to sit on
        // the axis. Balls in the lowest ring are 0.85 apart, just under their width of 0.86, so
        // they touch.
        foreach (var (count, y, radius) in new[] { (6, 0.35, 0.85), (4, 0.98, 0.5), (1, 1.6, 0) })
        foreach (var side in pen.Around(count))
            side.At(0, y, radius).Ball(Cream.Mixed(Lamplight, 0.35f), 0.43);
    }

    static void Sledging(Pen pen)
    {
        pen.At(0, -0.5, 0).Ball(Snow, 3, 1.6, 3);
        // The mound's top is at 1.6 - 0.5 = 1.1, so at 1.05 the sledge is pressed slightly into
        // the snow.
        Sledge(pen.At(0, 1.05, 0).Rotate(6, 40, 0));
    }

    static void Firs(Pen pen)
    {
        FirTree(pen.At(-1.3, 0, 1).Scale(1.15));
        FirTree(pen.At(2, 0, -1.6).Scale(0.75));
        Drift(pen.At(-2, 0, -2.8).Rotate(0, 70, 0).Scale(0.6));
    }

    static void Crystals(Pen pen)
    {
        Shade(pen, 2.6);
        pen.Ball(Snow, 2.2, 0.6, 2.2);
        Crystal(pen.Scale(1.3), Ice, 3.8);
        // A positive turn about x leans each crystal outwards, by 24 and 36 degrees in turn. The
        // heights run 3.1, 2.6, 2.1, 3.1 and 2.6.
        foreach (var (i, side) in pen.Around(5).Index())
            Crystal(side.At(0, 0, 0.9).Rotate(24 + i % 2 * 12, 0, 0), i % 2 == 0 ? Lilac : Pink, 3.1 - i % 3 * 0.5);
    }

    // He stands diagonally, so that two of the four roads that may pass him see his face.
    static void Snowman(Pen pen)
    {
        Shade(pen, 2);
        SnowmanBody(pen.Rotate(0, 225, 0));
        TwigArm(pen.Rotate(0, 45, 0).At(0.9, 2.7, 0).Rotate(0, 0, -40));
        Sledge(pen.At(2.6, 0, 2).Rotate(0, -30, 0));
    }

    /// <summary>
    /// The shoulder is 0.9 from the axis, which on a diagonal is 0.9 * cos 45 = 0.64 along x and z.
    /// Snowman draws the other arm on the opposite side, so turning the body means changing both
    /// arms too.
    /// </summary>
    static SceneObject WavingArm() =>
        Toy.Part("Arm", TwigArm, ToyRole.Scenery, new Vector3(-0.64f, 2.8f, 0.64f))
            .Rotated(0, 225, 10)
            .With(new IdleMotion { Sway = new Vector3(0, 0, 22), Period = 1 });

    static void LanternTree(Pen pen)
    {
        var bark = Lilac.Mixed(Pink, 0.25f).Matt;
        pen.At(0, 0.02, 0).Patch(Lamplight.Mixed(White, 0.55f), 3.6, 3.6, 0.05);
        pen.Lathe(bark, (0, 0), (0.9, 0), (0.45, 0.7), (0.4, 3.4), (0, 3.8));
        pen.At(-0.15, 3.2, 0).Curl(bark, 2.8, 0.6, 0.18);
        foreach (var bough in pen.Around(Boughs))
        {
            bough.Tube(
                bark,
                (0, 2.6, 0, 0.34),
                (0, 4.9, 1, 0.24),
                (0, 5.2, 2.4, 0.16),
                (0, _boughTip.Y, _boughTip.Z, 0.1)
            );
            bough.Tube(Snow, (0, 4.75, 1.1, 0.14), (0, 5.2, 1.7, 0.26), (0, 5.2, 2.4, 0.14));
        }
    }

    /// <summary>
    /// Hangs one lantern at each bough's tip: for i = 1 the tip turns by 90 degrees to (2.9, 4.7,
    /// 0). The two colours alternate all the way round only while Boughs is even. The glow is added
    /// to the lantern at its middle, 0.5 down in the lantern's own space, so it swings and scales
    /// with it.
    /// </summary>
    static IEnumerable<SceneObject> HangingLanterns()
    {
        for (var i = 0; i < Boughs; i++)
        {
            Action<Pen> model = i % 2 == 0 ? pen => Lantern(pen, Lamplight) : pen => Lantern(pen, Pink);
            var at = Vector3.Transform(_boughTip, Space.Rotation(new Vector3(0, i * 360f / Boughs, 0)));
            yield return Toy.Part("Lantern", model, ToyRole.Scenery, at)
                .Scaled(1.5f)
                .With(new IdleMotion { Sway = new Vector3(8, 0, 12), Period = 2.2f })
                .With(Toy.Glow(Lamplight, 2.4f, new Vector3(0, -0.5f, 0)));
        }
    }

    static void Igloo(Pen pen)
    {
        var blocks = Ice.Mixed(White, 0.35f);
        Shade(pen, 3.1);
        pen.Ball(blocks, 2.6, 2.7, 2.6);
        pen.At(0, 2.25, 0).Ball(Snow, 1.6, 0.65, 1.6);
        // The rings follow the dome: at 0.75 its radius is 2.6 * sqrt(1 - (0.75 / 2.7)^2) = 2.50,
        // so a ring at 2.48 shows as a raised seam. A new height needs its radius worked out the
        // same way.
        foreach (var (y, radius) in new[] { (0.75, 2.48), (1.5, 2.15) })
            pen.At(0, y, 0).Ring(Ice.Shaded, radius, 0.06);
        foreach (var door in pen.Around(2))
            door.At(0, 0, 2.3)
                .Box(blocks.Matt, 1.05, 1.5, 0.9, 0.7)
                .At(0, 0, 0.72)
                .Ball(Lamplight.Flat, 0.65, 1.1, 0.26);
    }

    /// <summary>
    /// The waddle belongs to the penguin and the circling to its carrier, so the motions combine.
    /// At 3.8 the path passes outside the igloo's doorways, which end at 2.3 + 0.72 + 0.26 = 3.28.
    /// </summary>
    static SceneObject WaddlingPenguin() =>
        Circling(
            Toy.Part("Penguin", Penguin, ToyRole.Scenery)
                .Scaled(0.8f)
                .With(new IdleMotion { Sway = new Vector3(0, 8, 10), Period = 0.6f }),
            3.8f,
            12
        );

    static void Campfire(Pen pen)
    {
        pen.At(0, 0.02, 0).Patch(Lamplight.Mixed(White, 0.45f), 3.4, 3.4, 0.05);
        foreach (var stone in pen.Around(8))
            stone.At(0, 0.15, 1.3).Ball(Stone, 0.42, 0.32, 0.36);
        foreach (var log in pen.Around(3))
        {
            log.Tube(Clay.Matt, (0, 0.15, 0.9, 0.18), (0, 0.7, 0, 0.18));
            log.Tube(Clay.Mixed(Wood, 0.3f).Matt, (-0.9, 0.35, 3, 0.4), (0.9, 0.35, 3, 0.4));
        }
    }

    static IEnumerable<SceneObject> Fire() =>
        [
            Toy.Part("Flames", Flames, ToyRole.Scenery, new Vector3(0, 0.4f, 0))
                .With(
                    new IdleMotion
                    {
                        Spin = new Vector3(0, 140, 0),
                        Sway = new Vector3(5, 0, 7),
                        Bob = new Vector3(0, 0.1f, 0),
                        Period = 0.5f,
                    }
                ),
            Puffs(new Vector3(0, 2.8f, 0), 0.8f),
            Toy.Glow(Lamplight, 7, new Vector3(0, 1.4f, 0)),
        ];

    static void Flames(Pen pen)
    {
        Flame(pen, Ember);
        foreach (var side in pen.Around(3))
            Flame(side.At(0, 0, 0.45).Rotate(12, 0, 0).Scale(0.62), Sun);

        static void Flame(Pen pen, Paint paint) =>
            pen.Tube(paint.Flat, (0, 0.6, 0, 0.7), (0.15, 1.4, 0, 0.45), (-0.15, 1.9, 0, 0.2), (0, 2.5, 0, 0.04));
    }

    static void Cabin(Pen pen)
    {
        pen.At(0, 0.02, 0).Patch(Lamplight.Mixed(White, 0.6f), 3.9, 3.9, 0.04);
        SnowyHouse(pen, Clay.Mixed(Coral, 0.25f));
        FirTree(pen.At(3.1, 0, -2.3).Scale(0.45));
    }

    static void SnowyHouse(Pen pen, Paint wall)
    {
        House(pen, wall, Snow, Lagoon, Lamplight.Flat);
        // This caps the chimney that House draws, whose top is at 3.9 + 0.7 = 4.6, so it has to
        // follow any change there.
        pen.At(1.2, 4.6, 0.6).Ball(Snow, 0.42, 0.2, 0.42);
    }

    static void IceRink(Pen pen)
    {
        // Each sheet lies a little higher than the last and covers it. The white one shows only
        // between 2.1 and 2.3, as a circle marked on the ice.
        pen.At(0, 0.03, 0).Patch(Ice, 3.7, 3.7);
        pen.At(0, 0.045, 0).Patch(Ice.Mixed(White, 0.5f), 2.3, 2.3);
        pen.At(0, 0.06, 0).Patch(Ice, 2.1, 2.1);
        pen.Ring(Snow.Matt, 3.8, 0.3);
        foreach (var (i, post) in pen.Around(6).Index())
            Pennant(post.At(0, 0, 3.8), RoadParts.FlagPaints[i % 3]);
    }

    /// <summary>
    /// Leans the skater 10 degrees forwards and 10 inwards. Circling puts a part at -x for a
    /// positive speed and at +x for a negative one, so the roll changes sign with the speed to lean
    /// towards the centre either way.
    /// </summary>
    static SceneObject Skater(float radius, float speed) =>
        Circling(
            Toy.Part("Penguin", Penguin, ToyRole.Scenery)
                .Rotated(10, 0, -10 * MathF.Sign(speed))
                .With(new IdleMotion { Sway = new Vector3(0, 18, 8), Period = 1.4f }),
            radius,
            speed
        );

    static void Forest(Pen pen)
    {
        MeadowProps.Fence(pen.At(0, 0, 4));
        FirTree(pen.At(-2.4, 0, -1).Scale(1.6));
        FirTree(pen.At(2.6, 0, 0.6).Scale(1.1));
    }

    static void Slope(Pen pen)
    {
        MeadowProps.Fence(pen.At(0, 0, 4));
        // The mound is about 2.56 high under the fir, so a foot at 2.3 is buried in the slope.
        pen.At(0, -0.6, -2).Ball(Snow, 6.5, 3.2, 4.5);
        FirTree(pen.At(1, 2.3, -2).Scale(0.8));
    }

    static void Hamlet(Pen pen)
    {
        MeadowProps.Fence(pen.At(0, 0, 4));
        SnowyHouse(pen.At(-1.5, 0, -1).Scale(1.1), Berry.Mixed(Lilac, 0.5f));
        FirTree(pen.At(3.2, 0, 0).Scale(0.9));
    }
}
