using Zorvane.Core.Actors;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

// The result overlays of a section and of the level, and what their choices do.
public sealed partial class GameEngineView
{
    /// <summary>
    /// True from when a section is solved until the player's choice to continue or replay is accepted.
    /// </summary>
    bool _isStageChoiceOpen;

    void HandleCelebrateGame()
    {
        CelebrateSection();
        _topBar.EnteredGameComplete();
    }

    void HandleStageComplete()
    {
        _isStageChoiceOpen = true;
        var data = new SObject();
        data.AddAction(ResultOverlay.Replay, HandleReplayStage);
        data.AddAction(ResultOverlay.Continue, HandleContinueStage);
        data.AddInt(StageCompleteOverlay.Section, _gameEngine.CurrentSection);
        data.AddInt(StageCompleteOverlay.LastSection, _gameEngine.TotalSections);
        data.AddString(StageCompleteOverlay.Hero, _gameEngine.CurrentCharacter);
        if (_gameEngine.Actors[0] is BuildableActor)
            data.AddBool(ResultOverlay.HasProduct, true);
        SendDataToView<StageCompleteOverlay>(data);
        RequestOverlay<StageCompleteOverlay>();
    }

    void HandleContinueStage()
    {
        if (_isStageChoiceOpen)
            SendStageTrigger("Complete", ContinueToNextStageAfterAd);
    }

    void ContinueToNextStageAfterAd(bool success)
    {
        // Once the overlay is closing the player can't try again, so continue even if the trigger failed.
        var isLastChance = Services.View.GetOverlay<StageCompleteOverlay>() is null or { IsHiding: true };
        if (TryAcceptStageChoice(success || isLastChance))
            _cover.ShowLoading(sceneLoading: false);
    }

    /// <summary>
    /// Accepts the first successful choice after a section. Returns false for a failed or a later one.
    /// </summary>
    bool TryAcceptStageChoice(bool success)
    {
        if (!success || !_isStageChoiceOpen)
            return false;
        _isStageChoiceOpen = false;
        return true;
    }

    /// <summary>Starts the next section while the cover hides the level.</summary>
    void HandleStageTransitionShown()
    {
        RequestOverlayClose<StageCompleteOverlay>();
        _gameEngine.StartNextSection();
        _topBar.EnteredGame();
    }

    void HandleReplayStage()
    {
        if (_isStageChoiceOpen)
            SendStageTrigger("Replay", ContinueToReplayStage);
    }

    void ContinueToReplayStage(bool success)
    {
        if (!TryAcceptStageChoice(success))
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
        if (_gameEngine.Actors[0] is BuildableActor)
            data.AddBool(ResultOverlay.HasProduct, true);
        SendDataToView<LevelCompleteOverlay>(data);
        RequestOverlay<LevelCompleteOverlay>();
        FadeCharacters(0);
        _eventTracker.TrackLevelComplete(
            _gameEngine.StarsCollected,
            _gameEngine.EmblemsCollected,
            _gameEngine.EasterEggsCollected
        );
    }

    /// <summary>Fades the level's hero and rival, who must not be seen twice while the result shows them.</summary>
    void FadeCharacters(float alpha)
    {
        var heroes = _gameEngine
            .Actors.Where(static actor => actor is not BuildableActor)
            .Concat<Component>(World.FindAll<Onlooker>());
        foreach (var character in heroes.Concat(World.FindAll<Rival>()))
            character.Object.GetOrAdd<CanvasGroup>().FadeTo(alpha, 0.2f);
    }

    /// <summary>Replays the level's last section.</summary>
    void HandleReplayLevel()
    {
        FadeCharacters(1);
        _gameEngine.RewindWhenLevelComplete();
        RequestOverlayClose<LevelCompleteOverlay>();
    }

    void HandleLevelComplete()
    {
        LeaveSolvedLevel();
        if (IsAutoPlay)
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
        if (!IsAutoPlay)
            Progress.CountMediumLevel();
    }

    /// <summary>Replaces the result overlay with the difficulty popup, which then moves to the next scene.</summary>
    void OfferDifficulties()
    {
        RequestOverlayClose<LevelCompleteOverlay>();
        RequestOverlay<DifficultyChangePopup>();
        Progress.RequestChangeDifficulty = false;
    }
}
