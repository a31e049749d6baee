using System.Numerics;

namespace Zorvane;

/// <summary>
/// A camera pass for splatter on the screen, such as mud. Its texture can fade in, be wiped or drip off.
/// </summary>
public sealed class ImageEffectManager : CameraPass
{
    /// <summary>Name of the material value that holds the texture's tiling (x, y) and offset (z, w).</summary>
    public const string SplatterTransform = "_SplatterTex_ST";

    public const string SplatterTexture = "_SplatterTex";

    /// <summary>Name of the colour of the splatter and of the tint.</summary>
    public const string ColorValue = "_Color";

    // Names of values from 0 to 1: the splatter's opacity, how far it is wiped away, and the tint's strength.
    public const string Alpha = "_Alpha";
    public const string Wipe = "_Wipe";
    public const string Tint = "_Tint";

    public ImageEffectManager() => (Enabled, ShaderName) = (false, "Screen/Splatter");

    /// <summary>
    /// Returns the tiling and offset that centre the texture and keep it narrower than a wide window.
    /// </summary>
    Vector4 TilingAndOffset(float height, float offset)
    {
        var surplus = 1 - 1 / World.Display.Aspect;
        return new Vector4(1 + surplus, height, -surplus / 2, offset);
    }

    public void Reset()
    {
        foreach (var value in (string[])[Alpha, Wipe, Tint])
            Material.Set(value, 0);
        Material.Set(SplatterTransform, TilingAndOffset(1, 0));
    }

    /// <summary>Enables or disables the pass. Enabling a disabled pass resets its material first.</summary>
    public void Toggle(bool on)
    {
        if (on && !Enabled)
            Reset();
        Enabled = on;
    }

    /// <summary>Tweens the texture so that it slides down and stretches, like a drip.</summary>
    public Tween DOTextureScale(Motion motion) =>
        World.Tweens.Start(
            Material,
            static _ => 0f,
            (material, progress) =>
                material.Set(SplatterTransform, TilingAndOffset(float.Lerp(1, 0.2f, progress), progress)),
            1,
            motion with
            {
                Ease = Ease.InQuad,
            }
        );

    /// <summary>Stops all tweens on the material, optionally jumping to their end values.</summary>
    public void Kill(bool complete) => World.Tweens.Stop(Material, complete);
}
