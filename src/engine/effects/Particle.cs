using System.Numerics;

namespace Engine;

/// <summary>The state of one live particle. Game code may change any field.</summary>
public struct Particle
{
    /// <summary>
    /// In world space, or in the emitter's local space if <see cref="ParticleEffect.LocalSpace"/> is set.
    /// </summary>
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float Lifetime;
    public float Size;
    public float Rotation;
    public float Spin;

    /// <summary>
    /// The current angle about the particle's horizontal axis, in degrees; <see cref="Tumble"/> is its speed.
    /// </summary>
    public float Tilt;
    public float Tumble;
    public Color Color;

    /// <summary>
    /// Index of the particle's sprite. Ignored if <see cref="ParticleEffect.AnimateSprites"/> is set.
    /// </summary>
    public int SpriteIndex;

    /// <summary>Free for game code to use, for example for a target position.</summary>
    public Vector4 Custom;
}
