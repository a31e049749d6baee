using System.Numerics;

namespace Zorvane.Racing;

public sealed partial class RacingGameEngine
{
    /// <summary>Builds the controller's object, with the chase camera and the finish line.</summary>
    /// <param name="extras">What only a race with a screen has: the driver's window and the collision effect.</param>
    internal static SceneObject Template(params SceneObject[] extras)
    {
        var camera = new Camera { FieldOfView = 45 };
        TrackLooks.SetUpCamera(camera);
        // The rig doesn't pitch with the road, so it stands high enough to stay above a ramp that goes down.
        var rig = new SceneObject("CameraRig", new Vector3(0, 0.55f, 0))
        {
            new SceneObject("Camera", new Vector3(0, 1, -5.4f), tag: "MainCamera")
            {
                camera,
                new ImageEffectManager(),
                EffectLooks.SpeedLines(),
            },
        };
        rig.LocalAngles = new Vector3(15, 0, 0);
        var finishLine = RacingGameFinishLine.Template();
        finishLine.Active = false;
        var engine = new RacingGameEngine
        {
            _cameraRig = rig,
            _finishLine = finishLine.Require<RacingGameFinishLine>(),
            _driverWindow = extras
                .Select(static extra => extra.Get<DriverWindow>())
                .OfType<DriverWindow>()
                .FirstOrDefault(),
        };
        var feedback = new ImpactFeedbackController
        {
            Config = new(
                new(ImpactType.Light, 0.1f, 0.4f),
                new(ImpactType.Normal, 0.25f, 1.5f),
                new(ImpactType.Heavy, 0.45f, 6)
            ),
        };
        return new SceneObject("GameEngine") { engine, feedback, ScreenLooks.EffectCamera(), rig, finishLine }.With(
            extras
        );
    }
}
