/*
 * Blends between the two array entries nearest to a time, with Find choosing the pair for floats
 * and colours alike.
 */
namespace Engine;

/// <summary>Interpolates linearly in an array of values spaced evenly from 0 to 1.</summary>
static class Gradients
{
    public static float Sample(this float[] values, float t)
    {
        var (before, after, fraction) = Find(values.Length, t);
        return values[before] + (values[after] - values[before]) * fraction;
    }

    public static Color Sample(this Color[] values, float t)
    {
        var (before, after, fraction) = Find(values.Length, t);
        return before == after ? values[before] : Color.Lerp(values[before], values[after], fraction);
    }

    /// <summary>
    /// Needs at least one entry. With 5 values, t 0.3 lands at 1.2: entries 1 and 2, fraction 0.2.
    /// </summary>
    static (int Before, int After, float Fraction) Find(int count, float t)
    {
        var at = Math.Clamp(t, 0, 1) * (count - 1);
        var before = (int)at;
        return (before, Math.Min(before + 1, count - 1), at - before);
    }
}
