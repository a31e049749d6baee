using System.Numerics;

namespace Engine;

/// <summary>Transform maths that depends on the engine's handedness and order of rotations.</summary>
public static class Space
{
    const float Degree = MathF.PI / 180;

    /// <summary>Returns the rotation for Euler angles in degrees, applied about z first, then x, then y.</summary>
    public static Quaternion Rotation(Vector3 angles) =>
        angles is { X: 0, Y: 0 }
            ? new Quaternion(0, 0, MathF.Sin(angles.Z * Degree / 2), MathF.Cos(angles.Z * Degree / 2))
            : Quaternion.CreateFromYawPitchRoll(angles.Y * Degree, angles.X * Degree, angles.Z * Degree);

    public static Vector3 ToAngles(this Quaternion q)
    {
        var sine = 2 * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sine) > 0.99999f)
            // Gimbal lock: at a pitch of 90 degrees, rotations about y and z are the same.
            return new Vector3(MathF.CopySign(90, sine), 2 * MathF.Atan2(q.Y, q.W) / Degree, 0);
        return new Vector3(
            MathF.Asin(sine) / Degree,
            MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / Degree,
            MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / Degree
        );
    }

    /// <summary>Returns the rotation about the y axis; positive degrees turn clockwise as seen from above.</summary>
    public static Quaternion Yaw(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * Degree);

    /// <summary>Returns the yaw in degrees, from -180 to 180, at which the z axis points along a direction.</summary>
    public static float YawOf(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) / Degree;

    /// <summary>Returns the vector scaled to length 1, or zero if it is too short to have a direction.</summary>
    public static Vector3 Unit(this Vector3 vector) =>
        vector.Length() is > 0.00001f and var length ? vector / length : Vector3.Zero;

    /// <summary>
    /// Returns the upright rotation whose z axis points along a direction, or the identity if that is zero.
    /// </summary>
    public static Quaternion LookRotation(Vector3 direction) =>
        direction == Vector3.Zero
            ? Quaternion.Identity
            : Quaternion.CreateFromYawPitchRoll(
                MathF.Atan2(direction.X, direction.Z),
                MathF.Atan2(-direction.Y, float.Hypot(direction.X, direction.Z)),
                0
            );

    /// <summary>
    /// Returns the shortest rotation from one direction to another. Opposite horizontal ones turn about the y axis.
    /// </summary>
    public static Quaternion FromToRotation(Vector3 from, Vector3 to)
    {
        (from, to) = (from.Unit(), to.Unit());
        var cosine = Vector3.Dot(from, to);
        if (cosine > -0.999999f)
            return Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1 + cosine));
        var axis = (Vector3.UnitY - from * from.Y).Unit();
        return new Quaternion(axis == Vector3.Zero ? Vector3.UnitX : axis, 0);
    }

    /// <summary>Returns the angle between two directions in degrees, from 0 to 180.</summary>
    public static float Angle(Vector3 from, Vector3 to) =>
        MathF.Atan2(Vector3.Cross(from, to).Length(), Vector3.Dot(from, to) + 0f) / Degree;

    /// <summary>
    /// Returns the whole <see cref="Angle"/> between two directions, negative if the turn from the first to the second
    /// is a negative one about the axis.
    /// </summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) =>
        Vector3.Dot(Vector3.Cross(from, to), axis) < 0 ? -Angle(from, to) : Angle(from, to);

    /// <summary>
    /// Transforms a world point into the local space of a local-to-world matrix. Returns null if the matrix has a zero
    /// scale on some axis.
    /// </summary>
    public static Vector3? InverseTransformPoint(in Matrix4x4 toWorld, Vector3 point)
    {
        var offset = point - toWorld.Translation;
        var isAxisAligned = toWorld is { M12: 0, M13: 0, M21: 0, M23: 0, M31: 0, M32: 0 };
        // Most objects aren't rotated, and unlike the inverse matrix, division keeps whole numbers exact.
        if (isAxisAligned && toWorld.M11 * toWorld.M22 * toWorld.M33 != 0)
            return offset / new Vector3(toWorld.M11, toWorld.M22, toWorld.M33);
        return Matrix4x4.Invert(toWorld, out var inverse) ? Vector3.TransformNormal(offset, inverse) : null;
    }

    /// <summary>Returns the matrix that scales, then rotates, then translates.</summary>
    public static Matrix4x4 ComposeMatrix(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(rotation);
        matrix.M11 *= scale.X;
        matrix.M12 *= scale.X;
        matrix.M13 *= scale.X;
        matrix.M21 *= scale.Y;
        matrix.M22 *= scale.Y;
        matrix.M23 *= scale.Y;
        matrix.M31 *= scale.Z;
        matrix.M32 *= scale.Z;
        matrix.M33 *= scale.Z;
        matrix.Translation = position;
        return matrix;
    }
}
