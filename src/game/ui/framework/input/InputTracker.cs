using System.Numerics;

namespace Lattix;

/// <summary>One finger or mouse button, from its press to its release. Places are points of the screen.</summary>
public sealed class InputTracker
{
    public int FingerId { get; init; }
    public bool Alive { get; private set; } = true;
    public Vector3 Position { get; private set; }
}
