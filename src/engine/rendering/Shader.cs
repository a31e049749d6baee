namespace Engine;

/// <summary>
/// GLSL source of a fragment shader and, optionally, a vertex shader. The render backend compiles it on first use and
/// reports errors with their line numbers.
/// </summary>
public sealed class Shader(string name, string fragment, string? vertex = null) : EngineObject
{
    const string FragmentMarker = "#pragma fragment";

    public override string Name { get; set; } = name;

    public string Fragment { get; } = fragment;

    /// <summary>The vertex shader's source, or null for the default vertex shader.</summary>
    public string? Vertex { get; } = vertex;

    /// <summary>The render backend's compiled program for this shader.</summary>
    public object? BackendHandle { get; set; }

    /// <summary>
    /// Reads a shader file. If it has the line "#pragma fragment", the text above that line is its vertex shader.
    /// </summary>
    public static Shader Parse(string name, string source)
    {
        var split = source.IndexOf(FragmentMarker, StringComparison.Ordinal);
        if (split < 0)
            return new Shader(name, source);
        // Blank lines keep the file's line numbers in error messages.
        var padding = new string('\n', source.AsSpan(0, split).Count('\n'));
        return new Shader(name, padding + source[(split + FragmentMarker.Length)..], source[..split]);
    }
}
