namespace Zorvane.Racing;

/// <summary>
/// One race without a screen, in a world whose services have started. It races what <see cref="ZVRacingData"/> has
/// selected, steps the world itself, and saves nothing.
/// </summary>
public sealed class RaceTrial : IDisposable
{
    const float MaxLoadSeconds = 10;

    readonly World _world = World.Current;
    readonly SceneObject _root;

    /// <summary>Loads a track, and returns when it stands or has been refused.</summary>
    public RaceTrial(string trackJson)
    {
        GameService.Data.ZVData.Racing.CurrentTrack = trackJson;
        _root = _world.Add(
            new SceneObject("Race")
            {
                RacingGameEngine.Template(),
                new SceneObject("Track") { new RacingTrackBuilder() },
            }
        );
        Engine = _root.Require<RacingGameEngine>("GameEngine");
        Track = _root.Require<RacingTrackBuilder>("Track");
        Engine.OnTrackFailed.Add(() => WasRefused = true);
        Engine.Setup(Track);
        StepUntil(() => IsLoaded || WasRefused, MaxLoadSeconds);
    }

    public RacingGameEngine Engine { get; }

    public RacingTrackBuilder Track { get; }

    public BaseRacingGameVehicle Car =>
        Engine.Vehicle ?? throw new InvalidOperationException("The track has not loaded.");

    public bool IsLoaded => Engine.Vehicle is not null;

    public bool WasRefused { get; private set; }

    public bool IsComplete => Engine.State == RacingGameEngine.RacingState.Complete;

    /// <summary>Runs the countdown, and lets the car go.</summary>
    public void Start(float countdown = RacingSceneView.CountdownSeconds)
    {
        Engine.StartCountdown(countdown);
        StepUntil(static () => false, countdown);
        Engine.StartDriving();
    }

    /// <summary>Drives until the finish or until the time is up. Returns true if the car has finished.</summary>
    /// <param name="steer">Gives the steering of each frame; null is no touch.</param>
    /// <param name="seconds">The time limit.</param>
    public bool Drive(Func<float?> steer, float seconds) =>
        StepUntil(
            () =>
            {
                if (steer() is { } direction)
                    Car.ControlSteer(direction);
                return IsComplete;
            },
            seconds
        );

    /// <summary>Steps the world until a condition holds. Returns false if the time is up first.</summary>
    public bool StepUntil(Func<bool> condition, float seconds)
    {
        for (var frames = MathF.Round(seconds * _world.Time.FrameRate); frames > 0; frames--)
        {
            if (condition())
                return true;
            _world.Step();
        }
        return condition();
    }

    public void Dispose()
    {
        _root.Destroy(immediately: true);
        _world.Step();
    }
}
