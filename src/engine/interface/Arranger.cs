using System.Numerics;

namespace Engine;

/// <summary>
/// Runs the layout groups and fitters of an interface, only those whose content or size has changed. Widths come first,
/// because the height of a text depends on its width.
/// </summary>
sealed class Arranger
{
    readonly List<UiRect> _waiting = [];

    /// <summary>Notes an element that may hold a group or a fitter.</summary>
    public void Mark(UiRect rect)
    {
        if (rect.WaitsForLayout || rect.Object.Get<LayoutPart>() is null)
            return;
        rect.WaitsForLayout = true;
        _waiting.Add(rect);
    }

    /// <summary>Arranges what has been marked, and what that changes in turn.</summary>
    public void Run()
    {
        for (var i = 0; i < _waiting.Count; i++)
        {
            var rect = _waiting[i];
            if (rect is { WaitsForLayout: true, IsOn: true })
                Arrange(rect);
            rect.WaitsForLayout = false;
        }
        _waiting.Clear();
    }

    /// <summary>Arranges the element, all groups below it that touch each other, and those above that depend on it.</summary>
    public static void Arrange(UiRect rect)
    {
        while (
            rect.Object.Parent is { Rect: { } parent } above
            && Group(above) is not null
            && LayoutGroup.Arranges(rect.Object)
        )
            rect = parent;
        for (var axis = 0; axis < 2; axis++)
        {
            Fit(rect, axis);
            Arrange(rect, axis);
        }
    }

    /// <summary>Arranges everything from an element down, each group after those around it.</summary>
    public static void ArrangeTree(UiRect rect)
    {
        if (rect.Object.Get<LayoutPart>() is not null)
            Arrange(rect);
        ArrangeBelow(rect.Object);
    }

    static void ArrangeBelow(SceneObject at)
    {
        var isGroup = Group(at) is not null;
        foreach (var child in at.ChildList)
        {
            var isArranged = isGroup && LayoutGroup.Arranges(child);
            if (!isArranged && child.Rect is { } rect && child.Get<LayoutPart>() is not null)
                Arrange(rect);
            ArrangeBelow(child);
        }
    }

    static void Arrange(UiRect rect, int axis)
    {
        if (Group(rect.Object) is { } group)
        {
            group.Arrange(axis);
            foreach (var child in rect.Object.ChildList)
                if (LayoutGroup.Arranges(child))
                    Arrange(child.Rect!, axis);
        }
        if (axis == 1)
            rect.WaitsForLayout = false;
    }

    /// <summary>How long the element would like to be, by what it shows and what its object says about it.</summary>
    public static LayoutSize Measure(UiRect rect, int axis)
    {
        var size = default(LayoutSize);
        LayoutElement? element = null;
        foreach (var component in rect.Object.ComponentList)
        {
            if (!component.Enabled || component.IsDestroyed)
                continue;
            if (component is IMeasured measured)
                size = LayoutSize.Max(size, measured.Measure(axis));
            else if (component is LayoutElement own)
                element = own;
        }
        return element?.Override(size, axis) ?? size;
    }

    /// <summary>Lets the element's own fitter set its length.</summary>
    public static void Fit(UiRect rect, int axis)
    {
        if (rect.Object.Get<ContentFitter>() is not { } fitter || !fitter.Fits(axis))
            return;
        var length = Measure(rect, axis).Preferred;
        rect.Size = axis == 0 ? rect.Size with { X = length } : rect.Size with { Y = length };
    }

    public static float Along(Vector2 size, int axis) => axis == 0 ? size.X : size.Y;

    static LayoutGroup? Group(SceneObject thing)
    {
        foreach (var component in thing.ComponentList)
            if (component is LayoutGroup { Enabled: true, IsDestroyed: false } group)
                return group;
        return null;
    }
}
