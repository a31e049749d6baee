namespace Zorvane.Racing;

/// <summary>Checks that a scripted driver can finish a pack's track with all of its objectives.</summary>
public static class RaceCheck
{
    /// <summary>Generous, because the driver may not get past every obstacle.</summary>
    const float MaxParTimes = 5;

    /// <summary>Races a level of the selected pack with each vehicle that it allows, and returns its faults.</summary>
    public static List<string> Run(SerializedRacingGrid level)
    {
        var racing = GameService.Data.ZVData.Racing;
        var (track, allowed) = (level.Solve().ToJson(), level.UsableVehicles);
        var faults = new List<string>();
        foreach (var vehicle in GameService.FileManager.GetAllVehicleManifests())
        {
            if (allowed is { Count: > 0 } && !allowed.Contains(vehicle.VehicleName))
                continue;
            racing.SetSelectedVehicle(vehicle.AssetBundle, vehicle.VehicleName);
            using var trial = new RaceTrial(track);
            if (Race(trial) is { } problem)
                faults.Add($"with {vehicle.VehicleName}, {problem}");
        }
        return faults;
    }

    static string? Race(RaceTrial trial)
    {
        if (!trial.IsLoaded)
            return "the race doesn't load";
        trial.Start();
        var driver = new ScriptedDriver(trial.Car, trial.Track) { IsCareful = true };
        if (!trial.Drive(driver.Steer, trial.Track.EstimatedLapTime * MaxParTimes))
            return $"the driver gets no farther than path point {trial.Car.TrackIndex}";
        return trial.Engine.ObjectivesCollected == ZVRacingData.ObjectivesPerLevel
            ? null
            : $"the driver finishes with only {trial.Engine.ObjectivesCollected} objectives";
    }
}
