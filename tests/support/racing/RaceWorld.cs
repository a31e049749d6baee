using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>A game world that runs one race after another without a screen, and a few hand-laid tracks for it.</summary>
public sealed class RaceWorld : IDisposable
{
    RaceTrial? _trial;

    public RaceWorld() => Progress.SelectedPack = ZVRacingData.TUTORIAL_PACK;

    public GameWorld Game { get; } = new(device: new Device { Locale = "en_GB", KilobytesASecond = int.MaxValue });

    public World World => Game.World;

    public static ZVData Progress => GameService.Data.ZVData;

    public RaceTrial Trial => _trial ?? throw new InvalidOperationException("No track has been loaded.");

    public BaseRacingGameVehicle Car => Trial.Car;

    public RacingGameEngine Engine => Trial.Engine;

    public RacingTrackBuilder Track => Trial.Track;

    /// <summary>Selects "RennicCar", "TavishTub" or "SorvelMarrow" for the next races.</summary>
    public static void SelectVehicle(string name) =>
        Progress.Racing.SetSelectedVehicle("racing_vehicle_" + name.ToLowerInvariant(), "Racing" + name);

    /// <summary>Selects a power-up, such as "Shrink", for the next races.</summary>
    public static void SelectPowerup(string name) =>
        Progress.Racing.SetSelectedPowerup("racing_powerups_" + name.ToLowerInvariant(), name + "Data");

    /// <summary>Downloads the racing packs, whose bundles hold their obstacles.</summary>
    public void DownloadPacks()
    {
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        GameService.DownloadManager.StartDownloadingPacks();
        foreach (var pack in GameService.FileManager.GetAllRacingPackManifests())
            Game.Until(() => !GameService.DownloadManager.IsDownloadingPack(pack.PackName));
    }

    /// <summary>Returns the bundle that holds an obstacle's template; "shared" for one that no pack has.</summary>
    public static string BundleOf(string obstacle) =>
        ObstacleTemplates.All.FirstOrDefault(kind => kind.Type == obstacle).Bundle ?? ZVRacingData.SharedBundle;

    /// <summary>Replaces the race with one on another track, which waits for its countdown.</summary>
    public RaceTrial Load(string json, RacingEngineMode mode = RacingEngineMode.Premade)
    {
        _trial?.Dispose();
        Progress.Racing.CurrentMode = mode;
        return _trial = new RaceTrial(json);
    }

    public RaceTrial Load(SerializedRacingGrid track, RacingEngineMode mode = RacingEngineMode.Premade) =>
        Load(track.ToJson(), mode);

    /// <summary>Loads a track and lets the car go without a countdown.</summary>
    public void Start(SerializedRacingGrid track, RacingEngineMode mode = RacingEngineMode.Premade) =>
        Load(track, mode).Start(countdown: 0);

    /// <summary>Lets a good driver finish the race.</summary>
    public void Finish() => Assert.True(Trial.Drive(new ScriptedDriver(Car, Track).Steer, 120));

    /// <summary>Returns a track without items that begins with a start piece at (0, 0, -30) and runs along +x.</summary>
    /// <param name="pieces">The pieces after the start, in driving order. Without a finish the track is open-ended.</param>
    public static SerializedRacingGrid Lay(params string[] pieces)
    {
        var draft = new Bake.Tracks.TrackDraft(RandomTracks.Meadow);
        draft.TryPlace(RandomTracks.Meadow["Start"], 0, 3);
        foreach (var piece in pieces)
            Assert.True(draft.TryPlace(RandomTracks.Meadow[piece], draft.Check().NextCell.X, draft.Check().NextCell.Y));
        var isOpenEnded = !RandomTracks.Meadow[pieces[^1]].IsEndTile;
        var track = SerializedRacingGrid.Of(draft, draft.Check().Path, isOpenEnded, TrackSeeds.From(1));
        track.CanUsePowerups = true;
        return track;
    }

    /// <summary>Returns a straight track whose finish lies at x = 110.</summary>
    public static SerializedRacingGrid Straight() => Lay([.. Enumerable.Repeat("RoadH", 10), "Finish"]);

    /// <summary>Returns the document's position for a point of the first straight: its x, and its offset to the left.</summary>
    public static RacingItemPositionData At(SerializedRacingGrid track, float x, float left = 0) =>
        new(track.MainTileOffset + new Vector3(x / 22, (left - 30) / 22 + 0.05625f, 0), Vector3.UnitX);

    /// <summary>Adds an opponent on the first straight.</summary>
    public static SerializedRacingGrid WithOpponent(SerializedRacingGrid track, float x, float left = 0)
    {
        track.OpponentData.OpponentData = [new(At(track, x, left).position.Vector(), Vector3.UnitX, "AICar", "shared")];
        return track;
    }

    /// <summary>Adds an obstacle on the first straight.</summary>
    public static SerializedRacingGrid WithObstacle(SerializedRacingGrid track, string template, float x)
    {
        (track.RacingObstaclesData.ObstaclesData ??= []).Add(
            new(At(track, x).position.Vector(), Vector3.UnitX, template, BundleOf(template))
        );
        return track;
    }

    public void Dispose() => Game.Dispose();
}
