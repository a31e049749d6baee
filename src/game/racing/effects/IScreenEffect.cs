namespace Zorvane;

/// <summary>An effect that covers the screen for a while. <see cref="ScreenFXManager"/> runs one at a time.</summary>
public interface IScreenEffect
{
    /// <param name="time">The seconds for which the effect holds.</param>
    void ApplyToScreen(float time);

    /// <summary>Clears the screen with an animation, and then calls back.</summary>
    void Clean(Action? onComplete);

    /// <summary>Stops at once, without calling back.</summary>
    void Kill();
}
