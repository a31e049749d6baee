using Zorvane.Core;
using Zorvane.Racing;

namespace Zorvane;

/// <summary>
/// Watches how hard the levels are for the child. After three results of a kind it may propose another difficulty; a screen
/// offers the change when the level ends.
/// </summary>
public sealed class DifficultyManager : AbstractService
{
    public const int LEVELS_NEEDED_TO_COMPLETE = 3;

    // Seconds of thinking for a section, times the attempts.
    public const float SCORE_TO_LOWER_DIFFICULTY = 80;
    public const float SCORE_TO_RAISE_DIFFICULTY = 30;

    /// <summary>Seconds that placing a piece of a track may well take.</summary>
    const double TimeForTile = 5;
    const float RacingScoreToLowerDifficulty = 10;
    const float RacingScoreToRaiseDifficulty = 3;

    /// <summary>Outside the tutorial only this level of a pack, its ninth, is followed by a proposal.</summary>
    const int ProposingLevel = 8;

    // The last results, oldest first.
    readonly List<float> _difficultyScore = [];
    readonly List<float> _racingDifficultyScore = [];

    double _timeBetweenPlacingObjects;

    /// <summary>None while the child doesn't place anything.</summary>
    double? _thinkingSince;
    int _timesFailed;
    int _stages;
    int _rewinds;

    static ZVData Progress => GameService.Data.ZVData;

    public override void Setup() { }

    public void SetupEngine(GameEngine engine)
    {
        Begin();
        if (GameEngine.IsFirstTutorialLevel)
            return;
        engine.EventLevelLoaded.Add(() =>
        {
            _stages++;
            StartTimer();
        });
        engine.LevelStarted.Add(StopTimer);
        engine.LevelStopped.Add(StartTimer);
        engine.EventLevelFailed.Add(() => _timesFailed++);
        engine.EventStageComplete.Add(StopTimer);
        engine.EventRewindOnComplete.Add(() => _rewinds++);
        engine.GameComplete.Add(HandleGameComplete);
    }

    /// <summary>For premade tracks.</summary>
    public void SetupRacingEngine(TrackDesignerEngine engine)
    {
        Begin();
        engine.OnEnterVerificationFailedState.Add(() => _timesFailed++);
        engine.OnEnterVerificationSuccededState.Add(() => HandleTrackVerified(engine.AmountOfUsableTiles));
        StartTimer();
    }

    void Begin()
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
        var average = Rate(_difficultyScore, _timeBetweenPlacingObjects / _stages * (_rewinds + _timesFailed + 1));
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

    void HandleTrackVerified(int tiles)
    {
        StopTimer();
        if (tiles < 1)
            return;
        var score = _timeBetweenPlacingObjects / TimeForTile / tiles * Math.Max(1, _timesFailed) / tiles;
        var average = Rate(_racingDifficultyScore, score);
        if (
            average > RacingScoreToLowerDifficulty && Propose(Progress.SelectedDifficulty - 1)
            || average < RacingScoreToRaiseDifficulty && Propose(Progress.SelectedDifficulty + 1)
        )
            _racingDifficultyScore.Clear();
    }

    /// <summary>The average with the new result; none as long as there are too few.</summary>
    static float? Rate(List<float> results, double score)
    {
        results.Add((float)score);
        if (results.Count > LEVELS_NEEDED_TO_COMPLETE)
            results.RemoveAt(0);
        return results.Count < LEVELS_NEEDED_TO_COMPLETE ? null : results.Average();
    }

    /// <summary>False when there is nothing easier or harder.</summary>
    static bool Propose(Difficulty difficulty)
    {
        if (!Enum.IsDefined(difficulty))
            return false;
        Progress.RequestChangeDifficulty = true;
        Progress.DifficultyToChangeTo = difficulty;
        return true;
    }
}
