namespace Zorvane;

/// <summary>While it is enabled, the finished picture of the camera on its object goes through a material.</summary>
public abstract class CameraPass : Component
{
    ImagePass? _pass;

    /// <summary>Its own; what the shader reads is set here.</summary>
    public Material Material { get; } = new();

    /// <summary>A resource.</summary>
    public string ShaderName = "";

    protected override void OnEnabled()
    {
        Material.Shader ??= World.Resource<Shader>(ShaderName);
        if (_pass is null)
            Object.Get<Camera>()!.Passes.Add(_pass = new ImagePass(Material));
        _pass.On = true;
    }

    protected override void OnDisabled() => _pass?.On = false;

    protected override void OnDestroyed() => World.Tweens.Stop(Material);
}
