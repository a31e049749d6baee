namespace Engine;

/// <summary>
/// Base class of UI drawables, which fill their object's <see cref="UiRect"/> and can be hit by pointers.
/// </summary>
public abstract class UiElement : Drawable
{
    /// <summary>If false, pointers pass through the element to whatever is behind it.</summary>
    public bool BlocksPointers { get; set; } = true;

    /// <summary>The element's rectangle in local space.</summary>
    public Rect Area => Object.Rect?.Rect ?? default;

    internal override void OnActiveChanged(bool on)
    {
        base.OnActiveChanged(on);
        World.Ui.SetRegistered(this, on);
    }

    /// <summary>
    /// True if the ray hits the element inside all of its masks, and no canvas group makes it transparent to pointers.
    /// </summary>
    internal bool IsHit(Ray ray)
    {
        if (!Intersects(Object.Rect, ray))
            return false;
        for (var group = Group; group is not null; group = group.Outer)
            if (group is { Enabled: true, BlocksPointers: false })
                return false;
        for (var mask = Mask; mask is not null; mask = mask.Outer)
            if (mask.Enabled && mask.Object.Rect is { } maskRect && !Intersects(maskRect, ray))
                return false;
        return true;
    }

    static bool Intersects(UiRect? rect, Ray ray) => rect?.Hit(ray) is { } point && rect.Rect.Contains(point);
}
