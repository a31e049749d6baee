namespace Tarnwick;

/// <summary>Lowers the frame rate on a hot device.</summary>
public sealed class ThermalStateService : AbstractService
{
    public override void Setup() { }

    /// <summary>For a device that reports how hot it is; this one never does.</summary>
    public void ChangeSettingsBasedOnThermals(ThermalState state)
    {
        if (RenderingPlatform.Current != RenderingPlatform.High)
            return;
        // The physics step is the frame here, so it follows by itself.
        switch (state)
        {
            case ThermalState.Nominal or ThermalState.Fair:
                World.Time.Rate = AppConfig.TARGET_HIGH_FRAMERATE;
                break;
            case ThermalState.Serious or ThermalState.Critical:
                World.Time.Rate = AppConfig.TARGET_LOW_FRAMERATE;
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
