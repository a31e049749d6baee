using System.Numerics;

namespace Engine;

/// <summary>
/// Draws a camera-facing line through world positions. Corners are rounded, and so are the ends of an untextured line.
/// </summary>
public sealed class LineRenderer : Drawable
{
    /// <summary>The number of segments in a rounded corner or end cap.</summary>
    const int RoundingSegments = 4;

    /// <summary>A corner is rounded if the cosine of its change of direction is at most this.</summary>
    const float StraightCosine = 0.98f;

    readonly List<Ribbon.Point> _ribbon = [];

    public List<Vector3> Points { get; set; } = [];

    public float Width { get; set; } = 4;

    /// <summary>If true, the last point is connected to the first.</summary>
    public bool Closed { get; set; }

    /// <summary>
    /// An optional texture, with u from 0 to 1 along the whole line. Use the material's tiling to repeat it.
    /// </summary>
    public Texture? Texture { get; set; }

    protected internal override void Draw(DrawContext context)
    {
        if (Points.Count < 2 || Width <= 0 || Texture is { IsDestroyed: true })
            return;
        _ribbon.Clear();
        for (var i = 0; i < Points.Count; i++)
        {
            if (Closed || (i > 0 && i < Points.Count - 1))
                AddCorner(Points[(i + Points.Count - 1) % Points.Count], Points[i], Points[(i + 1) % Points.Count]);
            else if (Texture is null)
                AddCap(Points[i], Points[i == 0 ? 1 : i - 1], isStart: i == 0);
            else
                Add(Points[i], Width);
        }
        var ribbon = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_ribbon);
        if (Texture is not null)
            AssignUvs(ribbon);
        Ribbon.Draw(context, ribbon, Closed, Texture, Material);
    }

    void Add(Vector3 position, float width) => _ribbon.Add(new Ribbon.Point(position, width, EffectiveColor));

    void AddCorner(Vector3 before, Vector3 at, Vector3 after)
    {
        var (back, ahead) = (before - at, after - at);
        var (backLength, aheadLength) = (back.Length(), ahead.Length());
        if (backLength <= 0 || aheadLength <= 0)
            return;
        if (Vector3.Dot(back, ahead) < -StraightCosine * backLength * aheadLength)
        {
            Add(at, Width);
            return;
        }
        var radius = MathF.Min(Width, MathF.Min(backLength, aheadLength) / 2);
        var (from, to) = (at + back / backLength * radius, at + ahead / aheadLength * radius);
        for (var i = 0; i <= RoundingSegments; i++)
        {
            var t = i / (float)RoundingSegments;
            Add(Vector3.Lerp(Vector3.Lerp(from, at, t), Vector3.Lerp(at, to, t), t), Width);
        }
    }

    void AddCap(Vector3 at, Vector3 next, bool isStart)
    {
        var outward = at - next;
        if (outward.LengthSquared() <= 0)
            return;
        outward = Vector3.Normalize(outward) * Width / 2;
        for (var i = 0; i <= RoundingSegments; i++)
        {
            var (sine, cosine) = MathF.SinCos((isStart ? RoundingSegments - i : i) * MathF.PI / 2 / RoundingSegments);
            Add(at + outward * sine, Width * cosine);
        }
    }

    void AssignUvs(Span<Ribbon.Point> ribbon)
    {
        var length = Closed ? Vector3.Distance(ribbon[^1].Position, ribbon[0].Position) : 0;
        for (var i = 1; i < ribbon.Length; i++)
            length += Vector3.Distance(ribbon[i - 1].Position, ribbon[i].Position);
        var distance = 0f;
        for (var i = 1; i < ribbon.Length; i++)
        {
            distance += Vector3.Distance(ribbon[i - 1].Position, ribbon[i].Position);
            ribbon[i] = ribbon[i] with { U = distance / length };
        }
    }
}
