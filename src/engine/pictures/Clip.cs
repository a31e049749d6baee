using System.Numerics;

namespace Engine;

/// <summary>The part of the picture that a mask lets through.</summary>
public sealed class Clip
{
    /// <summary>In shares of the camera's view, from the bottom left.</summary>
    public Rect View { get; set; }

    /// <summary>When set, only what lies under the opaque parts of this picture shows.</summary>
    public Sprite? Shape { get; set; }

    /// <summary>From the world to the shape's place in its texture.</summary>
    public Matrix4x4 ToShape { get; set; }
}
