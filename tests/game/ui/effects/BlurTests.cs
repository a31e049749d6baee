/*
 * Shows an image faded to half alpha beside a BlurController for one frame, and checks that it
 * receives a blur material only on the device with store 0 and 512 megabytes.
 */
namespace Zorvane.Tests;

public sealed class BlurTests
{
    [Theory]
    [InlineData(0, 512, 1f)]
    [InlineData(0, 511, null)]
    [InlineData(1, 2048, null)]
    public void Only_capable_devices_blur_an_image_as_it_fades_in(int store, int megabytes, float? size)
    {
        using var world = new CanvasWorld(new Device { Store = store, GraphicsMegabytes = megabytes });
        var image = new Image();
        world.Canvas.Add(
            new SceneObject
            {
                UiRect.Fill(),
                image,
                new CanvasGroup { Alpha = 0.5f },
                new BlurController(),
            }
        );
        world.Test.Frames(1);
        // A null size can only come from a null Material, so those rows prove that none was set.
        Assert.Equal((size, size is not null), (image.Material?.GetFloat("_Size"), image.Material?.Shader is not null));
    }
}
