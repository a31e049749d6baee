namespace Engine.Tests;

/// <summary>Makes a world build its draw lists as if it had a window, and discards them.</summary>
public sealed class NullScreen : IRenderBackend
{
    public void Draw(World world, DrawList drawList) { }

    public Texture Capture(RenderTexture? source = null) => throw new NotSupportedException();
}
