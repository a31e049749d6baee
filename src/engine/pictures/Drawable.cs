namespace Engine;

/// <summary>
/// Whatever can be seen. Order of drawing: camera, then canvas order, then sorting order, then distance, then place in
/// the tree.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>Higher ones are drawn later, on top.</summary>
    public int SortingOrder { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>None for the usual one.</summary>
    public Material? Material { get; set; }

    /// <summary>This object's own material, made from the shared one when it is first asked for.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (Material?.Owner != this)
                Material = (Material ?? Material.Usual).Copy(this);
            return Material;
        }
    }

    // Worked out by Drawing whenever the tree has changed.
    internal int TreePlace;
    internal Canvas? Canvas;
    internal CanvasGroup? Group;
    internal Mask? Mask;

    /// <summary>Its colour, faded and tinted by the groups above it.</summary>
    public Color ShownColor
    {
        get
        {
            var color = Color;
            for (var group = Group; group is not null; group = group.Outer)
                if (group.Enabled)
                    color *= group.Tint.WithAlpha(group.Tint.A * group.Alpha);
            return color;
        }
    }

    internal override void Switched(bool on) => World.Drawing.Switch(this, on);

    /// <summary>A copy of a living object has its own material too.</summary>
    protected internal override void OnCopied(Component original)
    {
        if (Material?.Owner is not null)
            _ = OwnMaterial;
    }

    /// <summary>Adds what it looks like to the picture; called only while it can be seen.</summary>
    protected internal abstract void Draw(Painter painter);
}
