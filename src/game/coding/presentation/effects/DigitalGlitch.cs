namespace Zorvane;

/// <summary>Tears the picture into strips that slip sideways.</summary>
public sealed class DigitalGlitch : CameraPass
{
    /// <summary>A value of its material, from 0 to 1.</summary>
    public const string Intensity = "_Intensity";

    public DigitalGlitch() => (Enabled, ShaderName) = (false, "Screen/Glitch");
}
