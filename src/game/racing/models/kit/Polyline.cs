using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Operations on lines through space, whose points hold a radius as their fourth component.</summary>
static class Polyline
{
    /// <summary>Cuts the line's corners three times over. Its ends stay in place.</summary>
    public static Vector4[] Smooth(Vector4[] line)
    {
        for (var pass = 0; pass < 3 && line.Length > 2; pass++)
        {
            var cut = new Vector4[line.Length * 2];
            (cut[0], cut[^1]) = (line[0], line[^1]);
            for (var i = 0; i + 1 < line.Length; i++)
            {
                cut[i * 2 + 1] = Vector4.Lerp(line[i], line[i + 1], 0.25f);
                cut[i * 2 + 2] = Vector4.Lerp(line[i], line[i + 1], 0.75f);
            }
            line = cut;
        }
        return line;
    }

    /// <summary>Keeps only the points without which the line would move by more than the tolerance.</summary>
    public static List<Vector4> Simplify(ReadOnlySpan<Vector4> line, double tolerance)
    {
        List<Vector4> kept = [line[0]];
        Simplify(line, tolerance, kept);
        return kept;
    }

    static void Simplify(ReadOnlySpan<Vector4> line, double tolerance, List<Vector4> kept)
    {
        var chord = line[^1] - line[0];
        var (worst, worstDistance) = (0, tolerance);
        for (var i = 1; i < line.Length - 1; i++)
        {
            var along = chord == Vector4.Zero ? 0 : Vector4.Dot(line[i] - line[0], chord) / chord.LengthSquared();
            var distance = Vector4.Distance(line[i], line[0] + chord * Math.Clamp(along, 0, 1));
            if (distance > worstDistance)
                (worst, worstDistance) = (i, distance);
        }
        if (worst == 0)
        {
            kept.Add(line[^1]);
            return;
        }
        Simplify(line[..(worst + 1)], tolerance, kept);
        Simplify(line[worst..], tolerance, kept);
    }
}
