using System.Numerics;

namespace Engine;

/// <summary>
/// The settings of a particle emitter. Lengths are in the emitter's local units, angles in degrees, and times in
/// seconds scaled by <see cref="TimeScale"/>.
/// </summary>
public sealed record ParticleEffect
{
    /// <summary>How long particles are emitted, or the length of one loop. Existing particles outlive it.</summary>
    public float Duration { get; set; } = 1;

    public bool Loop { get; set; }

    public float Delay { get; set; }

    /// <summary>If true, the effect starts as if it had already run for one <see cref="Duration"/>.</summary>
    public bool Prewarmed { get; set; }

    /// <summary>Particles emitted per second.</summary>
    public float Rate { get; set; }

    /// <summary>Groups of particles that are emitted at once, in addition to <see cref="Rate"/>.</summary>
    public Burst[] Bursts { get; set; } = [];

    public EmitterShape Shape { get; set; } = EmitterShape.Point;

    public FloatRange Lifetime { get; set; } = 1;

    /// <summary>Initial speed, in the direction that the shape gives.</summary>
    public FloatRange Speed { get; set; } = 50;

    /// <summary>Added to the initial velocity. Unlike a shape's directions, it may leave the xy plane.</summary>
    public Vector3 Velocity { get; set; }

    public FloatRange Size { get; set; } = 10;

    /// <summary>Initial rotation about the view direction.</summary>
    public FloatRange Rotation { get; set; }

    /// <summary>Rotation speed about the view direction, in degrees per second.</summary>
    public FloatRange Spin { get; set; }

    /// <summary>
    /// Rotation speed about the particle's horizontal axis, in degrees per second, like falling paper.
    /// </summary>
    public FloatRange Tumble { get; set; }

    /// <summary>Each particle gets one of these colours at random.</summary>
    public Color[] Colors { get; set; } = [Color.White];

    /// <summary>Size multipliers, spaced evenly over a particle's lifetime.</summary>
    public float[] SizeOverLifetime { get; set; } = [1];

    /// <summary>Colour multipliers, spaced evenly over a particle's lifetime.</summary>
    public Color[] TintOverLifetime { get; set; } = [Color.White];

    /// <summary>Constant acceleration, such as gravity or wind, in units per second squared.</summary>
    public Vector3 Acceleration { get; set; }

    /// <summary>The fraction of its velocity that a particle loses per second.</summary>
    public float Drag { get; set; }

    /// <summary>
    /// If true, each particle plays through all sprites over its lifetime; otherwise it shows a random one.
    /// </summary>
    public bool AnimateSprites { get; set; }

    /// <summary>Speed multiplier for the whole effect.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>
    /// If true, particles move with the emitter's object; otherwise they are simulated in world space.
    /// </summary>
    public bool LocalSpace { get; set; }
}

/// <summary>A number of particles emitted at once, at a time in seconds from the effect's start.</summary>
public readonly record struct Burst(float Time, int Count);

/// <summary>A range from which values are picked at random. A plain float converts to a constant range.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public float Pick(Random random) => Min + (Max - Min) * random.NextSingle();

    public static implicit operator FloatRange(float value) => new(value, value);
}
