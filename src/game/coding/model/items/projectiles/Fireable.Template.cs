/*
 * Assembles a shooter: a root that aims, collides and fires, two alternative bodies and an
 * inactive seed. The parts are built first because components share them: ShooterAim turns
 * seedSprite, SeedTrail copies its rotation, and Fireable copies the seed's whole object to fill
 * its pool. Child names and the "Fire" trigger are matched as text with the clip from OpenAndShut,
 * so they must change together.
 */
using System.Numerics;

namespace Zorvane.Core.Items;

partial class Fireable
{
    /// <summary>Tints of the seeds, which are red without one.</summary>
    static readonly Color[] _seedColors = [Color.White, Color.Hex("#FFE08A"), Color.Hex("#D9B8FF")];

    /// <summary>Template for a shooter: a spinning top that fires seeds from its door.</summary>
    internal static SceneObject Shooter()
    {
        // Drawn behind the shooter, so that the seed emerges from the door.
        var seedSprite = new SceneObject("picture");
        foreach (var color in _seedColors)
        {
            var variant = LevelArt.SpriteObject("variant", "Seed", order: LevelArt.ItemOrder - 1);
            variant.Require<SpriteRenderer>().Color = color;
            seedSprite.Add(variant);
        }
        // The spread reads the children of seedSprite once, here, so the tinted variants have to
        // be added first.
        var seed = new Bullet
        {
            BaseSFX = { Sounds.SndSplat1, Sounds.SndSplat2 },
            AllBullets = [.. seedSprite.Children],
        };
        // The origin lies 0.5 below the shooter's centre and the pictures 0.5 above the origin, so
        // they stay centred (-0.5 + 0.5 = 0) while scaling works from that lower point.
        var standing = new SceneObject("standing", at: new Vector3(0, -0.5f, 0))
        {
            LevelArt.SpriteObject("closed", "Shooter", new Vector3(0, 0.5f, 0), LevelArt.ItemOrder),
            Hidden(LevelArt.SpriteObject("open", "ShooterOpen", new Vector3(0, 0.5f, 0), LevelArt.ItemOrder)),
        };
        var disc = new SceneObject("disc")
        {
            RotateConstantOnAxis.Rotor(new Vector3(0, 0.7f, 0), LevelArt.ItemOrder - 2),
            LevelArt.SpriteObject("motor", "Motor", new Vector3(0, 0.4f, 0), LevelArt.ItemOrder - 3),
            LevelArt.SpriteObject("picture", "ShooterDisc", order: LevelArt.ItemOrder - 2),
        };
        // Sits under disc so that the lamps disappear with it when ShooterAim selects the standing
        // body.
        var lamps = new SceneObject("lamps", at: new Vector3(0, 0.42f, 0));
        disc.Add(lamps);
        var hovering = new SceneObject("turning")
        {
            LevelArt.SpriteObject("closed", "ShooterTop", order: LevelArt.ItemOrder),
            Hidden(LevelArt.SpriteObject("open", "ShooterTopOpen", order: LevelArt.ItemOrder)),
        };
        return new SceneObject
        {
            new BoxCollider(),
            // Must come before the Collidable, which records the rotations to reset to.
            new ShooterAim
            {
                StandingBody = standing,
                HoveringBody = hovering,
                Disc = disc,
                SeedSprite = seedSprite,
            },
            new Collidable { BaseSFX = { Sounds.SndCollide2 } },
            new Fireable
            {
                ObjectToFire = seed,
                AnimatorTriggerToPlay = "Fire",
                BaseSFX = { Sounds.SndPunch4 },
            },
            new SeedTrail { SeedSprite = seedSprite },
            CountdownLamps.AddTo(lamps),
            LevelArt.OneShotAnimator("Fire", OpenAndShut()),
            standing,
            disc,
            hovering,
            new SceneObject("seed", active: false)
            {
                new BoxCollider { Size = new Vector3(0.4f, 0.4f, 1) },
                seed,
                seedSprite,
            },
        };
    }

    static SceneObject Hidden(SceneObject picture)
    {
        picture.Active = false;
        return picture;
    }

    /// <summary>
    /// Creates the clip that opens and shuts the door, for both the standing and the hovering shooter.
    /// </summary>
    static AnimationClip OpenAndShut()
    {
        // One track serves both bodies because each has children named "open" and "closed". The
        // door is open from 0 to 0.26 seconds, and the last keys leave it shut and unstretched
        // when the clip ends at 0.36.
        var door = new ClipTrack
        {
            ActiveChild = [new(0, "open"), new(0.26f, "closed")],
            Stretch = [new(0, 1), new(0.07f, 0.86f), new(0.2f, 1.06f), new(0.36f, 1)],
        };
        return new AnimationClip
        {
            Name = "Fire",
            Length = 0.36f,
            Tracks = { ["standing"] = door, ["turning"] = door },
        };
    }
}
