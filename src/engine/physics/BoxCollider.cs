using System.Numerics;

namespace Engine;

/// <summary>
/// A box collider in its object's local space. It may be rotated freely and may be flat, as for a sprite. Nothing hits
/// it while its object's scale collapses it to a line or a point, or is zero on an axis while it is rotated.
/// </summary>
public sealed class BoxCollider : Collider
{
    Box _localBox;
    Matrix4x4 _fromWorld;
    bool _isAxisAligned;
    bool _isDegenerate;

    // The oriented box that contacts use: its centre, edge directions and half extents in world space.
    Vector3 _worldCenter;
    Vector3 _x;
    Vector3 _y;
    Vector3 _z;
    Vector3 _halfExtents;

    // The half extents less the rounding tolerance.
    Vector3 _contactExtents;

    public Vector3 Center
    {
        get;
        set
        {
            field = value;
            InvalidateShape();
        }
    }

    public Vector3 Size
    {
        get;
        set
        {
            field = value;
            InvalidateShape();
        }
    } = Vector3.One;

    private protected override void UpdateShape(in Matrix4x4 toWorld)
    {
        var half = Vector3.Abs(Size) / 2;
        _localBox = new Box(Center - half, Center + half);
        var x = SnapAxis(new Vector3(toWorld.M11, toWorld.M12, toWorld.M13));
        var y = SnapAxis(new Vector3(toWorld.M21, toWorld.M22, toWorld.M23));
        var z = SnapAxis(new Vector3(toWorld.M31, toWorld.M32, toWorld.M33));
        _isAxisAligned = IsAxisAligned(x) && IsAxisAligned(y) && IsAxisAligned(z);
        if (_isAxisAligned)
        {
            // Each corner is transformed separately, so that faces on whole numbers stay exact.
            var one = x * _localBox.Min.X + y * _localBox.Min.Y + z * _localBox.Min.Z + toWorld.Translation;
            var other = x * _localBox.Max.X + y * _localBox.Max.Y + z * _localBox.Max.Z + toWorld.Translation;
            WorldBox = new Box(Vector3.Min(one, other), Vector3.Max(one, other));
            var (width, height, depth) = (WorldBox.Size.X, WorldBox.Size.Y, WorldBox.Size.Z);
            _isDegenerate = width * height + height * depth + depth * width == 0;
            (_x, _y, _z) = (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
            _halfExtents = WorldBox.Size / 2;
        }
        else
        {
            var center = Vector3.Transform(Center, toWorld);
            var extent = Vector3.Abs(x) * half.X + Vector3.Abs(y) * half.Y + Vector3.Abs(z) * half.Z;
            WorldBox = new Box(center - extent, center + extent);
            _isDegenerate = !Matrix4x4.Invert(toWorld, out _fromWorld);
            (_x, _y, _z) = (Vector3.Normalize(x), Vector3.Normalize(y), Vector3.Normalize(z));
            _halfExtents = half * new Vector3(x.Length(), y.Length(), z.Length());
        }
        _worldCenter = WorldBox.Center;
        _contactExtents = Vector3.Max(_halfExtents - new Vector3(Epsilon / 2), Vector3.Zero);
        var margin = Vector3.Min(WorldBox.Size, new Vector3(Epsilon)) / 2;
        ContactBounds = _isDegenerate ? Box.Empty : new Box(WorldBox.Min + margin, WorldBox.Max - margin);
    }

    /// <summary>Zeroes the tiny components that rounding leaves in an axis after a rotation by 90 degrees.</summary>
    static Vector3 SnapAxis(Vector3 axis)
    {
        var least = 1e-6f * MathF.Max(MathF.Abs(axis.X), MathF.Max(MathF.Abs(axis.Y), MathF.Abs(axis.Z)));
        for (var i = 0; i < 3; i++)
            if (MathF.Abs(axis[i]) < least)
                axis[i] = 0;
        return axis;
    }

    static bool IsAxisAligned(Vector3 axis) => axis.X * axis.Y == 0 && axis.Y * axis.Z == 0 && axis.Z * axis.X == 0;

    internal override bool IntersectLine(Vector3 from, Vector3 direction, float after, float until, out Hit hit)
    {
        Refresh();
        hit = default;
        if (_isDegenerate || !WorldBox.IntersectLine(from, direction, out var distance, out var axis))
            return false;
        if (!_isAxisAligned)
            return IntersectRotated(from, direction, after, until, out hit);
        if (distance <= after || distance > until)
            return false;
        var normal = Vector3.Zero;
        normal[axis] = -MathF.Sign(direction[axis]);
        hit = new Hit(this, WorldBox.PointOnFace(from, direction, distance, axis), normal, distance);
        return true;
    }

    /// <summary>
    /// Intersects a line with the rotated box in its local space, where it is axis-aligned. Distances are the same
    /// there.
    /// </summary>
    bool IntersectRotated(Vector3 from, Vector3 direction, float after, float until, out Hit hit)
    {
        from = Vector3.Transform(from, _fromWorld);
        direction = Vector3.TransformNormal(direction, _fromWorld);
        hit = default;
        if (
            !_localBox.IntersectLine(from, direction, out var distance, out var axis)
            || distance <= after
            || distance > until
        )
            return false;
        var point = Vector3.Transform(_localBox.PointOnFace(from, direction, distance, axis), Object.LocalToWorld);
        var outwards = new Vector3(_fromWorld[0, axis], _fromWorld[1, axis], _fromWorld[2, axis]);
        hit = new Hit(this, point, Vector3.Normalize(outwards) * -MathF.Sign(direction[axis]), distance);
        return true;
    }

    internal override bool Touches(Collider other) =>
        other is BoxCollider box ? (_isAxisAligned && box._isAxisAligned) || !IsSeparated(box) : other.Touches(this);

    internal override float DistanceTo(Vector3 point, out Vector3 normal)
    {
        normal = Vector3.UnitY;
        if (_isDegenerate)
            return float.PositiveInfinity;
        var offset = point - _worldCenter;
        var local = new Vector3(Vector3.Dot(offset, _x), Vector3.Dot(offset, _y), Vector3.Dot(offset, _z));
        var outside = local - Vector3.Clamp(local, -_halfExtents, _halfExtents);
        if (outside.Length() is > 0 and var distance)
        {
            normal = (_x * outside.X + _y * outside.Y + _z * outside.Z) / distance;
            return distance;
        }
        var depth = _halfExtents - Vector3.Abs(local);
        var (least, axis, side) = (depth.Y, _y, local.Y);
        if (depth.X < least)
            (least, axis, side) = (depth.X, _x, local.X);
        if (depth.Z < least)
            (least, axis, side) = (depth.Z, _z, local.Z);
        normal = side < 0 ? -axis : axis;
        return -least;
    }

    /// <summary>
    /// Separating axis test: returns true if the boxes are apart along a face normal of either, or along the cross
    /// product of an edge of each.
    /// </summary>
    bool IsSeparated(BoxCollider other)
    {
        ReadOnlySpan<Vector3> own = [_x, _y, _z];
        ReadOnlySpan<Vector3> others = [other._x, other._y, other._z];
        for (var i = 0; i < 3; i++)
        {
            if (IsSeparated(other, Vector3.Cross(own[i], own[(i + 1) % 3])))
                return true;
            if (IsSeparated(other, Vector3.Cross(others[i], others[(i + 1) % 3])))
                return true;
            foreach (var edge in others)
                if (IsSeparated(other, Vector3.Cross(own[i], edge)))
                    return true;
        }
        return false;
    }

    bool IsSeparated(BoxCollider other, Vector3 line) =>
        // Parallel edges give no axis, only rounding noise.
        line.LengthSquared() > 1e-6f
        && MathF.Abs(Vector3.Dot(other._worldCenter - _worldCenter, line))
            > ExtentAlong(line) + other.ExtentAlong(line);

    float ExtentAlong(Vector3 line) =>
        MathF.Abs(Vector3.Dot(_x, line)) * _contactExtents.X
        + MathF.Abs(Vector3.Dot(_y, line)) * _contactExtents.Y
        + MathF.Abs(Vector3.Dot(_z, line)) * _contactExtents.Z;
}
