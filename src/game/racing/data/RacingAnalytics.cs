using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

/// <summary>Sends the racing mode's analytics events, which describe the selected level.</summary>
static class RacingAnalytics
{
    // The screens of a level, as events number them.
    public const int DesignerStage = 1;
    public const int VehicleStage = 2;
    public const int RaceStage = 3;

    const string SandboxPackID = "200";

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>The selected pack's tracking id; empty for a track that belongs to no pack.</summary>
    public static string PackID => GameService.FileManager.GetPackDataManifest(Progress.SelectedPack)?.TrackingID ?? "";

    public static TrackingParams[] LevelParams =>
        [
            new(PARAM_LEVEL_NAME, Progress.SelectedLevelIndex),
            new(PARAM_PACK_NAME, Progress.Racing.IsSandbox ? SandboxPackID : PackID),
            new(PARAM_DIFFICULTY, (int)Progress.SelectedDifficulty),
        ];

    /// <summary>Sends an event with <see cref="LevelParams"/>, the racing mode and further parameters.</summary>
    public static void Track(string eventName, params TrackingParams[] more) =>
        Services.Tracking.TrackEvent(
            eventName,
            [.. LevelParams, new(PARAM_RACING_MODE, Progress.Racing.IsSandbox ? 2 : 1), .. more]
        );
}
