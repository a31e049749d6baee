namespace Engine;

/// <summary>Something drawn that fills its object's rectangle, and that pointers can touch.</summary>
public abstract class Element : Drawable
{
    /// <summary>Off: pointers pass through to what lies behind.</summary>
    public bool CatchesPointers { get; set; } = true;

    /// <summary>The rectangle that it fills, in its object's own space.</summary>
    public Rect Area => Object.Rect?.Rect ?? default;

    internal override void Switched(bool on)
    {
        base.Switched(on);
        World.Interface.Switch(this, on);
    }

    /// <summary>Whether a ray meets it where no mask hides it and no group lets pointers through.</summary>
    internal bool IsHit(Ray ray)
    {
        if (!IsIn(Object.Rect, ray))
            return false;
        for (var group = Group; group is not null; group = group.Outer)
            if (group is { Enabled: true, BlocksPointers: false })
                return false;
        for (var mask = Mask; mask is not null; mask = mask.Outer)
            if (mask.Enabled && mask.Object.Rect is { } window && !IsIn(window, ray))
                return false;
        return true;
    }

    static bool IsIn(UiRect? rect, Ray ray) => rect?.Hit(ray) is { } point && rect.Rect.Contains(point);
}
