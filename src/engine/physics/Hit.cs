using System.Numerics;

namespace Engine;

/// <summary>The result of a raycast or point query.</summary>
/// <param name="Collider">The collider that was hit.</param>
/// <param name="Point">The hit point in world space; on an axis-aligned face it has exactly the face's
/// coordinate.</param>
/// <param name="Normal">The outward unit normal of the face that was hit.</param>
/// <param name="Distance">The distance from the ray's origin; for a point query, the z coordinate.</param>
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject Object => Collider.Object;
}
