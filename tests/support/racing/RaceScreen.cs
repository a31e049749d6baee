using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>The race's scene with all its overlays, from the start of the countdown.</summary>
public sealed class RaceScreen : IDisposable
{
    /// <param name="level">The selected pack and level.</param>
    /// <param name="track">A track to race in place of the level's own.</param>
    /// <param name="prepare">Runs after the level has been selected, before the scene opens.</param>
    /// <param name="data">A data folder that outlives this game.</param>
    public RaceScreen(
        string level = "RacingTutorialPack/Level1",
        SerializedRacingGrid? track = null,
        Action<MenuPlayer>? prepare = null,
        string? data = null
    ) =>
        Player = new MenuPlayer(
            TWScene.RacingScene,
            data: data,
            prepare: player =>
            {
                Assert.Null(new RaceChoice(level).Select());
                GameService.FileManager.LoadSaveData();
                Racing.CurrentTrack = track?.ToJson() ?? Racing.CurrentTrack;
                prepare?.Invoke(player);
            }
        );

    public static ZVRacingData Racing => GameService.Data.ZVData.Racing;

    public MenuPlayer Player { get; }

    public World World => Player.World;

    public RacingGameEngine Engine => World.Find<RacingGameEngine>()!;

    public BaseRacingGameVehicle Car => Engine.Vehicle!;

    /// <summary>Returns a track that takes a few seconds and has nothing on it.</summary>
    public static SerializedRacingGrid Short() => RaceWorld.Lay("RoadH", "Finish");

    public static T? Overlay<T>()
        where T : AbstractView => Services.View.GetOverlay<T>();

    public void Seconds(double seconds) => Player.Game.Seconds(seconds);

    public void UntilDriving() => Player.Until(() => Engine.State == RacingGameEngine.RacingState.Racing);

    /// <summary>Lets a careful driver race until an overlay has opened, and gives it time to take input.</summary>
    public T DriveUntil<T>(Action? eachFrame = null)
        where T : AbstractView
    {
        var driver = new ScriptedDriver(Car, Engine.TrackBuilder) { IsCareful = true };
        Player.Until(() =>
        {
            Car.ControlSteer(driver.Steer()!.Value);
            eachFrame?.Invoke();
            return Overlay<T>() is not null;
        });
        Seconds(0.5);
        return Overlay<T>()!;
    }

    public void Dispose() => Player.Dispose();
}
