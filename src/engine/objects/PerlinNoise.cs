namespace Engine;

/// <summary>Smooth gradient noise, which is the same on every run and machine.</summary>
public static class PerlinNoise
{
    /// <summary>
    /// Returns a value from 0 to 1. It is 0.5 at whole coordinates, and its features are about 1 wide.
    /// </summary>
    public static float At(float x, float y)
    {
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (u, v) = (x - column, y - row);
        var lower = float.Lerp(Slope(column, row, u, v), Slope(column + 1, row, u - 1, v), Fade(u));
        var upper = float.Lerp(Slope(column, row + 1, u, v - 1), Slope(column + 1, row + 1, u - 1, v - 1), Fade(u));
        return Math.Clamp(0.5f + 0.7f * float.Lerp(lower, upper, Fade(v)), 0, 1);
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>
    /// Returns the height at an offset from a lattice point, whose gradient is one of eight directions.
    /// </summary>
    static float Slope(int column, int row, float dx, float dy)
    {
        var hash = unchecked((uint)column * 0x9E3779B1 ^ (uint)row * 0x85EBCA77);
        hash = unchecked((hash ^ (hash >> 15)) * 0x2C1B3C6D);
        hash = unchecked((hash ^ (hash >> 13)) * 0x297A2D39);
        var slope = (hash >> 30) switch
        {
            0 => dx + dy,
            1 => dx - dy,
            2 => dx * 1.4f,
            _ => dy * 1.4f,
        };
        return (hash >> 29 & 1) == 0 ? slope : -slope;
    }
}
