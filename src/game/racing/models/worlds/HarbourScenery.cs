/*
 * Defines the harbour's scenery as lists of pieces: fillers, larger pieces and borders. A piece
 * has a drawing for what stands still and may have a function that builds its moving objects, such
 * as a boat that rocks while its foam stays put. Afloat, Jib and LeapingFish assemble those
 * objects from drawn parts and IdleMotion, and child parts inherit their parent's movement.
 * Drawing and moving objects share no positions, so numbers that occur in both must be changed
 * together.
 */
using System.Numerics;
using static Zorvane.Racing.HarbourProps;
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.Props;

namespace Zorvane.Racing;

/// <summary>The harbour's pieces of scenery and its borders.</summary>
static class HarbourScenery
{
    static readonly Paint _butter = Sun.Mixed(Cream, 0.5f);
    static readonly Paint _rose = Coral.Mixed(Pink, 0.4f);
    /// <summary>
    /// Shared by the body and the tail, which are separate parts, so that no seam in colour shows.
    /// </summary>
    static readonly Paint _whaleBlue = Paint.Of("#6F8FE8", "#5566C8", "#B5C8FA");

    /// <summary>
    /// Builds a new array at each read. Some foam marks where a moving object meets the water: the
    /// barrel's is at its own (2, 2), and the Shoal's at z 0.8 is where the fish crosses the
    /// surface. The fish circles at a radius of 2 around y -0.2 and z -1.2, which cuts y = 0 at z
    /// -1.2 + 1.99 = 0.79.
    /// </summary>
    public static SceneryPiece[] Fillers =>
        [
            new("Flotsam", pen => Ripple(pen.At(2, 0, 2), 0.9, 0.9), () => [FloatingBarrel()]) { Floats = true },
            new("Shoal", pen => Ripple(pen.At(-2.4, 0, 0.8), 0.5, 0.5), () => [LeapingFish()]) { Floats = true },
            new("Dinghy", pen => Ripple(pen, 0.9, 1.7), () => [Afloat("Dinghy", Dinghy, 6)]) { Floats = true },
            new("Reef", pen => Rock(pen.At(1, 0, 1).Scale(0.55)), () => [LeapingFish()]) { Floats = true },
            new("Sandbank", pen => Palm(pen.At(-0.5, 0, 0).Scale(0.85))),
        ];

    /// <summary>
    /// What stands in the sea is marked with Floats; the houses, the crane and the lighthouse are
    /// not. The lighthouse's glow is at y 9.3, the middle of the lantern that Lighthouse draws, so
    /// change both together.
    /// </summary>
    public static SceneryPiece[] Pieces =>
        [
            new("SeaRocks", SeaRocks, () => [LeapingFish()]) { Floats = true },
            new("Buoy", pen => Ripple(pen, 1.8, 1.8), () => [Afloat("Buoy", Buoy, 9)]) { Floats = true },
            new("Sailboat", pen => Ripple(pen, 1.3, 2.6), () => [Afloat("Boat", Sailboat, 5)]) { Floats = true },
            new("Steamer", pen => Ripple(pen, 2.3, 3.8), () => [Steamer()]) { Floats = true },
            new("Whale", pen => Ripple(pen, 3.1, 3.1), () => [Circling(Whale(), 0.3f, 14)]) { Floats = true },
            new("Houses", Houses),
            new("Crane", CraneFoot, () => [Jib()]),
            new("Lighthouse", Lighthouse, () => [Toy.Glow(Sun.Lit, 7, new Vector3(0, 9.3f, 0), 0.9f), Gull(4, 11)]),
        ];

    /// <summary>
    /// Town draws its own quay and says so with HasOwnLand, while Beach draws no ground and Mooring
    /// counts as afloat.
    /// </summary>
    public static SceneryPiece[] Borders =>
        [
            new("Town", Town) { HasOwnLand = true },
            new("Beach", Beach),
            new("Mooring", Mooring, () => [Afloat("Boat", MooredBoat, 3)]) { Floats = true },
        ];

    /// <summary>
    /// Speed is 200 / radius, so gulls on wide and narrow circles fly equally fast: a radius of 4
    /// gives 50 and one of 10 gives 20. The radius must not be zero.
    /// </summary>
    public static SceneObject Gull(float radius, float height) =>
        Circling(
            Flapping(GullBody, GullWing, pen => GullWing(pen.Mirrored[1]), 0.9f),
            radius,
            200 / radius,
            new Vector3(0, height, 0)
        );

    /// <summary>
    /// Rolls three times as far about z as it pitches about x: a roll of 9 gives a pitch of 3. The
    /// result stays at the origin, so a caller that wants it elsewhere sets its position.
    /// </summary>
    static SceneObject Afloat(string name, Action<Pen> model, float roll) =>
        Toy.Part(name, model, ToyRole.Scenery)
            .With(new IdleMotion { Sway = new Vector3(roll / 3, 0, roll), Bob = new Vector3(0, 0.12f, 0) });

    static SceneObject FloatingBarrel()
    {
        // The barrel is lowered by 0.5 along its tilted axis, so it sways about a point inside it
        // and part of it is under water.
        var barrel = Afloat("Barrel", pen => Barrel(pen.Rotate(0, 0, 20).At(0, -0.5, 0).Scale(1.3)), 10);
        barrel.LocalPosition = new Vector3(2, 0, 2);
        return barrel;
    }

    // It goes round a wheel, most of which is under water.
    static SceneObject LeapingFish() =>
        new("Leap", new Vector3(-2.4f, -0.2f, -1.2f))
        {
            new IdleMotion { Spin = new Vector3(130, 0, 0) },
            Toy.Part("Fish", Fish, ToyRole.Scenery, new Vector3(0, 2, 0)),
        };

    static void SeaRocks(Pen pen)
    {
        // This rock's top is at 2.4 * 1.25 = 3. The gull stands at 2.9, slightly sunk, so its feet
        // don't hover over the rounded tip.
        Rock(pen.At(0.8, 0, 0.8).Scale(1.25));
        Rock(pen.At(1.4, 0, -2.2).Rotate(0, 120, 0).Scale(0.55));
        StandingGull(pen.At(0.8, 2.9, 0.8).Rotate(0, 130, 0).Scale(1.4));
    }

    static void Buoy(Pen pen)
    {
        pen.Lathe(Coral, (0, -0.4), (1.2, -0.4), (1.6, 0.6), (1.2, 1), (0, 1));
        pen.At(0, 0.35, 0).Ring(Cream.Matt, 1.38, 0.18);
        // The legs lean in from 1 to 0.5 and start at 0.9, below the deck at 1. The ring of 0.52
        // at y 3.2 ties their tops together.
        foreach (var leg in pen.Around(3))
            leg.Tube(Coral.Matt, (0, 0.9, 1, 0.15), (0, 3.2, 0.5, 0.15));
        pen.At(0, 3.2, 0).Ring(Coral.Matt, 0.52, 0.16);
        pen.At(0, 3.6, 0).Ball(Cream, 0.45, 0.5, 0.45);
        pen.Lathe(Sun, (0, 1.8), (0.65, 1.7), (0.35, 2.2), (0.3, 2.9), (0, 3));
    }

    static void Dinghy(Pen pen)
    {
        // At this scale the deck is at 0.88 * 0.7 = 0.62, which sets the heights of the gull and
        // the belt.
        Hull(pen.Scale(0.7), Sun);
        StandingGull(pen.At(0, 0.6, 0.6).Rotate(0, 60, 0).Scale(1.2));
        LifeBelt(pen.At(0, 0.75, -0.6));
    }

    static void Sailboat(Pen pen) => SailingBoat(pen.Scale(1.1), Coral, Sun);

    /// <summary>
    /// Paddles and smoke are children of the rocking body and so move with it. The smoke starts at
    /// 5.2, just over the funnel, which ends at y 5 at the same z.
    /// </summary>
    static SceneObject Steamer() =>
        Afloat("Steamer", SteamerBody, 3)
            .With(
                Toy.Part("Paddles", SteamerPaddles, ToyRole.Scenery, new Vector3(0, 0.8f, -0.3f))
                    .With(new IdleMotion { Spin = new Vector3(70, 0, 0) }),
                Puffs(new Vector3(0, 5.2f, -0.6f), 1.3f)
            );

    static void SteamerBody(Pen pen)
    {
        Hull(pen.Scale(1.5), Lagoon);
        // The cabin reaches down to 1.1, below the deck at 0.88 * 1.5 = 1.32, so no gap opens
        // under it.
        pen.At(0, 2, 0.3).Box(Cream.Matt, 1.05, 0.9, 1.7, 0.3);
        pen.At(0, 2.95, 0.3).Box(Coral.Matt, 1.25, 0.16, 1.95, 0.4);
        pen.At(0, 3, -0.6).Lathe(Sun, (0, 0), (0.5, 0), (0.55, 1.8), (0.6, 2), (0, 2));
        pen.At(0, 4.7, -0.6).Ring(Slate.Matt, 0.52, 0.18);
        Window(pen.At(0, 2.2, 1.98).Scale(0.9), Sky);
        foreach (var side in pen.Mirrored)
            Window(side.At(1.03, 2.25, 1.2).Rotate(0, 90, 0).Scale(0.7), Sky);
    }

    /// <summary>
    /// Both wheels are one part, drawn around its x axis, so a single spin turns them together. The
    /// blades reach 1.4 from an axle that is 0.8 above the water and so dip in by 0.6.
    /// </summary>
    static void SteamerPaddles(Pen pen)
    {
        foreach (var side in pen.Mirrored)
        {
            var wheel = side.At(1.85, 0, 0).Rotate(0, 0, 90);
            wheel.Ring(Coral.Matt, 1, 0.16);
            wheel.Ball(Sun, 0.35);
            foreach (var blade in wheel.Around(6))
                blade.At(0, 0, 0.8).Box(Cream.Matt, 0.1, 0.28, 0.6);
        }
    }

    /// <summary>
    /// The tail turns about its own origin at z -1.6, inside the body, which ends at -1.9. Its
    /// thick root starts further in, at -1.2, so no gap shows as it sways.
    /// </summary>
    static SceneObject Whale() =>
        Afloat("Whale", WhaleBody, 4)
            .With(
                Toy.Part("Tail", WhaleTail, ToyRole.Scenery, new Vector3(0, 0.4f, -1.6f))
                    .With(new IdleMotion { Sway = new Vector3(14, 0, 6), Period = 1.8f }),
                Puffs(new Vector3(0, 2.9f, 0.9f), 1.4f)
            );

    static void WhaleBody(Pen pen)
    {
        var body = pen.At(0, 0.8, 0.6).Ball(_whaleBlue, 2.1, 2, 2.5);
        pen.At(0, 0.05, 0.85).Ball(Foam.Matt, 2.02, 1.1, 2.35);
        foreach (var side in body.Mirrored)
        {
            DriverParts.Eye(side.OnSurface(46, 20), 0.48);
            side.OnSurface(66, 2).Ball(Pink.Flat, 0.3, 0.2, 0.08);
            side.At(2.3, -0.3, -0.3).Rotate(0, 30, 25).Ball(_whaleBlue.Matt, 0.8, 0.18, 0.45);
        }
        // Draws the mouth through seven points on the body, for i from -3 to 3. The squared term
        // lifts the corners into a smile: the middle is at 1 degree and the ends, at 27 degrees to
        // each side, at 1 + 9 * 1.2 = 11.8.
        pen.Tube(Night, 0.07, Enumerable.Range(-3, 7).Select(i => body.OnSurface(i * 9, 1 + i * i * 1.2)));
    }

    static void WhaleTail(Pen pen)
    {
        pen.Tube(_whaleBlue, (0, 0, 0.4, 1.1), (0, 0, -1.5, 0.7), (0, 2, -1.9, 0.3));
        foreach (var side in pen.At(0, 2.1, -1.9).Mirrored)
            side.Rotate(0, 0, -55).At(0, 0.7, 0).Pillow(_whaleBlue.Matt, Outlines.BroadLeaf, 1.7, 0.22);
    }

    static void Houses(Pen pen)
    {
        House(pen.At(-1.7, 0, 0.7).Scale(0.72, 1.15, 0.8), Pink, Sky, Lagoon, Sky);
        House(pen.At(1.7, 0, 0.2).Scale(0.72, 0.9, 0.8), _butter, _rose, Grape, Sky);
        Barrel(pen.At(0.2, 0, -2.8));
        MeadowProps.Shrub(pen.At(-2, 0, -2.3).Scale(0.7));
    }

    static void CraneFoot(Pen pen)
    {
        Shade(pen, 2);
        // The legs end at y 4.4, where Jib puts the turning part; a change of height must be made
        // in both.
        foreach (var leg in pen.Rotate(0, 45, 0).Around(4))
            leg.Tube(Lagoon.Matt, (0, 0, 1.6, 0.24), (0, 4.4, 0.6, 0.2));
        pen.At(0, 2.1, 0).Box(Lagoon.Matt, 1, 0.16, 1);
        Crate(pen.At(2.6, 0, -1.4), Coral);
        Crate(pen.At(2.7, 0, 0).Rotate(0, 20, 0), Wood);
        // Lies on the two crates below, which are 1.2 high, midway between them in z.
        Crate(pen.At(2.6, 1.2, -0.7).Rotate(0, -15, 0), Sky);
        Barrel(pen.At(-2.6, 0, 1.5));
    }

    /// <summary>
    /// The load hangs from (0, 4, 3.6), the tip of the arm in CraneJib. As the jib's child it is
    /// carried round by the slow turn and adds a swing of its own.
    /// </summary>
    static SceneObject Jib() =>
        Toy.Part("Jib", CraneJib, ToyRole.Scenery, new Vector3(0, 4.4f, 0))
            .With(new IdleMotion { Sway = new Vector3(0, 70, 0), Period = 11 })
            .With(
                Toy.Part("Load", CraneLoad, ToyRole.Scenery, new Vector3(0, 4, 3.6f))
                    .With(new IdleMotion { Sway = new Vector3(3, 20, 7) })
            );

    static void CraneJib(Pen pen)
    {
        pen.At(0, 0.9, -0.2).Box(Sun, 1.1, 1, 1.4, 0.4);
        pen.At(0, 1.95, -0.2).Box(Coral.Matt, 1.25, 0.16, 1.55, 0.4);
        pen.Tube(Sun.Matt, (0, 0.8, 1, 0.3), (0, 4, 3.6, 0.2));
        pen.Tube(Slate.Flat, (0, 2, -1, 0.07), (0, 4.1, 3.5, 0.07));
        pen.At(0, 4, 3.6).Ball(Coral, 0.4);
        foreach (var side in pen.Mirrored)
            Window(side.At(1.08, 1.1, 0).Rotate(0, 90, 0), Sky);
    }

    /// <summary>
    /// Everything hangs below the origin so that the load swings from its rope's upper end. The
    /// rope ends at -2.8, exactly the top of a crate that stands at -4.
    /// </summary>
    static void CraneLoad(Pen pen)
    {
        pen.At(0, -2.8, 0).Pole(Slate.Flat, 2.8, 0.07);
        Crate(pen.At(0, -4, 0), Grape);
    }

    static void Lighthouse(Pen pen)
    {
        Shade(pen, 2.4);
        for (var i = 0; i < 5; i++)
        {
            // Each tier's top is as wide as the next one's foot: tier 0 ends at 1.75, where tier 1
            // begins. The last ends at 4 * 1.65 + 1.65 = 8.25, and the gallery and lantern above
            // have fixed heights that rely on it.
            var (foot, top, y) = (1.9 - i * 0.15, 1.75 - i * 0.15, i * 1.65);
            pen.At(0, y, 0)
                .Lathe(
                    (i % 2 == 0 ? Cream : _rose).Matt,
                    (0, -0.1),
                    (foot, -0.1),
                    (foot, 0),
                    (top, 1.65),
                    (top, 1.75),
                    (0, 1.75)
                );
            pen.At(0, y + 1.65, 0).Ring(Cream.Matt, top, 0.14);
        }
        pen.At(0, 8.3, 0).Ball(_rose.Matt, 1.7, 0.22, 1.7);
        pen.At(0, 9, 0).Ring(Cream.Matt, 1.55, 0.08);
        pen.At(0, 9.3, 0).Box(Sun.Lit, 0.85, 0.95, 0.85, 0.6);
        pen.Lathe(_rose, (0, 10.1), (1.45, 10), (1, 11.1), (0, 11.4));
        pen.At(-0.1, 11.3, 0).Curl(_rose.Matt, 0.6, 0.25, 0.08);
        pen.At(0, 0.5, -1.75).Box(Sky.Matt, 0.5, 0.95, 0.25, 0.6);
        foreach (var side in pen.Around(4))
        {
            side.At(0, 4.1, 1.5).Ball(Slate.Matt, 0.25, 0.4, 0.14);
            // The posts are 0.7 high and so end at y 9, where the railing's ring runs.
            side.At(0, 8.3, 1.55).Pole(Cream.Matt, 0.7, 0.07);
        }
        MeadowProps.Boulders(pen.At(2.7, 0, 1.6).Scale(0.8));
    }

    /// <summary>A border's stretch of quay, which reaches into its neighbours so that no gap shows.</summary>
    static void Wharf(Pen pen) => pen.At(0, -0.8, -1).Box(Quay.Matt, 5.6, 0.82, 4.6, 0.15);

    static void Town(Pen pen)
    {
        // The houses stand at y = 0 on this quay, whose top is at -0.8 + 0.82 = 0.02.
        Wharf(pen);
        House(pen.At(-2.2, 0, -1).Scale(0.9, 1.2, 0.9), Mint.Mixed(White, 0.3f), Lilac, Coral, Sky);
        House(pen.At(2.1, 0, -1.5).Scale(0.85, 1.55, 0.9), _butter, _rose, Sky, Sky);
    }

    static void Beach(Pen pen)
    {
        Palm(pen.At(-1.6, 0, -1).Scale(1.3));
        Parasol(pen.At(1.8, 0, 1.4), Coral);
    }

    static void Mooring(Pen pen)
    {
        // The foam doesn't rock, so it is drawn here instead of in MooredBoat, and its turn of 70
        // degrees must match the boat's.
        Ripple(pen.Rotate(0, 70, 0), 1.3, 2.6);
        Pile(pen.At(-3.8, 0.9, 2));
        // The pile is raised by 0.9, so its cap ends at 0.9 + 1.18 + 0.16 = 2.24, just above the
        // gull's feet.
        StandingGull(pen.At(-3.8, 2.2, 2).Scale(1.3));
    }

    static void MooredBoat(Pen pen) => SailingBoat(pen.Rotate(0, 70, 0).Scale(1.1), Grape, Pink);
}
