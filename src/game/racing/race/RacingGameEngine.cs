namespace Zorvane.Racing;

/// <summary>
/// The controller of one race: loads the track and the cars, steers by touch, times the lap and awards the bonus. The
/// race ends when the player reaches the finish line, wherever the opponents are.
/// </summary>
public sealed partial class RacingGameEngine : VelmoBehaviour
{
    public enum RacingState
    {
        Countdown = 0,
        Racing = 1,
        Complete = 2,
    }

    /// <summary>The seconds from the finish to <see cref="OnLapComplete"/>.</summary>
    const float CelebrationSeconds = 1.5f;

    /// <summary>
    /// Maps a resting finger's place across the screen to steering, both from 0 (left) to 1 (right). It is steep in the
    /// middle, so that a press anywhere on one side gets the car round a bend.
    /// </summary>
    public Curve InputCurve = new(
        new CurveKey(0, 0, 0, 0),
        new CurveKey(0.5f, 0.5f, 2.5f, 2.5f),
        new CurveKey(1, 1, 0, 0)
    );

    readonly TouchSteering _steering = new();
    float _lapTime;

    /// <summary>Raised with the selected power-up's definition, or null, before the track is built.</summary>
    public Signal<PowerupData?> OnPowerupLoaded { get; } = new();

    /// <summary>Raised when the track, the opponents and the player's car are in place.</summary>
    public Signal OnTrackLoaded { get; } = new();

    /// <summary>Raised instead of <see cref="OnTrackLoaded"/> if the track can't be raced.</summary>
    public Signal OnTrackFailed { get; } = new();

    /// <summary>Raised when the countdown starts.</summary>
    public Signal OnReadyToPlay { get; } = new();
    public Signal OnRaceStart { get; } = new();
    public Signal OnCrossedFinish { get; } = new();

    /// <summary>Raised a moment after the finish, when the result may be shown.</summary>
    public Signal OnLapComplete { get; } = new();

    // The next four carry the new total.
    public Signal<int> OnStarsCollected { get; } = new();
    public Signal<int> OnMegaStarsCollected { get; } = new();
    public Signal<int> OnObjectivesCollected { get; } = new();
    public Signal<int> OnBonusStarsCollected { get; } = new();

    public Signal OnVehicleHitObject { get; } = new();
    public Signal OnPowerupActivated { get; } = new();
    public Signal<RacingInteractable> OnInteracted { get; } = new();

    /// <summary>Raised with the help index when the track's driving lesson shows a hint.</summary>
    public Signal<int> OnTutorialTriggered { get; } = new();

    public RacingState State { get; private set; }

    /// <summary>The lap time as minutes and whole seconds, such as "01:07".</summary>
    public string LapTime => TimeSpan.FromSeconds(_lapTime).ToString("mm':'ss", GameCulture.Culture);

    /// <summary>The lap time rounded to the nearest second.</summary>
    public int LapTimeSeconds => (int)MathF.Round(_lapTime);

    /// <summary>The lap time in seconds, for displays that must not build a text every frame.</summary>
    public float ExactLapTime => _lapTime;

    public int Score => Vehicle?.CurrentScore ?? 0;

    public int ObjectivesCollected => Vehicle?.CurrentObjectivesCollected ?? 0;

    public float EstimatedLapTime => TrackBuilder.EstimatedLapTime;

    /// <summary>The seconds in which the player's car reaches the finish line if it keeps its speed.</summary>
    public float SecondsToFinish => TrackBuilder.DistanceToFinish(Car) / Car.sphere.Velocity.Length();

    /// <summary>Flies the camera in for the length of the countdown.</summary>
    public void StartCountdown(float time)
    {
        Car.Object.Require<VehicleCamera>().PlayRaceStartAnimation(time);
        OnReadyToPlay.Raise();
    }

    public void StartDriving()
    {
        (State, _lapTime) = (RacingState.Racing, 0);
        Car.StartAccelerating();
        // A finger that went down while the race opened steers, too.
        foreach (var tracker in Services.Input.GetAllTrackers())
            _steering.Press(tracker);
        OnRaceStart.Raise();
    }

    public override void UpdateLoop()
    {
        if (State == RacingState.Racing)
            _lapTime += World.Time.FrameTime;
        if (Vehicle is not null)
            TrackBuilder.SetTrackIndexForAIVehicle(Vehicle.TrackIndex);
    }

    void Input_EventDown(InputTracker tracker) => _steering.Press(tracker);

    void Input_EventDragged(InputTracker tracker)
    {
        if (_steering.Drag(tracker, InputCurve) is { } direction)
            Vehicle?.ControlSteer(direction);
    }

    /// <summary>Ends the race, unless it isn't running or the car is only passing. Returns true if it did.</summary>
    bool HandleVehicleCrossedFinishLine()
    {
        // A track may end on a crossroad that it has crossed before.
        if (State != RacingState.Racing || Car.TrackIndex < TrackBuilder.TrackPath.Count - 2)
            return false;
        State = RacingState.Complete;
        Car.StopAccelerating();
        Car.SkidToPosition(_finishLine.Object.Position, _finishLine.Object.Angles);
        OnCrossedFinish.Raise();
        Racing.ScreenFX?.CleanScreen();

        var secondsFaster = (int)MathF.Round(EstimatedLapTime - LapTimeSeconds);
        Car.CollectBonusStars(Math.Max(secondsFaster, 0) * ZVRacingData.BONUS_STARS_PER_SECOND_FASTER);
        TrackBuilder.RaceComplete();
        CallLater(CompleteLap, CelebrationSeconds);
        return true;
    }

    void CompleteLap()
    {
        _driverWindow?.Object.Active = false;
        OnLapComplete.Raise();
    }

    // A star that is still in the air at the finish is scored, but no longer announced.
    void Relay(Signal<int> signal, int total, RacingInteractable kind)
    {
        if (State == RacingState.Complete)
            return;
        signal.Raise(total);
        OnInteracted.Raise(kind);
    }

    void HandleInteracted(RacingInteractable kind)
    {
        OnInteracted.Raise(kind);
        if (kind == RacingInteractable.Powerup)
            OnPowerupActivated.Raise();
    }

    void SubscribeTo(BaseRacingGameVehicle car)
    {
        car.OnStarCollected.Add(score => Relay(OnStarsCollected, score, RacingInteractable.Generic));
        car.OnMegaStarCollected.Add(score => Relay(OnMegaStarsCollected, score, RacingInteractable.MegaStar));
        car.OnObjectivesCollected.Add(count => Relay(OnObjectivesCollected, count, RacingInteractable.Objective));
        car.OnBonusStarsCollected.Add(OnBonusStarsCollected.Raise);
        car.OnVehicleHitObject.Add(OnVehicleHitObject.Raise);
        car.OnInteracted.Add(HandleInteracted);
        car.OnPowerupActivated.Add(() => HandleInteracted(RacingInteractable.Powerup));
    }
}
