namespace Tarnwick;

/// <summary>Saves enlarged screenshots, for a store's page, in a subfolder of the data folder.</summary>
public sealed class RuntimePromoScreenshot : Component
{
    /// <param name="size">The multiple of the window's size.</param>
    public void TakeScreenshot(int size) =>
        this.CaptureAtFrameEnd(
            () => World.Rendering.Capture(),
            picture =>
                World.Files.Write(
                    $"Screenshots_{TW_Globals.PRODUCT_NAME}/{ScreenCapture.TimeStamp(World)}.png",
                    ImageCodec.EncodePng(TextureScaler.Scale(picture, picture.Width * size, picture.Height * size))
                )
        );
}
