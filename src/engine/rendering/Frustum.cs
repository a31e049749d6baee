using System.Numerics;

namespace Engine;

/// <summary>The volume that a camera sees, as it was when the frustum was created.</summary>
public readonly struct Frustum
{
    readonly Matrix4x4 _view;
    readonly float _near;
    readonly float _far;

    // Half the view's size is _halfSize + _slope * depth, which covers both kinds of projection.
    readonly Vector2 _halfSize;
    readonly Vector2 _slope;

    // Converts a sphere's radius to its reach beyond a slanted side plane.
    readonly Vector2 _secant;

    public Frustum(Camera camera)
    {
        (_view, _near, _far) = (camera.ViewMatrix, camera.Near, camera.Far);
        var half = new Vector2(camera.Aspect, 1) / 2;
        _halfSize = half * camera.ViewHeightAt(0);
        _slope = half * camera.ViewHeightAt(1) - _halfSize;
        _secant = Vector2.SquareRoot(Vector2.One + _slope * _slope);
    }

    /// <summary>Returns false only if a sphere in world space is certainly out of view.</summary>
    public bool Intersects(BoundingSphere sphere)
    {
        var center = Vector3.Transform(sphere.Center, _view);
        var reach = _halfSize + _slope * center.Z + _secant * sphere.Radius;
        return center.Z + sphere.Radius >= _near
            && center.Z - sphere.Radius <= _far
            && MathF.Abs(center.X) <= reach.X
            && MathF.Abs(center.Y) <= reach.Y;
    }

    /// <summary>Returns the distance from the camera to a point in world space.</summary>
    public float DistanceTo(Vector3 point) => Vector3.Transform(point, _view).Length();

    /// <summary>Returns the height of the visible area at a distance from the camera, in world units.</summary>
    public float HeightAt(float distance) => 2 * (_halfSize.Y + _slope.Y * distance);
}
