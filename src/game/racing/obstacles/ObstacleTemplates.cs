/*
 * Builds the obstacles of the three worlds and registers their builders under a bundle and a name.
 * A table of world, name and builder drives both the listing and the registration, so an obstacle
 * missing from it is neither listed nor registered. A builder creates the look and the effects,
 * hands references to them to the rules, and passes the same objects to Obstacle, which assembles
 * the tree. Smashable may follow, but only on an assembled obstacle, since it searches that tree.
 * The name is written last, when a registered builder runs.
 */
using System.Numerics;
using static Zorvane.Racing.AssetBundleSFXData;
using static Zorvane.Racing.ObstacleLooks;

namespace Zorvane.Racing;

/// <summary>Joins each obstacle's look to its trigger, its rules and its sounds.</summary>
public static class ObstacleTemplates
{
    /// <summary>Small enough that a car in the middle of the road passes an obstacle in a side lane.</summary>
    const float TriggerRadius = 0.65f;

    /// <summary>
    /// The names come from the builder methods, so renaming a method also renames its template and
    /// its ObstacleType, and whatever refers to the obstacle by name must follow.
    /// </summary>
    static readonly (RaceTheme Theme, string Type, Func<SceneObject> Build)[] _kinds =
    [
        (RaceTheme.Meadow, nameof(OilSlick), OilSlick),
        (RaceTheme.Meadow, nameof(Barrier), Barrier),
        (RaceTheme.Meadow, nameof(FruitCrate), FruitCrate),
        (RaceTheme.Meadow, nameof(MudPuddle), MudPuddle),
        (RaceTheme.Harbour, nameof(StickySplat), StickySplat),
        (RaceTheme.Harbour, nameof(SmokeBomb), SmokeBomb),
        (RaceTheme.Harbour, nameof(MirelMagnet), MirelMagnet),
        (RaceTheme.Harbour, nameof(OppositeRay), OppositeRay),
        (RaceTheme.Snow, nameof(FreezeRay), FreezeRay),
        (RaceTheme.Snow, nameof(GoSlowRay), GoSlowRay),
        (RaceTheme.Snow, nameof(MothCloud), MothCloud),
        (RaceTheme.Snow, nameof(TeleportGate), TeleportGate),
    ];

    /// <summary>Each obstacle's name, with its world and its bundle.</summary>
    public static IEnumerable<(string Type, RaceTheme Theme, string Bundle)> All =>
        _kinds.Select(static kind => (kind.Type, kind.Theme, BundleOf(kind.Theme)));

    /// <summary>
    /// The meadow has no case of its own: it falls through to the shared bundle, as would a theme
    /// added later.
    /// </summary>
    static string BundleOf(RaceTheme theme) =>
        theme switch
        {
            RaceTheme.Harbour => "racingharbourpack",
            RaceTheme.Snow => "racingsnowpack",
            _ => ZVRacingData.SharedBundle,
        };

    public static void Register(Templates templates)
    {
        // The loop variables are new in each pass, so each lambda keeps its own builder and name.
        // Calling it builds a fresh obstacle, which shares no scene objects with earlier ones.
        foreach (var (theme, type, build) in _kinds)
            templates.Add(BundleOf(theme), type, () => WithType(build(), type));
    }

    static SceneObject WithType(SceneObject obstacle, string type)
    {
        // The rules must sit on the obstacle's root, where this looks for them.
        obstacle.Require<BaseRacingObstacle>().ObstacleType = type;
        return obstacle;
    }

    /// <summary>Completes an obstacle. Its parts lie in a frame whose z axis runs along the road.</summary>
    static SceneObject Obstacle(BaseRacingObstacle rules, SceneObject holder, params SceneObject[] effects)
    {
        // In the obstacle's own frame the sphere reaches from 0.45 - 0.65 = -0.2 up to 1.1. It
        // sits on the root beside the rules, because BaseRacingObstacle requires a collider on its
        // own object.
        var trigger = new SphereCollider
        {
            IsTrigger = true,
            Radius = TriggerRadius,
            Center = new Vector3(0, 0.45f, 0),
        };
        var obstacle = new SceneObject { rules, trigger, holder.Rotated(0, 90, 0) };
        // The effects are a sibling of the holder, so they keep their size when the holder shrinks
        // away. They get the same quarter turn, to share its frame. Smashable finds this child by
        // its name.
        return obstacle.With(new SceneObject("Effects").With(effects).Rotated(0, 90, 0)).OnLayer(RaceLayers.Things);
    }

    /// <summary>Lets a fur ball pop an obstacle.</summary>
    static SceneObject Smashable(this SceneObject obstacle)
    {
        // The poof is both added to the tree and referenced by the rules, whose base
        // DestroyObstacle plays it. This also replaces any DestroySFX that the builder has set.
        var (rules, poof) = (obstacle.Require<BaseRacingObstacle>(), ObstacleEffects.Poof());
        (rules.Smashable, rules.ObstacleDestroyedVFX) = (true, poof.Require<BaseVFX>());
        rules.DestroySFX = Common(Sounds.SndCollide6);
        obstacle.Require("Effects").Add(poof);
        return obstacle;
    }

    static ParticleEmitter Emitter(this SceneObject effect) => effect.Require<ParticleEmitter>();

    static SceneObject OilSlick()
    {
        // The same object goes to the rules and into the tree, so the emitter that the rules play
        // is the one in the scene.
        var drops = ObstacleEffects.Spray(Paint.Grape);
        var rules = new OilSlickObstacle
        {
            IgnoredByFlyingVehicles = true,
            SlickPFX = drops.Emitter(),
            ApplySFX = Shared("SndSlip"),
        };
        return Obstacle(rules, OilCan(), drops);
    }

    static SceneObject Barrier()
    {
        // One constant names the trigger for both the rules and the animation. As it is not empty,
        // DestroyObstacle needs an Animator on the obstacle itself, and topples the trestle
        // instead of shrinking the holder.
        const string trigger = "Topple";
        var rules = new BarrierObstacle
        {
            ObstacleDestroyedAnimationTrigger = trigger,
            ApplySFX = Common(Sounds.SndCollide1),
        };
        return Obstacle(rules, Trestle()).With(Toppling(trigger)).Smashable();
    }

    static SceneObject FruitCrate()
    {
        // The crate is both the holder and Base, which the rules shrink directly. Smashable() is
        // not used, because BaseSmashableObstacle overrides DestroyObstacle and plays SmashVFX
        // there, not ObstacleDestroyedVFX; the flag is therefore set by hand.
        var (crate, splinters, poof) = (AppleCrate(), ObstacleEffects.Splinters(), ObstacleEffects.Poof());
        var rules = new BaseSmashableObstacle
        {
            Smashable = true,
            Base = crate,
            SmashPFX = splinters.Emitter(),
            SmashVFX = poof.Require<SpriteAnimationVFX>(),
            DestroySFX = Common(Sounds.SndSmash1),
            ApplySFX = Common(Sounds.SndCollide3),
        };
        return Obstacle(rules, crate, splinters, poof);
    }

    static SceneObject MudPuddle()
    {
        var splash = ObstacleEffects.Splash("Drop", Paint.Clay);
        var rules = new MudPuddleObstacle
        {
            IgnoredByFlyingVehicles = true,
            AssetBundle = ZVRacingData.SharedBundle,
            TextureName = "MudSplatter",
            EffectTime = 1.5f,
            MudPFX = splash.Emitter(),
            ApplySFX = Common(Sounds.SndSplat2, Sounds.SndSplat3, Sounds.SndSplat5),
        };
        return Obstacle(rules, Puddle(), splash);
    }

    static SceneObject StickySplat()
    {
        var rules = new StickySplatObstacle
        {
            IgnoredByFlyingVehicles = true,
            TriggerSFX = Common(Sounds.SndSplat1, Sounds.SndSplat6),
            ApplySFX = Shared("SndSticky"),
        };
        return Obstacle(rules, BubbleGum(), ObstacleEffects.Strands());
    }

    static SceneObject SmokeBomb()
    {
        // The rules look for an animator at "Holder/SmokeBombAnim" when the smoke starts, so the
        // funnel must provide that path.
        var (puffs, screen) = (ObstacleEffects.Splash("Smoke", Paint.White), ScreenLooks.Smoke());
        var rules = new SmokeBombObstacle
        {
            TrackPFX = puffs.Emitter(),
            ScreenFX = screen.Require<SmokeScreenVFX>(),
            ApplySFX = Shared("SndFunnel"),
        };
        return Obstacle(rules, Funnel(), puffs, screen).Smashable();
    }

    static SceneObject MirelMagnet()
    {
        // The pivot and its field are looked up by path within the magnet, so these names must
        // match those that the look gives its parts.
        var magnet = Magnet();
        var rules = new MirelMagnetObstacle
        {
            MagnetStrength = 3,
            RotateSpeed = 70,
            Pivot = magnet.Require("Pivot"),
            MagnetFX = magnet.Require<ParticleEmitter>("Pivot/Field"),
            TriggerSFX = Shared("SndRayCharge"),
            ApplySFX = Shared("SndMagnetPull"),
        };
        return Obstacle(rules, magnet, ObstacleEffects.MagnetRay()).Smashable();
    }

    static SceneObject OppositeRay() =>
        Obstacle(Ray(new OppositeRayObstacle(), Paint.Berry, "SndMuddle"), Signpost(), ObstacleEffects.Muddle())
            .Smashable();

    static SceneObject FreezeRay()
    {
        // The block is made first, because the rules need its follower and the tree needs the
        // object itself.
        var ice = ObstacleEffects.IceBlock();
        var rules = Ray(new FreezeRayObstacle { IceBlock = ice.Require<VehicleFollowVFX>() }, Paint.Sky, "SndFreeze");
        return Obstacle(rules, Snowflake(), ObstacleEffects.Beam(Paint.Snow, "Flake"), ice).Smashable();
    }

    /// <summary>
    /// Without a call to Smashable, this one gets no poof and no destruction sound here.
    /// </summary>
    static SceneObject GoSlowRay() =>
        Obstacle(
            Ray(new GoSlowRayObstacle(), Paint.Leaf, "SndYawn"),
            Snail(),
            ObstacleEffects.Beam(Paint.Leaf, "Spiral")
        );

    /// <summary>
    /// Fills in the given rules and returns the same object, so what an initializer has set, such
    /// as IceBlock, is kept. The rays share the charging sound and differ in the sound of their
    /// effect.
    /// </summary>
    static BaseRayObstacle Ray(BaseRayObstacle rules, Paint tint, string sound)
    {
        (rules.VehicleBaseColour, rules.VehicleEdgeColour) = (tint.Light.WithAlpha(0.3f), tint.Shadow);
        (rules.TriggerSFX, rules.ApplySFX) = (Shared("SndRayCharge"), Shared(sound));
        return rules;
    }

    static SceneObject MothCloud()
    {
        // The effect's time and spin stay at the defaults inherited from OilSlickObstacle, 2
        // seconds and 360 degrees.
        var (moths, screen) = (ObstacleEffects.Moths(), ScreenLooks.Moths());
        var rules = new MothCloudObstacle
        {
            Moths = moths.Emitter(),
            ScreenFX = screen.Require<SmokeScreenVFX>(),
            ApplySFX = Shared("SndMoths"),
        };
        return Obstacle(rules, Woolball(), moths, screen);
    }

    static SceneObject TeleportGate()
    {
        // Only the gate's "Orbit" part turns; at 140 degrees a second, a full turn takes about 2.6
        // seconds.
        var (gate, sparks, poof) = (Gate(), ObstacleEffects.Splash("Twinkle", Paint.Grape), ObstacleEffects.Poof());
        var rules = new TeleportObstacle
        {
            TileOffset = 3,
            TrackPFX = sparks.Emitter(),
            Model = gate.Require("Orbit"),
            ModelRotateSpeed = 140,
            VehicleColour = Paint.Grape.Base,
            ScreenColor = Paint.Grape.Light,
            CompleteVFX = poof.Require<SpriteAnimationVFX>(),
            ApplySFX = Shared("SndRewind"),
        };
        return Obstacle(rules, gate, sparks, poof).Smashable();
    }
}
