namespace Engine;

/// <summary>A texture that a camera can render to.</summary>
public sealed class RenderTexture(int width, int height, string name = "") : Texture(width, height, null, name);
