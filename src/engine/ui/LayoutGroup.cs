using System.Numerics;

namespace Engine;

/// <summary>
/// Arranges its object's active children in a row or column. Children keep their own sizes unless
/// <see cref="SetsWidths"/> or <see cref="SetsHeights"/> is set; their scale is ignored.
/// </summary>
public abstract class LayoutGroup : LayoutComponent, IMeasurable
{
    public Padding Padding
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The gap between neighbouring children, in UI units.</summary>
    public float Spacing
    {
        get;
        set => Change(ref field, value);
    }

    public HorizontalAlign Horizontal
    {
        get;
        set => Change(ref field, value);
    }

    public VerticalAlign Vertical
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// If true, each child gets its preferred width, shrinking towards its minimum if space is short.
    /// </summary>
    public bool SetsWidths
    {
        get;
        set => Change(ref field, value);
    }

    public bool SetsHeights
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>If true, leftover width is distributed among the children.</summary>
    public bool FillsWidth
    {
        get;
        set => Change(ref field, value);
    }

    public bool FillsHeight
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The main axis: 0 for a row, 1 for a column.</summary>
    private protected abstract int Axis { get; }

    /// <summary>Returns the size that the children need together, including spacing and padding.</summary>
    LayoutSize IMeasurable.Measure(int axis)
    {
        var padding = PaddingAlong(axis);
        var (min, preferred, flexible) = (0f, 0f, 0f);
        var count = 0;
        foreach (var child in Object.ChildList)
        {
            if (!Arranges(child))
                continue;
            var size = SizeOf(child.Rect!, axis);
            if (axis == Axis)
            {
                var gap = count > 0 ? Spacing : 0;
                min += size.Min + gap;
                preferred += size.Preferred + gap;
                flexible += size.Flexible;
            }
            else
            {
                min = MathF.Max(min, size.Min);
                preferred = MathF.Max(preferred, size.Preferred);
                flexible = MathF.Max(flexible, size.Flexible);
            }
            count++;
        }
        return new LayoutSize(min + padding, MathF.Max(min, preferred) + padding, flexible);
    }

    internal static bool Arranges(SceneObject child) =>
        child is { Active: true, IsMarkedForDestruction: false, Rect: not null }
        && child.Get<LayoutElement>() is not { Enabled: true, Ignored: true };

    /// <summary>Sets the children's positions and sizes along one axis.</summary>
    internal void Arrange(int axis)
    {
        var length = LayoutEngine.Along(Object.Rect!.Size, axis);
        var total = ((IMeasurable)this).Measure(axis);
        var start = axis == 0 ? Padding.Left : Padding.Top;
        var available = length - PaddingAlong(axis);

        // On the main axis, children grow from minimum to preferred size as space allows, then by flexible weight.
        var squeeze =
            total.Preferred > total.Min ? Math.Clamp((length - total.Min) / (total.Preferred - total.Min), 0, 1) : 1;
        var surplus = MathF.Max(0, length - total.Preferred);
        var stretch = total.Flexible > 0 ? surplus / total.Flexible : 0;
        var offset = start + (total.Flexible > 0 ? 0 : surplus * AlignAlong(axis));

        foreach (var child in Object.ChildList)
        {
            if (!Arranges(child))
                continue;
            var rect = child.Rect!;
            var size = SizeOf(rect, axis);
            float cell;
            if (axis == Axis)
                cell = size.Min + (size.Preferred - size.Min) * squeeze + size.Flexible * stretch;
            else
            {
                cell =
                    size.Flexible > 0
                        ? available
                        : Math.Clamp(available, size.Min, MathF.Max(size.Min, size.Preferred));
                offset = start + (available - cell) * AlignAlong(axis);
            }
            var childLength = Sets(axis) ? cell : LayoutEngine.Along(rect.Size, axis);
            SetSpan(rect, axis, offset + (cell - childLength) * AlignAlong(axis), childLength);
            offset += cell + Spacing;
        }
    }

    LayoutSize SizeOf(UiRect rect, int axis)
    {
        LayoutSize size;
        if (Sets(axis))
            size = LayoutEngine.Measure(rect, axis);
        else
        {
            LayoutEngine.Fit(rect, axis);
            var length = LayoutEngine.Along(rect.Size, axis);
            size = new LayoutSize(length, length);
        }
        return Fills(axis) ? size with { Flexible = MathF.Max(1, size.Flexible) } : size;
    }

    /// <summary>Sets a child's length and its offset from the group's left or top edge, along one axis.</summary>
    static void SetSpan(UiRect rect, int axis, float offset, float length)
    {
        var size = rect.Size;
        var corner = new Vector2(0, 1);
        (rect.AnchorMin, rect.AnchorMax) = (corner, corner);
        var position = rect.AnchoredPosition;
        if (axis == 0)
        {
            size.X = length;
            position.X = offset + length * rect.Pivot.X;
        }
        else
        {
            size.Y = length;
            position.Y = -offset - length * (1 - rect.Pivot.Y);
        }
        (rect.SizeDelta, rect.AnchoredPosition) = (size, position);
    }

    bool Sets(int axis) => axis == 0 ? SetsWidths : SetsHeights;

    bool Fills(int axis) => axis == 0 ? FillsWidth : FillsHeight;

    float PaddingAlong(int axis) => axis == 0 ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;

    float AlignAlong(int axis) => (axis == 0 ? (int)Horizontal : (int)Vertical) / 2f;
}

/// <summary>Arranges its object's children in a row, from left to right.</summary>
public sealed class HorizontalLayout : LayoutGroup
{
    private protected override int Axis => 0;
}

/// <summary>Arranges its object's children in a column, from top to bottom.</summary>
public sealed class VerticalLayout : LayoutGroup
{
    private protected override int Axis => 1;
}
