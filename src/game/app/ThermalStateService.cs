namespace Tarnwick;

/// <summary>Lowers the frame rate on a hot device.</summary>
public sealed class ThermalStateService : AbstractService
{
    public override void Setup() { }

    /// <summary>
    /// Sets the frame rate for a thermal state, on the "2x" platform only. A desktop never reports one.
    /// </summary>
    public void ChangeSettingsBasedOnThermals(ThermalState state)
    {
        if (RenderingPlatform.Current != RenderingPlatform.High)
            return;
        // There is one physics step per frame, so the physics rate needs no separate change.
        switch (state)
        {
            case ThermalState.Nominal or ThermalState.Fair:
                World.Time.FrameRate = AppConfig.TARGET_HIGH_FRAMERATE;
                break;
            case ThermalState.Serious or ThermalState.Critical:
                World.Time.FrameRate = AppConfig.TARGET_LOW_FRAMERATE;
                break;
        }
    }
}

public enum ThermalState
{
    Unknown = 0,
    Nominal = 1,
    Fair = 2,
    Serious = 3,
    Critical = 4,
}
