/*
 * Lets the car leave a jump at speed or stall just past its lip, then casts a ray from the chase
 * camera to the car in each of 240 frames to count those in which road hides it.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class ChaseCameraTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_camera_looks_over_the_lip_of_a_jump_only_if_it_would_hide_the_car(bool stalls)
    {
        const float Lip = 25;
        using var race = new RaceWorld();
        race.Start(RaceWorld.Lay("RoadH", "JumpR", "RoadH", "RoadH", "Finish"));
        Assert.True(race.Trial.StepUntil(() => race.Car.Object.Position.X > Lip + 0.5f, seconds: 10));
        if (stalls)
        {
            // As if it had run into a rival.
            race.Car.sphere.Velocity = Vector3.Zero;
            race.Car.SetSpeedBoost(0.3f);
        }

        var (camera, hiddenFrames, pitch) = (race.World.FindTagged("MainCamera")!, 0, 0f);
        var usualPitch = camera.Angles.X;
        for (var frame = 0; frame < 240; frame++)
        {
            race.Game.Frames(1);
            var toCar = race.Car.Object.Position + Vector3.UnitY * 0.4f - camera.Position;
            var road = RaceLayers.Mask(RaceLayers.Road);
            if (race.World.Physics.Raycast(camera.Position, toCar.Unit(), toCar.Length(), road) is not null)
                hiddenFrames++;
            pitch = MathF.Max(pitch, camera.Angles.X);
        }
        // The pitch must rise by more than one degree after a stall and must not without one; in
        // both cases no frame may hide the car.
        Assert.Equal((0, stalls), (hiddenFrames, pitch > usualPitch + 1));
        Assert.Equal(usualPitch, camera.Angles.X, 0.5f);
    }
}
