/*
 * Loads a race as a chain of callbacks. Setup requests the power-up, PowerupLoaded starts the
 * track, and TrackFinishedLoading places the finish line, loads the opponents and runs
 * LoadVehicle, which ends in VehicleLoaded. OnTrackLoaded is raised once the car, its camera and
 * its listeners are connected; a track or car that can't be loaded raises OnTrackFailed instead.
 * OnDestroyed gives back what the race took from the world and the input service.
 */
using System.Numerics;

namespace Zorvane.Racing;

// Loads power-up, track, opponents and car, in that order, and the driver beside them.
public sealed partial class RacingGameEngine
{
    const float RaceContactOffset = 0.001f;

    [Authored]
    SceneObject _cameraRig = null!;

    [Authored]
    RacingGameFinishLine _finishLine = null!;

    [Authored]
    DriverWindow? _driverWindow;

    public RacingTrackBuilder TrackBuilder { get; private set; } = null!;

    /// <summary>The player's car; null until the track has loaded.</summary>
    public BaseRacingGameVehicle? Vehicle { get; private set; }

    /// <summary>
    /// For code that runs only after loading; it throws where Vehicle would be null.
    /// </summary>
    BaseRacingGameVehicle Car => Vehicle ?? throw new InvalidOperationException("The race has not loaded yet.");

    static ZVRacingData Racing => GameService.Data.ZVData.Racing;

    /// <summary>Starts to load the race that <see cref="ZVRacingData"/> describes.</summary>
    public void Setup(RacingTrackBuilder trackBuilder)
    {
        // The contact offset belongs to the whole physics world, so OnDestroyed sets it back to
        // the default.
        World.Physics.ContactOffset = RaceContactOffset;
        World.Time.FrameRate = RenderingPlatform.Current == RenderingPlatform.High ? 60 : 30;
        TrackBuilder = trackBuilder;
        trackBuilder.OnTutorialTriggered.Add(OnTutorialTriggered.Raise);
        var resources = GameService.Resources;
        resources.LoadAsync<PowerupData>(
            Racing.GetCurrentSelectedPowerupAssetBundle(),
            Racing.GetCurrentSelectedPowerup(),
            "",
            PowerupLoaded
        );
        // This request is not part of the chain: the driver's picture may arrive before or after
        // the car, so its handler must not rely on Vehicle.
        if (_driverWindow is not null)
            resources.LoadAsync<SceneObject>(
                Racing.GetCurrentDriverAssetBundle(),
                Racing.GetCurrentDriver(),
                "",
                DriverDisplayLoaded
            );
    }

    void DriverDisplayLoaded(SceneObject? template)
    {
        if (!IsDestroyed)
            _driverWindow!.Show(template, this);
    }

    void PowerupLoaded(PowerupData? powerup)
    {
        // The asset can arrive after the race has been left. A null power-up doesn't stop the
        // race: it is passed on to the listeners and the track builder.
        if (IsDestroyed)
            return;
        OnPowerupLoaded.Raise(powerup);
        if (!TrackBuilder.LoadTrack(Racing.CurrentTrack, powerup, TrackFinishedLoading))
            OnTrackFailed.Raise();
    }

    void TrackFinishedLoading()
    {
        _finishLine.CarEnteredFinishLine = HandleVehicleCrossedFinishLine;
        _finishLine.Place(TrackBuilder.EndTilePosition, TrackBuilder.EndTileRotation.Y);
        _finishLine.Object.Add(TrackLooks.FinishLine(TrackBuilder.Theme));
        _finishLine.Object.Active = true;
        TrackBuilder.LoadAIVehicles();
        // Input can arrive from here on, while the car may still be loading and Vehicle still be
        // null.
        Services.Input.EventPressed.Add(Input_EventDown);
        Services.Input.EventDragged.Add(Input_EventDragged);
        Run(LoadVehicle());
    }

    /// <summary>Loads the selected car, or else the default one.</summary>
    IEnumerator<Wait> LoadVehicle()
    {
        (string, string)[] choices =
        [
            (Racing.GetCurrentSelectedCarAssetBundle(), Racing.GetCurrentSelectedCar()),
            (VehicleTemplates.DefaultCarBundle, VehicleTemplates.DefaultCar),
        ];
        // A missing asset and one without a VehicleCamera are treated alike: the error is logged
        // and the next choice is tried. If the selected car fails, the default is loaded; if that
        // fails too, the loop runs out and the track counts as failed.
        foreach (var (bundle, name) in choices)
        {
            var template = new AssetRequest<SceneObject>(bundle, name);
            while (!template.IsDone)
                yield return Wait.Frame;
            if (template.Asset?.GetInChildren<VehicleCamera>() is not null)
            {
                VehicleLoaded(template.Asset.Copy(), bundle);
                yield break;
            }
            World.Log.Error($"There is no vehicle \"{name}\" in the bundle \"{bundle}\".");
        }
        OnTrackFailed.Raise();
    }

    void VehicleLoaded(SceneObject root, string bundle)
    {
        // The road always leaves the start towards +x.
        (root.Position, root.Rotation) = (TrackBuilder.StartTilePosition, Space.LookRotation(Vector3.UnitX));
        // The rig drops its world position and takes its local offset from the car's root. As a
        // child it is also destroyed with that root.
        _cameraRig.SetParent(root, keepWorldTransform: false);
        var car = Vehicle = root.GetInChildren<BaseRacingGameVehicle>()!;
        car.Setup(TrackBuilder, TrackBuilder.CurrentPowerup, bundle);
        SubscribeTo(car);
        SeatDriver(car);

        var camera = car.Object.Require<VehicleCamera>();
        // The camera gets its rig before its Setup runs.
        camera.rig = _cameraRig;
        camera.Setup();
        camera.OnSplatter.Add(Splatter);
        Object.Require<ImpactFeedbackController>().Setup(camera, car);
        Object.GetInChildren<RacingCollisionVFX>()?.Init(car);
        TrackLooks.Prepare();
        // Raised last, so that listeners find Vehicle set and the camera and driver in place.
        OnTrackLoaded.Raise();
    }

    void Splatter(Texture texture, float time)
    {
        var splatter = Object.GetInChildren<SplatterCameraImageEffect>()!;
        splatter.StartSplatter(texture);
        Racing.ScreenFX?.Apply(splatter, time, usesCamera: true);
    }

    void SeatDriver(BaseRacingGameVehicle car)
    {
        // Null means that there is no puppet to animate, and the race goes on without one.
        // Otherwise the puppet in the car reacts to the same four events as the DriverDisplay in
        // the window.
        if (VehicleTemplates.SeatDriver(car, Racing.GetCurrentDriver()) is not { } puppet)
            return;
        OnObjectivesCollected.Add(_ => puppet.Cheer());
        OnMegaStarsCollected.Add(_ => puppet.Cheer());
        OnCrossedFinish.Add(puppet.Cheer);
        OnVehicleHitObject.Add(puppet.Flinch);
    }

    protected override void OnDestroyed()
    {
        // The car has a root of its own, so it is destroyed explicitly. Vehicle is still null if
        // the race is left before the car has loaded.
        Vehicle.OrNull()?.Object.Root.Destroy();
        World.Physics.ContactOffset = Physics.DefaultContactOffset;
        Services.Input?.EventPressed.Remove(Input_EventDown);
        Services.Input?.EventDragged.Remove(Input_EventDragged);
        base.OnDestroyed();
    }
}
