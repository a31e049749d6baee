/*
 * Create picks a driver's models, colours and measures by name, and Puppet assembles them into a
 * torso that carries the head, two arms and any ornaments. Fluttering makes the ornaments that
 * move by themselves, such as a scarf, a tail or wings. The models are delegates that draw with a
 * Pen, so a part can be mirrored by wrapping its delegate, as for the left wing.
 */
using System.Numerics;
using static Zorvane.Racing.DriverParts;
using static Zorvane.Racing.HeroModels;
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.RivalModels;

namespace Zorvane.Racing;

/// <summary>
/// Creates drivers, any of whom fits any vehicle's seat. The child sees them from behind, so each has something
/// striking there.
/// </summary>
public static class DriverLooks
{
    /// <summary>
    /// Each name needs a case in Create, which throws an ArgumentException for any other. Change
    /// the two together.
    /// </summary>
    public static IEnumerable<string> Names => ["Rennic", "Tavish", "Sorvel", "Filcha", "Dumplock", "Tupwick"];

    /// <summary>Creates the driver of one of <see cref="Names"/>, with a <see cref="DriverPuppet"/> on its root.</summary>
    public static SceneObject Create(string name) =>
        name switch
        {
            "Rennic" => Puppet(
                RennicBody,
                RennicHead,
                pen => Arm(pen, Ember, Cream, 0.058),
                neck: 0.1f,
                shoulder: 0.28f,
                Fluttering("Scarf", RennicScarf, new(0, 0.15f, -0.36f), new(0, 12, 8), 0.33f)
            ),
            "Tavish" => Puppet(
                TavishBody,
                TavishHead,
                pen => Arm(pen, Lagoon, Mint, 0.065),
                neck: 0.25f,
                shoulder: 0.26f,
                Fluttering("Tail", TavishTail, new(0, 0.02f, -0.22f), new(0, 0, 14), 0.66f)
            ),
            "Sorvel" => Puppet(
                SorvelBody,
                SorvelHead,
                pen => Arm(pen, Grape, Lilac, 0.04),
                neck: 0.25f,
                shoulder: 0.14f,
                Fluttering("RightWing", SorvelWing, new(0.05f, 0.14f, -0.15f), new(0, 14, 0), 0.33f),
                Fluttering(
                    "LeftWing",
                    pen => SorvelWing(pen.Mirrored[1]),
                    new(-0.05f, 0.14f, -0.15f),
                    new(0, -14, 0),
                    0.33f
                )
            ),
            "Filcha" => Puppet(
                FilchaBody,
                FilchaHead,
                pen => Arm(pen, Feather, Cream, 0.055),
                neck: 0.27f,
                shoulder: 0.22f,
                Fluttering("Tail", FilchaTail, new(0, 0.05f, -0.18f), new(5, 0, 14), 0.7f)
            ),
            "Dumplock" => Puppet(
                DumplockBody,
                DumplockHead,
                pen => Arm(pen, Toad, Toad, 0.055),
                neck: 0.17f,
                shoulder: 0.3f
            ),
            "Tupwick" => Puppet(
                TupwickBody,
                TupwickHead,
                pen => Arm(pen, Muzzle, Slate, 0.045),
                neck: 0.27f,
                shoulder: 0.26f
            ),
            _ => throw new ArgumentException($"There is no driver named \"{name}\".", nameof(name)),
        };

    /// <summary>
    /// Assembles a driver. The neck is the head's height above the torso's origin, and the shoulder
    /// is each arm's distance from the middle, so a broad driver needs a larger value. Both arms
    /// use the same model.
    /// </summary>
    static SceneObject Puppet(
        Action<Pen> body,
        Action<Pen> head,
        Action<Pen> arm,
        float neck,
        float shoulder,
        params SceneObject[] ornaments
    )
    {
        // Broader shoulders turn the arms further: 0.28 gives (0.28 - 0.12) * 170 = 27.2 degrees,
        // and 0.14 gives 3.4. The two arms turn by opposite angles, which keeps them symmetrical.
        var armAngle = (shoulder - 0.12f) * 170;
        var puppet = new DriverPuppet
        {
            Torso = Toy.Part("Torso", body, ToyRole.Vehicle),
            Head = Toy.Part("Head", head, ToyRole.Vehicle, new Vector3(0, neck, 0)),
            LeftArm = Toy.Part("LeftArm", arm, ToyRole.Vehicle, new(-shoulder, 0.08f, 0.07f)).Rotated(0, armAngle, 0),
            RightArm = Toy.Part("RightArm", arm, ToyRole.Vehicle, new(shoulder, 0.08f, 0.07f)).Rotated(0, -armAngle, 0),
            ArmAngle = armAngle,
        };
        // Head, arms and ornaments are children of the torso, so they follow its movement and
        // their positions are relative to it. The puppet on the root keeps references to the same
        // objects.
        return new SceneObject("Driver")
        {
            puppet,
            puppet.Torso.With([puppet.Head, puppet.LeftArm, puppet.RightArm, .. ornaments]),
        };
    }

    /// <summary>
    /// The phase is fixed at 0, so parts with an equal period move in step. Sorvel's wings share
    /// 0.33 and sway by 14 and -14, which makes them beat as mirror images.
    /// </summary>
    static SceneObject Fluttering(string name, Action<Pen> model, Vector3 at, Vector3 sway, float period) =>
        Toy.Part(name, model, ToyRole.Vehicle, at)
            .With(
                new IdleMotion
                {
                    Sway = sway,
                    Period = period,
                    Phase = 0,
                }
            );
}
