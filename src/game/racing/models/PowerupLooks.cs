/*
 * Builds the trees for power-up pads, the boost mat and the effects that power-ups show on the car
 * or across the view. Pad combines an Emblem with a Beam for each difficulty, while Waves and
 * MagnetField both start from Hoops and override what differs. The factories only build: Bullet
 * and Trail come back inactive, Burst and Waves take a flag for playing at once, and the sponge
 * waits for its clip's trigger. Whoever holds the tree has to start these.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Creates the looks of pads, and the effects that power-ups carry on the car.</summary>
static class PowerupLooks
{
    /// <summary>Creates a power-up's model, for the show room and for the icon above the car.</summary>
    public static SceneObject Emblem(Action<Pen> model) =>
        new("Emblem")
        {
            Toy.Part("Model", model, ToyRole.Item)
                .With(
                    new IdleMotion
                    {
                        Sway = new(0, 0, 7),
                        Bob = new(0, 0.06f, 0),
                        Period = 1.5f,
                    }
                ),
        };

    /// <summary>Creates "Emblem", "Glow" and a beam for each difficulty, whose disc grows with the trigger.</summary>
    public static SceneObject Pad(Action<Pen> model, Paint paint)
    {
        var emblem = Emblem(model).Scaled(1.25f);
        // The position has to be set before the glow is built, because Toy.Glow reads it to sit
        // behind the emblem at the same height.
        emblem.LocalPosition = new Vector3(0, 1.1f, 0);
        var glow = new SceneObject("Glow")
        {
            Toy.Glow(paint.Lit, 3.2f, emblem.LocalPosition, 0.9f),
            Toy.Shadow(0.6f, 0.6f),
        };
        // The discs shrink as the difficulty rises, from radius 1.6 to 0.7. All three are built
        // here, and nothing in this method chooses between them.
        return new SceneObject
        {
            emblem,
            glow,
            Beam(Difficulty.Easy, 1.6f, paint),
            Beam(Difficulty.Medium, 1.2f, paint),
            Beam(Difficulty.Hard, 0.7f, paint),
        };
    }

    static SceneObject Beam(Difficulty difficulty, float radius, Paint paint)
    {
        // The motes live in the local space of a disc that is scaled by the radius, so speed and
        // size are divided by it to come out alike on all pads. For Easy, 1.5 / 1.6 is about 0.94,
        // which the scale turns back into 1.5. The box is not divided, so that the motes spread
        // with the disc: 2.24 for Easy, 0.98 for Hard.
        var motes = new ParticleEffect
        {
            Loop = true,
            LocalSpace = true,
            Rate = 9,
            Shape = EmitterShape.Box(1.4f, 0, 1.4f),
            Speed = 1.5f / radius,
            Lifetime = 1.5f,
            Size = 0.34f / radius,
            Colors = [paint.Base, paint.Light, Color.White],
            SizeOverLifetime = [0, 1, 1, 0],
        };
        // The object is named after the enum member, so renaming a Difficulty also renames its
        // beam.
        return Toy.Part(difficulty.ToString(), PowerupModels.PadRing, ToyRole.Item)
            .Scaled(radius)
            .With(Toy.Particles("Motes", "Twinkle", motes));
    }

    /// <summary>Creates a mat whose arrows run along x.</summary>
    public static SceneObject BoostArea()
    {
        // The offset (i - 1) * 1.75 below centres the row for three arrows, at -1.75, 0 and 1.75.
        // Another count needs another offset.
        const int arrows = 3;
        // The arrows are laid out along the mat's local z, and this quarter turn brings the row
        // onto x.
        var mat = Toy.Part("Mat", PowerupModels.BoostMat, ToyRole.Item).Rotated(0, 90, 0);
        // The phases 0, -1/3 and -2/3 make the bob travel along the row instead of lifting the
        // arrows together. The cast comes before the division, since dividing integers would give
        // 0 for all three.
        for (var i = 0; i < arrows; i++)
            mat.Add(
                Toy.Part("Arrow", PowerupModels.BoostArrow, ToyRole.Item, new(0, 0.42f, (i - 1) * 1.75f))
                    .With(
                        new IdleMotion
                        {
                            Bob = new(0, 0.06f, 0.14f),
                            Period = 0.6f,
                            Phase = (float)-i / arrows,
                        }
                    )
            );
        return mat;
    }

    public static SceneObject Bullet()
    {
        // LocalSpace is not set here, unlike in the effects that surround the car, so the fluff
        // stays behind as a tail when the bullet moves.
        var fluff = new ParticleEffect
        {
            Loop = true,
            Rate = 40,
            Speed = 0.6f,
            Lifetime = 0.3f,
            Size = 0.4f,
            Colors = [Paint.Ember.Light, Paint.Cream.Base],
            SizeOverLifetime = [1, 0],
        };
        // The spin is on the ball and not on the bullet itself, so the fluff's emitter does not
        // tumble with it.
        return new SceneObject("Bullet", new Vector3(0, 1.1f, 0.6f), active: false)
        {
            Toy.Part("Ball", PowerupModels.FurBall, ToyRole.Item)
                .Scaled(0.9f)
                .With(new IdleMotion { Spin = new(720, 0, 0) }),
            Toy.Particles("Fluff", "Smoke", fluff),
        };
    }

    /// <summary>
    /// Stays inactive until its user switches it on, and the trail and its PowerupTrail wake
    /// together because they share one object.
    /// </summary>
    public static SceneObject Trail(Paint paint, float blendTime) =>
        new("Trail", active: false)
        {
            new PowerupTrail { BlendTime = blendTime },
            new TrailRenderer
            {
                Lifetime = 0.45f,
                Width = 1,
                WidthFactor = 0,
                Spacing = 0.15f,
                Color = paint.Base,
                SortingOrder = (int)ToyRole.Effect,
            },
        };

    /// <summary>Creates a ring of sprites that flies out from the car.</summary>
    public static SceneObject Burst(string sprite, Paint paint, bool plays = true)
    {
        // Two waves leave the circle, 16 sprites at once and 12 more after 0.1 seconds. The
        // duration has to outlast the second burst.
        var effect = new ParticleEffect
        {
            Duration = 0.2f,
            LocalSpace = true,
            Bursts = [new(0, 16), new(0.1f, 12)],
            Shape = EmitterShape.Circle(0.5f),
            Speed = new FloatRange(4, 7),
            Velocity = new Vector3(0, 0, -1.5f),
            Drag = 0.92f,
            Lifetime = new FloatRange(0.5f, 0.8f),
            Size = new FloatRange(0.3f, 0.5f),
            Spin = new FloatRange(-200, 200),
            Colors = [paint.Base, paint.Light],
            SizeOverLifetime = [0.4f, 1, 1, 0],
        };
        // The quarter turn about x lays the emitter's circle flat on the road. It also turns the
        // local velocity of -1.5 along z into a gentle lift.
        return Toy.Particles("Burst", sprite, effect, plays: plays).Rotated(90, 0, 0);
    }

    /// <summary>Creates hoops that widen about the car.</summary>
    public static SceneObject Waves(Paint paint, bool plays) =>
        Toy.Particles(
            "Waves",
            "Hoop",
            Hoops(paint) with
            {
                Duration = 0.35f,
                Rate = 9,
                Bursts = [new(0, 1)],
            },
            plays: plays
        );

    /// <summary>Creates hoops that close in on the car.</summary>
    public static SceneObject MagnetField() =>
        Toy.Particles(
            "Field",
            "Hoop",
            Hoops(Paint.Sky) with
            {
                Duration = 3,
                Rate = 3,
                Bursts = [new(0, 1)],
                Lifetime = 0.7f,
                SizeOverLifetime = [1, 0.3f],
                TintOverLifetime = [Color.Clear, Color.White, Color.White, Color.Clear],
            }
        );

    /// <summary>
    /// With a speed of 0 the hoops stay centred, and the size curve alone makes them move. Here a
    /// hoop grows from 4.5 * 0.25, about 1.1, to 4.5 while it fades; MagnetField reverses the
    /// curve, to shrink from 4.5 to 1.35.
    /// </summary>
    static ParticleEffect Hoops(Paint paint) =>
        new()
        {
            LocalSpace = true,
            Speed = 0,
            Lifetime = 0.5f,
            Size = 4.5f,
            Colors = [paint.Base],
            SizeOverLifetime = [0.25f, 0.75f, 1],
            TintOverLifetime = [Color.White, Color.White, Color.Clear],
        };

    /// <summary>Creates a sponge that waits beside the effect camera's view, and scrubs across it.</summary>
    public static SceneObject WipingSponge()
    {
        // X keeps advancing while Y swings up and down, which makes the zigzag of a scrubbing
        // hand. The last stretch of X is the longest, and carries the sponge out of the view.
        var scrub = new ClipTrack
        {
            X = [new(0, 2), new(0.25f, 3.6f), new(0.5f, 5.2f), new(1.05f, 10.5f)],
            Y =
            [
                new(0, -0.8f),
                new(0.15f, 0.8f),
                new(0.3f, -0.8f),
                new(0.45f, 0.8f),
                new(0.6f, -0.8f),
                new(0.8f, 0.7f),
                new(1.05f, 0),
            ],
            Rotation = [new(0, -20), new(0.3f, 15), new(0.6f, -20), new(1.05f, 15)],
        };
        // The scale is on the inner model, so the clip can move "Sponge" without touching its
        // size.
        var sponge = new SceneObject("Sponge", new Vector3(-5.5f, 0, 3))
        {
            Toy.Part("Model", PowerupModels.Sponge, ToyRole.Item).Scaled(1.5f),
        };
        // ForEffectCamera walks the children that exist when it is called, so it comes last, after
        // the sponge has been added.
        return new SceneObject("Wiper")
        {
            new AttachToCamera { Parent = true },
            ToyAnimation.Once(AutoCleanPowerup.CleanState, ("Sponge", scrub)),
            sponge,
        }.ForEffectCamera();
    }
}
