using System.Numerics;
using static Zorvane.Racing.AssetBundleSFXData;

namespace Zorvane.Racing;

/// <summary>
/// The templates of each power-up NAME: its model NAME, its behaviour NAME + "Powerup" and its pad NAME + "Pad".
/// </summary>
public static class PowerupTemplates
{
    static readonly (
        string Name,
        Action<Pen> Model,
        Paint? PadPaint,
        Func<SceneObject> Behaviour,
        Func<PowerupDemo, IEnumerator<Wait>> Demo
    )[] _kinds =
    [
        ("RennicFurBall", PowerupModels.FurBall, Paint.Ember, FurBall, PowerupDemo.FurBall),
        ("SpeedBoost", PowerupModels.Bolt, Paint.Sun, SpeedBoost, PowerupDemo.SpeedBoost),
        ("StarMagnet", PowerupModels.StarMagnet, Paint.Sky, StarMagnet, PowerupDemo.StarMagnet),
        ("Shrink", PowerupModels.Potion, Paint.Leaf, Shrink, PowerupDemo.Shrink),
        ("Teleport", PowerupModels.Door, Paint.Lagoon, Teleport, PowerupDemo.Teleport),
        ("AutoClean", PowerupModels.Sponge, null, AutoClean, PowerupDemo.AutoClean),
        ("SorvelBlast", PowerupModels.Pinwheel, null, Blast, PowerupDemo.Blast),
        ("TavishTailWhip", PowerupModels.Splash, null, TailWhip, PowerupDemo.TailWhip),
    ];

    public static IEnumerable<string> Names => _kinds.Select(static kind => kind.Name);

    /// <summary>Returns what the show room's toy car does to show a power-up's effect.</summary>
    internal static Func<PowerupDemo, IEnumerator<Wait>> DemoOf(string name) =>
        Array.Find(_kinds, kind => kind.Name == name).Demo;

    public static void Register(Templates templates)
    {
        templates.Add(ZVRacingData.SharedBundle, nameof(SpeedBoostArea), BoostArea);
        foreach (var (name, model, padPaint, behaviour, _) in _kinds)
        {
            var bundle = "racing_powerups_" + name.ToLowerInvariant();
            templates.Add(bundle, name, () => PowerupLooks.Emblem(model));
            templates.Add(bundle, name + "Powerup", behaviour);
            templates.Add(bundle, name + Exhibits.Suffix, () => Exhibits.Powerup(PowerupLooks.Emblem(model), name));
            if (padPaint is { } paint)
                templates.Add(bundle, name + "Pad", () => Pad(model, paint));
        }
    }

    static SceneObject Pad(Action<Pen> model, Paint paint) =>
        PowerupLooks
            .Pad(model, paint)
            .With(new TrackPowerup { RotationSpeed = 110, ActivateSFX = Shared("SndPowerupPad") })
            .With(new SphereCollider { IsTrigger = true })
            .OnLayer(RaceLayers.Things);

    static SceneObject BoostArea() =>
        new SceneObject
        {
            new SpeedBoostArea { SpeedBoost = 2 },
            new BoxCollider { IsTrigger = true, Size = new Vector3(6, 3, 3) },
            PowerupLooks.BoostArea(),
        }.OnLayer(RaceLayers.Things);

    static SceneObject FurBall()
    {
        var fluff = PowerupLooks.Burst("Smoke", Paint.Ember, plays: false);
        var powerup = new FireObjectPowerup
        {
            DistanceToFire = 11,
            TimeBetweenFire = 0.25f,
            FurBallSpeed = 0.45f,
            SphereCastRadius = 1.6f,
            BasePFX = fluff.Require<ParticleEmitter>(),
            TriggerSFX = Common(Sounds.SndRennicSpecial1),
            ProjectileSFX = Shared("SndFurBall1", "SndFurBall2"),
        };
        return new SceneObject { powerup, fluff, PowerupLooks.Bullet() };
    }

    static SceneObject SpeedBoost()
    {
        var trail = PowerupLooks.Trail(Paint.Sun, blendTime: 0.5f);
        var powerup = new SpeedBoostPowerup
        {
            SpeedMultiplier = 1.6f,
            VehicleColour = Paint.Sun.Base,
            Trail = trail.Require<PowerupTrail>(),
            TriggerSFX = Shared("SndBoost"),
        };
        return new SceneObject { powerup, trail, ScreenLooks.Rush() };
    }

    static SceneObject StarMagnet() =>
        new()
        {
            new StarMagnetPowerup { Modifier = 2f, TriggerSFX = Shared("SndStarMagnet") },
            PowerupLooks.MagnetField(),
        };

    static SceneObject Shrink() =>
        new()
        {
            new ShrinkPowerup
            {
                EndScale = 0.5f,
                Time = 0.4f,
                TriggerSFX = Shared("SndShrink"),
            },
            PowerupLooks.Burst("Bubble", Paint.Leaf),
        };

    static SceneObject Teleport() =>
        new()
        {
            new TeleportPowerup { TriggerSFX = Shared("SndTeleport") },
            PowerupLooks.Burst("Twinkle", Paint.Lagoon).With(PowerupLooks.Waves(Paint.Lagoon, plays: true)),
        };

    static SceneObject AutoClean() =>
        new()
        {
            new AutoCleanPowerup { Delay = 0.6f, TriggerSFX = Shared("SndSponge") },
            PowerupLooks.WipingSponge(),
            ScreenLooks.Bubbles(),
        };

    static SceneObject Blast() =>
        Attack(
            new RadialBlastPowerup { VehicleColor = Paint.Lilac.Base, TriggerSFX = Common(Sounds.supersorvelgust_01) },
            PowerupLooks.Burst("Petal", Paint.Lilac, plays: false).With(PowerupLooks.Waves(Paint.Grape, plays: false))
        );

    static SceneObject TailWhip()
    {
        var trail = PowerupLooks.Trail(Paint.Sky, blendTime: 0.125f);
        var powerup = new TailWhipPowerup
        {
            VehicleColor = Paint.Sky.Light,
            Trail = trail.Require<PowerupTrail>(),
            TriggerSFX = Shared("SndTailWhip"),
        };
        return Attack(powerup, PowerupLooks.Burst("Drop", Paint.Sky, plays: false)).With(trail);
    }

    /// <summary>It strikes all round, because a rival that is alongside or behind is the one that a blast sets back.</summary>
    static SceneObject Attack(RadialBlastPowerup powerup, SceneObject blast)
    {
        (powerup.Arc, powerup.Delay, powerup.BlastForce) = (360, 0.3f, 5);
        powerup.BlastPFX = blast.Require<ParticleEmitter>();
        var volume = new SphereCollider { IsTrigger = true, Radius = 1.9f };
        return new SceneObject { powerup, volume, blast }.OnLayer(RaceLayers.Strike);
    }
}
