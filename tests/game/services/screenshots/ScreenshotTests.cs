/*
 * Checks which picture files the game writes and how a thumbnail button zooms. The fixture's game
 * has a display of 64 by 36 pixels and a renderer that returns blank textures, so a picture's
 * width is enough to tell how it was taken. The file tests request pictures, run frames, and then
 * decode what lies in a folder through Widths. The thumbnail test builds a canvas world of its own
 * and presses the button there.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class ScreenshotTests : IDisposable
{
    readonly GameWorld _game = new();

    public ScreenshotTests()
    {
        _game.World.Add(GameScenes.Cameras());
        _game.World.RenderBackend = new BlankRenderer();
        _game.World.Display.Resize(64, 36);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_profile_keeps_four_screenshots_and_those_without_the_ui_are_half_the_size()
    {
        var service = Add<Screenshot>();
        service.Setup();
        for (var i = 0; i < 6; i++)
        {
            // Six pictures are two more than the profile keeps. The last one shows the UI and is
            // 64 pixels wide; the three others that remain are 32 wide.
            service.TakeScreenshot(showUI: i == 5);
            _game.Frames(1);
        }
        Assert.Equal([32, 32, 32, 64], Widths(Services.Save.GetScreenshotFolder(0)).Order());
        var camera = _game.World.FindTagged("MainCamera")!.Require<Camera>();
        // A capture must not leave its render target or view height on the main camera.
        Assert.Equal((null, null), (camera.Target, camera.HalfHeight));
    }

    [Fact]
    public void Pictures_go_to_the_gallery_and_the_data_folder()
    {
        Assert.Null(Services.ScreenshotManager);
        var manager = Add<ScreenshotManager>();
        manager.GalleryFolder = Path.Combine(_game.Data, "gallery");
        Services.ScreenshotManager!.TakePhotoAndSaveToCameraRoll(new Material());
        manager.TakeApplicationScreenshotAndSaveToCameraRoll();
        // The slashes and dots don't act as a path: the picture is found as _level.jpg.
        manager.TakeScreenshotWithName("/../../level");
        // The argument multiplies the display size, so 3 gives a width of 3 * 64 = 192.
        Add<RuntimePromoScreenshot>().TakeScreenshot(3);
        _game.Frames(1);
        Assert.True(_game.World.Files.Has("64X36.jpg") && _game.World.Files.Has("_level.jpg"));
        Assert.Equal([64], Widths("gallery"));
        Assert.Equal([192], Widths("Screenshots_Zorvane"));
    }

    [Fact]
    public void A_thumbnail_zooms_to_the_centre_and_back()
    {
        using var world = new CanvasWorld();
        var frame = new SceneObject("Sprite") { UiRect.Fill(), new Image() };
        var button = world.Add<ScreenshotButton>(
            new SceneObject("Shot") { UiRect.Box(100, 50, 80, 45), new Button(), new ScreenshotButton(), frame }
        );
        button.ToggleEnabledInput(true);
        world.Test.Frames(1);
        button.SetDimensions(new Vector2(500, 300));
        // The first press enlarges the frame to 80% of the given dimensions (500 * 0.8 = 400, 300
        // * 0.8 = 240) and centres it. The second press restores the button's own box.
        foreach (
            var (position, size) in new (Vector2, Vector2)[] { (new(0, 0), new(400, 240)), (new(100, 50), new(80, 45)) }
        )
        {
            world.Press(100, 50);
            world.Release(100, 50);
            world.Test.Frames(31);
            Assert.Equal((position, size), (button.Object.Rect!.AnchoredPosition, frame.Rect!.Size));
        }
        // Makes the fixture's world current again before Dispose ends its game.
        _game.World.MakeCurrent();
    }

    T Add<T>()
        where T : Component, new() => _game.World.Add(new SceneObject { new T() }).Require<T>();

    IEnumerable<int> Widths(string folder) =>
        _game
            .World.Files.List(folder, withSubfolders: true)
            .Select(file => ImageCodec.Decode(File.ReadAllBytes(file), file).Width);

    sealed class BlankRenderer : IRenderBackend
    {
        public void Draw(World world, DrawList drawList) { }

        public Texture Capture(RenderTexture? source = null)
        {
            // Without a source the capture has the size of the display, 64 by 36.
            var (width, height) = (source?.Width ?? 64, source?.Height ?? 36);
            return new Texture(width, height, new byte[width * height * 4]);
        }
    }
}
