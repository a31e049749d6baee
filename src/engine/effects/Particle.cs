using System.Numerics;

namespace Engine;

/// <summary>One living particle. The game may write to any of it.</summary>
public struct Particle
{
    /// <summary>In the world, or in the object's space when they are attached to it.</summary>
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float Life;
    public float Size;
    public float Turn;
    public float Spin;

    /// <summary>Angle and speed about its own middle line.</summary>
    public float Tilt;
    public float Tumble;
    public Color Color;

    /// <summary>Which picture it shows, unless they play.</summary>
    public int Picture;

    /// <summary>For the game's own use, such as where it is to fly.</summary>
    public Vector4 Custom;
}
