using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

// What comes after a section and after the level.
public sealed partial class GameEngineView
{
    /// <summary>A section is solved, and the child hasn't yet said how to go on.</summary>
    bool _isStageChoiceOpen;

    void HandleCelebrateGame()
    {
        Services.Sound.VOChannel.ClearQueue();
        _topBar.EnteredGameComplete();
    }

    void HandleStageComplete()
    {
        _isStageChoiceOpen = true;
        var data = new SObject();
        data.AddAction(ResultOverlay.Replay, HandleReplayStage);
        data.AddAction(ResultOverlay.Continue, HandleContinueStage);
        SendDataToView<StageCompleteOverlay>(data);
        RequestOverlay<StageCompleteOverlay>();
    }

    void HandleContinueStage()
    {
        if (_isStageChoiceOpen)
            PassStageTrigger("Complete", ContinueToNextStageAfterAd);
    }

    void ContinueToNextStageAfterAd(bool success)
    {
        // With the overlay gone there is no button left to try again with.
        var isLastChance = Services.View.GetOverlay<StageCompleteOverlay>() is null or { IsHiding: true };
        if (TakeStageChoice(success || isLastChance))
            _cover.ShowLoading(sceneLoading: false);
    }

    /// <summary>Only the first one that is let through counts.</summary>
    bool TakeStageChoice(bool success)
    {
        if (!success || !_isStageChoiceOpen)
            return false;
        _isStageChoiceOpen = false;
        return true;
    }

    /// <summary>Nobody sees the level now.</summary>
    void HandleStageTransitionShown()
    {
        RequestOverlayClose<StageCompleteOverlay>();
        _gameEngine.StartNextSection();
        _topBar.EnteredGame();
    }

    void HandleReplayStage()
    {
        if (_isStageChoiceOpen)
            PassStageTrigger("Replay", ContinueToReplayStage);
    }

    void ContinueToReplayStage(bool success)
    {
        if (!TakeStageChoice(success))
            return;
        Track(EVENT_REPLAY_PRESSED);
        RequestOverlayClose<StageCompleteOverlay>();
        _gameEngine.RewindWhenLevelComplete();
    }

    void HandleGameComplete()
    {
        Progress.LoadLevelSelect = true;
        var data = new SObject();
        data.AddAction(ResultOverlay.Replay, HandleReplayLevel);
        data.AddAction(ResultOverlay.Continue, HandleLevelComplete);
        data.AddAction(LevelCompleteOverlay.ChangeDifficulty, HandleChangeDifficulty);
        data.AddString("Character", _gameEngine.CurrentCharacter);
        data.AddString("Enemy", _gameEngine.CurrentEnemy);
        data.AddString("AssetBundle", _gameEngine.AssetBundle ?? "");
        SendDataToView<LevelCompleteOverlay>(data);
        RequestOverlay<LevelCompleteOverlay>();
        _eventTracker.TrackLevelComplete(
            _gameEngine.StarsCollected,
            _gameEngine.EmblemsCollected,
            _gameEngine.EasterEggsCollected
        );
    }

    /// <summary>Its last section is played again.</summary>
    void HandleReplayLevel()
    {
        _gameEngine.RewindWhenLevelComplete();
        RequestOverlayClose<LevelCompleteOverlay>();
    }

    void HandleLevelComplete()
    {
        LeaveSolvedLevel();
        if (IsAutomatic)
        {
            MoveTo(TWScene.LevelSelect);
        }
        else if (Progress.RequestChangeDifficulty)
        {
            OfferDifficulties();
        }
        else
        {
            MoveTo(DifficultyChangePopup.SceneAfterLevel());
        }
    }

    void HandleChangeDifficulty()
    {
        LeaveSolvedLevel();
        Progress.DifficultyToChangeTo = Progress.SelectedDifficulty;
        var data = new SObject();
        data.AddInt(DifficultyChangePopup.ManuallyChangeDifficulty, 1);
        SendDataToView<DifficultyChangePopup>(data);
        OfferDifficulties();
    }

    void LeaveSolvedLevel()
    {
        World.Of<LevelOrder>().Outcome = LevelOutcome.Solved;
        if (IsAutomatic)
            return;
        if (Progress.SelectedDifficulty == Difficulty.Medium)
            Progress.AmountOfMediumLevelsPlayed++;
        else if (Progress.SelectedDifficulty == Difficulty.Easy)
            Progress.AmountOfMediumLevelsPlayed = 0;
    }

    /// <summary>The popup leads on from there.</summary>
    void OfferDifficulties()
    {
        RequestOverlayClose<LevelCompleteOverlay>();
        RequestOverlay<DifficultyChangePopup>();
        Progress.RequestChangeDifficulty = false;
    }
}
