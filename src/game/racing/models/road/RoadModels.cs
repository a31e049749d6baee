/*
 * Draws the road pieces with a pen, as the methods that Toy.Part receives and Pen.Build runs. Most
 * pieces first make a curve, a function from 0..1 along the road to a pen, and hand it to the
 * helpers for deck and walls, then add supports and ornaments around the cell's centre. Meshes are
 * cached by method and theme, so a model may depend only on its pen and that pen's theme. Pens are
 * immutable, so each shape starts from the pen it names, not from where the last one ended.
 */
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.RoadParts;
using static Zorvane.Racing.RoadShape;

namespace Zorvane.Racing;

/// <summary>The road pieces, each about its cell's centre and entered from -z.</summary>
static class RoadModels
{
    const double HalfCell = CellSize / 2;

    public static void StraightRoad(Pen pen)
    {
        Surface(Straight(pen), 1, 4);
        Walls(Straight(pen), 6, 6);
    }

    /// <summary>Leaves towards +x.</summary>
    public static void Bend(Pen pen)
    {
        Surface(RightTurn(pen), 14, 3);
        Walls(RightTurn(pen), 8, 2);
        Garland(RightTurn(pen));
    }

    public static void Ramp(Pen pen)
    {
        var curve = Slope(pen, RampProfile);
        Planks(curve);
        Walls(curve, 6, 6);
        // Pier heights come from the deck's own profile, less 0.2, so a change to the profile
        // moves both.
        Piers(pen.At(0, 0, 4), RampProfile(0.85f) - 0.2);
        Piers(pen, RampProfile(0.45f) - 0.2);
        QuayEnd(pen.At(0, 0, -HalfCell));
    }

    public static void Jump(Pen pen)
    {
        var curve = Slope(pen, JumpProfile);
        Planks(curve);
        Walls(curve, 6, 6);
        // Three stripes cover the last three fourteenths of the curve, from 11/14 to its end, in
        // Sun, Ember, Sun.
        for (var i = 0; i < 3; i++)
            Pen.Strip(i % 2 == 0 ? Sun : Ember, Sample(curve, (11 + i) / 14.0, (12 + i) / 14.0, 1), -3.3, 3.3, 0.02);
        // The box below takes a centre and half extents, so the mean and half the difference of
        // top and foot make it reach from 0.3 under the floor to 0.3 under the lip. A top of 2 and
        // a foot of -1 give centre 0.5 and half height 1.5.
        var foot = ThemeStyle.Of(pen.Theme).FloorLevel - 0.3;
        pen.Ink(1)
            .At(0, (JumpHeight - 0.3 + foot) / 2, 4.7)
            .Box(Clay.Matt, 3.6, (JumpHeight - 0.3 - foot) / 2, 0.28, 0.15);
        foreach (var side in pen.Mirrored)
            Props.Pennant(side.At(WallOffset + 0.45, JumpHeight - 0.5, 4.5).Scale(1.2), Sun);
        // Both faces look into this cell, whose planks have no quay beneath them.
        QuayEnd(pen.At(0, 0, -HalfCell));
        QuayEnd(pen.At(0, 0, HalfCell).Rotate(0, 180, 0));
    }

    public static void Bridge(Pen pen)
    {
        var curve = Straight(pen.At(0, DeckHeight, 0));
        Planks(curve);
        Walls(curve, 6, 6);
        if (pen.Theme != RaceTheme.Harbour)
            Props.Pool(pen.At(0, ThemeStyle.LandLevel, 0), 4.3, 2.6);
        // Two pens half a turn apart put piers at z = 4 and -4 and a rail on either side. They
        // derive from the unraised pen, so deck heights are added here.
        foreach (var end in pen.Around(2))
        {
            Piers(end.At(0, 0, 4), DeckHeight - 0.3);
            end.Ink(1)
                .At(3.2, 0, 0)
                .Tube(Clay.Matt, (0, 1, -3.8, 0.26), (0, 3.6, -2.2, 0.26), (0, 3.6, 2.2, 0.26), (0, 1, 3.8, 0.26));
            var post = end.At(WallOffset + 0.5, DeckHeight - 0.3, 0);
            if (pen.Theme == RaceTheme.Snow)
                SnowProps.LampPost(post.Rotate(0, 180, 0).Scale(0.8));
            else
                Props.Pennant(post, Grape);
        }
    }

    /// <summary>Leaves towards +x.</summary>
    public static void RaisedBend(Pen pen)
    {
        var curve = RightTurn(pen.At(0, DeckHeight, 0));
        Planks(curve);
        Walls(curve, 8, 2);
        Garland(curve, DeckHeight);
        // Piers follow the same turn at ground level, not the raised curve, because their height
        // is passed separately.
        foreach (var u in new[] { 0.15, 0.5, 0.85 })
            Piers(RightTurn(pen)(u), DeckHeight - 0.3);
    }

    public static void Crossroad(Pen pen)
    {
        var road = ThemeStyle.Of(pen.Theme).Road;
        pen.Tile(road, 2.9, 2.9);
        pen.At(0, Marking, 0).Patch(road.Mixed(road.Lit, 0.6f), 1.7, 1.7);
        pen.At(0, Marking * 2, 0).Rotate(90, 0, 0).Pillow(White.Flat, Outlines.Star, 1.9, 0.005);
        foreach (var arm in pen.Around(4))
        {
            Pen[] row = [arm.At(0, 0, 2.9), arm.At(0, 0, HalfCell)];
            Pen.Strip(road, row, -2.9, 2.9);
            // Opposite startsPale values make the two bolsters that meet at a corner differ: the
            // first arm's +x side meets the second arm's -x side.
            foreach (var side in new[] { -1, 1 })
            {
                Pen.Strip(road.Shaded, row, side * 2.9, side * WallOffset);
                Bolsters(u => arm.At(side * WallOffset, 0, 3.6 + u * 1.4), 1, startsPale: side > 0);
            }
            var corner = pen.Theme == RaceTheme.Harbour ? Quay : ThemeStyle.Of(pen.Theme).Ground.Shaded;
            arm.At(4.18, 0, 4.18).Tile(corner, 0.82, 0.82);
            // The box's top is at -0.62 + 0.6 = -0.02, just under the corner tile.
            if (pen.Theme == RaceTheme.Harbour)
                arm.At(4.1, -0.62, 4.1).Box(Quay.Matt, 0.9, 0.6, 0.9, 0.15);
            var post = arm.Ink(1).At(WallOffset + 0.05, 0, WallOffset + 0.05);
            post.Lathe(Cream.Matt, (0, 0), (0.45, 0), (0.42, 0.3), (0.34, 1.1), (0, 1.1));
            post.At(0, 1.3, 0).Ball(Sun, 0.36);
        }
    }

    /// <summary>The wall that closes one arm of a crossroad.</summary>
    public static void Door(Pen pen) => CrossWall(pen);

    /// <summary>The stripes that mark an open arm of a crossroad.</summary>
    public static void Entry(Pen pen)
    {
        for (var i = -2; i <= 2; i++)
            pen.At(i * 1.1, Marking, 0).Patch(White, 0.3, 0.7);
    }

    public static void Start(Pen pen)
    {
        // DeadEnd closes +z, so the half turn leaves this piece open towards +z, where the
        // chequers lie.
        DeadEnd(pen.Rotate(0, 180, 0));
        Chequers(pen.At(0, 0, 3.4));
        // It stands behind the car, clear of the camera that circles it before the start.
        Arch(pen.At(0, 0, -4.9), Sky);
        foreach (var side in pen.Mirrored)
            Props.Pennant(side.At(WallOffset + 0.6, ThemeStyle.LandLevel, 4).Scale(1.2), Sky);
    }

    public static void Finish(Pen pen) => DeadEnd(pen);

    /// <summary>The chequers and arch at the end of a race, on whichever piece that is.</summary>
    public static void FinishLine(Pen pen)
    {
        Chequers(pen);
        Arch(pen, Grape);
    }

    static void DeadEnd(Pen pen)
    {
        Surface(Straight(pen), 1, 0);
        // The side walls use only the first 96% of the curve, which ends them short of the cell's
        // edge.
        Walls(u => Straight(pen)(u * 0.96), 6, 6);
        CrossWall(pen.At(0, 0, EndWallDistance + WallRadius + 0.06));
        QuayEnd(pen.At(0, 0, HalfCell));
    }

    /// <summary>Closes the harbour's quay, which would be hollow, towards +z.</summary>
    static void QuayEnd(Pen pen)
    {
        // SeaLevel must be negative here, as its negated half is the tile's half height. A level
        // of -2 gives centre -1 and half height 1, so the face spans -2 to 0.
        if (pen.Theme == RaceTheme.Harbour)
            pen.At(0, ThemeStyle.SeaLevel / 2, 0)
                .Rotate(90, 0, 0)
                .Tile(Quay.Shaded, QuayEdge, -ThemeStyle.SeaLevel / 2);
    }

    static void Chequers(Pen pen)
    {
        const double size = 0.58;
        // Ten columns centred on 4.5 reach from -2.9 to 2.9. The height of three markings keeps
        // the tiles above the crossroad's patch and star, which use one and two.
        for (var x = 0; x < 10; x++)
        for (var z = 0; z < 3; z++)
            pen.At((x - 4.5) * size, Marking * 3, (z - 1) * size)
                .Tile((x + z) % 2 == 0 ? Grape : Cream, size / 2, size / 2);
    }

    static void Arch(Pen pen, Paint paint)
    {
        pen = pen.Scale(1.14).Ink(1);
        foreach (var side in pen.Mirrored)
        {
            side.At(3.75, -0.3, 0).Lathe(Stone, (0, 0), (0.55, 0), (0.5, 0.7), (0, 0.8));
            side.At(3.6, 0.3, 0).Curl(Cream.Matt, 4.2, 0.7, 0.15);
            side.At(3.62, 3.5, 0).Ball(Sun, 0.36);
        }
        for (var i = -2; i <= 2; i++)
            OnArch(i * 10.6)
                .Tube(
                    (i % 2 == 0 ? paint : Cream).Matt,
                    (-0.45, -0.02, 0, 0.32),
                    (0, 0.02, 0, 0.33),
                    (0.45, -0.02, 0, 0.32)
                );
        for (var i = 0; i < 8; i++)
            OnArch((i - 3.5) * 6.2).At(0, -0.5, 0).Ink(0.7).Pillow(FlagPaints[i % 4].Flat, Outlines.Bunting, 0.8, 0.05);

        // Swings about a point 3.4 below the pen at radius 7.8, so angle 0 is the top, at y = 4.4
        // before the arch's scale. It reads the reassigned pen, and so inherits that scale and
        // ink.
        Pen OnArch(double angle) => pen.At(0, -3.4, 0).Rotate(0, 0, angle).At(0, 7.8, 0);
    }
}
