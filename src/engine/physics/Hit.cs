using System.Numerics;

namespace Engine;

/// <summary>A collider that was met, and where.</summary>
/// <param name="Collider">It, or with it its object and all above that.</param>
/// <param name="Point">On the face that was met: a face that stands upright gives exactly its own coordinate.</param>
/// <param name="Normal">Out of that face, one unit long.</param>
/// <param name="Distance">From the start of the ray; for a point in the picture, the depth.</param>
public readonly record struct Hit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject Object => Collider.Object;
}
