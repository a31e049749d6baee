namespace Zorvane.Racing;

partial class RacingSceneView
{
    internal static SceneObject Template() =>
        new()
        {
            new RacingSceneView(),
            RacingGameEngine
                .Template(DriverWindow.Template(), RacingCollisionVFX.Template())
                .With(new RacingGameVOPlayer()),
            new SceneObject("Track") { new RacingTrackBuilder() },
        };
}
