using System.Numerics;

namespace Engine;

/// <summary>The region that a <see cref="Mask"/> restricts drawing to, for one camera.</summary>
public sealed class ClipRegion
{
    /// <summary>The scissor rectangle, as fractions of the camera's viewport from the bottom left.</summary>
    public Rect Scissor { get; set; }

    /// <summary>If set, drawing is also restricted to the opaque parts of this sprite.</summary>
    public Sprite? Shape { get; set; }

    /// <summary>Transforms a world position to a UV in the texture of <see cref="Shape"/>.</summary>
    public Matrix4x4 WorldToShapeUv { get; set; }
}
