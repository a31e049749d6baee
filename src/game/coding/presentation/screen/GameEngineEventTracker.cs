using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>Notes what happens in a level. The screen decides when; each event carries the values of the last refresh.</summary>
public sealed class GameEngineEventTracker : Component
{
    int p_LevelName;
    int p_PackName;
    int p_Difficulty;
    double _levelStartedSeconds;

    TrackingParams[] Level =>
        [new(PARAM_LEVEL_NAME, p_LevelName), new(PARAM_PACK_NAME, p_PackName), new(PARAM_DIFFICULTY, p_Difficulty)];

    /// <summary>The level's duration counts from here, pauses included.</summary>
    public void SetCurrentTime() => _levelStartedSeconds = World.Time.RealNow;

    public void RefreshTrackingParams()
    {
        var progress = GameService.Data.ZVData;
        if (GameService.FileManager.GetPackDataManifest(progress.SelectedPack) is not { } pack)
            return;
        p_LevelName = progress.SelectedLevelIndex;
        p_PackName = int.TryParse(pack.TrackingID, out var number) ? number : 0;
        p_Difficulty = (int)progress.SelectedDifficulty;
    }

    public void TrackLevelEvent(string eventName) => Services.Tracking.TrackEvent(eventName, Level);

    public void TrackLevelComplete(int starsCollected, int emblemsCollected, int easterEggsCollected) =>
        Services.Tracking.TrackEvent(
            EVENT_LEVEL_COMPLETE,
            [
                .. Level,
                new(PARAM_STARS_COLLECTED, starsCollected),
                new(PARAM_EMBLEMS_COLLECTED, emblemsCollected),
                new(PARAM_EASTER_EGGS_COLLECTED, easterEggsCollected),
                new(PARAM_LEVEL_DURATION, (float)(World.Time.RealNow - _levelStartedSeconds)),
            ]
        );
}
