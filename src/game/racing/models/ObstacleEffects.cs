/*
 * Most obstacles' effects are variants of three shared ones: _burst for things thrown up once,
 * _aura for sprites that hang about the car and _hoops for magnets. Waiting wraps a variant in an
 * emitter that stays still until it is played. Rays add a component that is given references to
 * the lines or emitters which are also its children, so the component and the scene share the same
 * objects.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Creates the particles and rays of obstacles. The road runs along z. Bursts fly along with the car, or the camera
/// would pass them at once.
/// </summary>
static class ObstacleEffects
{
    /// <summary>
    /// Throws 12 + 8 = 20 sprites within 0.1. The velocity of 5 along z is what carries them along
    /// the road, and the acceleration of -9 brings them down.
    /// </summary>
    static readonly ParticleEffect _burst = new()
    {
        Duration = 0.4f,
        Bursts = [new(0, 12), new(0.1f, 8)],
        Shape = EmitterShape.Cone(angle: 60, radius: 0.5f),
        Speed = new FloatRange(3, 6),
        Velocity = new Vector3(0, 0, 5),
        Acceleration = new Vector3(0, -9, 0),
        Lifetime = new FloatRange(0.6f, 1),
        Size = new FloatRange(0.3f, 0.55f),
        Rotation = new FloatRange(0, 360),
        Spin = new FloatRange(-300, 300),
        SizeOverLifetime = [0.6f, 1, 1, 1, 0],
    };

    /// <summary>Sprites that hang about an emitter which follows the car.</summary>
    static readonly ParticleEffect _aura = new()
    {
        LocalSpace = true,
        Rate = 12,
        Shape = EmitterShape.Box(2.2f, 0.6f, 1.4f) with { Position = new Vector3(0, 0.5f, 0) },
        Speed = new FloatRange(0.6f, 1.4f),
        Lifetime = new FloatRange(0.6f, 0.9f),
        Size = new FloatRange(0.35f, 0.6f),
        Spin = new FloatRange(-160, 160),
        SizeOverLifetime = [0, 1, 1, 0],
    };

    /// <summary>
    /// The sprite's name also becomes the object's name. With plays: false nothing is seen until
    /// someone plays the emitter.
    /// </summary>
    static SceneObject Waiting(string sprite, ParticleEffect effect, float height = 0) =>
        Toy.Particles(sprite, sprite, effect, new Vector3(0, height, 0), plays: false);

    /// <summary>
    /// Starts 0.2 above the origin and keeps the burst's 20 sprites, mixed from two shades of the
    /// paint.
    /// </summary>
    public static SceneObject Splash(string sprite, Paint paint) =>
        Waiting(sprite, _burst with { Colors = [paint.Base, paint.Light] }, 0.2f);

    /// <summary>Creates the drops that a sliding car throws up.</summary>
    public static SceneObject Spray(Paint paint) =>
        Waiting(
            "Drop",
            _burst with
            {
                Rate = 30,
                Bursts = [],
                Speed = new FloatRange(2, 4.5f),
                Velocity = new Vector3(0, 0, 2),
                Size = new FloatRange(0.2f, 0.36f),
                Colors = [paint.Base, paint.Light, Paint.Lagoon.Base],
            }
        );

    /// <summary>
    /// The apples are a child of the planks, so their height of 0 is also 0.6 above the root's
    /// origin.
    /// </summary>
    public static SceneObject Splinters()
    {
        var planks = _burst with { Size = new FloatRange(0.45f, 0.8f), Colors = [Paint.Wood.Base, Paint.Clay.Light] };
        // Replaces both bursts by a single one, so there are 7 apples to the 20 planks.
        var apples = _burst with { Bursts = [new(0, 7)], Size = 0.42f, Colors = [Paint.Coral.Base, Paint.Leaf.Base] };
        return Waiting("Splinter", planks, 0.6f).With(Waiting("Apple", apples));
    }

    /// <summary>Creates the cloud in which something vanishes or appears.</summary>
    public static SceneObject Poof()
    {
        // The default acceleration is zero and replaces the burst's -9, or the cloud would drop
        // instead of drifting up at 1.5. Drag slows its spreading.
        var cloud = _burst with
        {
            Shape = EmitterShape.Circle(0.5f),
            Speed = new FloatRange(2, 4),
            Velocity = new Vector3(0, 1.5f, 0),
            Acceleration = default,
            Drag = 0.9f,
            Lifetime = new FloatRange(0.4f, 0.8f),
            Size = new FloatRange(0.5f, 0.9f),
        };
        // Created inactive with emitters that do play by themselves, so activating the object sets
        // it off. The last burst comes at 0.1 and lives for up to 0.8, so it is over by 0.9,
        // within the animation's length of 1.
        return new SceneObject("Poof", new Vector3(0, 0.6f, 0), active: false)
        {
            new SpriteAnimationVFX { Length = 1 },
            Toy.Particles("Cloud", "Smoke", cloud),
            Toy.Particles("Stars", "Spark", cloud with { Bursts = [new(0, 7)], Speed = 6, Size = 0.4f }),
        };
    }

    public static SceneObject Moths()
    {
        // World space lets the moths lag behind a moving parent, unlike the aura they derive from.
        // With a rate of 6 and lifetimes of 1.4 to 2, some 8 to 12 are about at a time.
        var moths = _aura with
        {
            LocalSpace = false,
            Loop = true,
            Duration = 2,
            Rate = 6,
            Shape = EmitterShape.Circle(0.6f),
            Speed = new FloatRange(0.2f, 0.5f),
            Lifetime = new FloatRange(1.4f, 2),
            Size = new FloatRange(0.45f, 0.65f),
            Rotation = new FloatRange(40, 140),
            Spin = new FloatRange(-30, 30),
            Tumble = new FloatRange(500, 700),
            SizeOverLifetime = [0, 1, 1, 1, 1, 0],
        };
        return Toy.Particles("Moths", "Moth", moths, new Vector3(0, 1.3f, -0.3f)).With(new MothParticleSystem());
    }

    /// <summary>
    /// Has no points yet. The ray component that receives the line is responsible for its course.
    /// </summary>
    static LineRenderer Line(Color color, float width) =>
        new()
        {
            Color = color,
            Width = width,
            SortingOrder = (int)ToyRole.Effect,
        };

    /// <summary>Creates a shaft of light that falls on the car, with sprites about its foot.</summary>
    public static SceneObject Beam(Paint paint, string sprite)
    {
        var (line, tip) = (
            Line(paint.Light.WithAlpha(0.3f), 1.1f),
            Waiting(sprite, _aura with { Colors = [paint.Shadow, paint.Base] })
        );
        // The ray needs the line and the emitter at its foot, so both are made first and then
        // added below as children as well.
        var ray = new RayVFX { Line = line, End = tip.Require<ParticleEmitter>() };
        // The root hangs 9 above the place where it is put, which makes the light fall from above.
        return new SceneObject("Ray", new Vector3(0, 9, 0))
        {
            ray,
            new SceneObject("Line") { line },
            tip,
        };
    }

    /// <summary>Creates pairs of opposite arrows that rain on the car.</summary>
    public static SceneObject Muddle()
    {
        // The burst of 2 shows a pair at once, before the rate of 5 has produced anything. With a
        // lifetime of 1, about five more are then in view.
        var arrows = _aura with
        {
            Rate = 5,
            Bursts = [new(0, 2)],
            Shape = EmitterShape.Circle(1.7f),
            Speed = 0,
            Velocity = new Vector3(0, 0, 1.3f),
            Lifetime = 1,
            Size = new FloatRange(0.55f, 0.75f),
            Spin = new FloatRange(-30, 30),
        };
        return ParticleRay(Waiting("Swap", arrows, 2.3f), followsCar: true);
    }

    /// <summary>
    /// With a speed of 0, hoops move by the Velocity that each variant sets. The tint starts and
    /// ends clear, so they fade in and out instead of popping.
    /// </summary>
    static readonly ParticleEffect _hoops = new()
    {
        LocalSpace = true,
        Speed = 0,
        Lifetime = 0.9f,
        Colors = [Paint.Berry.Light, Paint.Sun.Base],
        TintOverLifetime = [Color.Clear, Color.White, Color.White, Color.Clear],
    };

    /// <summary>Creates the hoops that fall into a magnet's poles.</summary>
    public static SceneObject MagnetField() =>
        Toy.Particles(
            "Field",
            "Hoop",
            _hoops with
            {
                Loop = true,
                Rate = 2.5f,
                Size = 2,
                Velocity = new(0, -0.4f, -0.6f),
                SizeOverLifetime = [1, 0.3f],
            },
            new Vector3(0, 1.1f, 1.1f)
        );

    /// <summary>
    /// In a lifetime of 0.9 a hoop travels 9 * 0.9 = 8.1 along z and grows from 2.2 * 0.3 = 0.66 to
    /// 2.2. The hoops of MagnetField shrink instead.
    /// </summary>
    public static SceneObject MagnetRay() =>
        ParticleRay(
            Waiting(
                "Hoop",
                _hoops with
                {
                    Rate = 9,
                    Size = 2.2f,
                    Velocity = new(0, 0, 9),
                    SizeOverLifetime = [0.3f, 1],
                },
                1.2f
            ),
            followsCar: false
        );

    /// <summary>
    /// The emitter must sit on the given object itself, as it does on what Waiting returns. It is
    /// both the ray's Start and its child.
    /// </summary>
    static SceneObject ParticleRay(SceneObject emitter, bool followsCar) =>
        new("Ray")
        {
            new ParticleRayVFX { Start = emitter.Require<ParticleEmitter>(), FollowTargetPosition = followsCar },
            emitter,
        };

    public static SceneObject Strands()
    {
        var ray = new StickySplatVFX();
        var strands = new SceneObject("Ray") { ray };
        // Runs from 1 down to -1, so the strands lie at x = 0.5, 0 and -0.5, and ray.Lines has the
        // same order as the children.
        for (var i = 1; i >= -1; i--)
        {
            ray.Lines.Add(Line(Paint.Berry.Light, 0.15f));
            // The line added just above is also the one put in the scene, so whatever the ray does
            // to its Lines shows on the strands.
            strands.Add(new SceneObject("Strand", new Vector3(i * 0.5f, 0.3f, 0)) { ray.Lines[^1] });
        }
        return strands;
    }

    /// <summary>
    /// The follower sits on the root and the model in a child, so the model can be moved or scaled
    /// without disturbing the following.
    /// </summary>
    public static SceneObject IceBlock() =>
        new("IceBlock") { new VehicleFollowVFX(), Toy.Part("Holder", ObstacleModels.IceBlock, ToyRole.Vehicle) };
}
