namespace Zorvane.Racing;

/// <summary>Checks that a scripted driver can finish a pack's track with all of its objectives.</summary>
public static class RaceCheck
{
    /// <summary>Generous, because the driver may not get past every obstacle.</summary>
    const float MaxParTimes = 5;

    /// <summary>
    /// The steering of a finger that rests at 70, 75 or 80 % of the screen's width. Held for a whole race, it has driven
    /// cars in circles; a weaker or stronger one hasn't.
    /// </summary>
    public static IReadOnlyList<float> RestingFingers { get; } = [0.36f, 0.41f, 0.44f];

    /// <summary>
    /// Races a level of the selected pack with each vehicle and pair of pads that it allows, and returns its faults.
    /// </summary>
    public static List<string> Run(SerializedRacingGrid level)
    {
        var racing = GameService.Data.ZVData.Racing;
        var track = level.Solve().ToJson();
        var faults = new List<string>();
        foreach (var vehicle in GameService.FileManager.GetAllVehicleManifests())
        {
            if (!Allows(level.UsableVehicles, vehicle.VehicleName))
                continue;
            racing.SetSelectedVehicle(vehicle.AssetBundle, vehicle.VehicleName);
            using var trial = new RaceTrial(track);
            if (Race(trial) is { } problem)
                faults.Add($"with {vehicle.VehicleName}, {problem}");
        }

        racing.SetSelectedVehicle(VehicleTemplates.DefaultCarBundle, VehicleTemplates.DefaultCar);
        // Where the driver is stuck, a resting finger is too.
        if (faults.Count == 0)
            foreach (var steering in RestingFingers.SelectMany(static strength => (float[])[-strength, strength]))
            {
                using var trial = new RaceTrial(track);
                if (Finish(trial, () => steering) is { } problem)
                    faults.Add($"with a finger that rests on one side ({steering}), {problem}");
            }

        // A pad is hard to miss on Easy, so a pair of them must not carry the car past an objective.
        var (bundle, data) = (racing.GetCurrentSelectedPowerupAssetBundle(), racing.GetCurrentSelectedPowerup());
        foreach (var powerup in GameService.FileManager.GetAllPowerupManifests())
        {
            if (!level.CanUsePowerups || !Allows(level.UseablePowerups, powerup.PowerupName))
                continue;
            var definition = GameService.Resources.Load<PowerupData>(powerup.AssetBundle, powerup.PowerupDataName);
            if (definition is not { PairWithPreviouslyPlacedPowerup: true })
                continue;
            racing.SetSelectedPowerup(powerup.AssetBundle, powerup.PowerupDataName);
            using var trial = new RaceTrial(track);
            if (Race(trial) is { } problem)
                faults.Add($"with {powerup.PowerupName}, {problem}");
        }
        racing.SetSelectedPowerup(bundle, data);
        return faults;
    }

    static bool Allows(List<string>? names, string name) => names is not { Count: > 0 } || names.Contains(name);

    static string? Race(RaceTrial trial)
    {
        if (!trial.IsLoaded)
            return "the race doesn't load";
        if (Finish(trial, new ScriptedDriver(trial.Car, trial.Track) { IsCareful = true }.Steer) is { } problem)
            return problem;
        return trial.Engine.ObjectivesCollected == ZVRacingData.ObjectivesPerLevel
            ? null
            : $"the driver finishes with only {trial.Engine.ObjectivesCollected} objectives";
    }

    static string? Finish(RaceTrial trial, Func<float?> steer)
    {
        trial.Start();
        return trial.Drive(steer, trial.Track.EstimatedLapTime * MaxParTimes)
            ? null
            : $"the driver gets no farther than path point {trial.Car.TrackIndex}";
    }
}
