/*
 * Builds the snow world: Register pairs each template name with a factory, and the other methods
 * make the backdrop and scenery. Actors come from SnowActors, and ground, obstacles and machines
 * from SnowItems, which both use this world's name to find their sprites. A backdrop is a stack of
 * layers whose sorting orders, from the sky at -99 forwards, decide what covers what. The time of
 * day travels through it as a string that picks sprites as well as branches.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;
using Hero = Zorvane.Core.Data.Character;

namespace Zorvane;

/// <summary>A snowy valley seen from the side, under lanterns and the northern lights.</summary>
sealed class SnowWorld() : LevelWorld(Name)
{
    /// <summary>
    /// Passed to the base class and to the sprite lookups in SnowActors and SnowItems, so a change
    /// here must go with the art that is stored under it.
    /// </summary>
    public const string Name = "snow";

    // Sorting orders of the backdrop.
    const int SkyOrder = -99;
    /// <summary>
    /// The sun or moon shares this order, which keeps it in front of the stars and behind the
    /// valley.
    /// </summary>
    const int AuroraOrder = -98;
    const int ValleyOrder = -97;
    const int BankOrder = -96;
    const int TreeOrder = -95;
    const int LanternOrder = -94;
    /// <summary>
    /// Unlike the layers above, the snow falls in front of the decorations.
    /// </summary>
    const int SnowfallOrder = DecorationOrder + 1;

    /// <summary>Where the lanterns hang from the tree and its string.</summary>
    static readonly Vector2[] _lanterns =
    [
        new(-237, 166),
        new(-133, 167),
        new(-331, 88),
        new(11, 180),
        new(71, 179),
        new(131, 180),
        new(192, 184),
        new(252, 190),
    ];

    /// <summary>
    /// Two hops of half a second each. Stretch is at its lowest, 0.9, whenever Y is 0, so the body
    /// squashes on the ground, and it needs the last 0.2 to return to 1. The track finds its target
    /// by the child name "body".
    /// </summary>
    static readonly AnimationClip _hop = new()
    {
        Name = "React",
        Length = 1.2f,
        Tracks =
        {
            ["body"] = new ClipTrack
            {
                Y =
                [
                    new(0, 0),
                    new(0.25f, 0.25f, Ease.OutQuad),
                    new(0.5f, 0, Ease.InQuad),
                    new(0.75f, 0.25f, Ease.OutQuad),
                    new(1, 0, Ease.InQuad),
                ],
                Stretch =
                [
                    new(0, 0.9f),
                    new(0.2f, 1.08f),
                    new(0.5f, 0.9f),
                    new(0.7f, 1.08f),
                    new(1, 0.9f),
                    new(1.2f, 1),
                ],
            },
        },
    };

    /// <summary>
    /// Swells to 2.6 times the size within 0.1, then shrinks back to exactly 1, so that the glow
    /// rests at its normal size between zaps.
    /// </summary>
    static readonly AnimationClip _flare = new()
    {
        Name = "React",
        Length = 0.6f,
        Tracks = { ["body"] = new ClipTrack { Scale = [new(0, 1), new(0.1f, 2.6f), new(0.6f, 1)] } },
    };

    protected override void Register(AddTemplate add)
    {
        // Each pass has its own variable, so each lambda keeps its own time. The string must match
        // the sky sprites and the cases in Backdrop and Aurora: "Dusk" gives the template
        // "SnowDusk" and the sprite "SkyDusk".
        foreach (var time in (string[])["Dawn", "Dusk", "Night"])
            add($"Snow{time}", () => Backdrop(time));
        add("Firs", Firs);
        add("VillageTree", VillageTree);
        add("Hut", () => Decoration("Hut"));
        add("Snowman", Snowman);
        add("LampPost", LampPost);

        // Names begin with the enum member, so renaming a hero renames these templates too.
        foreach (var hero in Enum.GetValues<Hero>())
        {
            add($"{hero}Giant", () => SnowActors.Giant(hero));
            add($"{hero}Sleigh", () => SnowActors.Sleigh(hero));
            add($"{hero}Plough", () => SnowActors.Plough(hero));
            // The count must not exceed IceStages: with 4, Frozen would list the trigger "Ice3",
            // for which the cube has no clip.
            foreach (var zaps in (int[])[2, SnowActors.IceStages])
                add($"{hero}Frozen{zaps}", () => SnowActors.Frozen(hero, zaps));
        }

        add("Ground", () => SnowItems.Ground("Ground1", "Ground2"));
        add("Earth", () => SnowItems.Ground("Earth"));
        add("Ledge", () => SnowItems.Ground("Ledge"));
        add("HangingLedge", SnowItems.HangingLedge);
        add("IceBlock", () => SnowItems.IceBlock(new BoxCollider(), SnowItems.Picture("IceBlock")));
        add("Snowball", SnowItems.Snowball);
        // The count picks the picture and lowers the roof: its underside is at 0.1325 for one
        // shrink and 0.095 for two.
        add("Igloo", () => SnowItems.Igloo(shrinks: 1));
        add("LowIgloo", () => SnowItems.Igloo(shrinks: 2));
        // With no lamps the loop in Zapper adds nothing, and the picture is "Zapper0".
        add("Charger", () => SnowItems.Zapper(lamps: 0));
        foreach (var lamps in (int[])[1, 2, 3])
            add($"Zapper{lamps}", () => SnowItems.Zapper(lamps));

        add("Sapling", () => SnowItems.FlightObstacle(SnowItems.Picture("Sapling")));
        add("StormCloud", () => SnowItems.FlightObstacle(SnowItems.Floating("StormCloud")));
        // Shares the flight obstacles' collider, but can be destroyed like the block on the
        // ground.
        add("IceCrystal", () => SnowItems.IceBlock(VehicleActors.ObstacleCollider(), SnowItems.Floating("IceCrystal")));
        add("SnowCloud", SnowItems.SnowCloud);
    }

    SceneObject Backdrop(string time)
    {
        var backdrop = new SceneObject
        {
            new GameBackground(),
            Layer($"Sky{time}", 900, SkyOrder, new Vector2(Width, 522)),
            Land("Valley", 400, ValleyOrder),
            Land("Banks", 0, BankOrder),
            Layer("Tree", 0, TreeOrder),
            Land("Drifts", 0, LanternOrder),
            Snowfall(),
            Perch(305, -12),
        };
        if (time != "Dawn")
            backdrop.Add(Land("Stars", 800, SkyOrder));
        backdrop.Add(
            Swaying(
                time == "Dawn" ? "Sun" : "Moon",
                time == "Dawn" ? new(150, 62) : new(236, 108),
                AuroraOrder,
                new() { Period = 7, Swell = 0.03f }
            )
        );
        foreach (var part in Aurora(time))
            backdrop.Add(part);
        // The three lantern pictures repeat along the array: indices 0, 3 and 6 get Lantern1, and
        // the last, 7, gets Lantern2.
        for (var i = 0; i < _lanterns.Length; i++)
            backdrop.Add(Swaying($"Lantern{i % 3 + 1}", _lanterns[i], LanternOrder, new() { Period = 3.4f, Rock = 7 }));
        return backdrop;
    }

    /// <summary>Creates curtains of light, which drift through each other so that their rays seem to stretch.</summary>
    IEnumerable<SceneObject> Aurora(string time)
    {
        Vector2[] curtains = time switch
        {
            "Dusk" => [new(170, 140), new(215, 146)],
            "Night" => [new(190, 140), new(140, 132), new(-150, 112), new(-110, 120)],
            _ => [],
        };
        // Select is lazy, so the curtains are created as Backdrop loops over them, and a second
        // loop would create new ones. The index gives periods of 9, 11, 13 and 15, which keeps the
        // curtains from moving in step.
        return curtains.Select(
            (at, i) =>
                Swaying(
                    "Aurora",
                    at,
                    AuroraOrder,
                    new()
                    {
                        Period = 9 + 2 * i,
                        Drift = new(14, 4),
                        Swell = 0.06f,
                    },
                    2
                )
        );
    }

    /// <summary>
    /// Rate times lifetime keeps about 98 flakes in the air. At speeds of 18 to 34, a flake covers
    /// 252 to 476 units in its lifetime of 14, so a shorter life would end the fall higher up. The
    /// tint ends clear so that flakes fade out instead of vanishing.
    /// </summary>
    SceneObject Snowfall() =>
        new("Snowfall", at: new Vector3(0, 260, 0))
        {
            LevelEffects.Particles(
                new ParticleEffect
                {
                    Loop = true,
                    Prewarmed = true,
                    Duration = 14,
                    Rate = 7,
                    Shape = EmitterShape.Box(1000, 10),
                    Speed = new FloatRange(-34, -18),
                    Acceleration = new Vector3(-0.6f, 0, 0),
                    Lifetime = 14,
                    Size = new FloatRange(2.5f, 6),
                    Spin = new FloatRange(-40, 40),
                    TintOverLifetime = [Color.White, Color.White, Color.White, Color.Clear],
                },
                [LevelArt.Sprite("Flake", Bundle, "scenery")],
                SnowfallOrder
            ),
        };

    /// <summary>
    /// The pictures have a parent of their own, so the random choice is only between them and a
    /// further kind can simply be added there.
    /// </summary>
    SceneObject Firs() =>
        new()
        {
            new GameItem(),
            new SceneObject("kinds") { new RandomlyEnableChildObject(), Scenery("Firs1"), Scenery("Firs2") },
        };

    /// <summary>Template for a fir that is decorated in December.</summary>
    SceneObject VillageTree()
    {
        // Created first because the seasonal component needs the renderer of this very object to
        // swap its sprite.
        var tree = Scenery("VillageTree");
        var season = new ChristmasComponent
        {
            SetSprite = true,
            ChristmasSprite = LevelArt.Sprite("VillageTreeDecorated", Bundle, "scenery"),
            SpriteToColour = tree.Require<SpriteRenderer>(),
        };
        return new SceneObject { new GameItem(), season, tree };
    }

    /// <summary>Template for a snowman who hops when the hero reaches the exit.</summary>
    SceneObject Snowman() =>
        new()
        {
            new GameItem(),
            LevelArt.OneShotAnimator(_hop.Name, _hop),
            new ReactsToActorCompletingLevel { AnimationTriggerToPlay = _hop.Name },
            new SceneObject("body") { Scenery("Snowman") },
        };

    /// <summary>Template for a lamp that flares with each zap.</summary>
    SceneObject LampPost() =>
        new()
        {
            new GameItem(),
            LevelArt.OneShotAnimator(_flare.Name, _flare),
            new ZappableBackgroundItem { AnimationTriggerToPlay = _flare.Name },
            new SceneObject("body", at: new Vector3(0, 1.2f, 0)) { Scenery("LampGlow") },
            Scenery("LampPost"),
        };
}
