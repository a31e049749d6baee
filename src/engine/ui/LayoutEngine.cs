using System.Numerics;

namespace Engine;

/// <summary>
/// Runs the layout groups and content fitters whose content or size has changed. Widths are computed before heights,
/// because a text's height depends on its width.
/// </summary>
sealed class LayoutEngine
{
    readonly List<UiRect> _dirty = [];

    /// <summary>Queues a rectangle for layout if its object has a layout component.</summary>
    public void MarkDirty(UiRect rect)
    {
        if (rect.IsLayoutDirty || rect.Object.Get<LayoutComponent>() is null)
            return;
        rect.IsLayoutDirty = true;
        _dirty.Add(rect);
    }

    /// <summary>Lays out all queued rectangles, including any that are queued in the process.</summary>
    public void Run()
    {
        for (var i = 0; i < _dirty.Count; i++)
        {
            var rect = _dirty[i];
            if (rect is { IsLayoutDirty: true, HooksEnabled: true })
                Arrange(rect);
            rect.IsLayoutDirty = false;
        }
        _dirty.Clear();
    }

    /// <summary>
    /// Lays out a rectangle together with its chain of nested layout groups, starting at the outermost ancestor group
    /// that depends on it.
    /// </summary>
    public static void Arrange(UiRect rect)
    {
        while (
            rect.Object.Parent is { Rect: { } parent } parentObject
            && EnabledGroup(parentObject) is not null
            && LayoutGroup.Arranges(rect.Object)
        )
            rect = parent;
        for (var axis = 0; axis < 2; axis++)
        {
            Fit(rect, axis);
            Arrange(rect, axis);
        }
    }

    /// <summary>Lays out a rectangle and all its descendants, outer groups first.</summary>
    public static void ArrangeTree(UiRect rect)
    {
        if (rect.Object.Get<LayoutComponent>() is not null)
            Arrange(rect);
        ArrangeDescendants(rect.Object);
    }

    static void ArrangeDescendants(SceneObject node)
    {
        var isGroup = EnabledGroup(node) is not null;
        foreach (var child in node.ChildList)
        {
            var isArranged = isGroup && LayoutGroup.Arranges(child);
            if (!isArranged && child.Rect is { } rect && child.Get<LayoutComponent>() is not null)
                Arrange(rect);
            ArrangeDescendants(child);
        }
    }

    static void Arrange(UiRect rect, int axis)
    {
        if (EnabledGroup(rect.Object) is { } group)
        {
            group.Arrange(axis);
            foreach (var child in rect.Object.ChildList)
                if (LayoutGroup.Arranges(child))
                    Arrange(child.Rect!, axis);
        }
        if (axis == 1)
            rect.IsLayoutDirty = false;
    }

    /// <summary>
    /// Returns an element's desired size along an axis: that of its content, unless a <see cref="LayoutElement"/>
    /// overrides it.
    /// </summary>
    public static LayoutSize Measure(UiRect rect, int axis)
    {
        var size = default(LayoutSize);
        LayoutElement? element = null;
        foreach (var component in rect.Object.ComponentList)
        {
            if (!component.Enabled || component.IsDestroyed)
                continue;
            if (component is IMeasurable measured)
                size = LayoutSize.Max(size, measured.Measure(axis));
            else if (component is LayoutElement layoutElement)
                element = layoutElement;
        }
        return element?.Override(size, axis) ?? size;
    }

    /// <summary>
    /// Resizes an element to its preferred size along an axis if its <see cref="ContentFitter"/> fits that axis.
    /// </summary>
    public static void Fit(UiRect rect, int axis)
    {
        if (rect.Object.Get<ContentFitter>() is not { } fitter || !fitter.Fits(axis))
            return;
        var size = Measure(rect, axis);
        var length = MathF.Max(size.Min, size.Preferred);
        rect.Size = axis == 0 ? rect.Size with { X = length } : rect.Size with { Y = length };
    }

    /// <summary>Returns x for axis 0 and y for axis 1.</summary>
    public static float Along(Vector2 size, int axis) => axis == 0 ? size.X : size.Y;

    static LayoutGroup? EnabledGroup(SceneObject node)
    {
        foreach (var component in node.ComponentList)
            if (component is LayoutGroup { Enabled: true, IsDestroyed: false } group)
                return group;
        return null;
    }
}
