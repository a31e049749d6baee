using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

static class DesignerAnalytics
{
    /// <summary>Stands in for a pack's tracking id in the sandbox.</summary>
    const string SandboxPackID = "200";

    /// <summary>Sends an event with the selected level, pack, difficulty and mode, and any further parameters.</summary>
    public static void Track(string eventName, params TrackingParams[] further)
    {
        var selection = GameService.Data.ZVData;
        var isSandbox = selection.Racing.CurrentMode == RacingEngineMode.Sandbox;
        var pack = isSandbox
            ? SandboxPackID
            : GameService.FileManager.GetPackDataManifest(selection.SelectedPack)?.TrackingID;
        Services.Tracking.TrackEvent(
            eventName,
            [
                new(PARAM_LEVEL_NAME, selection.SelectedLevelIndex),
                new(PARAM_PACK_NAME, pack ?? ""),
                new(PARAM_DIFFICULTY, (int)selection.SelectedDifficulty),
                new(PARAM_RACING_MODE, isSandbox ? 2 : 1),
                .. further,
            ]
        );
    }
}
