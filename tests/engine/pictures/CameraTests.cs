/*
 * Checks that a camera's conversions between screen and world agree with each other and with its
 * matrix, and that a CameraDirector moves the camera between virtual cameras. Both tests build
 * their scene in a fresh TestWorld; the second then steps frames, since the director's effect is
 * read after they have run.
 */
using System.Numerics;

namespace Engine.Tests.Pictures;

public sealed class CameraTests : IDisposable
{
    readonly TestWorld _test = new();

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(true, 1280, 720)]
    [InlineData(false, 1280, 720)]
    [InlineData(false, 600, 900)]
    public void A_point_on_the_screen_and_its_place_in_the_world_find_each_other(
        bool orthographic,
        int width,
        int height
    )
    {
        World.Display.Resize(width, height);
        var camera = new Camera { Orthographic = orthographic };
        World.Add(new SceneObject(at: new Vector3(10, 20, -300)) { camera }).LocalAngles = new Vector3(10, -20, 5);

        var place = new Vector3(30, -40, 50);
        var seen = camera.WorldToScreen(place);
        TestWorld.Near(place, camera.ScreenToWorld(seen), 0.01f);
        // The ray is built from the screen position without its depth. Projecting the place onto
        // the ray gives the nearest point on it, which equals the place only if the ray passes
        // through.
        var ray = camera.ScreenRay(new Vector2(seen.X, seen.Y));
        var distance = Vector3.Dot(place - ray.From, ray.Direction);
        TestWorld.Near(place, ray.At(distance), 0.01f);

        // The picture's own matrix agrees.
        var drawn = Vector4.Transform(new Vector4(place, 1), camera.ViewProjection);
        // Dividing by W gives -1 to 1 across the picture; adding one and halving gives 0 to 1,
        // which the display size turns into pixels.
        var share = (new Vector2(drawn.X, drawn.Y) / drawn.W + Vector2.One) / 2 * World.Display.Size;
        Assert.True(Vector2.Distance(share, new Vector2(seen.X, seen.Y)) < 0.05f, $"{share} {seen}");
    }

    [Fact]
    public void The_camera_goes_to_the_view_of_highest_priority_by_the_blend_of_that_pair()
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
            Default = new CameraBlend(),
        };
        var eye = World.Add(new SceneObject("Eye") { camera, director });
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
        Assert.Equal(-100, eye.Position.Z);

        // Near now outranks Far, which starts the listed blend. The check after 16 frames expects
        // exactly the middle: -100 + 0.5 * 90 = -55, where one frame more or less would be 3 units
        // off.
        near.Priority = 20;
        _test.Frames(16);
        TestWorld.Near(new Vector3(0, 0, -55), eye.Position, 0.1f);
        Assert.Equal(40, camera.FieldOfView, 1);
        hero.Position = new Vector3(5, 0, 0);
        // Together with the 16 frames before, this outlasts the half second of the blend, so the
        // camera sits at the hero's new position plus the offset.
        _test.Frames(16);
        TestWorld.Near(new Vector3(5, 0, -10), eye.Position);
        // The area spans -3 to 3 on both axes, so the hero's x of 5 is held at 3.
        near.FollowArea = new Rect(-3, -3, 6, 6);
        _test.Frames(1);
        TestWorld.Near(new Vector3(3, 0, -10), eye.Position);

        // The way back is not in the list: a cut.
        near.Object.Active = false;
        _test.Frames(1);
        Assert.Equal(far.Position, eye.Position);
    }
}
