/*
 * Checks sizes, scales, cameras and styles that the interface gets from the display and the
 * current scene. Most tests put a canvas or panel into a CanvasWorld, change the display's size or
 * safe area, and compare the resulting rectangle. The camera test uses a bare TestWorld instead,
 * because it needs two scenes to switch between.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class LayoutTests
{
    /// <summary>
    /// The canvas measures at least 675 by 380 units unless it scales up. At 2000 x 1000 the height
    /// is 380 and the width 380 * 2 = 760; at 1024 x 768 the width is 675 and the height 675 * 0.75
    /// = 506.3. With scaling, 2520 x 1080 yields fewer units, 352.6 high instead of 380, so its
    /// content appears about 8% larger.
    /// </summary>
    [Theory]
    [InlineData(2000, 1000, true, 760, 380)]
    [InlineData(2520, 1080, true, 822.8f, 352.6f)]
    [InlineData(2520, 1080, false, 886.7f, 380)]
    [InlineData(1024, 768, true, 675, 506.3f)]
    public void A_canvas_fills_the_window_and_can_scale_up_in_very_wide_ones(
        int width,
        int height,
        bool scales,
        float expectedWidth,
        float expectedHeight
    )
    {
        using var screen = new CanvasWorld();
        var canvas = Widgets.Canvas("UICanvas", scaleToUltrawide: scales);
        canvas.Require<AttachUICamera>().PathToCamera = "Camera";
        screen.World.Add(canvas);
        screen.World.Display.Resize(width, height);
        screen.Test.Frames(1);
        Assert.Equal(expectedWidth, canvas.Rect!.Size.X, 0.1f);
        Assert.Equal(expectedHeight, canvas.Rect.Size.Y, 0.1f);
    }

    [Fact]
    public void A_canvas_can_take_its_scale_from_the_aspect_ratio()
    {
        using var screen = new CanvasWorld();
        screen.World.Display.Resize(1000, 500);
        screen.Canvas.Add(new ScaleCanvasToAspectRatio());
        screen.Test.Frames(1);
        Assert.Equal(3, screen.Canvas.Require<Canvas>().ScaleFactor, 0.001f);
    }

    [Fact]
    public void A_safe_area_leaves_room_for_a_notch_and_follows_the_screen()
    {
        using var screen = new CanvasWorld();
        var panel = new SceneObject("SafeArea") { UiRect.Fill(), new CanvasSafeArea() };
        screen.Canvas.Add(panel);
        screen.Test.Frames(1);
        var whole = panel.Rect!.Size;
        var points = screen.World.Display.Size;

        // The area leaves 88 points on the left and 12 on the right. At two points per unit the
        // panel loses 100 / 2 = 50 units of width, and its centre moves right by (88 - 12) / 2 =
        // 38 points, or 19 units. The 40 points taken from the height must change nothing. No
        // frame runs here, so the panel has to react to the call itself.
        screen.World.Display.SetSafeArea(new Rect(88, 40, points.X - 100, points.Y - 40));
        Assert.Equal(whole - new Vector2(50, 0), panel.Rect.Size);
        Assert.Equal(19, panel.LocalPosition.X, 0.01f);
        screen.World.Display.SetSafeArea(null);
        Assert.Equal(whole, panel.Rect.Size);
    }

    [Fact]
    public void A_view_that_outlives_its_scene_uses_the_next_scenes_camera()
    {
        using var test = new TestWorld();
        // Serves as the factory of both scenes, so each load builds a new camera. The canvas must
        // end up with the one from the second scene.
        static IEnumerable<SceneObject> Scene() =>
            [new SceneObject("GameCamera") { new SceneObject("UICamera") { new Camera() } }];
        test.World.Scenes.Add("One", Scene);
        test.World.Scenes.Add("Two", Scene);
        test.World.Scenes.Load("One");
        test.Frames(1);
        var canvas = test.World.Add(Widgets.Canvas("UICanvas"));
        canvas.KeepAcrossScenes();
        test.World.Scenes.Load("Two");
        test.Frames(1);
        Assert.Same(test.World.Find<Camera>(), canvas.Require<Canvas>().Camera);
    }

    [Fact]
    public void The_shared_style_names_existing_fonts_and_is_applied_to_headers_and_buttons()
    {
        using var screen = new CanvasWorld();
        var style = Widgets.Style;
        Assert.Contains(style.Font, screen.World.Ui.Fonts.Keys);
        Assert.Contains(style.BodyFont, screen.World.Ui.Fonts.Keys);

        var header = Widgets.Header("Header", UiRect.Box(0, 0, 200, 50));
        var button = Widgets.Button("Play", UiRect.Box(0, 0, 60, 60), "play");
        screen.Canvas.Add(header);
        screen.Canvas.Add(button);
        header.Require<HeaderText>().SetText("Hello");
        var text = header.Require<Text>("TextHolder/Text");
        Assert.Equal(("Hello", "Title", 21), (text.Value, text.Font, text.Size));
        // Colours are compared in packed form.
        Assert.Equal(Widgets.Ink.Packed, text.Color.Packed);
        Assert.Same(style.ButtonAnimation, button.Require<ButtonAnimator>().Animation);
    }
}
