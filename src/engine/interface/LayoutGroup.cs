using System.Numerics;

namespace Engine;

/// <summary>
/// Places the elements directly below its object one after the other. They keep their own sizes unless it is told to
/// set them; their scales don't count.
/// </summary>
public abstract class LayoutGroup : LayoutPart, IMeasured
{
    public Padding Padding
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Between two elements.</summary>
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

    /// <summary>Gives each element the width that it prefers, or less when there isn't room for all.</summary>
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

    /// <summary>Shares the width that is left over among the elements.</summary>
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

    /// <summary>The axis along which elements follow each other.</summary>
    private protected abstract int Axis { get; }

    /// <summary>What the elements need together, with the padding.</summary>
    LayoutSize IMeasured.Measure(int axis)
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
        child is { Active: true, IsDoomed: false, Rect: not null }
        && child.Get<LayoutElement>() is not { Enabled: true, Ignored: true };

    /// <summary>Gives the elements their places and sizes along one axis.</summary>
    internal void Arrange(int axis)
    {
        var length = Arranger.Along(Object.Rect!.Size, axis);
        var own = ((IMeasured)this).Measure(axis);
        var start = axis == 0 ? Padding.Left : Padding.Top;
        var room = length - PaddingAlong(axis);

        // Along the axis: from the least to the preferred size by what room there is, and beyond by their flexibility.
        var squeeze = own.Preferred > own.Min ? Math.Clamp((length - own.Min) / (own.Preferred - own.Min), 0, 1) : 1;
        var surplus = MathF.Max(0, length - own.Preferred);
        var stretch = own.Flexible > 0 ? surplus / own.Flexible : 0;
        var at = start + (own.Flexible > 0 ? 0 : surplus * AlignAlong(axis));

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
                cell = size.Flexible > 0 ? room : Math.Clamp(room, size.Min, MathF.Max(size.Min, size.Preferred));
                at = start + (room - cell) * AlignAlong(axis);
            }
            var given = Sets(axis) ? cell : Arranger.Along(rect.Size, axis);
            Place(rect, axis, at + (cell - given) * AlignAlong(axis), given);
            at += cell + Spacing;
        }
    }

    LayoutSize SizeOf(UiRect rect, int axis)
    {
        LayoutSize size;
        if (Sets(axis))
            size = Arranger.Measure(rect, axis);
        else
        {
            Arranger.Fit(rect, axis);
            var length = Arranger.Along(rect.Size, axis);
            size = new LayoutSize(length, length);
        }
        return Fills(axis) ? size with { Flexible = MathF.Max(1, size.Flexible) } : size;
    }

    /// <summary>Moves an element's edge to a distance from the left or upper edge.</summary>
    static void Place(UiRect rect, int axis, float edge, float length)
    {
        var size = rect.Size;
        var corner = new Vector2(0, 1);
        (rect.AnchorMin, rect.AnchorMax) = (corner, corner);
        var position = rect.AnchoredPosition;
        if (axis == 0)
        {
            size.X = length;
            position.X = edge + length * rect.Pivot.X;
        }
        else
        {
            size.Y = length;
            position.Y = -edge - length * (1 - rect.Pivot.Y);
        }
        (rect.SizeDelta, rect.AnchoredPosition) = (size, position);
    }

    bool Sets(int axis) => axis == 0 ? SetsWidths : SetsHeights;

    bool Fills(int axis) => axis == 0 ? FillsWidth : FillsHeight;

    float PaddingAlong(int axis) => axis == 0 ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;

    float AlignAlong(int axis) => (axis == 0 ? (int)Horizontal : (int)Vertical) / 2f;
}

/// <summary>A row, from left to right.</summary>
public sealed class HorizontalLayout : LayoutGroup
{
    private protected override int Axis => 0;
}

/// <summary>A column, from top to bottom.</summary>
public sealed class VerticalLayout : LayoutGroup
{
    private protected override int Axis => 1;
}
