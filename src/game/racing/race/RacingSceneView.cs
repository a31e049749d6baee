using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

/// <summary>
/// The screen of a race. It keeps the cover up until the track stands, counts down, saves the result and shows it.
/// </summary>
public sealed partial class RacingSceneView : AbstractView
{
    public const float CountdownSeconds = 4;

    const float MusicFadeSeconds = 2;

    RacingGameEngine _gameEngine = null!;
    RacingTrackBuilder _trackBuilder = null!;

    /// <summary>The track piece that this race has unlocked, if any.</summary>
    TrackPieceData? _reward;

    static ZVData Progress => GameService.Data.ZVData;

    static ZVRacingData Racing => Progress.Racing;

    public override void Setup(ViewManagerBase manager)
    {
        Services.Sound.PlayMusic(Sounds.GameplayGeneric, MusicFadeSeconds);
        _gameEngine = Object.Require<RacingGameEngine>("GameEngine");
        _trackBuilder = Object.Require<RacingTrackBuilder>("Track");
        _gameEngine.OnTrackLoaded.Add(HandleTrackLoaded);
        _gameEngine.OnTrackFailed.Add(HandleMenu);
        _gameEngine.OnBonusStarsCollected.Add(HandleBonusAdded);
        _gameEngine.OnLapComplete.Add(HandleOnLapComplete);
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        // The HUD comes first, because it must hear which power-up is loaded.
        RequestOverlay<RacingUIOverlay>().SetEngine(_gameEngine);
        _gameEngine.Setup(_trackBuilder);
        if (Racing.ReplayingLevel)
        {
            (Racing.SectionLevelStartedIn, Racing.ReplayingLevel) = (RacingAnalytics.RaceStage, false);
            RacingAnalytics.Track(EVENT_RACING_LEVEL_STARTED, SectionStartedIn);
        }
        RacingAnalytics.Track(EVENT_DRIVING_STARTED);
    }

    static TrackingParams SectionStartedIn => new(PARAM_SECTION_STARTED_IN, Racing.SectionLevelStartedIn);

    /// <summary>Does nothing: the screen has shown only when the track has loaded.</summary>
    public override void OnShowComplete() { }

    void HandleTrackLoaded()
    {
        _trackBuilder.SetupTutorialStep(_gameEngine.Vehicle!);
        base.OnShowComplete();
        Services.View.GetOverlay<StateCompleteTransitionOverlay>()?.HideLoading();
        RequestOverlay<RacingCountdownOverlay>().CountdownComplete = _gameEngine.StartDriving;
        _gameEngine.StartCountdown(CountdownSeconds);
    }

    public override void OnBackKey()
    {
        if (!IsSettingUp)
            Services.View.GetOverlay<RacingUIOverlay>()?.Pause();
    }

    /// <summary>Saves at the finish line, because the player may leave or quit during the celebration.</summary>
    void HandleBonusAdded(int score) => SaveResult(saved: null);

    void SaveResult(Action? saved) =>
        Racing.LevelCompleted(
            Progress.SelectedLevel,
            _gameEngine.Score,
            _gameEngine.ObjectivesCollected,
            _gameEngine.LapTimeSeconds,
            (piece, _) =>
            {
                _reward ??= piece;
                saved?.Invoke();
            }
        );

    void HandleOnLapComplete()
    {
        RequestOverlayClose<RacingUIOverlay>();
        var rival = _trackBuilder.Opponents is [var first, ..] ? first.Vehicle : null;
        Racing.SetSelectedOpponent(rival?.AssetBundle, rival?.Object.Root.Name);
        // Saved again, for the items that were still flying into the car at the finish.
        SaveResult(HandleLevelCompleteDataSaved);
        RacingAnalytics.Track(
            EVENT_RACING_LEVEL_COMPLETED,
            new(PARAM_STARS_COLLECTED, _gameEngine.Score),
            new(PARAM_MISSION_TARGETS_COLLECTED, _gameEngine.ObjectivesCollected),
            new(PARAM_LEVEL_DURATION, (int)Math.Round(World.Time.RealNow - Racing.TimeStartedLevel)),
            SectionStartedIn
        );
    }

    public override void OnHideStart()
    {
        _gameEngine.OnTrackLoaded.Remove(HandleTrackLoaded);
        _gameEngine.OnLapComplete.Remove(HandleOnLapComplete);
        base.OnHideStart();
    }
}
