namespace Zorvane.Racing;

/// <summary>Checks that driving is worth it: a car that nobody steers must earn far less than a good driver.</summary>
public static class RewardCheck
{
    /// <summary>
    /// The races of each driver. Each has a slightly longer countdown, because any small difference sends an idle car
    /// another way.
    /// </summary>
    const int Runs = 4;
    const float CountdownStep = 0.05f;

    /// <summary>The idle car's most stars, as a share of the good driver's.</summary>
    const float MaxIdleShare = 0.6f;

    /// <summary>The idle car's most objectives.</summary>
    const float MaxIdleObjectives = 1.5f;

    const float MaxParTimes = 5;

    /// <summary>Races a track with the default car, and returns what is wrong with its rewards, or null.</summary>
    public static string? Run(SerializedRacingGrid level)
    {
        GameService.Data.ZVData.Racing.SetSelectedVehicle(
            VehicleTemplates.DefaultCarBundle,
            VehicleTemplates.DefaultCar
        );
        var track = level.Solve().ToJson();
        var (idle, good) = (Mean(track, steers: false), Mean(track, steers: true));
        return idle.Stars > good.Stars * MaxIdleShare || idle.Objectives > MaxIdleObjectives
            ? $"an idle car earns {idle.Stars:0} stars and {idle.Objectives:0.0} objectives, a good driver {good.Stars:0}"
            : null;
    }

    static (float Stars, float Objectives) Mean(string track, bool steers)
    {
        var (stars, objectives) = (0f, 0f);
        for (var run = 0; run < Runs; run++)
        {
            using var trial = new RaceTrial(track);
            if (!trial.IsLoaded)
                return default;
            trial.Start(RacingSceneView.CountdownSeconds + run * CountdownStep);
            var driver = new ScriptedDriver(trial.Car, trial.Track) { IsCareful = true, CollectsStars = true };
            trial.Drive(() => steers ? driver.Steer() : null, trial.Track.EstimatedLapTime * MaxParTimes);
            stars += trial.Engine.Score;
            objectives += trial.Engine.ObjectivesCollected;
        }
        return (stars / Runs, objectives / Runs);
    }
}
