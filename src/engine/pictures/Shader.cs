namespace Engine;

/// <summary>
/// A GLSL fragment program, and a vertex program where the usual one doesn't do. The screen compiles it when it is
/// first drawn with, and says which line is wrong.
/// </summary>
public sealed class Shader(string name, string fragment, string? vertex = null) : Thing
{
    public override string Name { get; set; } = name;

    public string Fragment { get; } = fragment;

    /// <summary>None for the usual one.</summary>
    public string? Vertex { get; } = vertex;

    /// <summary>What the screen keeps for this shader.</summary>
    public object? ScreenHandle { get; set; }
}
