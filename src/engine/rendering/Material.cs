using System.Numerics;

namespace Engine;

/// <summary>
/// The shader, texture and render state of a surface. Consecutive quads with the same material and texture are batched;
/// use <see cref="Copy()"/> to change one object alone.
/// </summary>
public sealed class Material : ShaderValues
{
    /// <summary>The default material: texture times vertex colour, alpha-blended.</summary>
    public static readonly Material Default = new() { Name = "Usual" };

    /// <summary>The drawable that this material is private to, or null for a shared material.</summary>
    internal Drawable? Owner { get; private init; }

    /// <summary>The shader, or null for the default shader.</summary>
    public Shader? Shader { get; set; }

    /// <summary>If set, used instead of the drawable's own texture.</summary>
    public Texture? Texture { get; set; }

    /// <summary>UV scale: how many times the texture repeats across the surface.</summary>
    public Vector2 Tiling { get; set; } = Vector2.One;

    /// <summary>UV offset, added after <see cref="Tiling"/>.</summary>
    public Vector2 Offset { get; set; }

    public Blending Blending { get; set; }

    /// <summary>
    /// True for opaque 3D surfaces: they write to the depth buffer and are drawn first within their sorting order. Once
    /// a camera sees such a material, everything it draws is tested against that depth.
    /// </summary>
    public bool DepthTest { get; set; }

    /// <summary>If true, only front faces (clockwise winding) are drawn.</summary>
    public bool CullBackFaces { get; set; }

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
            DepthTest = DepthTest,
            CullBackFaces = CullBackFaces,
        };
        copy.CopyValuesFrom(this);
        return copy;
    }
}

/// <summary>How a material's output is combined with what has already been drawn.</summary>
public enum Blending
{
    /// <summary>Normal alpha blending.</summary>
    Alpha,

    /// <summary>Adds the colour to the destination, which brightens it.</summary>
    Additive,

    /// <summary>Multiplies the destination by the colour, which darkens it.</summary>
    Multiply,

    /// <summary>Overwrites the destination, including its alpha.</summary>
    Replace,
}
