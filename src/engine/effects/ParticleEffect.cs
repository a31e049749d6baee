using System.Numerics;

namespace Engine;

/// <summary>
/// The settings of a particle emitter. Lengths are in the emitter's local units, angles in degrees, and times in
/// seconds scaled by <see cref="Pace"/>.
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

    public Between Life { get; set; } = 1;

    /// <summary>Initial speed, in the direction that the shape gives.</summary>
    public Between Speed { get; set; } = 50;

    public Between Size { get; set; } = 10;

    /// <summary>Initial rotation about the view direction.</summary>
    public Between Turn { get; set; }

    /// <summary>Rotation speed about the view direction, in degrees per second.</summary>
    public Between Spin { get; set; }

    /// <summary>
    /// Rotation speed about the particle's horizontal axis, in degrees per second, like falling paper.
    /// </summary>
    public Between Tumble { get; set; }

    /// <summary>Each particle gets one of these colours at random.</summary>
    public Color[] Colors { get; set; } = [Color.White];

    /// <summary>Size multipliers, spaced evenly over a particle's lifetime.</summary>
    public float[] Growth { get; set; } = [1];

    /// <summary>Colour multipliers, spaced evenly over a particle's lifetime.</summary>
    public Color[] Tints { get; set; } = [Color.White];

    /// <summary>Constant acceleration, such as gravity or wind, in units per second squared.</summary>
    public Vector3 Force { get; set; }

    /// <summary>The fraction of its velocity that a particle loses per second.</summary>
    public float Drag { get; set; }

    /// <summary>
    /// If true, each particle plays through all sprites over its lifetime; otherwise it shows a random one.
    /// </summary>
    public bool PlaysPictures { get; set; }

    /// <summary>Speed multiplier for the whole effect.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>
    /// If true, particles move with the emitter's object; otherwise they are simulated in world space.
    /// </summary>
    public bool Attached { get; set; }
}

/// <summary>A number of particles emitted at once, at a time in seconds from the effect's start.</summary>
public readonly record struct Burst(float Time, int Count);

/// <summary>A range from which values are picked at random. A plain float converts to a constant range.</summary>
public readonly record struct Between(float Least, float Most)
{
    public float Pick(Random random) => Least + (Most - Least) * random.NextSingle();

    public static implicit operator Between(float value) => new(value, value);
}
