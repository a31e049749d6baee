/*
 * Turns a share of a length into a blend of two neighbouring list values, both overloads leaving
 * the choice of neighbours to Find.
 */
namespace Engine;

/// <summary>Reads lists whose values lie evenly apart over a length from 0 to 1.</summary>
static class OverLife
{
    public static float Over(this float[] values, float share)
    {
        var (before, after, part) = Find(values.Length, share);
        return values[before] + (values[after] - values[before]) * part;
    }

    public static Color Over(this Color[] values, float share)
    {
        var (before, after, part) = Find(values.Length, share);
        return before == after ? values[before] : Color.Lerp(values[before], values[after], part);
    }

    /// <summary>
    /// Share 1 in a list of 3 gives 2, 2 and part 0, since the second index stops at the end.
    /// </summary>
    static (int Before, int After, float Part) Find(int count, float share)
    {
        var at = Math.Clamp(share, 0, 1) * (count - 1);
        var before = (int)at;
        return (before, Math.Min(before + 1, count - 1), at - before);
    }
}
