using System.Numerics;

namespace Engine;

/// <summary>
/// What a burst or a stream of particles looks like. Lengths are in the units of the object that it is on, angles in
/// degrees, times in seconds of its own pace.
/// </summary>
public sealed record ParticleEffect
{
    /// <summary>How long it sends out particles; they live on after that.</summary>
    public float Duration { get; set; } = 1;

    public bool Loop { get; set; }

    public float Delay { get; set; }

    /// <summary>As if it had been running for a whole duration when it starts.</summary>
    public bool Prewarmed { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>Many at one moment.</summary>
    public Burst[] Bursts { get; set; } = [];

    public EmitterShape Shape { get; set; } = EmitterShape.Point;

    public Between Life { get; set; } = 1;

    /// <summary>Away from the shape at the start.</summary>
    public Between Speed { get; set; } = 50;

    public Between Size { get; set; } = 10;

    /// <summary>Angle at the start.</summary>
    public Between Turn { get; set; }

    /// <summary>Degrees a second on the screen.</summary>
    public Between Spin { get; set; }

    /// <summary>Degrees a second about its own middle line, as paper does in the air.</summary>
    public Between Tumble { get; set; }

    /// <summary>One of these for each particle.</summary>
    public Color[] Colors { get; set; } = [Color.White];

    /// <summary>Size over its life, as factors evenly apart.</summary>
    public float[] Growth { get; set; } = [1];

    /// <summary>Tints over its life, evenly apart.</summary>
    public Color[] Tints { get; set; } = [Color.White];

    /// <summary>Added to the speed in each second: gravity, wind.</summary>
    public Vector3 Force { get; set; }

    /// <summary>The share of its speed that a particle loses in a second, for what air slows down.</summary>
    public float Drag { get; set; }

    /// <summary>Its pictures one after another over its life; else each particle shows one of them.</summary>
    public bool PlaysPictures { get; set; }

    /// <summary>Pace of everything in it.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>Particles go along with the object instead of staying behind in the world.</summary>
    public bool Attached { get; set; }
}

/// <summary>So many particles at a time after the start.</summary>
public readonly record struct Burst(float Time, int Count);

/// <summary>A number that chance picks; a plain number stands for itself.</summary>
public readonly record struct Between(float Least, float Most)
{
    public float Pick(Random random) => Least + (Most - Least) * random.NextSingle();

    public static implicit operator Between(float value) => new(value, value);
}
