using System.Numerics;

namespace Engine;

public static class RandomExtensions
{
    /// <summary>Returns a number from <paramref name="min"/> up to <paramref name="max"/>.</summary>
    public static float Between(this Random random, float min, float max) => min + (max - min) * random.NextSingle();

    /// <summary>Returns a point inside the sphere of radius 1, evenly distributed.</summary>
    public static Vector3 InUnitSphere(this Random random)
    {
        while (true)
        {
            var point = new Vector3(random.Between(-1, 1), random.Between(-1, 1), random.Between(-1, 1));
            if (point.LengthSquared() <= 1)
                return point;
        }
    }
}
