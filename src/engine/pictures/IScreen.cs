namespace Engine;

/// <summary>Where pictures go. The desktop has one; a world without it runs all the same and draws nothing.</summary>
public interface IScreen
{
    void Draw(World world, DrawList picture);

    /// <summary>The pixels of what was last drawn, on the window or into a texture: straight alpha, top row first.</summary>
    Texture Capture(RenderTexture? source = null);
}
