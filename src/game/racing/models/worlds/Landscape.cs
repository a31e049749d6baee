/*
 * Builds a track's surroundings as one tree of objects. Create looks up the theme's style, makes
 * the floor and its material, and lets Meadow, Harbour or Snowfield supply the hills, the moving
 * things and the weather. Floor, sky and features become children of one object at the grid's
 * middle, so their positions are relative to it. Ring spreads the copies of a hill, an island or a
 * mountain by arithmetic on the index, not by chance, so a theme looks the same each time.
 */
using System.Numerics;
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>What surrounds a track: land or sea, two rings of hills, the sky and the weather.</summary>
static class Landscape
{
    /// <summary>The middle of the track's grid.</summary>
    static readonly Vector3 _center = new(55, 0, -25);

    public static SceneObject Create(RaceTheme theme)
    {
        var style = ThemeStyle.Of(theme);
        var floor = Toy.Part("Floor", Floor, ToyRole.Landscape, new Vector3(0, style.FloorLevel, 0), theme);
        // The floor's own material is replaced after the part is made, as the sea needs another
        // shader than land or snow.
        floor.Require<Drawable>().Material = ToyLibrary.Opaque(
            ToyLibrary.Current.Shader(theme == RaceTheme.Harbour ? "sea" : "land")
        );
        // A theme without a case of its own gets the meadow.
        var features = theme switch
        {
            RaceTheme.Harbour => Harbour(),
            RaceTheme.Snow => Snowfield(),
            _ => Meadow(),
        };
        return new SceneObject("Surroundings")
        {
            new Haze { Color = style.Haze },
            new SceneObject("Center", _center).With([.. features, floor, SkyDome.Create(theme)]),
        };
    }

    /// <summary>
    /// The near ring is green and the far one taller and bluish, so that it reads as distance. The
    /// negative speed sends one balloon round the other way.
    /// </summary>
    static IEnumerable<SceneObject> Meadow() =>
        [
            .. Ring(pen => Hill(pen, Leaf.Mixed(Grass, 0.4f), 44, 11), 15, 150),
            .. Ring(pen => Hill(pen, Paint.Of("#8FA8F0", "#7C8CE6", "#8FA8F0"), 82, 32), 12, 270),
            Balloon(62, 17, 1.2f),
            Balloon(85, 24, -0.9f),
            Balloon(105, 20, 0.7f),
            Weather.Create("Petal", Pink.Base, count: 36, size: 0.2f, velocity: new Vector3(0.9f, -0.5f, 0.3f)),
        ];

    static IEnumerable<SceneObject> Harbour() =>
        [
            .. Ring(Island, 7, 175),
            .. Ring(pen => Hill(pen, Paint.Of("#8FC0EC", "#7CA6E2", "#8FC0EC"), 64, 26), 6, 330),
            Props.Circling(FarBoat(), 100, 1.4f),
            Props.Circling(FarBoat(), 112, -1.1f),
            Props.Circling(FarBoat(), 124, 0.8f),
            .. Enumerable.Range(0, 6).Select(i => Gull(i)),
        ];

    static IEnumerable<SceneObject> Snowfield() =>
        [
            .. Ring(pen => Hill(pen, Snow.Mixed(Lilac, 0.3f), 44, 7), 15, 150),
            .. Ring(Mountain, 11, 350, ToyRole.Sky),
            Weather.Create("Dot", Color.White, count: 320, size: 0.13f, velocity: new Vector3(0.3f, -1.1f, 0.1f)),
        ];

    /// <summary>
    /// Sized by the sky dome's radius, so the ground grows with it.
    /// </summary>
    static void Floor(Pen pen) => pen.Tile(ThemeStyle.Of(pen.Theme).Ground, SkyDome.Radius, SkyDome.Radius);

    /// <summary>Places copies of uneven size on an ellipse that follows the grid's shape.</summary>
    static IEnumerable<SceneObject> Ring(Action<Pen> model, int count, float radius, ToyRole role = ToyRole.Landscape)
    {
        for (var i = 0; i < count; i++)
        {
            // SinCos gives the sine first, so index 0 lies near +z. The 0.45 keeps copies off the
            // exact axis.
            var (x, z) = MathF.SinCos(MathF.Tau * (i + 0.45f) / count);
            // The ellipse is 30 shorter along z: a radius of 150 gives 150 by 120. The radius must
            // therefore be more than 30.
            var at = new Vector3(x * radius, 0, z * (radius - 30));
            // The size repeats after five copies: i * 7 % 5 runs 0, 2, 4, 1, 3, which gives 0.75,
            // 0.97, 1.19, 0.86 and 1.08, so neighbours differ.
            yield return Toy.Part("Hill", model, role, at).Rotated(0, i * 77, 0).Scaled(0.75f + i * 7 % 5 * 0.11f);
        }
    }

    /// <summary>Its rounded foot is under the ground, where the shadow tone doesn't show.</summary>
    static void Hill(Pen pen, Paint paint, double radius, double height) =>
        pen.Lathe(
            paint.Matt,
            (0, -height),
            (radius * 1.5, -height),
            (radius * 0.75, height * 0.4),
            (radius * 0.36, height),
            (0, height * 1.03)
        );

    static void Island(Pen pen)
    {
        // A low, wide hill makes the beach and a steeper one rises through it. The houses stand on
        // the green slope.
        Hill(pen, Sand, 36, 2.5);
        Hill(pen, Leaf.Mixed(Grass, 0.5f), 25, 13);
        foreach (var (i, side) in pen.Around(5).Index())
            Props.House(
                side.At(0, 3.4, 19).Scale(1.3),
                i % 2 == 0 ? Cream : Pink,
                RoadParts.FlagPaints[i % 3],
                Sky,
                Sky
            );
        MeadowProps.Poplar(pen.At(2, 12, 0).Scale(1.5));
    }

    static void Mountain(Pen pen)
    {
        pen.Lathe(Paint.Of("#B69CE0", "#9F88D6", "#B69CE0"), (0, -20), (85, -20), (40, 14), (10, 52), (0, 55));
        var cap = Paint.Of("#FFE9F0", "#DCC4EE", "#FFE9F0");
        pen.Lathe(cap, (0, 33), (27, 33), (20, 41), (9, 55), (0, 57));
        // Tongues of snow run down from the cap in two lengths. Even ones end at y 29 and 23.5
        // out, odd ones at 25 and 27 out, because the slope is wider lower down.
        foreach (var (i, side) in pen.Around(6).Index())
            side.Tube(cap, (0, 39, 13, 8), (0, 29 - i % 2 * 4, 23.5 + i % 2 * 3.5, 5));
    }

    /// <summary>
    /// The bobbing sits on the balloon and the circling on its parent, so neither disturbs the
    /// other. A turn of radius * 5 starts the three apart: 62, 85 and 105 give 310, 65 and 165
    /// degrees.
    /// </summary>
    static SceneObject Balloon(float radius, float height, float speed) =>
        Props
            .Circling(
                Toy.Part("Balloon", MeadowProps.Balloon, ToyRole.Scenery)
                    .With(new IdleMotion { Bob = new Vector3(0, 1.2f, 0), Period = 9 }),
                radius,
                speed,
                new Vector3(0, height, 0)
            )
            .Rotated(0, radius * 5, 0);

    static SceneObject FarBoat() =>
        Toy.Part(
            "Boat",
            pen => HarbourProps.SailingBoat(pen.Scale(2), Sky, Coral),
            ToyRole.Scenery,
            new Vector3(0, ThemeStyle.SeaLevel, 0)
        );

    static SceneObject Gull(int index)
    {
        var gull = HarbourScenery.Gull(9 + index % 3 * 3, 8 + index % 2 * 2);
        // Adds to the position so that the height from HarbourScenery.Gull is kept. Indices 0 to 5
        // spread the circles from x -50 to 50, in turn at z -12 and 12.
        gull.LocalPosition += new Vector3(index * 20 - 50, 0, index % 2 * 24 - 12);
        return gull;
    }
}
