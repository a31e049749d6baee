using System.Numerics;

namespace Engine;

/// <summary>When a drawable's turn comes in a camera's picture. What comes later lies on top.</summary>
readonly record struct DrawOrder(Drawable Drawable, long Order, float Depth) : IComparable<DrawOrder>
{
    public int CompareTo(DrawOrder other)
    {
        if (Order != other.Order)
            return Order < other.Order ? -1 : 1;
        if (Depth != other.Depth)
            return Depth < other.Depth ? -1 : 1;
        return Drawable.TreePlace.CompareTo(other.Drawable.TreePlace);
    }
}

/// <summary>What a camera sees, and in which order: the same for drawing and for touching.</summary>
readonly struct Eye
{
    readonly Camera _camera;
    readonly Vector3 _forward;
    readonly float _from;

    public Eye(Camera camera)
    {
        _camera = camera;
        _forward = Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation);
        _from = Vector3.Dot(camera.Object.Position, _forward);
    }

    public bool Sees(Drawable drawable) =>
        (_camera.Layers & 1u << drawable.Object.Layer) != 0
        && (drawable.Canvas?.Camera is not { } own || own == _camera);

    public DrawOrder OrderOf(Drawable drawable)
    {
        var canvas = drawable.Canvas;
        var place = canvas is null ? drawable.Object.Position : canvas.Object.Position;
        var distance = Vector3.Dot(place, _forward) - _from;
        var solid = drawable.Material is { Solid: true };
        return new DrawOrder(
            drawable,
            ((long)(canvas?.Order ?? 0) << 32) + drawable.SortingOrder,
            solid ? float.MinValue : -distance
        );
    }
}
