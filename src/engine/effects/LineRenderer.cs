using System.Numerics;

namespace Engine;

/// <summary>Draws a line through points of the world. Its corners are round, and so are the ends of a plain one.</summary>
public sealed class LineRenderer : Drawable
{
    /// <summary>Pieces that a corner or an end is made of.</summary>
    const int Steps = 4;

    /// <summary>Bends sharper than this, as the cosine of the angle, are rounded.</summary>
    const float Straight = 0.98f;

    readonly List<Ribbon.Point> _ribbon = [];

    public List<Vector3> Points { get; set; } = [];

    public float Width { get; set; } = 4;

    /// <summary>Leads back from the last point to the first.</summary>
    public bool Closed { get; set; }

    /// <summary>Lies along the whole line from left to right; its material's tiling repeats it.</summary>
    public Texture? Texture { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Points.Count < 2 || Width <= 0 || Texture is { IsDestroyed: true })
            return;
        _ribbon.Clear();
        for (var i = 0; i < Points.Count; i++)
        {
            if (Closed || (i > 0 && i < Points.Count - 1))
                AddCorner(Points[(i + Points.Count - 1) % Points.Count], Points[i], Points[(i + 1) % Points.Count]);
            else if (Texture is null)
                AddEnd(Points[i], Points[i == 0 ? 1 : i - 1], isStart: i == 0);
            else
                Add(Points[i], Width);
        }
        var ribbon = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_ribbon);
        if (Texture is not null)
            Measure(ribbon);
        Ribbon.Draw(painter, ribbon, Closed, Texture, Material);
    }

    void Add(Vector3 place, float width) => _ribbon.Add(new Ribbon.Point(place, width, ShownColor));

    void AddCorner(Vector3 before, Vector3 at, Vector3 after)
    {
        var (back, on) = (before - at, after - at);
        var (backLength, onLength) = (back.Length(), on.Length());
        if (backLength <= 0 || onLength <= 0)
            return;
        if (Vector3.Dot(back, on) < -Straight * backLength * onLength)
        {
            Add(at, Width);
            return;
        }
        var radius = MathF.Min(Width, MathF.Min(backLength, onLength) / 2);
        var (from, to) = (at + back / backLength * radius, at + on / onLength * radius);
        for (var i = 0; i <= Steps; i++)
        {
            var t = i / (float)Steps;
            Add(Vector3.Lerp(Vector3.Lerp(from, at, t), Vector3.Lerp(at, to, t), t), Width);
        }
    }

    void AddEnd(Vector3 at, Vector3 next, bool isStart)
    {
        var way = at - next;
        if (way.LengthSquared() <= 0)
            return;
        way = Vector3.Normalize(way) * Width / 2;
        for (var i = 0; i <= Steps; i++)
        {
            var (sine, cosine) = MathF.SinCos((isStart ? Steps - i : i) * MathF.PI / 2 / Steps);
            Add(at + way * sine, Width * cosine);
        }
    }

    void Measure(Span<Ribbon.Point> ribbon)
    {
        var length = Closed ? Vector3.Distance(ribbon[^1].Place, ribbon[0].Place) : 0;
        for (var i = 1; i < ribbon.Length; i++)
            length += Vector3.Distance(ribbon[i - 1].Place, ribbon[i].Place);
        var done = 0f;
        for (var i = 1; i < ribbon.Length; i++)
        {
            done += Vector3.Distance(ribbon[i - 1].Place, ribbon[i].Place);
            ribbon[i] = ribbon[i] with { Along = done / length };
        }
    }
}
