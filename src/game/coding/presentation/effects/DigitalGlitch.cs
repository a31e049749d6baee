namespace Zorvane;

/// <summary>A camera pass that tears the image into strips and shifts them sideways.</summary>
public sealed class DigitalGlitch : CameraPass
{
    /// <summary>Name of the material value that sets the effect's strength, from 0 to 1.</summary>
    public const string Intensity = "_Intensity";

    public DigitalGlitch() => (Enabled, ShaderName) = (false, "Screen/Glitch");
}
