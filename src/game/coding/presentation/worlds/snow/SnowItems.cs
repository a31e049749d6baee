using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>Templates for the snow's ground, obstacles and machines. Pale, cracked ice breaks; blue ice doesn't.</summary>
static class SnowItems
{
    /// <summary>Sorting order of the parts that the hero passes behind.</summary>
    const int FrontOrder = 5;

    /// <summary>Distance between a zapper's lamps, in cells.</summary>
    const float LampDistance = 0.38f;

    /// <summary>Plays when an actor collides with something loose.</summary>
    static readonly AnimationClip _wobble = new()
    {
        Length = 0.5f,
        Tracks = { [""] = new ClipTrack { X = [new(0, 0), new(0.08f, 0.08f), new(0.24f, -0.03f), new(0.5f, 0)] } },
    };

    static readonly AnimationClip _recoil = new()
    {
        Name = "Fire",
        Length = 0.45f,
        Tracks =
        {
            ["body"] = new ClipTrack { Stretch = [new(0, 1), new(0.08f, 0.84f), new(0.22f, 1.08f), new(0.45f, 1)] },
        },
    };

    public static SceneObject Ground(params string[] sprites)
    {
        var picture = Picture(sprites[0], order: LevelArt.GroundOrder);
        picture.Add(new SpriteByCell { Sprites = [.. sprites.Select(Sprite)] });
        return new SceneObject { new GameItem(), new BoxCollider(), Soft(), picture };
    }

    public static SceneObject HangingLedge()
    {
        var ledge = Ground("Ledge");
        ledge.Add(Rope(-0.3f));
        ledge.Add(Rope(0.3f));
        return ledge;
    }

    public static SceneObject IceBlock(BoxCollider collider, SceneObject picture)
    {
        var body = Loose(picture);
        var shards = LevelEffects.Debris("shards", Sprite("Shard1"), Sprite("Shard2"));
        var block = new Destructable
        {
            ObjectToDestroy = body,
            DestroyVFX = shards.Require<BaseVFX>(),
            PlaySFXFromAssetBundle = true,
            AssetBundleSFX = { "IceShatter" },
        };
        return new SceneObject { new GameItem(), collider, Icy(body), block, body, shards };
    }

    public static SceneObject Snowball()
    {
        var sign = Picture("GrowSign", new Vector3(0, 0.2f, 0), FrontOrder + 3);
        sign.Add(new HintSign());
        // In front of an igloo beside it.
        var ball = Loose(Picture("Snowball", order: FrontOrder + 2), sign);
        var lumps = LevelEffects.Debris("lumps", Sprite("Lump"));
        (lumps.LocalPosition, lumps.LocalScale) = (new Vector3(0, 0.25f, 0), new Vector3(1.6f));
        return new SceneObject
        {
            new GameItem(),
            // Too high to jump onto.
            new BoxCollider { Center = new Vector3(0, 0.3f, 0), Size = new Vector3(1, 1.6f, 1) },
            Soft(ball),
            new Snowball
            {
                Ball = ball,
                BurstVFX = lumps.Require<BaseVFX>(),
                PlaySFXFromAssetBundle = true,
                AssetBundleSFX = { "SnowBurst" },
            },
            Picture("Heap", order: LevelArt.ItemOrder - 1),
            ball,
            lumps,
        };
    }

    /// <summary>
    /// Template for a tunnel, two cells long, for a hero who has shrunk once or twice. It has a window for each time.
    /// </summary>
    public static SceneObject Igloo(int shrinks)
    {
        // A hero feels for obstacles up to 0.5 + 0.15 × its size above the ground, wherever its head is. The roof begins
        // just above that height for the size that fits.
        var bottom = 0.15f * (1 - 0.25f * shrinks) + 0.02f;
        const float Top = 1.3f;
        var igloo = new SceneObject
        {
            new GameItem(),
            new BoxCollider
            {
                Center = new Vector3(0.5f, (Top + bottom) / 2, 0),
                Size = new Vector3(2, Top - bottom, 1),
            },
            Icy(),
            Picture($"Igloo{shrinks}Back"),
            Picture($"Igloo{shrinks}", order: FrontOrder),
        };
        var signs = new SceneObject("signs") { new HintSign() };
        for (var i = 0; i < shrinks; i++)
        {
            var at = new Vector3(0.5f + (i - (shrinks - 1) / 2f) * 0.68f, 0.87f - 0.2f * shrinks, 0);
            igloo.Add(Picture("IglooWindow", at, FrontOrder));
            signs.Add(Picture("ShrinkSign", at, FrontOrder + 1));
        }
        igloo.Add(signs);
        return igloo;
    }

    /// <summary>Template for a zapper that hangs two rows above the hero, with up to three lamps.</summary>
    public static SceneObject Zapper(int lamps)
    {
        var body = new SceneObject("body") { Picture($"Zapper{lamps}") };
        var lights = new ZapLamps();
        // The lamps that are still dark blink when a run fails.
        var warning = new ReactsToActorFailing { ErrorColor = new Color(1, 0.25f, 0.3f), ErrorAnimLoops = 6 };
        for (var i = 0; i < lamps; i++)
        {
            var at = new Vector3((i - (lamps - 1) / 2f) * LampDistance, -0.09f, 0);
            var dark = Picture("LampOff", at, LevelArt.ItemOrder + 1);
            warning.TargetSprites.Add(dark.Require<SpriteRenderer>());
            lights.Lights.Add(Picture("LampOn", at, LevelArt.ItemOrder + 2));
            body.Add(dark);
            body.Add(lights.Lights[i]);
        }
        var bolt = new SceneObject("bolt", at: new Vector3(0, -1.08f, 0), active: false)
        {
            new SpriteAnimationVFX { Length = 0.35f, BaseSFX = { Sounds.SndZap1 } },
            Swaying(
                "Bolt",
                new SwayingSprite
                {
                    Period = 0.14f,
                    Rock = 7,
                    Swell = 0.12f,
                },
                LevelEffects.SortingOrder
            ),
        };
        return new SceneObject
        {
            new GameItem(),
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang2 } },
            new Zapper { ZapVFX = bolt.Require<BaseVFX>(), AnimationTriggerOnZap = _recoil.Name },
            lights,
            warning,
            LevelArt.OneShotAnimator(_recoil.Name, _recoil),
            Rope(0),
            body,
            bolt,
        };
    }

    /// <summary>Template for something that a sleigh must steer round.</summary>
    public static SceneObject FlightObstacle(SceneObject picture)
    {
        var body = Loose(picture);
        return new SceneObject { new GameItem(), VehicleActors.ObstacleCollider(), Soft(body), body };
    }

    /// <summary>Template for a cloud that drops a snowball every second tick.</summary>
    public static SceneObject SnowCloud()
    {
        var ball = new TreeBullet { PlaySFXFromAssetBundle = true, AssetBundleSFX = { "SnowThud" } };
        return new SceneObject
        {
            new GameItem(),
            VehicleActors.ObstacleCollider(),
            Soft(),
            new Fireable
            {
                ObjectToFire = ball,
                MoveX = 0,
                MoveY = 1,
                AnimatorTriggerToPlay = _recoil.Name,
            },
            LevelArt.OneShotAnimator(_recoil.Name, _recoil),
            OutsideBody.Mark(Picture("SnowTrail", order: LevelArt.ItemOrder - 2)),
            new SceneObject("body") { Floating("SnowCloud") },
            new SceneObject("ball", active: false)
            {
                new BoxCollider { Size = new Vector3(0.3f, 0.3f, 1) },
                ball,
                Picture("Lump", order: LevelArt.ItemOrder - 1),
            },
        };
    }

    public static SceneObject Floating(string sprite) =>
        Swaying(sprite, new SwayingSprite { Drift = new Vector2(0, 1.4f), Rock = 2 }, LevelArt.ItemOrder);

    public static SceneObject Picture(string sprite, Vector3 at = default, int order = LevelArt.ItemOrder) =>
        LevelArt.SpriteObject(sprite, Sprite(sprite), at, order);

    public static Sprite? Sprite(string name) => LevelArt.Sprite(name, SnowWorld.Name, "items");

    static SceneObject Swaying(string sprite, SwayingSprite motion, int order)
    {
        (motion.Sprite, motion.SortingOrder) = (Sprite(sprite), order);
        return new SceneObject(sprite, scale: 1 / LevelArt.CellSize) { motion };
    }

    static SceneObject Rope(float x) =>
        OutsideBody.Mark(Picture("Rope", new Vector3(x, 0.4f, 0), LevelArt.GroundOrder - 1));

    /// <summary>Creates the part of an item that wobbles when it is knocked, and that may disappear.</summary>
    static SceneObject Loose(params SceneObject[] pictures)
    {
        var body = new SceneObject("body")
        {
            new ClipPlayer { Clips = { _wobble } },
            new TimeRewinder(),
        };
        foreach (var picture in pictures)
            body.Add(picture);
        return body;
    }

    static Collidable Soft(SceneObject? loose = null) => Sounding("SnowThud", loose);

    static Collidable Icy(SceneObject? loose = null) => Sounding("IceKnock", loose);

    static Collidable Sounding(string sound, SceneObject? loose) =>
        new()
        {
            CollisionAnimation = loose?.Require<ClipPlayer>(),
            PlaySFXFromAssetBundle = true,
            AssetBundleSFX = { sound },
        };
}
