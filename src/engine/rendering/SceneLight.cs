using System.Numerics;

namespace Engine;

/// <summary>
/// The scene's single directional light, shining along its object's z axis. It sets the global shader values
/// <c>lightDirection</c>, <c>lightColor</c> and <c>shadowStrength</c>.
/// </summary>
public sealed class SceneLight : Component
{
    public Color Color { get; set; } = Color.White;

    public float Intensity { get; set; } = 1;

    /// <summary>Darkness of shadows, from 0 to 1.</summary>
    public float ShadowStrength { get; set; } = 1;

    /// <summary>If false, shaders get a shadow strength of 0. Meant for slow devices.</summary>
    public bool HasShadows { get; set; } = true;

    protected internal override void OnLate()
    {
        var values = World.Rendering.Globals;
        values.Set("lightDirection", new Vector4(Vector3.Transform(Vector3.UnitZ, Object.Rotation), 0));
        values.Set("lightColor", Color * Intensity);
        values.Set("shadowStrength", HasShadows ? ShadowStrength : 0);
    }
}
