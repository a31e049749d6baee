using System.Numerics;
using Zorvane.Core;

namespace Zorvane.Tests;

/// <summary>The editor's background mode.</summary>
public sealed class EditorBackgroundTests
{
    static Vector2 At(EditorScreen editor, float x, float y) => editor.PointOf(new Vector3(x, y, 0), "BGEditingCamera");

    static List<string> Scenery(EditorScreen editor, int section = 0) =>
        editor
            .Level.BackgroundsForSections![section]
            .BackgroundItemData!.ConvertAll(item => $"{item.ItemName} {item.ItemPosition.X},{item.ItemPosition.Y}");

    [Fact]
    public void Scenery_depth_and_light_are_arranged_saved_and_copied()
    {
        using var editor = new EditorScreen();
        // The block stands in front of the place where new scenery appears.
        editor.ClickCell(5, 1);
        editor.Click("BackgroundButton", "OK", "EditBackgroundButton", "AddItem", "Content/Tree");
        editor.Holding(Key.S, () => editor.Drag(At(editor, 5, 20), At(editor, 110, 60)));
        editor.Holding(Key.C, () => editor.Click(At(editor, 81, 40), button: 1));
        editor.Click("AddItem", "Content/Crate");
        editor.Drag(At(editor, 0, 0), At(editor, -100, 30));
        editor.Click("AddItem", "Content/Bush");
        editor.Holding(Key.D, () => editor.Click(At(editor, 0, 10), button: 1));
        editor.Click(editor.PointOf("ZSlider") + new Vector2(100, 0));
        editor.Click("OpenColorPicker", "Blue", "ExitBackgroundButton");

        editor.Load(editor.Save("Scenery"));
        Assert.Equal(["Tree 81,21", "Tree 81,75", "Crate -100,30"], Scenery(editor));
        Assert.Equal(300, editor.Grid.GetBackgroundZ());
        Assert.Matches("#FFFF(7F|80)", editor.Level.BackgroundsForSections![0].LightingColor);
        Assert.Single(editor.Section.Data!, cell => cell.Type == ItemType.Item);

        // A copy is the section's own: neither another backdrop nor an edit there reaches the original.
        editor.Click("AddSection", "CloneBackgroundButton");
        editor.Type("CloneFrom", "1");
        editor.Type("CloneTo", "2");
        editor.Click("OK", "OK");
        editor.ShowLastSection();
        editor.Click("BackgroundButton", "MeadowEvening", "OK", "EditBackgroundButton", "AddItem", "Content/Bush");
        editor.Click("ExitBackgroundButton");
        Assert.Equal((3, 4), (Scenery(editor).Count, Scenery(editor, 1).Count));

        editor.Click("CloneBackgroundButton");
        editor.Type("CloneFrom", "1");
        editor.Type("CloneTo", "3");
        editor.Click("OK", "OK");
        Assert.Contains("not in range. From: 0 to:2", editor.Game.TakeError());
        Assert.Equal("ERROR: The level has no such section", editor.Banner);
    }

    [Fact]
    public void The_previews_change_camera_and_screen_shape_only_until_the_mode_is_left()
    {
        using var editor = new EditorScreen();
        var (display, cell) = (editor.World.Display, editor.PointOf(editor.Grid.GetCellPosition(2, 2)));
        editor.Click("BackgroundButton", "OK", "EditBackgroundButton", "ZoomToCollision", "PreviewSideOn");
        Assert.Equal("LevelCamera", editor.World.Require<CameraDirector>().Current!.Name);

        editor.Click("PreviewAsIpad");
        Assert.Equal(2732f / 2048, display.Aspect, 0.01);
        editor.Click("PreviewAsIphoneX");
        Assert.Equal(2436f / 1125, display.Aspect, 0.01);
        editor.Click("HelpButton", "Close", "ExitBackgroundButton");
        Assert.Equal(cell, editor.PointOf(editor.Grid.GetCellPosition(2, 2)));

        // The editor keeps its shape in any window, and the game gets the whole window back.
        display.FitWindow(1024, 768);
        Assert.Equal(new Vector2(1024, 576), display.Pixels);
        Services.Scene.MoveToScene(TWScene.MainApp, immediateLoad: false, manuallyHideLoadingOverlay: false);
        editor.Game.Until(() => display.Pixels.Y == 768);
    }
}
