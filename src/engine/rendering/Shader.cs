namespace Engine;

/// <summary>
/// GLSL source of a fragment shader and, optionally, a vertex shader. The render backend compiles it on first use and
/// reports errors with their line numbers.
/// </summary>
public sealed class Shader(string name, string fragment, string? vertex = null) : EngineObject
{
    public override string Name { get; set; } = name;

    public string Fragment { get; } = fragment;

    /// <summary>The vertex shader's source, or null for the default vertex shader.</summary>
    public string? Vertex { get; } = vertex;

    /// <summary>The render backend's compiled program for this shader.</summary>
    public object? BackendHandle { get; set; }
}
