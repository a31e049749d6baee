namespace Tarnwick;

/// <summary>Holds the store platform that the game runs as.</summary>
public sealed class TW_BuildSettings : AbstractService
{
    public TW_BuildPlatforms platform { get; private set; } = TW_BuildPlatforms.GooglePlay;

    public override void Setup()
    {
        platform = TW_Globals.PLATFORM_ID;
        World.Log.Info($"<color=orange>TW_Globals.PLATFORM_ID: {platform}</color>");
    }
}
