namespace Tarnwick;

/// <summary>Saves screenshots to the user's pictures or the data folder. Start-up doesn't create this service.</summary>
public sealed class ScreenshotManager : AbstractService
{
    public string GalleryFolder { get; set; } =
        Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.MyPictures,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            TW_Globals.PHOTO_ALBUM_NAME
        );

    public override void Setup() { }

    /// <summary>Saves the main camera's view to the gallery, optionally through a post effect.</summary>
    public void TakePhotoAndSaveToCameraRoll(Material? material = null)
    {
        World.Log.Info(" *** Taking Screenshot ***");
        if (ScreenCapture.OfMainCamera(World, 1, material) is not { } picture)
            return;
        var name = $"{ScreenCapture.TimeStamp(World)}_{World.Time.Frame}.png";
        World.Files.Write(Path.Combine(GalleryFolder, name), ImageCodec.EncodePng(picture));
        World.Log.Info("Image Saved");
    }

    /// <summary>Saves the whole screen to the data folder, named after its size.</summary>
    public void TakeApplicationScreenshotAndSaveToCameraRoll() =>
        SaveScreen(picture => $"{picture.Width}X{picture.Height}.jpg");

    public void TakeScreenshotWithName(string name) => SaveScreen(_ => $"_{Path.GetFileName(name)}.jpg");

    void SaveScreen(Func<Texture, string> fileName) =>
        this.CaptureAtFrameEnd(
            () => World.Rendering.Capture(),
            picture => World.Files.Write(fileName(picture), ImageCodec.EncodeJpeg(picture))
        );
}
