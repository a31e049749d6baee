using System.Numerics;

namespace Engine;

/// <summary>Draws the way that its object has come: full at the object, thinner and fainter the longer ago it was.</summary>
public sealed class TrailRenderer : Drawable
{
    readonly List<Ribbon.Point> _ribbon = [];
    readonly List<Trace> _traces = [];

    /// <summary>Seconds until a place is forgotten.</summary>
    public float Life { get; set; } = 0.5f;

    public float Width { get; set; } = 10;

    /// <summary>For what makes the whole trail thicker or thinner while it shows.</summary>
    public float WidthFactor { get; set; } = 1;

    /// <summary>The way from one remembered place to the next; a longer one makes fewer quads.</summary>
    public float Spacing { get; set; } = 4;

    /// <summary>Off, nothing is added and the rest fades away.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>From the object, at its left, to the trail's end.</summary>
    public Texture? Texture { get; set; }

    /// <summary>Forgets the whole way, as before a jump to another place.</summary>
    public void Clear() => _traces.Clear();

    protected internal override void OnDisabled() => Clear();

    protected internal override void OnLate()
    {
        var now = World.Time.Now;
        var old = 0;
        while (old < _traces.Count && _traces[old].Time < now - Life)
            old++;
        _traces.RemoveRange(0, old);
        if (!Emits)
        {
            if (_traces.Count > 0)
                _traces[^1] = _traces[^1] with { IsLast = true };
            return;
        }
        // The newest one goes along with the object until it is far enough from the one before.
        var trace = new Trace(Object.Position, now);
        if (_traces.Count > 1 && !_traces[^1].IsLast && !_traces[^2].IsLast && IsNear(_traces[^2].Place))
            _traces[^1] = trace;
        else
            _traces.Add(trace);
    }

    bool IsNear(Vector3 place) => Vector3.DistanceSquared(place, Object.Position) < Spacing * Spacing;

    protected internal override void Draw(Painter painter)
    {
        if (Texture is { IsDestroyed: true })
            return;
        var color = ShownColor;
        _ribbon.Clear();
        for (var i = _traces.Count - 1; i >= 0; i--)
        {
            var trace = _traces[i];
            if (trace.IsLast)
                DrawRibbon(painter);
            var age = Life <= 0 ? 1 : (float)Math.Clamp((World.Time.Now - trace.Time) / Life, 0, 1);
            _ribbon.Add(
                new Ribbon.Point(
                    trace.Place,
                    Width * WidthFactor * (1 - age),
                    color.WithAlpha(color.A * (1 - age)),
                    age
                )
            );
        }
        DrawRibbon(painter);
    }

    void DrawRibbon(Painter painter)
    {
        var ribbon = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_ribbon);
        Ribbon.Draw(painter, ribbon, false, Texture, Material);
        _ribbon.Clear();
    }

    /// <param name="IsLast">Nothing leads on from here: the trail was switched off.</param>
    readonly record struct Trace(Vector3 Place, double Time, bool IsLast = false);
}
