using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

/// <summary>Checks the road and lets the test car drive it, to its end or to the place where it breaks off.</summary>
sealed class TrackDesignerTestDriveState(TrackDesignerEngine engine, TrackDesignerVerificationCar car, CrashMark mark)
    : TrackDesignerEngineState
{
    /// <summary>The camera's height at which the grid is centred while the carousel is away.</summary>
    const float RaisedCameraY = 0.35f;

    static readonly Motion _cameraMotion = new(0.5f, Ease.InOutQuad);

    readonly SceneObject _mainCam = World.Current.FindTagged("MainCamera")!;

    public override void Enter()
    {
        RacingAnalytics.Track(EVENT_TRACK_BUILDER_TEST_DRIVE_STARTED);
        MoveCamera(RaisedCameraY);
        mark.Hide();
        engine.Grid.ValidateTrack(HandleTrackValidationFailed, HandleTrackValidationSuccess);
        engine.BeginVerification();
    }

    public override void Exit() => MoveCamera(0);

    void MoveCamera(float y)
    {
        World.Current.Tweens.Stop(_mainCam);
        _mainCam.MoveLocalYTo(y, _cameraMotion);
    }

    void HandleTrackValidationSuccess(List<RacingTrackPathItem> path) =>
        car.DrivePathAndSucceed(path, engine.TrackVerificationSucceded);

    void HandleTrackValidationFailed(
        List<RacingTrackPathItem> path,
        RacingTrackPathItem tileFailedOn,
        bool failedMissingInstruction
    )
    {
        World.Current.Log.Info($"Track verification failed: {failedMissingInstruction}");
        RacingAnalytics.Track(
            failedMissingInstruction
                ? EVENT_TRACK_BUILDER_FAILED_IN_LEVEL_MISSING_INSTRUCTION
                : EVENT_TRACK_BUILDER_FAILED_IN_LEVEL_INCORRECT_INSTRUCTION
        );
        car.DrivePathAndFail(path, engine.TrackVerificationFailed, () => HighlightTileWithError(tileFailedOn, path));
    }

    void HighlightTileWithError(RacingTrackPathItem tileFailedOn, List<RacingTrackPathItem> path)
    {
        var (x, y) = (tileFailedOn.GridPoint.x, tileFailedOn.GridPoint.y);
        engine.Grid.HighlightIncorrectPlacedTile(x, y);
        // The check blames the start piece for a gap next to it, but the gap is what the child has to mend.
        mark.Show(path.Count == 1 && GridGeometry.Contains(x + 1, y) ? x + 1 : x, y);
    }
}
