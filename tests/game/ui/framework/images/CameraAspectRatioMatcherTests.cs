/*
 * Resizes the window and checks after one frame that CameraAspectRatioMatcher has set the camera's
 * half height to suit the new shape.
 */
namespace Zorvane.Tests;

public sealed class CameraAspectRatioMatcherTests
{
    [Theory]
    [InlineData(1920, 1080, 1.965f)]
    [InlineData(2400, 1080, 1.95f)]
    [InlineData(1024, 768, 2.62f)]
    [InlineData(1200, 1000, 2.911f)]
    [InlineData(1080, 1920, 3.493f)]
    [InlineData(768, 1024, 3.38f)]
    [InlineData(1080, 2400, 4.367f)]
    [InlineData(1000, 1000, 1.965f)]
    public void The_cameras_half_height_follows_the_windows_aspect_ratio(int width, int height, float expected)
    {
        using var test = new TestWorld();
        var camera = new Camera();
        test.World.Add(new SceneObject("Camera") { camera, new CameraAspectRatioMatcher() });
        test.World.Display.Resize(width, height);
        test.Frames(1);
        // The expected values are rounded to three decimals, so the tolerance is just above the
        // largest rounding error of 0.0005.
        Assert.Equal(expected, camera.HalfHeight!.Value, 0.0006f);
    }
}
