using System.Numerics;

namespace Engine;

/// <summary>The few formulas in which the world's handedness and its angles matter.</summary>
public static class Space
{
    const float Degree = MathF.PI / 180;

    /// <summary>From angles in degrees: about z first, then x, then y.</summary>
    public static Quaternion Rotation(Vector3 angles) =>
        angles is { X: 0, Y: 0 }
            ? new Quaternion(0, 0, MathF.Sin(angles.Z * Degree / 2), MathF.Cos(angles.Z * Degree / 2))
            : Quaternion.CreateFromYawPitchRoll(angles.Y * Degree, angles.X * Degree, angles.Z * Degree);

    public static Vector3 ToAngles(this Quaternion q)
    {
        var sine = 2 * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sine) > 0.99999f)
            // Looking straight up or down: turning about y and z is the same there.
            return new Vector3(MathF.CopySign(90, sine), 2 * MathF.Atan2(q.Y, q.W) / Degree, 0);
        return new Vector3(
            MathF.Asin(sine) / Degree,
            MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / Degree,
            MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / Degree
        );
    }

    /// <summary>Where a point of the world lies in a space that is in it; none when that space has no width, height or depth.</summary>
    public static Vector3? Into(in Matrix4x4 toWorld, Vector3 point)
    {
        var way = point - toWorld.Translation;
        var upright = toWorld is { M12: 0, M13: 0, M21: 0, M23: 0, M31: 0, M32: 0 };
        // Most things aren't turned, and dividing keeps their whole numbers whole.
        if (upright && toWorld.M11 * toWorld.M22 * toWorld.M33 != 0)
            return way / new Vector3(toWorld.M11, toWorld.M22, toWorld.M33);
        return Matrix4x4.Invert(toWorld, out var back) ? Vector3.TransformNormal(way, back) : null;
    }

    /// <summary>Scale, then rotation, then position.</summary>
    public static Matrix4x4 Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var place = Matrix4x4.CreateFromQuaternion(rotation);
        place.M11 *= scale.X;
        place.M12 *= scale.X;
        place.M13 *= scale.X;
        place.M21 *= scale.Y;
        place.M22 *= scale.Y;
        place.M23 *= scale.Y;
        place.M31 *= scale.Z;
        place.M32 *= scale.Z;
        place.M33 *= scale.Z;
        place.Translation = position;
        return place;
    }
}
