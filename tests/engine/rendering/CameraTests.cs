/*
 * Checks a camera's conversions between world and screen positions, and the blending that a
 * CameraDirector applies when the leading virtual camera changes. The conversion test needs no
 * frames. The director test is one continuous sequence: each step starts from the camera state
 * that the previous frames left behind, so its steps can't be reordered.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class CameraTests : IDisposable
{
    readonly TestWorld _test = new();

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Two aspect ratios and a camera turned about three axes make swapped or mirrored axes show
    /// up.
    /// </summary>
    [Theory]
    [InlineData(true, 1280, 720)]
    [InlineData(false, 1280, 720)]
    [InlineData(false, 600, 900)]
    public void Screen_and_world_positions_convert_both_ways(bool orthographic, int width, int height)
    {
        World.Display.Resize(width, height);
        var camera = new Camera { Orthographic = orthographic };
        World.Add(new SceneObject(at: new Vector3(10, 20, -300)) { camera }).LocalAngles = new Vector3(10, -20, 5);

        var position = new Vector3(30, -40, 50);
        var onScreen = camera.WorldToScreen(position);
        TestWorld.AssertNear(position, camera.ScreenToWorld(onScreen), 0.01f);
        var ray = camera.ScreenRay(new Vector2(onScreen.X, onScreen.Y));
        // Gives the length along the ray to the point nearest the position, which holds if the
        // direction has unit length. The ray must then pass through the position itself.
        var distance = Vector3.Dot(position - ray.Origin, ray.Direction);
        TestWorld.AssertNear(position, ray.At(distance), 0.01f);

        // The view-projection matrix gives the same screen position.
        var clipSpace = Vector4.Transform(new Vector4(position, 1), camera.ViewProjection);
        // Maps clip space from -1 to 1 onto 0 to 1 and then onto pixels. Y is not flipped, so the
        // screen's y grows in the same direction as clip space's.
        var projected = (new Vector2(clipSpace.X, clipSpace.Y) / clipSpace.W + Vector2.One) / 2 * World.Display.Size;
        Assert.True(
            Vector2.Distance(projected, new Vector2(onScreen.X, onScreen.Y)) < 0.05f,
            $"{projected} {onScreen}"
        );
    }

    [Fact]
    public void The_director_blends_to_the_virtual_camera_with_the_highest_priority()
    {
        var camera = new Camera { Orthographic = false };
        var director = new CameraDirector
        {
            Blends =
            [
                new CameraBlend
                {
                    From = "Far",
                    To = "Near",
                    Seconds = 0.5f,
                    Ease = Ease.Linear,
                },
            ],
            DefaultBlend = new CameraBlend(),
        };
        var cameraObject = World.Add(new SceneObject("Eye") { camera, director });
        var far = World.Add(
            new SceneObject("Far", at: new Vector3(0, 0, -100)) { new VirtualCamera { Priority = 10 } }
        );
        var hero = World.Create("Hero");
        var near = new VirtualCamera
        {
            FieldOfView = 20,
            Follow = hero,
            FollowOffset = new Vector3(0, 0, -10),
        };
        World.Add(new SceneObject("Near") { near });

        _test.Frames(1);
        Assert.Equal(-100, cameraObject.Position.Z);

        // Raising the priority above Far's 10 makes Near the target. After 16 frames the blend is
        // expected halfway, at z = -55 between -100 and -10, with the field of view between the
        // two cameras' values as well.
        near.Priority = 20;
        _test.Frames(16);
        TestWorld.AssertNear(new Vector3(0, 0, -55), cameraObject.Position, 0.1f);
        Assert.Equal(40, camera.FieldOfView, 1);
        // Moving the hero during the blend checks that the target is followed while blending, not
        // fixed when the blend began.
        hero.Position = new Vector3(5, 0, 0);
        _test.Frames(16);
        TestWorld.AssertNear(new Vector3(5, 0, -10), cameraObject.Position);
        // Limits the followed position to -3 to 3 in x and y, so x = 5 becomes 3 after a single
        // frame.
        near.FollowArea = new Rect(-3, -3, 6, 6);
        _test.Frames(1);
        TestWorld.AssertNear(new Vector3(3, 0, -10), cameraObject.Position);

        // No blend matches the reverse direction, so the default applies: a cut.
        near.Object.Active = false;
        _test.Frames(1);
        Assert.Equal(far.Position, cameraObject.Position);
    }
}
