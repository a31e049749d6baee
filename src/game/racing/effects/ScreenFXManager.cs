namespace Zorvane;

/// <summary>Keeps at most one screen effect active, and switches its object's effect camera on and off.</summary>
public sealed class ScreenFXManager : Component
{
    IScreenEffect? _activeFX;
    Camera _cam = null!;

    /// <summary>Raised by every <see cref="CleanScreen"/>, with or without an active effect.</summary>
    public Signal OnCleanScreen { get; } = new();

    protected override void OnCreated()
    {
        _cam = Object.Require<Camera>();
        FXComplete();
    }

    /// <summary>Kills the active effect and starts another.</summary>
    public void Apply(IScreenEffect effect, float time, bool usesCamera)
    {
        KillActive();
        if (usesCamera)
            _cam.Enabled = true;
        _activeFX = effect;
        effect.ApplyToScreen(time);
    }

    /// <summary>Lets the active effect clear the screen.</summary>
    public void CleanScreen()
    {
        // Without an effect, nothing would switch the camera off again.
        if (_activeFX is not null)
        {
            _cam.Enabled = true;
            _activeFX.Clean(FXComplete);
        }
        OnCleanScreen.Raise();
    }

    /// <summary>Ends the active effect at once.</summary>
    public void FXComplete()
    {
        KillActive();
        _cam.Enabled = false;
    }

    void KillActive()
    {
        var effect = _activeFX;
        _activeFX = null;
        effect?.Kill();
    }

    protected override void OnDestroyed() => KillActive();
}
