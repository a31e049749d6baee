namespace Zorvane.Racing;

/// <summary>The screen of a race. It keeps the cover up until the track stands, counts down, and saves the result.</summary>
public sealed class RacingSceneView : AbstractView
{
    public const float CountdownSeconds = 4;

    const float MusicFadeSeconds = 2;

    RacingGameEngine _gameEngine = null!;
    RacingTrackBuilder _trackBuilder = null!;

    static ZVData Progress => GameService.Data.ZVData;

    internal static SceneObject Template() =>
        new()
        {
            new RacingSceneView(),
            RacingGameEngine.Template(),
            new SceneObject("Track") { new RacingTrackBuilder() },
        };

    public override void Setup(ViewManagerBase manager)
    {
        var music = Services.Sound.BGChannel;
        music.FadeOutAndStopExcept(Sounds.GameplayGeneric, MusicFadeSeconds);
        if (!music.IsPlaying(Sounds.GameplayGeneric))
            music.FadeInAndPlay(Sounds.GameplayGeneric, MusicFadeSeconds, loop: true);
        _gameEngine = Object.Require<RacingGameEngine>("GameEngine");
        _trackBuilder = Object.Require<RacingTrackBuilder>("Track");
        _gameEngine.OnTrackLoaded.Add(HandleTrackLoaded);
        _gameEngine.OnTrackFailed.Add(HandleMenu);
        _gameEngine.OnLapComplete.Add(HandleOnLapComplete);
        base.Setup(manager);
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        _gameEngine.Setup(_trackBuilder);
    }

    /// <summary>Does nothing: the screen has shown only when the track has loaded.</summary>
    public override void OnShowComplete() { }

    void HandleTrackLoaded()
    {
        base.OnShowComplete();
        Services.View.GetOverlay<StateCompleteTransitionOverlay>()?.HideLoading();
        _gameEngine.StartCountdown(CountdownSeconds);
        CallLater(_gameEngine.StartDriving, CountdownSeconds);
    }

    void HandleOnLapComplete() =>
        Progress.Racing.LevelCompleted(
            Progress.SelectedLevel,
            _gameEngine.Score,
            _gameEngine.ObjectivesCollected,
            _gameEngine.LapTimeSeconds,
            (_, _) => HandleMenu()
        );

    void HandleMenu() =>
        Services.Scene.MoveToScene(
            Progress.Racing.CurrentMode == RacingEngineMode.Sandbox ? TWScene.SandboxMenu : TWScene.LevelSelect,
            immediateLoad: false,
            manuallyHideLoadingOverlay: false
        );

    public override void OnHideStart()
    {
        _gameEngine.OnTrackLoaded.Remove(HandleTrackLoaded);
        _gameEngine.OnLapComplete.Remove(HandleOnLapComplete);
        base.OnHideStart();
    }
}
