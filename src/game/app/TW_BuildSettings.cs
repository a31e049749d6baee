namespace Tarnwick;

/// <summary>What was settled when this build was made.</summary>
public sealed class TW_BuildSettings : AbstractService
{
    public TW_BuildPlatforms platform { get; private set; } = TW_BuildPlatforms.GooglePlay;

    public override void Setup()
    {
        platform = TW_Globals.PLATFORM_ID;
        World.Log.Info($"<color=orange>TW_Globals.PLATFORM_ID: {platform}</color>");
    }
}
