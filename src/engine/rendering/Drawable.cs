namespace Engine;

/// <summary>
/// Base class of components that render something. Drawables are sorted by camera, canvas order, sorting order,
/// distance (far to near, but depth-tested materials first) and finally hierarchy order.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>Drawables with a higher sorting order are drawn later, on top.</summary>
    public int SortingOrder { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>The material to draw with, or null for the default material.</summary>
    public Material? Material { get; set; }

    /// <summary>
    /// A material that only this drawable uses, safe to change. The first access replaces the shared material with a
    /// copy.
    /// </summary>
    public Material OwnMaterial
    {
        get
        {
            if (Material?.Owner != this)
                Material = (Material ?? Material.Default).Copy(this);
            return Material;
        }
    }

    // Updated by the render system whenever the hierarchy has changed.
    internal int TreeIndex;
    internal Canvas? Canvas;
    internal CanvasGroup? Group;
    internal Mask? Mask;

    /// <summary>
    /// <see cref="Color"/> multiplied by the tint and alpha of each enabled <see cref="CanvasGroup"/> on the object and
    /// its ancestors.
    /// </summary>
    public Color EffectiveColor
    {
        get
        {
            var color = Color;
            for (var group = Group; group is not null; group = group.Outer)
            {
                if (!group.Enabled)
                    continue;
                color *= group.Tint.WithAlpha(group.Tint.A * group.Alpha);
                if (group.IgnoresOuterGroups)
                    break;
            }
            return color;
        }
    }

    internal override void OnActiveChanged(bool on) => World.Rendering.SetRegistered(this, on);

    /// <summary>Gives the copy a separate material if the original had its own.</summary>
    protected internal override void OnCopied(Component original)
    {
        if (Material?.Owner is not null)
            _ = OwnMaterial;
    }

    /// <summary>
    /// Adds the drawable's geometry to the draw list. Called once per camera that sees it, while it is active and
    /// enabled.
    /// </summary>
    protected internal abstract void Draw(DrawContext context);
}
