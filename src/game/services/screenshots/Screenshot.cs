namespace Tarnwick;

/// <summary>Keeps the latest few screenshots in the active profile's folder. Start-up doesn't create this service.</summary>
public sealed class Screenshot : AbstractService
{
    /// <summary>The highest slot number.</summary>
    public const int TOTAL_SLOTS = 3;

    const string Subfolder = "data";

    int _slots;

    public override void Setup() => _slots = Services.Save.GetTotalScreenshots(Subfolder);

    /// <summary>Advances to the next slot, from the highest to 0, and returns it.</summary>
    public int GetNextSlot() => _slots = _slots >= TOTAL_SLOTS ? 0 : _slots + 1;

    /// <param name="showUI">True for the whole screen, false for the main camera's view at half the size.</param>
    public void TakeScreenshot(bool showUI) =>
        this.CaptureAtFrameEnd(
            () => showUI ? World.Rendering.Capture() : ScreenCapture.OfMainCamera(World, 0.5f),
            picture => Services.Save.SaveScreenshot(ImageCodec.EncodePng(picture), Subfolder, GetNextSlot())
        );
}
