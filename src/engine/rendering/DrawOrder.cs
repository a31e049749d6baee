using System.Numerics;

namespace Engine;

/// <summary>The sort key of a drawable for one camera. Drawables that sort later are drawn on top.</summary>
readonly record struct DrawOrder(Drawable Drawable, long Order, float Depth) : IComparable<DrawOrder>
{
    public int CompareTo(DrawOrder other)
    {
        if (Order != other.Order)
            return Order < other.Order ? -1 : 1;
        if (Depth != other.Depth)
            return Depth < other.Depth ? -1 : 1;
        return Drawable.TreeIndex.CompareTo(other.Drawable.TreeIndex);
    }
}

/// <summary>
/// Decides which drawables a camera sees and how they sort. Shared by rendering and UI hit testing, so that the two
/// agree.
/// </summary>
readonly struct CameraSorter
{
    readonly Camera _camera;
    readonly Vector3 _forward;
    readonly float _cameraDepth;

    public CameraSorter(Camera camera)
    {
        _camera = camera;
        _forward = Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation);
        _cameraDepth = Vector3.Dot(camera.Object.Position, _forward);
    }

    public bool Sees(Drawable drawable) =>
        (_camera.LayerMask & 1u << drawable.Object.Layer) != 0
        && (drawable.Canvas?.Camera is not { } canvasCamera || canvasCamera == _camera);

    public DrawOrder OrderOf(Drawable drawable)
    {
        var canvas = drawable.Canvas;
        var position = canvas is null ? drawable.Object.Position : canvas.Object.Position;
        var distance = Vector3.Dot(position, _forward) - _cameraDepth;
        var isDepthTested = drawable.Material is { DepthTest: true };
        return new DrawOrder(
            drawable,
            ((long)(canvas?.Order ?? 0) << 32) + drawable.SortingOrder,
            isDepthTested ? float.MinValue : -distance
        );
    }
}
