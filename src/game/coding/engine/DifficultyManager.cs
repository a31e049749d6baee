using Zorvane.Core;
using Zorvane.Racing;

namespace Zorvane;

/// <summary>
/// Scores how hard the player finds each level or track. From the average of the last three scores it may propose an
/// easier or harder difficulty, which a view offers when the level ends.
/// </summary>
public sealed class DifficultyManager : AbstractService
{
    public const int LEVELS_NEEDED_TO_COMPLETE = 3;

    // Thresholds for the coding score: seconds of thinking per section, multiplied by the number of attempts.
    public const float SCORE_TO_LOWER_DIFFICULTY = 80;
    public const float SCORE_TO_RAISE_DIFFICULTY = 30;

    /// <summary>Seconds that a player is expected to need for placing one track piece.</summary>
    const double TimeForTile = 5;
    const float RacingScoreToLowerDifficulty = 10;
    const float RacingScoreToRaiseDifficulty = 3;

    /// <summary>Index of the only level of a pack that can be followed by a proposal, except in the tutorial.</summary>
    const int ProposingLevel = 8;

    // The most recent scores, oldest first.
    readonly List<float> _difficultyScore = [];
    readonly List<float> _racingDifficultyScore = [];

    double _timeBetweenPlacingObjects;

    /// <summary>Game time at which the player started placing; null while the timer is stopped.</summary>
    double? _thinkingSince;
    int _timesFailed;
    int _stages;
    int _rewinds;
    GameEngine? _gameEngine;
    TrackDesignerEngine? _racingEngine;

    static ZVData Progress => GameService.Data.ZVData;

    public override void Setup() { }

    /// <summary>Drops the recent scores and any proposal, for a change of player.</summary>
    public void ForgetScores()
    {
        _difficultyScore.Clear();
        _racingDifficultyScore.Clear();
        Progress.RequestChangeDifficulty = false;
    }

    /// <summary>Starts scoring the player's work on a level, except on the tutorial's first.</summary>
    public void SetupEngine(GameEngine engine)
    {
        ResetCounters();
        _gameEngine = engine;
        if (GameEngine.IsFirstTutorialLevel)
            return;
        foreach (var (signal, handler) in HandlersFor(engine))
            signal.Add(handler);
    }

    /// <summary>Stops scoring the level, whose engine is being destroyed.</summary>
    public void RemoveEngine()
    {
        if (_gameEngine is null)
            return;
        foreach (var (signal, handler) in HandlersFor(_gameEngine))
            signal.Remove(handler);
        _gameEngine = null;
    }

    (Signal, Action)[] HandlersFor(GameEngine engine) =>
        [
            (engine.EventLevelLoaded, HandleStageLoaded),
            (engine.LevelStarted, StopTimer),
            (engine.LevelStopped, StartTimer),
            (engine.EventLevelFailed, CountFailure),
            (engine.EventStageComplete, StopTimer),
            (engine.EventRewindOnComplete, CountRewind),
            (engine.GameComplete, HandleGameComplete),
        ];

    /// <summary>Starts scoring the player's work on a premade track.</summary>
    public void SetupRacingEngine(TrackDesignerEngine engine)
    {
        ResetCounters();
        _racingEngine = engine;
        engine.OnEnterVerificationFailedState.Add(CountFailure);
        engine.OnEnterVerificationSuccededState.Add(HandleTrackVerified);
        StartTimer();
    }

    /// <summary>Stops scoring the track, whose engine is being destroyed.</summary>
    public void RemoveRacingEngine()
    {
        _racingEngine?.OnEnterVerificationFailedState.Remove(CountFailure);
        _racingEngine?.OnEnterVerificationSuccededState.Remove(HandleTrackVerified);
        _racingEngine = null;
    }

    void HandleStageLoaded()
    {
        _stages++;
        StartTimer();
    }

    void CountFailure() => _timesFailed++;

    void CountRewind() => _rewinds++;

    void ResetCounters()
    {
        _timeBetweenPlacingObjects = _timesFailed = _stages = _rewinds = 0;
        _thinkingSince = null;
    }

    void StartTimer() => _thinkingSince ??= World.Time.Now;

    void StopTimer()
    {
        _timeBetweenPlacingObjects += World.Time.Now - _thinkingSince ?? 0;
        _thinkingSince = null;
    }

    void HandleGameComplete()
    {
        StopTimer();
        var average = AddScore(_difficultyScore, _timeBetweenPlacingObjects / _stages * (_rewinds + _timesFailed + 1));
        if (
            Progress.IsEasterEggLevel
            || Progress.SelectedPack != ZVData.TUTORIAL_PACK_NAME && Progress.SelectedLevelIndex != ProposingLevel
        )
            return;
        if (average >= SCORE_TO_LOWER_DIFFICULTY)
            Propose(Progress.SelectedDifficulty - 1);
        else if (average <= SCORE_TO_RAISE_DIFFICULTY)
            Propose(Progress.SelectedDifficulty + 1);
    }

    void HandleTrackVerified()
    {
        StopTimer();
        var tiles = _racingEngine!.AmountOfUsableTiles;
        if (tiles < 1)
            return;
        var score = _timeBetweenPlacingObjects / TimeForTile / tiles * Math.Max(1, _timesFailed) / tiles;
        var average = AddScore(_racingDifficultyScore, score);
        if (
            average > RacingScoreToLowerDifficulty && Propose(Progress.SelectedDifficulty - 1)
            || average < RacingScoreToRaiseDifficulty && Propose(Progress.SelectedDifficulty + 1)
        )
            _racingDifficultyScore.Clear();
    }

    /// <summary>Records a score and returns the average of the last three, or null while there are fewer.</summary>
    static float? AddScore(List<float> results, double score)
    {
        results.Add((float)score);
        if (results.Count > LEVELS_NEEDED_TO_COMPLETE)
            results.RemoveAt(0);
        return results.Count < LEVELS_NEEDED_TO_COMPLETE ? null : results.Average();
    }

    /// <summary>
    /// Requests a change to a difficulty. Returns false if the value is beyond the easiest or hardest.
    /// </summary>
    static bool Propose(Difficulty difficulty)
    {
        if (!Enum.IsDefined(difficulty))
            return false;
        Progress.RequestChangeDifficulty = true;
        Progress.DifficultyToChangeTo = difficulty;
        return true;
    }
}
