namespace Zorvane;

/// <summary>Mud on the screen: it slaps on, holds, and drips off unless it is wiped away first.</summary>
public sealed class SplatterCameraImageEffect : Component, IScreenEffect
{
    const float SlapSeconds = 0.25f;
    const float DripSeconds = 0.75f;
    const float WipeSeconds = 1.25f;

    public Color ScreenColor;

    ImageEffectManager Pass => field ??= World.Find<ImageEffectManager>()!;

    /// <summary>Sets the texture. Pass the effect to <see cref="ScreenFXManager.Apply"/> next.</summary>
    public void StartSplatter(Texture texture)
    {
        Pass.Reset();
        Pass.Material.Set(ImageEffectManager.ColorValue, ScreenColor);
        Pass.Material.Set(ImageEffectManager.SplatterTexture, texture);
    }

    public void ApplyToScreen(float time)
    {
        Pass.Toggle(true);
        Pass.Material.ValueTo(ImageEffectManager.Tint, 1, SlapSeconds);
        Pass.Material.ValueTo(ImageEffectManager.Alpha, 1, SlapSeconds);
        Pass.DOTextureScale(new Motion(DripSeconds) { Delay = time, Done = () => Pass.Toggle(false) });
        Pass.Material.ValueTo(ImageEffectManager.Tint, 0, new Motion(DripSeconds) { Delay = time });
    }

    public void Clean(Action? onComplete) => CleanSplatter(onComplete);

    public void CleanSplatter(Action? onComplete)
    {
        Pass.Kill(complete: false);
        Pass.Material.ValueTo(ImageEffectManager.Tint, 0, WipeSeconds);
        Pass.Material.ValueTo(ImageEffectManager.Wipe, 1, new Motion(WipeSeconds) { Done = Wiped });

        void Wiped()
        {
            onComplete?.Invoke();
            Pass.Toggle(false);
        }
    }

    public void Kill()
    {
        Pass.Kill(complete: false);
        Pass.Toggle(false);
    }
}
