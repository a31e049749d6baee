using System.Numerics;

namespace Engine;

/// <summary>
/// A box in its object's own space. It may be turned anyhow, and flat, as things of a picture are. It can't be met while
/// its object's scale shrinks it to a line or a point, or flattens it when it is turned.
/// </summary>
public sealed class BoxCollider : Collider
{
    Box _own;
    Matrix4x4 _fromWorld;
    bool _isUpright;
    bool _isGone;

    // The same box for contacts: its middle, the directions of its edges and half their lengths.
    Vector3 _middle;
    Vector3 _x;
    Vector3 _y;
    Vector3 _z;
    Vector3 _reach;

    public Vector3 Center
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    public Vector3 Size
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    } = Vector3.One;

    private protected override void Fit(in Matrix4x4 toWorld)
    {
        var half = Vector3.Abs(Size) / 2;
        _own = new Box(Center - half, Center + half);
        var x = Straighten(new Vector3(toWorld.M11, toWorld.M12, toWorld.M13));
        var y = Straighten(new Vector3(toWorld.M21, toWorld.M22, toWorld.M23));
        var z = Straighten(new Vector3(toWorld.M31, toWorld.M32, toWorld.M33));
        _isUpright = IsStraight(x) && IsStraight(y) && IsStraight(z);
        if (_isUpright)
        {
            // Each corner by itself, so that faces on whole numbers stay on them.
            var one = x * _own.Min.X + y * _own.Min.Y + z * _own.Min.Z + toWorld.Translation;
            var other = x * _own.Max.X + y * _own.Max.Y + z * _own.Max.Z + toWorld.Translation;
            WorldBox = new Box(Vector3.Min(one, other), Vector3.Max(one, other));
            var (width, height, depth) = (WorldBox.Size.X, WorldBox.Size.Y, WorldBox.Size.Z);
            _isGone = width * height + height * depth + depth * width == 0;
            (_x, _y, _z) = (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
            _reach = WorldBox.Size / 2;
        }
        else
        {
            var middle = Vector3.Transform(Center, toWorld);
            var extent = Vector3.Abs(x) * half.X + Vector3.Abs(y) * half.Y + Vector3.Abs(z) * half.Z;
            WorldBox = new Box(middle - extent, middle + extent);
            _isGone = !Matrix4x4.Invert(toWorld, out _fromWorld);
            (_x, _y, _z) = (Vector3.Normalize(x), Vector3.Normalize(y), Vector3.Normalize(z));
            _reach = half * new Vector3(x.Length(), y.Length(), z.Length());
        }
        _middle = WorldBox.Center;
        _reach = Vector3.Max(_reach - new Vector3(Rounding / 2), Vector3.Zero);
        var rim = Vector3.Min(WorldBox.Size, new Vector3(Rounding)) / 2;
        Core = _isGone ? Nowhere : new Box(WorldBox.Min + rim, WorldBox.Max - rim);
    }

    /// <summary>Takes away what rounding leaves of a quarter turn.</summary>
    static Vector3 Straighten(Vector3 axis)
    {
        var least = 1e-6f * MathF.Max(MathF.Abs(axis.X), MathF.Max(MathF.Abs(axis.Y), MathF.Abs(axis.Z)));
        for (var i = 0; i < 3; i++)
            if (MathF.Abs(axis[i]) < least)
                axis[i] = 0;
        return axis;
    }

    static bool IsStraight(Vector3 axis) => axis.X * axis.Y == 0 && axis.Y * axis.Z == 0 && axis.Z * axis.X == 0;

    internal override bool IsCrossed(Vector3 from, Vector3 direction, float after, float until, out Hit hit)
    {
        Refresh();
        hit = default;
        if (_isGone || !WorldBox.IsCrossed(from, direction, out var distance, out var axis))
            return false;
        if (!_isUpright)
            return IsCrossedTurned(from, direction, after, until, out hit);
        if (distance <= after || distance > until)
            return false;
        var normal = Vector3.Zero;
        normal[axis] = -MathF.Sign(direction[axis]);
        hit = new Hit(this, WorldBox.OnFace(from, direction, distance, axis), normal, distance);
        return true;
    }

    /// <summary>The same in the box's own space, where it stands upright. Distances are the same there.</summary>
    bool IsCrossedTurned(Vector3 from, Vector3 direction, float after, float until, out Hit hit)
    {
        from = Vector3.Transform(from, _fromWorld);
        direction = Vector3.TransformNormal(direction, _fromWorld);
        hit = default;
        if (!_own.IsCrossed(from, direction, out var distance, out var axis) || distance <= after || distance > until)
            return false;
        var point = Vector3.Transform(_own.OnFace(from, direction, distance, axis), Object.ToWorld);
        var outwards = new Vector3(_fromWorld[0, axis], _fromWorld[1, axis], _fromWorld[2, axis]);
        hit = new Hit(this, point, Vector3.Normalize(outwards) * -MathF.Sign(direction[axis]), distance);
        return true;
    }

    internal override bool Touches(Collider other) =>
        other is BoxCollider box && ((_isUpright && box._isUpright) || !IsApart(box));

    /// <summary>
    /// Two boxes stand apart when they do so along a line that is square to a face of one, or to an edge of each.
    /// </summary>
    bool IsApart(BoxCollider other)
    {
        ReadOnlySpan<Vector3> own = [_x, _y, _z];
        ReadOnlySpan<Vector3> others = [other._x, other._y, other._z];
        for (var i = 0; i < 3; i++)
        {
            if (IsApart(other, Vector3.Cross(own[i], own[(i + 1) % 3])))
                return true;
            if (IsApart(other, Vector3.Cross(others[i], others[(i + 1) % 3])))
                return true;
            foreach (var edge in others)
                if (IsApart(other, Vector3.Cross(own[i], edge)))
                    return true;
        }
        return false;
    }

    bool IsApart(BoxCollider other, Vector3 line) =>
        // Edges that run side by side give no line, only rounding.
        line.LengthSquared() > 1e-6f
        && MathF.Abs(Vector3.Dot(other._middle - _middle, line)) > ReachAlong(line) + other.ReachAlong(line);

    float ReachAlong(Vector3 line) =>
        MathF.Abs(Vector3.Dot(_x, line)) * _reach.X
        + MathF.Abs(Vector3.Dot(_y, line)) * _reach.Y
        + MathF.Abs(Vector3.Dot(_z, line)) * _reach.Z;
}
