using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Starts the whole game into a race, as the command line does.</summary>
public sealed class RacingSceneTests : IDisposable
{
    readonly TemporaryFolder _data = new();
    readonly TestWorld _test = new(new Device { Locale = "en_GB", KilobytesASecond = int.MaxValue });
    bool _wasRefused;

    World World => _test.World;

    RacingGameEngine? Engine => World.Find<RacingGameEngine>();

    static bool IsCoverUp => Services.View.GetOverlay<StateCompleteTransitionOverlay>()!.Transitioning;

    public void Dispose()
    {
        _test.Dispose();
        _data.Dispose();
    }

    void Launch(RaceChoice choice)
    {
        World.Files = new GameFiles(TestPaths.Baked, _data.Path);
        Game.Begin(World);
        SceneShortcut.Install(World, choice.Scene, choice.Select, () => _wasRefused = true);
        Until(() => _wasRefused || Engine?.Vehicle is not null);
    }

    void Until(Func<bool> condition) => _test.Until(condition, seconds: 30);

    [Fact]
    public void A_race_counts_down_is_driven_and_leaves_its_result_in_the_profile()
    {
        Launch(new RaceChoice("RacingHarbourPack/Level1") { Vehicle = "RacingTavishTub", Driver = "RacingSorvel" });
        var engine = Engine!;
        Assert.True(engine.Vehicle!.VehicleSettings.motorcycleTilt);
        Assert.Equal((RaceTheme.Harbour, 3), (engine.TrackBuilder.Theme, engine.TrackBuilder.Objectives.Count));
        Until(() => !IsCoverUp);
        Assert.Equal(RacingGameEngine.RacingState.Countdown, engine.State);

        var (driver, isOver) = (new ScriptedDriver(engine.Vehicle, engine.TrackBuilder), false);
        engine.OnLapComplete.Add(() => isOver = true);
        for (var frame = 0; frame < 10_000 && !isOver; frame++)
        {
            engine.Vehicle.ControlSteer(driver.Steer()!.Value);
            _test.Frames(1);
        }
        GameService.Data.SetActiveProfile();
        var saved = GameService.Data.ZVData.Racing.GetCurrentSaveDataForLevel()!;
        Assert.True(saved.Completed && engine.Score > 0);
        Assert.Equal(engine.Score, saved.StarsCollected);
    }

    [Fact]
    public void A_track_that_cannot_be_raced_leads_back_to_the_menu_and_the_cover_lifts()
    {
        Launch(new RaceChoice("RacingTutorialPack/Level1"));
        Until(() => !IsCoverUp);
        GameService.Data.ZVData.Racing.CurrentTrack = "{";
        Services.Scene.MoveToScene(TWScene.RacingScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
        Until(() => _test.Errors.Count > 0);
        Assert.Contains("can't be raced", _test.TakeError());
        Assert.Equal(TWScene.LevelSelect, Services.Scene.PreviousScene);
        Until(() => !IsCoverUp);
        Assert.Empty(World.FindAll<BaseRacingGameVehicle>());
    }

    [Fact]
    public void An_unknown_name_is_refused_with_the_known_ones()
    {
        Launch(new RaceChoice("RacingTutorialPack/Level1") { Vehicle = "Tractor" });
        Assert.Contains("RacingSorvelMarrow", _test.TakeError());
    }
}
