namespace Engine;

/// <summary>
/// Renders draw lists; implemented by the desktop window. A world without a backend runs normally but renders nothing.
/// </summary>
public interface IRenderBackend
{
    void Draw(World world, DrawList drawList);

    /// <summary>
    /// Reads back the last rendered frame from the window, or from a render texture. The pixels have straight alpha,
    /// top row first.
    /// </summary>
    Texture Capture(RenderTexture? source = null);
}
