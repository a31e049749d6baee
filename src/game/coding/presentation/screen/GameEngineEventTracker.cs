using System.Globalization;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// Sends a level's analytics events for the game screen. Each event carries the level, pack and difficulty read by the
/// last <see cref="RefreshTrackingParams"/>.
/// </summary>
public sealed class GameEngineEventTracker : Component
{
    int p_LevelName;
    int p_PackName;
    int p_Difficulty;
    double _levelStartedSeconds;

    TrackingParams[] LevelParams =>
        [new(PARAM_LEVEL_NAME, p_LevelName), new(PARAM_PACK_NAME, p_PackName), new(PARAM_DIFFICULTY, p_Difficulty)];

    /// <summary>Starts to measure the level's duration, in real time and including pauses.</summary>
    public void SetCurrentTime() => _levelStartedSeconds = World.Time.RealNow;

    public void RefreshTrackingParams()
    {
        var progress = GameService.Data.ZVData;
        if (GameService.FileManager.GetPackDataManifest(progress.SelectedPack) is not { } pack)
            return;
        p_LevelName = progress.SelectedLevelIndex;
        p_PackName = int.TryParse(pack.TrackingID, CultureInfo.InvariantCulture, out var number) ? number : 0;
        p_Difficulty = (int)progress.SelectedDifficulty;
    }

    public void TrackLevelEvent(string eventName) => Services.Tracking.TrackEvent(eventName, LevelParams);

    public void TrackLevelComplete(int starsCollected, int emblemsCollected, int easterEggsCollected) =>
        Services.Tracking.TrackEvent(
            EVENT_LEVEL_COMPLETE,
            [
                .. LevelParams,
                new(PARAM_STARS_COLLECTED, starsCollected),
                new(PARAM_EMBLEMS_COLLECTED, emblemsCollected),
                new(PARAM_EASTER_EGGS_COLLECTED, easterEggsCollected),
                new(PARAM_LEVEL_DURATION, (float)(World.Time.RealNow - _levelStartedSeconds)),
            ]
        );
}
