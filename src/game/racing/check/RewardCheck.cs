namespace Zorvane.Racing;

/// <summary>What a car that nobody steers earns on a track, on average.</summary>
/// <param name="Share">Its stars as a share of a good driver's.</param>
/// <param name="Objectives">The number of its objectives.</param>
public readonly record struct IdleReward(float Share, float Objectives)
{
    /// <summary>Returns the mean over some tracks, at least one.</summary>
    public static IdleReward Mean(IReadOnlyCollection<IdleReward> rewards) =>
        new(rewards.Average(static reward => reward.Share), rewards.Average(static reward => reward.Objectives));

    /// <summary>Returns a fault if either number is above its limit, and otherwise null.</summary>
    public string? Fault(float maxShare, float maxObjectives) =>
        Share > maxShare || Objectives > maxObjectives
            ? $"an idle car earns {100 * Share:0} % of a good driver's stars and {Objectives:0.0} objectives"
            : null;
}

/// <summary>Checks that driving is worth it: a car that nobody steers must earn far less than a good driver.</summary>
public static class RewardCheck
{
    /// <summary>
    /// The races of each driver. Each has a slightly longer countdown, because any small difference sends an idle car
    /// another way.
    /// </summary>
    const int Runs = 4;
    const float CountdownStep = 0.05f;

    const float MaxParTimes = 5;

    /// <summary>
    /// Races a track with the default car and without a power-up. Returns null if the race doesn't load.
    /// </summary>
    public static IdleReward? Run(SerializedRacingGrid level)
    {
        var racing = GameService.Data.ZVData.Racing;
        racing.SetSelectedVehicle(VehicleTemplates.DefaultCarBundle, VehicleTemplates.DefaultCar);
        racing.SetSelectedPowerup("", "");
        var track = level.Solve().ToJson();
        return Mean(track, steers: false) is var (idle, objectives) && Mean(track, steers: true) is var (good, _)
            ? new IdleReward(idle / good, objectives)
            : null;
    }

    static (float Stars, float Objectives)? Mean(string track, bool steers)
    {
        var (stars, objectives) = (0f, 0f);
        for (var run = 0; run < Runs; run++)
        {
            using var trial = new RaceTrial(track);
            if (!trial.IsLoaded)
                return null;
            trial.Start(RacingSceneView.CountdownSeconds + run * CountdownStep);
            var driver = new ScriptedDriver(trial.Car, trial.Track) { IsCareful = true, CollectsStars = true };
            trial.Drive(() => steers ? driver.Steer() : null, trial.Track.EstimatedLapTime * MaxParTimes);
            stars += trial.Engine.Score;
            objectives += trial.Engine.ObjectivesCollected;
        }
        return (stars / Runs, objectives / Runs);
    }
}
