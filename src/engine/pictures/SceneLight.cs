using System.Numerics;

namespace Engine;

/// <summary>
/// The one light of a scene, shining along its object's z. Shaders that want it read <c>lightDirection</c>,
/// <c>lightColor</c> and <c>shadowStrength</c>.
/// </summary>
public sealed class SceneLight : Component
{
    public Color Color { get; set; } = Color.White;

    public float Intensity { get; set; } = 1;

    /// <summary>How dark its shadows are, from 0 to 1.</summary>
    public float ShadowStrength { get; set; } = 1;

    /// <summary>Off on devices that are too weak for it.</summary>
    public bool HasShadows { get; set; } = true;

    protected internal override void OnLate()
    {
        var values = World.Drawing.Values;
        values.Set("lightDirection", new Vector4(Vector3.Transform(Vector3.UnitZ, Object.Rotation), 0));
        values.Set("lightColor", Color * Intensity);
        values.Set("shadowStrength", HasShadows ? ShadowStrength : 0);
    }
}
