using System.Numerics;

namespace Engine;

/// <summary>How a surface is drawn. Objects that share one are drawn together; copy it for a look of its own.</summary>
public sealed class Material : ShaderValues
{
    /// <summary>Texture times colour, blended over what lies behind.</summary>
    public static readonly Material Usual = new() { Name = "Usual" };

    /// <summary>The only one that shows it; none for a shared one.</summary>
    internal Drawable? Owner { get; private init; }

    /// <summary>None for the usual one.</summary>
    public Shader? Shader { get; set; }

    /// <summary>Takes the place of the texture that the object brings.</summary>
    public Texture? Texture { get; set; }

    /// <summary>How often the texture is laid over the surface.</summary>
    public Vector2 Tiling { get; set; } = Vector2.One;

    /// <summary>How far the texture is moved, counted from the bottom left.</summary>
    public Vector2 Offset { get; set; }

    public Blending Blending { get; set; }

    /// <summary>Hides what lies behind it in space and is hidden by what lies before: for solid things.</summary>
    public bool Solid { get; set; }

    /// <summary>Shows only the side whose corners run clockwise.</summary>
    public bool OneSided { get; set; }

    public Material Copy() => Copy(null);

    internal Material Copy(Drawable? owner)
    {
        var copy = new Material
        {
            Owner = owner,
            Name = Name,
            Shader = Shader,
            Texture = Texture,
            Tiling = Tiling,
            Offset = Offset,
            Blending = Blending,
            Solid = Solid,
            OneSided = OneSided,
        };
        copy.TakeValues(this);
        return copy;
    }
}

public enum Blending
{
    /// <summary>Over what lies behind, as much as it is opaque.</summary>
    Over,

    /// <summary>Adds its light to what lies behind.</summary>
    Add,

    /// <summary>Darkens what lies behind.</summary>
    Multiply,

    /// <summary>Replaces what lies behind, its opacity included.</summary>
    Replace,
}
