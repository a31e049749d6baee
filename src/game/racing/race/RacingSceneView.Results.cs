using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

// The reward, the result and the replay choice, and the ways out of the scene.
public sealed partial class RacingSceneView
{
    const string PictureSuffix = "_complete";

    /// <summary>True while a replay choice waits for the monetisation layer, and once one has been accepted.</summary>
    bool _hasReplayChoice;

    void HandleLevelCompleteDataSaved()
    {
        if (!HasManager)
            return;
        if (_reward is not null)
            ShowSandboxRewardPopup(_reward);
        else
            ShowGameCompletePopup();
    }

    void ShowSandboxRewardPopup(TrackPieceData piece)
    {
        var data = new SObject();
        data.AddString(SandboxRewardOverlay.RewardedTileAssetBundle, piece.AssetBundle);
        data.AddString(SandboxRewardOverlay.RewardedTileAtlas, piece.AtlasName);
        data.AddString(SandboxRewardOverlay.RewardedTileName, piece.CarouselIconSprite ?? "");
        data.AddInt(SandboxRewardOverlay.RewardTileTrackingParam, piece.TrackingID);
        data.AddAction(SandboxRewardOverlay.ContinueButtonCallback, ShowGameCompletePopup);
        data.AddAction(SandboxRewardOverlay.SandBoxButtonCallback, GoToSandBox);
        Open<SandboxRewardOverlay>(data);
    }

    static void GoToSandBox()
    {
        Racing.CurrentMode = RacingEngineMode.Sandbox;
        MoveTo(TWScene.SandboxMenu);
    }

    void ShowGameCompletePopup() => ShowResult(reOpen: false);

    void ReShowGameCompletePopup() => ShowResult(reOpen: true);

    void ShowResult(bool reOpen)
    {
        var data = new SObject();
        data.AddAction(ResultOverlay.Replay, HandleReplay);
        data.AddAction(ResultOverlay.Continue, HandleExit);
        data.AddAction(RacingCompleteOverlay.Menu, HandleMenu);
        data.AddAction(RacingCompleteOverlay.ChangeDifficulty, HandleChangeDifficulty);
        data.AddString(RacingCompleteOverlay.Time, _gameEngine.LapTime);
        data.AddInt(RacingCompleteOverlay.Objectives, _gameEngine.ObjectivesCollected);
        data.AddInt(RacingCompleteOverlay.Score, _gameEngine.Score);
        data.AddBool(RacingCompleteOverlay.ReOpen, reOpen);
        data.AddString(RacingCompleteOverlay.VehicleAssetBundle, Racing.GetCurrentSelectedCarAssetBundle());
        data.AddString(RacingCompleteOverlay.VehicleImage, Racing.GetCurrentSelectedCar() + PictureSuffix);
        if (Racing.GetCurrentSelectedOpponentAssetBundle() is { Length: > 0 } bundle)
        {
            data.AddString(RacingCompleteOverlay.OpponentAssetBundle, bundle);
            data.AddString(RacingCompleteOverlay.OpponentImage, Racing.GetCurrentSelectedOpponent() + PictureSuffix);
            data.AddBool(RacingCompleteOverlay.SeatDriver, true);
        }
        else
        {
            var pose = World.Random.Next(10) > 5 ? "_a" : "_b";
            data.AddString(RacingCompleteOverlay.OpponentAssetBundle, Racing.GetCurrentDriverAssetBundle());
            data.AddString(RacingCompleteOverlay.OpponentImage, Racing.GetCurrentDriver() + PictureSuffix + pose);
        }
        Open<RacingCompleteOverlay>(data);
    }

    void HandleReplay()
    {
        var data = new SObject();
        data.AddAction(
            RacingReplayPopup.TrackCallback,
            () => Replay(TWScene.TrackDesigner, RacingAnalytics.DesignerStage)
        );
        data.AddAction(
            RacingReplayPopup.VehicleCallback,
            () => Replay(TWScene.VehicleSelector, RacingAnalytics.VehicleStage)
        );
        data.AddAction(RacingReplayPopup.RacingCallback, () => Replay(TWScene.RacingScene, RacingAnalytics.RaceStage));
        data.AddAction(RacingReplayPopup.CloseCallback, ReShowGameCompletePopup);
        Open<RacingReplayPopup>(data);
        RequestOverlayClose<RacingCompleteOverlay>();
    }

    void Replay(string scene, int stage)
    {
        if (_hasReplayChoice)
            return;
        _hasReplayChoice = true;
        RacingTriggers.Send(
            "RacingLevelReplay",
            success =>
            {
                _hasReplayChoice = success;
                if (!success || !HasManager)
                    return;
                Services.View.GetOverlay<RacingReplayPopup>()?.EndChoice();
                MoveTo(scene);
                (Racing.TimeStartedLevel, Racing.ReplayingLevel) = ((float)World.Time.RealNow, true);
                Services.Tracking.TrackEvent(
                    EVENT_RACING_REPLAY_PRESSED,
                    [.. RacingAnalytics.LevelParams, new(PARAM_STAGE_SELECTED_TO_REPLAY, stage)]
                );
            }
        );
    }

    /// <summary>Goes on to the next level, by way of the difficulty popup if a change is due.</summary>
    void HandleExit()
    {
        if (Racing.IsSandbox)
        {
            MoveTo(TWScene.SandboxMenu);
            return;
        }
        var scene = SelectNextLevel() ? TWScene.TrackDesigner : TWScene.LevelSelect;
        if (!Progress.RequestChangeDifficulty)
        {
            MoveTo(scene);
            return;
        }
        var data = new SObject();
        data.AddString(DifficultyChangePopup.SceneToMoveTo, scene);
        OfferDifficulties(data);
    }

    void HandleChangeDifficulty()
    {
        Progress.CountMediumLevel();
        Progress.DifficultyToChangeTo = Progress.SelectedDifficulty;
        var data = new SObject();
        data.AddInt(DifficultyChangePopup.ManuallyChangeDifficulty, 1);
        OfferDifficulties(data);
    }

    /// <summary>Replaces the result with the difficulty popup, which then moves to the next scene.</summary>
    void OfferDifficulties(SObject data)
    {
        RequestOverlayClose<RacingCompleteOverlay>();
        Open<DifficultyChangePopup>(data);
        Progress.RequestChangeDifficulty = false;
    }

    /// <summary>Selects the level after the selected one. Returns false if the pack has none.</summary>
    static bool SelectNextLevel()
    {
        var levels = GameService.FileManager.GetPackDataManifest(Progress.SelectedPack)?.Pack ?? [];
        var next = levels.IndexOf(Progress.SelectedLevel ?? "") + 1;
        if (next == 0 || next == levels.Count)
            return false;
        Racing.SelectTrack(Progress.SelectedPack!, levels[next]);
        return true;
    }

    static void HandleMenu() => MoveTo(Racing.IsSandbox ? TWScene.SandboxMenu : TWScene.LevelSelect);

    void Open<T>(SObject data)
        where T : AbstractView
    {
        SendDataToView<T>(data);
        RequestOverlay<T>();
    }

    /// <summary>Loads a scene. A race lifts the cover itself, once its track stands.</summary>
    static void MoveTo(string scene) =>
        Services.Scene.MoveToScene(
            scene,
            immediateLoad: false,
            manuallyHideLoadingOverlay: scene == TWScene.RacingScene
        );
}
