using System.Numerics;

namespace Zorvane.Core.Items;

partial class Fireable
{
    /// <summary>A spinning top that shoots seeds out of its door.</summary>
    internal static SceneObject Shooter()
    {
        var seed = new Bullet { BaseSFX = { Sounds.SndSplat1, Sounds.SndSplat2 } };
        return new SceneObject
        {
            new BoxCollider(),
            // Before the collidable, which remembers how everything is turned.
            new ShooterAim(),
            new Collidable { BaseSFX = { Sounds.SndCollide2 } },
            new Fireable
            {
                ObjectToFire = seed,
                AnimatorTriggerToPlay = "Fire",
                BaseSFX = { Sounds.SndPunch4 },
            },
            new SeedTrail(),
            LevelArt.Answering("Fire", OpenAndShut()),
            new SceneObject("standing", at: new Vector3(0, -0.5f, 0))
            {
                LevelArt.Picture("closed", "Shooter", new Vector3(0, 0.5f, 0), LevelArt.Things),
                Hidden(LevelArt.Picture("open", "ShooterOpen", new Vector3(0, 0.5f, 0), LevelArt.Things)),
            },
            new SceneObject("disc")
            {
                RotateConstantOnAxis.Rotor(new Vector3(0, 0.7f, 0), LevelArt.Things - 2),
                LevelArt.Picture("motor", "Motor", new Vector3(0, 0.4f, 0), LevelArt.Things - 3),
                LevelArt.Picture("picture", "ShooterDisc", order: LevelArt.Things - 2),
            },
            new SceneObject("turning")
            {
                LevelArt.Picture("closed", "ShooterTop", order: LevelArt.Things),
                Hidden(LevelArt.Picture("open", "ShooterTopOpen", order: LevelArt.Things)),
            },
            new SceneObject("seed", active: false)
            {
                new BoxCollider { Size = new Vector3(0.4f, 0.4f, 1) },
                seed,
                // It comes out from behind the door.
                LevelArt.Picture("picture", "Seed", order: LevelArt.Things - 1),
            },
        };
    }

    static SceneObject Hidden(SceneObject picture)
    {
        picture.Active = false;
        return picture;
    }

    /// <summary>The door springs open and shut again; both of its looks do the same.</summary>
    static AnimationClip OpenAndShut()
    {
        var door = new ClipTrack
        {
            Shown = [new(0, "open"), new(0.26f, "closed")],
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
