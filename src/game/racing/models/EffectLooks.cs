/*
 * Two shared effects, _sparks and _confetti, are varied by with expressions, which copy them and
 * leave the shared ones as they are. Toy.Particles turns each variant into a scene object. One-off
 * effects are created with plays: false and wait to be played, while skid smoke and trails exist
 * from the start with Emits off until their owner turns it on.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Creates the race's particle effects and trails, sized in world units.</summary>
public static class EffectLooks
{
    /// <summary>
    /// The base of the finish line's stars, the bump and the collecting effect. A change here
    /// reaches each of them, except in the values that it overrides.
    /// </summary>
    static readonly ParticleEffect _sparks = ParticlePresets.StarBurst with
    {
        Bursts = [new Burst(0, 8)],
        Shape = EmitterShape.Circle(0.2f),
        Lifetime = new FloatRange(0.3f, 0.55f),
        Speed = new FloatRange(3, 5),
        Acceleration = new Vector3(0, 2, 0),
        Size = new FloatRange(0.18f, 0.34f),
    };

    /// <summary>
    /// One emitter throws 70 + 50 + 50 = 170 pieces, the last at 0.7, within the duration of 1.
    /// </summary>
    static readonly ParticleEffect _confetti = ParticlePresets.Confetti with
    {
        Duration = 1,
        Bursts = [new Burst(0, 70), new Burst(0.35f, 50), new Burst(0.7f, 50)],
        Shape = EmitterShape.Cone(angle: 30, radius: 0.2f, rotation: 28),
        Speed = new FloatRange(5, 13),
        Acceleration = new Vector3(0, -4, 0),
        Size = new FloatRange(0.16f, 0.28f),
    };

    /// <summary>Creates the fountains of the finish line, which is crossed along x. Playing the root plays them all.</summary>
    public static SceneObject RaceComplete()
    {
        // Unlike the sparks they derive from, which accelerate upwards, these stars are pulled
        // down again, as in a fountain. The second burst at 0.5 keeps it going.
        var stars = _sparks with
        {
            Duration = 1,
            Bursts = [new Burst(0, 16), new Burst(0.5f, 16)],
            Shape = EmitterShape.Circle(1.2f),
            Lifetime = new FloatRange(0.8f, 1.4f),
            Speed = new FloatRange(4, 9),
            Acceleration = new Vector3(0, -2, 0),
            Size = new FloatRange(0.3f, 0.6f),
        };
        var effect = new SceneObject("RaceCompleteFX")
        {
            Toy.Particles("Stars", "Spark", stars, new Vector3(1.5f, 2, 0), plays: false).Rotated(0, 90, 0),
        };
        // The loops give four cones, two on each edge of the road. Side -1 is turned by 90 degrees
        // and side 1 by -90, so that the two edges mirror each other.
        foreach (var side in new[] { -1, 1 })
        foreach (var x in new[] { -0.8f, 1.5f })
            effect.Add(
                Toy.Particles("Confetti", "Petal", _confetti, new(x, 0.6f, side * RoadShape.HalfWidth), plays: false)
                    .Rotated(0, -90 * side, 0)
            );
        return effect;
    }

    /// <summary>Creates the streaks that rush past a camera, as its child. The vehicle sets their rate.</summary>
    public static SceneObject SpeedLines() =>
        Toy.Particles(
            "SpeedLines",
            "Dot",
            new ParticleEffect
            {
                Loop = true,
                LocalSpace = true,
                Shape = EmitterShape.Box(9, 4.5f, 2),
                Speed = 0,
                Acceleration = new Vector3(0, 0, -42),
                Lifetime = 0.55f,
                Size = new FloatRange(0.025f, 0.05f),
                TintOverLifetime = [Color.Clear, Color.White.WithAlpha(0.7f), Color.White.WithAlpha(0.7f)],
            },
            new Vector3(0, 0, 7)
        );

    /// <summary>Creates the puff and stars of a collision. Playing the root plays both.</summary>
    public static SceneObject Bump()
    {
        // Keeps the single burst of 8 and the lifetime of the sparks, but with larger and slower
        // sprites that pass for dust.
        var dust = _sparks with { Size = new FloatRange(0.4f, 0.7f), Speed = new FloatRange(1, 2.5f) };
        // The stars are a child of the dust, so the one FacesCamera on the root turns both.
        return Toy.Particles("Bump", "Smoke", dust, plays: false)
            .With(new FacesCamera())
            .With(Toy.Particles("Stars", "Spark", _sparks with { Bursts = [new Burst(0, 5)] }, plays: false));
    }

    /// <summary>
    /// Local space ties the sparks to the collected thing instead of leaving them behind in the
    /// world. The scale follows the thing's size, for example 1 for a star and 1.7 for a mega star.
    /// </summary>
    internal static SceneObject Collected(float size) =>
        Toy.Particles("CollectPFX", "Spark", _sparks with { LocalSpace = true }, new Vector3(0, 0.4f, 0), plays: false)
            .Scaled(size)
            .With(new FacesCamera());

    internal static SceneObject SkidSmoke(Vector3 at)
    {
        // At a rate of 34 and a lifetime of at most 0.6, about 20 puffs exist at once. Their size
        // ends at 0, so they shrink away instead of popping.
        var effect = new ParticleEffect
        {
            Loop = true,
            Rate = 34,
            Shape = EmitterShape.Box(1, 0.1f),
            Lifetime = new FloatRange(0.35f, 0.6f),
            Speed = new FloatRange(0.4f, 1.1f),
            Size = new FloatRange(0.3f, 0.55f),
            Rotation = new FloatRange(-30, 30),
            SizeOverLifetime = [0.4f, 1, 0.9f, 0],
        };
        var smoke = Toy.Particles("Smoke", "Smoke", effect, at);
        // The effect loops, so without this the vehicle would smoke from the moment it is created.
        smoke.Require<ParticleEmitter>().Emits = false;
        return smoke;
    }

    /// <summary>Creates a tyre's mark, or the pale wake of a vehicle that flies.</summary>
    internal static SceneObject SkidTrail(string name, Vector3 at, bool isWake) =>
        new(name, at)
        {
            new TrailRenderer
            {
                // Off until the vehicle skids, or the trail would be drawn along its whole path.
                Emits = false,
                Lifetime = 1.6f,
                Width = 0.22f,
                Spacing = 0.3f,
                Normal = Vector3.UnitY,
                Color = isWake ? Color.White.WithAlpha(0.7f) : Color.Hex("#B49AA4"),
                Material = isWake ? null : ToyLibrary.Current.ShadowMaterial,
                SortingOrder = (int)ToyRole.Shadow,
            },
        };
}
