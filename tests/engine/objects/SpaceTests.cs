/*
 * Checks the rotation helpers in Space by applying their results to a scene object and comparing
 * its axes, and tests the signs of angles directly.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class SpaceTests
{
    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(-1, 0, 0)]
    [InlineData(0, 0, -1)]
    [InlineData(-2, 1, 3)]
    public void Rotations_point_an_axis_along_a_direction_and_stay_upright(float x, float y, float z)
    {
        var direction = new Vector3(x, y, z);
        var target = new SceneObject { Rotation = Space.LookRotation(direction) };
        TestWorld.AssertNear(direction.Unit(), target.Forward);
        // A level right axis means that the object looks along the direction without rolling
        // sideways.
        Assert.Equal(0, target.Right.Y, 0.001f);

        target.Rotation = Space.FromToRotation(Vector3.UnitX, direction);
        TestWorld.AssertNear(direction.Unit(), target.Right);
        // For (-1, 0, 0) countless half turns lead from x to the direction; only one that keeps
        // the top up is accepted.
        Assert.True(target.Up.Y > 0);
    }

    [Fact]
    public void A_positive_yaw_turns_x_towards_minus_z()
    {
        TestWorld.AssertNear(-Vector3.UnitZ, new SceneObject { Rotation = Space.Yaw(90) }.Right);
        Assert.Equal(90, Space.SignedAngle(Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY), 0.001f);
        Assert.Equal(-90, Space.SignedAngle(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), 0.001f);
        // A zero vector has no direction, and the angle is then exactly 0 and not NaN.
        Assert.Equal(0, Space.Angle(Vector3.Zero, -Vector3.One));
    }
}
