namespace Zorvane;

/// <summary>
/// A post-processing effect: while enabled, draws the output of its object's camera through a material.
/// </summary>
public abstract class CameraPass : Component
{
    PostEffect? _pass;

    /// <summary>The pass's own material, on which the shader's values are set.</summary>
    public Material Material { get; } = new();

    /// <summary>Resource name of the shader.</summary>
    public string ShaderName = "";

    protected override void OnEnabled()
    {
        Material.Shader ??= World.Resource<Shader>(ShaderName);
        if (_pass is null)
            Object.Require<Camera>().PostEffects.Add(_pass = new PostEffect(Material));
        _pass.Enabled = true;
    }

    protected override void OnDisabled() => _pass?.Enabled = false;

    protected override void OnDestroyed() => World.Tweens.Stop(Material);
}
