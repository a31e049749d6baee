using System.Numerics;

namespace Zorvane;

/// <summary>A pass for what lands on the screen, such as mud: its texture can be faded in, wiped away and let drip off.</summary>
public sealed class ImageEffectManager : CameraPass
{
    /// <summary>A value of its material: how often the texture is laid over the screen as x and y, and its offset as z and w.</summary>
    public const string SplatterPlace = "_SplatterTex_ST";

    public ImageEffectManager() => Enabled = false;

    /// <summary>The texture stays in the middle, and narrower than a wide window.</summary>
    Vector4 Place(float height, float offset)
    {
        var surplus = 1 - 1 / World.Display.Aspect;
        return new Vector4(1 + surplus, height, -surplus / 2, offset);
    }

    public void Reset()
    {
        foreach (var value in (string[])["_Alpha", "_Wipe", "_Tint"])
            Material.Set(value, 0);
        Material.Set(SplatterPlace, Place(1, 0));
    }

    /// <summary>It begins clean, unless it was on already.</summary>
    public void Toggle(bool on)
    {
        if (on && !Enabled)
            Reset();
        Enabled = on;
    }

    /// <summary>The texture slides down and stretches, like a drip.</summary>
    public Tween DOTextureScale(Motion motion) =>
        World.Tweens.Start(
            Material,
            static _ => 0f,
            (material, share) => material.Set(SplatterPlace, Place(float.Lerp(1, 0.2f, share), share)),
            1,
            motion with
            {
                Ease = Ease.InQuad,
            }
        );

    /// <summary>Ends all that moves its material.</summary>
    public void Kill(bool complete) => World.Tweens.Stop(Material, complete);
}
