using System.Numerics;

namespace Engine;

/// <summary>Draws a trail behind its moving object. The trail narrows and fades with age.</summary>
public sealed class TrailRenderer : Drawable
{
    readonly List<Ribbon.Point> _ribbon = [];
    readonly List<TrailPoint> _points = [];

    /// <summary>Seconds before a point of the trail expires.</summary>
    public float Lifetime { get; set; } = 0.5f;

    public float Width { get; set; } = 10;

    /// <summary>A multiplier for <see cref="Width"/>, for animating the whole trail.</summary>
    public float WidthFactor { get; set; } = 1;

    /// <summary>Distance between recorded points, in world units. A larger spacing needs fewer quads.</summary>
    public float Spacing { get; set; } = 4;

    /// <summary>If false, no points are added and the existing trail fades away.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>The direction that the trail faces, such as up for a tyre mark. If null, it faces the camera.</summary>
    public Vector3? Normal { get; set; }

    /// <summary>An optional texture, with u from 0 at the object to 1 at the trail's end.</summary>
    public Texture? Texture { get; set; }

    /// <summary>Removes the whole trail. Call it when teleporting the object.</summary>
    public void Clear() => _points.Clear();

    protected internal override void OnDisabled() => Clear();

    protected internal override void OnLate()
    {
        var now = World.Time.Now;
        var expired = 0;
        while (expired < _points.Count && _points[expired].Time < now - Lifetime)
            expired++;
        _points.RemoveRange(0, expired);
        if (!Emits)
        {
            if (_points.Count > 0)
                _points[^1] = _points[^1] with { IsLast = true };
            return;
        }
        // The newest point follows the object until it is far enough from the previous point.
        var point = new TrailPoint(Object.Position, now);
        if (_points.Count > 1 && !_points[^1].IsLast && !_points[^2].IsLast && IsNear(_points[^2].Position))
            _points[^1] = point;
        else
            _points.Add(point);
    }

    bool IsNear(Vector3 position) => Vector3.DistanceSquared(position, Object.Position) < Spacing * Spacing;

    protected internal override void Draw(DrawContext context)
    {
        if (Texture is { IsDestroyed: true })
            return;
        var color = EffectiveColor;
        _ribbon.Clear();
        for (var i = _points.Count - 1; i >= 0; i--)
        {
            var point = _points[i];
            if (point.IsLast)
                DrawRibbon(context);
            var age = Lifetime <= 0 ? 1 : (float)Math.Clamp((World.Time.Now - point.Time) / Lifetime, 0, 1);
            _ribbon.Add(
                new Ribbon.Point(
                    point.Position,
                    Width * WidthFactor * (1 - age),
                    color.WithAlpha(color.A * (1 - age)),
                    age
                )
            );
        }
        DrawRibbon(context);
    }

    void DrawRibbon(DrawContext context)
    {
        var ribbon = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_ribbon);
        Ribbon.Draw(context, ribbon, false, Texture, Material, Normal);
        _ribbon.Clear();
    }

    /// <param name="IsLast">True if emission stopped here, so the point isn't joined to the next one.</param>
    readonly record struct TrailPoint(Vector3 Position, double Time, bool IsLast = false);
}
