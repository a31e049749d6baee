namespace Zorvane;

/// <summary>The progress of the one who plays, and what screens hand to each other.</summary>
public sealed class ZVData : Component
{
    public const string VOICE_OVER_ASSET_BUNDLE = "voiceover";

    public const string TUTORIAL_PACK_NAME = "TutorialPack";
    public const string MY_TRACKS_PACK_NAME = "MyTracks";

    public ZVRacingData? Racing { get; private set; }

    public bool DisabledShop { get; set; }

    public bool IsFirstRun() => false;

    public void SetFirstRun() { }

    public void AddSelectedPackAndLevelIfNotFound(string pack, List<string> levels) { }
}
